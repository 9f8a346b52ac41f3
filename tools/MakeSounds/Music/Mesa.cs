namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Canyon. One low note that never ends, and a guitar that answers its own echo, in E minor.
    static Song Mesa()
    {
        var song = new Song(88, 40) { Levels = [(0, -2.5f), (8, -1), (16, 1), (24, -1.5f), (32, 1)], Warmth = .8f, Drift = .3f, Drive = 1.5f };
        const string a = "Em9 | Em9 | Cmaj7 | Cmaj7 | Am9 | Am9 | Bm7 | Bm7", b = "Cmaj7 | D | Em9 | Em9 | Am9 | Cmaj7 | Bm7 | Bm7";
        foreach (int bar in new[] { 0, 8, 24 }) song.Chords(bar, a);
        foreach (int bar in new[] { 16, 32 }) song.Chords(bar, b);
        var drone = song.Add(new("drone", 0, 43) { Loudness = -25, Room = .3f, High = 900, Low = 34, Loose = 0 });
        var pad = song.Add(new("pad", 0, 89) { Loudness = -28, Room = .55f, High = 3400, Low = 130, Loose = 0 });
        var twang = song.Add(new("guitar", 0, 27) { Loudness = -21, Room = .55f, High = 5200, Low = 110, Pan = .12f, Tremolo = .3f });
        var echo = song.Add(new("echo", 0, 27) { Loudness = -29, Room = .8f, High = 3400, Low = 160, Pan = -.4f });
        var bass = song.Add(new("bass", 0, 33) { Loudness = -21.5f, Room = .03f, High = 1900, Width = 0 });
        var drums = song.Add(new("drums", 128, 24) { Loudness = -26, Room = .25f, High = 9000, Loose = .003f });
        for (int bar = 0; bar < 40; bar += 4) drone.Play(bar * 4, 15.9, 28, .6f);
        song.Hold(pad, 0, 40, 54, 74, .5f);
        song.Bass(bass, 8, 32, "r-----r-..r-....", .6f);
        const string tune = """
            -/2 B4/.5 D5/.5 E5/1 | ~G5/2 F#5/1 E5/1 | -/1 E5/1 G5/1 B4/1 | G4/3 -/1
            -/2 C5/.5 E5/.5 A5/1 | ~G5/2 E5/1 C5/1 | D5/2 F#5/1 A4/1 | B4/3 -/1
            """, rise = """
            E5/2 G5/2 | A5/1 F#5/1 D5/2 | !B5/1.5 A5/.5 G5/1 E5/1 | F#5/1 E5/1 B4/2
            C5/2 E5/2 | G5/2 E5/1 B4/1 | D5/1 F#5/1 A5/2 | F#5/4
            """;
        foreach (var (bar, text) in new[] { (8, tune), (16, rise), (24, tune), (32, rise) })
        {
            song.Tune(twang, bar, text, bar < 24 ? .6f : .66f, shift: -12);
            foreach (var note in twang.Notes.Where(note => note.At >= bar * 4 && note.At < bar * 4 + 31).ToArray()) echo.Notes.Add(note with { At = note.At + .75, Force = note.Force * .7f });
        }
        song.Beat(drums, 36, 8, 32, "K.......k.k.....", .55f);
        song.Beat(drums, 37, 16, 24, "........s.......", .45f);
        song.Beat(drums, 70, 16, 24, "h.hhh.hhh.hhh.hh", .26f);
        return song.Tidy();
    }
}
