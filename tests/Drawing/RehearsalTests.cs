/*
 * Checks that shaders and meshes are ready before a picture needs them. Some tests draw through a
 * View into an unseen window, where preparing has to go on beside the pictures shown. The others
 * call Prepare on an Easel themselves, then look at the stage's progress, at the meshes' copies or
 * at the log. Where loading is tested, IsLoading is set before the first frame.
 */
using Roadmirth.Engine.Desktop;

namespace Roadmirth.Tests;

/// What would hold up a picture is done before it.
[Collection("Window")]
public sealed class RehearsalTests : DrawingTest
{
    /// Behind the loading screen everything that a drive may show is drawn once.
    [Fact]
    public void NobodySeesARehearsal()
    {
        const byte dark = 40;
        using var window = new Window("test", 160, 90, isSeen: false);
        using var shot = new Shot(window.Gl, 160, 90);
        using var view = new View(window.Gl);
        eye.Thing.Destroy();
        Game.Stage.IsLoading = true;
        // The first round only fills the target, which holds nothing of ours yet; from the second
        // on, what is read must be dark near its top.
        for (int i = 0; i < 4; i++)
        {
            Game.Frame(1 / 60d);
            view.Draw(Game.Stage, 160, 90, shot.Target, before: () =>
            {
                using var shown = shot.Read();
                Assert.True(i == 0 || shown.GetPixel(80, 10).Blue < dark, $"picture {i}: {shown.GetPixel(80, 10)}");
            });
        }
    }

    /// Its shaders take seconds where there is no graphics card.
    [Fact]
    public void OtherSettingsAreRehearsedWhileThePictureGoesOn()
    {
        Game.Add(Of(Box(new(0, 0, 9), 2, Vector3.UnitX), Box(new(0, 90, 350), 9, Vector3.One)));      // far land throws shadows on strong computers alone
        using var window = new Window("test", 160, 90, isSeen: false);
        using var shot = new Shot(window.Gl, 160, 90);
        using var view = new View(window.Gl);
        // The number of draws under the first settings is the mark by which the loop below knows
        // that the old way of drawing is still in use.
        int pictures = 0, coarse = Draw();
        Game.Stage.Settings = PictureSettings.High;
        while (Draw() == coarse) Assert.InRange(++pictures, 0, 2000);
        // If the new settings took hold at once, the count would change within a few pictures and
        // nothing would have been prepared in between.
        Assert.True(pictures > 20, $"{pictures} pictures");
        Assert.Same(PictureSettings.High, Game.Stage.Settings);

        // Returns the number of draws of one picture, and fails if the red box is missing from its
        // middle, so each picture on the way to the new settings is checked too.
        int Draw()
        {
            Game.Frame(1 / 60d);
            view.Draw(Game.Stage, 160, 90, shot.Target);
            using var picture = shot.Read();
            Assert.Equal("red", Strongest(picture.GetPixel(80, 45)));
            return Game.Stage.Costs.Draws;
        }
    }

    [Fact]
    public void AModelIsOnTheCardBeforeAnyoneTurnsToIt()
    {
        // Two meshes, though alike, because each holds its own Copy and both levels are looked at
        // in the end.
        var (mesh, far) = (Box(Vector3.Zero, 1, Vector3.UnitX), Box(Vector3.Zero, 1, Vector3.UnitX));
        var model = new Model { Name = "cab", Joints = [new("body", default, Vector3.UnitY)], Levels = [new(5, [new(0, Slot.Trim, mesh)]), new(900, [new(0, Slot.Trim, far)])], Min = -Vector3.One, Max = Vector3.One };
        Game.Add(new Thing("behind", new ModelView(model) { IsInside = true }) { Position = new(0, 0, -5) });
        using var easel = new Easel(Game);

        // Nothing is drawn here, so the copies can only come from preparing.
        for (int i = 0; i < 10; i++) easel.Prepare();

        Assert.NotNull(mesh.Copy);
        Assert.NotNull(far.Copy);
    }

    [Theory, InlineData(1, PicturePreset.Low), InlineData(2, PicturePreset.Medium), InlineData(3, PicturePreset.High)]
    public void EveryShaderCanBeBuiltWhileLoading(int maps, PicturePreset preset)
    {
        Game.Stage.IsLoading = true;
        Game.Stage.Settings = new() { Preset = preset, ShadowMaps = maps, Effects = preset != PicturePreset.Low, Occlusion = preset == PicturePreset.High };
        using var easel = new Easel(Game);
        Game.Frame(1 / 60d);

        // The first call is made whatever Prepared says beforehand; after it the loop ends at 1,
        // or gives up after 20 calls.
        for (int i = 0; i < 20 && (i == 0 || Game.Stage.Prepared < 1); i++) easel.Prepare();

        Assert.Equal(1, Game.Stage.Prepared);
    }

    /// Each would hold up the first picture that needs it.
    [Fact]
    public void ADriveToAWoodNeedsNoShaderThatIsNew()
    {
        Game.Stage.IsLoading = true;
        // The log starts empty here, so any text written from now on, while preparing or while
        // driving, fails the test.
        Game.Log.Lines = new();
        using var easel = new Easel(Game);
        Game.Frame(1 / 60d);
        for (int i = 0; i < 20 && (i == 0 || Game.Stage.Prepared < 1); i++) easel.Prepare();
        Game.Stage.IsLoading = false;
        var scenery = new Scenery();
        // Each ground gets a near and a far mesh, and the drive passes the 100 m between them: the
        // chunks are 300 m away at first and 45 m at the end.
        foreach (var ground in new[] { Ground.Soil, Ground.Yard, Ground.Road, Ground.Solid })
            scenery.Chunks.Add(new(ground, [Box(new(0, 0, 300), 20, Vector3.UnitX), Box(new(0, 0, 300), 20, Vector3.UnitY)], [100, 9000]) { LeafyLevels = ground == Ground.Solid ? 2 : 0 });
        scenery.Put(new("tree", [Box(Vector3.Zero, 2, Vector3.UnitX), Box(Vector3.Zero, 2, Vector3.UnitY)], [100, 9000], Shadow: true), new(0, 0, 280), 0);
        Game.Add(scenery);
        Game.Add(new Thing("lamp", new Beam { Angle = 180, Reach = 60 }) { Position = new(0, 0, 270) });

        // Day and night, dry and wet, with 18 places each, make 72 pictures, so that the lamp, the
        // tree and the grounds are met in each of the four.
        foreach (float dark in new[] { 0f, 1f })
            foreach (float wet in new[] { 0f, 1f })
                for (int z = 0; z < 270; z += 15)
                {
                    (Game.Stage.Air.Dark, Game.Stage.Air.Sheen) = (dark, wet);
                    eye.Thing.Position = new(0, 0, z);
                    Game.Frame(1 / 10d);
                    easel.Draw();
                }

        var late = string.Join("; ", Enumerable.Range(0, (int)Game.Log.Lines.Next).Select(i => Game.Log.Lines[i].Text));
        Assert.True(late == "", late);
    }
}
