namespace Roadmirth.MakeSounds;

/// Thunder from its cause: a crooked channel several kilometres long. Each piece sends a short pressure wave that arrives
/// when its distance says; pieces seen from the side are loud, and air takes the treble on the way. Clap and rumble come
/// out by themselves.
static class Thunder
{
    const float speedOfSound = 340;
    readonly record struct Piece(Vector3 Place, Vector3 Way, float Strength);

    public static Clip Make(float metres, float seconds, uint seed)
    {
        var random = new Hiss(seed);
        var clip = new Clip(seconds, 2);
        var channel = Channel(metres, seed, ref random);
        float first = channel.Min(piece => piece.Place.Length()) / speedOfSound;
        (float After, float Strength)[] strokes = [(0, 1), (.055f + .03f * random.Share(), .5f), (.14f + .05f * random.Share(), .35f)];
        foreach (var piece in channel)
            foreach (var (after, strength) in strokes) Arrive(clip, piece, strength, after + .02f - first, ref random);

        var heard = new Room(5.5f, 700, 2.2f).Apply(clip, .8f).Each(() => new HighPass(22).Next);
        float peak = Measure.Peak(heard);
        return heard.Each(() => sample => Wave.Soft(sample / peak * 2.2f)).Finish(-1.5f, 1.5f); // a near clap overloads the ear
    }

    /// Up to the cloud, then level inside it, with branches.
    static List<Piece> Channel(float metres, uint seed, ref Hiss random)
    {
        var channel = new List<Piece>();
        var (place, way) = (new Vector3(metres, 0, 0), Vector3.UnitY);
        var cloud = new Vector3(.75f, .03f, seed % 2 == 0 ? -.7f : .7f);
        for (float length = 0; length < 11000;)
        {
            way = Vector3.Normalize(way * .75f + Anywhere(ref random) * .55f + (length < 3600 ? Vector3.UnitY : cloud) * .3f);
            float step = random.Between(4, 14);
            place += way * step;
            if (place.Y < 0) place.Y = 2;
            length += step;
            channel.Add(new(place, way, 1));
            if (random.Share() < .012f) Branch(channel, place, way, ref random);
        }
        return channel;
    }

    static void Branch(List<Piece> channel, Vector3 place, Vector3 way, ref Hiss random)
    {
        way = Vector3.Normalize(way + Anywhere(ref random) - new Vector3(0, .3f, 0));
        for (int i = 0; i < 40; i++)
        {
            way = Vector3.Normalize(way + Anywhere(ref random) * .5f);
            place += way * 9;
            if (place.Y > 0) channel.Add(new(place, way, .35f));
        }
    }

    static Vector3 Anywhere(ref Hiss random) => new(random.Scatter(), random.Scatter(), random.Scatter());

    static void Arrive(Clip clip, Piece piece, float strength, float delay, ref Hiss random)
    {
        float far = piece.Place.Length(), side = 1 - MathF.Abs(Vector3.Dot(piece.Place / far, piece.Way));
        float loud = piece.Strength * strength * (.15f + side) * 300 / far, pan = Math.Clamp(piece.Place.Z / far, -.7f, .7f);
        float lasts = (.0009f + .0018f * MathF.Sqrt(far / 1000)) * random.Between(.7f, 1.5f), hertz = 4500 / (1 + far / 700);
        int at = (int)((far / speedOfSound + delay) * Wave.Rate), length = (int)(lasts * Wave.Rate);
        LowPass air = new(hertz), more = new(hertz);
        for (int i = 0, end = length + (int)(2.2f / hertz * Wave.Rate); i < end && at + i < clip.Length; i++)
        {
            float sound = more.Next(air.Next(i < length ? 1 - 2f * i / length : 0)) * loud;
            clip.Ears[0][at + i] += sound * MathF.Sqrt(1 - pan);
            clip.Ears[1][at + i] += sound * MathF.Sqrt(1 + pan);
        }
    }
}
