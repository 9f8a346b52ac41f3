namespace Roadmirth.Game.Props;

/// Where the pieces of a stem come to lie beside the machine: the butt logs side by side, the others in the groove on top of
/// them, the top apart.
public sealed class LogPlace
{
    const float gap = .01f, further = .2f, apart = .35f, most = 160; // metres, degrees

    public required Vector3 cutPoint { get; init; }
    /// Towards the butt, and to the right of that.
    public required Vector3 feedDir { get; init; }
    public required Vector3 side { get; init; }
    public required IReadOnlyList<float> lengths { get; init; }
    /// Of each piece at its butt and at its top.
    public required IReadOnlyList<Vector2> radii { get; init; }
    public required int sets { get; init; }
    public float groupSpacing { get; init; } = 1.25f;
    public float slashOffset { get; init; } = 2.4f;
    /// The ground's height at a place; the second is what to say where there is none.
    public required Func<Vector3, float, float> ground { get; init; }

    float MidR(int piece) => (radii[piece].X + radii[piece].Y) / 2;

    /// Metres beside the feed, and above the ground.
    public (float Beside, float Lift) Offset(int set, int piece)
    {
        float group = set - (sets - 1) / 2f, middle = groupSpacing * group, f = MidR(piece);
        if (piece == lengths.Count - 1) return (apart * group + slashOffset, 0);
        if (piece == 0) return (middle - f - gap, 0);
        if (piece == 1) return (middle + f + gap, 0);
        float r0 = MidR(0), r1 = MidR(1), d = r0 + r1 + 2 * gap, l = (f + r0) * (f + r0), h = (l - (f + r1) * (f + r1) + d * d) / (2 * d);
        return (middle - r0 - gap + h + further * (piece - 2), r0 + MathF.Sqrt(Math.Max(l - h * h, 0)) - f);
    }

    /// Held: how the piece is turned in the head.
    public (Vector3 At, Quaternion Turn) Rest(int set, int piece, Quaternion held)
    {
        var (beside, lift) = Offset(set, piece);
        float length = lengths[piece], chance = MathF.Sin(12.9898f * set + 78.233f * piece); // no two lie alike, and each always the same
        var along = Turns.Unit(Vector3.Transform(-feedDir, Turns.Of(0, 3 * chance)) with { Y = 0 });
        var middle = cutPoint + feedDir * (length / 2 + .15f * chance) + side * beside;
        Vector3 butt = Lay(middle - along * (length / 2), radii[piece].X + lift), top = Lay(middle + along * (length / 2), radii[piece].Y + lift);
        var (at, axis) = ((butt + top) / 2, Turns.Unit(top - butt));
        // as far as it rolled on its way there
        float roll = Math.Clamp(Vector3.Dot(at - cutPoint, side) / Math.Max(MidR(piece), .04f) / Deg, -most, most);
        return (at, Turns.About(axis, roll) * Turns.Between(-feedDir, axis) * held);
    }

    Vector3 Lay(Vector3 end, float above) => end with { Y = ground(end, cutPoint.Y) + above };
}
