namespace Roadmirth.World;

/// What tells one house from the next: dormers, timber or cut stone in its walls, a porch, creepers, a bench beside its door.
sealed partial class HouseMason
{
    static readonly Vector3 leafLight = Hex(0x8FA24E), leafDark = Hex(0x46633A);

    /// They break a large roof. Distant ones are for its shadow on weak computers: nothing in that may be missing which one sees from close by.
    void Dormers(MeshBuilder mesh)
    {
        const float half = .8f, high = 1.3f, gableHigh = .55f;
        float over = style.Overhang, span = ridgeAhead ? hx : hz, reach = span + over, top = eave + rise + .1f, low = eave - over * rise / span + .1f, front = span * .74f;
        float foot = float.Lerp(top, low, front / reach), head = foot + high, ridge = head + gableHigh;
        if (dormers == 0 || ridge > top - .2f) return;
        float Back(float y) => reach * (top - y) / (top - low);
        foreach (int side in ridgeAhead ? (ReadOnlySpan<int>)[-1, 1] : [1])
            for (int i = 0; i < dormers; i++)
            {
                float middle = (ridgeAhead ? hz : hx) * (dormers == 1 ? .1f : i - .5f);
                Vector3 Q(float along, float down, float y) => ridgeAhead ? new(side * down, y, middle + along) : new(middle + along, y, side * down);
                Vector3 ahead = Q(-middle, 1, 0), aside = Q(1, 0, 0) - Q(0, 0, 0);
                mesh.Face(ahead, gable, Q(-half, front, foot - .1f), Q(half, front, foot - .1f), Q(half, front, head), Q(0, front, ridge), Q(-half, front, head));
                mesh.Shine = .7f;
                if (mesh != distant) mesh.Face(ahead, i == 0 ? lit : glass, Q(-.34f, front + .04f, foot + .35f), Q(.34f, front + .04f, foot + .35f), Q(.34f, front + .04f, head), Q(-.34f, front + .04f, head));
                mesh.Shine = 0;
                foreach (int end in (ReadOnlySpan<int>)[-1, 1])
                {
                    mesh.Face(aside * end, gable * .9f, Q(end * half, front, foot), Q(end * half, front, head), Q(end * half, Back(head), head));
                    mesh.Face(aside * end + Vector3.UnitY, roof * .94f, Q(0, front + .25f, ridge + .08f), Q(0, Back(ridge + .08f), ridge + .08f), Q(end * (half + .22f), Back(head - .1f), head - .1f), Q(end * (half + .22f), front + .25f, head - .1f));
                    if (mesh == near) mesh.Face(ahead, white, Q(end * .34f, front + .06f, foot + .3f), Q(end * .46f, front + .06f, foot + .3f), Q(end * .46f, front + .06f, head + .05f), Q(end * .34f, front + .06f, head + .05f));
                }
            }
    }

    /// A flat band on a wall, from one of its points to another.
    void Band(MeshBuilder mesh, Side s, float x0, float y0, float x1, float y1, float wide, Vector3 colour, float out1 = .035f)
    {
        var aside = Vector2.Normalize(new(y0 - y1, x1 - x0)) * (wide / 2);
        mesh.Face(s.Out, colour, s.At(x0 + aside.X, y0 + aside.Y, out1), s.At(x1 + aside.X, y1 + aside.Y, out1), s.At(x1 - aside.X, y1 - aside.Y, out1), s.At(x0 - aside.X, y0 - aside.Y, out1));
    }

    /// One that is still seen from some steps away.
    void Wide(Side s, float x0, float y0, float x1, float y1, float wide, Vector3 colour)
    {
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) Band(mesh, s, x0, y0, x1, y1, wide, colour);
    }

    void Decorate()
    {
        foreach (var s in Sides)
        {
            float half = s.Half;
            switch (style.Trim)
            {
                case Trim.Timber when !isCabin && s.IsEnd == ridgeAhead:
                    foreach (int e in (ReadOnlySpan<int>)[-1, 1])
                    {
                        Wide(s, e * half * .62f, eave, e * half * .20f, eave + rise * .55f, .20f, beam);
                        Wide(s, e * half, eave - .1f, e * .1f, eave + rise - .12f, .26f, beam);
                    }
                    Wide(s, -half, eave, half, eave, .28f, beam);
                    Wide(s, -half * .42f, eave + rise * .56f, half * .42f, eave + rise * .56f, .22f, beam);
                    break;
                case Trim.Stone:
                    if (eave > 4.6f) Wide(s, -half, 2.95f, half, 2.95f, .22f, stone * 1.22f);
                    foreach (int e in s.Out.Z < 0 ? [] : (ReadOnlySpan<int>)[-1, 1])
                        for (int i = 0; i * .56f + .8f < eave - .3f; i++)
                        {
                            float long_ = i % 2 == 0 ? .62f : .36f;
                            Band(small, s, e * half, .75f + i * .56f, e * (half - long_), .75f + i * .56f, .42f, stone * (1.08f + .12f * (i % 3)));
                        }
                    break;
                case Trim.Boards:
                    foreach (int e in (ReadOnlySpan<int>)[-1, 1]) Wide(s, e * (half - .11f), plinthTop, e * (half - .11f), eave, .24f, white);
                    Wide(s, -half, eave - .1f, half, eave - .1f, .26f, white);
                    break;
                case Trim.Paint:
                    Wide(s, -half, .78f, half, .78f, .66f, shutter * .94f);
                    Band(near, s, -half, 1.16f, half, 1.16f, .07f, white);
                    break;
            }
        }
        if (style.IsFlat && !isCabin) Adobe();
        if (Sells != null && eave > 4.6f && bare is 0 or 4) Creeper(Sides[0]);
        else if (bare < 4 && (bare > 0 || Sells == null)) Creeper(Sides[bare]);
        Age();
        if (Sells == null && style.Trim is Trim.Boards or Trim.Paint && yard > 4.5f && eave > 2.9f) Porch();
        else if (Sells == null && yard > 2) Bench();
    }

    /// It comes out of the ground between two windows, spreads above them, and leaves the panes free.
    void Creeper(Side s)
    {
        const float row = .27f, apart = .32f;
        float top = eave * (.72f + .22f * trimDice.NextSingle()), root = s.Opening(trimDice.Next(s.Openings)) + s.Half / s.Openings;
        if (root > s.Half - .5f) root = .6f - s.Half;
        small.Fabric = Fabric.Spray;
        for (float y = .1f; y < top; y += row)
        {
            float up = y / top, half = (.5f + 2.2f * up) * MathF.Sqrt(1 - up * up * up) * (.55f + .6f * trimDice.NextSingle());
            for (float along = root - half; along <= root + half; along += apart)
            {
                float size = .3f + .16f * trimDice.NextSingle(), x = along + .34f * (trimDice.NextSingle() - .5f), light = trimDice.NextSingle();
                if (Math.Abs(x) > s.Half - .15f || IsPane(s, x, y)) continue;
                Sprig(s, x, y, .10f, size, Leaf(up, light));
            }
        }
        small.Fabric = Fabric.None;
    }

    /// Leaves that hang before a wall.
    void Sprig(Side s, float x, float y, float out1, float size, Vector3 colour)
    {
        Vector3 at = s.At(x, y, out1), aside = s.Along * size;
        small.LitAs = Vector3.Normalize(Vector3.TransformNormal(s.Out + Vector3.UnitY * .4f, pose));
        small.Leaf(Vector3.TransformNormal(s.Out, pose), Corner(at - Vector3.UnitY * size + s.Out * .22f), Corner(at + aside + Vector3.UnitY * size * .6f), Corner(at - aside + Vector3.UnitY * size * .6f));
        small.LitAs = null;

        (Vector3, Vector3) Corner(Vector3 p) => (Vector3.Transform(p, pose), colour);
    }

    /// Flowers sit where the light is, in drifts.
    Vector3 Leaf(float up, float light) => light > .84f - .4f * up ? Vector3.Lerp(Hex(style.Bloom) * .62f, Hex(style.Bloom) * 1.15f, light * 7 % 1) : Vector3.Lerp(leafDark, leafLight, .1f + .3f * up + .5f * light) * .74f;

    /// A roof on posts along the front, with room to sit; in the evening bulbs burn along its rim.
    void Porch()
    {
        const float deep = 2.1f, high = 2.62f;
        float half = hx * .94f;
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
            foreach (int up in (ReadOnlySpan<int>)[-1, 1])
                mesh.Face(Vector3.UnitY * up + Vector3.UnitZ * (up > 0 ? .2f : 0), up > 0 ? style.IsFlat ? beamLight : roof : beam, new(-half, high + .36f + .05f * up, hz), new(half, high + .36f + .05f * up, hz), new(half, high + .05f * up, hz + deep), new(-half, high + .05f * up, hz + deep));
        near.Box(new(0, high - .06f, hz + deep - .12f), new(half * 2, .2f, .14f), beamLight, true);
        int posts = Math.Max(3, (int)(half / 1.4f));
        for (int i = 0; i <= posts; i++)
            if (float.Lerp(-half, half, i / (float)posts) is var x && Math.Abs(x) > .8f)
                near.Tube(On(Math.Clamp(x, -half + .1f, half - .1f), hz + deep - .15f, -.1f), new(Math.Clamp(x, -half + .1f, half - .1f), high, hz + deep - .15f), .08f, .08f, 4, beamLight, false);
        int bulbs = 2 * posts;
        for (int i = 0; i < bulbs; i++)
        {
            float t = (i + .5f) / bulbs;
            var at = new Vector3(float.Lerp(-half, half, t), high - .3f - .14f * MathF.Abs(MathF.Sin(t * posts * MathF.PI)), hz + deep - .1f);
            small.Shine = .95f;
            small.Box(at, new(.1f, .13f, .1f), i % 3 == 0 ? Hex(0xFF9A5A) : lit, true);
            small.Shine = 0;
            if (i % 2 == 0) pieces.Halos.Add(new(Vector3.Transform(at, pose), .5f, .5f, new(1, .66f, .30f), 1, true) { Lamp = LampGroup.Wall });
        }
        Bench();
    }

    /// Beside the door, with pots of flowers and a lamp above it.
    void Bench()
    {
        var front = Sides[0];
        int side = trimDice.Next(2) * 2 - 1;
        float door = front.Opening(front.Door), x = Math.Clamp(door + side * 2.2f, .9f - hx, hx - .9f);
        var foot = On(x, hz + .45f, 0);
        small.Box(foot + new Vector3(0, .44f, 0), new(1.4f, .07f, .40f), beamLight, true);
        small.Box(foot + new Vector3(0, .78f, -.2f), new(1.4f, .22f, .05f), beamLight);
        foreach (int e in (ReadOnlySpan<int>)[-1, 1])
        {
            small.Box(foot + new Vector3(e * .55f, .2f, 0), new(.08f, .44f, .34f), beam);
            small.Box(foot + new Vector3(e * .55f, .56f, -.24f), new(.08f, .62f, .05f), beam);
            var pot = On(x + e * 1.05f, hz + .42f, 0);
            small.Tube(pot, pot + Vector3.UnitY * .34f, .13f, .19f, 5, Hex(0xB4623F), false);
            small.Puff(Vector3.Transform(pot + Vector3.UnitY * .5f, pose), new(.24f, .22f, .24f), e < 0 ? Hex(0xD8473A) : Hex(0xF2D060), leafDark, .2f, e + 2, faces: 8);
        }
        Lantern(new(door + side * .95f, 2.15f, hz + .15f));
    }
}
