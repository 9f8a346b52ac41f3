using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Simulation;

/// The driver as others see him through the glass: hands on the wheel, eyes into the bend. He leans towards a wheel that is far.
public sealed class SeenDriver
{
    const float usualClock = 62, maxLean = 12, maxSteerAngle = 40, maxNeckRotation = 25, looksRound = 5; // degrees; a second

    readonly DriverFigure figure;
    readonly Rim rim;
    readonly SteeringGrip grip;
    readonly Vector3 shoulder;
    readonly float lean;
    float looked;

    public SeenDriver(DriverFigure figure, string truck)
    {
        this.figure = figure;
        rim = Rim.Of(truck);
        (grip, shoulder) = (new(rim, new(), usualClock, figure.Shoulder, figure.ArmLength), figure.Shoulder);
        float back = -figure.Spine.Y, missing = Math.Max(grip.ShortOfComfort(grip.Left), grip.ShortOfComfort(grip.Right));
        if (missing > 0)
        {
            lean = Math.Min(maxLean, MathF.Asin(Math.Clamp(missing / back, 0, 1)) * 180 / MathF.PI);
            shoulder += Vector3.Transform(-figure.Spine, Turns.Of(lean, 0)) + figure.Spine;
            grip = new(rim, new(), usualClock, shoulder, figure.ArmLength);
        }
        Reset(0);
    }

    public (Vector3 At, Quaternion Turn) LeftWrist => (grip.Left.Position, grip.Left.Rotation);
    public (Vector3 At, Quaternion Turn) RightWrist => (grip.Right.Position, grip.Right.Rotation);

    public void Reset(float wheel)
    {
        grip.Reset(wheel);
        grip.Tick(0, wheel);
        Pose();
    }

    /// Degrees at the steering wheel, and at those on the road. Nobody sees the arms of who isn't seen.
    public void Advance(float seconds, float wheel, float steerAngle)
    {
        looked += (maxNeckRotation * Math.Clamp(steerAngle / maxSteerAngle, -1, 1) - looked) * Approach.Share(looksRound, seconds);
        if (figure.Body.Shown < 0) return;
        grip.Tick(seconds, wheel);
        Pose();
    }

    void Pose()
    {
        figure.Pose(lean, looked, Reach(grip.Left), Reach(grip.Right));

        Reach Reach(SteeringGrip.Hand hand)
        {
            const float follows = .35f; // the elbow its hand, around the wheel
            float way = hand.IsRight ? 1 : -1;
            var elbow = shoulder with { X = shoulder.X * way } + new Vector3(way * .16f, -.30f, .05f) - rim.Centre;
            return new(hand.Position, hand.Rotation, rim.Centre + Vector3.Transform(elbow, Quaternion.CreateFromAxisAngle(rim.Axis, follows * (hand.Clock - hand.AuthoredClock) * Angles.Deg)));
        }
    }
}
