namespace Roadmirth.World;

/// What work leaves on the ground: ruts, sawdust, spilt earth, pressed gravel. Their rims have the ground's own colour, so that they have no edge.
sealed class WorkTraces(MeshBuilder mesh, GroundShape ground, GroundCover cover)
{
    /// Metres; and how much darker trodden ground is than grown one.
    const float above = .03f, trodden = .94f;
    static readonly Vector3 mud = new(.80f, .73f, .65f);

    /// Two wheels wide and so many metres long, from its middle both ways.
    public void Ruts(Pose middle, double length)
    {
        const double apart = 1.05, half = .3, step = .75, bend = .011;
        int steps = (int)(length / step);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            Add(steps + 1, 5, default, (i, k) =>
            {
                double along = (i - steps / 2d) * step, column = (k - 2) / 2d, thinner = Smooth(0, 5, Math.Min(i, steps - i));
                var at = middle.Beside(side * apart + column * half * thinner + along * along * bend, along);
                float pressed = Math.Abs(column) > .9 ? 0 : .66f + .34f * Noise.Dice(i, k + side, (int)middle.X); // lugs press it unevenly
                return (at, Vector3.Lerp(Vector3.One, mud, pressed), 0);
            });
    }

    /// Where logs were cut or heaps lay.
    public void Spill(Pose middle, double radius, Vector3 colour)
    {
        const int around = 14, rings = 5;
        Add(rings, around + 1, colour, (i, k) =>
        {
            double away = radius * i / (rings - 1) * (.8 + .4 * Noise.Dice(k % around, (int)middle.Z, 3));
            var (sin, cos) = Math.SinCos(k * Math.Tau / around);
            return (middle.Beside(sin * away, cos * away), Vector3.One, .8f * Smooth(rings - 1, 0, i) * (.6f + .4f * Noise.Dice(i, k % around, 5)));
        });
    }

    /// Gravel that a drum has pressed, lane beside lane, one forwards and the next one back.
    public void Rolled(Pose middle, double length, Vector3 colour)
    {
        const int lanes = 7, rows = 12;
        const double wide = 1.5, rim = .06;
        Add(rows, lanes * 2, colour, (i, k) =>
        {
            double across = (k / 2 - lanes / 2d) * wide + (k % 2 == 0 ? rim : wide - rim), along = length * (i / (rows - 1d) - .5);
            return (middle.Beside(across, along), Vector3.One, (k / 2 % 2 == 0 ? .75f : .35f) * Smooth(0, 2, Math.Min(i, rows - 1 - i)));
        });
    }

    void Add(int rows, int columns, Vector3 spilt, Func<int, int, (Pose At, Vector3 Shade, float Spilt)> place) =>
        mesh.Rows([.. Enumerable.Range(0, rows).Select(i => Enumerable.Range(0, columns).Select(k =>
        {
            var (pose, shade, share) = place(i, k);
            var at = ground.Surface(pose.X, pose.Z);
            return (at + Vector3.UnitY * above, Mix(cover.Colour(at, Vector3.UnitY) * shade * trodden, spilt, share));
        }).ToArray())], null, at => ground.Normal(at.X, at.Z, 4));
}
