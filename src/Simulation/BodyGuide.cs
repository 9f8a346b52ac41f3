namespace Roadmirth.Simulation;

/// Moves bodies along a given way with velocities, so that they are shown smoothly between two steps.
static class BodyGuide
{
    /// Metres: too far for one step.
    const float far = 3;

    public static Quaternion Looking(Vector3 forward) =>
        Turns.InRadians(-MathF.Asin(Math.Clamp(forward.Y, -1, 1)), MathF.Atan2(forward.X, forward.Z));

    extension(Body body)
    {
        /// The velocities that bring it there within the seconds. Null when it is too far away for that.
        public (Vector3 Linear, Vector3 Angular)? VelocitiesTo(Vector3 place, Quaternion turn, float seconds)
        {
            if (Vector3.DistanceSquared(place, body.Position) > far * far) return null;
            var way = turn * Quaternion.Conjugate(body.Rotation);
            return ((place - body.Position) / seconds, new Vector3(way.X, way.Y, way.Z) * (2 * MathF.Sign(way.W) / seconds)); // small turns only
        }

        public void MoveTo(Vector3 place, Quaternion turn, float seconds)
        {
            if (body.VelocitiesTo(place, turn, seconds) is { } way) (body.Velocity, body.AngularVelocity) = way;
            else (body.Thing.WorldPosition, body.Thing.WorldRotation) = (place, turn);
        }
    }
}
