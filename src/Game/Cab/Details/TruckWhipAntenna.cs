/*
 * Simulates the aerial as a chain of points in the world, where a point's speed is the gap between
 * its present and previous place. OnLateUpdate either resets the chain or lets Simulate cut the
 * frame into fixed steps; Step moves the points and Straighten restores lengths and limits. Lay
 * then brings them into the truck's space for the rod. Enabling clears started, so the next update
 * begins with a straight rod.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Cab;

/// A long thin aerial. Its points fly on when its foot stops, and are pulled back towards a straight rod; no joint bends
/// beyond its limit. It feels its own foot alone.
[Order(100)]
public sealed class TruckWhipAntenna : Component
{
    const int most = 8;

    public required BendingRod Rod { get; init; }
    public float baseStiffness { get; init; } = .08f;
    public float tipStiffness { get; init; } = .015f;
    /// Per second.
    public float damping { get; init; } = 6;
    /// Degrees, all joints together.
    public float maxBend { get; init; } = 18;
    public float airDrag { get; init; } = .03f;
    /// Share of gravity that it feels.
    public float gravity { get; init; } = .15f;
    /// 1: its foot's jerks don't throw it.
    public float motionScale { get; init; } = 1.5f;
    /// <summary>
    /// Stiffness is applied once a step, so more steps a second also make the rod stiffer.
    /// </summary>
    public float stepsPerSecond { get; init; } = 90;

    Vector3[] points = [], previous = [];
    float[] stiffness = [];
    Vector3 lastBase, lastUp, lastBaseMove, baseAccel;
    /// <summary>
    /// Seconds not yet simulated, less than one step between frames.
    /// </summary>
    float pending;
    bool started;
    Sighting sighting;

    /// Degrees between the foot's direction and the tip.
    public float TipBend => points is [var foot, .., var tip] ? MathF.Acos(Math.Clamp(Vector3.Dot(Turns.Unit(tip - foot), lastUp), -1, 1)) / Deg : 0;

    protected override void OnEnabled() => started = false;

    protected override void OnLateUpdate()
    {
        var (foot, up) = (Thing.ToWorld(Rod.Foot.At), Vector3.Transform(Rod.Foot.Forward, Thing.WorldRotation));
        float seconds = Clock.Delta;
        bool isSeen = sighting.Goes(Rod.IsSeen);
        // A foot that leaps farther than driving explains would whip the rod about: at 60 frames a
        // second the limit is 4 m.
        if (!started || Vector3.Distance(foot, lastBase) > seconds * 60 + 3 || ScreenFadeController.HidesWorld(Game)) { Reset(foot, up); return; }
        if (isSeen) Simulate(foot, up, seconds);
        else (lastBaseMove, baseAccel, pending) = (default, default, 0);
        (lastBase, lastUp) = (foot, up);
        // Comes after lastBase is renewed, since Lay measures from it; Simulate needed the old
        // one.
        if (isSeen) Lay();
    }

    /// Straight, and still.
    void Reset(Vector3 foot, Vector3 up)
    {
        int joints = Rod.Points.Length - 1;
        if (points.Length != joints + 1) (points, previous, stiffness) = (new Vector3[joints + 1], new Vector3[joints + 1], new float[joints + 1]);
        for (int i = 0; i <= joints; i++)
        {
            points[i] = previous[i] = foot + up * (Rod.Length * i / joints);
            // With 5 joints the factor is 25/9, so the defaults give about .22 at the first joint
            // and .04 at the tip.
            stiffness[i] = Math.Min(.95f, float.Lerp(baseStiffness, tipStiffness, Math.Max(0, (i - 1f) / Math.Max(1, joints - 1))) * (joints * joints / 9f));
        }
        (lastBase, lastUp, lastBaseMove, baseAccel, pending, started) = (foot, up, default, default, 0, true);
        Lay();
    }

    void Simulate(Vector3 foot, Vector3 up, float seconds)
    {
        // A frame of 1/60 s with nothing owed makes one step of 1/90 s, two thirds along the
        // foot's way, and leaves 1/180 s over. Beyond 8 steps, about 89 ms, the surplus time is
        // dropped and the steps are spread over the whole way.
        float step = 1 / stepsPerSecond, owed = pending, total = seconds + pending;
        pending = Math.Min(total, most * step);
        int steps = (int)(pending / step);
        pending -= steps * step;
        bool isLate = total > most * step;
        for (int i = 1; i <= steps; i++)
        {
            float share = isLate ? i / (float)steps : seconds > 0 ? Math.Clamp((step * i - owed) / seconds, 0, 1) : 1;
            Step(Vector3.Lerp(lastBase, foot, share), Turns.Unit(Vector3.Lerp(lastUp, up, share)), step);
        }
    }

    void Step(Vector3 foot, Vector3 up, float step)
    {
        var move = foot - points[0];
        baseAccel += ((move - lastBaseMove) / (step * step) - baseAccel) * Approach.Share(1 / .08f, step);
        lastBaseMove = move;
        points[0] = previous[0] = foot;
        float kept = Math.Clamp(1 - step * damping, 0, 1);
        // At 1.5, half the foot's smoothed acceleration pushes the points the opposite way.
        var push = (Game.Physics.Gravity * gravity + baseAccel * (1 - motionScale)) * (step * step);
        for (int i = 1; i < points.Length; i++)
        {
            // Damping takes only the motion relative to the foot, so steady driving doesn't drag
            // the rod behind.
            var way = move + (points[i] - previous[i] - move) * kept;
            previous[i] = points[i];
            points[i] += way - way * (airDrag * way.Length()) + push;
        }
        Straighten(up);
    }

    /// From the foot on: each part keeps its length, and turns only so far from the one before.
    void Straighten(Vector3 ahead)
    {
        float part = Rod.Length / (points.Length - 1), limit = maxBend / (points.Length - 1);
        for (int i = 1; i < points.Length; i++)
        {
            var goal = Vector3.Lerp(points[i], points[i - 1] + ahead * part, stiffness[i]) - points[i - 1];
            var way = goal.Length() > 1e-6f ? Vector3.Normalize(goal) : ahead;
            // 18 degrees over 5 joints allow 3.6 each; a part beyond that is set exactly to the
            // limit, on the side it leant to.
            if (Vector3.Dot(way, ahead) < MathF.Cos(limit * Deg) && Turns.Unit(Vector3.Cross(ahead, way)) is var axis && axis != Vector3.Zero)
                way = Vector3.Transform(ahead, Turns.About(axis, limit));
            // previous stays untouched, so this correction also changes the speed in the next
            // step.
            points[i] = points[i - 1] + way * part;
            ahead = way;
        }
    }

    void Lay()
    {
        Matrix4x4.Invert(Thing.World, out var back);
        var late = lastBase - points[0]; // its last step ended before the picture did
        for (int i = 0; i < points.Length; i++) Rod.Points[i] = Vector3.Transform(points[i] + late, back);
        Rod.Lay();
    }
}
