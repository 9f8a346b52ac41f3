namespace Roadmirth.World;

/// Walls on their plinth of cut stone, and the lamps on them.
sealed partial class HouseMason
{
    /// How far down an eave keeps the sky's light from the wall.
    const float underEave = 1.1f;
    /// How wide a wall's pieces are at most, so that lamps make pools on it.
    const float piece = 2;
    /// What rain and dust make of a wall's foot.
    static readonly Vector3 splashed = new(.74f, .68f, .62f);

    /// From afar a town is one shape, not a hundred houses.
    static readonly Vector3 wallsAfar = Hex(0xC4B193), roofsAfar = Hex(0x9C5440);

    void Shell(MeshBuilder mesh)
    {
        var fabric = mesh.Fabric;
        foreach (var s in Sides)
        {
            bool isShaded = mesh != distant && !style.IsFlat && s.IsEnd != ridgeAhead;
            float lit = isShaded ? eave - underEave : eave;
            if (mesh == distant)
            {
                mesh.Face(s.Out, Mix(wall, wallsAfar, .3), s.At(-s.Half, -plinth), s.At(s.Half, -plinth), s.At(s.Half, lit), s.At(-s.Half, lit));
                mesh.Fabric = Fabric.None;
                for (float y = 1.65f; y + .8f <= eave; y += 2.6f) Band(mesh, s, .3f - s.Half, y, s.Half - .3f, y, 1.6f, Mix(wall, Mix(shutter, litAfar, .5), .7)); // its windows
                mesh.Fabric = fabric;
            }
            else
            {
                int across = mesh == near && s.Out.Z >= 0 ? (int)MathF.Ceiling(s.Half * 2 / piece) : 1;
                var rows = new List<(Vector3, Vector3)[]> { Row(s, plinthTop, wall * splashed, across), Row(s, plinthTop + 1, wall, across) };
                if (across > 1) for (float y = plinthTop + 2; y < lit - .6f; y += 1.3f) rows.Add(Row(s, y, wall, across));
                rows.Add(Row(s, lit, wall, across));
                if (isShaded) rows.Add(Row(s, eave, wall * .7f, across));
                mesh.Rows(rows, Vector3.TransformNormal(s.Out, pose));
                Plinth(mesh, s);
                mesh.Fabric = fabric;
            }
            if (style.IsFlat || s.IsEnd != ridgeAhead) continue;
            mesh.Face(s.Out, gable, s.At(-s.Half, eave - .04f, .01f), s.At(s.Half, eave - .04f, .01f), s.At(0, eave + rise, .01f));
            if (mesh == near && gable != wall && eave > 4)
                mesh.Face(s.Out, gable, s.At(-s.Half, eave - .5f, .04f), s.At(s.Half, eave - .5f, .04f), s.At(s.Half, eave, .04f), s.At(-s.Half, eave, .04f));
        }
    }

    void Plinth(MeshBuilder mesh, Side s)
    {
        const float deep = -2.5f, out1 = .06f, ledge = .14f;
        float half = s.Half + out1;
        mesh.Fabric = Fabric.Tiles; // upright they look like blocks
        mesh.Face(s.Out, stone * .92f, s.At(-half, deep, out1), s.At(half, deep, out1), s.At(half, plinthTop, out1), s.At(-half, plinthTop, out1));
        mesh.Fabric = Fabric.None;
        if (mesh != near) return;
        half += out1;
        mesh.Face(s.Out, stone * 1.3f, s.At(-half, plinthTop - ledge, 2 * out1), s.At(half, plinthTop - ledge, 2 * out1), s.At(half, plinthTop, 2 * out1), s.At(-half, plinthTop, 2 * out1));
        mesh.Face(Vector3.UnitY, stone * 1.3f, s.At(-half, plinthTop, 2 * out1), s.At(half, plinthTop, 2 * out1), s.At(half, plinthTop, 0), s.At(-half, plinthTop, 0));
    }

    /// A wall's colours change softly from one row to the next.
    (Vector3, Vector3)[] Row(Side s, float y, Vector3 colour, int across) =>
        [.. Enumerable.Range(0, across + 1).Select(i => (Vector3.Transform(s.At(s.Half * (2f * i / across - 1), y), pose), colour))];

    void Lantern(Vector3 at)
    {
        small.Box(at, new(.18f, .26f, .18f), Hex(0x3F4A48), true);
        small.Shine = .95f;
        small.Box(at - Vector3.UnitY * .04f, new(.21f, .14f, .21f), lit, true);
        small.Shine = 0;
    }

    /// Over its door, over all windows of a shop, and between two windows of each side: what they don't reach stays dark at night.
    void HangLamps()
    {
        var front = Sides[0];
        if (Sells == null) Hang(front, front.Opening(front.Door), 4.4f, 1.8f);
        else for (int i = 0; i < front.Openings; i++) Hang(front, front.Opening(i), 4, 1);
        if (isCabin) return;
        foreach (var s in Sides[2..])
        {
            float along = s.Openings > 1 ? (s.Opening(s.Openings / 2) + s.Opening(s.Openings / 2 - 1)) / 2 : s.Half * .75f;
            Hang(s, along, 4.4f, 1.8f);
            Lantern(s.At(along, 2.4f, .15f));
        }

        void Hang(Side s, float along, float reach, float strength) => lamps.Add(Vector3.Transform(s.At(along, 3, .7f), pose), reach, strength);
    }
}
