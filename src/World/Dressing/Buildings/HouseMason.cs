namespace Roadmirth.World;

/// Builds one house: walls, roof, windows, door, and a garden up to the pavement. In its own space z looks at the street.
sealed partial class HouseMason
{
    /// How deep the wall goes on below the floor, where the ground falls away.
    const float plinth = 3, plinthTop = .45f;
    static readonly Vector3 stone = Hex(0xA69C8E), white = Hex(0xF4EFE4), glass = Hex(0x8FA6B4), lit = Landmarks.Lit;
    /// From afar a window's frame, its curtains and its room are one colour.
    static readonly Vector3 litAfar = Mix(white, lit * .8f, .6), glassAfar = Mix(white, glass, .65);

    readonly Pieces pieces;
    readonly MeshBuilder near, far, distant, small, rails, panes, paving, soil, farPaving;
    readonly WallNames names;
    readonly LampField lamps;
    readonly HouseStyle style;
    readonly GroundShape ground;
    readonly Clearings clearings;
    readonly Random dice, trimDice;
    readonly Matrix4x4 pose;
    readonly Vector3 wall, gable, roof, shutter, beam, beamLight;
    readonly float hx, hz, foot, eave, rise, yard, heading;
    readonly bool ridgeAhead, isCabin;
    /// How many on each slope that one sees; which wall has a creeper, if any.
    readonly int dormers, bare;
    public string? Sells { get; init; }
    /// What grows somewhere beside its street.
    public required Func<Vector3, Prop?> Flowers { get; init; }

    public HouseMason(Pieces pieces, HouseMeshes meshes, LampField lamps, House house, HouseStyle style, GroundShape ground, Clearings clearings, Vector3 street, double away)
    {
        (this.pieces, this.lamps, this.style, this.ground, this.clearings) = (pieces, lamps, style, ground, clearings);
        (near, far, distant, small, rails, panes, paving, soil, farPaving, names) = meshes;
        Vector3 a = house.Area[0].At with { Y = 0 }, b = house.Area[1].At with { Y = 0 }, d = house.Area[3].At with { Y = 0 }, middle = (b + d) / 2;
        dice = new((int)(middle.X * 13 + middle.Z * 7));
        trimDice = new((int)(middle.X * 17 + middle.Z * 5));
        (dormers, bare) = (trimDice.Next(3), trimDice.Next(5));
        Vector3 u = Vector3.Normalize(b - a), v = Vector3.Normalize(d - a), toStreet = Vector3.Normalize((street - middle) with { Y = 0 });
        float w = Vector3.Distance(a, b), t = Vector3.Distance(a, d);
        var front = new[] { u, -u, v, -v }.MaxBy(n => Vector3.Dot(n, toStreet));
        if (Math.Abs(Vector3.Dot(front, u)) > .5f) (w, t) = (t, w);
        (hx, hz, yard) = (w / 2, t / 2, (float)away - t / 2);
        foot = Math.Min((float)house.Y, house.Area.Max(p => ground.Height(p.X, p.Z)) + .1f);
        var right = Vector3.Cross(Vector3.UnitY, front);
        pose = new(right.X, 0, right.Z, 0, 0, 1, 0, 0, front.X, 0, front.Z, 0, middle.X, foot, middle.Z, 1);

        isCabin = house.Height < 5;
        ridgeAhead = !isCabin && dice.Next(5) < 3;
        float span = ridgeAhead ? hx : hz, height = (float)house.Height;
        rise = style.IsFlat ? 0 : Math.Min(span * style.Pitch, height * .48f);
        eave = height - rise;
        (beam, beamLight, roof) = (Hex(style.Beam), Hex(style.BeamLight), style.Roof(house.Roof));
        wall = isCabin && !style.IsFlat ? beamLight : Hex(style.Walls[dice.Next(style.Walls.Length)]);
        uint upper = style.Gables[dice.Next(style.Gables.Length)];
        gable = upper == 0 || isCabin ? wall : Hex(upper);
        shutter = Hex(style.Shutters[dice.Next(style.Shutters.Length)]);
        heading = MathF.Atan2(front.X, front.Z) * 180 / MathF.PI;
        pieces.Block(new(middle.X, foot - plinth, middle.Z), new(w, height + plinth, t), heading);
        float top = style.IsFlat ? eave - .5f : eave;
        pieces.Bulks.Add(new(new(middle.X, foot + (top - plinth) / 2, middle.Z), new(hx - .1f, (top + plinth) / 2, hz - .1f), heading));
        // and what fits below its roof
        if (rise > 1) pieces.Bulks.Add(new(new(middle.X, foot + eave + rise / 4, middle.Z), new((ridgeAhead ? hx / 2 : hx) - .1f, rise / 4, (ridgeAhead ? hz : hz / 2) - .1f), heading));
    }

    public void Build()
    {
        near.Pose = far.Pose = distant.Pose = small.Pose = rails.Pose = panes.Pose = names.Pose = pose;
        HangLamps();
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far, distant])
        {
            mesh.Fabric = isCabin ? Fabric.Boards : Fabric.Plaster;
            Shell(mesh);
            mesh.Fabric = Fabric.None;
            if (style.IsFlat) FlatRoof(mesh);
            else Roof(mesh);
            if (!style.IsFlat && !isCabin) Dormers(mesh);
        }
        if (!isCabin && eave > 4.4f && ridgeAhead && dice.Next(2) == 0) Balcony(Math.Min(eave, 2.9f) + .1f);
        Openings();
        Decorate();
        if (style.IsFlat) Front();
        if (Sells != null) {
            ShopMason.Awning(near, far, names, hx - .2f, hz, Sells);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) ShopMason.Crates(near, small, On(side * (hx - 1.1f), hz + .6f, .05f), dice);
        }
        Garden();
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(1.4f, hz + .4f), (-hx * .5f, -hz - .4f)]) // from afar a house is a few warm lights
            pieces.Halos.Add(new(Vector3.Transform(new(x, 2.5f, z), pose), .30f, .30f, new(1, .66f, .30f), .8f, true) { Lamp = LampGroup.Wall });
        near.Pose = far.Pose = distant.Pose = small.Pose = rails.Pose = panes.Pose = Matrix4x4.Identity;
    }

    /// Points of one wall: along it, up, and out of it.
    readonly struct Side(int nx, int nz, float hx, float hz)
    {
        public readonly Vector3 Out = new(nx, 0, nz), Along = new(nz, 0, -nx);
        public readonly float Deep = nx != 0 ? hx : hz, Half = nx != 0 ? hz : hx;
        public readonly bool IsFront = nz == 1, IsEnd = nz != 0;
        /// How many windows, or doors, are in a row, and where they are.
        public int Openings => Math.Max(1, (int)(Half * 2 / 2.9f));
        public float Opening(int number) => (number + .5f) / Openings * Half * 2 - Half;
        /// Which one is the door, if it is the front.
        public int Door => Openings / 2;
        public Vector3 At(float along, float y, float grow = 0) => Out * (Deep + grow) + Along * along + Vector3.UnitY * y;
    }

    Side[] Sides => [new(0, 1, hx, hz), new(0, -1, hx, hz), new(1, 0, hx, hz), new(-1, 0, hx, hz)];

    /// How bright a roof is with the seams between its tiles.
    const float coursed = .94f;

    /// Two planes with their thickness, courses of tiles, a chimney.
    void Roof(MeshBuilder mesh)
    {
        float over = style.Overhang, span = ridgeAhead ? hx : hz, half = (ridgeAhead ? hz : hx) + over, low = eave - over * rise / span, reach = span + over, top = eave + rise + .10f;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 Q(float along, float down, float y) => ridgeAhead ? new(side * down, y, along) : new(along, y, side * down);
            mesh.Fabric = Fabric.Tiles;
            mesh.Face(Q(0, 1, 1.5f), mesh == distant ? Mix(roof * coursed, roofsAfar, .35) : roof * coursed, Q(-half, 0, top), Q(half, 0, top), Q(half, reach, low + .1f), Q(-half, reach, low + .1f));
            mesh.Fabric = Fabric.None;
            if (mesh != near) continue;
            mesh.Face(Q(0, 1, 0), white * .9f, Q(-half, reach, low + .1f), Q(half, reach, low + .1f), Q(half, reach, low - .1f), Q(-half, reach, low - .1f));
            mesh.Face(-Vector3.UnitY, beam, Q(-half, 0, top - .2f), Q(half, 0, top - .2f), Q(half, reach, low - .1f), Q(-half, reach, low - .1f));
            foreach (int end in (ReadOnlySpan<int>)[-1, 1])
                mesh.Face(Q(end, 0, 0), beam, Q(end * half, 0, top), Q(end * half, reach, low + .1f), Q(end * half, reach, low - .12f), Q(end * half, 0, top - .22f));
            near.Tube(Q(-half, reach + .07f, low), Q(half, reach + .07f, low), .08f, .08f, 5, stone * .62f);
            near.Tube(Q(half - over - .2f, reach, low), Q(half - over - .2f, span + .09f, low - .5f), .05f, .05f, 4, stone * .62f, false);
            near.Tube(Q(half - over - .2f, span + .09f, low - .5f), Q(half - over - .2f, span + .09f, .2f), .05f, .05f, 4, stone * .62f, false);
            Vector3 At(int end, float down) => Q(end * half, reach * down, float.Lerp(top, low + .1f, down) + .03f);
            small.Fabric = Fabric.Tiles;
            for (float y = .04f; y < .95f; y += .16f) // every second course is a little lighter, with a seam below it; a few steps away they would swim
            {
                small.Face(Q(0, 1, 1.5f), roof, At(-1, y), At(1, y), At(1, y + .08f), At(-1, y + .08f));
                small.Face(Q(0, 1, 1.5f), roof * .80f, At(-1, y + .08f), At(1, y + .08f), At(1, y + .095f), At(-1, y + .095f));
            }
            small.Fabric = Fabric.None;
        }
        if (mesh == near) small.Tube(ridgeAhead ? new(0, top, -half) : new(-half, top, 0), ridgeAhead ? new(0, top, half) : new(half, top, 0), .15f, .15f, 4, roof * 1.14f);
        if (mesh != distant) mesh.Box(new(hx * .4f, eave + rise * .85f, -hz * .33f), new(.7f, 2.0f, .7f), stone);
        if (mesh == near) mesh.Box(new(hx * .4f, eave + rise * .85f + 1.05f, -hz * .33f), new(.85f, .12f, .85f), stone * .8f);
    }

    /// A terrace behind a parapet, beams that look out of the wall.
    void FlatRoof(MeshBuilder mesh)
    {
        mesh.Face(Vector3.UnitY, wall * .8f, new(-hx, eave - .45f, -hz), new(hx, eave - .45f, -hz), new(hx, eave - .45f, hz), new(-hx, eave - .45f, hz));
        foreach (var s in Sides)
        {
            if (mesh == distant) continue;
            mesh.Face(-s.Out, wall * .92f, s.At(-s.Half, eave - .45f, -.3f), s.At(s.Half, eave - .45f, -.3f), s.At(s.Half, eave, -.3f), s.At(-s.Half, eave, -.3f));
            mesh.Face(Vector3.UnitY, wall * 1.08f, s.At(-s.Half, eave, -.3f), s.At(s.Half, eave, -.3f), s.At(s.Half, eave), s.At(-s.Half, eave));
            if (mesh == near && !s.IsEnd)
                for (float along = -s.Half + .8f; along < s.Half - .4f; along += 1.5f) mesh.Tube(s.At(along, eave - .75f), s.At(along, eave - .75f, .45f), .11f, .11f, 5, beam);
        }
        if (mesh == near && dice.Next(2) == 0) mesh.Box(new(hx * .3f, eave + .3f, -hz * .3f), new(1.3f, 1.3f, 1.0f), white * .8f);
    }

    /// Flowers hang over its rail.
    void Balcony(float y)
    {
        const int posts = 13;
        float half = hx * .85f, rail = hz + 1.06f;
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) mesh.Box(new(0, y, hz + .55f), new(half * 2, .14f, 1.1f), beam, true);
        rails.Box(new(0, y + .95f, rail), new(half * 2, .12f, .08f), beamLight, true);
        pieces.Rails.Add(new(Vector3.Transform(new(-half, y + .95f, rail), pose), Vector3.Transform(new(half, y + .95f, rail), pose), 0, beamLight, .06f));
        for (int i = 0; i <= posts; i++) near.Box(new(half * (2f * i / posts - 1), y + .5f, rail), new(.16f, .86f, .04f), beamLight);
        small.Fabric = Fabric.Spray;
        for (float x = .2f - half; x < half; x += .26f)
            if (trimDice.NextSingle() is var light && trimDice.NextSingle() is var low && MathF.Sin(x * 2.6f) > -.55f) Sprig(Sides[0], x, y + 1.02f - .34f * low, 1.16f, .34f, Leaf(1 - low, light));
        small.Fabric = Fabric.None;
    }
}
