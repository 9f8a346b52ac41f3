namespace Roadmirth.World;

/// The halls where players keep their trucks: one drives in. Each is built as people build in its region, with a gate before
/// every slot, and its lamps burn all night. Whatever closes a gate, the game puts there.
public static class GarageHalls
{
    /// Metres. Every truck fits through with its mirrors and its pipes.
    public const float GateWide = 6.2f, GateHigh = 5, Eave = 6.1f;
    const float ridge = 8.6f, thick = .3f, rail = .5f;

    static readonly Vector3 inner = Hex(0xE9DFC9), floor = Hex(0x8F8B84), line = Hex(0xF0B73A), dark = Hex(0x3B3D42);

    /// The middles of the gates along the front, for a hall so wide.
    public static IEnumerable<float> Gates(float wide)
    {
        const float apart = 10;
        int count = (int)MathF.Round(wide / apart);
        return Enumerable.Range(0, count).Select(i => (i + .5f) * apart - count * apart / 2);
    }

    /// The hall of a place, or another of its buildings: its middle on the ground, where its front looks, how wide and how deep it is.
    public static (Vector3 At, float Heading, float Wide, float Deep) Of(Place place, string id = "Garage")
    {
        var building = place.Buildings.First(building => building.Id == id);
        var hall = new Mason(new(), new(), building, place.Before(building));
        return (hall.Pose.Translation, (float)hall.Heading, hall.Wide, hall.Deep);
    }

    internal static void Raise(Pieces pieces, Mason m, string name, char region)
    {
        var (wall, roof, trim) = region switch
        {
            '1' => (Hex(0xA9784C), Hex(0x4F6156), Hex(0xF0E2C4)),
            '2' => (Hex(0xF3E6CC), Hex(0xB4623F), Hex(0x3F7F8C)),
            '3' => (Hex(0xA8432F), Hex(0xA7B0B2), Hex(0xF1ECE0)),
            _ => (Hex(0xD59A66), Hex(0xB97A4C), Hex(0x3F7F7C)),
        };
        float w = m.Wide, d = m.Deep, front = d / 2;
        var gates = Gates(w).ToArray();
        m.Both(b =>
        {
            Wall(b, wall, 0, -d / 2 + thick / 2, w, thick, 0, Eave);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Wall(b, wall, side * (w / 2 - thick / 2), 0, thick, d, 0, Eave);
            foreach (var (from, to) in Piers(w, gates)) Wall(b, wall, (from + to) / 2, front - thick / 2, to - from, thick, 0, Eave);
            Wall(b, wall, 0, front - thick / 2, w, thick, GateHigh, Eave);
        });
        if (region == '4') m.Flat(Eave, roof);
        else m.Gable(Eave, ridge, wall, roof);
        Boards(m, wall, region);
        foreach (float x in gates) Frame(m, x, trim);
        Inside(pieces, m, gates);
        float top = region == '4' ? Eave + .4f : ridge;
        m.Board(name, top, trim, top - .5f);

        double heading = m.Heading;
        Block(0, -d / 2 + thick / 2, w, thick);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Block(side * (w / 2 - thick / 2), 0, thick, d);
        foreach (var (from, to) in Piers(w, gates)) Block((from + to) / 2, front - thick / 2, to - from, thick);
        // nobody looks down through its roof, nor out through the wall over its gates
        pieces.Block(Vector3.Transform(new(0, Eave, 0), m.Pose), new(w, .4f, d), heading);
        pieces.Block(Vector3.Transform(new(0, GateHigh, front - thick / 2), m.Pose), new(w, Eave - GateHigh, thick), heading);
        pieces.Roofs.Add(new(Vector3.Transform(new(0, Eave / 2, 0), m.Pose), new(w / 2, Eave / 2, d / 2), (float)heading));

        void Block(float x, float z, float wide, float deep) => pieces.Block(Vector3.Transform(new(x, 0, z), m.Pose), new(wide, Eave, deep), heading);
    }

    static IEnumerable<(float From, float To)> Piers(float wide, float[] gates)
    {
        float from = -wide / 2;
        foreach (float gate in gates)
        {
            yield return (from, gate - GateWide / 2);
            from = gate + GateWide / 2;
        }
        yield return (from, wide / 2);
    }

    static void Wall(MeshBuilder mesh, Vector3 colour, float x, float z, float wide, float deep, float low, float high) =>
        mesh.Box(new(x, (low + high) / 2, z), new(wide, high - low, deep), colour);

    /// What one sees of how it is built: boards, battens, beams.
    static void Boards(Mason m, Vector3 wall, char region)
    {
        if (region is '1' or '3')
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                for (float z = -m.Deep / 2 + 1; z < m.Deep / 2; z += 1.1f) m.Near.Box(new(side * (m.Wide / 2 + .02f), Eave / 2, z), new(.06f, Eave, .09f), wall * .84f);
        if (region == '4') for (float x = -m.Wide / 2 + .8f; x < m.Wide / 2; x += 1.9f) m.Near.Box(new(x, Eave - .3f, m.Deep / 2 + .25f), new(.2f, .2f, .7f), Mason.Timber);
        m.Both(b => b.Box(new(0, -.4f, 0), new(m.Wide + .2f, .8f, m.Deep - 2), Mason.Concrete));
    }

    static void Frame(Mason m, float x, Vector3 trim)
    {
        float z = m.Deep / 2 + .06f;
        m.Both(b =>
        {
            b.Box(new(x, GateHigh + .2f, z), new(GateWide + .8f, .4f, .24f), trim);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(x + side * (GateWide / 2 + .2f), GateHigh / 2, z), new(.4f, GateHigh, .24f), trim);
        });
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (int i = 0; i < 3; i++) m.Near.Box(new(x + side * (GateWide / 2 + .2f), .3f + i * .5f, z + .02f), new(.42f, .25f, .24f), i % 2 == 0 ? line : dark); // so that nobody rams the frame
        m.Near.Shine = .9f;
        m.Near.Box(new(x, GateHigh + .75f, z + .2f), new(.7f, .14f, .3f), Mason.Lit);
        m.Near.Shine = 0;
    }

    /// Walls that are lit by night, tracks on the floor, lamps under the roof, a workbench's worth of things at the back.
    static void Inside(Pieces pieces, Mason m, float[] gates)
    {
        var room = pieces.LitMesh(.42f);
        room.Pose = m.Pose;
        float w = m.Wide / 2 - thick, back = -m.Deep / 2 + thick + .01f, front = m.Deep / 2 - thick - .01f;
        Side(Vector3.UnitZ, new(-w, 0, back), new(w, 0, back));
        Side(-Vector3.UnitZ, new(-w, GateHigh, front), new(w, GateHigh, front));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Side(new(-side, 0, 0), new(side * (w - .01f), 0, back), new(side * (w - .01f), 0, front));
        room.Face(Vector3.UnitY, floor, new(-w, .02f, back), new(w, .02f, back), new(w, .02f, front + thick), new(-w, .02f, front + thick));
        room.Face(-Vector3.UnitY, inner * .7f, new(-w, Eave - .02f, back), new(w, Eave - .02f, back), new(w, Eave - .02f, front), new(-w, Eave - .02f, front));
        foreach (float x in gates)
        {
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) room.Face(Vector3.UnitY, line, new(x + side * 1.9f - .07f, .035f, back + 1.4f), new(x + side * 1.9f + .07f, .035f, back + 1.4f), new(x + side * 1.9f + .07f, .035f, front), new(x + side * 1.9f - .07f, .035f, front));
            room.Shine = .95f;
            foreach (float z in (ReadOnlySpan<float>)[back + 3.2f, front - 3.2f]) room.Box(new(x, Eave - .25f, z), new(3.4f, .1f, .3f), Mason.Lit);
            room.Shine = 0;
            room.Box(new(x, .14f, back + 1), new(3.2f, .28f, .3f), line); // the wheels come to rest here
        }
        for (int i = 0; i + 1 < gates.Length; i++)
        {
            float x = (gates[i] + gates[i + 1]) / 2;
            room.Box(new(x, .95f, back + rail), new(2.6f, .1f, .8f), Mason.Timber);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) room.Box(new(x + side * 1.2f, .45f, back + rail), new(.1f, .9f, .7f), dark);
            room.Box(new(x - .5f, 1.25f, back + rail), new(.9f, .5f, .5f), Mason.Red);
            room.Box(new(x, 2.4f, back + .08f), new(2.4f, 1.1f, .06f), Hex(0x5B7F86));
        }
        pieces.Add(Engine.Ground.Solid, [room], [170]);

        void Side(Vector3 towards, Vector3 one, Vector3 other)
        {
            const float band = 1.3f;
            float low = one.Y, middle = MathF.Max(low, band);
            if (low < band) room.Face(towards, dark * 1.5f, one, other, other with { Y = middle }, one with { Y = middle });
            room.Face(towards, inner, one with { Y = middle }, other with { Y = middle }, other with { Y = Eave }, one with { Y = Eave });
        }
    }
}
