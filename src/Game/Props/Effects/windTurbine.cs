using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Turns about the world's x axis: its object, or one part of the model on it. What hangs on that part stays upright.
public sealed class windTurbine : Component
{
    /// Degrees a second.
    public float rotationSpeed { get; init; }
    public string part { get; init; } = "";
    ModelView? view { get => field.IfAlive; set; }
    Skeleton? bones;
    float turned;

    protected override void OnCreated()
    {
        view = part == "" ? null : Thing.Get<ModelView>();
        if (view != null) bones = new(view.Model);
    }

    protected override void OnUpdate()
    {
        float by = rotationSpeed * Clock.Delta;
        if (bones?.Find(part) is not { } hub) { Thing.WorldRotation = Quaternion.Concatenate(Thing.WorldRotation, Quaternion.CreateFromAxisAngle(Vector3.UnitX, by * MathF.PI / 180)); return; }
        turned = (turned + by) % 360;
        if (view is not { IsSeen: true } seen) return;
        hub.Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, turned * MathF.PI / 180);
        foreach (var bone in bones.Bones) if (bone.Parent == hub) bone.Turn = Quaternion.Conjugate(hub.Turn);
        bones.Show(seen);
    }
}
