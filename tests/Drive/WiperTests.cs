/*
 * Checks two wiper arms that swing through 90 degrees, and the track that remembers when each part
 * of the glass was last wiped. ToggleSpeed goes through two speeds and then off, while the second
 * test starts the sweep itself and hands the track the tip's place with the frame number as its
 * time.
 */
using Roadmirth.Game.Cab;

namespace Roadmirth.Tests;

public sealed class WiperTests : GameTest
{
    readonly Thing arm = new("Arm"), other = new("Other arm");

    WiperController Build()
    {
        Game.Add(arm);
        Game.Add(other);
        return Game.Add(new WiperController { leftWiper = new() { arm = arm, endRotation = new(0, 0, 90) }, rightWiper = new() { arm = other, endRotation = new(0, 0, 90) } });
    }

    [Fact]
    public void Blades_sweep_speed_up_in_place_and_return()
    {
        var wipers = Build();
        int tops = 0;
        wipers.OnWiperReachedTop.Listen(Game, _ => tops++);
        wipers.ToggleSpeed();
        Game.Run(.3);
        Assert.InRange(arm.Angles.Z, 40, 50);
        Assert.InRange(other.Angles.Z, 1, 25); // it starts later
        // Only the speed may change here; a stroke begun anew would make the arm jump.
        wipers.ToggleSpeed();
        Assert.InRange(arm.Angles.Z, 40, 50);
        Game.Run(.6);
        Assert.Equal(2, tops);
        wipers.ToggleSpeed();
        Game.Run(.6);
        Assert.Equal((0f, 0f, 0), (MathF.Round(arm.Angles.Z), MathF.Round(other.Angles.Z), wipers.CurrentState));
    }

    [Theory]
    [InlineData(60), InlineData(15), InlineData(7)]
    public void However_slow_the_picture_a_stroke_leaves_no_stripes(int frames)
    {
        var wipers = Build();
        var tip = new Vector3(0, -1, 0);
        var blade = new BladeTrack { arm = arm, tipLocal = tip, pivot = default, angleStart = -MathF.PI / 2, angleEnd = 0, reachInner = .2f, reachOuter = 1.03f };
        wipers.StartWipers(wipers.fastSweepTime);
        // This is two seconds at any rate. At 7 frames a second the arm moves far in one, so
        // Follow has to fill in what lies between two tips.
        for (int i = 0; i < frames * 2; i++)
        {
            Game.Frame(1d / frames);
            var at = arm.ToWorld(tip);
            blade.Follow(new(at.X, at.Y), i);
        }
        Assert.All(blade.lastPass, pass => Assert.InRange(pass, frames, frames * 2)); // all of it in the last second
        // A point .1 from the pivot lies within the inner reach of .2, where the blade doesn't
        // wipe.
        Assert.Equal(-10_000, blade.LastAt(new(.1f, 0)));
        // Depth is the distance to the nearest edge, negative outside: (.43, -.45) is .62 from the
        // pivot and so .41 short of 1.03, while (.8, -.8) is 1.13 away, .1 beyond it.
        Assert.Equal((.4f, -.1f), (MathF.Round(blade.Depth(new(.43f, -.45f)), 1), MathF.Round(blade.Depth(new(.8f, -.8f)), 1)));
    }
}
