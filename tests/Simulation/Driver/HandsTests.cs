using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// The driver's hands while somebody hammers the keys.
public sealed class HandsTests
{
    const float seen = .01f; // metres: less than that nobody sees

    /// Seat: metres ahead of where it usually stands.
    [Theory, InlineData("heron", 60, 1, 0), InlineData("tern", 144, 2, .15f), InlineData("anvil", 60, 4, -.15f), InlineData("dumpling", 15, 3, 0)]
    public void Hands_keep_to_the_rim_and_arms_to_themselves(string truck, int framesPerSecond, ulong seed, float seat)
    {
        const float most = 200; // degrees to each side: further than a truck's wheel turns, so that hands have to let go
        var (chance, column, rim) = (new Chance(seed), new SteeringColumn(), Rim.Of(truck, new(0, 0, seat)));
        var arms = new CabinArms(rim, CabinArms.Steering, CabinArms.Shifting) { Gear = { target = GearLever.Hold(default, new(0, 0, seat)) } };
        arms.Reset(0, default, default, blendIn: false);
        float goal = 0, next = 0, seconds = 1f / framesPerSecond, deepest = 0, open = 0, longestOpen = 0;
        var (frames, jerks, before, speeds) = (0, 0, (Left: Vector3.Zero, Right: Vector3.Zero), (Left: Vector3.Zero, Right: Vector3.Zero));
        for (float now = 0; now < 120; now += seconds)
        {
            if (now > next)
            {
                (goal, next) = (most * (chance.Index(3) - 1), now + chance.Between(.1f, 1.5f));
                if (chance.Index(4) == 0) arms.Gear.Request();
            }
            column.Follow(goal, seconds);
            arms.Advance(seconds, column.Turned);
            foreach (var (hand, reach) in new[] { (arms.Grip.Left, arms.Left), (arms.Grip.Right, arms.Right) })
            {
                if (hand.Moving || hand.IsRight && arms.Gear.Active) continue;
                var held = reach.Wrist + Vector3.Transform(new(0, -.03f, .074f), reach.Turn);
                Assert.True(rim.Off(held) < .01f, $"{now:0.00} s: a hand holds nothing");
            }
            var (left, right) = (Shape(false, arms.Left), Shape(true, arms.Right));
            deepest = Math.Max(deepest, left.DepthIn(right, out _));
            open = arms.Grip.Left.Open || arms.Grip.Right.Open ? open + seconds : 0;
            longestOpen = Math.Max(longestOpen, open);
            var moving = ((left.Elbow - before.Left) / seconds, (right.Elbow - before.Right) / seconds);
            if (frames++ > 2 && Math.Max(Vector3.Distance(moving.Item1, speeds.Left), Vector3.Distance(moving.Item2, speeds.Right)) > Math.Max(2, 120 * seconds)) jerks++;
            (before, speeds) = ((left.Elbow, right.Elbow), moving);
        }
        Assert.InRange(deepest, -1, seen);
        Assert.InRange(longestOpen, .1f, 1.4f); // none floats beside the wheel
        Assert.InRange(jerks, 0, frames / 200);

        ArmShape Shape(bool isRight, Reach reach)
        {
            var shoulder = Vector3.Transform(DriverRig.Shoulder(isRight), arms.Body);
            var elbow = DriverRig.Elbow(shoulder, reach.Wrist, reach.Elbow - shoulder, out float longer);
            Assert.InRange(longer, 1, 1.02f);
            return ArmShape.Of(shoulder, elbow, reach.Wrist, reach.Turn);
        }
    }

    /// A gear is changed with the wheel at rest: there, on the knob, and back.
    [Fact]
    public void The_right_hand_reaches_for_the_lever_unless_the_wheel_needs_it()
    {
        var knob = GearLever.Hold(default);
        var arms = new CabinArms(Rim.Of("juniper"), CabinArms.Steering, CabinArms.Shifting) { Gear = { target = knob } };
        arms.Reset(0, default, default, blendIn: false);
        arms.Gear.Request();
        float nearest = 9;
        for (int i = 0; i < 180; i++)
        {
            arms.Advance(1 / 60f, 0);
            nearest = Math.Min(nearest, Vector3.Distance(arms.Right.Wrist, knob.Wrist));
        }
        Assert.InRange(nearest, 0, .001f);
        Assert.False(arms.Gear.Active);

        arms.Gear.Request();
        for (int i = 0; i < 8; i++) arms.Advance(1 / 60f, 0);
        Assert.Equal(CabinGearShiftReach.Phase.Reach, arms.Gear.phase);
        for (int i = 0; i < 30; i++) arms.Advance(1 / 60f, -4 * i); // and now the left hand runs out of room
        Assert.NotEqual(CabinGearShiftReach.Phase.Hold, arms.Gear.phase);
    }

    /// A truck changes down again and again where a bend begins.
    [Fact]
    public void In_a_bend_he_sees_a_hand_on_the_wheel()
    {
        const float below = 95, passes = 1, step = 1 / 60f; // degrees from the top, seconds
        var arms = new CabinArms(Rim.Of("heron"), CabinArms.Steering, CabinArms.Shifting) { Gear = { target = GearLever.Hold(default) } };
        arms.Reset(0, default, default, blendIn: false);
        float unseen = 0;
        for (float t = 0, wheel = 0; t < 12; t += step)
        {
            if (t % .7f < step) arms.Gear.Request();
            arms.Advance(step, wheel = Math.Max(-60, wheel - (t > .6f ? 60 * step : 0)));
            if (arms.Grip.Left.Clock < -below && (arms.Gear.Weight > .5f || arms.Grip.Right.Clock > below)) unseen += step;
        }
        Assert.InRange(unseen, 0, passes);
    }
}
