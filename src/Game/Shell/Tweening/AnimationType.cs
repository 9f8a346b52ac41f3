namespace Roadmirth.Game.Shell;

public enum AnimationType { None, Rotate, Scale, PunchScale, Fade, Move }
public enum LoopType { Restart, Yoyo, Incremental }

/// The motions that both animations share. Angles are clockwise radians on the screen; offsets count upwards.
static class Motions
{
    /// Swings around the resting size, less and less.
    public static float Punch(float t, float amount, int vibrato, float elasticity)
    {
        int swings = Math.Max(1, vibrato);
        float phase = t * swings, strength = 1 - t, side = MathF.Sin(phase * MathF.PI);
        return 1 + amount * strength * (side < 0 ? side * elasticity : side);
    }

    public static float Turn(Vector3 axis, float degrees) => -axis.Z * degrees * MathF.PI / 180;
    public static Vector2 Up(Vector3 offset) => new(offset.X, -offset.Y);
}
