using System.Collections.Concurrent;
using System.Threading.Tasks;

namespace Roadmirth.Models;

/// What is only seen in a cab: lit through its windows, or evenly because it moves about in there.
public enum Room { Windows, Even }

/// Turns a recipe into a model that can be shown: levels of detail on one set of joints, with baked light.
public static class Casting
{
    static readonly ConcurrentDictionary<string, Lazy<Model>> built = new();

    /// Built when somebody first asks for it, on whatever thread asks; then the same for everybody.
    public static Model Once(string name, Action<Forge> recipe, Room? room = null)
        => Once(name, () => room is { } light ? CastRoom(name, recipe, light) : Cast(name, recipe));

    /// What is flat, and looks the same from near and far: one level of detail.
    public static Model Flat(string name, Action<Forge> recipe) => Once(name, () =>
    {
        var model = Cast(name, recipe);
        return new() { Name = name, Joints = model.Joints, Finishes = model.Finishes, Min = model.Min, Max = model.Max, Levels = [model.Levels[0] with { Until = model.Levels[^1].Until }] };
    });

    /// One part of a model by itself.
    public static Model Part(Model model, string joint) => Once($"{model.Name}: {joint}", () => model.Only(joint));

    internal static Model Once(string name, Func<Model> build) => built.GetOrAdd(name, _ => new(build)).Value;

    /// From which distance on the levels of a large truck are shown; wheels, which all share, count with it.
    internal static readonly float[] Reaches = [0, 23, 96];

    /// No more than two pixels of a small picture, for each metre of distance.
    const float Blurs = .0022f;

    /// Metres from which the posts of a lean model are as thick as a weak computer's pixels.
    const float lean = 130;

    /// Compact: without thin posts, so that from afar its corners may run together. Lean: on posts that would be there and gone from afar.
    public static Model Cast(string name, Action<Forge> recipe, bool isCompact = false, bool isLean = false)
    {
        var fine = new Forge(0);
        recipe(fine);
        var (min, max) = Bounds(fine.Nodes.FindAll(static node => !node.StartsHidden));
        float size = (max - min).Length();
        float[] until = [8 + 1.4f * size, 20 + 7 * size, 200 + 100 * size];
        float plain = isCompact ? 90 + 10 * size : isLean ? lean : until[2];
        Forge[] forges = [fine, new(1, until[0]), new(2, until[1]), .. isLean ? (ReadOnlySpan<Forge>)[new(2, lean)] : []];
        Parallel.For(0, forges.Length, Crew.Same, level =>
        {
            if (level > 0) recipe(forges[level]);
            SkyLight.Bake(forges[level]);
            Spray.Bake(forges[level]);
        });

        var (looks, joints) = (Looks(fine), Joints(fine));
        var far = Pieces(Distant.Merge(forges[2], looks, mirrors: isCompact), 2, joints);
        Piece[] afar = isCompact ? [.. Blurred(far, plain * Blurs)] : isLean ? Pieces(Distant.Merge(forges[3], looks), 2, joints) : [];
        return new()
        {
            Name = name, Joints = joints, Sockets = [.. fine.Sockets], Finishes = looks, Picture = fine.Picture, Min = min, Max = max, Foot = Foot(fine.Nodes, min.Y),
            Words = Words(fine),
            Levels =
            [
                new(until[0], Pieces(fine.Nodes, 0, joints)),
                new(until[1], Pieces(forges[1].Nodes, 1, joints)),
                new(plain, far),
                .. isCompact || isLean ? (ReadOnlySpan<Level>)[new(until[2], afar)] : [],
            ],
        };
    }

    /// Lamps stay as they are: at night they are all there is. Pieces of one part meet in the same places, or one would see past a windscreen.
    static IEnumerable<Piece> Blurred(Piece[] pieces, float pixel)
    {
        var places = new Dictionary<int, Dictionary<(int, int, int), Vector3>>();
        foreach (var piece in pieces)
        {
            if (piece.Slot >= Slot.Head) { yield return piece; continue; }
            var (vertices, indices) = piece.Mesh.Load();
            if (!places.TryGetValue(piece.Joint, out var meeting)) places[piece.Joint] = meeting = [];
            if (Blur.Of(vertices, indices, pixel, Welding.File, piece.Mesh.Spots, meeting) is { } mesh) yield return piece with { Mesh = mesh };
        }
    }

    /// A room that is only seen from inside: one level of detail, and the light that comes through its windows.
    static Model CastRoom(string name, Action<Forge> recipe, Room light)
    {
        var forge = new Forge(0);
        recipe(forge);
        if (light == Room.Windows) RoomLight.Bake(forge);
        else RoomLight.Even(forge, .62f);
        var (min, max) = Bounds(forge.Nodes);
        if (light == Room.Windows) Unseen.Drop(forge);
        var joints = Joints(forge);
        return new()
        {
            Name = name, Joints = joints, Sockets = [.. forge.Sockets], Finishes = Looks(forge), Min = min, Max = max,
            Levels = [new(60, Pieces(forge.Nodes, 0, joints))],
        };
    }

    static Lazy<(int, Plate)[]>? Words(Forge forge) => forge.Notices.Count == 0 ? null : Later([.. forge.Notices.Select(notice => (forge.Nodes.IndexOf(notice.Part), notice.Words))]);

    /// Painted when one first sees them. By itself, or it would keep all that the model was built from until then.
    static Lazy<(int, Plate)[]> Later((int Joint, Func<Plate> Words)[] notices) => new(() => [.. notices.Select(notice => (notice.Joint, notice.Words()))]);

    static Dictionary<Slot, Finish> Looks(Forge forge)
    {
        var looks = new Dictionary<Slot, Finish>(Palette.Usual);
        foreach (var (slot, finish) in forge.Finishes) looks[slot] = finish;
        return looks;
    }

    static Joint[] Joints(Forge forge) => [.. forge.Nodes.Select(node => new Joint(node.Name, node.Pivot, node.Axis, node.Least, node.Most, node.Slides,
        node.Parent == null ? -1 : forge.Nodes.FindIndex(other => other.Name == node.Parent), node.StartsHidden))];

    /// Whatever hangs higher, like a signal's arm, a crane's boom or a barrier's bar, leaves the ground its light.
    static (Vector2 Min, Vector2 Max) Foot(List<Node> nodes, float lowest)
    {
        const float sunk = -.15f, low = 1.5f, stands = .6f;
        if (lowest is < sunk or > low) return default;
        var (min, max) = Bounds(nodes.FindAll(node => Bounds([node]).Min.Y < stands), low);
        return (new(min.X, min.Z), new(max.X, max.Z));
    }

    static (Vector3 Min, Vector3 Max) Bounds(List<Node> nodes, float below = float.MaxValue)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var node in nodes)
        {
            foreach (var corner in node.Skins.Values.SelectMany(skin => skin))
                if (corner.At.Y + node.Pivot.Y < below) Include(corner.At + node.Pivot, corner.At + node.Pivot);
            if (node.Wheel != null) foreach (var (_, mesh) in WheelKinds.Get(node.Wheel, 0, node.Pivot.X < 0)) Include(mesh.Min + node.Pivot, mesh.Max + node.Pivot);
        }
        return (min, max);

        void Include(Vector3 low, Vector3 high) => (min, max) = (Vector3.Min(min, low), Vector3.Max(max, high));
    }

    static Piece[] Pieces(IEnumerable<Node> nodes, int level, Joint[] joints) => [.. nodes.SelectMany(node =>
    {
        int joint = Array.FindIndex(joints, j => j.Name == node.Name);
        return node.Wheel == null
            ? node.Skins.Select(skin => new Piece(joint, skin.Key, Welding.Weld(skin.Value)))
            : WheelKinds.Get(node.Wheel, level, node.Pivot.X < 0).Select(part => new Piece(joint, part.Slot, part.Mesh));
    })];
}
