namespace Roadmirth.World;

/// Windows and doors.
sealed partial class HouseMason
{
    void Openings()
    {
        int floors = eave > 4.6f ? eave > 7.6f ? 3 : 2 : 1;
        foreach (var s in Sides)
        {
            for (int floor = 0; floor < floors; floor++)
                for (int i = 0; i < s.Openings; i++)
                {
                    float along = s.Opening(i), y = 1.65f + floor * 2.6f;
                    if (y + .8f > eave) continue;
                    if (s.IsFront && floor == 0 && i == s.Door) Door(s, along);
                    else if (s.IsFront && floor == 0 && Sells != null) ShopMason.Window(near, far, small, along, Math.Min(1.25f, s.Half / s.Openings - .2f), hz, dice);
                    else Window(s, along, y, dice.Next(100) < (s.IsFront ? 82 : 58), s.IsFront && dice.NextSingle() < style.Flowers);
                }
            if (!style.IsFlat && s.IsEnd == ridgeAhead && rise > 2.4f) Window(s, 0, eave + rise * .30f, dice.Next(100) < 45, false, .03f);
        }
    }

    void Window(Side s, float along, float y, bool isLit, bool flowers, float grow = 0)
    {
        Vector3 P(float a, float b, float out1) => s.At(along + a, y + b, out1 + grow);
        void Pane(MeshBuilder m, float w, float h, float out1, Vector3 colour, float shine = 0)
        {
            m.Shine = shine;
            m.Face(s.Out, colour, P(-w, -h, out1), P(w, -h, out1), P(w, h, out1), P(-w, h, out1));
            m.Shine = 0;
        }
        // a lamp stands on one side of it
        void Room(MeshBuilder m, float out1, float wide = .52f)
        {
            Vector3 by = lit, dim = lit * new Vector3(.80f, .56f, .42f), middle = (by + dim) / 2;
            bool isLeft = (int)MathF.Abs(along * 7 + y) % 2 == 0;
            m.Shine = .75f;
            m.Face(s.Out, [(P(-wide, -.68f, out1), isLeft ? by : middle), (P(wide, -.68f, out1), isLeft ? middle : by), (P(wide, .68f, out1), dim), (P(-wide, .68f, out1), dim)]);
            m.Shine = 0;
        }
        Pane(near, .62f, .78f, .03f, white);
        if (isLit) Room(near, .05f);
        else Pane(near, .52f, .68f, .05f, glass, .03f);
        near.Face(s.Out, isLit ? lit * .7f : glass * .62f, P(-.52f, .54f, .055f), P(.52f, .54f, .055f), P(.52f, .68f, .055f), P(-.52f, .68f, .055f)); // in the shade of its lintel
        bool hasCurtains = dice.Next(4) > 0 && isLit;
        if (hasCurtains)
            foreach (int e in (ReadOnlySpan<int>)[-1, 1]) // curtains; from afar their folds would change their shape with each step
            {
                near.Face(s.Out, white * .94f, P(e * .52f, -.68f, .06f), P(e * .42f, -.68f, .06f), P(e * .42f, .68f, .06f), P(e * .52f, .68f, .06f));
                small.Face(s.Out, white * .94f, P(e * .42f, -.68f, .06f), P(e * .22f, .68f, .06f), P(e * .42f, .68f, .06f));
            }
        else if (!isLit) near.Face(s.Out, glass * 1.16f, P(-.52f, -.68f, .06f), P(.52f, -.68f, .06f), P(.52f, .3f, .06f)); // the sky
        Pane(near, .05f, .68f, .065f, white); // thinner bars would break up on weak computers
        near.Face(s.Out, white, P(-.52f, .12f, .065f), P(.52f, .12f, .065f), P(.52f, .22f, .065f), P(-.52f, .22f, .065f));
        near.Face(s.Out + Vector3.UnitY, stone * 1.2f, P(-.72f, -.78f, .03f), P(.72f, -.78f, .03f), P(.72f, -.82f, .20f), P(-.72f, -.82f, .20f));
        near.Face(s.Out, stone * .9f, P(-.72f, -.82f, .20f), P(.72f, -.82f, .20f), P(.72f, -.90f, .20f), P(-.72f, -.90f, .20f));
        foreach (int e in (ReadOnlySpan<int>)[-1, 1]) // they stand open: along the wall one sees one of them, not both thinner than a pixel
            far.Face(s.Out, shutter, P(e * .62f, -.80f, .04f), P(e * 1.12f, -.80f, .16f), P(e * 1.12f, .80f, .16f), P(e * .62f, .80f, .04f));
        Pane(far, .62f, .80f, .06f, isLit ? litAfar : glassAfar, isLit ? .4f : .03f); // as high as its shutters, or these would show above it here and there
        Pane(panes, .62f, .80f, .09f, white); // only above and below the glass: who drives along a street sees its sides thinner than a pixel
        if (isLit) Room(panes, .12f, .62f);
        else Pane(panes, .62f, .68f, .12f, glass * 1.06f, .03f);
        foreach (int e in (ReadOnlySpan<int>)[-1, 1])
        {
            near.Face(s.Out, shutter, P(e * .64f, -.80f, .06f), P(e * 1.12f, -.80f, .10f), P(e * 1.12f, .80f, .10f), P(e * .64f, .80f, .06f));
            foreach (float panel in (ReadOnlySpan<float>)[-.38f, .38f])
                small.Face(s.Out, shutter * .78f, P(e * .71f, panel - .32f, .08f), P(e * 1.05f, panel - .32f, .11f), P(e * 1.05f, panel + .32f, .11f), P(e * .71f, panel + .32f, .08f));
        }
        if (!flowers) return;
        near.Face(s.Out, beam, P(-.66f, -1.04f, .28f), P(.66f, -1.04f, .28f), P(.66f, -.82f, .28f), P(-.66f, -.82f, .28f));
        var bloom = Hex(dice.Next(3) switch { 0 => 0xD8473Au, 1 => 0xE68AA8u, _ => 0xF2D060u });
        for (int k = 0; k < 5; k++)
            near.Face(s.Out + Vector3.UnitY, k % 2 == 0 ? bloom : Hex(0x5C8040), P(-.6f + k * .24f, -.78f, .32f), P(-.36f + k * .24f, -.78f, .32f), P(-.40f + k * .24f, -.55f, .16f), P(-.56f + k * .24f, -.55f, .16f));
    }

    /// Where the steps before the door end, in metres from the wall.
    float stairs;

    void Door(Side s, float along)
    {
        Vector3 P(float a, float y, float grow) => s.At(along + a, y, grow);
        near.Face(s.Out, white, P(-.66f, .1f, .07f), P(.66f, .1f, .07f), P(.66f, 2.4f, .07f), P(-.66f, 2.4f, .07f));
        near.Face(s.Out, shutter, P(-.52f, .15f, .09f), P(.52f, .15f, .09f), P(.52f, 2.25f, .09f), P(-.52f, 2.25f, .09f));
        far.Face(s.Out, Mix(white, shutter, .7), P(-.66f, .1f, .07f), P(.66f, .1f, .07f), P(.66f, 2.4f, .07f), P(-.66f, 2.4f, .07f));
        near.Shine = .75f;
        near.Face(s.Out, lit, P(-.30f, 1.5f, .11f), P(.30f, 1.5f, .11f), P(.30f, 2.0f, .11f), P(-.30f, 2.0f, .11f));
        near.Shine = 0;
        near.Face(Vector3.UnitY, stone, P(-.9f, .12f, 0), P(.9f, .12f, 0), P(.9f, .12f, 1.1f), P(-.9f, .12f, 1.1f));
        float tread = .12f, away = 1.1f;
        for (; tread > On(along, hz + away, 0).Y - .1f && away < yard; tread -= .19f, away += .3f) // steps down to the garden
        {
            near.Face(s.Out, stone * .84f, P(-.9f, tread - .19f, away), P(.9f, tread - .19f, away), P(.9f, tread, away), P(-.9f, tread, away));
            near.Face(Vector3.UnitY, stone, P(-.9f, tread - .19f, away), P(.9f, tread - .19f, away), P(.9f, tread - .19f, away + .3f), P(-.9f, tread - .19f, away + .3f));
        }
        stairs = away;
        foreach (int up in (ReadOnlySpan<int>)[-1, 1])
            foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
                mesh.Face(Vector3.UnitY * up + s.Out * (up > 0 ? 1 : 0), beam, P(-1.0f, 2.82f + .03f * up, 0), P(1.0f, 2.82f + .03f * up, 0), P(1.0f, 2.52f + .03f * up, 1.1f), P(-1.0f, 2.52f + .03f * up, 1.1f));
    }
}
