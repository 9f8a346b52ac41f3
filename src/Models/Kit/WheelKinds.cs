using System.Collections.Concurrent;

namespace Roadmirth.Models;

/// The wheels that exist. Their meshes are built once and shared by all vehicles, so that they are drawn in one batch.
public static class WheelKinds
{
    static readonly Dictionary<string, Action<Forge>> all = new()
    {
        ["steer"] = f => f.Wheel(.52f, .31f, .300f, RimStyle.Steer),
        ["drive"] = f => f.Wheel(.52f, .27f, .300f, RimStyle.Drive, true),
        ["white wall"] = f => f.Wheel(.52f, .29f, .300f, RimStyle.Steer, whiteWall: true),
        ["heavy steer"] = f => f.Wheel(.56f, .38f, .300f, RimStyle.Steer),
        ["heavy"] = f => f.Wheel(.56f, .29f, .300f, RimStyle.Drive, true),
        ["trailer"] = f => f.Wheel(.50f, .27f, .290f, RimStyle.Drive, true),
        ["field rear"] = f => f.Wheel(.80f, .46f, .45f, RimStyle.Plain),
        ["field front"] = f => f.Wheel(.52f, .32f, .30f, RimStyle.Plain),
        ["small"] = f => f.Wheel(.40f, .24f, .235f, RimStyle.Drive, true),
        ["van"] = f => f.Wheel(.36f, .22f, .215f, RimStyle.Plain),
        ["car"] = f => f.Wheel(.325f, .21f, .215f, RimStyle.Car),
        ["mini"] = f => f.Wheel(.29f, .18f, .185f, RimStyle.Car),
        ["pickup"] = f => f.Wheel(.39f, .26f, .235f, RimStyle.Car),
        ["pickup spare"] = f => f.At(Matrix4x4.CreateRotationY(MathF.PI / 2), () => f.Wheel(.37f, .24f, .235f, RimStyle.Car)),
        ["loader"] = f => f.LugWheel(.896f, .69f, .45f, 16, .055f, .16f),
        ["roller"] = f => f.LugWheel(.75f, .52f, .37f, 16, .035f, .10f),
        ["plough rear"] = f => f.LugWheel(.95f, .58f, .52f, 20, .05f, .20f),
        ["plough front"] = f => f.LugWheel(.68f, .46f, .36f, 18, .04f, .12f),
    };

    static readonly ConcurrentDictionary<(string, int), Lazy<(Slot Slot, Mesh Mesh)[][]>> meshes = new();
    static readonly ConcurrentDictionary<string, Lazy<SortedDictionary<Slot, List<Corner>>[]>> far = new();

    public static (Slot Slot, Mesh Mesh)[] Get(string kind, int level, bool left) => meshes.GetOrAdd((kind, level), _ => new(() =>
        [.. Sides(kind, level).Select(side => side.Select(skin => (skin.Key, Welding.Weld(skin.Value))).ToArray())])).Value[left ? 1 : 0];

    /// Corners for a vehicle that becomes one mesh.
    internal static SortedDictionary<Slot, List<Corner>> Far(string kind, bool left) => far.GetOrAdd(kind, _ => new(() => Sides(kind, 2))).Value[left ? 1 : 0];

    /// A wheel with its outside to the right, and to the left.
    static SortedDictionary<Slot, List<Corner>>[] Sides(string kind, int level)
    {
        var forge = new Forge(level, Casting.Reaches[level]);
        all[kind](forge);
        SkyLight.Bake(forge);
        var (right, turn) = (forge.Nodes[0].Skins, new Vector3(-1, 1, -1));
        return [right, new(right.ToDictionary(skin => skin.Key, skin => skin.Value.ConvertAll(c => c with { At = c.At * turn, Normal = c.Normal * turn })))];
    }
}
