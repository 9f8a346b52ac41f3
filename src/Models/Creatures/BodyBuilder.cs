namespace Roadmirth.Models.Creatures;

/// One cross-section of a body part. Width is half the width; Up and Down are measured from the centre. Fine ones are left
/// out from afar.
public readonly record struct Ring(float Y, float Z, float Width, float Up, float Down, float X = 0, float Square = 0, float Taper = 0, bool Fine = false);

/// What a face of the body looks like: a colour, and for people a slot that the wearer's clothes fill. Light below 0: what it is made of (`Weave`).
public readonly record struct Paint(uint Colour, int Slot = 0, float Light = 0);

/// Follows bone A, and by Weight bone B.
readonly record struct Skin(int A, int B, float Weight);

/// Three make a flat face.
readonly record struct Corner(Vector3 At, Vector3 Colour, float Light, int Slot, Skin Skin);

/// Builds flat-shaded bodies from lofts. Weights come from the chain of bones that a loft follows.
sealed partial class BodyBuilder(BodyRig rig, int level)
{
    readonly List<Corner> corners = [];
    Vector3 origin;
    float size = 1;

    public IReadOnlyList<Corner> Corners => corners;
    /// 0 near, 1 far, 2 a speck, 3 hardly that: the same recipe with fewer sides and rings. Finest: close by, with more.
    public int Level => level;
    public const int Levels = 4, Finest = -1;
    public bool Far => level > 0;
    /// What each slot is made of, as in `Paint.Light`.
    public Func<int, float> MadeOf { get; init; } = static _ => 0;
    /// Parts smaller than this are left out of a speck.
    public float Least { get; init; }
    public Func<Vector3, Vector3, float> Shade { get; init; } = (_, _) => 1;
    /// Parts that nobody sees from afar: set it before a nose, clear it after.
    public bool Small { get; set; }
    /// Spots with torn edges: each triangle is painted for itself. So it keeps them all a little farther away, or the coat would change.
    public bool Ragged { get; set; }
    /// Wool and feathers: every corner moves by up to this share of the ring's size.
    public float Rough { get; set; }

    /// What follows is measured from this point, in this size: a head is drawn once and then made as big as it is dear.
    public void From(Vector3 from, float by = 1) => (origin, size) = (from, by);

    /// Sweeps rings along their centres. Up tells which way Ring.Up points; bones are listed from the first ring on.
    /// Soft is how far, in metres, a bend reaches to both sides of a joint.
    public void Loft(string bones, Vector3 up, int sides, float soft, Func<Vector3, Vector3, Paint> paint, params Ring[] rings) =>
        Sweep(false, bones, up, sides, soft, paint, rings);

    /// A loft without lids: its ends are hidden in other parts, like a leg's in body and paw.
    public void Limb(string bones, Vector3 up, int sides, float soft, Func<Vector3, Vector3, Paint> paint, params Ring[] rings) =>
        Sweep(true, bones, up, sides, soft, paint, rings);

    void Sweep(bool isOpen, string bones, Vector3 up, int sides, float soft, Func<Vector3, Vector3, Paint> paint, Ring[] rings)
    {
        if (Far && (!Ragged || level > 1))
        {
            if (Small || level >= 2 && !isOpen && rings.Max(ring => ring.Width + ring.Up) * size < Least) return;
            sides = sides < 9 || level == 3 ? 3 : level == 2 ? 4 : sides / 2;
            rings = Thin([.. rings.Where(ring => !ring.Fine)], isOpen);
        }
        else if (level == Finest) (sides, rings) = (sides * 3 / 4 * 2, Rounder(rings));
        var (start, scale) = (origin, size);
        rings = [.. rings.Select(r => r with
        {
            X = start.X + r.X * scale, Y = start.Y + r.Y * scale, Z = start.Z + r.Z * scale, Width = r.Width * scale, Up = r.Up * scale, Down = r.Down * scale,
        })];
        Func<Vector3, Vector3, Paint> placed = (at, normal) => paint((at - start) / scale, normal);
        int[] chain = [.. bones.Split(' ').Select(bone => rig[bone])];
        int n = rings.Length;
        Vector3[] centres = [.. rings.Select(ring => new Vector3(ring.X, ring.Y, ring.Z))];
        var points = new Vector3[n][];
        var skins = new Skin[n];
        for (int i = 0; i < n; i++)
        {
            var way = Vector3.Normalize(centres[Math.Min(i + 1, n - 1)] - centres[Math.Max(i - 1, 0)]);
            var top = Vector3.Normalize(up - way * Vector3.Dot(up, way));
            var right = Vector3.Cross(top, way);
            if (right.X < 0) right = -right;
            points[i] = new Vector3[sides];
            for (int k = 0; k < sides; k++)
            {
                int mirror = Math.Min(k, sides - 1 - k); // the same lumps on both sides
                float lump = 1 + Rough * MathF.Sin(i * 12.9898f + mirror * 78.233f + i * mirror * 3.7f);
                points[i][k] = centres[i] + Outline(rings[i], (k + .5f) / sides, right, top) * lump;
            }
            skins[i] = Weigh(chain, centres[i], soft);
        }
        for (int i = 0; i + 1 < n; i++)
            for (int k = 0; k < sides; k++)
            {
                int next = (k + 1) % sides;
                Quad(points[i][k], points[i][next], points[i + 1][next], points[i + 1][k], skins[i], skins[i + 1], (centres[i] + centres[i + 1]) / 2, placed);
            }
        if (isOpen) return;
        Cap(points[0], centres[1], skins[0], placed);
        Cap(points[n - 1], centres[n - 2], skins[n - 1], placed);
    }

    /// An ellipse that can be squared off and made wider at the top (taper above 0) or at the bottom. T runs from the top around.
    static Vector3 Outline(in Ring ring, float t, Vector3 right, Vector3 top)
    {
        var (sin, cos) = MathF.SinCos(t * MathF.Tau);
        float power = 1 - .55f * ring.Square, x = MathF.Sign(sin) * MathF.Pow(MathF.Abs(sin), power), y = MathF.Sign(cos) * MathF.Pow(MathF.Abs(cos), power);
        return right * (x * ring.Width * (1 + ring.Taper * y)) + top * (y * (y > 0 ? ring.Up : ring.Down));
    }

    Skin Weigh(int[] chain, Vector3 at, float soft)
    {
        var skin = new Skin(chain[0], chain[0], 0);
        for (int i = 1; i < chain.Length; i++)
        {
            var joint = rig.Bones[chain[i]].Rest;
            var before = joint - rig.Bones[chain[i - 1]].Rest;
            var after = i + 1 < chain.Length ? rig.Bones[chain[i + 1]].Rest - joint : before;
            var way = Vector3.Normalize(Vector3.Normalize(before) + Vector3.Normalize(after) * .999f);
            float t = Math.Clamp(Vector3.Dot(at - joint, way) / (2 * soft) + .5f, 0, 1);
            if (t <= 0) break;
            skin = t >= 1 ? new(chain[i], chain[i], 0) : new(chain[i - 1], chain[i], Ease.Smooth(t));
        }
        return skin;
    }

    void Cap(Vector3[] ring, Vector3 inside, Skin skin, Func<Vector3, Vector3, Paint> paint)
    {
        for (int k = 1; k + 1 < ring.Length; k++) Face(ring[0], ring[k], ring[k + 1], skin, skin, skin, inside, paint);
    }

    /// Splits along the diagonal that bulges outward; hollow folds would make a body look starved.
    void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Skin ab, Skin cd, Vector3 inside, Func<Vector3, Vector3, Paint> paint)
    {
        var normal = Outward(Vector3.Cross(b - a, c - a), (a + b + c) / 3 - inside);
        if (!Ragged)
        {
            var middle = (a + b + c + d) / 4;
            var colour = paint(middle, Vector3.Normalize(Outward(Vector3.Cross(c - a, d - b), middle - inside))); // one for both halves keeps the coat's borders clean
            paint = (_, _) => colour;
        }
        if (Vector3.Dot(normal, d - a) <= 0)
        {
            Face(a, b, c, ab, ab, cd, inside, paint);
            Face(a, c, d, ab, cd, cd, inside, paint);
        }
        else
        {
            Face(a, b, d, ab, ab, cd, inside, paint);
            Face(b, c, d, ab, cd, cd, inside, paint);
        }
    }

    static Vector3 Outward(Vector3 normal, Vector3 way) => Vector3.Dot(normal, way) < 0 ? -normal : normal;

    /// A single face of a stiff part.
    public void Face(Vector3 a, Vector3 b, Vector3 c, string bone, Vector3 inside, Paint paint) =>
        Place(origin + a * size, origin + b * size, origin + c * size, bone, origin + inside * size, paint);

    void Place(Vector3 a, Vector3 b, Vector3 c, string bone, Vector3 inside, Paint paint)
    {
        var skin = new Skin(rig[bone], rig[bone], 0);
        Face(a, b, c, skin, skin, skin, inside, (_, _) => paint);
    }

    void Face(Vector3 a, Vector3 b, Vector3 c, Skin skinA, Skin skinB, Skin skinC, Vector3 inside, Func<Vector3, Vector3, Paint> paint)
    {
        var normal = Vector3.Cross(b - a, c - a);
        float length = normal.Length();
        if (length < 1e-9f) return;
        normal /= length;
        var middle = (a + b + c) / 3;
        if (Vector3.Dot(normal, middle - inside) < 0) (normal, b, c, skinB, skinC) = (-normal, c, b, skinC, skinB);
        var look = paint(middle, normal);
        if (look.Light == 0) look = look with { Light = MadeOf(look.Slot) };
        Add(a, skinA);
        Add(b, skinB);
        Add(c, skinC);

        void Add(Vector3 at, Skin skin) =>
            corners.Add(new(at, new Vector3(look.Colour >> 16 & 255, look.Colour >> 8 & 255, look.Colour & 255) / 255 * (look.Light > 0 ? 1 : Shade(at, normal)), look.Light, look.Slot, skin));
    }

    /// A skirt swings with the legs: what was built since then follows the thigh on its side, more so towards the hem, and least
    /// behind, where one sits on it.
    public void Drape(int first, float top, float hem)
    {
        const float ahead = .8f, behind = .35f, between = .03f; // shares; metres around the middle that follow less
        for (int i = first; i < corners.Count; i++)
        {
            var at = corners[i].At;
            float low = Math.Clamp((top - at.Y) / (top - hem), 0, 1), share = low * (at.Z > 0 ? ahead : behind) * Math.Min(1, MathF.Abs(at.X) / between);
            if (share > 0) corners[i] = corners[i] with { Skin = new(corners[i].Skin.A, rig[at.X > 0 ? "FR1" : "FL1"], share) };
        }
    }

    /// Runs a recipe for the right side and, mirrored, for the left.
    public void Both(Action<string, float> recipe)
    {
        recipe("R", 1);
        recipe("L", -1);
    }
}
