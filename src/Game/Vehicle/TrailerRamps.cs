using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Ramps at a trailer's tail: down while it stands alone, up once somebody pulls it.
public sealed class TrailerRamps : Component
{
    const float seconds = 2.2f;

    public required ModelView View { get => field; init; }
    public required Kingpin Pin { get => field; init; }
    readonly Group<VehiclePartAnimator> ramps = new();
    bool isMoving = true;

    protected override void OnCreated()
    {
        foreach (var joint in View.Model.Joints)
        {
            if (!joint.Name.StartsWith("ramp", StringComparison.Ordinal)) continue;
            var down = new Vector3(joint.Most * joint.Axis.X / Deg, 0, 0);
            var ramp = new VehiclePartAnimator
            {
                duration = seconds, ease = Ease.InOutSine, closedLocalPosition = joint.Pivot, openLocalPosition = joint.Pivot, openLocalRotation = down,
            };
            Thing.Add(new Thing(joint.Name, ramp) { Position = joint.Pivot, Angles = Pin.IsAttached ? default : down });
            ramp.OnAnimationStarted.Listen(this, () => isMoving = true);
            ramps.Add(ramp);
        }
        if (ramps.IsEmpty) Enabled = false;
    }

    protected override void OnStart()
    {
        Pin.Attached.Listen(this, _ => { foreach (var ramp in ramps) ramp.PlayClose(); });
        Pin.Detached.Listen(this, _ => { foreach (var ramp in ramps) ramp.PlayOpen(); });
    }

    protected override void OnLateUpdate()
    {
        if (!isMoving) return;
        isMoving = false;
        foreach (var ramp in ramps)
        {
            int joint = View.Model.Joint(ramp.Thing.Name);
            View.Poses[joint] = Matrix4x4.CreateFromQuaternion(ramp.Thing.Rotation) * Matrix4x4.CreateTranslation(ramp.Thing.Position);
            isMoving |= ramp.IsMoving;
        }
    }
}
