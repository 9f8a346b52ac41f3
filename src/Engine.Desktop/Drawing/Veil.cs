namespace Roadmirth.Engine.Desktop;

/// What stands between an eye and the thing that it watches grows thin, so that neither tree nor lorry hides the truck from
/// its driver.
readonly struct Veil(Vector3 eye, Vector3 watched)
{
    /// How much is left out of what stands far before the eye; what is close to it goes altogether. Metres within which it
    /// happens, there and close to the eye, and how near the watched thing it ends.
    const float most = .8f, soft = 2.5f, softer = 7, spared = 5;

    readonly float length = Vector3.Distance(eye with { Y = 0 }, watched with { Y = 0 });

    /// Nothing farther away than this can be in the way.
    public float Reach => length;

    /// Which share of its pixels is missing, for something upright: its foot, its reach around that, its height.
    public float Over(Vector3 foot, float wide, float high)
    {
        if (length < 1) return 0;
        var (way, there) = ((watched - eye) / length, foot - eye);
        float along = Math.Clamp(there.X * way.X + there.Z * way.Z, 0, length);
        var nearest = eye + way * along;
        if (Math.Min(nearest.Y, eye.Y + way.Y * Math.Min(along + wide, length)) > foot.Y + high) return 0;
        float aside = MathF.Sqrt((nearest.X - foot.X) * (nearest.X - foot.X) + (nearest.Z - foot.Z) * (nearest.Z - foot.Z));
        float close = 1 - along / length, within = float.Lerp(soft, softer, close);
        return Math.Min(1, most + close * .3f) * Math.Clamp((wide + within - aside) / within, 0, 1) * Math.Clamp((length - along) / spared, 0, 1);
    }

    /// The same for something long, like a lorry. Whatever drives beside the line of sight stays whole; what it only just
    /// looks over doesn't.
    public float Over(in Matrix4x4 world, Vector3 min, Vector3 max)
    {
        const int steps = 12;
        const float beside = 2.2f, before = 1, low = .35f;
        if (length < 1 || !Matrix4x4.Invert(world, out var back)) return 0;
        Vector3 from = Vector3.Transform(eye, back), to = Vector3.Transform(watched, back);
        float hides = 0;
        for (int i = 0; i < steps; i++)
        {
            float share = (float)i / steps;
            var at = Vector3.Lerp(from, to, share);
            var away = at - Vector3.Clamp(at, min, max);
            away.Y *= low;
            hides = Math.Max(hides, Math.Clamp((beside - away.Length()) / (beside - before), 0, 1) * Math.Clamp((1 - share) * length / spared, 0, 1));
        }
        return hides;
    }
}
