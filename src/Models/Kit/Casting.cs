using System.Threading.Tasks;

namespace Roadmirth.Models;

/// Turns a recipe into a model that can be shown: three levels of detail on one set of joints, with baked light.
public static class Casting
{
    const int Levels = 3;

    public static Model Cast(string name, Action<Forge> recipe)
    {
        var forges = new Forge[Levels];
        Parallel.For(0, Levels, level =>
        {
            recipe(forges[level] = new(level));
            SkyLight.Bake(forges[level]);
        });
        var fine = forges[0];
        var looks = new Dictionary<Slot, Finish>(Palette.Usual);
        foreach (var (slot, finish) in fine.Finishes) looks[slot] = finish;
        var joints = fine.Nodes.Select(node => new Joint(node.Name, node.Pivot, node.Axis, node.Least, node.Most, node.Slides,
            node.Parent == null ? -1 : fine.Nodes.FindIndex(other => other.Name == node.Parent))).ToArray();

        var near = Pieces(fine.Nodes, 0, joints);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var piece in near)
            (min, max) = (Vector3.Min(min, piece.Mesh.Min + joints[piece.Joint].Pivot), Vector3.Max(max, piece.Mesh.Max + joints[piece.Joint].Pivot));
        float size = (max - min).Length();
        return new()
        {
            Name = name, Joints = joints, Sockets = [.. fine.Sockets], Finishes = looks, Min = min, Max = max,
            Levels =
            [
                new(8 + 1.4f * size, near),
                new(20 + 7 * size, Pieces(forges[1].Nodes, 1, joints)),
                new(200 + 100 * size, Pieces(Distant.Merge(forges[2], looks), 2, joints)),
            ],
        };
    }

    static Piece[] Pieces(IEnumerable<Node> nodes, int level, Joint[] joints) => [.. nodes.SelectMany(node =>
    {
        int joint = Array.FindIndex(joints, j => j.Name == node.Name);
        return node.Wheel == null
            ? node.Skins.Select(skin => new Piece(joint, skin.Key, Welding.Weld(skin.Value)))
            : WheelKinds.Get(node.Wheel, level, node.Pivot.X < 0).Select(part => new Piece(joint, part.Slot, part.Mesh));
    })];
}
