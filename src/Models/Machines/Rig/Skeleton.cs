namespace Roadmirth.Models;

/// One stiff part of a machine: where it hangs, and how it is turned now.
public sealed class Bone(Joint joint, int index, Bone? parent)
{
    public string Name => joint.Name;
    public Bone? Parent => parent;
    /// The hinge on the machine at rest.
    public Vector3 RestAt => joint.Pivot;
    /// The hinge, seen from the parent.
    public Vector3 At { get; set; } = joint.Pivot - (parent?.RestAt ?? Vector3.Zero);
    /// Against the parent.
    public Quaternion Turn { get; set; } = Quaternion.Identity;
    public bool IsHidden { get; set; } = joint.StartsHidden;
    /// A load that becomes less shrinks towards its hinge.
    public float Size { get; set; } = 1;

    public Quaternion WorldTurn => parent == null ? Turn : Quaternion.Normalize(parent.WorldTurn * Turn);
    public Vector3 World => parent == null ? At : parent.World + Vector3.Transform(At, parent.WorldTurn);

    public Vector3 Out(Vector3 local) => Vector3.Transform(local, WorldTurn);
    public Vector3 In(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(WorldTurn));

    /// Turns the part about a line through its hinge, seen from the machine.
    public void About(Vector3 axis, float degrees)
    {
        var world = Quaternion.CreateFromAxisAngle(axis, degrees * Deg) * WorldTurn;
        Turn = Quaternion.Normalize(parent == null ? world : Quaternion.Conjugate(parent.WorldTurn) * world);
    }

    internal void Show(ModelView view) => view.Poses[index] = IsHidden ? default : Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(WorldTurn) * Matrix4x4.CreateTranslation(World);
}

/// A machine that can be posed: its parts by name, each hanging on another.
public sealed class Skeleton
{
    readonly Bone[] bones;

    public Skeleton(Model model)
    {
        bones = new Bone[model.Joints.Length];
        for (int i = 0; i < bones.Length; i++) Hang(i);
        Bone Hang(int i) => bones[i] ??= new(model.Joints[i], i, model.Joints[i].Parent is >= 0 and var parent ? Hang(parent) : null);
    }

    public IReadOnlyList<Bone> Bones => bones;
    public Bone this[string name] => Find(name) ?? throw new ArgumentException($"The machine has no part '{name}'.");

    public Bone? Find(string name)
    {
        foreach (var bone in bones) if (bone.Name == name) return bone;
        return null;
    }

    public bool Has(params ReadOnlySpan<string> names)
    {
        foreach (var name in names) if (Find(name) == null) return false;
        return true;
    }

    /// Brings the picture into this pose.
    public void Show(ModelView view)
    {
        foreach (var bone in bones) bone.Show(view);
    }
}
