namespace Roadmirth.Game.Cab;

/// A part of a vehicle that is turned, moved or stretched on its hinge, in every view that shows it: from outside, and from the
/// seat. It starts as the model has it.
public sealed class Hinged
{
    readonly Group<ModelView> views = new();
    public string Name { get; }

    public Hinged(string name, params ReadOnlySpan<ModelView> shown)
    {
        Name = name;
        foreach (var view in shown) views.Add(view);
    }

    /// A view may take another model at any time.
    public bool Exists
    {
        get
        {
            foreach (var view in views) if (view.Model.Joint(Name) >= 0) return true;
            return false;
        }
    }

    public bool IsSeen
    {
        get
        {
            foreach (var view in views) if (view.IsSeen) return true;
            return false;
        }
    }

    public void Pose(Quaternion turn, Vector3 moved = default) => Pose(Matrix4x4.CreateFromQuaternion(turn), moved);

    public void Pose(Matrix4x4 shape, Vector3 moved = default)
    {
        foreach (var view in views)
        {
            int joint = view.Model.Joint(Name);
            if (joint >= 0 && view.IsShown(joint)) view.Poses[joint] = shape * Matrix4x4.CreateTranslation(view.Model.Joints[joint].Pivot + moved);
        }
    }

    public void Rest() => Pose(Matrix4x4.Identity);
}
