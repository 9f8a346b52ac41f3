using SkiaSharp;

namespace Roadmirth.Tests;

/// Nothing may jump or crawl while one drives by.
[Collection("Window")]
public sealed class MotionTests : DrawingTest
{
    /// From afar a wood is drawn with its neighbours. Where that ends, its trees come softly as well.
    [Fact]
    public void AFarWoodTurnsIntoTreesSoftly()
    {
        var pieces = new World.Pieces(new(100), new([]));
        foreach (float x in (ReadOnlySpan<float>)[0, 90])
            pieces.Chunks.Add(new(Ground.Solid, [Box(new(x, 60, 460), 40, Vector3.UnitX), Box(new(x, -30, 460), 40, Vector3.UnitY)], [700, float.MaxValue]));
        World.FarLand.Join(pieces, null);
        var scenery = new Scenery();
        scenery.Chunks.AddRange(pieces.Chunks);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        Assert.Equal([false, false, true], [HasTrees(from: 0, pictures: 3), HasTrees(from: 40, pictures: 1), HasTrees(from: 40, pictures: 80)]);

        bool HasTrees(float from, int pictures)
        {
            eye.Thing.Position = new(0, 0, from);
            for (int i = 0; i < pictures; i++)
            {
                Game.Frame(1 / 60d);
                easel.Draw();
            }
            using var picture = easel.Read();
            return picture.Pixels.Any(static pixel => Strongest(pixel) == "red");
        }
    }

    /// Neither does one see into a thing while its levels change, nor is there a moment without it.
    [Theory]
    [InlineData(false, PicturePreset.Low)]
    [InlineData(true, PicturePreset.Low)]
    [InlineData(true, PicturePreset.High)]
    public void WhatChangesItsDetailStaysWhole(bool isFlower, PicturePreset preset)
    {
        const float change = 20, steps = 60;
        Game.Stage.Settings = preset == PicturePreset.Low ? PictureSettings.Low : PictureSettings.High;
        var near = new Roadmirth.Models.MeshBuilder { Share = 1 };
        near.Box(Vector3.Zero, new(9), Vector3.UnitY);
        if (!isFlower) near.Box(Vector3.Zero, new(7), Vector3.UnitX);
        var scenery = new Scenery();
        scenery.Put(new("thing", [near.ToMesh(), Box(Vector3.Zero, 3, Vector3.UnitY)], [change, 90], Shadow: false, Small: isFlower) { Bloom = isFlower ? Vector3.UnitY : null }, Vector3.Zero, 0);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        float from = change * (preset == PicturePreset.Low ? .65f : 3) + 16;
        for (int i = 0; i < steps; i++)
        {
            eye.Thing.Position = new(0, 0, i * .4f - from);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            Assert.True(Strongest(picture.GetPixel(80, 45)) == "green", $"picture {i}: {picture.GetPixel(80, 45)}");
        }
    }

    /// A yard at the end of sight would jump into the land.
    [Fact]
    public void WhatLiesFlatComesSoftly()
    {
        var scenery = Of(Box(new(0, -500, 0), 500, new(.3f)));
        scenery.Chunks.Add(new(Ground.Yard, [Box(new(0, -9.9f, 30), 10, Vector3.UnitX)], [60]));
        Game.Add(scenery);
        eye.Thing.Angles = new(6, 0, 0);
        TurnsRedSoftly("other", new(0, 4, -20));
    }

    /// The windows of a far house, which lie a little before those that take their place.
    [Fact]
    public void WhatStandsOutOfItsFinerShapeGoesSoftly()
    {
        const float half = 20, before = .02f; // metres
        var scenery = new Scenery();
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 0, half), half, Vector3.UnitX), Box(new(0, 0, half - before), half, Vector3.UnitY)], [100, 900]));
        Game.Add(scenery);
        TurnsRedSoftly("green", new(0, 0, -60));
    }

    /// The finer wall that comes over the plainer one hid it, until it was whole.
    [Fact]
    public void WhatIsWrittenOnAWallStaysWhileThatChangesItsDetail()
    {
        const float half = 20, before = .04f; // metres
        var scenery = new Scenery();
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 0, half), half, Vector3.UnitY), Box(new(0, 0, half), half, Vector3.UnitY)], [200, 900]));
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 0, 3 - before), 3, Vector3.UnitX)], [900]));
        Game.Add(scenery);
        using var easel = new Easel(Game);
        for (int i = 0; i < 30; i++)
        {
            eye.Thing.Position = new(0, 0, i < 3 ? -115 : -105);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            Assert.True(Strongest(picture.GetPixel(80, 45)) == "red", $"picture {i}: {picture.GetPixel(80, 45)}");
        }
    }

    /// On a tower far away, whose wall stays as it is: the old ones sank into that.
    [Fact]
    public void LettersStayWhileTheyChangeTheirStrokes()
    {
        const float half = 20, change = 240;
        Game.Stage.Settings = PictureSettings.High;
        var scenery = new Scenery();
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 0, half), half, Vector3.UnitY)], [900]));
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 0, 5 - .06f), 5, Vector3.UnitX), Box(new(0, 0, 5 - .3f), 5, Vector3.UnitX)], [change, 900]));
        Game.Add(scenery);
        using var easel = new Easel(Game);
        for (int i = 0; i < 40; i++)
        {
            eye.Thing.Position = new(0, 0, -1.5f * change - 5 + i * .5f);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            Assert.True(Strongest(picture.GetPixel(80, 45)) == "red", $"picture {i}: {picture.GetPixel(80, 45)}");
        }
    }

    /// What one sees there becomes something else as he comes ten metres nearer, so slowly that he doesn't notice.
    void TurnsRedSoftly(string before, Vector3 far)
    {
        const int least = 20; // pictures
        using var easel = new Easel(Game);
        var seen = new List<SKColor>();
        for (int i = 0; i < 80; i++)
        {
            eye.Thing.Position = i < 3 ? far : far + new Vector3(0, 0, 10);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            seen.Add(picture.GetPixel(80, 45));
        }
        Assert.Equal([before, "red"], [Strongest(seen[0]), Strongest(seen[^1])]);
        Assert.InRange(seen.Distinct().Count(), least, seen.Count);
    }

    /// Far from the middle of the world, too.
    [Fact]
    public void ShadowsStandStillWhileTheSunMoves()
    {
        const float turn = 6e-5f; // in a thirtieth of a second, where a day lasts an hour
        const int few = 3000;
        var scenery = Of(Box(new(0, -500, 0), 500, Vector3.One));
        for (int i = 0; i < 5; i++) scenery.Chunks.Add(new(Ground.Solid, [Box(new(i * 1.3f - 2.6f, 4, 9), .3f, Vector3.One)], [900], Shadow: true));
        Game.Add(new Thing("world", scenery) { Position = new(1700, 0, 1300) });
        (eye.Thing.Position, eye.Thing.Angles) = (new(1700, 6, 1300), new(35, 0, 0));
        Assert.InRange(Changes(60, i => Game.Stage.Air.ToSun = Vector3.Normalize(new(MathF.Sin(.5f + i * turn), 1.2f, -MathF.Cos(.5f + i * turn)))), 0, few);
    }

    /// On weak computers a shadow's texels are as wide as a hand.
    [Fact]
    public void TheShadowOfWhoDrivesStandsStillBeforeHim()
    {
        const int few = 600;
        const float slab = 2; // metres: half of each that the road is made of
        Game.Add(Of([.. from x in Enumerable.Range(-5, 11) from z in Enumerable.Range(-5, 15) select Box(new(2 * x * slab, -slab, 2 * z * slab), slab, Vector3.One)]));
        var truck = Game.Add(new Thing("truck", new ModelView(Model.Of(new("truck", [Box(new(0, 1.5f, 0), 1.2f, Vector3.One)], [900], Shadow: true)))));
        eye.Watches.Add(truck);
        eye.Thing.Angles = new(35, 0, 0);
        Game.Stage.Air.ToSun = Vector3.Normalize(new(1, 1.2f, -.3f));
        Assert.InRange(Changes(20, i =>
        {
            truck.Position = new(0, 0, i * .467f);
            eye.Thing.Position = truck.Position + new Vector3(0, 6, -8);
        }), 0, few);
    }

    /// Nor do those of what he passes jump to and fro.
    [Fact]
    public void AShadowStandsStillWhileSomebodyDrivesPast()
    {
        var scenery = Of([.. from x in Enumerable.Range(-5, 11) from z in Enumerable.Range(-5, 15) select Box(new(4 * x, -2, 4 * z), 2, Vector3.One)]);
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 5, 9), 1.5f, Vector3.One)], [900], Shadow: true));
        Game.Add(scenery);
        var truck = Game.Add(new Thing("truck", new ModelView(Model.Of(new("truck", [Box(default, .001f, Vector3.One)], [900], Shadow: true)))));
        eye.Watches.Add(truck);
        (eye.Thing.Position, eye.Thing.Angles) = (new(0, 6, -8), new(35, 0, 0));
        Game.Stage.Air.ToSun = Vector3.Normalize(new(1, 1.2f, -.3f));
        Assert.Equal(0, Changes(20, i => truck.Position = new(0, 0, i * .467f)));
    }

    /// How much differs from picture to picture, over so many of them.
    int Changes(int pictures, Action<int> move)
    {
        using var easel = new Easel(Game);
        SKColor[] last = [];
        int changes = 0;
        for (int i = 0; i < pictures; i++)
        {
            move(i);
            Game.Frame(1 / 30d);
            easel.Draw();
            using var picture = easel.Read();
            var now = picture.Pixels;
            changes += last.Zip(now, static (a, b) => Math.Abs(a.Green - b.Green)).Sum();
            last = now;
        }
        return changes;
    }
}
