namespace Roadmirth.Engine.Desktop;

/// Takes the picture of a running game, without a window that anybody sees.
public static class Snapshot
{
    /// Frames that are drawn before the one that counts: pictures that build up over frames need them, in a hall most of all.
    const int warmUp = 16, inHall = 52;

    /// False when there is nothing to be seen on it but one colour.
    public static bool Take(GameHost game, string file, int width, int height, double after)
    {
        using var window = new Window("Roadmirth", width, height, isSeen: false);
        using var view = new View(window.Gl);
        using var shot = new Shot(window.Gl, width, height);
        game.Stage.Window = (width, height);
        game.Run(after);
        for (int i = 0; i < (game.Stage.Hall != null ? inHall : warmUp); i++)
        {
            game.Frame(1 / 60d);
            view.Draw(game.Stage, width, height, shot.Target);
        }
        using var picture = shot.Read();
        shot.Save(file);
        return !IsPlain(picture.GetPixelSpan(), picture.RowBytes, width, height);
    }

    static bool IsPlain(ReadOnlySpan<byte> pixels, int rowBytes, int width, int height)
    {
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                if (!pixels.Slice(y * rowBytes + x * 4, 3).SequenceEqual(pixels[..3])) return false;
        return true;
    }
}
