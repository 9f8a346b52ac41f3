namespace Roadmirth.World;

/// What the shader of falling water wants to know in each corner: in red how thick it is, in green how white, in blue for how long it has fallen.
static class FallingWater
{
    /// Seconds that blue can tell; how fast it runs over rim and ledges, leaves them, and gets faster.
    const float longest = 8, runs = 9, slow = 2.5f, weight = 6;

    /// Lines: from the rim to the foot, side by side; each with its place, from -1 to 1.
    public static List<(Vector3 At, Vector3 Colour)[]> Rows((float Share, Vector3[] Line)[] lines, float foot, int sheet)
    {
        var falls = lines.Select(one => Fall(one.Line, foot)).ToArray();
        return [.. Enumerable.Range(0, lines[0].Line.Length).Select(row => lines.Select((one, k) =>
        {
            float thick = (1 - one.Share * one.Share) * (sheet == 0 ? 1 : .8f) * falls[k][row].Full;
            return (one.Line[row], new Vector3(thick, falls[k][row].White, falls[k][row].Seconds / longest));
        }).ToArray())];
    }

    /// It is white where it goes over an edge, and where it lands. Over an edge it comes in single strands.
    static (float White, float Full, float Seconds)[] Fall(Vector3[] line, float foot)
    {
        const float flat = .5f, lands = 6, parted = .5f; // metres; a share
        var told = new (float White, float Full, float Seconds)[line.Length];
        float speed = slow, seconds = 0;
        for (int i = 0; i < line.Length; i++)
        {
            float drop = i == 0 ? 0 : line[i - 1].Y - line[i].Y;
            if (i > 0)
            {
                speed = drop < flat ? slow : MathF.Sqrt(speed * speed + 2 * weight * drop);
                seconds += Vector3.Distance(line[i - 1], line[i]) / (drop < flat ? runs : speed);
            }
            bool isOver = drop < flat;
            told[i] = (Math.Max(isOver ? .8f : 0, Smooth(foot + lands, foot, line[i].Y)), isOver ? parted : 1, seconds);
        }
        return told;
    }
}
