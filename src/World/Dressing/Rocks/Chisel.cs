namespace Roadmirth.World;

/// Cuts a block of stone out of the space between planes. Where two of its faces meet, a narrow one catches the light.
sealed class Chisel
{
    const int most = 48, corners = most + 4;

    /// Level: turf lies there, and something may grow. Joint: where a block has parted; crack: the edge beside it.
    public enum Face { Hidden, Side, Level, Edge, Joint, Crack }

    readonly record struct Cut(Vector3 Looks, float Away, Face Face);
    readonly record struct Corner(Vector3 At, int Next);

    readonly Cut[] cuts = new Cut[most];
    readonly Corner[] ring = new Corner[corners], spare = new Corner[corners];
    readonly (Vector3, Vector3)[] painted = new (Vector3, Vector3)[corners], rim = new (Vector3, Vector3)[corners];
    int count;
    Vector3 origin;
    Chisel? piece;

    /// Around a place within the block: numbers near it are exact.
    public Chisel Begin(Vector3 around)
    {
        (count, origin) = (0, around);
        return this;
    }

    /// To cut a piece out of the block as it stands. There is one at a time.
    public Chisel Copy()
    {
        piece ??= new();
        (piece.count, piece.origin) = (count, origin);
        cuts.AsSpan(0, count).CopyTo(piece.cuts);
        return piece;
    }

    /// Takes a layer off all faces that look that way, and turns them a little around a place.
    public void Peel(Vector3 looks, Vector3 turn, Vector3 around, float thick)
    {
        foreach (ref var cut in cuts.AsSpan(0, count))
        {
            if (cut.Face != Face.Side || Vector3.Dot(cut.Looks, looks) < .5f) continue;
            var turned = Vector3.Normalize(cut.Looks + turn);
            var on = around - origin;
            on += cut.Looks * (cut.Away - Vector3.Dot(cut.Looks, on));
            cut = cut with { Looks = turned, Away = Vector3.Dot(turned, on) - thick };
        }
    }

    /// Takes away all that lies on the side of a plane to which it looks.
    public Chisel Take(Vector3 looks, Vector3 through, Face face = Face.Side)
    {
        looks = Vector3.Normalize(looks);
        cuts[count++] = new(looks, Vector3.Dot(looks, through - origin), face);
        return this;
    }

    /// Breaks the edges that one sees, or only those that look up at least so far.
    public void Bevel(float wide, float up = -1)
    {
        const float lit = -.25f; // of cracks only the lower lip catches light
        const float soft = .93f;
        int faces = count;
        for (int i = 0; i < faces; i++)
        {
            int sides = cuts[i].Face == Face.Hidden ? 0 : Outline(i);
            for (int k = 0; k < sides && count < most; k++)
            {
                var (at, other) = ring[k];
                if (other <= i || cuts[other].Face == Face.Hidden) continue;
                bool isCrack = cuts[i].Face == Face.Joint || cuts[other].Face == Face.Joint;
                if (isCrack && cuts[i].Face != Face.Side && cuts[other].Face != Face.Side) continue; // nobody sees them
                float turn = Vector3.Dot(cuts[i].Looks, cuts[other].Looks);
                if (turn > soft || Vector3.Distance(at, ring[(k + 1) % sides].At) < 2 * wide) continue;
                var looks = Vector3.Normalize(cuts[i].Looks + cuts[other].Looks);
                if (looks.Y < (isCrack ? Math.Max(up, lit) : up)) continue;
                cuts[count++] = new(looks, Vector3.Dot(looks, at) - (isCrack ? wide / 4 : wide / 2) * MathF.Sqrt((1 - turn) / (1 + turn)), isCrack ? Face.Crack : Face.Edge);
            }
        }
    }

    /// Colour: of a place on a face that looks a certain way. Bare: metres over which turf thins out towards open edges.
    /// Lit: told where a side looks and one of its corners, it says where that one looks for the light.
    public void Build(MeshBuilder mesh, Func<Face, Vector3, Vector3, Vector3> colour, float bare = 0, Func<Vector3, Vector3, Vector3>? lit = null)
    {
        for (int i = 0; i < count; i++)
        {
            var (looks, _, face) = cuts[i];
            int sides = face == Face.Hidden ? 0 : Outline(i);
            if (sides < 3) continue;
            for (int k = 0; k < sides; k++)
            {
                var at = origin + Meet(i, ring[(k + sides - 1) % sides].Next, ring[k]);
                painted[k] = (at, colour(face, looks, at));
            }
            if (face == Face.Level && bare > 0) Thin(mesh, looks, sides, bare, at => colour(Face.Edge, looks, at));
            mesh.Fabric = face == Face.Level ? Fabric.Turf : Fabric.Rock;
            mesh.Face(looks, painted.AsSpan(0, sides), face == Face.Side ? lit : null);
        }
        mesh.Fabric = Fabric.Rock;
    }

    /// Draws what lies bare along the edges of a ledge, and leaves the rest of it painted.
    void Thin(MeshBuilder mesh, Vector3 looks, int sides, float bare, Func<Vector3, Vector3> stone)
    {
        var middle = Vector3.Zero;
        for (int k = 0; k < sides; k++) middle += painted[k].Item1 / sides;
        for (int k = 0; k < sides; k++)
        {
            var (at, turf) = painted[k];
            bool isOpen = IsOpen(ring[k]) && IsOpen(ring[(k + sides - 1) % sides]);
            float share = isOpen ? Math.Min(bare * (.4f + 1.2f * Noise.Dice((int)(at.X * 9), (int)(at.Z * 9), 87)) / Vector3.Distance(at, middle), .8f) : 0;
            rim[k] = (at, isOpen ? stone(at) : turf);
            painted[k] = (Vector3.Lerp(at, middle, share), turf);
        }
        mesh.Fabric = Fabric.Rock;
        for (int k = 0; k < sides; k++)
        {
            int next = (k + 1) % sides;
            if (rim[k] != painted[k] || rim[next] != painted[next]) mesh.Face(looks, [rim[k], rim[next], painted[next], painted[k]]);
        }

        bool IsOpen(Corner corner) => corner.Next < 0 || cuts[corner.Next].Face != Face.Hidden;
    }

    /// Whether a place lies in the stone.
    public bool Holds(Vector3 at)
    {
        foreach (var (looks, away, _) in cuts.AsSpan(0, count)) if (Vector3.Dot(looks, at - origin) > away) return false;
        return true;
    }

    /// Where one comes out of it.
    public Vector3 Surface(Vector3 from, Vector3 way)
    {
        const float along = .01f;
        float far = float.MaxValue;
        foreach (var (looks, away, _) in cuts.AsSpan(0, count))
            if (Vector3.Dot(looks, way) is > along and var towards) far = Math.Min(far, (away - Vector3.Dot(looks, from - origin)) / towards);
        return from + way * far;
    }

    /// Its surface above or below a place, if something can stand there.
    public Vector3? Stand(Vector3 at)
    {
        at -= origin;
        float height = float.MaxValue;
        bool isLevel = false;
        foreach (var (looks, away, face) in cuts.AsSpan(0, count))
        {
            float over = away - looks.X * at.X - looks.Z * at.Z;
            if (looks.Y < .01f && over < looks.Y * height) return null;
            if (looks.Y >= .01f && over / looks.Y < height) (height, isLevel) = (over / looks.Y, face == Face.Level);
        }
        return isLevel ? origin + at with { Y = height } : null;
    }

    /// The corners of a face, each with the plane that it meets from there to the next one.
    int Outline(int face)
    {
        const float wide = 60;
        var (looks, away, _) = cuts[face];
        Vector3 u = Vector3.Normalize(Vector3.Cross(looks, Math.Abs(looks.Y) < .9f ? Vector3.UnitY : Vector3.UnitX)) * wide, v = Vector3.Cross(looks, u), middle = looks * away;
        (ring[0], ring[1], ring[2], ring[3]) = (new(middle - u - v, -1), new(middle + u - v, -1), new(middle + u + v, -1), new(middle - u + v, -1));
        int sides = 4;
        for (int other = 0; other < count && sides > 0; other++)
            if (other != face) sides = Trim(other, sides);
        return sides;
    }

    int Trim(int other, int sides)
    {
        var (looks, away, _) = cuts[other];
        int left = 0;
        for (int k = 0; k < sides; k++)
        {
            Corner a = ring[k], b = ring[(k + 1) % sides];
            float over = Vector3.Dot(looks, a.At) - away, next = Vector3.Dot(looks, b.At) - away;
            if (over <= 0) spare[left++] = a;
            if (over <= 0 != next <= 0) spare[left++] = new(Vector3.Lerp(a.At, b.At, over / (over - next)), over <= 0 ? other : a.Next);
        }
        spare.AsSpan(0, left).CopyTo(ring);
        return left;
    }

    /// Where three planes meet, to the last digit the same for each of them: no slit opens between their faces.
    Vector3 Meet(int a, int b, Corner corner)
    {
        int c = corner.Next;
        if (b < 0 || c < 0) return corner.At;
        if (a > b) (a, b) = (b, a);
        if (b > c) (b, c) = (c, b);
        if (a > b) (a, b) = (b, a);
        Vector3 p = cuts[a].Looks, q = cuts[b].Looks, r = cuts[c].Looks, qr = Vector3.Cross(q, r);
        float size = Vector3.Dot(p, qr);
        return Math.Abs(size) < .01f ? corner.At : (cuts[a].Away * qr + cuts[b].Away * Vector3.Cross(r, p) + cuts[c].Away * Vector3.Cross(p, q)) / size;
    }
}
