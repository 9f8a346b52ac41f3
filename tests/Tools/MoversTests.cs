/*
 * Checks that Movers reports a box in the picture for a lorry behind the camera once it has moved,
 * and none while it stands.
 */
using Roadmirth.Models;
using Roadmirth.Recorder;

namespace Roadmirth.Tests;

public sealed class MoversTests : GameTest
{
    /// With a low sun in the back one sees its shadow pass before oneself.
    [Theory]
    [InlineData(.5f, true)]
    [InlineData(0, false)]
    public void WhatDrivesBehindTheEyeMovesItsShadowInThePicture(float pace, bool isMoving)
    {
        // The sun stands .15 up for 1 back, so a point 3 m high on the lorry throws its shadow 20
        // m forward, past the eye.
        Game.Stage.Air.ToSun = Vector3.Normalize(new(0, .15f, -1));
        var eye = Game.Add(new Camera()).Thing;
        (eye.Position, eye.Angles) = (new(0, 4, 0), new(20, 0, 0));
        var lorry = Game.Add(new Thing("Lorry", new ModelView(Fleet.Get("mini"))));
        lorry.Position = new(-2, 0, -5);
        var movers = new Movers(Game);
        movers.Look();
        lorry.Position += new Vector3(0, 0, pace);
        Assert.Equal(isMoving, movers.Look().Any(static box => box is { X: < .2f, Z: > .2f and < .5f, Y: < .9f, W: 1 }));
    }
}
