/*
 * Builds small scenes, draws them off screen and judges them by the colours at chosen pixels or by
 * what the stage counted, with a look at a mesh, a body or OpenGL's errors where those matter.
 * Where a picture stands by itself, Picture does; tests about change keep one Easel, because what
 * the painter carries over from earlier pictures is their subject. Places and pixels belong
 * together: whoever moves a box has to check which pixel is read.
 */
using Roadmirth.Engine.Desktop;

namespace Roadmirth.Tests;

/// What the pixels of small scenes look like.
[Collection("Window")]
public sealed class PainterTests : DrawingTest
{
    /// A house stands 20 m ahead.
    [Theory]
    [InlineData(0, 0, 30, false)]
    [InlineData(0, 0, 10, true)]
    [InlineData(0, 6, 30, true)]
    [InlineData(-6, 0, 30, true)]
    public void OnlyWhatAHouseHidesAltogetherIsLeftOut(float x, float y, float z, bool isDrawn)
    {
        var scenery = Of(Box(new(x, y, z), 1, Vector3.One));
        scenery.Bulks.Add(new(new(0, 0, 20), new(1, 4, 4), Heading: 90));
        Game.Add(scenery);
        Picture().Dispose();
        // The box is the only mesh in the scene, so any triangle counted means that it was drawn.
        // The picture itself isn't looked at.
        Assert.Equal(isDrawn, Game.Stage.Costs.Triangles > 0);
    }

    /// Large pieces stand in for small ones from afar.
    [Theory]
    [InlineData(20)]
    [InlineData(400)]
    public void NothingIsDrawnTwiceNorLeftOut(float away)
    {
        var scenery = Of(Box(new(2, 0, away), 1, Vector3.UnitX), Box(new(6, 0, away), 1, Vector3.UnitY), Box(new(4, 3, away), 1, Vector3.UnitZ));
        var pieces = new World.Pieces(new(100), new([]));
        // Each piece is given no end of its own, so how far it is seen is left to Join. That
        // changes the list of pieces in place, and the outcome then replaces the scenery's own
        // chunks.
        pieces.Chunks.AddRange(scenery.Chunks.Select(one => one with { Until = [float.MaxValue] }));
        World.FarLand.Join(pieces, null);
        scenery.Chunks.Clear();
        scenery.Chunks.AddRange(pieces.Chunks);
        Game.Add(new Thing("world", scenery));
        Picture();
        // Three boxes have 12 triangles each, so 36 must be counted near and far: more would mean
        // something drawn twice, fewer something left out. The number of draws tells which form
        // was used, three single pieces at 20 or one joined piece at 400.
        Assert.Equal((3 * 12, away < 100 ? 3 : 1), (Game.Stage.Costs.Triangles, Game.Stage.Costs.Draws));
    }

    [Fact]
    public void WhatIsOnTheRightAppearsOnTheRightWhereverTheWorldIs()
    {
        var far = new Vector3(-7300, 40, 5100);
        Game.Add(new Thing("world", Of(Box(new(3, 0, 9), 1, Vector3.UnitX), Box(new(-3, 0, 9), 1, Vector3.UnitY))) { Position = far });
        // Eye and world are moved by the same large offset, so the picture has to be as it would
        // be around zero: x = 3 to the right of the middle column 80, x = -3 as far to the left.
        eye.Thing.Position = far;

        using var picture = Picture();

        Assert.Equal("red", Strongest(picture.GetPixel(125, 45)));
        Assert.Equal("green", Strongest(picture.GetPixel(35, 45)));
    }

    [Fact]
    public void ABrokenMeshIsLeftOutAndTheRestIsDrawn()
    {
        // Only index 0 has a vertex here; 1 and 999999 point past the end. This mesh and an empty
        // one come before the good box, so a failure that stopped the drawing would cost the red.
        var broken = new Mesh([new(Vector3.UnitZ * 5, Vector3.UnitY, 0, Vector3.One, 0)], [0, 1, 999999]);
        Game.Add(Of(broken, new Mesh([], []), Box(new(0, 0, 9), 2, Vector3.UnitX)));

        using var picture = Picture();

        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    [Fact]
    public void WhatLiesFarBehindLeavesTheCardAndIsThereAgainOnTheWayBack()
    {
        const int patience = 500, fades = 30;
        var near = Box(new(0, 0, 9), 2, Vector3.UnitX);
        // Made with a file, unlike the other meshes here, so that its corners can leave memory
        // once they are on the card.
        var stored = new Mesh(near.Vertices, near.Indices, MeshFile.Open());
        var scenery = new Scenery();
        scenery.Chunks.Add(new(Ground.Solid, [stored], [50]));
        Game.Add(scenery);
        using var easel = new Easel(Game);
        void Draw(float at, int pictures = 1)
        {
            eye.Thing.Position = new(0, 0, at);
            for (int i = 0; i < pictures; i++)
            {
                Game.Frame(1 / 60d);
                // Prepare comes before Draw in each picture. The checks below on Vertices and Copy
                // rely on these rounds.
                easel.Prepare();
                easel.Draw();
            }
        }

        Draw(at: 0);
        Assert.Empty(stored.Vertices);
        Assert.NotNull(stored.Copy);
        // The chunk ends at 50, so from 900 away it isn't needed. Its copy is dropped only after
        // some patience, hence 500 pictures.
        Draw(at: -900, patience);
        Assert.Null(stored.Copy);
        // Vertices and Copy are both empty by now, so the mesh has to come back by way of its
        // file. 30 pictures leave time for that and for fading in.
        Draw(at: 0, fades);

        using var picture = easel.Read();
        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    [Fact]
    public void ABodyFollowsItsBones()
    {
        // Two red boxes; the second hangs on a bone that was moved to the right, and wears green.
        var (still, moved) = (Box(new(-3, 0, 9), 1, Vector3.One), Box(new(-3, 0, 9), 1, Vector3.One));
        // The second box's indices move up by the 24 vertices of the first, or they would draw the
        // first box again.
        var both = new Mesh([.. still.Vertices, .. moved.Vertices], [.. still.Indices, .. moved.Indices.Select(index => index + (uint)still.Vertices.Length)]);
        // The first box stays with bone 0 and takes colour 1; 255 gives the second wholly to bone
        // 1, and it takes colour 2. The meshes are white, so red and green come from body.Colours.
        var holds = both.Vertices.Select((_, i) => i < still.Vertices.Length ? new Hold(0, 0, 0, 1) : new Hold(0, 1, 255, 2)).ToArray();
        var body = Game.Add(new BodyView([new(both, holds)], [100], bones: 2));
        // Both boxes start at x = -3; this takes the second to 3, where pixel 125 looks.
        body.Bones[1] = Matrix4x4.CreateTranslation(6, 0, 0);
        (body.Colours[1], body.Colours[2]) = (Vector3.UnitX, Vector3.UnitY);

        using var picture = Picture();

        Assert.Equal("red", Strongest(picture.GetPixel(35, 45)));
        Assert.Equal("green", Strongest(picture.GetPixel(125, 45)));
        Assert.Equal(0, body.Shown);
    }

    /// A weak computer has time for it then.
    [Fact]
    public void EdgesBecomeSmoothWhileTheClockStandsAndWhatMovesAfterwardsIsSeenAtOnce()
    {
        // Tilted by 20 degrees, because upright edges would run along the pixels and show no
        // steps.
        var thing = Game.Add(new Thing("box", Of(Box(default, 2, Vector3.UnitX))) { Position = new(0, 0, 9), Angles = new(0, 0, 20) });
        using var easel = new Easel(Game);
        int[] Draw(int pictures)
        {
            for (int i = 0; i < pictures; i++)
            {
                Game.Frame(1 / 60d);
                easel.Draw();
            }
            using var picture = easel.Read();
            return [.. Enumerable.Range(0, 160 * 90).Select(i => (int)picture.GetPixel(i % 160, i / 160).Red)];
        }

        var coarse = Draw(2);
        Game.Clock.Scale = 0;
        var smooth = Draw(140);
        Game.Clock.Scale = 1;
        // Twice the scale gives the finer picture that both others are measured against.
        Game.Stage.Settings = PictureSettings.Low with { Scale = 2 };
        var best = Draw(2);
        int Faults(int[] picture) => picture.Zip(best, static (a, b) => Math.Abs(a - b)).Sum();
        // Smooth must keep less than two thirds of the coarse picture's faults: with 900 before,
        // anything below 600 passes.
        Assert.True(Faults(smooth) * 3 < Faults(coarse) * 2, $"{Faults(coarse)} became {Faults(smooth)}");

        thing.Position = new(5, 0, 9);
        // A single picture has to do. At x = 5 the tilted box ends about 2.4 right of the middle,
        // so red there would be left over from the pictures before.
        Draw(1);
        using var moved = easel.Read();
        Assert.Equal("other", Strongest(moved.GetPixel(80, 45)));
    }

    [Theory, InlineData(PicturePreset.Low), InlineData(PicturePreset.High)]
    public void OutOfAHallOneSeesAndItsFloorMirrorsOnlyWhatTheDoorShowsHoweverLongOneLooks(PicturePreset preset)
    {
        Game.Stage.Settings = preset == PicturePreset.Low ? PictureSettings.Low : PictureSettings.High;
        var hall = Game.Add(new Hall(20, 8, 20) { DoorWidth = 14 });
        Vector3[] corners = [new(-10, 0, -10), new(10, 0, -10), new(10, 0, 10), new(-10, 0, 10)];
        var floor = new Scenery { IsHall = true };
        // The order 0, 2, 1 makes the floor wind about its upward normal just as the faces of Box
        // do.
        floor.Chunks.Add(new(Ground.Polished, [new([.. corners.Select(at => new Vertex(at, Vector3.UnitY, 0, new(.3f), .7f))], [0, 2, 1, 0, 3, 2])], [9000]));
        Game.Add(floor);
        Game.Add(Of(Box(new(0, 2, 26), 12, Vector3.UnitY)));
        (eye.Thing.Position, eye.Thing.Angles) = (new(0, 2, -6), new(5, 0, 0));
        using var easel = new Easel(Game);

        // The door opens and shuts twice, so the mirror has to lose the green again and not merely
        // gain it.
        foreach (bool isOpen in new[] { false, true, false, true })
        {
            hall.DoorOpen = isOpen ? 6 : 0;
            for (int i = 0; i < 19; i++)
            {
                Game.Frame(1 / 60d);
                easel.Draw();
            }
            using var picture = easel.Read();
            Assert.Equal(isOpen, Strongest(picture.GetPixel(80, 35)) == "green");
            var below = picture.GetPixel(80, 65);
            // A margin of 8 instead of Strongest's 40, as the grey floor shows only a faint green.
            Assert.Equal(isOpen, below.Green > below.Red + 8 && below.Green > below.Blue + 8);
        }
    }

    [Fact]
    public void PresetsAndSizesChangeWhileItDraws()
    {
        Game.Add(Of(Box(new(0, 0, 9), 2, Vector3.UnitX)));
        (Game.Stage.Air.Wet, Game.Stage.Air.Rain, Game.Stage.Air.Dark) = (1, 1, 1);
        using var easel = new Easel(Game);
        foreach (var settings in new[] { PictureSettings.Low, PictureSettings.High, PictureSettings.Medium with { ShadowDistance = 0, Occlusion = true, MipLimit = 2 }, PictureSettings.Low })
            foreach (var (width, height) in new[] { (160, 90), (0, 0), (1, 1), (7, 300) })
            {
                Game.Stage.Settings = settings;
                Game.Frame(1 / 60d);
                easel.Draw(width, height);
            }
        easel.Draw();

        // OpenGL keeps an error until it is asked for, so one question at the end can still find
        // what an earlier picture caused.
        Assert.Equal(Silk.NET.OpenGL.GLEnum.NoError, easel.Fault);
        using var picture = easel.Read();
        Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
    }

    /// A post of which one column is left darkened the wall behind it as if it went on.
    [Fact]
    public void WhatLeavesThePictureDoesNotDarkenItsEdge()
    {
        const int beside = 3;
        Game.Stage.Settings = PictureSettings.High;
        var post = new Roadmirth.Models.MeshBuilder();
        post.Box(new(-5.15f, 0, 5.2f), new(1, 20, 1), Vector3.One);
        Game.Add(Of(Box(new(0, 0, 506), 500, Vector3.One)));
        using var wall = Picture();
        Game.Add(Of(post.ToMesh()));
        using var both = Picture();
        // This guards the scene: if the post missed column 0, the next check would pass without
        // testing anything.
        Assert.NotEqual(wall.GetPixel(0, 45), both.GetPixel(0, 45));
        // Three columns further in, the wall may be at most 8 darker than without the post;
        // brighter is allowed.
        Assert.InRange(both.GetPixel(beside, 45).Green, wall.GetPixel(beside, 45).Green - 8, 255);
    }
}
