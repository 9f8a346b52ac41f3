namespace Roadmirth.World;

/// What years leave on a wall: shade where no rain washes it, the name of a shop in faded paint.
sealed partial class HouseMason
{
    void Age()
    {
        foreach (var s in Sides)
        {
            bool isShop = s.IsFront && Sells != null;
            near.Fabric = Fabric.Plaster;
            if (isShop) ShopFront(s);
            if (!style.IsFlat && s.IsEnd == ridgeAhead) Gable(s);
            near.Fabric = Fabric.None;
            if (s.Out.Z < 0) continue;
            if (Sells != null && !s.IsFront && eave > 4.6f) Name(s, Sells);
        }
    }

    /// Painted boards around its windows, darker below the awning; in pieces, so that lamps make pools on them.
    void ShopFront(Side s)
    {
        const float low = .5f, high = 2.98f, post = .09f;
        var paint = ShopMason.Paint(Sells!);
        int count = 2 * s.Openings;
        near.Fabric = Fabric.Boards;
        for (int i = 0; i < count; i++)
        {
            float from = s.Half * (2f * i / count - 1), to = s.Half * (2f * (i + 1) / count - 1);
            near.Wall(TransformedOut(s), paint, paint * .6f, Corner(s, from, low), Corner(s, to, low), Corner(s, to, high), Corner(s, from, high));
            if (i % 2 == 0) Band(small, s, from + post, low, from + post, high, 2 * post + .06f, white, .055f); // before the boards, and over their edge
        }
        far.Face(s.Out, paint * .8f, s.At(-s.Half, low, .03f), s.At(s.Half, low, .03f), s.At(s.Half, high, .03f), s.At(-s.Half, high, .03f));
    }

    /// The roof's own shade, along both of its slopes.
    void Gable(Side s)
    {
        const float wide = .9f, out1 = .022f; // below its beams
        foreach (int e in (ReadOnlySpan<int>)[-1, 1])
            near.Wall(TransformedOut(s), gable * .62f, gable, Corner(s, e * s.Half, eave, out1), Corner(s, 0, eave + rise, out1), Corner(s, 0, eave + rise - wide, out1), Corner(s, e * s.Half, eave - wide * .5f, out1));
    }

    Vector3 TransformedOut(Side s) => Vector3.TransformNormal(s.Out, pose);
    Vector3 Corner(Side s, float along, float y, float out1 = .035f) => Vector3.Transform(s.At(along, y, out1), pose);

    void Name(Side s, string name)
    {
        const float middle = 3.06f, high = .44f;
        Band(near, s, -s.Half + .9f, middle, s.Half - .9f, middle, .74f, white * .94f);
        names.Write(name, s.At(0, middle, .06f), s.Out, high, shutter * .8f, s.Half * 1.5f, 0);
    }

    /// Whether a window or its shutters are there.
    bool IsPane(Side s, float x, float y)
    {
        const float pane = 1.25f, high = 1.05f;
        if (s.IsFront && Math.Abs(x - s.Opening(s.Door)) < pane && y < 2.9f) return true;
        for (int i = 0; i < s.Openings; i++)
            for (float middle = 1.65f; middle + .8f < eave; middle += 2.6f)
                if (Math.Abs(x - s.Opening(i)) < pane && Math.Abs(y - middle) < high) return true;
        return false;
    }
}
