using System.Runtime.InteropServices;

namespace Roadmirth.MakeSounds;

/// Turns a song into a finished loop: every part is played alone, set to its loudness, placed in a room and joined.
static class MusicMix
{
    const string instruments = "/usr/share/sounds/sf3/MuseScore_General_Full.sf3";

    public static Clip Make(Song song)
    {
        var parts = song.Players.AsParallel().AsOrdered().WithDegreeOfParallelism(3).Select(player => Play(song, player)).ToArray();
        Clip dry = new(song.Seconds, 2) { Loops = true }, toRoom = new(song.Seconds, 2);
        for (int i = 0; i < parts.Length; i++) Place(song, song.Players[i], parts[i], dry, toRoom);
        AddRoom(song, dry, toRoom);
        RiseAndFall(song, dry);
        return Mastering.Finish(dry, song);
    }

    /// What rings on after the last bar is laid over the first: the loop has no seam and cuts nothing off.
    static Clip Play(Song song, Player player)
    {
        string notes = Path.GetTempFileName(), played = notes + ".raw";
        Midi.Write(song, player, notes);
        Files.Run("fluidsynth", $"-ni -q -R 0 -C 0 -g 0.35 -r {Wave.Rate} -o synth.polyphony=256 -o audio.file.format=float -T raw -F {played} {instruments} {notes}");
        var samples = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(played));
        File.Delete(played);
        File.Delete(notes);
        var clip = new Clip(song.Seconds, 2) { Loops = true };
        int runUp = (int)(.5 * 60 / song.Bpm * Wave.Rate);
        for (int i = 0; i < samples.Length / 2; i++)
        {
            int at = ((i - runUp) % clip.Length + clip.Length) % clip.Length;
            clip.Ears[0][at] += samples[i * 2];
            clip.Ears[1][at] += samples[i * 2 + 1];
        }
        return clip.Each(() =>
        {
            Biquad low = Biquad.High(player.Low), high = Biquad.Low(player.High, .6f);
            return sample => high.Next(low.Next(sample));
        });
    }

    static void Place(Song song, Player player, Clip part, Clip dry, Clip toRoom)
    {
        float gain = Wave.Gain(player.Loudness - (float)Measure.Loudness(part));
        double turns = Math.Round(song.Seconds * 4.6 * song.Bpm / 84);
        for (int i = 0; i < part.Length; i++)
        {
            float middle = (part.Ears[0][i] + part.Ears[1][i]) / 2, side = (part.Ears[0][i] - part.Ears[1][i]) / 2 * player.Width * 1.5f;
            float pan = Math.Clamp(player.Pan * 1.8f, -.75f, .75f) + player.Tremolo * MathF.Sin((float)(i / (double)part.Length * turns % 1) * MathF.Tau);
            float left = (middle + side) * gain * MathF.Sqrt(Math.Max(0, 1 - pan)), right = (middle - side) * gain * MathF.Sqrt(Math.Max(0, 1 + pan));
            dry.Ears[0][i] += left;
            dry.Ears[1][i] += right;
            toRoom.Ears[0][i] += left * player.Room;
            toRoom.Ears[1][i] += right * player.Room;
        }
    }

    static void AddRoom(Song song, Clip dry, Clip toRoom)
    {
        var room = new Room(1.9f, 3800, 1.1f).For(song.Seconds);
        for (int pass = 0; pass < 2; pass++)
            for (int i = 0; i < dry.Length; i++)
            {
                room.Next(toRoom.Ears[0][i], toRoom.Ears[1][i], out var left, out var right);
                if (pass == 0) continue; // only fills the room
                dry.Ears[0][i] += left * 1.3f;
                dry.Ears[1][i] += right * 1.3f;
            }
    }

    /// Sections differ by a few decibels.
    static void RiseAndFall(Song song, Clip clip)
    {
        float level = song.Levels.Length > 0 ? song.Levels[^1].Level : 0, eases = Wave.Step(.5f);
        for (int pass = 0; pass < 2; pass++)
            for (int i = 0; i < clip.Length; i++)
            {
                double bar = i / (double)clip.Length * song.Bars + .12;
                level += eases * (song.Levels.LastOrDefault(section => section.Bar <= bar).Level - level);
                if (pass == 1) foreach (var ear in clip.Ears) ear[i] *= Wave.Gain(level);
            }
    }
}
