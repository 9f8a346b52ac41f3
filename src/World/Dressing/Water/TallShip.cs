/*
 * Builds one ship as two meshes, a fine one for near and a coarse one for far, with the same parts
 * in both. Everything is measured on a ship 60 m long, with the bow towards z and the water at 0;
 * the pose of the meshes brings it to its size, heading and place. Wires and lamps go to the
 * pieces and not into a mesh, so their points pass through Place first, which needs the pose to be
 * set.
 */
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
        // Scale, then turn, then move; moved first, the ship would swing around the world's
        // origin. A piece 45 m long gets scale .75, and its tallest mast 27.75 m.
        near.Pose = far.Pose = Matrix4x4.CreateScale((float)piece.Length / length) * Matrix4x4.CreateRotationY((float)(piece.Heading * Math.PI / 180)) * Matrix4x4.CreateTranslation((float)piece.X, 0, (float)piece.Z);
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            Hull(mesh, length, mesh == near ? 14 : 7);
            foreach (var (at, tall) in masts) Mast(mesh, at * length, tall, mesh == near);
            mesh.Tube(new(0, side + .4f, length * .47f), new(0, side + 4.4f, length * .66f), .28f, .12f, 5, spar);
            Staysails(mesh, length);
            mesh.Box(new(0, side + .9f, -length * .42f), new(half * 1.2f, 2, length * .1f), band, true);
        }
        // Starts at the tip of the bowsprit, so it must change together with the tube above.
        Vector3[] line = [new(0, side + 4.4f, length * .66f), .. masts.Select(mast => new Vector3(0, mast.Tall, mast.At * length)), new(0, side + 2.4f, -length * .52f)];
        for (int i = 0; i + 1 < line.Length; i++) Bunting(pieces, near, far, line[i], line[i + 1]);
        // Four shrouds for each mast, from 72 % of its height to the rail, before and behind it on
        // both sides.
        foreach (var (at, tall) in masts)
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                foreach (float aft in (ReadOnlySpan<float>)[-1.6f, 1.6f]) pieces.Wires.Add(new(Place(near, new(0, tall * .72f, at * length)), Place(near, new(way * half * .95f, side, at * length + aft)), 0, rope, .03f));
        pieces.Add(Engine.Ground.Solid, [near, far], [240, float.MaxValue], shadow: true);
    }

    static Vector3 Place(MeshBuilder mesh, Vector3 at) => Vector3.Transform(at, mesh.Pose);

    /// <summary>
    /// Slices run from the stern, t = 0, to the bow, t = 1. P gives the stern .55 of the full
    /// width, reaches all of it at t = .15, and narrows from about .71 to nothing at the bow. Above
    /// the water both ends rise by 1.6 m, but only by .1 m a quarter of the way in.
    /// </summary>
    static void Hull(MeshBuilder mesh, float length, int slices)
    {
        for (int k = 0; k < slices; k++)
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                float a = (float)k / slices, b = (k + 1f) / slices;
                // Each strip begins with the height and flare at which the one below ends; change
                // them in pairs, or a gap opens in the side.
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

    /// Its yards are braced, so that one sees full sails from every side.
    static void Mast(MeshBuilder mesh, float z, float tall, bool isNear)
    {
        const int yards = 3;
        const float brace = .62f, least = 9; // radians; metres above the water
        mesh.Tube(new(0, side - 1, z), new(0, tall, z), .34f, .13f, isNear ? 6 : 3, spar);
        var whole = mesh.Pose;
        // From here z is 0 at the mast, and yards and sails turn about it by some 36 degrees. The
        // old pose has to come back afterwards, or the next mast would be turned and moved on top
        // of this one.
        mesh.Pose = Matrix4x4.CreateRotationY(brace) * Matrix4x4.CreateTranslation(0, 0, z) * whole;
        for (int yard = 0; yard < yards; yard++)
        {
            float y = High(yard), wide = Wide(yard);
            mesh.Tube(new(-wide, y, .4f), new(wide, y, .4f), .17f, .17f, isNear ? 4 : 3, spar);
            // A sail reaches down to .9 above the next yard, the lowest to 9 m. On the mast of 37
            // m, yards hang at 18.5, 26.5 and 34.4.
            Sail(mesh, y - .1f, wide * .94f, yard == 0 ? least : High(yard - 1) + .9f, yard == 0 ? wide : Wide(yard - 1) * .92f, yard == 0 ? course : topsail, isNear ? 4 : 2);
        }
        mesh.Pose = whole;

        // Needs at least two yards: with one it would divide nought by nought.
        float High(int yard) => float.Lerp(tall * .50f, tall * .93f, yard / (yards - 1f));
        static float Wide(int yard) => 8.8f - 1.9f * yard;
    }

    /// Full of wind, with a foot that curves up between its corners.
    static void Sail(MeshBuilder mesh, float head, float wide, float foot, float below, Vector3 cloth, int parts)
    {
        const float belly = .30f, roach = .12f; // shares of its height
        float high = head - foot;
        foreach (int face in (ReadOnlySpan<int>)[-1, 1])
            mesh.Rows([.. Enumerable.Range(0, parts + 1).Select(row => Enumerable.Range(0, parts + 1).Select(column =>
            {
                // Down runs from 0 at the yard to 1 at the foot, across from -1 to 1; full is 1 in
                // the middle and 0 at the edges. Even the coarse sail of two parts has a middle
                // column, and so keeps its belly.
                float down = row / (float)parts, across = 2f * column / parts - 1, full = 1 - across * across;
                var at = new Vector3(across * float.Lerp(wide, below, down), head - high * down * (1 - roach * full), .6f + high * belly * MathF.Sin(MathF.PI * (.08f + .80f * down)) * (.25f + .75f * full));
                // Points and normal are posed by hand before they go to Rows, which brings the
                // turn of the yards into the cloth.
                return (Place(mesh, at), cloth * (face > 0 ? 1.08f - .16f * down : .86f));
            }).ToArray())], Vector3.TransformNormal(Vector3.UnitZ * face, mesh.Pose));
    }

    /// One behind the other between the first mast and the bowsprit, and the driver on the last mast.
    static void Staysails(MeshBuilder mesh, float length)
    {
        var (at, tall) = masts[0];
        foreach (var (clew, tack, low, head) in (ReadOnlySpan<(float, float, float, float)>)[(.37f, .475f, 3.6f, .72f), (.465f, .635f, 5.2f, .90f)])
            Cloth(new(0, side + low - .4f, clew * length), new(0, side + low, tack * length), new(0, tall * head, (at + .045f) * length));
        var (last, high) = masts[^1];
        // Its lower corner aft is at -.50 of the length, just above the end of the stern.
        Cloth(new(0, side + 4, last * length - .8f), new(0, high * .62f, last * length - .8f), new(0, high * .82f, (last - .15f) * length), new(0, side + 5, (last - .20f) * length));

        void Cloth(params ReadOnlySpan<Vector3> ring)
        {
            foreach (int face in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(Vector3.UnitX * face, topsail * (face > 0 ? 1.06f : .92f), ring);
        }
    }

    /// Flags on a line that sags; at night every third place has a lamp.
    static void Bunting(Pieces pieces, MeshBuilder near, MeshBuilder far, Vector3 from, Vector3 to)
    {
        const float sag = 1.1f, wide = 1.3f, drop = 1.7f;
        pieces.Wires.Add(new(Place(near, from), Place(near, to), sag, rope, .02f));
        // From bowsprit to first mast it is 33.7 m, which makes 17 flags. A line shorter than 1.9
        // m gets none, only its wire.
        int count = (int)(Vector3.Distance(from, to) / apart);
        var along = Vector3.Normalize(to - from) * wide / 2;
        for (int i = 0; i < count; i++)
        {
            // Half a place stays free at each end, so flags of two lines don't meet at a mast top.
            float t = (i + .5f) / count;
            // A parabola that is 0 at both ends and 1.1 in the middle, from the same sag that the
            // wire is given.
            var at = Vector3.Lerp(from, to, t) - Vector3.UnitY * (4 * sag * t * (1 - t));
            foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) mesh.Face(Vector3.UnitX * face, Hex(flags[i % flags.Length]), at - along, at + along, at - Vector3.UnitY * drop);
            if (i % 3 == 0) pieces.Halos.Add(new(Place(near, at), 1, 1, new(1, .8f, .46f), 1, true) { Lamp = LampGroup.Wall });
        }
    }
}
