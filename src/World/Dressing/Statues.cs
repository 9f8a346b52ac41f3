using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Roadmirth.World;

/// Models that never move, poured into one mesh each, so that a parked car costs no more than a bush.
public static class Statues
{
    /// Metres from which a driver can read a sign, and from which a weak computer has enough pixels for its rims. Up to where one sees single logs of a pile.
    const float readable = 60, plain = 36, piled = 90;
    /// Instead of a share of a tint, of which signs have none: that they throw the light of head lamps back. Shaders: plant.glsl.
    const float shinesBack = 55 / 255f;
    /// Nobody sits behind it: it is darker than any paint, also by moonlight.
    static readonly Vector3 glass = Hex(0x22303A);
    static readonly ConcurrentDictionary<(string, uint, uint), Lazy<Prop>> cast = new();
    static readonly ConcurrentDictionary<Prop, Lazy<Fragment[]>> broken = new();
    /// Of all that the regions have, few are near.
    static readonly MeshFile? shelf = MeshFile.Open();

    /// A vehicle, a machine or roadside furniture by its name. Its paint may have colours of its own.
    public static Prop Get(string name, uint paint = 0, uint second = 0) =>
        cast.GetOrAdd((name, paint, second), _ => new(() => Pour(Works.Knows(name) ? Works.Get(name) : Fleet.Get(name), paint, second, name.EndsWith("log pile") ? piled : 0))).Value;

    /// Recipe: the sign, whole or in pieces.
    public static Prop Sign(string key, Action<Forge, bool> recipe)
    {
        var sign = cast.GetOrAdd((key, 0, 0), _ => new(() => Spell(Works.Sign(key, f => recipe(f, false))))).Value;
        broken.GetOrAdd(sign, _ => new(() => Break(key, recipe)));
        return sign;
    }

    static Prop Spell(Model model)
    {
        var sign = Pour(model, 0, 0, readable, shinesBack);
        bool isWritten = Array.Exists(model.Levels[1].Pieces, static piece => piece.Slot == Signs.Ink);
        var bare = isWritten ? Bare(model, shinesBack) : sign.Levels[..2];
        return Written(sign, isWritten ? model : null, [.. sign.Levels[..2], .. bare, .. sign.Levels[2..]], [.. sign.Until[..2], plain, .. sign.Until[1..]]);
    }

    /// A tall board, read from farther away than signs.
    public static Prop Board(string name) => cast.GetOrAdd(("written " + name, 0, 0), _ => new(() =>
    {
        const float read = 500, seen = 1200;
        var model = Works.Get(name);
        var (board, bare) = (Pour(model, 0, 0), Bare(model));
        return Written(board, model, [.. board.Levels[..2], .. bare, bare[1]], [readable, seen, plain, read, seen]);
    })).Value;

    /// On weak computers letters would flicker where a pixel is wider than their strokes: there words are pictures, and the levels after the first two go without them.
    static Prop Written(Prop board, Model? words, Mesh[] levels, float[] until) => board with
    {
        Levels = levels, Until = until, LushLevels = 2, ShadowLevel = 3, CastsUntil = 3, Slowly = 3, Words = words == null ? null : new(() => Writing.On(words)),
    };

    static Mesh[] Bare(Model model, float share = 0) => [.. model.Levels[1..3].Select(level => Pour(model, level, 0, 0, share: share, isBare: true))];

    /// Several things that lie together until a truck scatters them.
    public static Prop Heap(Prop whole, IEnumerable<Prop> parts)
    {
        broken[whole] = new(() => [.. parts.Select(part => new Fragment(part, Vector3.Zero))]);
        return whole;
    }

    public static bool Bursts(Prop prop) => broken.ContainsKey(prop);

    /// What is left when a truck has hit it. Most things fall in one piece.
    public static Fragment[] Fragments(Prop prop) => broken.TryGetValue(prop, out var pieces) ? pieces.Value : [new(prop, Vector3.Zero)];

    static Fragment[] Break(string key, Action<Forge, bool> recipe)
    {
        const float seen = 90;
        var model = Casting.Once("broken sign: " + key, f => recipe(f, true), Room.Even);
        return [.. Enumerable.Range(1, model.Joints.Length - 1).Select(joint =>
            new Fragment(new(model.Name, [Pour(model, model.Levels[0], 0, 0, joint)], [seen], Shadow: true, Thin: true), model.Joints[joint].Pivot))];
    }

    static Prop Pour(Model model, uint paint, uint second, float near = 0, float share = 0)
    {
        float size = (model.Max - model.Min).Length();
        float[] until = [Math.Max(near, 10 + 2 * size), .. model.Levels[2..^1].Select(static level => level.Until), 90 + 45 * size];
        return new(model.Name, [.. model.Levels[1..].Select(level => Pour(model, level, paint, second, share: share))], until, Shadow: true, Thin: size < 4) { CastsUntil = 1, TakesShadow = true };
    }

    /// Only: one joint alone, around its own middle. Bare: a sign without its words.
    static Mesh Pour(Model model, Level level, uint paint, uint second, int only = -1, float share = 0, bool isBare = false)
    {
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        foreach (var piece in level.Pieces)
        {
            var joint = model.Joints[piece.Joint];
            if (joint.StartsHidden || only >= 0 && piece.Joint != only || isBare && piece.Slot == Signs.Ink) continue;
            var pose = only >= 0 ? Matrix4x4.Identity : joint.Pose(0);
            var colour = piece.Slot switch
            {
                Engine.Slot.Paint when paint != 0 => Hex(paint),
                Engine.Slot.Paint2 when second != 0 => Hex(second),
                Engine.Slot.Glass => glass,
                _ => model.Finishes.TryGetValue(piece.Slot, out var finish) ? finish.Colour : Vector3.One,
            };
            uint first = (uint)vertices.Count;
            var (corners, triangles) = piece.Mesh.Load();
            foreach (var corner in corners)
                vertices.Add(new(Vector3.Transform(corner.Position, pose), Vector3.TransformNormal(corner.Normal, pose), 0,
                    corner.Colour * Vector3.Lerp(Vector3.One, colour, corner.Share) * MathF.Sqrt(.35f + .65f * Math.Abs(corner.Light)), share));
            foreach (uint index in triangles) indices.Add(first + index);
        }
        return new(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(indices), shelf, isWhole: true);
    }
}
