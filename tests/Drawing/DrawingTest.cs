/*
 * Sets up a game with a camera in it and turns its stage into pictures of 160 by 90 pixels that
 * tests can read. A test adds scenery, often built with Box and Of, then calls Picture for a
 * single image, or keeps an Easel and repeats Game.Frame, Draw and Read itself. Pixel (80, 45) is
 * the middle.
 */
using Roadmirth.Engine.Desktop;
using SkiaSharp;

namespace Roadmirth.Tests;

/// Draws small scenes for real, without a screen.
public abstract class DrawingTest : GameTest
{
    protected readonly Camera eye;

    protected DrawingTest()
    {
        eye = Game.Add(new Camera());
        Game.Stage.Settings = PictureSettings.Low;
        Game.Stage.Air.Haze = 0;
    }

    protected static Mesh Box(Vector3 middle, float half, Vector3 colour)
    {
        var (vertices, indices) = (new List<Vertex>(), new List<uint>());
        foreach (var normal in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ })
        {
            // Shifting the normal's parts gives a vector at right angles to it, and a cross b is
            // the normal again, so all six faces wind the same way. UnitX gives a = UnitZ and b =
            // -UnitY.
            var a = new Vector3(normal.Y, normal.Z, normal.X);
            var b = Vector3.Cross(normal, a);
            uint first = (uint)vertices.Count;
            foreach (var (u, v) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
                vertices.Add(new(middle + (normal + a * u + b * v) * half, normal, 0, colour, 0));
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new([.. vertices], [.. indices]);
    }

    protected static Scenery Of(params Mesh[] meshes)
    {
        var scenery = new Scenery();
        foreach (var mesh in meshes) scenery.Chunks.Add(new(Ground.Solid, [mesh], [9000]));
        return scenery;
    }

    /// A window that nobody sees, and who draws into it.
    private protected sealed class Easel : IDisposable
    {
        readonly GameHost game;
        readonly Window window = new("test", 160, 90, isSeen: false);
        readonly Shot shot;
        readonly Painter painter;

        public Easel(GameHost game, bool isCard = false) => (this.game, shot, painter) = (game, new(window.Gl, 160, 90), new(window.Gl, isCard: isCard));

        public Silk.NET.OpenGL.GLEnum Fault => window.Gl.GetError();
        public void Prepare() => painter.Prepare(game.Stage, 160, 90, shot.Target);
        public void Draw(int width = 160, int height = 90) => painter.Draw(game.Stage, width, height, shot.Target);
        public SKBitmap Read() => shot.Read();

        public void Dispose()
        {
            // The shot was made with the window's Gl, so it goes first.
            shot.Dispose();
            window.Dispose();
        }
    }

    /// <summary>
    /// The caller owns the bitmap; the easel is gone by then.
    /// </summary>
    protected SKBitmap Picture()
    {
        using var easel = new Easel(Game);
        Game.Frame(1 / 60d);
        easel.Draw();
        return easel.Read();
    }

    /// <summary>
    /// A colour must lead both others by more than 40: (100, 50, 50) is red, (100, 70, 0) is other,
    /// and so are blue and grey.
    /// </summary>
    protected static string Strongest(SKColor colour) => colour.Red > colour.Green + 40 && colour.Red > colour.Blue + 40 ? "red"
        : colour.Green > colour.Red + 40 && colour.Green > colour.Blue + 40 ? "green" : "other";
}
