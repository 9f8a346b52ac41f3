using Roadmirth.Simulation;

namespace Roadmirth.MakeSounds;

/// Where people live: doors, bells, somebody who laughs.
static class Streets
{
    static Clip Heard(Clip dry, float wet = .3f) => new Room(.9f, 3200, 1.3f).Apply(dry, wet, .5).Single().Finish(-3, .25f);

    /// A small engine that has to shout, past the corner and gone.
    public static Clip Scooter()
    {
        const float seconds = 6.5f;
        var engine = new EngineVoice(new(Cylinders: 1, Uneven: .05f, PipeMetres: .8f, Silencer: 900, Clatter: .2f, Turbo: 0, Seed: 17)) { Load = .8f, Burns = true };
        float[] left = new float[(int)(seconds * Wave.Rate)], right = new float[left.Length];
        for (int at = 0, step = 480; at + step <= left.Length; at += step)
        {
            float t = at / (float)Wave.Rate, passes = MathF.Tanh((t - 3) * 1.5f);
            engine.Rpm = (5200 + 900 * Ease.Smooth(0, 2.5f, t)) * (1 - .05f * passes);
            engine.Fill(left.AsSpan(at, step), right.AsSpan(at, step));
            for (int i = at; i < at + step; i++) left[i] *= 1 / (1 + MathF.Pow((i / (float)Wave.Rate - 3) * 1.1f, 2)) * Ease.Smooth(0, .8f, t);
        }
        return Heard(new Clip(left));
    }

    /// Two discs behind a grille. Somebody is startled, then he leans on it.
    public static Clip CarHorn()
    {
        (float From, float To)[] blows = [(0, .17f), (.3f, 1.25f)];
        float low = 0, high = 0;
        return new Room(.8f, 3600, 1).Apply(Clip.Make(1.4, t =>
        {
            float blown = 0;
            foreach (var (from, to) in blows) blown += Ease.Smooth(from, from + .012f, t) * Ease.Smooth(to + .025f, to, t);
            low += 415 / (float)Wave.Rate;
            high += 498 / (float)Wave.Rate;
            return (MathF.Tanh(5 * (MathF.Sin(low * MathF.Tau) - .3f)) + .8f * MathF.Tanh(5 * (MathF.Sin(high * MathF.Tau) - .3f))) * blown;
        }).Each(() => Biquad.Band(1500, .35f).Next).Each(() => new LowPass(5200).Next), .25f, .4).Single().Finish(-3, .2f);
    }

    /// A spring sings, the frame slaps twice.
    public static Clip ScreenDoor()
    {
        var spring = new Body(81, 7, 260, 2100, .5f, .2f, .2f).Struck(.9f, 3, new(0, .4f, 2), new(.3f, .3f, 2)).To(.15f);
        var frame = new Body(82, 14, 150, 2600, .07f, .03f, .5f).Struck(.7f, 4, new(0, 1, 2), new(.16f, .45f, 2), new(.25f, .2f, 2)).To(1);
        return Heard(new Clip(1.9).Mix(spring, 0, 1).Mix(frame, .95, 1));
    }

    /// Above a shop's door.
    public static Clip DoorBell()
    {
        var (clip, random) = (new Clip(1.6), new Hiss(83));
        for (int i = 0; i < 6; i++) clip.Mix(new Body(84, 7, 2100, 8800, .7f, .3f, .3f).Struck(.9f, (uint)i, new Blow(0, 1, .2f)).To(1), i * .085 + random.Between(0, .03f), 1 - .15f * i);
        return Heard(clip, .15f);
    }

    /// The carousel stops, and everybody wants to go again.
    public static Clip Cheers()
    {
        var (clip, random) = (new Clip(3.2), new Hiss(85));
        for (uint i = 0; i < 22; i++)
        {
            float pitch = random.Between(240, 520), length = random.Between(.5f, 1.3f);
            clip.Mix(Throat.Say(new(length + .1f, Throat.Line(0, pitch, length * .4f, pitch * 1.35f, length, pitch * .9f), Throat.Line(0, 0, .08f, 1, length * .7f, .7f, length, 0), _ => .3f, .2f, i + 90,
                new(random.Between(500, 850), 140, 1), new(random.Between(1300, 2100), 200, .7f), new(2900, 300, .3f))), random.Between(0, 1.6f), random.Between(.3f, 1));
        }
        for (int i = 0; i < 90; i++) clip.Mix(new Body((uint)i % 9 + 600, 5, 900, 3200, .012f, .008f, .2f).Struck(.05f, (uint)i, new Blow(0, 1, .5f)).To(1), .4 + 2.3 * random.Share(), .3f * random.Share());
        return Heard(clip.Each(() => new LowPass(4200).Next), .5f);
    }

    /// Lines beat against the masts.
    public static Clip Halyard(uint seed) =>
        Heard(new Body(seed + 70, 9, 1150, 5200, .45f, .15f, .4f).Struck(.9f, seed, new(0, 1, .5f), new(.09f + .02f * seed, .4f, .5f), new(.2f, .2f, .5f)));
}
