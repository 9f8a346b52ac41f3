using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// One drives past trees all day: their crowns keep their outline.
[Collection("Window")]
public sealed class CrownTests : DrawingTest
{
    readonly Dictionary<string, Lazy<Trees.Kind>> trees = Trees.Sow();

    /// Reach: how much farther than its shape says a level is seen with this preset, in so small a picture.
    [Theory]
    [InlineData("oak", PicturePreset.Low, 1, .65f)]
    [InlineData("poplar", PicturePreset.Low, 1, .65f)]
    [InlineData("oak", PicturePreset.High, 0, 1.5f)]
    public void CrownsLookTheSameRightBeforeAndAfterTheyChangeTheirDetail(string kind, PicturePreset preset, int level, float reach)
    {
        const float aside = .002f;
        const int clear = 24, few = 20; // of 255; pixels
        Game.Stage.Settings = preset == PicturePreset.Low ? PictureSettings.Low : PictureSettings.High;
        Game.Stage.Air.Wind = default;
        var tree = trees[kind].Value.Shapes[0];
        var scenery = new Scenery();
        scenery.Put(tree, Vector3.Zero, 0);
        Game.Add(scenery);
        eye.Thing.Angles = new(-10, 0, 0);
        using var easel = new Easel(Game);
        Assert.InRange(Shades(aside).Zip(Shades(-aside)).Count(static one => Math.Abs(one.First - one.Second) > clear), 0, few);

        int[] Shades(float farther)
        {
            const int settles = 40; // pictures
            eye.Thing.Position = new(0, 0, -tree.Until[level] * reach - farther);
            for (int i = 1; i < settles; i++) Next(easel);
            return [.. Next(easel).Select(static pixel => (int)pixel.Green)];
        }
    }

    /// From afar a tree that stands alone is a part of the land, and a thing by itself from nearby. Like: up to which share both may differ.
    [Theory]
    [InlineData("spruce", 0, .02f)]
    [InlineData("pine", 3, .02f)]
    [InlineData("oak", 0, .14f)]
    [InlineData("umbrella pine", 0, .14f)]
    [InlineData("poplar", 1, .14f)]
    [InlineData("olive", 1, .14f)]
    public void ATreeAloneIsAsLargeAndAsLightWhenOneComesNear(string name, int shape, float like)
    {
        const float size = 1.3f, turn = 70;
        Vector3 tint = new(.9f, 1, .8f);
        (Game.Stage.Settings, Game.Stage.Air.Wind) = (PictureSettings.Low with { ShadowDistance = 0 }, default);         // it changes where they end
        (eye.Thing.Position, eye.Thing.Angles, eye.FieldOfView) = (new(0, 8, -63), new(2, 0, 0), 17);
        var kind = trees[name].Value;
        var (wood, near, far) = (new MeshBuilder(), new Scenery(), new Scenery());
        TreeShapes.Alone(wood, kind, shape, Vector3.Zero, size, turn, tint);
        far.Chunks.Add(new(Ground.Solid, [wood.ToMesh()], [900]) { LeafyLevels = 1 });
        near.Put(kind.Shapes[shape], Vector3.Zero, turn, size, tint);
        using var easel = new Easel(Game);
        var sky = Shades();
        var (isLarge, isLight) = Seen(near);
        var (large, light) = Seen(far);
        Assert.InRange(large / isLarge, 1 - like, 1 + like);
        Assert.InRange(light / isLight, 1 - like, 1 + like);

        (float Large, float Light) Seen(Scenery scenery)
        {
            const int clear = 10; // of 255
            var thing = new Thing(name, scenery);
            Game.Add(thing);
            int[] tree = [.. Shades().Zip(sky).Where(static one => Math.Abs(one.First - one.Second) > clear).Select(static one => one.First)];
            thing.Destroy();
            return (tree.Length, (float)tree.Average());
        }

        int[] Shades() => [.. Next(easel).Select(static pixel => (int)pixel.Green)];
    }

    /// Farther away a crown has fewer masses, and no leaves. Apart: share of its outline that only one of both levels has.
    [Theory]
    [InlineData("umbrella pine", 0)]
    [InlineData("cypress", 0)]
    [InlineData("poplar", 0)]
    [InlineData("oak", 1)]
    [InlineData("linden", 0)]
    public void AFarTreeHasTheOutlineThatOneSeesFromNearby(string name, int shape)
    {
        const float apart = .22f, like = .15f;
        (eye.Thing.Position, eye.FieldOfView) = (new(0, 5.5f, -63), 17);
        var levels = trees[name].Value.Shapes[shape].Levels;
        using var easel = new Easel(Game);
        var (near, far) = (Outline(easel, levels[^2]), Outline(easel, levels[^1]));
        float large = near.Count(static one => one);
        Assert.InRange(near.Zip(far).Count(static one => one.First != one.Second) / large, 0, apart);
        Assert.InRange(far.Count(static one => one) / large, 1 - like, 1 + like);
    }

    /// Its boughs are ragged, and far ones are not.
    [Theory]
    [InlineData("spruce", 0)]
    [InlineData("spruce", 1)]
    [InlineData("larch", 2)]
    [InlineData("pine", 3)]
    public void AFirOfAFarWoodHasTheOutlineThatOneSeesFromNearby(string name, int shape)
    {
        const float apart = .38f, like = .25f;
        (eye.Thing.Position, eye.FieldOfView) = (new(0, 5.5f, -63), 10.4f);
        var kind = trees[name].Value;
        using var easel = new Easel(Game);
        var near = Outline(easel, kind.Boughs[shape]);
        float large = near.Count(static one => one);
        foreach (var level in (Mesh[])[kind.Tiers[shape], kind.Cones[shape], kind.Shapes[shape].Levels[^1]])
        {
            var far = Outline(easel, level);
            Assert.InRange(near.Zip(far).Count(static one => one.First != one.Second) / large, 0, apart);
            Assert.InRange(far.Count(static one => one) / large, 1 - like, 1 + like);
        }
    }

    /// Its trunk is half as wide as a pixel there.
    [Theory]
    [InlineData("umbrella pine")]
    [InlineData("pine")]
    public void NoFarCrownHangsInTheSky(string name)
    {
        const int wide = 160, trunk = 3; // pixels
        const float away = 80, step = .13f;
        using var easel = new Easel(Game);
        for (int i = 0; i < 8; i++)
        {
            eye.Thing.Position = new(i * step, 1.5f, -away); // its foot is just below the middle
            var tree = Outline(easel, trees[name].Value.Shapes[0].Levels[^1]);
            for (int row = 45 - trunk; row < 45; row++) Assert.Contains(true, tree[(row * wide)..((row + 1) * wide)]);
        }
    }

    /// Which pixels show a tree that looks like this.
    bool[] Outline(Easel easel, Mesh level)
    {
        const int clear = 8; // of 255
        (Game.Stage.Settings, Game.Stage.Air.Wind) = (PictureSettings.Low with { ShadowDistance = 0 }, default);
        var scenery = new Scenery();
        scenery.Put(new Prop("tree", [level], [1e9f], false), Vector3.Zero, 40);
        var sky = Next(easel);
        var thing = Game.Add(new Thing("Tree", scenery));
        var tree = Next(easel);
        thing.Destroy();
        return [.. tree.Zip(sky).Select(static one => Math.Abs(one.First.Green - one.Second.Green) + Math.Abs(one.First.Red - one.Second.Red) > clear)];
    }

    SkiaSharp.SKColor[] Next(Easel easel)
    {
        Game.Frame(1 / 60d);
        easel.Draw();
        using var picture = easel.Read();
        return picture.Pixels;
    }
}
