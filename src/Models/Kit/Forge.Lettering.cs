namespace Roadmirth.Models;

/// Letters and figures made of straight strokes, so that signs need no pictures. Drawn on a grid of 4 by 6.
public sealed partial class Forge
{
    static readonly Dictionary<char, string> letters = new() { ['A'] = "00 04 16 36 44 40|02 42",
        ['B'] = "00 06 36 45 44 33 03|33 42 41 30 00", ['C'] = "45 36 16 05 01 10 30 41", ['D'] = "00 06 26 44 42 20 00",
        ['E'] = "46 06 00 40|03 33", ['F'] = "46 06 00|03 33", ['G'] = "45 36 16 05 01 10 30 41 43 23", ['H'] = "00 06|40 46|03 43",
        ['I'] = "20 26", ['J'] = "46 41 30 10 01", ['K'] = "00 06|46 03 40", ['L'] = "06 00 40", ['M'] = "00 06 23 46 40",
        ['N'] = "00 06 40 46", ['O'] = "10 01 05 16 36 45 41 30 10", ['P'] = "00 06 36 45 44 33 03",
        ['Q'] = "10 01 05 16 36 45 41 30 10|22 40", ['R'] = "00 06 36 45 44 33 03|23 40", ['S'] = "45 36 16 05 04 13 33 42 41 30 10 01",
        ['T'] = "06 46|26 20", ['U'] = "06 01 10 30 41 46", ['V'] = "06 20 46", ['W'] = "06 10 23 30 46", ['X'] = "00 46|06 40",
        ['Y'] = "06 23 46|23 20", ['Z'] = "06 46 00 40", ['0'] = "10 01 05 16 36 45 41 30 10", ['1'] = "15 26 20",
        ['2'] = "05 16 36 45 44 00 40", ['3'] = "05 16 36 45 44 33 13|33 42 41 30 10 01", ['4'] = "30 36 02 42",
        ['5'] = "46 06 03 33 42 41 30 10 01", ['6'] = "45 36 16 05 01 10 30 41 42 33 03", ['7'] = "06 46 20",
        ['8'] = "13 04 05 16 36 45 44 33 13 02 01 10 30 41 42 33", ['9'] = "01 10 30 41 45 36 16 05 04 13 43", ['.'] = "20 21",
        ['-'] = "13 33", [','] = "21 1/", ['$'] = "45 36 16 05 04 13 33 42 41 30 10 01|27 2/", ['>'] = "01 43 05", ['<'] = "41 03 45" };

    /// Narrow letters take less room than the others.
    static bool IsNarrow(char c) => c is 'I' or '.' or ',' or '1';
    static float Step(char c) => IsNarrow(c) ? 3.5f : c == ' ' ? 4 : 5.7f;

    /// How wide a line of text is.
    public static float Width(string text, float high) => (text.Sum(Step) - 1.7f) * high / 6;

    /// The strokes of a line of text as small four-sided areas around its middle. Large ones are better round: their corners are bends then.
    public static List<Vector2[]> Strokes(string text, float high, float bold = .16f, bool isRound = false)
    {
        float unit = high / 6, x = -Width(text, high) / 2;
        var o = new List<Vector2[]>();
        foreach (char c in text)
        {
            if (letters.TryGetValue(c, out var lines))
                foreach (var line in lines.Split('|'))
                {
                    var p = line.Split(' ').Select(q =>
                        new Vector2(x + (q[0] - '0') * unit - (IsNarrow(c) ? unit : 0),
                        (q[1] - '0') * unit - high / 2)).ToArray();
                    if (isRound) p = Round(p);
                    for (int i = 0; i + 1 < p.Length; i++)
                    {
                        var (from, to) = (End(p, i + 1, i, high * bold / 2), End(p, i, i + 1, high * bold / 2));
                        o.Add([from.Left, to.Right, to.Left, from.Right]);
                    }
                }
            x += Step(c) * unit;
        }
        return o;
    }

    /// Cuts each blunt corner twice; sharp ones stay.
    static Vector2[] Round(Vector2[] line)
    {
        const float blunt = .5f, cut = .44f, bulge = .12f; // the last two: shares of the shorter stroke there, and of how far its middle stands out
        var round = new List<Vector2> { line[0] };
        for (int i = 1; i + 1 < line.Length; i++)
        {
            Vector2 to = line[i] - line[i - 1], on = line[i + 1] - line[i];
            float reach = MathF.Min(to.Length(), on.Length()) * cut;
            if (Vector2.Dot(Vector2.Normalize(to), Vector2.Normalize(on)) < blunt) { round.Add(line[i]); continue; }
            Vector2 from = line[i] - Vector2.Normalize(to) * reach, end = line[i] + Vector2.Normalize(on) * reach;
            round.AddRange([from, Vector2.Lerp((from + end) / 2, line[i], .5f + bulge), end]);
        }
        round.Add(line[^1]);
        return [.. round];
    }

    /// What is left of a line of text from afar, where single strokes would be there and gone with each part of a pixel: a band for each word.
    public static List<Vector2[]> Words(string text, float high)
    {
        float left = -Width(text, high) / 2 - Width("", high);
        var o = new List<Vector2[]>();
        for (int from = 0, to; from < text.Length; from = to + 1)
        {
            to = text.IndexOf(' ', from) is >= 0 and var space ? space : text.Length;
            float start = left + Width(text[..from], high), end = start + Width(text[from..to], high);
            o.Add([new(start, -high / 2), new(end, -high / 2), new(end, high / 2), new(start, high / 2)]);
        }
        return o;
    }

    /// The colour of those: of letters and what lies between them.
    public static Vector3 Blurred(Vector3 ink, Vector3 board) => Vector3.Lerp(board, ink, .35f);

    /// Both edges of a stroke at its end, seen along it. They meet the next stroke's in a clean corner; sharp ones, as of an N, are cut off.
    static (Vector2 Left, Vector2 Right) End(Vector2[] line, int from, int to, float half)
    {
        const float beyond = .8f, sharp = -.2f;
        int next = 2 * to - from;
        Vector2 end = line[to], way = Vector2.Normalize(end - line[from]);
        Vector2? after = next >= 0 && next < line.Length ? line[next] : line[0] == line[^1] ? line[to == 0 ? ^2 : 1] : null;
        if (after is { } on && Vector2.Normalize(on - end) is var turned && Vector2.Dot(way, turned) is > sharp and var straight) way = (way + turned) / (1 + straight);
        else end += way * half * beyond;
        var across = new Vector2(-way.Y, way.X) * half;
        return (end + across, end - across);
    }

    /// Writes on a wall. At: middle of the line. Right: the reader's right.
    public void Text(string text, Vector3 at, Vector3 right, Vector3 up, float high, float bold = .16f, float lift = .004f)
    {
        const float large = .45f; // one sees their corners
        if (Level < 2) Write(Strokes(text, high, bold, isRound: Level == 0 && high > large), at, right, up, lift, keep: Level == 1 && high > .25f);
    }

    /// Words on something that stands by itself, which one reads from afar. There they are pictures: strokes thinner than a pixel would be there and gone with each part of one.
    public void Notice(string text, Vector3 at, float bearing, float high, float bold = .16f, float lift = .004f)
    {
        if (!Fine) return;
        Text(text, at, bearing, high, bold, lift);
        var towards = -Vector3.Cross(RightOf(bearing), Vector3.UnitY);
        var (pivot, place, ink, isLit) = (Body.Pivot, Place, share == 0 ? tone : tone * Finishes[Slot].Colour, share > 0 && Finishes[Slot].Glow > 0);
        Notices.Add((Body, () => Writing.Name(text, Vector3.Transform(at + towards * lift, place) - pivot, Vector3.TransformNormal(towards, place), high, ink) with { Shines = isLit ? 1 : 0, Until = Writing.Legible * high }));
    }

    /// Lit figures, which one reads from farther away. They stand out so much that no part of a pixel by which they move puts them into their board.
    public void Figures(string text, Vector3 at, float bearing, float high)
    {
        const float bold = .22f, lift = .14f; // as shares of their height
        Write(Strokes(text, high, bold), at, RightOf(bearing), Vector3.UnitY, high * lift, keep: true);
    }

    /// The same on a board that is so far away that nobody can read it.
    public void Bands(string text, Vector3 at, float bearing, float high, float lift) => Write(Words(text, high), at, RightOf(bearing), Vector3.UnitY, lift, keep: true);

    void Write(List<Vector2[]> areas, Vector3 at, Vector3 right, Vector3 up, float lift, bool keep)
    {
        var n = -Vector3.Cross(right, up); // towards the reader
        bool was = Keep;
        Keep = keep;
        int k = 0;
        foreach (var q in areas)
        {
            Vector3 P(Vector2 p) => at + right * p.X + up * p.Y + n * (lift + k % 2 * .0006f);
            Quad(P(q[0]), P(q[1]), P(q[2]), P(q[3]), n);
            k++;
        }
        Done();
        Keep = was;
    }

    /// The same words on both flanks, readable from both. Not inside Pair: a mirror turns letters round.
    public void Flanks(string text, float x, float y, float z, float high, float lift = .012f)
    {
        foreach (int s in new[] { -1, 1 }) Text(text, new(s * x, y, z), s * 90, high, .17f, lift);
    }

    /// The same on a board that looks towards a bearing (0: ahead, 90: right).
    public void Text(string text, Vector3 at, float bearing, float high, float bold = .16f, float lift = .004f) => Text(text, at, RightOf(bearing), Vector3.UnitY, high, bold, lift);

    static Vector3 RightOf(float bearing) => new(-MathF.Cos(bearing * Deg), 0, MathF.Sin(bearing * Deg));
}
