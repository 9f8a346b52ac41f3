using System.ComponentModel;
using System.Diagnostics;

namespace Roadmirth.Recorder;

/// Pictures go to and from a film through ffmpeg, which knows the formats.
static class Film
{
    public static bool CanBeMade
    {
        get
        {
            try
            {
                using var trial = Process.Start(new ProcessStartInfo("ffmpeg", ["-version"]) { RedirectStandardOutput = true })!;
                trial.StandardOutput.ReadToEnd();
                return true;
            }
            catch (Win32Exception) { return false; }
        }
    }

    /// Write pictures of four bytes a pixel to its input.
    public static Process Write(string file, int width, int height, int rate) =>
        Start(["-y", "-f", "rawvideo", "-pix_fmt", "rgba", "-s", $"{width}x{height}", "-r", $"{rate}", "-i", "-", "-c:v", "libx264", "-preset", "ultrafast", "-crf", "10", "-pix_fmt", "yuv444p", file]);

    /// Grey ones of one byte a pixel.
    public static IEnumerable<byte[]> Pictures(string file, int width, int height)
    {
        using var film = Start(["-i", file, "-vf", $"scale={width}:{height}:flags=area,format=gray", "-f", "rawvideo", "-"]);
        var pictures = film.StandardOutput.BaseStream;
        for (var picture = new byte[width * height]; pictures.ReadAtLeast(picture, picture.Length, throwOnEndOfStream: false) == picture.Length; picture = new byte[width * height]) yield return picture;
    }

    /// On to the next picture. However few there are in a second, the game takes steps as short as for a player: in long ones people hardly walk.
    public static void Advance(GameHost game, int rate)
    {
        const double least = 30;
        int steps = (int)Math.Ceiling(least / rate);
        for (int i = 0; i < steps; i++)
        {
            game.Frame(1d / (rate * steps));
            foreach (var camera in game.Stage.Cameras) if (camera.IsDue(game.Clock.Frame)) camera.Shoot(); // mirrors whose turn none of the film's pictures would be
        }
    }

    static Process Start(string[] arguments) =>
        Process.Start(new ProcessStartInfo("ffmpeg", ["-v", "error", .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
}
