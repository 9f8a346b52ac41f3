namespace Roadmirth.World;

/// An old three-master at anchor, with flags from bow to stern and its red sails out to dry, dark before any sky: from far along a street one sees that the sea is there.
static class TallShip
{
    const float half = 4.6f, side = 4.4f, apart = 1.9f; // metres; the last between flags
    static readonly Vector3 hull = Hex(0x2C4B45), band = Hex(0xF0E0BC), deck = Hex(0xA87B52), spar = Hex(0xB98A55), topsail = Hex(0xB4482E), course = Hex(0x93342A), rope = Hex(0x5A4A3C);
    static readonly uint[] flags = [0xD8473A, 0xF2D060, 0x2F6E9A, 0xF4EEE0, 0x2F8C86, 0xE0804A];
    /// Ahead of the middle, as shares of the length, and how high.
    static readonly (float At, float Tall)[] masts = [(.27f, 33), (-.02f, 37), (-.30f, 29)];

    public static void Build(Pieces pieces, SetPiece piece)
    {
        MeshBuilder near = pieces.Mesh(.02f), far = pieces.Mesh();
        const float length = 60;
        near.Pose = far.Pose = Matrix4x4.CreateScale((float)piece.Length / length) * Matrix4x4.CreateRotationY((float)(piece.Heading * Math.PI / 180)) * Matrix4x4.CreateTranslation((float)piece.X, 0, (float)piece.Z);
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            Hull(mesh, length, mesh == near ? 14 : 7);
            foreach (var (at, tall) in masts) Mast(mesh, at * length, tall, mesh == near ? 6 : 3);
            mesh.Tube(new(0, side + .4f, length * .47f), new(0, side + 4.4f, length * .66f), .28f, .12f, 5, spar);
            Jibs(mesh, length);
            mesh.Box(new(0, side + .9f, -length * .42f), new(half * 1.2f, 2, length * .1f), band, true);
        }
        Vector3[] line = [new(0, side + 4.4f, length * .66f), .. masts.Select(mast => new Vector3(0, mast.Tall, mast.At * length)), new(0, side + 2.4f, -length * .52f)];
        for (int i = 0; i + 1 < line.Length; i++) Bunting(pieces, near, far, line[i], line[i + 1]);
        foreach (var (at, tall) in masts)
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                foreach (float aft in (ReadOnlySpan<float>)[-1.6f, 1.6f]) pieces.Wires.Add(new(Place(near, new(0, tall * .72f, at * length)), Place(near, new(way * half * .95f, side, at * length + aft)), 0, rope, .03f));
        pieces.Add(Engine.Ground.Solid, [near, far], [240, float.MaxValue], shadow: true);
    }

    static Vector3 Place(MeshBuilder mesh, Vector3 at) => Vector3.Transform(at, mesh.Pose);

    static void Hull(MeshBuilder mesh, float length, int slices)
    {
        for (int k = 0; k < slices; k++)
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                float a = (float)k / slices, b = (k + 1f) / slices;
                Strip(hull, -1, .8f, side * .62f, .97f);
                Strip(band, side * .62f, .97f, side * .8f, 1);
                Strip(hull * 1.15f, side * .8f, 1, side, 1);
                mesh.Face(Vector3.UnitY, deck, P(a, side - .5f, 1), P(b, side - .5f, 1), new(0, side - .5f, (b - .5f) * length), new(0, side - .5f, (a - .5f) * length));

                void Strip(Vector3 colour, float low, float lowFlare, float high, float highFlare) =>
                    mesh.Face(new(s, .1f, 0), colour, P(a, low, lowFlare), P(b, low, lowFlare), P(b, high, highFlare), P(a, high, highFlare));
                // bow and stern rise
                Vector3 P(float t, float y, float flare) => new(s * half * flare * MathF.Min(1, MathF.Min(.55f + t * 3, MathF.Sqrt((1 - t) * 3.4f))), y + (y > 0 ? 1.6f * MathF.Pow(2 * t - 1, 4) : 0), (t - .5f) * length);
            }
    }

    static void Mast(MeshBuilder mesh, float z, float tall, int sides)
    {
        const int yards = 4;
        const float belly = 1.3f, least = 9; // metres; the last above the water
        mesh.Tube(new(0, side - 1, z), new(0, tall, z), .34f, .13f, sides, spar);
        for (int yard = 0; yard < yards; yard++)
        {
            float y = High(yard), wide = Wide(yard), foot = yard == 0 ? least : High(yard - 1) + 1.2f, below = yard == 0 ? wide : Wide(yard - 1) * .94f;
            var cloth = yard < 2 ? course : topsail;
            mesh.Tube(new(-wide, y, z + .3f), new(wide, y, z + .3f), .13f, .13f, 3, spar);
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 P(float x, float high, float out1) => new(x, high, z + .45f + out1);
                float middle = (y + foot) / 2, half = (wide + below) / 2;
                mesh.Face(new(0, .3f, face), cloth, P(-wide, y, 0), P(wide, y, 0), P(half, middle, belly), P(-half, middle, belly));
                mesh.Face(new(0, -.3f, face), cloth * .93f, P(-half, middle, belly), P(half, middle, belly), P(below, foot, .5f), P(-below, foot, .5f));
            }
        }

        float High(int yard) => float.Lerp(tall * .44f, tall * .92f, yard / (yards - 1f));
        static float Wide(int yard) => 8.4f - 1.5f * yard;
    }

    /// Between the first mast and the bowsprit.
    static void Jibs(MeshBuilder mesh, float length)
    {
        var (at, tall) = masts[0];
        foreach (var (foot, tack, head) in (ReadOnlySpan<(float, float, float)>)[(.34f, .50f, .66f), (.45f, .63f, .84f)])
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                mesh.Face(Vector3.UnitX * face, topsail * (face > 0 ? 1 : .93f), new(0, side + 3, foot * length), new(0, side + 4.2f, tack * length), new(0, tall * head, (at + .03f) * length));
    }

    /// Flags on a line that sags; at night every third place has a lamp.
    static void Bunting(Pieces pieces, MeshBuilder near, MeshBuilder far, Vector3 from, Vector3 to)
    {
        const float sag = 1.1f, wide = 1.1f, drop = 1.25f;
        pieces.Wires.Add(new(Place(near, from), Place(near, to), sag, rope, .02f));
        int count = (int)(Vector3.Distance(from, to) / apart);
        var along = Vector3.Normalize(to - from) * wide / 2;
        for (int i = 0; i < count; i++)
        {
            float t = (i + .5f) / count;
            var at = Vector3.Lerp(from, to, t) - Vector3.UnitY * (4 * sag * t * (1 - t));
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) mesh.Face(Vector3.UnitX * face, Hex(flags[i % flags.Length]), at - along, at + along, at + along - Vector3.UnitY * drop, at - along - Vector3.UnitY * drop);
            if (i % 3 == 0) pieces.Halos.Add(new(Place(near, at), 1, 1, new(1, .8f, .46f), 1, true) { Lamp = LampGroup.Wall });
        }
    }
}
