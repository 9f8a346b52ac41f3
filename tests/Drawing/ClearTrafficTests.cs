namespace Roadmirth.Tests;

/// Other vehicles make way for the one that the eye is there for.
[Collection("Window")]
public sealed class ClearTrafficTests : WatchingTest
{
    /// A green lorry close before the eye and another, or its trailer, beside it; the red one is what the eye is there for.
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(true, true)]
    public void WhatIsWatchedIsSeenThroughTheLorriesBeforeIt(bool isWatched, bool isTrailer)
    {
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        var near = Lorry(Vector3.UnitY, new(0, 0, 5));
        Lorry(Vector3.UnitY, new(-6.5f, 0, 9), isTrailer ? near : null);
        eye.Watched = isWatched ? new(0, 0, 14) : null;

        using var picture = Picture();

        Assert.Equal(isWatched ? "red" : "green", Strongest(picture.GetPixel(80, 45)));
        Assert.Equal(!isTrailer, Strongest(picture.GetPixel(10, 45)) == "green");
    }

    /// A parked lorry before the one that is watched or behind it, which leans against it, and one that stands clear of it.
    [Theory, InlineData(11.6f, .3f, .8f), InlineData(15.4f, 0, 0), InlineData(9, 1, 1)]
    public void WhatTheTruckPushesDoesNotVanish(float ahead, float least, float most)
    {
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        var parked = Lorry(Vector3.UnitY, new(0, 0, ahead));
        parked.Add(new Body { HasGravity = false });
        eye.Watched = new(0, 0, 14);
        using var easel = new Easel(Game);
        for (int i = 0; i < 20; i++)
        {
            Game.Frame(.1f);
            easel.Draw();
        }

        Assert.InRange(parked.Get<ModelView>()!.Hidden, least, most);
    }

    /// A lorry has made way, and drives on past the eye: it would come back right before it.
    [Fact]
    public void WhoDrivesPastDoesNotComeBackForAMoment()
    {
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        var passing = Lorry(Vector3.UnitY, new(0, 0, 9));
        passing.Add(new Body { HasGravity = false });
        eye.Watched = new(0, 0, 14);
        using var easel = new Easel(Game);
        Assert.Equal(1, After(2));
        passing.Position = new(5, 0, 9);
        Assert.Equal(1, After(.5f));
        Assert.Equal(0, After(2));

        float After(float seconds)
        {
            const float step = .1f;
            for (float t = 0; t < seconds; t += step)
            {
                Game.Frame(step);
                easel.Draw();
            }
            return passing.Get<ModelView>()!.Hidden;
        }
    }

    /// Behind somebody slow he covers the truck for seconds, and still is gone soon.
    [Theory, InlineData(0, 1), InlineData(-12, 0)]
    public void WhoComesTowardsTheTruckStaysAsHeIs(float speed, float hidden)
    {
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        var coming = Lorry(Vector3.UnitY, new(0, 0, 9));
        var body = new Body { HasGravity = false };
        coming.Add(body);
        eye.Watched = new(0, 0, 14);
        using var easel = new Easel(Game);
        for (int i = 0; i < 20; i++)
        {
            coming.Position = new(0, 0, 9);
            body.Velocity = new(0, 0, speed);
            Game.Frame(.1f);
            easel.Draw();
        }

        Assert.Equal(hidden, coming.Get<ModelView>()!.Hidden);
    }

    /// A signal's box covers the truck, and next to nothing of it does.
    [Theory, InlineData(5, 0), InlineData(2, 1)]
    public void AMastMakesWayOnlyRightBeforeTheEye(float ahead, float hidden)
    {
        var mast = new Model { Name = "mast", Joints = [new("body", default, Vector3.UnitY)], Levels = [new(900, [new(0, Slot.Trim, Box(Vector3.Zero, .1f, Vector3.UnitY))])], Min = new(-half), Max = new(half) };
        var signal = Game.Add(new Thing("Signal", new ModelView(mast) { IsSlim = true }) { Position = new(0, 0, ahead) });
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        eye.Watched = new(0, 0, 14);

        using var picture = Picture();

        Assert.Equal(hidden, signal.Get<ModelView>()!.Hidden);
    }

    /// Both halves of a green post cover the red lorry behind it, one of them as its roof; nothing of what that pulls.
    [Theory, InlineData(0), InlineData(4)]
    public void OfAPostOnlyTheRoofMakesWay(int pulls)
    {
        const float wide = .45f;
        Vector3 roof = new(-.47f, 0, 0), body = -roof, size = new(wide);
        var post = new Model
        {
            Name = "post", Joints = [new("body", default, Vector3.UnitY), new("Roof", default, Vector3.UnitY)], Min = roof - size, Max = body + size,
            Levels = [new(900, [new(0, Slot.Trim, Box(body, wide, Vector3.UnitY)), new(1, Slot.Trim, Box(roof, wide, Vector3.UnitY))])],
        };
        Game.Add(new Thing("Post", new ModelView(post) { IsFrame = true }) { Position = new(0, 0, 5) });
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        for (int i = 0; i < pulls; i++) eye.Watches.Add(Lorry(Vector3.UnitX, new(12, 0, 14 + i)));
        eye.Watched = new(0, 0, 14);

        using var picture = Picture();

        Assert.Equal(("red", "green"), (Strongest(picture.GetPixel(76, 45)), Strongest(picture.GetPixel(84, 45))));
    }
}
