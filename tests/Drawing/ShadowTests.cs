namespace Roadmirth.Tests;

/// Who throws a shadow, and how far away it is seen.
[Collection("Window")]
public sealed class ShadowTests : DrawingTest
{
    /// What hangs near the eye throws it where another map is asked.
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AShadowGoesOnFromMapToMap(bool isThere)
    {
        const int row = 52; // of the ground 50 m away
        Game.Stage.Settings = PictureSettings.Low with { ShadowMaps = 2, ShadowDistance = 160 };
        Game.Stage.Air.ToSun = Vector3.Normalize(new(0, .5f, -1));
        var scenery = Of(Box(new(0, -500, 0), 500, Vector3.One));
        if (isThere) scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 14, 24), 3, Vector3.One)], [900], Shadow: true));
        Game.Add(scenery);
        eye.Thing.Position = new(0, 4, 0);
        using var picture = Picture();
        Assert.Equal(isThere, picture.GetPixel(80, row).Green < picture.GetPixel(20, row).Green - 20);
    }

    /// Far below a bridge another map is asked than beside it.
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AShadowFallsIntoAValley(bool isThere)
    {
        const int row = 55, column = 91; // of the ground 50 m away
        Game.Stage.Settings = PictureSettings.Low with { ShadowMaps = 2, ShadowDistance = 160 };
        Game.Stage.Air.ToSun = Vector3.Normalize(new(0, .5f, -1));
        var land = Box(new(0, -520, 0), 500, Vector3.One);
        var scenery = Of(land);
        scenery.Chunks.Add(new(Ground.Soil, [Box(new(0, -521, 0), 500, Vector3.One)], [9000], Tile: new(Ground.Soil, [land], [9000], From: 9000)));
        if (isThere) scenery.Chunks.Add(new(Ground.Solid, [Box(new(6, 0, 8), 2, Vector3.One)], [900], Shadow: true));
        Game.Add(scenery);
        (eye.Thing.Position, eye.Thing.Angles) = (new(0, 4, 0), new(20, 0, 0));
        using var picture = Picture();
        Assert.Equal(isThere, picture.GetPixel(column, row).Green < picture.GetPixel(160 - column, row).Green - 20);
    }

    /// On weak computers too it lies across the road long before one drives over it.
    [Fact]
    public void ThePoleAheadThrowsItsShadow()
    {
        const int row = 52; // of the ground 50 m away
        Game.Stage.Air.ToSun = Vector3.Normalize(new(0, .5f, -1));
        var scenery = Of(Box(new(0, -500, 0), 500, Vector3.One));
        scenery.Put(new("pole", [Box(new(0, 14, 0), 3, Vector3.One)], [900], Shadow: true, Thin: true), new(0, 0, 24), 0);
        Game.Add(scenery);
        eye.Thing.Position = new(0, 4, 0);
        using var picture = Picture();
        Assert.True(picture.GetPixel(80, row).Green < picture.GetPixel(20, row).Green - 20);
    }

    /// The trees that a far wood stands in for throw their own, and its own would vanish at once when one comes near.
    [Fact]
    public void WhatIsOnlySeenFromAfarThrowsNoShadowNearby()
    {
        const int row = 52; // of the ground 50 m away
        Game.Stage.Air.ToSun = Vector3.Normalize(new(0, .5f, -1));
        var scenery = Of(Box(new(0, -500, 0), 500, Vector3.One));
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, 14, 24), 3, Vector3.One)], [900], Shadow: true, From: 115));
        Game.Add(scenery);
        eye.Thing.Position = new(0, 4, 0);
        using var picture = Picture();
        Assert.Equal(picture.GetPixel(20, row).Green, picture.GetPixel(80, row).Green, tolerance: 3f);
    }

    /// In the evening that of a single crown was metres longer from one picture to the next.
    [Theory]
    [InlineData(PicturePreset.Low, 60)]
    [InlineData(PicturePreset.High, 22)]
    public void ShadowsGrowWhereAFarWoodTurnsIntoTrees(PicturePreset preset, float from)
    {
        Game.Stage.Settings = preset == PicturePreset.Low ? PictureSettings.Low : PictureSettings.High;
        Game.Stage.Air.ToSun = Vector3.Normalize(new(-1, .4f, 0));
        var scenery = Of(Box(new(0, -500, 0), 500, new(.3f)));
        var wood = new Chunk(Ground.Solid, [Box(new(0, 1, 40), 1, Vector3.One)], [900], Shadow: true, From: from);
        scenery.Chunks.Add(wood);
        scenery.Put(new("tree", [Box(new(0, 2, 0), 2, Vector3.One)], [900], Shadow: true), new(0, 0, 40), 0, tile: wood);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        var dark = new List<int>();
        for (int i = 0; i < 80; i++)
        {
            (eye.Thing.Position, eye.Thing.Angles) = (new(0, 12, i < 3 ? 0 : 10), new(22, 0, 0));
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            int ground = picture.GetPixel(20, 80).Green;
            dark.Add(picture.Pixels.Count(pixel => pixel.Green < ground - 15));
        }
        Assert.True(dark[^1] > 1.5 * dark[4] && dark.Skip(3).Distinct().Count() > 5, string.Join(" ", dark));
    }

    /// Until it is near: then it would begin all at once.
    [Theory]
    [InlineData("somebody", PicturePreset.Low)]
    [InlineData("bush", PicturePreset.High)]
    public void WhatIsSeenThrowsItsShadowFromFarOn(string what, PicturePreset preset)
    {
        const int foot = 80, row = 45;
        Game.Stage.Settings = SettingsManager.GetPicture(new() { graphicsQuality = (int)preset, shadowQuality = preset == PicturePreset.Low ? 1 : 4, renderScale = 1 });
        Game.Stage.Air.ToSun = Vector3.Normalize(new(-1, .5f, 0));
        var land = Of(Box(new(0, -500, 0), 500, new(.3f)));
        if (what == "bush") land.Put(new(what, [Leaves(), Leaves(), Box(Vector3.Zero, .1f, Vector3.One)], [34, 110, 200], Shadow: true), new(0, 0, 28), 0);
        else Game.Add(new Thing(what, Roadmirth.Models.Creatures.Figures.Alive("medium worker").Body) { Position = new(0, 0, 28) });
        Game.Add(land);
        (eye.Thing.Position, eye.Thing.Angles, eye.FieldOfView) = (new(0, 20, 0), new(35.5f, 0, 0), 12);
        using var picture = Picture();
        Assert.Contains(Enumerable.Range(18, 26), aside => picture.GetPixel(foot + aside, row).Green < picture.GetPixel(foot - aside, row).Green - 15);

        static Mesh Leaves()
        {
            var bush = new Roadmirth.Models.MeshBuilder { Share = 1, Fabric = Fabric.Spray };
            for (int i = 0; i < 9; i++) bush.Bunch(new(.3f * (i % 3 - 1), 1.1f, .3f * (i / 3 - 1)), .6f, Vector3.UnitY, Vector3.One, Vector3.One);
            return bush.ToMesh();
        }
    }

    /// That of a whole fence began at once, far ahead, too.
    [Fact]
    public void OfAFenceOnlyWhatIsNearThrowsItsShadow()
    {
        Game.Stage.Air.ToSun = Vector3.Normalize(new(-1, .5f, 0));
        var land = Of(Box(new(0, -500, 0), 500, new(.3f)));
        var panel = new Prop("panel", [Box(new(0, .5f, 0), .5f, Vector3.One)], [900], Shadow: true, Thin: true);
        for (int z = 1; z < 40; z++) land.Put(panel, new(0, 0, z), 0);
        Game.Add(land);
        Assert.Equal([true, false], [IsShaded(8), IsShaded(36)]);
    }

    /// From where it begins it grows. On a bank all of it had been there at once.
    [Theory, InlineData(22, false), InlineData(4, true)]
    public void TheShadowDownABankGrows(float away, bool isShaded)
    {
        const float drop = .4f;
        Game.Stage.Air.ToSun = Vector3.Normalize(new(-1, .5f, 0));
        var land = Of(Box(new(0, -500 - drop, 0), 500, new(.3f)));
        land.Put(new("panel", [Box(new(0, .5f, 0), .5f, Vector3.One)], [900], Shadow: true, Thin: true), new(0, 0, away), 0);
        Game.Add(land);
        Assert.Equal(isShaded, IsShaded(away));
    }

    /// It lost half its width from one picture to the next.
    [Fact]
    public void ThePolesShadowKeepsItsWidth()
    {
        const float seen = 3; // metres of ground across the picture
        Game.Stage.Settings = SettingsManager.GetPicture(new() { graphicsQuality = 0, shadowQuality = 1, renderScale = 1 });
        Game.Stage.Air.ToSun = Vector3.Normalize(new(.02f, .5f, -1));
        var land = Of(Box(new(0, -500, 0), 500, new(.3f)));
        var pole = new Roadmirth.Models.MeshBuilder();
        pole.Tube(Vector3.Zero, new(0, 8.6f, 0), .21f, .17f, 3, Vector3.One, false);
        land.Put(new("pole", [pole.ToMesh()], [900], Shadow: true, Thin: true), Vector3.Zero, 0);
        Game.Add(land);
        using var easel = new Easel(Game);
        var wide = new List<int>();
        for (float away = 44; away > 16; away--)
        {
            var at = new Vector3(6, 14, 3 - away);
            var to = new Vector3(0, 0, 3) - at;
            float across = new Vector2(to.X, to.Z).Length(), degree = 180 / MathF.PI;
            (eye.Thing.Position, eye.Thing.Angles) = (at, new(MathF.Atan2(-to.Y, across) * degree, MathF.Atan2(to.X, to.Z) * degree, 0));
            eye.FieldOfView = 2 * MathF.Atan(seen * 9 / 32 / to.Length()) * degree;
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            wide.Add(Enumerable.Range(0, 160).Count(x => picture.GetPixel(x, 45).Green < 70));
        }
        Assert.True(wide.Zip(wide.Skip(1)).All(static two => Math.Abs(two.First - two.Second) < 5), string.Join(" ", wide));
    }

    /// The ground so far ahead, right beside what stands on its middle.
    bool IsShaded(float away)
    {
        const float high = 20;
        (eye.Thing.Position, eye.Thing.Angles, eye.FieldOfView) = (new(1.1f, high, 0), new(MathF.Atan2(high, away) * 180 / MathF.PI, 0, 0), 3);
        using var picture = Picture();
        return picture.GetPixel(80, 45).Green < 70;
    }

    /// The map that reaches so far serves several pictures.
    [Fact]
    public void ShadowsFarAwayAreThereInEveryPicture()
    {
        const int row = 43; // of the ground 150 m away
        Game.Stage.Settings = PictureSettings.High;
        Game.Stage.Air.ToSun = Vector3.Normalize(new(.02f, 1, .01f));
        var scenery = Of(Box(new(0, -500, 0), 500, new(.2f)));
        foreach (var at in (ReadOnlySpan<Vector3>)[new(0, 40, 150), new(130, 40, 75)])
            scenery.Chunks.Add(new(Ground.Solid, [Box(at, 20, Vector3.One)], [900], Shadow: true));
        Game.Add(scenery);
        using var easel = new Easel(Game);
        for (int i = 0; i < 9; i++)
        {
            (eye.Thing.Position, eye.Thing.Angles) = (new(i * .8f, 18, 0), new(8, i is 3 or 4 or 7 ? 60 : 0, 0));
            Game.Frame(1 / 30d);
            easel.Draw();
            using var picture = easel.Read();
            Assert.True(picture.GetPixel(80, row).Green < picture.GetPixel(20, row).Green - 20, $"picture {i}");
        }
    }

    /// On a clear day the first of the maps isn't drawn: what he sees from outside lies in the others.
    [Theory, InlineData(15), InlineData(60)]
    public void ShadowsMoveWithWhatThrowsThem(float away)
    {
        float high = away / 4;
        Game.Stage.Settings = PictureSettings.High with { ShadowDistance = 125, ShadowSplits = new(.01f, .2f) };
        Game.Stage.Air.ToSun = Vector3.Normalize(new(.02f, 1, .01f));
        var scenery = Of(Box(new(0, -500, 0), 500, new(.2f)));
        scenery.Chunks.Add(new(Ground.Solid, [Box(new(0, high + 12, away), away / 8, Vector3.One)], [900], Shadow: true));
        Game.Add(scenery);
        (eye.Thing.Position, eye.Thing.Angles) = (new(0, high, 0), new(MathF.Atan2(high, away) * 180 / MathF.PI, 0, 0));
        using var easel = new Easel(Game);
        foreach (float aside in (ReadOnlySpan<float>)[0, away / 2, 0, -away / 2])
        {
            scenery.Thing.Position = new(aside, 0, 0);
            for (int i = 0; i < 2; i++)         // far away they may come a picture later
            {
                Game.Frame(1 / 30d);
                easel.Draw();
            }
            using var picture = easel.Read();
            Assert.Equal(aside == 0, picture.GetPixel(80, 45).Green < picture.GetPixel(80, 80).Green - 20);
        }
    }
}
