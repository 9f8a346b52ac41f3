namespace Roadmirth.World;

/// Parts a block along its joints, as frost does: each ends at another one, and pieces of all sizes stay in their places, some worn back.
/// Front: where it looks; whole: no piece is much longer.
sealed class Joints(Chisel block, Vector3 right, Vector3 front, float whole, int seed)
{
    /// Metres by which a piece may be worn back: behind it lies the hill.
    readonly float deepest = .27f * whole;
    readonly List<(Vector3 Looks, Vector3 Through)> open = [];

    float Dice(int part, int k) => Noise.Dice(seed + part * 13, k, 86);

    /// Told each piece, and how bright it is.
    public void Part(Vector3 foot, float wide, float tall, Action<Chisel, float> build) => Part(1, foot, wide, tall, 0, build);

    /// Middle: of its foot. Back: how far it is worn back.
    void Part(int part, Vector3 middle, float wide, float tall, float back, Action<Chisel, float> build)
    {
        float size = Math.Max(wide, tall);
        if (size < whole || size < 1.5f * whole && Dice(part, 1) < .4f)
        {
            build(Piece(part, middle, wide, tall, back), Dice(part, 2));
            return;
        }
        float share = .25f + .5f * Dice(part, 3), tilt = Dice(part, 4) - .5f, worn = Dice(part, 5), step = Math.Min(back + .12f * size * worn * worn, deepest);
        bool isFirst = Dice(part, 6) < .5f;
        if (wide > tall * .55f)
        {
            float left = wide * share;
            var through = middle + right * (left - wide / 2) + Vector3.UnitY * (tall / 2);
            Open(right + Vector3.UnitY * (.7f * tilt), through, middle + right * ((left - wide) / 2), left, tall, middle + right * (left / 2), wide - left, tall);
        }
        else
        {
            float low = tall * share;
            var up = Vector3.UnitY * low;
            Open(Vector3.UnitY + right * (.7f * tilt), middle + up, middle, wide, low, middle + up, wide, tall - low);
        }

        void Open(Vector3 looks, Vector3 through, Vector3 one, float wideOne, float tallOne, Vector3 other, float wideOther, float tallOther)
        {
            open.Add((looks, through));
            Part(part * 2, one, wideOne, tallOne, isFirst ? step : back, build);
            open[^1] = (-looks, through);
            Part(part * 2 + 1, other, wideOther, tallOther, isFirst ? back : step, build);
            open.RemoveAt(open.Count - 1);
        }
    }

    /// Some have lost a corner.
    Chisel Piece(int part, Vector3 middle, float wide, float tall, float back)
    {
        var piece = block.Copy();
        foreach (var (looks, through) in open) piece.Take(looks, through, Chisel.Face.Joint);
        Vector3 up = Vector3.UnitY, centre = middle + up * (tall / 2);
        piece.Peel(front, right * (.14f * (Dice(part, 7) - .5f)) + up * (.12f * (Dice(part, 8) - .5f)), centre, back);
        if (Dice(part, 9) > .4f) return piece;
        float chip = Math.Min(wide, tall) * (.15f + .2f * Dice(part, 10));
        Vector3 aside = right * (Dice(part, 11) < .5f ? -1 : 1), above = Dice(part, 12) < .6f ? up : -up;
        return piece.Take(front + .8f * aside + .7f * above, piece.Surface(centre + aside * (wide / 2 - chip) + above * (tall / 2 - chip), front));
    }
}
