/*
 * Moors boats in a row along a quay's edge, from one mesh that is built once in a near and a far
 * form. Along steps down the edge, and the place of each berth decides through Noise whether a
 * boat lies there, which way it points, its size and its coat. No state passes from berth to
 * berth.
 */
namespace Roadmirth.World;

/// Fishing boats along the quays, where no ship lies: their masts tell from streets away that the sea is there.
static class Moorings
{
    const float apart = 14, room = 8, off = 2.7f; // metres
    static readonly uint[] coats = [0xC8503A, 0x2F6E9A, 0x3E8F86, 0xE3B23C, 0xF1ECE0, 0x35616E];
    static readonly Vector3 white = Hex(0xF4EEE0), wood = Hex(0x9A6F48), roof = Hex(0x2F5F66);
    /// <summary>
    /// Must stay below the colours: static fields are set from top to bottom, and Build already
    /// reads them here.
    /// </summary>
    public static readonly Prop Boat = new("fishing boat", [Build(true), Build(false)], [130, 1100], Shadow: true);

    /// Beside a quay's edge, from one of its corners.
    public static void Along(Pieces pieces, Layout region, Vector3 corner, Vector3 ahead, float length, Vector3 seaward, float level)
    {
        double heading = Math.Atan2(ahead.X, ahead.Z) * 180 / Math.PI;
        // One step stays free at both ends. An edge of 60 m gets berths at 14, 28 and 42; one of
        // 28 m or less gets none.
        for (float s = apart; s < length - apart; s += apart)
        {
            var at = (corner + ahead * s + seaward * off) with { Y = level };
            int number = (int)(at.X * 3 + at.Z);
            float chance = Noise.Dice(number, 1, 105);
            if (chance < .3f || Array.Exists(region.Record.SetPieces, piece => piece.Kind.EndsWith("ship") && Vector2.Distance(new((float)piece.X, (float)piece.Z), at.Plan()) < piece.Length / 2 + room)) continue;
            // One chance serves three ends: .8 turns the boat by 180 + 1.8 degrees and picks coat
            // 77 % 6 = 5.
            pieces.Put(Boat, at, heading + (chance > .6f ? 180 : 0) + 6 * (chance - .5f), .9f + .3f * Noise.Dice(number, 2, 105), Coat(chance));
        }
    }

    /// <summary>
    /// The factor 97 lets close chances land on different coats. Chance must not be negative, or
    /// the index could be.
    /// </summary>
    public static Vector3 Coat(float chance) => Hex(coats[(int)(chance * 97) % coats.Length]);

    /// High at the bow, with a wheelhouse astern of the mast.
    static Mesh Build(bool isNear)
    {
        var mesh = new MeshBuilder { Unevenness = .03f, Share = 1 };
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Face(new(s, .2f, 0), Vector3.One, new(s * 1.0f, -.5f, -4.2f), new(s * 1.2f, -.5f, 1.4f), new(s * 1.6f, 1.3f, 1.5f), new(s * 1.4f, 1.2f, -4.4f));
            mesh.Face(new(s, .2f, .5f), Vector3.One * .96f, new(s * 1.2f, -.5f, 1.4f), new(0, -.4f, 4.4f), new(0, 2.0f, 5.3f), new(s * 1.6f, 1.3f, 1.5f));
        }
        mesh.Face(-Vector3.UnitZ, Vector3.One * .9f, new(-1.0f, -.5f, -4.2f), new(1.0f, -.5f, -4.2f), new(1.4f, 1.2f, -4.4f), new(-1.4f, 1.2f, -4.4f));
        // Share is 1 for the hull's pale faces and 0 for parts with colours of their own, so a new
        // part's place in this order matters.
        mesh.Share = 0;
        mesh.Face(Vector3.UnitY, wood, new(-1.35f, .9f, -4.3f), new(1.35f, .9f, -4.3f), new(1.5f, .95f, 1.5f), new(0, 1.3f, 5.0f), new(-1.5f, .95f, 1.5f));
        mesh.Box(new(0, 2.0f, -2.3f), new(1.9f, 2.2f, 2.2f), white);
        mesh.Box(new(0, 3.2f, -2.2f), new(2.3f, .2f, 2.7f), roof);
        mesh.Tube(new(0, .9f, .2f), new(0, 8.6f, .1f), .12f, .07f, isNear ? 6 : 3, wood, false);
        mesh.Tube(new(0, 2.4f, .2f), new(0, 5.4f, 4.2f), .07f, .05f, isNear ? 4 : 3, wood, false);
        foreach (int face in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(Vector3.UnitX * face, Hex(0xE0604A), new(0, 8.5f, .1f), new(0, 7.9f, .1f), new(.25f, 8.1f, -1.0f));
        // The far mesh ends here; what must be seen from afar has to be added above.
        if (!isNear) return mesh.ToMesh();
        // The house's front is at -2.3 + 1.1 = -1.2, so this thin pane stands just proud of it.
        mesh.Box(new(0, 2.45f, -1.18f), new(1.5f, .7f, .04f), Hex(0x2C4450));
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Box(new(s * .96f, 2.45f, -2.3f), new(.04f, .7f, 1.3f), Hex(0x2C4450));
            mesh.Face(new(s, .3f, 0), white, new(s * 1.42f, 1.0f, -4.42f), new(s * 1.61f, 1.1f, 1.5f), new(s * 1.65f, 1.34f, 1.5f), new(s * 1.45f, 1.24f, -4.42f));
        }
        for (int i = 0; i < 3; i++) mesh.Box(new(-.5f + .5f * i, 1.15f, 1.2f + .3f * i), new(.5f, .36f, .4f), Hex(i == 1 ? 0x4A8C80u : 0xD9A441u), true);
        return mesh.ToMesh();
    }
}
