/*
 * Draws small scenes and reads single pixels back to check that thin things, their shadows and new
 * lamps look steady from picture to picture. Most tests build a scene, move the eye or the time a
 * little, draw with an `Easel` and compare the brightness of the pictures among themselves, not
 * with a stored picture. The one on the falling post draws nothing and looks at the mesh alone.
 * Failed comparisons print the measured values.
 */
namespace Roadmirth.Tests;

/// What is about as thin as a weak computer's pixel.
[Collection("Window")]
public sealed class BeamTests : DrawingTest
{
    /// The arms of power poles were there in one picture and gone, or twice as thick, in the next.
    [Fact]
    public void AFarBeamIsAsThickInEveryPicture()
    {
        const float high = 5, thick = .4f;
        var scenery = new Scenery();
        scenery.Put(new("pole", [Box(new(0, high + thick / 2, 0), thick / 2, Vector3.Zero)], [900], Shadow: false, Thin: true) { Beam = high }, new(0, 0, 24), 0);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        // Twelve pictures, the eye rising .07 m each time, so that the beam's edges fall
        // differently on the rows. Each sums how far column 80, through the beam, differs from
        // column 30 beside it, which measures thickness even where an edge is spread over two
        // rows.
        int[] dark = [.. Enumerable.Range(0, 12).Select(i =>
        {
            eye.Thing.Position = new(0, high + i * .07f, 0);
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            return Enumerable.Range(0, 90).Sum(row => Math.Abs(picture.GetPixel(80, row).Green - picture.GetPixel(30, row).Green));
        })];
        Assert.True(dark.Min() > .75 * dark.Max(), string.Join(" ", dark));
    }

    /// Each picture showed another side of a power pole: it was orange and black in turns.
    [Fact]
    public void AFarPostIsAsBrightInEveryPicture()
    {
        var post = new Roadmirth.Models.MeshBuilder { LitAs = Roadmirth.Models.MeshBuilder.AsSeen };
        post.Tube(new(0, -5, 0), new(0, 5, 0), .3f, .3f, 3, Vector3.One, false);
        var scenery = new Scenery();
        scenery.Put(new("post", [post.ToMesh()], [900], Shadow: false, Thin: true), new(0, 0, 30), 0);
        Game.Add(scenery);
        using var easel = new Easel(Game);
        // With the sun ahead one sees the post's shaded side, with the sun at one's back its lit
        // side. Each may vary by less than 20 over the twelve pictures, and the lit side must stay
        // more than 30 above the shaded one, so an even but unlit post fails too.
        var (before, behind) = (Seen(new(.5f, .5f, 1)), Seen(new(.5f, .5f, -1)));
        Assert.True(before.Max() < before.Min() + 20 && behind.Max() < behind.Min() + 20 && behind.Min() > before.Max() + 30, $"{string.Join(" ", before)}, {string.Join(" ", behind)}");

        int[] Seen(Vector3 toSun)
        {
            Game.Stage.Air.ToSun = Vector3.Normalize(toSun);
            return [.. Enumerable.Range(0, 12).Select(i =>
            {
                eye.Thing.Position = new(i * .04f, 0, 0);
                Game.Frame(1 / 60d);
                easel.Draw();
                using var picture = easel.Read();
                // The post shifts as the eye moves aside, so its column is sought: the one of 76
                // to 83 that differs most from the background. `is var there` always matches and
                // just names it, so the 0 is never returned.
                return Enumerable.Range(76, 8).MaxBy(column => Math.Abs(picture.GetPixel(column, 45).Red - picture.GetPixel(30, 45).Red)) is var there ? (int)picture.GetPixel(there, 45).Red : 0;
            })];
        }
    }

    /// As a model it needs sides that look somewhere, or it would be black.
    [Fact]
    public void APostThatFallsHasSides()
    {
        var post = new Roadmirth.Models.MeshBuilder { LitAs = Roadmirth.Models.MeshBuilder.AsSeen };
        post.Tube(Vector3.Zero, Vector3.UnitY, .3f, .3f, 3, Vector3.One, false);
        var fallen = Model.Of(new("post", [post.ToMesh()], [900], Shadow: false));
        Assert.All(fallen.Levels[0].Pieces[0].Mesh.Load().Vertices, static corner => Assert.InRange(corner.Normal.Length(), .9f, 1.1f));
    }

    /// By a low sun it was a row of dashes.
    [Fact]
    public void ARailThrowsAWholeLine()
    {
        const float thick = .1f;
        Game.Stage.Settings = SettingsManager.GetPicture(new() { graphicsQuality = (int)PicturePreset.Low, shadowQuality = 1, renderScale = 1 });
        // The light falls .36 for each 1 along z, so the shadow of a rail 1.2 m up lies about 1.2
        // / .36 = 3.3 m further along z.
        Game.Stage.Air.ToSun = Vector3.Normalize(new(0, .36f, -1));
        var rail = new Roadmirth.Models.MeshBuilder { Pose = Matrix4x4.CreateRotationY(.1f) * Matrix4x4.CreateTranslation(0, 1.2f, 15) };
        rail.Box(Vector3.Zero, new(30, thick, thick), Vector3.One);
        var scenery = Of(Box(new(0, -500, 0), 500, new(.3f)));
        scenery.Chunks.Add(new(Ground.Solid, [rail.ToMesh()], [900], Shadow: true));
        Game.Add(scenery);
        (eye.Thing.Position, eye.Thing.Angles, eye.FieldOfView) = (new(0, 12, 4), new(43, 0, 0), 24);
        using var picture = Picture();
        // Takes the darkest pixel of each column. A gap between dashes would leave a column with
        // nothing dark, so even the brightest of these must be more than 15 below the lit ground
        // at the picture's bottom.
        int[] dark = [.. Enumerable.Range(10, 140).Select(column => Enumerable.Range(0, 90).Min(row => (int)picture.GetPixel(column, row).Green))];
        Assert.True(dark.Max() < picture.GetPixel(80, 89).Green - 15, string.Join(" ", dark));
    }

    /// Weak computers show four lamps at once. When others went out of sight, a car's pool of light was on the road within a picture.
    [Fact]
    public void ALampThatTakesAnothersPlaceComesSoftly()
    {
        (Game.Stage.Air.Dark, Game.Stage.Air.ToSun) = (1, Vector3.UnitY);
        Game.Add(Of(Box(new(0, -502, 0), 500, new(.5f))));
        // These take up the four places. They stand behind the eye and reach just 2 m, so the
        // measured pixel owes them nothing when they go.
        var others = Enumerable.Range(0, 4).Select(i => Game.Add(new Thing("Other", new Beam { Angle = 180, Reach = 2, Strength = 200 }) { Position = new(i, 0, -9) })).ToArray();
        Game.Add(new Thing("Coming", new Beam { Angle = 180, Reach = 20, Strength = 3 }) { Position = new(0, 2, 9) });
        eye.Thing.Angles = new(20, 0, 0);
        using var easel = new Easel(Game);
        int before = Bright();
        foreach (var other in others) other.Destroy();
        int first = Bright(), last = first;
        // A further second of pictures, enough for the new lamp to come up fully.
        for (int i = 0; i < 60; i++) last = Bright();
        Assert.True(last > before + 40, $"{before} {last}");
        // The first picture may show at most half of the rise: from 40 to 100 in the end, no more
        // than 70.
        Assert.InRange(first, before, before + (last - before) / 2);

        int Bright()
        {
            // Each call moves the game on by a picture, so the number and order of calls decide
            // what is measured.
            Game.Frame(1 / 60d);
            easel.Draw();
            using var picture = easel.Read();
            return picture.GetPixel(80, 60).Green;
        }
    }
}
