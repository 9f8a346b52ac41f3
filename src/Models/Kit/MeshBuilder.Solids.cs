namespace Roadmirth.Models;

/// This part builds whole bodies.
public sealed partial class MeshBuilder
{
    /// Without a floor, unless somebody can look under it.
    public void Box(Vector3 centre, Vector3 size, Vector3 colour, bool floor = false)
    {
        if (MathF.Max(size.X, size.Z) < 2 * Hair && size.Y > 1) size.X = size.Z = 2 * Hair;
        var half = size / 2;
        Vector3 P(int x, int y, int z) => centre + new Vector3(x, y, z) * half;
        Face(Vector3.UnitY, colour, P(-1, 1, -1), P(-1, 1, 1), P(1, 1, 1), P(1, 1, -1));
        if (floor) Face(-Vector3.UnitY, colour, P(-1, -1, -1), P(-1, -1, 1), P(1, -1, 1), P(1, -1, -1));
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            Face(new(s, 0, 0), colour, P(s, -1, -1), P(s, 1, -1), P(s, 1, 1), P(s, -1, 1));
            Face(new(0, 0, s), colour, P(-1, -1, s), P(-1, 1, s), P(1, 1, s), P(1, -1, s));
        }
    }

    /// Light goes softly around thinner ones: of flat sides the one in the sun would be a row of dashes on weak computers.
    const float thin = .2f;

    /// A cylinder or a cone between two points.
    public void Tube(Vector3 from, Vector3 to, float radiusFrom, float radiusTo, int sides, Vector3 colour, bool caps = true, float turn = 0,
        Vector3? capColour = null)
    {
        if (radiusFrom > 0) radiusFrom = MathF.Max(radiusFrom, Hair);
        if (radiusTo > 0) radiusTo = MathF.Max(radiusTo, Hair);
        var axis = Vector3.Normalize(to - from);
        var u = Vector3.Normalize(Vector3.Cross(axis, MathF.Abs(axis.Y) < .9f ? Vector3.UnitY : Vector3.UnitX));
        var v = Vector3.Cross(axis, u);
        Span<Vector3> rim = stackalloc Vector3[sides + 1];
        for (int i = 0; i <= sides; i++)
        {
            float angle = (i + turn) * MathF.Tau / sides;
            rim[i] = u * MathF.Cos(angle) + v * MathF.Sin(angle);
        }
        if (sides > 4 && MathF.Max(radiusFrom, radiusTo) < thin && MathF.Min(radiusFrom, radiusTo) > 1e-4f) Mantle(from, to, radiusFrom, radiusTo, rim[..sides], colour);
        else for (int i = 0; i < sides; i++)
        {
            var (d, e) = (rim[i], rim[i + 1]);
            if (radiusTo < 1e-4f) Face(d + e, colour, from + d * radiusFrom, from + e * radiusFrom, to);
            else if (radiusFrom < 1e-4f) Face(d + e, colour, from, to + e * radiusTo, to + d * radiusTo);
            else Face(d + e, colour, from + d * radiusFrom, from + e * radiusFrom, to + e * radiusTo, to + d * radiusTo);
        }
        if (!caps) return;
        Span<Vector3> lid = stackalloc Vector3[sides];
        if (radiusFrom > 1e-4f)
        {
            for (int i = 0; i < sides; i++) lid[i] = from + rim[i] * radiusFrom;
            Face(-axis, capColour ?? colour, lid);
        }
        if (radiusTo > 1e-4f)
        {
            for (int i = 0; i < sides; i++) lid[i] = to + rim[i] * radiusTo;
            Face(axis, capColour ?? colour, lid);
        }
    }

    /// A round trunk. From afar the shader keeps it as wide as a weak computer's pixel (bark.glsl).
    public void Trunk(Vector3 from, Vector3 to, float radiusFrom, float radiusTo, int sides, Vector3 colour)
    {
        Fabric = Fabric.Bark;
        var axis = Vector3.Normalize(to - from);
        var u = Vector3.Normalize(Vector3.Cross(axis, Vector3.UnitX));
        var v = Vector3.Cross(axis, u);
        Span<Vector3> rim = stackalloc Vector3[sides];
        for (int i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            rim[i] = u * cos + v * sin;
        }
        Mantle(from, to, radiusFrom, radiusTo, rim, colour);
        Fabric = Fabric.None;
    }

    /// Its sides share their corners.
    void Mantle(Vector3 from, Vector3 to, float radiusFrom, float radiusTo, ReadOnlySpan<Vector3> rim, Vector3 colour)
    {
        uint first = (uint)parts.Vertices.Count, sides = (uint)rim.Length;
        bool turn = Pose.GetDeterminant() < 0;
        foreach (var looks in rim)
        {
            var normal = Vector3.Normalize(Vector3.TransformNormal(looks, Pose));
            Add(Vector3.Transform(from + looks * radiusFrom, Pose), normal, colour);
            Add(Vector3.Transform(to + looks * radiusTo, Pose), normal, colour);
        }
        for (uint i = 0; i < sides; i++)
        {
            uint foot = first + i * 2, next = first + (i + 1) % sides * 2;
            Triangle(foot, turn ? next + 1 : next, turn ? next : next + 1);
            Triangle(foot, turn ? foot + 1 : next + 1, turn ? next + 1 : foot + 1);
        }
    }

    /// A cone without a floor, in another colour at its foot than at its tip. Every second corner of its rim sits higher and nearer to the middle.
    public void Spire(Vector3 from, Vector3 to, float radius, int sides, Vector3 foot, Vector3 tip, float turn = 0)
    {
        Vector3 Rim(int i)
        {
            var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / sides);
            bool isOut = i % 2 == 0;
            return Vector3.Lerp(from, to, isOut ? 0 : .16f) + new Vector3(cos, 0, sin) * (radius * (isOut ? 1.14f : .74f));
        }
        for (int i = 0; i < sides; i++)
        {
            var (a, b) = (Rim(i), Rim((i + 1) % sides));
            var normal = Vector3.Normalize(Vector3.Cross(to - a, b - a));
            Triangle(Corner(a, foot), Corner(to, tip), Corner(b, foot));

            uint Corner(Vector3 at, Vector3 colour) => Add(at, Round is { } middle ? Vector3.Normalize(normal * .6f + Vector3.Normalize(at - middle)) : normal, colour);
        }
    }

    /// A plainer one. From afar nobody sees its edges: its faces share their corners.
    public void FarSpire(Vector3 from, Vector3 to, float radius, Vector3 foot, Vector3 tip, float turn)
    {
        const int sides = 3;
        uint top = Corner(to, tip), first = top + 1;
        for (int i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / sides);
            Corner(from + new Vector3(cos, 0, sin) * radius, foot);
        }
        for (uint i = 0; i < sides; i++) Triangle(first + i, top, first + (i + 1) % sides);

        uint Corner(Vector3 at, Vector3 colour) => Add(at, Vector3.Normalize(.6f * Vector3.Normalize(at - from) + Vector3.Normalize(at - (Round ?? from))), colour);
    }

    /// A rough ball of twenty faces (or eighty), lighter above than below. Worn: how softly light goes over its edges.
    public void Blob(Vector3 centre, Vector3 radii, Vector3 above, Vector3 below, float rough, int seed, bool fine = false, float worn = 0, Vector3? cap = null)
    {
        var dice = new Random(seed);
        var (corners, faces) = fine ? Ball.Fine : Ball.Plain;
        var p = new Vector3[corners.Length];
        for (int i = 0; i < p.Length; i++) p[i] = centre + corners[i] * radii * (1 + (dice.NextSingle() * 2 - 1) * rough);
        for (int i = 0; i < faces.Length; i += 3)
        {
            var (a, b, c) = (p[faces[i]], p[faces[i + 1]], p[faces[i + 2]]);
            var middle = (a + b + c) / 3 - centre;
            if (worn == 0) Face(middle, Tone(middle), a, b, c);
            else Worn(middle, a, b, c);
        }

        void Worn(Vector3 towards, Vector3 a, Vector3 b, Vector3 c)
        {
            var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            bool turn = Vector3.Dot(normal, towards) < 0;
            if (turn) (b, c, normal) = (c, b, -normal);
            Triangle(Corner(a), Corner(b), Corner(c));

            uint Corner(Vector3 at) => Add(at, Vector3.Normalize(normal + worn * Vector3.Normalize(at - centre)), Tone(at - centre));
        }

        Vector3 Tone(Vector3 at)
        {
            float up = at.Y / radii.Y;
            return Vector3.Lerp(Vector3.Lerp(below, above, Math.Clamp(up * .55f + .5f, 0, 1)), cap ?? above, Math.Clamp(up * 3 - 1.6f, 0, 1));
        }
    }

    /// A band between two rings of as many corners, which run from x towards z, with a colour for each. Light breaks at its edges, and goes around it the more
    /// softly the more it is worn: 0 leaves it flat sides.
    public void Band(ReadOnlySpan<Vector3> below, ReadOnlySpan<Vector3> above, ReadOnlySpan<Vector3> foot, ReadOnlySpan<Vector3> top, float worn)
    {
        int sides = below.Length;
        Span<Vector3> looks = stackalloc Vector3[sides];
        for (int i = 0; i < sides; i++)
        {
            int next = (i + 1) % sides;
            looks[i] = Vector3.Normalize(Vector3.TransformNormal(Vector3.Cross(above[i] + above[next] - below[i] - below[next], below[next] + above[next] - below[i] - above[i]), Pose));
        }
        for (int i = 0; i < sides; i++)
        {
            int next = (i + 1) % sides;
            Vector3 left = Vector3.Normalize(looks[i] + worn * looks[(i + sides - 1) % sides]), right = Vector3.Normalize(looks[i] + worn * looks[next]);
            uint a = Add(Vector3.Transform(below[i], Pose), left, foot[i]), b = Add(Vector3.Transform(above[i], Pose), left, top[i]);
            uint c = Add(Vector3.Transform(below[next], Pose), right, foot[next]), d = Add(Vector3.Transform(above[next], Pose), right, top[next]);
            Triangle(a, b, c);
            Triangle(c, b, d);
        }
    }

    /// Where the surface of a puff looks: leaves on a tall one aren't drawn out.
    public static Vector3 OnPuff(Vector3 way, Vector3 radii) => Vector3.Normalize(way with { Y = way.Y * MathF.Max(1, radii.Y / radii.X) });

    /// A soft ball, as crowns are from afar: its faces share their corners, which are lit as if they lay on it, and on what is around its middle.
    /// Open: how much of the sky a place sees. Faces that see nothing are left out.
    public void Puff(Vector3 centre, Vector3 radii, Vector3 above, Vector3 below, float rough, int seed, int faces = 20, Func<Vector3, float>? open = null)
    {
        var dice = new Random(seed);
        var (sin, cos) = MathF.SinCos(seed);
        var (corners, order) = Ball.Soft(faces);
        uint first = (uint)parts.Vertices.Count;
        Span<bool> seen = stackalloc bool[corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = corners[i];
            Vector3 way = new(corner.X * cos - corner.Z * sin, corner.Y, corner.X * sin + corner.Z * cos), at = centre + way * radii * (1 + (dice.NextSingle() * 2 - 1) * rough);
            float light = open?.Invoke(at) ?? 1;
            way = OnPuff(way, radii);
            seen[i] = light > 0;
            Add(at, Vector3.Normalize(Round is { } middle ? way * 1.5f + Vector3.Normalize(at - middle) : way), Vector3.Lerp(below, above, way.Y * .5f + .5f) * (.5f + .5f * light));
        }
        for (int i = 0; i < order.Length; i += 3)
            if (seen[order[i]] || seen[order[i + 1]] || seen[order[i + 2]]) Triangle(first + (uint)order[i], first + (uint)order[i + 1], first + (uint)order[i + 2]);
    }

    /// What stands around by itself from close by, as a part of the land.
    public void Plant(Mesh thing, Vector3 foot, float size, float heading, Vector3 tint)
    {
        var (sin, cos) = MathF.SinCos(heading * MathF.PI / 180);
        uint first = (uint)parts.Vertices.Count;
        foreach (var corner in thing.Vertices)
        {
            var at = foot + size * Turned(corner.Position);
            parts.Vertices.Add(new(at, Turned(corner.Normal), -((int)corner.AsProp + .3f) / 127, Dyed(corner.Colour * tint), LampLight?.Invoke(at) ?? 0));
        }
        for (int i = 0; i < thing.Indices.Length; i += 3) Triangle(first + thing.Indices[i], first + thing.Indices[i + 1], first + thing.Indices[i + 2]);

        // corners hold no brighter colour: its red would be cut off, and gold turn to straw
        static Vector3 Dyed(Vector3 colour) => colour / MathF.Max(1, MathF.Max(colour.X, MathF.Max(colour.Y, colour.Z)));
        Vector3 Turned(Vector3 at) => new(at.X * cos + at.Z * sin, at.Y, at.Z * cos - at.X * sin);
    }
}
