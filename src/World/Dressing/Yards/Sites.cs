namespace Roadmirth.World;

/// The buildings of job sites and services. Their ids tell what they are.
static class Sites
{
    static readonly Vector3 log = Hex(0x7C5A40), cut = Hex(0xDDBD88), door = Hex(0xD7D2C6);

    /// So narrow are bars of windows and seams of walls. On weak computers they are dashes that come and go from so many metres on.
    const float slim = .2f, seen = 115;

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, HashSet<Place> forecourts)
    {
        foreach (var place in region.Places)
        {
            MeshBuilder near = pieces.Mesh(.02f), far = pieces.Mesh();
            var names = new WallNames(isLush => pieces.Mesh(isLush: isLush));
            foreach (var building in place.Buildings)
            {
                var mason = new Mason(near, far, building, place.Before(building), names);
                Raise(pieces, mason, building.Id, place, region.Record.Id[^1], region.Record.Properties.FirstOrDefault(one => one.At == place.Id)?.Name ?? "");
                if (building.Id is not ("Canopy" or "Garage" or "Burner" or "Chimney"))
                    pieces.Stand(mason.Pose.Translation, new(mason.Wide, mason.High, mason.Deep), mason.Heading);
                var small = pieces.Mesh();
                near.Trim(slim, small);
                pieces.Add(Engine.Ground.Solid, small, seen);
            }
            near.Pose = far.Pose = Matrix4x4.Identity;
            names.Add(pieces, [near, far], [130, float.MaxValue]);
            if (!forecourts.Contains(place)) YardFence.Build(pieces, place, region, mouths);
        }
    }

    static void Raise(Pieces pieces, Mason m, string id, Place place, char region, string name)
    {
        switch (id)
        {
            case "SawHall": Hall(m, place.Name, Mason.Red, Mason.Grey, true); Planks(m); break;
            case "Barn": Hall(m, place.Name, Hex(0xA33B2B), Hex(0x7F8488), true); break;
            case "Shed": Hall(m, "", Mason.Timber, Mason.Grey, true); break;
            case "ColdStore": Flat(m, place.Name, Hex(0xE4E6E2), Mason.Teal, 5); break;
            case "Works": Flat(m, place.Name, Hex(0xE9DDC2), Hex(0xB5482F), 4); m.Windows(m.High * .42f, m.High * .58f); break;
            case "Hall": Hall(m, place.Name, Mason.Teal, Mason.Grey, true); break;
            case "Garage": GarageHalls.Raise(pieces, m, place.Name, region); break;
            case "Warehouse": Flat(m, name, Hex(0xE4E6E2), region switch { '1' => Mason.Teal, '3' => Mason.Red, _ => Mason.Orange }, 4); break;
            case "Market": Shop(m, place.Name, Mason.Red); break;
            case "Shop" when region == '4':
                Shop(m, place.Name, DesertStation.Lagoon, DesertStation.Clay);
                DesertStation.Dress(pieces, m);
                break;
            case "Shop": Shop(m, place.Name, Mason.Teal); break;
            case "Cafe": Cafe(pieces, m, place.Name); break;
            case "Office" or "Booth" or "PumpHouse": Cabin(pieces, m, place.Kind == "WeighStation" ? Mason.Orange : Mason.Teal, region); break;
            case "Canopy": Canopy.Build(pieces, m, region == '4' ? DesertStation.Coral : Mason.White); break;
            case "PriceBoard": Stand(pieces, m, Statues.Board("price board")); break;
            case "LogPile": Logs(m); break;
            case "Stacks" or "Stacks2": Containers(m); break;
            default: Industry.Raise(pieces, m, id, place.Name); break;
        }
    }

    public static void Stand(Pieces pieces, Mason m, Prop prop, float x = 0, float z = 0, float turn = 0) =>
        pieces.Put(prop, Vector3.Transform(new(x, 0, z), m.Pose), m.Heading + turn);

    /// A long hall: low gable roof, tall doors towards the yard, a strip of windows.
    static void Hall(Mason m, string name, Vector3 colour, Vector3 roof, bool isOpen)
    {
        float eave = m.High * .74f;
        m.Walls(eave, colour);
        m.Gable(eave, m.High, colour, roof);
        int doors = Math.Max(1, (int)(m.Wide / 9.5f));
        float tall = Math.Min(4.7f, eave - 1.2f);
        for (int i = 0; i < doors; i++) m.Gate((i + .5f) / doors * m.Wide - m.Wide / 2, 4.6f, tall, door, isOpen && i % 2 == 0);
        if (eave - tall > 1.1f) m.Windows(eave - .62f, eave - .2f);
        if (name == "" || m.Wide <= 12) return;
        m.Board(name, m.High, Hex(0xF2D9AC), m.High * .9f);
    }

    /// A big box with docks.
    static void Flat(Mason m, string name, Vector3 colour, Vector3 accent, int spacing)
    {
        m.Walls(m.High, colour, 3);
        m.Flat(m.High, accent);
        m.Both(b => b.Box(new(0, m.High - 1.6f, m.Deep / 2 + .04f), new(m.Wide, 1.1f, .1f), accent));
        for (float x = -m.Wide / 2 + spacing * .8f; x < m.Wide / 2 - 2; x += spacing) m.Gate(x, 2.9f, 3.4f, door);
        m.Name(name, m.High - 1.6f, .8f, Mason.White, board: accent);
    }

    static void Shop(Mason m, string name, Vector3 accent, Vector3? wall = null)
    {
        float glass = Math.Min(3.2f, m.High - 1.4f);
        m.Walls(m.High, wall ?? Mason.White, 4);
        m.Flat(m.High, Mason.Grey);
        m.Both(b =>
        {
            b.Box(new(0, m.High - .65f, m.Deep / 2 + .2f), new(m.Wide + .2f, 1.1f, .3f), accent);
            b.Shine = .7f;
            b.Face(Vector3.UnitZ, Vector3.Lerp(Mason.Pane, Mason.Lit, .66f), new(-m.Wide / 2 + .8f, .4f, m.Deep / 2 + .04f), new(m.Wide / 2 - .8f, .4f, m.Deep / 2 + .04f), new(m.Wide / 2 - .8f, glass, m.Deep / 2 + .04f), new(-m.Wide / 2 + .8f, glass, m.Deep / 2 + .04f));
            b.Shine = 0;
        });
        int panes = Math.Max(3, (int)(m.Wide / 2.6f));
        for (int i = 0; i <= panes; i++) m.Near.Box(new(-m.Wide / 2 + .8f + (m.Wide - 1.6f) * i / panes, glass / 2 + .2f, m.Deep / 2 + .07f), new(.1f, glass, .08f), accent * .8f);
        for (int i = 0; i < panes; i++) // a striped awning
        {
            float a = -m.Wide / 2 + m.Wide * i / panes, b = a + m.Wide / panes;
            m.Near.Face(new(0, 1, .6f), i % 2 == 0 ? accent : Mason.White, new(a, 3.45f, m.Deep / 2 + .1f), new(b, 3.45f, m.Deep / 2 + .1f), new(b, 3.0f, m.Deep / 2 + 1.5f), new(a, 3.0f, m.Deep / 2 + 1.5f));
        }
        m.Near.Face(-Vector3.UnitY, Mason.White * .7f, new(-m.Wide / 2, 3.43f, m.Deep / 2 + .1f), new(m.Wide / 2, 3.43f, m.Deep / 2 + .1f), new(m.Wide / 2, 2.98f, m.Deep / 2 + 1.5f), new(-m.Wide / 2, 2.98f, m.Deep / 2 + 1.5f));
        m.Name(name, m.High - .65f, .72f, Mason.White, .37f, accent);
        for (int i = 0; i < 3; i++) m.Near.Box(new(-m.Wide / 2 + 1.6f + i * 1.3f, .5f, m.Deep / 2 + .7f), new(.9f, 1.0f, .6f), i == 1 ? accent : Hex(0xC9A36A)); // wares outside
    }

    static readonly Prop blossoms = Creepers.Bougainvillea with { IsLush = true };

    /// Built as people build in that region: of timber, of plastered stone, of red boards, of clay.
    /// Whoever drives past sees its end: there it has a window with shutters, and flowers.
    static void Cabin(Pieces pieces, Mason m, Vector3 accent, char region)
    {
        var (wall, roof) = region switch { '1' => (Hex(0xB98A5C), Mason.Grey), '2' => (Hex(0xF3E6CC), Hex(0xB4623F)), '3' => (Hex(0xB2442F), Hex(0xA7B0B2)), _ => (Hex(0xD59A66), Hex(0xC58A58)) };
        var sign = region == '4' ? new Vector3(0, 2.55f, m.Deep / 2 + .03f) : new(0, m.High + .14f, m.Deep / 2 + .5f);
        m.Walls(m.High, wall, 1.4f);
        if (region == '4')
        {
            m.Both(b => b.Box(new(0, m.High + .2f, 0), new(m.Wide + .12f, .5f, m.Deep + .12f), roof));
            for (float x = -m.Wide / 2 + .8f; x < m.Wide / 2; x += 1.5f) m.Near.Box(new(x, m.High - .25f, m.Deep / 2 + .2f), new(.18f, .18f, .6f), Mason.Timber);
        }
        else
        {
            m.Gable(m.High, m.High + 1.7f, wall, roof);
            m.Both(b => b.Box(sign, new(2.3f, .62f, .1f), accent)); // stands on the eaves, which would hide it on the wall
        }
        m.Windows(1.1f, 2.2f, .5f);
        m.Near.Box(new(m.Wide / 2 + .02f, 1.05f, 0), new(.08f, 2.1f, .95f), accent);
        if (region == '4') m.Near.Box(new(m.Wide * .3f, m.High + .7f, 0), new(1.1f, .55f, .8f), Mason.Steel);
        m.Write("Office", sign + Vector3.UnitZ * .06f, Vector3.UnitZ, .38f, region == '4' ? accent : Mason.White);
        var end = new Vector3(-m.Wide / 2 - .04f, 1.65f, 0);
        m.Both(b =>
        {
            b.Box(new(0, .66f, 0), new(m.Wide + .06f, .54f, m.Deep + .06f), accent);
            b.Box(end, new(.06f, 1.4f, 1.9f), Mason.White);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Box(end + new Vector3(0, 0, s * 1.25f), new(.1f, 1.4f, .5f), accent);
            b.Shine = .6f;
            b.Box(end, new(.1f, 1.2f, 1.7f), Vector3.Lerp(Mason.Pane, Mason.Lit, .62f));
            b.Shine = 0;
        });
        m.Near.Box(end, new(.14f, 1.2f, .07f), Mason.White);
        if (region == '2')
            foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, int)>)[(1.1f - m.Wide / 2, m.Deep / 2 + .1f, 0), (-m.Wide / 2 - .1f, m.Deep / 2 - .7f, -90), (1.1f - m.Wide / 2, -m.Deep / 2 - .1f, 180)])
                pieces.Put(blossoms, Vector3.Transform(new(x, m.High + .1f, z), m.Pose), m.Heading + turn, .62f);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) pieces.PutLoose(Streets.Planter, Vector3.Transform(new(end.X - .7f, 0, s * 1.2f), m.Pose), 0, 1.25f);
    }

    static void Cafe(Pieces pieces, Mason m, string name)
    {
        Hall(m, "", Mason.Timber, Mason.Grey, false);
        m.Name(name, m.High * .74f - .4f, .5f, Mason.White);
        const float before = 1.8f; // metres from its wall: trucks pass not much farther away
        float[] tables = [-6.9f, -4.2f, -1.5f, 6.9f]; // between them stand those who talk, and the radio
        for (int i = 0; i < tables.Length; i++) Streets.PutTable(pieces, i, Vector3.Transform(new(tables[i], 0, m.Deep / 2 + before), m.Pose), m.Heading);
    }

    static void Logs(Mason m)
    {
        bool alongX = m.Wide > m.Deep;
        float length = 5.4f, across = alongX ? m.Deep : m.Wide, along = alongX ? m.Wide : m.Deep, r = .36f;
        for (float stack = -along / 2 + length / 2; stack < along / 2 - length / 2 + .1f; stack += length + .5f)
        {
            for (int row = 0; row * r * 1.74f + r < m.High; row++)
                for (float o = -across / 2 + r + row * r; o <= across / 2 - r - row * r + .01f; o += r * 2.03f)
                {
                    float y = r + row * r * 1.74f, jut = .25f * MathF.Sin(o * 7 + row * 3);
                    Vector3 A(float t) => alongX ? new(stack + t + jut, y, o) : new(o, y, stack + t + jut);
                    m.Near.Tube(A(-length / 2), A(length / 2), r, r * .94f, 6, log * (.9f + .2f * Noise.Dice((int)(o * 9), row)), true, 0, cut);
                }
            var size = alongX ? new Vector3(length, m.High * .8f, across * .8f) : new(across * .8f, m.High * .8f, length);
            m.Far.Box(alongX ? new(stack, m.High * .4f, 0) : new(0, m.High * .4f, stack), size, Vector3.Lerp(log, cut, .3f));
        }
    }

    /// Sawn planks drying beside the hall.
    static void Planks(Mason m)
    {
        for (int i = 0; i < 6; i++)
            for (int level = 0; level < 3 - i % 2; level++)
            {
                Vector3 c = new(m.Wide / 2 + 3.2f + i % 3 * 2.6f, .75f + level * 1.2f, -m.Deep / 2 + 3 + i / 3 * 6.5f);
                m.Both(b => b.Box(c, new(2.1f, 1.05f, 5.6f), cut));
                for (float y = -.35f; y < .5f; y += .26f) m.Near.Box(c + new Vector3(0, y, 0), new(2.13f, .035f, 5.63f), log);
            }
    }

    /// Containers stacked in rows, no two neighbours of one colour.
    static void Containers(Mason m)
    {
        uint[] coats = [0xB5482F, 0x3E7F8C, 0xD9A441, 0x5A7A52, 0x4A5F8A, 0xD8D2C4, 0x8A4A3A];
        bool alongX = m.Wide >= m.Deep;
        float along = alongX ? m.Wide : m.Deep, across = alongX ? m.Deep : m.Wide;
        int rows = Math.Max(1, (int)(across / 2.6f)), bays = Math.Max(1, (int)(along / 6.4f)), levels = Math.Max(1, (int)(m.High / 2.6f));
        for (int row = 0; row < rows; row++)
            for (int bay = 0; bay < bays; bay++)
            {
                int high = Math.Max(1, levels - (int)(Noise.Dice(row, bay, 5) * 2.4f));
                for (int level = 0; level < high; level++)
                {
                    float a = (bay + .5f) / bays * along - along / 2, o = (row + .5f) / rows * across - across / 2;
                    Vector3 c = alongX ? new(a, 1.3f + level * 2.6f, o) : new(o, 1.3f + level * 2.6f, a), size = alongX ? new(6.06f, 2.56f, 2.44f) : new(2.44f, 2.56f, 6.06f);
                    var coat = Hex(coats[(int)(Noise.Dice(row * 7 + level, bay * 3 + level, 9) * 6.99f)]);
                    m.Both(b => b.Box(c, size, coat));
                    for (float rib = -2.6f; rib < 2.7f; rib += .65f) // corrugated sides
                        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                            m.Near.Box(c + (alongX ? new Vector3(rib, 0, s * 1.23f) : new(s * 1.23f, 0, rib)), alongX ? new(.16f, 2.3f, .05f) : new(.05f, 2.3f, .16f), coat * .84f);
                }
            }
    }
}
