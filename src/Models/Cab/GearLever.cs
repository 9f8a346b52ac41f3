namespace Roadmirth.Models;

/// The gear lever's gate: reverse and first at the driver's side, two gears to each lane. Leans are degrees ahead and to the right.
public static class GearLever
{
    const float along = 8, across = 5;

    public static Vector2 Lean(int gear)
    {
        if (gear == 0) return default;
        int slot = gear < 0 ? 0 : gear; // reverse ahead of first
        return new(slot % 2 == 0 ? along : -along, (slot / 2 % 3 - 1) * across);
    }

    /// On the cab, for the joint that is called "gear lever".
    public static Matrix4x4 Pose(Vector3 pivot, Vector2 lean) => Turn(lean) * Matrix4x4.CreateTranslation(pivot);

    /// The hand on the knob, seen from between the shoulders of a driver whose seat was moved by so much.
    public static (Vector3 Wrist, Quaternion Turn) Hold(Vector2 lean, Vector3 seat = default) =>
        DriverRig.HoldKnob(Cabin.LeverFoot + Vector3.TransformNormal(Cabin.LeverKnob - Cabin.LeverFoot, Turn(lean)) - Cabin.Eye - Driver.FromEye - seat);

    static Matrix4x4 Turn(Vector2 lean) => Matrix4x4.CreateRotationX(lean.X * Deg) * Matrix4x4.CreateRotationZ(-lean.Y * Deg);
}
