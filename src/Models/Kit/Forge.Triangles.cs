namespace Roadmirth.Models;

/// How shapes become corners of the model: each is collected, judged by its size, smoothed and put in place.
public sealed partial class Forge
{
    readonly List<Vector3> corners = [], normals = [];
    float seen; // size of the shape at hand, as an eye judges it

    public void Tri(Vector3 a, Vector3 b, Vector3 c, Vector3 outward)
    {
        var n = Vector3.Cross(b - a, c - a);
        if (n.LengthSquared() < 1e-13f) return;
        if (Vector3.Dot(n, outward) < 0) (b, c) = (c, b);
        corners.Add(a);
        corners.Add(b);
        corners.Add(c);
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 outward)
    {
        Tri(a, b, c, outward);
        Tri(a, c, d, outward);
    }

    /// Ends one shape: decides whether this level needs it, rounds its normals, puts it in place.
    public void Done()
    {
        if (corners.Count > 0 && !TooSmall())
        {
            if (normals.Count != corners.Count) Soften();
            Put(Inside);
            if (Thin) Put(!Inside);
        }
        corners.Clear();
        normals.Clear();
    }

    bool TooSmall()
    {
        var (low, high) = (corners[0], corners[0]);
        foreach (var c in corners) (low, high) = (Vector3.Min(low, c), Vector3.Max(high, c));
        var s = high - low;
        float thin = MathF.Min(s.X, MathF.Min(s.Y, s.Z)), most = MathF.Max(s.X, MathF.Max(s.Y, s.Z));
        seen = MathF.Sqrt(most * (s.X + s.Y + s.Z - thin - most));
        return !Keep && seen < (Slot >= Slot.Head ? leastLamp : least);
    }

    void Put(bool inside)
    {
        Put(Body, Slot, Place, inside);
        if (pair) Put(Body.Twin ?? Body, Slot == Slot.Right ? Slot.Left : Slot, Place * Matrix4x4.CreateScale(-1, 1, 1), inside);
    }

    void Put(Node node, Slot slot, Matrix4x4 place, bool inside)
    {
        bool turned = place.GetDeterminant() < 0 != inside;
        var skin = node.Skin(slot);
        bool paints = isWrapped && slot is (Slot.Paint or Slot.Paint2 or Slot.Steel);
        Vector3? front = null;
        bool shades = seen > .45f && slot != Slot.Glass && !node.Loose;
        for (int i = 0; i < corners.Count; i += 3)
        for (int k = 0; k < 3; k++)
        {
            int j = i + (turned ? 2 - k : k);
            var at = Vector3.Transform(corners[j], place);
            if (k == 0 && paints) front = Vector3.TransformNormal(Vector3.Cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]), place);
            if (shades) node.Large.Add(at);
            var normal = Vector3.Normalize(Vector3.TransformNormal(normals[j], place)) * (inside ? -1 : 1);
            skin.Add(new(at - node.Pivot, normal, tone, share) { Spot = front is { } way ? Wrap!.On(at, way) : default });
        }
    }

    /// Common normals where faces meet at a shallow angle; large faces keep theirs, so flats stay flat and bevels look round.
    void Soften()
    {
        normals.Clear();
        float limit = MathF.Cos(Smooth * Deg);
        int n = corners.Count / 3;
        var face = new Vector3[n];
        var unit = new Vector3[n];
        // corners at one place form a chain: the last of them by place, and the one before each
        var last = new Dictionary<(int, int, int), int>(corners.Count);
        var before = new int[corners.Count];
        var chain = new (int, int, int)[corners.Count];
        for (int f = 0; f < n; f++)
        {
            face[f] = Vector3.Cross(corners[f * 3 + 1] - corners[f * 3], corners[f * 3 + 2] - corners[f * 3]);
            unit[f] = Vector3.Normalize(face[f]);
            for (int i = f * 3; i < f * 3 + 3; i++)
            {
                var p = corners[i] * 4000;
                chain[i] = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
                before[i] = last.GetValueOrDefault(chain[i], -1);
                last[chain[i]] = i;
            }
        }
        for (int i = 0; i < corners.Count; i++)
        {
            var sum = Vector3.Zero;
            for (int k = last[chain[i]]; k >= 0; k = before[k]) if (Vector3.Dot(unit[k / 3], unit[i / 3]) > limit) sum += face[k / 3];
            normals.Add(Vector3.Normalize(sum));
        }
    }
}
