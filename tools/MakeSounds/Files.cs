using System.Diagnostics;
using System.Globalization;

namespace Roadmirth.MakeSounds;

/// Writes what was made, with the help of Debian's programs.
static class Files
{
    const int overlap = 4096;

    /// Quality 0 takes about 64 kilobits a second, 2 about 96. A coder blurs both ends of a loop: so it gets its beginning
    /// once more after its end, and a note that says so. Whoever reads it blends the two.
    public static void SaveOgg(this Clip clip, string file, double quality)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var wave = file + ".wav";
        WaveWriter.Write(wave, clip.Loops ? [.. clip.Ears.Select(WithBeginning)] : clip.Ears);
        var note = clip.Loops ? $"-c OVERLAP={overlap} " : "";
        Run("oggenc", string.Create(CultureInfo.InvariantCulture, $"-Q -s 1 -q {quality} {note}-o {file} {wave}"));
        File.Delete(wave);
    }

    static float[] WithBeginning(float[] ear) => [.. ear, .. Enumerable.Range(0, overlap).Select(i => ear[i % ear.Length])];

    public static void Run(string program, string arguments)
    {
        using var running = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true, RedirectStandardOutput = true })!;
        var errors = running.StandardError.ReadToEndAsync();
        running.StandardOutput.ReadToEnd();
        running.WaitForExit();
        if (running.ExitCode != 0) throw new InvalidOperationException($"{program}: {errors.Result}");
    }
}
