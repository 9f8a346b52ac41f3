namespace Roadmirth.MakeSounds;

/// What the band makes of the chords.
sealed partial class Song
{
    /// All chords laid out for one pair of hands, so that they never jump.
    Hand[] Laid(int low, int high)
    {
        if (hands.TryGetValue((low, high), out var known)) return known;
        int[]? last = null;
        return hands[(low, high)] = [.. chords.OrderBy(one => one.At).Select(one => new Hand(one.At, one.Length, one.Chord, last = one.Chord.Lay(last, low, high)))];
    }

    static bool IsWithin(Hand hand, int bar, int count) => hand.At >= bar * 4 - .01 && hand.At < (bar + count) * 4 - .01;

    /// A rhythm of sixteen steps a bar: a capital letter is loud, a small one soft, a dot silent.
    public void Beat(Player player, int key, int bar, int count, string steps, float force = .6f)
    {
        steps = steps.Replace(" ", "");
        for (int i = 0; i < count * 16; i++)
            if (steps[i % steps.Length] is not '.' and var step) player.Play(bar * 4 + i / 4.0, .2, key, force * (char.IsUpper(step) ? 1 : .6f));
    }

    /// Chords in a rhythm within the bar. Their notes start a little apart, as fingers do.
    public void Comp(Player player, int bar, int count, int low, int high, float force, double spread, params (double At, double Length, float Force)[] rhythm)
    {
        var laid = Laid(low, high);
        for (int b = bar; b < bar + count; b++)
            foreach (var (at, length, loud) in rhythm)
            {
                double beat = b * 4 + at;
                // an upbeat already belongs to the next chord
                if (laid.LastOrDefault(hand => hand.At <= beat + .51 && hand.At - beat < .51) is not { Keys: { } keys }) continue;
                for (int i = 0; i < keys.Length; i++) player.Play(beat + i * spread, length, keys[i], force * loud * (i == keys.Length - 1 ? 1.06f : .94f));
            }
    }

    /// Broken chords: each number picks a note of the chord from low to high; 0 is the bass.
    public void Pick(Player player, int bar, int count, int low, int high, float force, double step, string order)
    {
        order = order.Replace(" ", "");
        foreach (var (at, length, chord, keys) in Laid(low, high).Where(hand => IsWithin(hand, bar, count)))
        {
            int bass = low - 14 + ((chord.Bass - (low - 14)) % 12 + 12) % 12, place = (int)Math.Round(at % 4 / step) % order.Length;
            for (double t = 0; t < length - .01; t += step, place++)
            {
                if (order[place % order.Length] is '.') continue;
                int finger = order[place % order.Length] - '0';
                float loud = finger == 0 ? 1.1f : place % 2 == 0 ? 1 : .85f;
                int key = finger == 0 ? bass : keys[Math.Min(finger, keys.Length) - 1];
                player.Play(at + t, Math.Min(length - t, finger == 0 ? 2 : step * 3.5), key, force * loud);
            }
        }
    }

    /// Long chords. A note that two of them share is held, not struck again.
    public void Hold(Player player, int bar, int count, int low, int high, float force)
    {
        foreach (var (at, length, _, keys) in Laid(low, high).Where(hand => IsWithin(hand, bar, count)))
            foreach (int key in keys)
            {
                int tied = player.Notes.FindIndex(note => note.Key == key && Math.Abs(note.At + note.Length - at) < .05);
                if (tied >= 0 && at % 16 != 0) player.Notes[tied] = player.Notes[tied] with { Length = at + length - player.Notes[tied].At };
                else player.Play(at, length, key, force);
            }
    }

    /// r root, f fifth, o octave, t third, a a step towards the next root; sixteen steps a bar, a dash holds.
    public void Bass(Player player, int bar, int count, string steps, float force = .66f)
    {
        steps = steps.Replace(" ", "");
        var all = chords.OrderBy(one => one.At).ToArray();
        for (int i = 0; i < count * 16; i++)
        {
            char step = steps[i % steps.Length];
            double at = bar * 4 + i / 4.0;
            int now = Array.FindLastIndex(all, one => one.At <= at + .01);
            if (step is '.' or '-' || now < 0) continue;
            int holds = 1;
            while (i % 16 + holds < 16 && steps[(i + holds) % steps.Length] == '-') holds++;
            player.Play(at, holds / 4.0 * .93, BassKey(step, all[now].Chord, all[(now + 1) % all.Length].Chord), force * (i % 4 == 0 ? 1 : .9f));
        }
    }

    static int BassKey(char step, Chord chord, Chord coming)
    {
        const int lowest = 29;
        static int Near(int tone) => lowest + ((tone - lowest) % 12 + 12) % 12;
        int root = Near(chord.Bass), next = Near(coming.Bass), third = Near(chord.Tones[1]);
        return step switch
        {
            'o' => root + 12,
            'f' when chord.Tones.Contains((chord.Root + 6) % 12) => root + 6,
            'f' => root + 7 > lowest + 15 ? root - 5 : root + 7,
            't' => third < root ? third + 12 : third,
            'a' => next + (next > root ? -1 : next < root ? 1 : 2),
            _ => root,
        };
    }
}
