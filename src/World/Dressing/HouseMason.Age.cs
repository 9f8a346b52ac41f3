/*
 * Lays signs of wear over the sides of a house. Age goes through them and chooses by shop, roof
 * and trim which side gets shade, bare bricks or a painted name. Bare and its caller draw from the
 * shared trimDice, so one draw more or less changes whatever is drawn after it.
 */
namespace Roadmirth.World;

/// What years leave on a wall: shade where no rain washes it, bricks where plaster has come off, the name of a shop in faded paint.
sealed partial class HouseMason
{
    static readonly Vector3 brick = Hex(0xB0704F);

    void Age()
    {
        foreach (var s in Sides)
        {
            bool isShop = s.IsFront && Sells != null;
            near.Fabric = Fabric.Plaster;
            if (isShop) Shade(s, 3, 1.9f, s.Half - .1f);
            if (!style.IsFlat && s.IsEnd == ridgeAhead) Gable(s);
            near.Fabric = Fabric.None;
            // Sides that face minus Z, before the pose turns them, get shade at most.
            if (s.Out.Z < 0) continue;
            if (!isShop && style.Trim is (Trim.Stone or Trim.Paint)) for (int i = 0; i < 3; i++) Bare(s, s.Half * (1.7f * trimDice.NextSingle() - .85f), eave * (.15f + .65f * trimDice.NextSingle()));
            if (Sells != null && !s.IsFront && eave > 4.6f) Name(s, Sells);
        }
    }

    /// Below what juts out of the wall.
    void Shade(Side s, float top, float low, float half) => near.Wall(TransformedOut(s), wall * .5f, wall, Corner(s, -half, top), Corner(s, half, top), Corner(s, half, low), Corner(s, -half, low));

    /// The roof's own shade, along both of its slopes.
    void Gable(Side s)
    {
        // The shade reaches .9 down from the ridge but only half as far at the eaves.
        const float wide = .9f;
        foreach (int e in (ReadOnlySpan<int>)[-1, 1])
            near.Wall(TransformedOut(s), gable * .62f, gable, Corner(s, e * s.Half, eave), Corner(s, 0, eave + rise), Corner(s, 0, eave + rise - wide), Corner(s, e * s.Half, eave - wide * .5f));
    }

    /// <summary>
    /// TransformNormal turns a direction but leaves out the pose's shift, which only points need.
    /// </summary>
    Vector3 TransformedOut(Side s) => Vector3.TransformNormal(s.Out, pose);
    Vector3 Corner(Side s, float along, float y) => Vector3.Transform(s.At(along, y, .035f), pose);

    void Bare(Side s, float along, float y)
    {
        const float wide = .42f, high = .19f, joint = .04f;
        for (int row = -2; row <= 2; row++)
        {
            // The patch is widest in its middle: row 0 has 3 or 4 bricks, rows -2 and 2 have 1 or
            // 2.
            int count = 4 - Math.Abs(row) - trimDice.Next(2);
            for (int i = 0; i < count; i++)
            {
                float x = along + (i - count / 2f + (row & 1) * .5f) * wide, at = y + row * high;
                // A brick begins at x, so both ends are tested; it is far narrower than the 2.2
                // that IsPane keeps free, so it cannot span a window unseen.
                if (Math.Abs(x) < s.Half - .8f && at > plinthTop + high && !IsPane(s, x, at) && !IsPane(s, x + wide, at))
                    Band(small, s, x, at, x + wide - joint, at, high - joint, brick * (.85f + .3f * trimDice.NextSingle()));
            }
        }
    }

    void Name(Side s, string name)
    {
        const float middle = 3.06f, high = .44f;
        Band(near, s, -s.Half + .9f, middle, s.Half - .9f, middle, .74f, white * .94f);
        // Long names get lower letters, until the line fits three quarters of the wall's width.
        Letters.Write(small, name, s.At(0, middle, .06f), s.Out, high, shutter * .8f, s.Half * 1.5f, 0);
    }

    /// Whether a window or its shutters are there.
    bool IsPane(Side s, float x, float y)
    {
        const float pane = 1.1f, high = .95f;
        // One window row for each storey that fits below the eaves: with eaves at 5.2 the middles
        // are 1.65 and 4.25.
        for (int i = 0; i < s.Openings; i++)
            for (float middle = 1.65f; middle + .8f < eave; middle += 2.6f)
                if (Math.Abs(x - s.Opening(i)) < pane && Math.Abs(y - middle) < high) return true;
        return false;
    }
}
