namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Day drive. Fingers on steel strings, G major, a tune to whistle.
    static Song OpenRoad()
    {
        var song = new Song(96, 48) { Levels = [(0, -2), (4, -2.5f), (12, -1), (20, 1), (28, -3.5f), (32, -1), (40, 1.5f), (47, 0)], Warmth = 0, Drive = 1.3f };
        const string verse = "G | G/B | Cadd9 | G | Em7 | D | Cadd9 | D7sus D";
        const string chorus = "Cadd9 | D | G/B | Em7 | Cadd9 | D | G | G";
        song.Chords(0, "G | Cadd9 | G | D7sus D");
        song.Chords(4, verse);
        song.Chords(12, verse);
        song.Chords(20, chorus);
        song.Chords(28, "Em7 | Cadd9 | G/B | D7sus D");
        song.Chords(32, verse);
        song.Chords(40, chorus);
        var steel = song.Add(new("steel", 0, 25) { Loudness = -22, Room = .14f, High = 5000, Low = 95, Pan = -.28f });
        var strum = song.Add(new("strum", 0, 24) { Loudness = -27, Room = .15f, High = 12800, Low = 160, Pan = .42f });
        var lead = song.Add(new("lead", 0, 26) { Loudness = -20.5f, Room = .32f, High = 6000, Low = 140, Pan = .12f });
        var organ = song.Add(new("organ", 0, 16) { Loudness = -32, Room = .4f, High = 3200, Low = 170, Loose = .003f });
        var bass = song.Add(new("bass", 0, 33) { Loudness = -21.5f, Room = .02f, High = 2500, Width = 0 });
        var drums = song.Add(new("drums", 128, 8) { Loudness = -24.5f, Room = .12f, High = 14400, Loose = .004f });
        song.Pick(steel, 0, 48, 55, 72, .56f, .5, "0314 0213");
        song.Hold(organ, 12, 16, 55, 74, .5f);
        song.Hold(organ, 32, 16, 55, 74, .5f);
        (double, double, float)[] down = [(0, .9, .9f), (1, .45, .7f), (1.5, .45, .55f), (2.5, .45, .6f), (3, .9, .8f)];
        song.Comp(strum, 20, 8, 55, 74, .55f, .022, down);
        song.Comp(strum, 32, 16, 55, 74, .52f, .022, down);
        song.Bass(bass, 4, 16, "r-----r- f---..a-");
        song.Bass(bass, 20, 8, "r---r-.r f---r-a-");
        song.Bass(bass, 28, 4, "r-------f-------");
        song.Bass(bass, 32, 8, "r-----r- f---..a-");
        song.Bass(bass, 40, 7, "r---r-.r f---r-a-");
        song.Bass(bass, 47, 1, "r---------......");
        song.Bass(bass, 0, 4, "r---------......", .55f);
        const string tune = """
            -/1 B4/.5 D5/.5 !E5/1 D5/1 | ~B4/1.5 A4/.5 B4/2 | -/1 C5/.5 E5/.5 !G5/1 E5/1 | D5/3 -/1
            -/1 G5/.5 F#5/.5 E5/1 D5/1 | A4/1.5 B4/.5 ~D5/2 | E5/1 D5/.5 C5/.5 E5/1 G5/1 | A5/1 G5/1 ~F#5/2
            """;
        const string refrain = """
            E5/1.5 G5/.5 !A5/1 G5/1 | F#5/1.5 E5/.5 D5/2 | B4/.5 D5/.5 ~G5/1.5 F#5/.5 D5/1 | E5/3 -/1
            E5/1.5 G5/.5 !C6/1 B5/1 | A5/1.5 G5/.5 F#5/1 A5/1 | ~G5/3 D5/1 | B4/2 -/2
            """;
        song.Tune(lead, 4, tune, .6f);
        song.Tune(lead, 12, """
            -/1 B4/.5 D5/.5 !G5/1 E5/1 | ~D5/1.5 B4/.5 A4/.5 B4/1.5 | -/1 G4/.5 C5/.5 !E5/1 G5/1 | D5/2 B4/1 G4/1
            -/1 B4/.5 D5/.5 G5/1 F#5/1 | ~A5/1.5 F#5/.5 D5/2 | G5/1 E5/.5 D5/.5 C5/1 E5/1 | G5/1 E5/1 ~F#5/2
            """, .62f);
        song.Tune(lead, 20, refrain, .66f);
        song.Tune(lead, 28, "-/2 G4/.5 B4/.5 D5/1 | -/2 E5/.5 D5/.5 C5/1 | -/2 D5/.5 B4/.5 G4/1 | -/1 G4/1 F#4/2", .5f);
        song.Tune(lead, 32, tune, .62f);
        song.Tune(lead, 40, refrain, .68f);
        foreach (var (bar, n, full) in new[] { (4, 8, false), (12, 8, true), (20, 8, true), (32, 8, true), (40, 7, true) })
        {
            song.Beat(drums, 36, bar, n, full ? "K.....k. K......." : "K....... K.......");
            song.Beat(drums, full ? 38 : 37, bar, n, "....S... ....S...", full ? .5f : .45f);
            song.Beat(drums, 42, bar, n, "H.h.H.h. H.h.H.h.", .4f);
            if (full) song.Beat(drums, 38, bar, n, ".......s .s......", .26f);
        }
        foreach (int bar in new[] { 11, 19, 39 }) song.Beat(drums, 45, bar, 1, "........ ....t.t.", .5f);
        foreach (int bar in new[] { 19, 39 }) song.Beat(drums, 41, bar, 1, "........ ......T.", .5f);
        foreach (int bar in new[] { 20, 40 }) song.Beat(drums, 49, bar, 1, "C...............", .36f);
        song.Beat(drums, 54, 20, 8, "....t... ....t...", .35f);
        song.Beat(drums, 54, 40, 7, "....t... ....t...", .35f);
        song.Beat(drums, 42, 28, 4, "....h... ....h...", .35f);
        song.Beat(drums, 36, 47, 1, "K...............");
        return song.Tidy();
    }
}
