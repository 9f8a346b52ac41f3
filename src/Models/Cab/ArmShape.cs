namespace Roadmirth.Models;

/// An arm as something that takes room: a bent stick that grows thinner towards the hand.
public readonly record struct ArmShape(Vector3 Shoulder, Vector3 Elbow, Vector3 Wrist, Vector3 Knuckles)
{
    /// As thick as the driver is built.
    const float atShoulder = .066f, atElbow = .055f, atWrist = .029f, atKnuckles = .026f;

    public static ArmShape Of(Vector3 shoulder, Vector3 elbow, Vector3 wrist, Quaternion turn) =>
        new(shoulder, elbow, wrist, wrist + Vector3.Transform(DriverRig.Knuckles, turn));

    /// How deep two arms sink into each other, in metres; below 0 there is air between them. Their shoulders never meet.
    /// Way: from the other arm to this one, where they are closest.
    public float DepthIn(in ArmShape other, out Vector3 way)
    {
        float deepest = float.MinValue;
        way = default;
        for (int i = 0; i < 3; i++)
            for (int k = i == 0 ? 1 : 0; k < 3; k++)
            {
                var (a, b) = (Bone(i), other.Bone(k));
                var apart = Apart(a.From, a.To, b.From, b.To, out float s, out float t);
                float depth = float.Lerp(a.Thick, a.Thin, s) + float.Lerp(b.Thick, b.Thin, t) - apart.Length();
                if (depth > deepest) (deepest, way) = (depth, apart);
            }
        return deepest;
    }

    public (Vector3 From, Vector3 To, float Thick, float Thin) Bone(int i) => i switch
    {
        0 => (Shoulder, Elbow, atShoulder, atElbow),
        1 => (Elbow, Wrist, atElbow, atWrist),
        _ => (Wrist, Knuckles, atWrist, atKnuckles),
    };

    /// From the nearest point of one line to that of the other, and where both lie on them.
    static Vector3 Apart(Vector3 a0, Vector3 a1, Vector3 b0, Vector3 b1, out float s, out float t)
    {
        Vector3 a = a1 - a0, b = b1 - b0, between = a0 - b0;
        float aa = a.LengthSquared(), bb = b.LengthSquared(), ab = Vector3.Dot(a, b), ar = Vector3.Dot(a, between), br = Vector3.Dot(b, between), skew = aa * bb - ab * ab;
        s = skew > 1e-9f ? Math.Clamp((ab * br - ar * bb) / skew, 0, 1) : .5f;
        t = Math.Clamp((ab * s + br) / bb, 0, 1);
        s = Math.Clamp((ab * t - ar) / aa, 0, 1);
        return a0 + a * s - (b0 + b * t);
    }
}
