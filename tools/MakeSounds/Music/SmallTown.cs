namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Town. A small bossa in D: nylon guitar, clarinet, flute.
    static Song SmallTown()
    {
        var song = new Song(112, 56) { Levels = [(0, -2.5f), (8, -1.5f), (16, 0), (32, -3), (40, 1), (55, -1)], Warmth = 0, Drive = 1.2f };
        const string a = "Dmaj9 | Dmaj9 | E9 | E9 | Em9 | A13 | F#m7 | B7b9";
        const string b = "Em9 | Gm6 | F#m7 | Fdim7 | Em9 | A13 | D69 | A13sus";
        const string c = "Gmaj9 | Gmaj9 | F#m7 | F#m7 | Em9 | A13 | Dmaj9 | D9";
        song.Chords(0, a);
        song.Chords(8, b);
        song.Chords(16, a);
        song.Chords(24, b);
        song.Chords(32, c);
        song.Chords(40, a);
        song.Chords(48, b);
        var guitar = song.Add(new("guitar", 0, 24) { Loudness = -21.5f, Room = .16f, High = 12800, Low = 100, Pan = -.25f });
        var clarinet = song.Add(new("clarinet", 0, 71) { Loudness = -21.5f, Room = .38f, High = 8800, Low = 130, Pan = .1f, Breathes = true, Late = .012f });
        var flute = song.Add(new("flute", 0, 73) { Loudness = -23, Room = .45f, High = 10200, Low = 220, Pan = .25f, Breathes = true, Late = .012f });
        var piano = song.Add(new("piano", 8, 0) { Loudness = -28, Room = .3f, High = 9400, Low = 180, Pan = .4f, Width = .6f });
        var bass = song.Add(new("bass", 0, 32) { Loudness = -21, Room = .04f, High = 2800, Width = 0 });
        var drums = song.Add(new("drums", 128, 40) { Loudness = -27, Room = .12f, High = 9000, Loose = .004f });
        for (int bar = 0; bar < 56; bar += 2)
        {
            song.Comp(guitar, bar, 1, 52, 71, .54f, .008, (0, .9, 1), (1.5, .9, .85f), (3, .9, .9f));
            song.Comp(guitar, bar + 1, 1, 52, 71, .54f, .008, (.5, .9, .9f), (2, .9, .95f), (3.5, .45, .85f));
        }
        song.Bass(bass, 0, 55, "r-----f-f-----r-", .62f);
        song.Bass(bass, 55, 1, "r-----f-f-......", .62f);
        const string t1 = """
            F#5/1.5 E5/.5 C#5/1 A4/1 | B4/.5 C#5/.5 E5/3 | F#5/1.5 G#5/.5 F#5/1 D5/1 | E5/3 -/1
            G5/1.5 F#5/.5 D5/1 B4/1 | C#5/.5 D5/.5 F#5/3 | E5/1 C#5/1 A4/1.5 C#5/.5 | C5/1 A4/1 D#5/2
            """;
        const string t2 = """
            D5/1.5 E5/.5 F#5/1 G5/1 | E5/1.5 D5/.5 Bb4/2 | C#5/1.5 D5/.5 E5/1 A5/1 | G#5/1 F5/1 D5/2
            F#5/1.5 E5/.5 D5/1 B4/1 | C#5/1 E5/1 F#5/2 | E5/3 B4/1 | D5/2 -/2
            """;
        song.Tune(clarinet, 0, t1, .58f, -12);
        song.Tune(clarinet, 8, t2, .6f, -12);
        song.Tune(flute, 16, t1, .56f);
        song.Tune(flute, 24, t2, .6f);
        song.Tune(clarinet, 16, "-/4 | -/2 C#5/1 E5/1 | D5/4 | -/2 D5/1 B4/1 | -/4 | -/2 G4/1 C#5/1 | C#5/4 | -/4", .42f, -12);
        song.Tune(clarinet, 32, """
            B4/2 D5/1 F#5/1 | A5/3 F#5/1 | E5/2 C#5/1 A4/1 | C#5/3 -/1 | G5/2 F#5/1 D5/1 | C#5/1.5 B4/.5 G4/2
            F#4/1 A4/1 C#5/1 E5/1 | F#5/2 C5/2
            """, .6f, -12);
        song.Tune(flute, 32, "-/4 | -/4 | -/2 A5/1 G#5/1 | E5/3 -/1 | -/4 | -/2 E5/1 F#5/1 | A5/4 | -/4", .45f);
        song.Tune(flute, 40, t1, .58f);
        song.Tune(clarinet, 40, t1.Replace("F#5/1.5", "D5/1.5"), .44f, -12);
        song.Tune(clarinet, 48, t2, .6f, -12);
        song.Tune(flute, 48, "-/4 | -/2 G5/1 E5/1 | -/4 | -/4 | -/4 | -/2 G5/1 E5/1 | F#5/4 | -/4", .42f);
        song.Comp(piano, 16, 16, 60, 79, .42f, .006, (1, .4, .8f), (2.5, .4, .9f));
        song.Comp(piano, 32, 8, 60, 79, .44f, .012, (0, 3, .9f));
        song.Comp(piano, 40, 16, 60, 79, .42f, .006, (1, .4, .8f), (2.5, .4, .9f));
        song.Beat(drums, 36, 0, 56, "K.....k. K.....k.", .42f);
        song.Beat(drums, 37, 8, 24, "s..s..s. ..s..s..", .45f);
        song.Beat(drums, 37, 40, 15, "s..s..s. ..s..s..", .45f);
        song.Beat(drums, 70, 0, 56, "h.Hh..Hh h.Hh..Hh", .30f);
        song.Beat(drums, 38, 31, 1, "........ ..s.s.s.", .4f);
        song.Beat(drums, 38, 39, 1, "........ ..s.s.s.", .4f);
        return song.Tidy();
    }
}
