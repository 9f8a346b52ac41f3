/*
 * Runs one smoke source by simulated time alone and checks how many particles live, and where,
 * after a stop, a fast move and a leap.
 */
namespace Roadmirth.Tests;

public sealed class ParticlesTests : GameTest
{
    readonly Particles smoke = new() { Rate = 50, RatePerMetre = 2, Life = 1, Drag = 0, Speed = 0, Most = 200 };

    public ParticlesTests() => Game.Add(smoke);

    [Fact]
    public void StoppedItsParticlesLiveOnToTheirEnd()
    {
        Game.Run(seconds: 3);
        Assert.InRange(smoke.Live.Length, 48, 51);

        smoke.Stop();
        Game.Run(seconds: .5);
        // Of the 50 that a life of 1 s keeps alive, half have run out after .5 s.
        Assert.InRange(smoke.Live.Length, 23, 27);
        Assert.True(smoke.IsAlive);

        Game.Run(seconds: .6);
        Assert.False(smoke.IsAlive);
    }

    [Fact]
    public void AFastObjectLeavesAnEvenTrailAndALeapTakesItAlong()
    {
        for (int i = 0; i < 30; i++)
        {
            smoke.Thing.Position += Vector3.UnitZ;
            Game.Frame(1 / 60d);
        }
        var places = smoke.Live.ToArray().Select(one => one.Position.Z).Order().ToArray();
        // Half a second gives 25 by time and 30 m give 60 by distance: about 85, none old enough
        // to be gone.
        Assert.InRange(places.Length, 75, 87);
        Assert.True(places.Zip(places.Skip(1), (a, b) => b - a).Max() < 1);

        smoke.Thing.Position += new Vector3(5000, 0, 0);
        Game.Frame(1 / 60d);
        Assert.All(smoke.Live.ToArray(), one => Assert.Equal(5000, one.Position.X, 1f));
    }
}
