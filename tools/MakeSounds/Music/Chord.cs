namespace Roadmirth.MakeSounds;

/// A chord by its usual name: Dm9, C13sus, G/B. Its tones are half tones above C.
sealed record Chord(int Root, int Bass, int[] Tones)
{
    static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["sus"] = [0, 5, 7], ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["69"] = [0, 4, 7, 9, 14],
        ["add9"] = [0, 4, 7, 14], ["maj7"] = [0, 4, 7, 11], ["maj9"] = [0, 4, 7, 11, 14], ["m7"] = [0, 3, 7, 10], ["m9"] = [0, 3, 7, 10, 14],
        ["7"] = [0, 4, 7, 10], ["9"] = [0, 4, 7, 10, 14], ["13"] = [0, 4, 10, 14, 21], ["7b9"] = [0, 4, 7, 10, 13],
        ["7sus"] = [0, 5, 7, 10], ["9sus"] = [0, 5, 7, 10, 14], ["13sus"] = [0, 5, 10, 14, 21], ["m7b5"] = [0, 3, 6, 10], ["dim7"] = [0, 3, 6, 9],
    };

    /// Half tones above C, and how many letters it took to say so.
    public static (int Tone, int Letters) Pitch(string text)
    {
        int tone = "C D EF G A B".IndexOf(text[0]), sign = text.Length > 1 ? text[1] switch { '#' => 1, 'b' => -1, _ => 0 } : 0;
        return ((tone + sign + 12) % 12, sign == 0 ? 1 : 2);
    }

    public static Chord Parse(string text)
    {
        var halves = text.Split('/');
        var (root, letters) = Pitch(halves[0]);
        return new(root, halves.Length > 1 ? Pitch(halves[1]).Tone : root, [.. kinds[halves[0][letters..]].Select(tone => (root + tone) % 12)]);
    }

    /// Four notes between low and high that lie closest to the ones before. The root is the bass player's.
    public int[] Lay(int[]? before, int low, int high)
    {
        const int voices = 4;
        int[] pool = Tones.Length > voices ? [.. Tones[1..].Take(voices)] : Tones;
        int[]? best = null;
        double least = double.MaxValue;
        for (int start = low; start < low + 14; start++)
        {
            if (!pool.Contains(start % 12)) continue;
            foreach (bool isOpen in (ReadOnlySpan<bool>)[false, true])
            {
                if (Stack(pool, start, high, isOpen) is not { } hand || hand[0] < low || hand[^1] > high) continue;
                double effort = Effort(hand, before, (low + high) / 2.0);
                if (effort < least) (least, best) = (effort, hand);
            }
        }
        return best ?? [.. pool.Select(tone => low + (tone - low % 12 + 12) % 12).Order()];
    }

    /// In close position, or with the second voice from the top an octave lower.
    static int[]? Stack(int[] pool, int start, int high, bool isOpen)
    {
        var keys = new List<int>();
        for (int key = start; keys.Count < pool.Length && key < high + 8; key++) if (pool.Contains(key % 12)) keys.Add(key);
        if (keys.Count < pool.Length) return null;
        if (isOpen) keys[^2] -= 12;
        return [.. keys.Order()];
    }

    static double Effort(int[] hand, int[]? before, double middle)
    {
        double effort = Math.Abs(hand.Average() - middle) * .35;
        if (before != null) effort += hand.Sum(key => before.Min(old => Math.Abs(old - key)));
        if (hand[1] - hand[0] < 3 && hand[0] < 57) effort += 5; // mud
        if (hand[^1] - hand[^2] < 2) effort += 4;               // bite
        return effort;
    }
}
