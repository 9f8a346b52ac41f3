using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Keeps a trailer from folding against its truck.
public sealed class TrailerHitchYawLimit : Component
{
    public required Kingpin trailer { get; init; }
    public bool LimitFold { get; set { field = value; Refresh(); } } = true;
    /// To either side.
    public float LimitDegrees { get; set { field = Math.Clamp(value, 45, 85); Refresh(); } } = 85;
    /// The coupling that is limited now.
    public HitchJoint? AppliedJoint { get => field.IfAlive; private set; }

    protected override void OnEnabled()
    {
        trailer.Attached.Listen(this, _ => Refresh());
        trailer.Detached.Listen(this, _ => AppliedJoint = null);
        Refresh();
    }

    void Refresh()
    {
        if (!Enabled) return;
        AppliedJoint = LimitFold ? trailer.Hitch?.Joint : null;
        trailer.Hitch?.Joint?.YawLimit = LimitFold ? LimitDegrees : null;
    }

    protected override void OnDisabled()
    {
        AppliedJoint?.YawLimit = null;
        AppliedJoint = null;
    }
}
