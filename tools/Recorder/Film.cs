using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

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
    public static IEnumerable<byte[]> Pictures(string file, int width, int height) =>
        Read(["-i", file, "-vf", $"scale={width}:{height}:flags=area,format=gray", "-f", "rawvideo", "-"], width * height);

    /// Two bytes a point, and none of them lost.
    public static Process WriteDistances(string file, int width, int height, int rate) =>
        Start(["-y", "-f", "rawvideo", "-pix_fmt", "gray16le", "-s", $"{width}x{height}", "-r", $"{rate}", "-i", "-", "-c:v", "ffv1", "-f", "matroska", file]);

    public static IEnumerable<float[]> Distances(string file, int width, int height) =>
        Read(["-i", file, "-f", "rawvideo", "-pix_fmt", "gray16le", "-"], width * height * sizeof(ushort)).Select(static picture => Array.ConvertAll(MemoryMarshal.Cast<byte, ushort>(picture).ToArray(), Distance.Metres));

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

    static IEnumerable<byte[]> Read(string[] arguments, int size)
    {
        using var film = Start(arguments);
        var pictures = film.StandardOutput.BaseStream;
        for (var picture = new byte[size]; pictures.ReadAtLeast(picture, size, throwOnEndOfStream: false) == size; picture = new byte[size]) yield return picture;
    }

    static Process Start(string[] arguments) =>
        Process.Start(new ProcessStartInfo("ffmpeg", ["-v", "error", .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
}
