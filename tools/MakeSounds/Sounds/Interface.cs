namespace Roadmirth.MakeSounds;

/// Signals of the interface: wood and small bells, all in F major, so that they agree with the music below them.
static class Interface
{
    readonly record struct Part(double At, Clip Clip, float Gain);

    static float Hertz(int key) => 440 * MathF.Pow(2, (key - 69) / 12f);

    /// A wooden bar: its overtones lie at 4 and 10 times the note.
    static Clip Wood(int key)
    {
        float hertz = Hertz(key);
        var random = new Hiss((uint)key);
        var felt = Biquad.Band(hertz * 2.2f, .8f);
        return Clip.Make(.7, t =>
            MathF.Sin(hertz * t * MathF.Tau) * MathF.Exp(-t * (5 + hertz / 110))
            + .22f * MathF.Sin(3.98f * hertz * t * MathF.Tau) * MathF.Exp(-t * 30)
            + .06f * MathF.Sin(Math.Min(9.7f * hertz, 14000) * t * MathF.Tau) * MathF.Exp(-t * 70)
            + felt.Next(random.Next()) * .5f * MathF.Exp(-t * 260));
    }

    /// A soft bell: one tone bends another, less and less.
    static Clip Bell(int key, float seconds = 1.6f)
    {
        float hertz = Hertz(key);
        return Clip.Make(seconds, t =>
        {
            float bends = 1.3f * MathF.Exp(-t * 7) * MathF.Sin(3.5f * hertz * t * MathF.Tau);
            float tone = MathF.Sin(hertz * t * MathF.Tau + bends) + .35f * MathF.Sin(2.001f * hertz * t * MathF.Tau) * MathF.Exp(-t * 3);
            return Math.Min(1, t * 700) * MathF.Exp(-t * 3.4f) * tone;
        });
    }

    static Clip Play(double seconds, float room, params ReadOnlySpan<Part> parts)
    {
        var clip = new Clip(seconds);
        foreach (var part in parts) clip.Mix(part.Clip, part.At, part.Gain);
        return new Room(1.1f, 5200, .8f).Apply(clip, room, .5).Finish(-6, .4f);
    }

    public static Clip Click() => new Body(6, 6, 820, 2600, .03f, .012f, .6f).Struck(.09f, 3, new Blow(0, 1, .5f)).Finish(-9, .02f);
    public static Clip Popup() => Play(.5, .14f, new(0, Wood(72), .7f), new(.07, Wood(77), .9f));
    public static Clip Error() => Play(.6, .08f, new(0, Wood(58), 1), new(.12, Wood(53), 1), new(.12, Wood(54), .25f));

    public static Clip Alert() =>
        Play(1.1, .18f, new(0, Bell(77, .9f), .9f), new(.17, Bell(74, .9f), 1), new(0, Wood(77), .5f), new(.17, Wood(74), .5f));

    /// Wakes a driver without frightening him: it plays this round twice.
    public static Clip AlarmClock() => Play(1.3, .12f,
        new(0, Wood(72), .45f), new(0, Bell(72, .5f), .35f), new(.16, Wood(76), .5f), new(.16, Bell(76, .5f), .35f), new(.32, Wood(79), .55f), new(.32, Bell(79, .7f), .4f), new(.56, Wood(76), .4f), new(.56, Bell(76, .6f), .3f));

    public static Clip Success() => Play(1.9, .25f,
        new(0, Wood(65), .8f), new(.11, Wood(69), .8f), new(.22, Wood(72), .9f), new(.36, Wood(77), 1), new(.36, Bell(77), .35f), new(.36, Bell(72), .2f));

    public static Clip LevelUp() => Play(2.8, .35f,
        new(0, Bell(65), .4f), new(.10, Bell(69), .4f), new(.20, Bell(72), .45f), new(.30, Bell(76), .45f),
        new(.46, Bell(81), .6f), new(.46, Bell(77), .4f), new(.46, Bell(65, 2.2f), .5f), new(.46, Wood(81), .5f), new(.62, Bell(84), .25f), new(.74, Bell(89), .18f));

    /// Coins: hard little discs whose lowest overtones lie between 3 and 12 kHz.
    public static Clip MoneyComes()
    {
        var random = new Hiss(6);
        var parts = new List<Part> { new(0, Wood(77), .55f), new(.06, Wood(81), .5f) };
        for (int i = 0; i < 6; i++)
        {
            var coin = new Body((uint)(90 + i), 6, random.Between(3100, 4300), 11500, .22f, .07f, .3f).Struck(.35f, (uint)i, new Blow(0, 1, .12f));
            parts.Add(new(.015 + i * .045 + random.Between(0, .02f), coin.To(.30f), 1 - i * .12f));
        }
        return Play(.8, .12f, [.. parts]);
    }

    // ---- The maker's logo ----

    /// Something light flies past: air whose pitch rises and falls.
    public static Clip Whoosh()
    {
        var random = new Hiss(41);
        var air = Biquad.Band(500, .9f);
        return Clip.Make(.5, t =>
        {
            float near = MathF.Exp(-MathF.Pow((t - .24f) / .11f, 2));
            air.SetBand(500 + 2600 * near, .9f);
            return air.Next(random.Next()) * near;
        }).Finish(-9, .1f);
    }

    public static Clip Pop() => Play(.45, .12f, new(0, Wood(84), .9f), new(.04, Wood(89), .5f));
    public static Clip Lands() => Play(1.3, .22f, new(0, Wood(41), 1), new(0, Wood(65), .7f), new(.015, Bell(77, 1.1f), .35f), new(.015, Bell(72, 1.1f), .3f));

    public static Clip MoneyGoes() => Play(.6, .10f, new(0, Wood(69), .8f), new(.075, Wood(65), .9f),
        new(.02, new Body(95, 6, 3300, 9000, .12f, .05f, .3f).Struck(.2f, 2, new Blow(0, 1, .15f)), .1f));
}
