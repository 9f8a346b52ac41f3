namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Valley towns. An accordion that is in no hurry, in G, with a tuba that walks beside it.
    static Song VillageGreen()
    {
        var song = new Song(104, 44, .56) { Levels = [(0, -2), (4, -1), (20, 1), (28, -1.5f), (36, 1)], Warmth = .5f, Drive = 1.2f };
        const string a = "G | Em7 | Am7 | D7 | G | C | G/B | D7", b = "C | G/B | Am7 | G | C | Cm6 | G/B D7 | G";
        song.Chords(0, "G | C | G/B | D7");
        foreach (int bar in new[] { 4, 12, 28 }) song.Chords(bar, a);
        foreach (int bar in new[] { 20, 36 }) song.Chords(bar, b);
        var accordion = song.Add(new("accordion", 0, 21) { Loudness = -21.5f, Room = .3f, High = 6200, Low = 180, Pan = .1f, Breathes = true });
        var left = song.Add(new("left hand", 0, 23) { Loudness = -28, Room = .25f, High = 4200, Low = 160, Pan = -.2f });
        var guitar = song.Add(new("guitar", 0, 24) { Loudness = -25, Room = .2f, High = 9500, Low = 130, Pan = -.35f });
        var clarinet = song.Add(new("clarinet", 0, 71) { Loudness = -25, Room = .4f, High = 7000, Low = 150, Pan = .35f, Breathes = true, Late = .012f });
        var bass = song.Add(new("bass", 0, 58) { Loudness = -23.5f, Room = .08f, High = 1500, Width = 0 });
        var drums = song.Add(new("drums", 128, 40) { Loudness = -29, Room = .12f, High = 9000, Loose = .005f });
        (double, double, float)[] offbeat = [(1, .4, .9f), (3, .4, 1)];
        song.Comp(left, 0, 44, 55, 74, .5f, .006, offbeat);
        song.Comp(guitar, 4, 40, 55, 74, .52f, .018, (0, .9, .8f), (1, .4, 1), (2, .9, .75f), (3, .4, 1), (3.5, .4, .6f));
        song.Bass(bass, 0, 44, "r---....f---....", .6f);
        const string tune = """
            B4/1 D5/.5 B4/.5 G4/1 B4/1 | G4/1.5 F#4/.5 E4/1 G4/1 | C5/1 E5/.5 C5/.5 A4/1 C5/1 | A4/1.5 B4/.5 C5/1 A4/1
            B4/1 D5/.5 B4/.5 G4/1 D5/1 | !E5/2 G5/1 E5/1 | D5/1.5 B4/.5 G4/1 B4/1 | A4/2 F#4/1 D4/1
            """, refrain = """
            !E5/1.5 F#5/.5 G5/1 E5/1 | D5/1 B4/1 G4/2 | C5/1 B4/.5 A4/.5 E5/1 C5/1 | B4/3 -/1
            !G5/1.5 E5/.5 C5/1 E5/1 | ~Eb5/1.5 D5/.5 C5/1 A4/1 | B4/1 D5/1 C5/1 A4/1 | G4/3 -/1
            """;
        song.Tune(accordion, 4, tune);
        song.Tune(accordion, 12, tune, .64f);
        song.Tune(clarinet, 12, "-/4 | -/4 | E4/2 A4/2 | -/4 | -/4 | G4/2 C5/2 | -/4 | F#4/2 A4/2", .5f);
        song.Tune(accordion, 20, refrain, .66f);
        song.Tune(clarinet, 28, tune, .6f);
        song.Tune(accordion, 36, refrain, .66f);
        song.Tune(clarinet, 36, "G4/4 | G4/4 | E4/2 A4/2 | D4/4 | E4/2 G4/2 | Eb4/4 | D4/2 F#4/2 | B3/4", .48f);
        song.Beat(drums, 42, 4, 40, "....h... ....h.h.", .35f);
        song.Beat(drums, 38, 20, 8, "....s... ....s...", .3f);
        song.Beat(drums, 38, 36, 8, "....s... ....s...", .3f);
        return song.Tidy();
    }
}
