using System.Buffers.Binary;

namespace Roadmirth.MakeSounds;

/// Writes one part as a person plays it: a little late, a little uneven, louder where the bar leans.
sealed class Midi(Song song, Player player)
{
    const int beat = 960, runUp = beat / 2; // the first notes may come early
    const int bankOf = 0, vibrato = 1, volume = 7, expression = 11, reverb = 91, chorus = 93;

    readonly record struct Event(long At, int Order, byte[] Bytes);

    readonly int channel = player.IsDrums ? 9 : 0;
    readonly List<Event> events = [];
    Hiss random = new((uint)(player.Name.Length * 31 + player.Program + song.Bars));

    public static void Write(Song song, Player player, string file) => File.WriteAllBytes(file, new Midi(song, player).Compose());

    byte[] Compose()
    {
        if (!player.IsDrums) Turn(0, bankOf, player.Bank, 0);
        Send(0, 1, 0xC0, player.Program);
        foreach (var (what, value) in new[] { (reverb, 0), (chorus, 0), (volume, 110), (expression, 127) }) Turn(0, what, value, 2);
        foreach (var chord in Playable().OrderBy(note => note.At).GroupBy(note => Math.Round(note.At, 2))) Strike(chord);
        return Assemble();
    }

    void Send(long at, int order, int kind, params ReadOnlySpan<int> values) => events.Add(new(at, order, [(byte)(kind | channel), .. ToBytes(values)]));
    void Turn(long at, int what, int value, int order = 4) => Send(at, order, 0xB0, what, value);

    static byte[] ToBytes(ReadOnlySpan<int> values)
    {
        var bytes = new byte[values.Length];
        for (int i = 0; i < bytes.Length; i++) bytes[i] = (byte)values[i];
        return bytes;
    }

    /// The second half of a beat comes later when it swings.
    long Time(double at, double seconds)
    {
        double whole = Math.Floor(at), part = at - whole;
        part = part < .5 ? part * 2 * song.Swing : song.Swing + (part - .5) * 2 * (1 - song.Swing);
        return Math.Max(0, (long)((whole + part + seconds * song.Bpm / 60) * beat + runUp));
    }

    /// A key must be released before it is struck again, or the release ends the new note.
    IEnumerable<Note> Playable()
    {
        const double gap = .06;
        foreach (var key in player.Notes.GroupBy(note => note.Key))
        {
            var notes = key.OrderBy(note => note.At).ToArray();
            for (int i = 0; i < notes.Length; i++)
                yield return i + 1 < notes.Length && notes[i].At + notes[i].Length > notes[i + 1].At - gap
                    ? notes[i] with { Length = Math.Max(.05, notes[i + 1].At - gap - notes[i].At) }
                    : notes[i];
        }
    }

    void Strike(IEnumerable<Note> chord)
    {
        double together = player.Loose * random.Scatter() + player.Late;
        float lean = .05f * random.Scatter();
        foreach (var note in chord)
        {
            double late = together + player.Loose * .35 * random.Scatter();
            int force = Math.Clamp((int)((note.Force + lean + .03f * random.Scatter()) * 127), 12, 122);
            long on = Time(note.At, late), off = Math.Max(on + 40, Time(note.At + note.Length, late * .5) - 6);
            Send(on, 5, 0x90, note.Key, force);
            Send(off, 3, 0x80, note.Key, 0);
            if (note.Slide != 0) Slide(note, on);
            if (player.Breathes) Breathe(note, on);
        }
    }

    void Slide(Note note, long on)
    {
        for (int i = 0; i <= 8; i++)
        {
            float left = 1 - i / 8f;
            int bend = 8192 + (int)(note.Slide * left * left * 4096);
            Send(on - 1 + (long)(i * .012 * song.Bpm / 60 * beat), 4, 0xE0, bend & 127, bend >> 7);
        }
    }

    void Breathe(Note note, long on)
    {
        double seconds = note.Length * 60 / song.Bpm;
        for (double t = 0; t < seconds; t += .04)
        {
            long at = on + (long)(t * song.Bpm / 60 * beat);
            Turn(at, expression, (int)((.74 + .26 * Math.Sin(Math.PI * Math.Min(1, .15 + t / Math.Max(.5, seconds) * .9))) * 120));
            Turn(at, vibrato, (int)(Math.Clamp((t - .35) * 1.6, 0, 1) * 34));
        }
    }

    // ---- The file ----

    byte[] Assemble()
    {
        using var track = new MemoryStream();
        int microseconds = (int)(60e6 / song.Bpm);
        track.Write([0, 0xFF, 0x51, 3, (byte)(microseconds >> 16), (byte)(microseconds >> 8), (byte)microseconds]);
        long last = 0;
        foreach (var (at, _, bytes) in events.OrderBy(one => one.At).ThenBy(one => one.Order))
        {
            Wait(track, at - last);
            track.Write(bytes);
            last = at;
        }
        Wait(track, Math.Max(0, song.Bars * 4 * beat + runUp + (long)(5 * song.Bpm / 60 * beat) - last)); // it rings on
        track.Write([0xFF, 0x2F, 0]);
        return [.. "MThd"u8, .. Big(6), 0, 0, 0, 1, beat >> 8, beat & 255, .. "MTrk"u8, .. Big((int)track.Length), .. track.ToArray()];
    }

    static byte[] Big(int number)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, number);
        return bytes;
    }

    /// Seven bits a byte, the highest ones first.
    static void Wait(Stream to, long ticks)
    {
        for (int shift = 28; shift >= 0; shift -= 7)
            if (ticks >> shift > 0 || shift == 0) to.WriteByte((byte)((ticks >> shift & 127) + (shift > 0 ? 128 : 0)));
    }
}
