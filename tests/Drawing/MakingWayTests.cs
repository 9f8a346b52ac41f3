using SkiaSharp;

namespace Roadmirth.Tests;

/// What stands before the eye has gone in time, and altogether.
[Collection("Window")]
public sealed class MakingWayTests : WatchingTest
{
    /// The mean of many pictures is shown then: the first ones still have some of the tree.
    [Fact]
    public void WhatMakesWayWhileTheClockStandsLeavesNothingBehind()
    {
        const int all = 160; // pictures
        var scenery = new Scenery();
        scenery.Put(new Prop("tree", [Box(Vector3.Zero, 1, Vector3.UnitY)], [900], Shadow: false), new(0, 0, 5), 0);
        Game.Add(scenery);
        eye.Watches.Add(Lorry(Vector3.UnitX, new(0, 0, 14)));
        using var easel = new Easel(Game);
        SKColor After(int pictures)
        {
            for (int i = 0; i < pictures; i++)
            {
                Game.Frame(.02f);
                easel.Draw();
            }
            using var picture = easel.Read();
            return picture.GetPixel(80, 45);
        }

        After(2);
        Game.Clock.Scale = 0;
        eye.Watched = new(0, 0, 14);
        var seen = After(all);
        Game.Clock.Scale = 1;
        var clear = After(1);

        Assert.Equal(clear.Green, seen.Green, 3d);
    }

    /// One of those that hang across a street, as high as the eye and thin as cloth. The truck is seen below it.
    [Theory, InlineData(0, false), InlineData(1.6f, true)]
    public void NoFlagFillsThePictureAsOneDrivesPast(float aside, bool isSeen)
    {
        var board = Box(Vector3.Zero, .25f, Vector3.UnitY);
        var scenery = new Scenery();
        scenery.Put(new Prop("flag", [new([.. board.Vertices.Select(static at => new Vertex(at.Position with { Z = 0 }, at.Normal, at.Light, at.Colour, at.Share))], board.Indices)], [160], Shadow: false, Thin: true), new(aside, 0, 3), 0);
        Game.Add(scenery);
        var below = new Vector3(0, -4, 12);
        var truck = Lorry(Vector3.UnitX, below);
        truck.Add(new Body { HasGravity = false, Velocity = new(0, 0, 14) });
        eye.Watches.Add(truck);
        (eye.Watched, eye.Thing.WorldRotation) = (below, Turns.Looking(below));

        using var picture = Picture();

        Assert.Equal(isSeen, picture.Pixels.Any(static pixel => Strongest(pixel) == "green"));
    }
}
