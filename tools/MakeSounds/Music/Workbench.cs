namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Menu. An organ trio that somebody left on while he sorts his tools, in C.
    static Song Workbench()
    {
        var song = new Song(92, 40, .6) { Levels = [(0, -2), (8, 0), (16, -1), (24, 1), (32, -1)], Warmth = 1, Drift = .3f, Drive = 1.4f };
        const string a = "C69 | C69 | F9 | F9 | Dm9 | G13 | Em7 A7b9 | Dm9 G13", b = "Am9 | D9 | Am9 | D9 | Fmaj9 | Em7 | Dm9 | G13sus";
        foreach (int bar in new[] { 0, 8, 24, 32 }) song.Chords(bar, a);
        song.Chords(16, b);
        var organ = song.Add(new("organ", 0, 17) { Loudness = -25, Room = .25f, High = 5600, Low = 160, Pan = -.2f, Tremolo = .2f });
        var guitar = song.Add(new("guitar", 0, 26) { Loudness = -21.5f, Room = .25f, High = 5400, Low = 120, Pan = .2f, Late = .012f });
        var solo = song.Add(new("organ solo", 0, 16) { Loudness = -24, Room = .35f, High = 6000, Low = 200, Pan = -.1f });
        var bass = song.Add(new("bass", 0, 33) { Loudness = -21, Room = .03f, High = 2400, Width = 0, Late = .006f });
        var drums = song.Add(new("drums", 128, 0) { Loudness = -25, Room = .12f, High = 11000, Loose = .004f, Late = .006f });
        song.Comp(organ, 0, 40, 55, 74, .5f, .004, (0, 1.3, .9f), (1.5, .3, .7f), (2.5, 1.2, .85f));
        song.Bass(bass, 0, 40, "r--.r---f--.o-a-", .62f);
        const string tune = """
            -/.5 E4/.5 G4/.5 A4/.5 !C5/1 A4/1 | G4/1.5 E4/.5 D4/1 -/1 | -/.5 G4/.5 A4/.5 C5/.5 ~Eb5/1 C5/1 | A4/1.5 G4/.5 F4/1 -/1
            -/.5 F4/.5 A4/.5 C5/.5 !E5/1 D5/1 | B4/1 F4/1 E4/1 -/1 | G4/1 B4/1 A4/1 C#5/1 | D5/1 A4/1 B4/2
            """;
        song.Tune(guitar, 8, tune);
        song.Tune(solo, 16, """
            E5/3 C5/1 | F#5/2 E5/1 C5/1 | B4/1 C5/1 E5/2 | D5/1 C5/1 F#4/2
            A4/1.5 C5/.5 E5/2 | G5/2 D5/1 B4/1 | F5/1 E5/1 C5/1 A4/1 | C5/2 D5/2
            """, .58f);
        song.Tune(guitar, 24, tune, .66f);
        song.Tune(solo, 32, "G4/4 | -/2 A4/1 G4/1 | A4/4 | -/2 C5/1 A4/1 | F4/2 A4/2 | B4/4 | B4/2 C#5/2 | C5/2 B4/2", .5f);
        song.Beat(drums, 36, 0, 40, "K......k..K.....", .5f);
        song.Beat(drums, 37, 0, 8, "....s.......s...", .4f);
        song.Beat(drums, 38, 8, 32, "....S.......S..s", .4f);
        song.Beat(drums, 42, 0, 40, "h.h.h.h.h.h.h.hh", .32f);
        return song.Tidy();
    }
}
