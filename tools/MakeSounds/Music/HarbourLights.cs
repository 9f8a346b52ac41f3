namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Harbour. Four people in a bar above the quay, after work, in G minor.
    static Song HarbourLights()
    {
        var song = new Song(118, 56, .63) { Levels = [(0, -2.5f), (8, 0), (24, -1), (32, 1), (48, -1)], Warmth = 1, Drift = .2f, Drive = 1.3f };
        const string a = "Cm9 | F13 | Bbmaj9 | Ebmaj9 | Am7b5 | D7b9 | Gm9 | Gm9", b = "Ebmaj9 | Ebmaj9 | Dm7 | G7b9 | Cm9 | F13 | Bbmaj9 | D7b9";
        foreach (int bar in new[] { 0, 8, 16, 32, 48 }) song.Chords(bar, a);
        foreach (int bar in new[] { 24, 40 }) song.Chords(bar, b);
        var piano = song.Add(new("piano", 0, 0) { Loudness = -24, Room = .2f, High = 8200, Low = 150, Pan = -.25f, Width = .7f });
        var sax = song.Add(new("saxophone", 0, 66) { Loudness = -21.5f, Room = .35f, High = 6200, Low = 120, Pan = .12f, Breathes = true, Late = .018f });
        var vibes = song.Add(new("vibes", 0, 11) { Loudness = -24, Room = .45f, High = 8800, Pan = .35f });
        var bass = song.Add(new("bass", 0, 32) { Loudness = -20.5f, Room = .04f, High = 2600, Width = 0, Late = .006f });
        var drums = song.Add(new("drums", 128, 40) { Loudness = -26, Room = .16f, High = 11000, Loose = .004f });
        for (int bar = 0; bar < 56; bar += 2)
        {
            song.Comp(piano, bar, 1, 53, 72, .5f, .006, (0, .5, .9f), (1.5, 1.2, .8f));
            song.Comp(piano, bar + 1, 1, 53, 72, .48f, .006, (.5, .4, .8f), (2.5, 1, .9f));
        }
        song.Bass(bass, 0, 56, "r---t---f---a---", .62f);
        const string tune = """
            -/1 Eb4/.5 G4/.5 Bb4/1 D5/1 | !C5/1.5 A4/.5 D5/1 -/1 | -/1 F4/.5 A4/.5 C5/1 D5/1 | Bb4/2 G4/1 F4/1
            Eb4/.5 G4/.5 C5/1 ~Eb5/1 C5/1 | A4/1 F#4/1 C5/1 A4/1 | Bb4/3 A4/1 | -/2 D4/.5 F4/.5 G4/1
            """, other = """
            G5/2 F5/1 D5/1 | Bb4/1.5 D5/.5 F5/2 | A4/1 C5/1 F5/2 | F5/1 D5/1 B4/2
            Eb5/1.5 D5/.5 C5/1 G4/1 | A4/1 D5/1 Eb5/2 | D5/2 C5/1 F4/1 | F#4/1 A4/1 C5/1 A4/1
            """;
        song.Tune(sax, 8, tune);
        song.Tune(sax, 16, """
            G4/1.5 Bb4/.5 D5/1 Eb5/1 | D5/.5 C5/.5 A4/1 -/2 | D5/1.5 C5/.5 A4/1 F4/1 | G4/1 Bb4/1 D5/2
            -/1 C5/.5 Eb5/.5 G5/1 Eb5/1 | !F#5/1.5 Eb5/.5 C5/1 A4/1 | Bb4/1 D5/1 G4/2 | -/4
            """, .64f);
        song.Tune(vibes, 24, other, .58f);
        song.Tune(vibes, 32, "-/4 | -/4 | -/2 A5/1 F5/1 | -/4 | -/4 | -/4 | -/1 D5/.5 F5/.5 A5/2 | -/4", .5f);
        song.Tune(sax, 32, tune, .66f);
        song.Tune(sax, 40, other, .6f, shift: -12);
        song.Tune(vibes, 48, tune, .5f, shift: 12);
        song.Beat(drums, 51, 0, 56, "R...r..rR...r..r", .42f);
        song.Beat(drums, 44, 0, 56, "....h.......h...", .35f);
        song.Beat(drums, 38, 8, 48, ".......s..........s........s.....", .26f);
        return song.Tidy();
    }
}
