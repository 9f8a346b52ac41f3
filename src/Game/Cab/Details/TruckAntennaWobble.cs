namespace Roadmirth.Game.Cab;

/// A short aerial of a few joints, each on springs of its own; its tip is the softest.
public sealed class TruckAntennaWobble : PushedAround
{
    public required BendingRod Rod { get; init; }

    /// Each joint's share of the bend, from the foot to the tip.
    public KeyCurve bendDistribution { get; init; } = new(new(0, .15f), new(.55f, .55f), new(1, 1));
    public bool useSpeedLean { get; init; } = true;
    /// m/s, and the degrees by which wind of that speed bends a joint back.
    public float forwardSpeedForFullLean { get; init; } = 25;
    public float forwardSpeedLeanAngle { get; init; } = -2.5f;
    /// Degrees for each m/s², and for each radian a second. Below 0 it lags behind.
    public float forwardBackAnglePerAcceleration { get; init; } = -.28f;
    public float sideAnglePerAcceleration { get; init; } = .32f;
    public float sideAnglePerYawVelocity { get; init; } = 1.4f;
    public float maxForwardBackAnglePerSegment { get; init; } = 5;
    public float maxSideAnglePerSegment { get; init; } = 5;
    public float springStrength { get; init; } = 30;
    public float damping { get; init; } = 6.5f;
    public float tipSpringMultiplier { get; init; } = .55f;
    public float tipDampingMultiplier { get; init; } = .75f;
    public float perSegmentVariation { get; init; } = .05f;
    public bool useIdleWobble { get; init; } = true;
    public float idleWobbleAngle { get; init; } = .25f;
    /// Radians a second, forth and back and to the sides.
    public Vector2 idleWobbleSpeed { get; init; } = new(2.7f, 3.4f);

    Spring[] angles = [];
    float[] responses = [];
    float idlePhase;

    protected override bool IsSeen => Rod.IsSeen;

    protected override void OnCreated()
    {
        angles = new Spring[Rod.Points.Length - 1];
        responses = [.. angles.Select(_ => Vary(perSegmentVariation))];
        idlePhase = Game.Random.Between(0, 100);
    }

    protected override void Sway(float seconds)
    {
        float lean = useSpeedLean && forwardSpeedForFullLean > 0 ? forwardSpeedLeanAngle * Math.Clamp(Motion.Velocity.Z / forwardSpeedForFullLean, -1, 1) : 0;
        var bend = new Vector2(Motion.Push.Z * forwardBackAnglePerAcceleration + lean, Motion.Push.X * sideAnglePerAcceleration + Motion.Turning.Y * sideAnglePerYawVelocity);
        var most = new Vector2(maxForwardBackAnglePerSegment, maxSideAnglePerSegment);
        float time = (float)(Clock.Now % 1000) + idlePhase;
        for (int i = 0; i < angles.Length; i++)
        {
            float at = angles.Length > 1 ? i / (angles.Length - 1f) : 1;
            var goal = bend * Math.Max(0, bendDistribution[at]);
            if (useIdleWobble) goal += new Vector2(MathF.Sin(1.7f * at + time * idleWobbleSpeed.X), MathF.Sin(2.1f * at + time * idleWobbleSpeed.Y + 1.31f)) * (idleWobbleAngle * (.25f + .75f * at));
            angles[i].Pull(Vector2.Clamp(goal, -most, most), responses[i] * springStrength * float.Lerp(1, tipSpringMultiplier, at), responses[i] * damping * float.Lerp(1, tipDampingMultiplier, at), seconds);
            angles[i].Limit(most);
        }
        Lay();
    }

    /// Each joint turns whatever stands on it.
    void Lay()
    {
        var points = Rod.Points;
        var (turn, part) = (Turns.Between(Vector3.UnitY, Rod.Foot.Forward), Rod.Length / angles.Length);
        for (int i = 0; i < angles.Length; i++)
        {
            turn *= Turns.About(Vector3.UnitX, angles[i].At.X) * Turns.About(Vector3.UnitZ, angles[i].At.Y);
            points[i + 1] = points[i] + Vector3.Transform(new(0, part, 0), turn);
        }
        Rod.Lay();
    }

    protected override void Rest() => ResetAntennaMotion();

    public void ResetAntennaMotion()
    {
        Array.Clear(angles);
        Lay();
    }
}
