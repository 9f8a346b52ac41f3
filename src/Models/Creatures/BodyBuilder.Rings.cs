namespace Roadmirth.Models.Creatures;

/// How many rings a loft has at each level of detail.
sealed partial class BodyBuilder
{
    /// With a ring between each two, on a soft curve through all.
    static Ring[] Rounder(Ring[] rings)
    {
        if (rings.Length < 3) return rings;
        var all = new Ring[2 * rings.Length - 1];
        for (int i = 0; i < all.Length; i++)
        {
            Ring b = rings[i / 2], a = rings[Math.Max(i / 2 - 1, 0)], c = rings[Math.Min(i / 2 + 1, rings.Length - 1)], d = rings[Math.Min(i / 2 + 2, rings.Length - 1)];
            float Soft(Func<Ring, float> of) => (9 * (of(b) + of(c)) - of(a) - of(d)) / 16;
            all[i] = i % 2 == 0 ? b : new(Soft(static r => r.Y), Soft(static r => r.Z), Soft(static r => r.Width), Soft(static r => r.Up), Soft(static r => r.Down), Soft(static r => r.X), (b.Square + c.Square) / 2, (b.Taper + c.Taper) / 2);
        }
        return all;
    }

    Ring[] Thin(Ring[] rings, bool isOpen)
    {
        int last = rings.Length - 1;
        if (level == 3) return isOpen || last < 2 ? [rings[0], rings[last]] : [rings[0], rings[(last + 1) / 2], rings[last]];
        if (level == 2 && isOpen) return [rings[0], rings[last / 2], rings[last]];
        if (last <= 3) return rings;
        return level == 2 ? [rings[0], rings[(last + 1) / 3], rings[last * 2 / 3], rings[last]] : [.. rings.Where((_, i) => i == 0 || i == last || i % 2 == 1)];
    }
}
