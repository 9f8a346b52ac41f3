namespace Roadmirth.Game.Tools;

/// Shows on a vehicle how fast it is and where its weight lies, while it is being tuned.
public sealed class VehicleDebugTools : Component
{
    Body? rb { get => field.IfAlive; set; }

    [Setting] public SpeedUnit unit { get; set; }
    /// Metres from the centre of mass up to the speed.
    [Setting(0, 6)] public float heightOffset { get; set; } = 2;
    [Setting] public Color textColor { get; set; } = new(0x00FF00);
    [Setting] public Color gizmoColor { get; set; } = new(0xFF0000);
    [Setting(.05, 1)] public float sphereSize { get; set; } = .2f;
    [Reading] public float currentSpeed { get; private set; }

    protected override void OnCreated()
    {
        rb = Thing.Get<Body>();
        Thing.Add(new Guides(COM));
    }

    protected override void OnUpdate()
    {
        if (rb is { } body) currentSpeed = body.Velocity.Length() * (unit == SpeedUnit.MPH ? 2.23694f : 3.6f);
    }

    /// The centre of mass with the vehicle's three axes, a metre each.
    void COM(GuidePen pen)
    {
        if (rb is not { } body) return;
        // where it is seen, which is a part of a step beside where the body is
        var middle = Thing.ToWorld(Vector3.Transform(body.CentreNow - body.Position, Quaternion.Conjugate(body.Rotation)));
        foreach (var axis in new[] { Thing.Forward, Thing.Right, Thing.Upward }) pen.Line(middle, middle + axis, gizmoColor, 3);
        pen.Ball(middle, sphereSize, gizmoColor);
        pen.Text(middle + new Vector3(0, heightOffset, 0), string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{currentSpeed:0.0} {(unit == SpeedUnit.MPH ? "mph" : "km/h")}"), textColor);
    }
}
