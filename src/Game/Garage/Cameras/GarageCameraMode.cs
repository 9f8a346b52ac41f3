namespace Roadmirth.Game.Garage;

public enum GarageCameraMode { None, FreeOrbit, Tire, Bullbar, Hood }
public enum GarageCameraContext { Exterior, Interior }

/// From where a part of the truck is looked at closely.
public sealed class CameraPreset
{
    public string name { get; init; } = "";
    /// Degrees: pitch, yaw, roll.
    public Vector3 rotation { get; init; } = new(10, 0, 0);
    /// From the part to the point looked at.
    public Vector3 targetOffset { get; init; } = new(0, 2, 0);
    public float distance { get; init; } = 6;
}

/// Where the driver's eye is in a truck on the stand.
public sealed class GarageInteriorCameraAnchor : Component;
