using System.Globalization;
using Roadmirth.MakeSounds;

// Makes the game's sounds and music again: all of them, or those whose names begin like this.
// It needs Debian's vorbis-tools; music also needs fluidsynth and musescore-general-soundfont.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
bool IsWanted(string name) => args.Length == 0 || args.Any(wish => name.StartsWith(wish, StringComparison.Ordinal));

foreach (var (name, clip) in World.Sounds.Where(sound => IsWanted(sound.Key)).AsParallel().WithDegreeOfParallelism(3).Select(sound => (sound.Key, sound.Value())))
    Write("sounds", name, clip.Loops ? clip.Level(-23) : clip.LevelOnce(-20), quality: 1);
foreach (var (name, make) in Snippets.All)
    if (IsWanted(name)) Write("sounds", name, make().LevelOnce(-20), quality: 1);
foreach (var (name, compose) in Songs.All)
{
    if (!IsWanted(name)) continue;
    var song = compose();
    foreach (var slip in song.Slips()) Console.WriteLine($"{name}: {slip}");
    Write("music", name, MusicMix.Make(song), quality: 2);
}

static void Write(string folder, string name, Clip clip, double quality)
{
    clip.SaveOgg(Path.Combine(Content.Folder, folder, name + ".ogg"), quality);
    var seam = clip.Loops ? $", seam {Measure.Seam(clip):0.0}, stands out {Measure.StandsOut(clip):0} dB" : "";
    Console.WriteLine($"{name,-18}{clip.Seconds,6:0.0} s {Measure.Loudness(clip),6:0.0} LUFS, peak {20 * Math.Log10(Measure.Peak(clip)),5:0.0} dB{seam}");
}
