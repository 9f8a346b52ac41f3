namespace Roadmirth.Tests;

/// Trees and whatever else stands before the eye make way for what it is there for.
[Collection("Window")]
public sealed class ClearViewTests : WatchingTest
{
    /// A green tree close before the eye and one beside it; the red lorry is what the eye is there for.
    [Theory, InlineData(true), InlineData(false)]
    public void WhatIsWatchedIsSeenThroughTheTreesBeforeIt(bool isWatched)
    {
        PutTrees();
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        eye.Watched = isWatched ? new(0, 0, 14) : null;

        using var picture = Picture();

        Assert.Equal(isWatched ? "red" : "green", Strongest(picture.GetPixel(80, 45)));
        Assert.Equal("green", Strongest(picture.GetPixel(10, 45)));
    }

    /// He has driven against a tree, or one stands clear of him. In a picture to look at half a tree would spoil it.
    [Theory, InlineData(11.5f, false, true), InlineData(7, false, false), InlineData(11.5f, true, false)]
    public void TheTreeThatKeepsTheTruckIsStillSeen(float ahead, bool isStill, bool isSeen)
    {
        eye.IsStill = isStill;
        var scenery = new Scenery();
        scenery.Put(new Prop("tree", [Box(Vector3.UnitY, 1.5f, Vector3.UnitY)], [900], Shadow: false), new(0, -1.2f, ahead), 0);
        Game.Add(scenery);
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        eye.Watched = new(0, 0, 14);

        using var picture = Picture();

        Assert.Equal(isSeen, picture.GetPixel(80, 45).Green > 40);
    }

    /// From behind and above a truck, the crown of a street's tree right below the eye would fill the corner.
    /// Who drives soon is past it: a tree that turned into glass would be what one sees.
    [Theory, InlineData(true, 0, false), InlineData(true, 6.5f, false), InlineData(true, 14, true), InlineData(false, 0, true)]
    public void NoCrownStandsRightBelowTheEye(bool isWatched, float speed, bool isSeen)
    {
        DriveBesideTree(speed);
        if (!isWatched) eye.Watched = null;

        using var picture = Picture();

        Assert.Equal(isSeen, Strongest(picture.GetPixel(25, 60)) == "green");
    }

    /// In a bend it moves far aside of where the truck drives.
    [Theory, InlineData(0, true), InlineData(-18, false)]
    public void TheTreeIntoWhichTheEyeSwingsMakesWay(float aside, bool isSeen)
    {
        const float speed = 20, step = .05f;
        DriveBesideTree(speed);
        using var easel = new Easel(Game);
        for (int left = 12; left >= 0; left--)
        {
            eye.Thing.Position = new Vector3(aside, 0, speed) * (-left * step);
            Game.Frame(step);
            easel.Draw();
        }

        using var picture = easel.Read();

        Assert.Equal(isSeen, Strongest(picture.GetPixel(25, 60)) == "green");
    }

    void DriveBesideTree(float speed)
    {
        var scenery = new Scenery();
        scenery.Put(new Prop("tree", [Box(Vector3.Zero, 1, Vector3.UnitY)], [900], Shadow: false), new(-2.2f, -1.15f, 2.5f), 0);
        Game.Add(scenery);
        var truck = Lorry(Vector3.UnitX, new(0, 0, 14));
        truck.Add(new Body { HasGravity = false, Velocity = new(0, 0, speed) });
        eye.Watches.Add(truck);
        eye.Watched = new(0, 0, 14);
    }

    /// The eye is as high as a crown, and the lorry lies below: one looks in through its side and out through its bottom.
    [Fact]
    public void NoCrownBesideTheEyeHidesWhatIsBelow()
    {
        var below = new Vector3(0, -7, 10);
        var scenery = new Scenery();
        scenery.Put(new Prop("tree", [Box(Vector3.Zero, 1, Vector3.UnitY)], [900], Shadow: false), new(0, 0, 2), 0);
        Game.Add(scenery);
        var truck = Lorry(Vector3.UnitX, below);
        truck.Add(new Body { HasGravity = false, Velocity = new(0, 0, -14) });
        eye.Watches.Add(truck);
        (eye.Watched, eye.Thing.WorldRotation) = (below, Turns.Looking(below));

        using var picture = Picture();

        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    /// Somebody on foot leans against a barn.
    [Fact]
    public void WhoWatchesNothingSeesWhatHeStandsBefore()
    {
        var scenery = Of(Box(new(0, 0, 18), 4, Vector3.UnitX));
        scenery.Put(new Prop("barn", [Box(Vector3.Zero, 1, Vector3.UnitY)], [900], Shadow: false), new(0, 0, 2), 0);
        Game.Add(scenery);

        using var picture = Picture();

        Assert.Equal("green", Strongest(picture.GetPixel(80, 45)));
    }

    void PutTrees()
    {
        var scenery = new Scenery();
        var tree = new Prop("tree", [Box(Vector3.Zero, 1, Vector3.UnitY)], [900], Shadow: false);
        scenery.Put(tree, new(0, 0, 5), 0);
        scenery.Put(tree, new(-20, 0, 22), 0, scale: 4);
        Game.Add(scenery);
    }

    /// A long green trailer is parked beside the red lorry; turned across the view it covers it.
    [Theory, InlineData(70, true), InlineData(0, false)]
    public void WhatIsParkedBesideStaysThere(float heading, bool stays)
    {
        const int most = 4;
        var boxes = Enumerable.Range(-most, 2 * most + 1).Select(static x => Box(new(x, 0, 0), 1, Vector3.UnitY)).ToList();
        var trailer = new Mesh([.. boxes.SelectMany(static box => box.Vertices)], [.. boxes.SelectMany(static (box, i) => box.Indices.Select(corner => corner + (uint)(i * box.Vertices.Length)))]);
        var scenery = new Scenery();
        scenery.Put(new Prop("trailer", [trailer], [900], Shadow: false), new(-3.2f, 0, 10), heading);
        Game.Add(scenery);
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        eye.Watched = new(0, 0, 14);

        using var picture = Picture();

        Assert.Equal(stays, Strongest(picture.GetPixel(50, 45)) == "green");
        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    /// The last one sees of a tree isn't what lies in the shade between its boughs.
    [Fact]
    public void WhatMakesWayLeavesNoShadowsBehind()
    {
        const int most = 14;
        var grey = new Vector3(.4f);
        Game.Stage.Settings = PictureSettings.High;
        Game.Add(Of(Box(new(0, 0, 60), 40, grey)));
        var scenery = new Scenery();
        var bough = new Prop("bough", [Box(Vector3.Zero, 1, grey)], [900], Shadow: false);
        foreach (var at in (ReadOnlySpan<Vector3>)[new(-.5f, 0, 5), new(.5f, 0, 6)]) scenery.Put(bough, at, 0);
        Game.Add(scenery);
        eye.Watches.Add(Lorry(grey, new(0, 0, 14)));
        using var easel = new Easel(Game, isCard: true);
        SkiaSharp.SKColor[] After(float seconds)
        {
            Game.Frame(seconds);
            easel.Draw();
            using var picture = easel.Read();
            return picture.Pixels;
        }

        After(.02f);
        eye.Watched = new(0, 0, 14);
        After(.1f);
        var (last, gone) = (After(.1f), After(.1f));

        Assert.InRange(last.Zip(gone, static (a, b) => Math.Abs(a.Green - b.Green)).Max(), 1, most);
    }

    /// The sun stands above a green lorry that covers the red one.
    [Theory, InlineData(true), InlineData(false)]
    public void WhatHasMadeWayThrowsNoShadow(bool isParked)
    {
        Game.Stage.Air.ToSun = Vector3.UnitY;
        Game.Add(Of(Box(new(0, -42, 0), 40, new(.4f))));
        var parked = new Scenery();
        if (isParked) parked.Put(new Prop("lorry", [Box(Vector3.Zero, half, Vector3.UnitY)], [900], Shadow: true) { TakesShadow = true }, new(0, 0, 7), 0);
        else Lorry(Vector3.UnitY, new(0, 0, 7)).Add(new Body { HasGravity = false });
        Game.Add(parked);
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));

        using var easel = new Easel(Game);
        int Shade()
        {
            Game.Frame(.1f);
            easel.Draw();
            using var picture = easel.Read();
            return picture.GetPixel(10, 74).Green - picture.GetPixel(80, 74).Green;
        }

        Assert.InRange(Shade(), 20, 255);
        eye.Watched = new(0, 0, 14);
        const int soon = 20; // pictures
        Assert.InRange(Enumerable.Range(0, soon).Select(_ => Shade()).ToArray()[^1], -4, 4);
    }

    /// No dots: for a moment one sees the red lorry through all of the green thing, then that is gone.
    [Theory, InlineData(true), InlineData(false)]
    public void WhatMakesWayDoesSoSoftlyAndWhole(bool isTree)
    {
        if (isTree) PutTrees();
        else Lorry(Vector3.UnitY, new(0, 0, 5));
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        using var easel = new Easel(Game);
        (byte Red, byte Green)[] After(float seconds)
        {
            Game.Frame(seconds);
            easel.Draw();
            using var picture = easel.Read();
            return [.. Enumerable.Range(76, 8).Select(x => picture.GetPixel(x, 45)).Select(pixel => (pixel.Red, pixel.Green))];
        }

        var solid = After(.02f)[0];
        eye.Watched = new(0, 0, 14);
        var thin = After(.1f);
        After(.1f);
        var gone = After(.1f)[0];

        Assert.All(thin, pixel => Assert.Equal(thin[0].Green, pixel.Green, 6d));
        Assert.InRange(thin[0].Green, gone.Green + 20, solid.Green - 20);
        Assert.InRange(thin[0].Red, solid.Red + 20, gone.Red - 20);
    }

    [Theory, InlineData(1, "red"), InlineData(4, "green")]
    public void GrassDoesNotStandRightBeforeTheEye(float ahead, string seen)
    {
        var scenery = Of(Box(new(0, 0, 18), 4, Vector3.UnitX));
        scenery.Put(new Prop("grass", [Box(Vector3.Zero, .3f, Vector3.UnitY)], [60], Shadow: false, Small: true), new(0, 0, ahead), 0);
        Game.Add(scenery);

        using var picture = Picture();

        Assert.Equal(seen, Strongest(picture.GetPixel(80, 45)));
    }
}
