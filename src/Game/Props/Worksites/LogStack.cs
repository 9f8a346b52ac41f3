namespace Roadmirth.Game.Props;

/// Logs of one length side by side, the upper ones in the grooves of the lower. At: its middle at the site; Lift: how far above
/// the ground its lowest row lies; Rows: how many lie in each. A feed draws them away.
public sealed record LogStack(Vector3 At, float Lift, int[] Rows, bool IsFeed = false)
{
    const float apart = .465f, rise = .40f, radius = .22f; // metres

    public int Count => Rows.Sum();

    /// A log's place against the middle, by its number from the first one below.
    public Vector3 Place(int log)
    {
        int row = 0;
        for (; log >= Rows[row]; row++) log -= Rows[row];
        return new((log - (Rows[row] - 1) / 2f) * apart, Lift + radius + row * rise, .13f * MathF.Sin(12.9f * log + 78 * row));
    }
}
