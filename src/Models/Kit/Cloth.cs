using Roadmirth.Models.Creatures;
using SoftCorner = Roadmirth.Models.Creatures.Corner;

namespace Roadmirth.Models;

/// Cloth that is held along one upright edge and waves: a flag, the end of a tarp, a tassel. It consists of a few columns that
/// the drawing bends softly into each other, so a picture of it costs next to nothing. Its held edge is on the object's y axis,
/// its free end points backwards.
public sealed class Cloth(ClothCut cut) : Component
{
    internal const int Columns = 6;
    readonly BodyView view = new(cut.Levels, ClothCut.Reaches, Columns + 2) { IsCarried = true };

    public ClothCut Cut => cut;
    /// Some camera saw it in the last picture: else nobody misses its motion.
    public bool IsSeen => view.Shown >= 0;

    protected override void OnCreated()
    {
        Thing.Add(view);
        Pose(0, 0);
    }

    /// Wind from 0 (it hangs down) to 1 (it stands straight out); phase in radians; scale makes the waves higher or lower.
    public void Pose(float wind, float phase, float scale = 1)
    {
        float step = cut.Wide / Columns, fall = (1 - MathF.Pow(Math.Clamp(wind, 0, 1), .6f)) * 1.18f;
        var at = Vector3.Zero;
        Span<Vector3> points = stackalloc Vector3[Columns + 1];
        for (int i = 0; i <= Columns; i++)
        {
            float along = i / (float)Columns, droop = fall * (.55f + .45f * along);
            // in folds, close to its staff, where there is no wind
            float wave = MathF.Sin(phase - along * 5.2f) * along * wind + MathF.Sin(i * 2.1f) * .42f * fall * MathF.Min(1, along * 3);
            points[i] = at + new Vector3(wave * cut.Wide * .13f * scale, 0, 0);
            at += new Vector3(0, -MathF.Sin(droop) * step * .92f, -MathF.Cos(droop) * step);
        }
        for (int i = 0; i <= Columns; i++)
        {
            var way = points[Math.Min(i + 1, Columns)] - points[Math.Max(i - 1, 0)];
            view.Bones[i] = Matrix4x4.CreateTranslation(0, 0, i * step) * Matrix4x4.CreateRotationY(MathF.Atan2(-way.X, MathF.Max(.02f, -way.Z))) * Matrix4x4.CreateTranslation(points[i]);
        }
    }
}

/// A piece of cloth with its pattern, cut once for all who carry it.
public sealed class ClothCut
{
    internal static readonly float[] Reaches = [36, 170];
    const float thick = .0012f;
    static readonly Vector3 metal = Palette.Rgb(0xC9CDD2);

    public float Wide { get; }
    public float High { get; }
    internal SoftMesh[] Levels { get; }

    /// Shapes lie on the ground colour or within each other, 0 to 1 from the held edge and from below; their outlines never cross.
    /// A staff stands at the held edge, if it has a length. Reads: the pattern is turned round on the back.
    public ClothCut(float wide, float high, uint ground, IReadOnlyList<(uint Colour, Vector2[] Outline)>? shapes = null, bool reads = false, float staff = 0)
    {
        (Wide, High) = (wide, high);
        Levels = [Sew(ground, shapes ?? [], reads, staff, 7), Sew(ground, [], reads, staff, 3)];
    }

    SoftMesh Sew(uint ground, IReadOnlyList<(uint Colour, Vector2[] Outline)> shapes, bool reads, float staff, int sides)
    {
        var corners = new List<SoftCorner>();
        List<(uint Colour, Vector2[] Outline)> all = [(ground, Flat.Rect(0, 0, 1, 1)), .. shapes];
        float[] cuts = [.. Enumerable.Range(1, Cloth.Columns - 1).Select(i => i / (float)Cloth.Columns)];
        for (int i = 0; i < all.Count; i++)
        {
            var (colour, outline) = all[i];
            foreach (var (a, b, c) in Flat.Fill([outline, .. Within(i).Select(k => all[k].Outline)], cuts, []))
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Add(a, b, c, side, Palette.Rgb(colour));
        }
        if (staff > 0) Stand(corners, staff, sides);
        return SoftBody.Cast(corners);

        // those that lie directly on this one
        IEnumerable<int> Within(int i) => Enumerable.Range(i + 1, all.Count - i - 1).Where(k => Holds(i, k) && !Enumerable.Range(i + 1, k - i - 1).Any(between => Holds(i, between) && Holds(between, k)));
        bool Holds(int outer, int inner) => outer == 0 || Flat.Holds(all[outer].Outline, all[inner].Outline.Aggregate((p, q) => p + q) / all[inner].Outline.Length);

        void Add(Vector2 a, Vector2 b, Vector2 c, int side, Vector3 colour)
        {
            bool isTurned = reads && side < 0;
            var (p, q, r) = (Corner(a), Corner(b), Corner(c));
            bool faces = Vector3.Cross(q.At - p.At, r.At - p.At).X * side > 0;
            corners.AddRange(faces ? [p, q, r] : [p, r, q]);

            SoftCorner Corner(Vector2 at)
            {
                float x = isTurned ? 1 - at.X : at.X, column = x * Cloth.Columns;
                int first = Math.Min((int)column, Cloth.Columns - 1);
                return new(new(side * thick, (at.Y - 1) * High, -x * Wide), colour, 0, 0, new(first, first + 1, column - first));
            }
        }
    }

    /// Its bone is the last one, which never moves.
    void Stand(List<SoftCorner> corners, float staff, int sides)
    {
        const float radius = .008f, knob = .019f;
        float top = .03f, foot = top - staff;
        Tube(radius, foot, radius, top);
        Tube(knob, top - .004f, knob * .9f, top + .022f);
        Tube(knob * .9f, top + .022f, .001f, top + .036f);

        void Tube(float low, float from, float high, float to)
        {
            for (int i = 0; i < sides; i++)
            {
                var (a, b, c, d) = (Rim(i, low, from), Rim(i + 1, low, from), Rim(i + 1, high, to), Rim(i, high, to));
                corners.AddRange([a, d, c, a, c, b]);
            }
        }

        SoftCorner Rim(int i, float r, float y)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            return new(new(cos * r, y, sin * r), metal, 0, 0, new(Cloth.Columns + 1, 0, 0));
        }
    }
}
