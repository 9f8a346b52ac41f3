namespace Roadmirth.Engine;

/// Rotations and angles, in degrees. x is pitch (positive looks down), y yaw (positive turns right), z roll.
public static class Turns
{
    const float degree = MathF.PI / 180;

    /// Rolled first, then pitched, then yawed.
    public static Quaternion Of(Vector3 degrees)
    {
        var turn = degrees * degree;
        return InRadians(turn.X, turn.Y, turn.Z);
    }

    /// The same. The framework's own way is compiled again amid a drive, which holds up a picture.
    public static Quaternion InRadians(float pitch, float yaw, float roll = 0)
    {
        var ((sp, cp), (sy, cy), (sr, cr)) = (MathF.SinCos(pitch / 2), MathF.SinCos(yaw / 2), MathF.SinCos(roll / 2));
        return new(cy * sp * cr + sy * cp * sr, sy * cp * cr - cy * sp * sr, cy * cp * sr - sy * sp * cr, cy * cp * cr + sy * sp * sr);
    }

    public static Quaternion Of(float pitch, float yaw, float roll = 0) => Of(new Vector3(pitch, yaw, roll));
    public static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(Unit(axis), degrees * degree);

    /// The angles that make this rotation, each from −180 to 180. Looking straight up or down, all of the turn is yaw.
    public static Vector3 Angles(Quaternion turn)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, turn);
        float pitch = MathF.Asin(Math.Clamp(-ahead.Y, -1, 1)), yaw, roll = 0;
        if (Math.Abs(ahead.Y) > .99999f)
        {
            var side = Vector3.Transform(Vector3.UnitX, turn);
            yaw = MathF.Atan2(-side.Z, side.X);
        }
        else
        {
            yaw = MathF.Atan2(ahead.X, ahead.Z);
            roll = MathF.Atan2(Vector3.Transform(Vector3.UnitX, turn).Y, Vector3.Transform(Vector3.UnitY, turn).Y);
        }
        return new Vector3(pitch, yaw, roll) / degree;
    }

    /// Looks along a direction, its head towards `up`. No direction is no turn.
    public static Quaternion Looking(Vector3 direction, Vector3? up = null)
    {
        var ahead = Unit(direction);
        if (ahead == Vector3.Zero) return Quaternion.Identity;
        var right = Unit(Vector3.Cross(up ?? Vector3.UnitY, ahead));
        if (right == Vector3.Zero) return Between(Vector3.UnitZ, ahead);
        var above = Vector3.Cross(ahead, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0, above.X, above.Y, above.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1));
    }

    /// The shortest turn that brings one direction onto another.
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (Unit(from), Unit(to));
        float along = Vector3.Dot(from, to);
        if (along < -.99999f) return About(Math.Abs(from.Y) < .9f ? Vector3.Cross(from, Vector3.UnitY) : Vector3.UnitX, 180);
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new(axis, 1 + along));
    }

    /// A step of at most so many degrees.
    public static Quaternion Towards(Quaternion now, Quaternion goal, float degrees)
    {
        float apart = 2 * MathF.Acos(Math.Min(1, Math.Abs(Quaternion.Dot(now, goal)))) / degree;
        return apart <= degrees ? goal : Quaternion.Slerp(now, goal, degrees / apart);
    }

    /// How far one direction is turned from another about an axis, seen along its arrow: positive to the right about up.
    public static float Signed(Vector3 from, Vector3 to, Vector3 axis)
    {
        if (Unit(from) == Vector3.Zero || Unit(to) == Vector3.Zero) return 0;
        float apart = MathF.Acos(Math.Clamp(Vector3.Dot(Unit(from), Unit(to)), -1, 1)) / degree;
        return Vector3.Dot(axis, Vector3.Cross(from, to)) < 0 ? -apart : apart;
    }

    /// The shorter way from one angle to another, from −180 to 180.
    public static float Way(float from, float to) => Cycle.Wrap(to - from + 180, 360) - 180;

    /// Shorter than a hundredth of a millimetre has no direction: zero.
    public static Vector3 Unit(Vector3 vector)
    {
        float length = vector.Length();
        return length > 1e-5f ? vector / length : Vector3.Zero;
    }
}
