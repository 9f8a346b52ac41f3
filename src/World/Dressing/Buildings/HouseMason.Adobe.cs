/*
 * Decorates a clay house on walls already measured: Adobe goes over Sides for the frieze and the
 * candles along the roof, then hangs peppers by the front door and lines the path with candles.
 * Candle draws one bag into the small mesh, while the frieze goes into near.
 */
namespace Roadmirth.World;

/// What people in dry land do for a plain wall of clay: a painted frieze, strings of red peppers, and candles in paper bags along the roof.
sealed partial class HouseMason
{
    static readonly Vector3 pepper = Hex(0xB9301F), paper = Hex(0xE0B070);

    void Adobe()
    {
        const float tooth = .62f, high = .46f;
        float top = eave - 1.05f;
        foreach (var s in Sides)
        {
            // Walls that look backwards stay plain.
            if (s.Out.Z < 0) continue;
            // Teeth stretch to fill the wall exactly: 10 metres give 16 of .625.
            int teeth = Math.Max(4, (int)(s.Half * 2 / tooth));
            for (int i = 0; i < teeth; i++)
            {
                float from = s.Half * (2f * i / teeth - 1), to = s.Half * (2f * (i + 1) / teeth - 1);
                near.Face(s.Out, i % 4 == 0 ? white : shutter, s.At(from, top, .03f), s.At(to, top, .03f), s.At((from + to) / 2, top - high, .03f));
            }
            Band(near, s, -s.Half, top + .05f, s.Half, top + .05f, .10f, white);
            for (float along = .5f - s.Half; along < s.Half; along += 1.1f) Candle(s.At(along, eave + .12f, -.15f), s.Out);
        }
        var front = Sides[0];
        float door = front.Opening(front.Door);
        foreach (int e in (ReadOnlySpan<int>)[-1, 1]) small.Tube(front.At(door + e * .86f, 1.25f, .12f), front.At(door + e * .86f, 2.2f, .12f), .05f, .13f, 5, pepper);
        // Only homes get these, for at most 8 metres and never beyond the yard.
        if (Sells == null) for (float z = hz + 1.3f; z < hz + yard - 1 && z < hz + 8; z += 1.6f) foreach (int e in (ReadOnlySpan<int>)[-1, 1]) Candle(On(e * .75f, z, .14f), Vector3.UnitZ);
    }

    /// So small that one never misses its other sides.
    void Candle(Vector3 at, Vector3 ahead)
    {
        const float half = .08f, high = .12f;
        // Below, at becomes the middle of the front face and ahead the whole depth, so the top
        // reaches back from there.
        Vector3 aside = new Vector3(ahead.Z, 0, -ahead.X) * half, up = Vector3.UnitY * high;
        (at, ahead) = (at + ahead * half, ahead * (2 * half));
        small.Shine = .95f;
        small.Face(ahead, paper, at - aside - up, at + aside - up, at + aside + up, at - aside + up);
        small.Face(up, paper, at - aside + up, at + aside + up, at + aside + up - ahead, at - aside + up - ahead);
        small.Shine = 0;
    }
}
