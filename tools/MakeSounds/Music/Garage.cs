namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Menu. Slow soul in F: electric piano, nylon guitar, brushes.
    static Song Garage()
    {
        var song = new Song(82, 40, .55) { Levels = [(0, -2), (4, -2.5f), (12, 0), (20, -3), (28, .5f), (36, -2)], Warmth = 1, Drift = .35f, Drive = 1.4f };
        const string a = "Fmaj9 | Em7b5 A7b9 | Dm9 | Cm9 F13 | Bbmaj9 | Am7 D7b9 | Gm9 | C13sus C9";
        const string b = "Bbmaj9 | Am7 | Dm9 | Dm9/C | Gm9 | Am7 D7b9 | Bbmaj9 | C13sus";
        song.Chords(0, "Fmaj9 | Bbmaj9 | Fmaj9 | Gm9 C13sus");
        song.Chords(4, a);
        song.Chords(12, a);
        song.Chords(20, b);
        song.Chords(28, a);
        song.Chords(36, "Fmaj9 | Bbmaj9 | Gm9 | C13sus");
        var keys = song.Add(new("keys", 0, 4) { Loudness = -21, Tremolo = .28f, Room = .18f, High = 11000, Low = 90, Pan = -.12f });
        var pad = song.Add(new("pad", 0, 89) { Loudness = -32, Room = .5f, High = 6000, Low = 160, Loose = 0 });
        var bass = song.Add(new("bass", 0, 33) { Loudness = -21, Room = .03f, High = 2800, Width = 0, Late = .008f });
        var guitar = song.Add(new("guitar", 0, 24) { Loudness = -20, Room = .3f, High = 11900, Low = 110, Pan = .16f });
        var vibes = song.Add(new("vibes", 0, 11) { Loudness = -28, Room = .5f, High = 10200, Pan = .35f });
        var drums = song.Add(new("drums", 128, 40) { Loudness = -24.5f, Room = .12f, High = 15300, Loose = .004f, Late = .006f });
        (double, double, float)[] lazy = [(0, 1.4, 1), (1.5, .9, .8f), (2.75, 1.1, .85f)], answer = [(0, 2.2, 1), (2.5, .5, .7f), (3.5, .5, .75f)];
        song.Comp(keys, 0, 4, 53, 74, .50f, .02, (0, 3.6, 1));
        foreach (int bar in new[] { 4, 12, 20, 28 })
            for (int i = 0; i < 8; i += 2)
            {
                song.Comp(keys, bar + i, 1, 53, 74, .52f, .014, lazy);
                song.Comp(keys, bar + i + 1, 1, 53, 74, .50f, .014, answer);
            }
        song.Comp(keys, 36, 4, 53, 74, .50f, .02, (0, 3.6, 1));
        song.Hold(pad, 0, 4, 53, 74, .5f);
        song.Hold(pad, 12, 28, 53, 74, .5f);
        song.Bass(bass, 4, 16, "r-----.r f---a-.. r---..r- f-..o-a-");
        song.Bass(bass, 20, 8, "r-------..r-f---");
        song.Bass(bass, 28, 8, "r-----.r f---a-.. r---..r- t-..f-a-");
        song.Bass(bass, 36, 4, "r-------......a-");
        song.Pick(guitar, 0, 4, 57, 76, .40f, .5, "0213 4231");
        song.Pick(guitar, 36, 4, 57, 76, .40f, .5, "0213 4231");
        const string tune = """
            -/.5 C5/.5 A4/.5 C5/.5 !E5/1 D5/.5 C5/.5 | D5/.5 Bb4/.5 G4/1 -/.5 G4/.5 A4/.5 C#5/.5
            ~D5/1.5 F5/.5 E5/.5 D5/.5 A4/1 | -/.5 Bb4/.5 C5/.5 D5/.5 Eb5/.5 D5/.5 C5/.5 A4/.5
            D5/2 -/.5 C5/.5 D5/.5 F5/.5 | !E5/1 C5/.5 A4/.5 -/.5 F#4/.5 A4/.5 C5/.5 | Bb4/1.5 A4/.5 Bb4/.5 D5/.5 ~F5/1 | D5/.5 C5/.5 A4/1 -/2
            """;
        song.Tune(guitar, 4, tune);
        song.Tune(guitar, 12, """
            -/.5 C5/.5 A4/.5 C5/.5 !E5/1 G5/.5 E5/.5 | D5/.5 Bb4/.5 G4/.5 Bb4/.5 A4/.5 G4/.5 A4/.5 C#5/.5
            ~F5/1.5 E5/.5 D5/.5 A4/.5 D5/1 | -/.5 G4/.5 Bb4/.5 D5/.5 C5/.5 Eb5/.5 D5/.5 C5/.5
            F5/2 -/.5 F5/.5 G5/.5 A5/.5 | !G5/1 E5/.5 C5/.5 -/.5 A4/.5 C5/.5 Eb5/.5 | D5/1.5 Bb4/.5 A4/.5 Bb4/.5 D5/1 | C5/.5 D5/.5 F4/1 -/2
            """);
        song.Tune(vibes, 20, """
            F5/3 D5/1 | E5/2 C5/1 A4/1 | D5/1.5 E5/.5 F5/1 A5/1 | G5/2 F5/1 E5/1 | D5/3 Bb4/1 | C5/2 A4/1 F#4/1
            D5/1.5 F5/.5 A5/2 | G5/2 -/2
            """, .6f);
        song.Tune(guitar, 20, """
            -/2.5 A4/.5 Bb4/.5 A4/.5 | -/4 | -/2.5 E4/.5 F4/.5 A4/.5 | -/4 | -/2.5 F4/.5 G4/.5 Bb4/.5 | -/4
            -/2 D4/.5 F4/.5 A4/.5 C5/.5 | D5/1 C5/1 -/2
            """, .5f);
        song.Tune(guitar, 28, tune, .64f);
        song.Tune(vibes, 28, "-/4 | -/4 | -/2 A5/1 F5/1 | -/4 | -/2 F5/1 A5/1 | -/4 | -/2 D5/1 F5/1 | G5/2 -/2", .45f);
        song.Tune(vibes, 36, "A4/1 C5/1 E5/2 | D5/1 C5/1 A4/2 | Bb4/1 D5/1 F5/2 | -/4", .5f);
        song.Tune(vibes, 0, "-/4 | -/2 F5/1 D5/1 | -/4 | -/4", .45f);
        foreach (int bar in new[] { 4, 12, 20, 28 })
        {
            bool calm = bar == 20;
            song.Beat(drums, 36, bar, 8, calm ? "K....... k......." : "K......k ..k.....");
            if (!calm) song.Beat(drums, 38, bar, 8, "....S... ....S...");
            else song.Beat(drums, 37, bar, 8, "........ ....s...");
            song.Beat(drums, 42, bar, 7, calm ? "h...h... h...h..." : "h.h.H.h. h.h.H.hh", .42f);
            song.Beat(drums, 42, bar + 7, 1, "h.h.H.h. ........", .42f);
            song.Beat(drums, 38, bar + 7, 1, "........ ..s.ssSs", .5f);
        }
        song.Beat(drums, 42, 2, 2, "....h... ....h...", .35f);
        song.Beat(drums, 42, 36, 3, "....h... ....h...", .35f);
        song.Beat(drums, 51, 12, 1, "R...............", .4f);
        song.Beat(drums, 51, 28, 1, "R...............", .4f);
        return song.Tidy();
    }
}
