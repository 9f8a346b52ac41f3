namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Reward. Sunday soul in C: piano, clapping, a small brass choir that smiles rather than shouts.
    static Song Payday()
    {
        var song = new Song(104, 40, .53) { Levels = [(0, -3), (8, -1), (16, 1), (24, -1.5f), (32, 1.5f)], Warmth = 0, Drive = 1.3f };
        const string a = "C | G/B | Am7 | Fmaj7 | C/E | Fmaj7 | Dm7 | G9sus";
        const string b = "Fmaj7 | G | Em7 | Am7 | Fmaj7 | G9sus | C | C7";
        song.Chords(0, a);
        song.Chords(8, a);
        song.Chords(16, b);
        song.Chords(24, a);
        song.Chords(32, b[..^2] + "G9sus");
        var piano = song.Add(new("piano", 8, 0) { Loudness = -20.5f, Room = .16f, High = 13600, Low = 110, Pan = -.15f, Width = .7f });
        var guitar = song.Add(new("guitar", 0, 26) { Loudness = -27, Room = .2f, High = 10200, Low = 200, Pan = .4f });
        var organ = song.Add(new("organ", 0, 16) { Loudness = -29.5f, Room = .35f, High = 6000, Low = 180, Pan = .15f });
        var brass = song.Add(new("brass", 0, 60) { Loudness = -25, Room = .5f, High = 7600, Low = 150, Breathes = true });
        var bells = song.Add(new("bells", 0, 8) { Loudness = -29, Room = .5f, High = 13600, Pan = .3f });
        var bass = song.Add(new("bass", 0, 33) { Loudness = -21, Room = .02f, High = 3000, Width = 0 });
        var drums = song.Add(new("drums", 128, 8) { Loudness = -23.5f, Room = .14f, High = 16200, Loose = .004f });
        (double, double, float)[] gospel = [(0, .9, 1), (1, .4, .75f), (1.75, .7, .85f), (2.5, .4, .7f), (3, .8, .85f)];
        song.Comp(piano, 0, 8, 55, 76, .52f, .008, (0, 1.9, 1), (2, 1.3, .85f), (3.5, .45, .7f));
        song.Comp(piano, 8, 32, 55, 76, .55f, .008, gospel);
        song.Comp(guitar, 8, 32, 60, 79, .5f, .01, (1, .2, .9f), (3, .2, .9f), (3.5, .2, .6f));
        song.Hold(organ, 16, 24, 57, 76, .5f);
        song.Bass(bass, 0, 8, "r-------f---..a-");
        song.Bass(bass, 8, 32, "r--.r-r-f--.o-a-");
        song.Tune(piano, 0, """
            -/2 E5/.5 G5/.5 C6/1 | B5/1.5 A5/.5 G5/2 | -/2 C5/.5 E5/.5 A5/1 | G5/1.5 E5/.5 C5/2 | -/2 E5/.5 G5/.5 C6/1
            A5/1.5 G5/.5 F5/2 | -/1 F5/1 E5/1 D5/1 | G5/2 A5/1 B5/1
            """, .62f);
        song.Tune(bells, 8, """
            -/2 E5/.5 G5/.5 C6/1 | B5/1.5 A5/.5 G5/2 | -/2 C5/.5 E5/.5 A5/1 | G5/1.5 E5/.5 C5/2 | -/2 E5/.5 G5/.5 C6/1
            A5/1.5 G5/.5 F5/2 | -/1 F5/1 E5/1 D5/1 | G5/2 A5/1 B5/1
            """, .6f);
        song.Tune(brass, 8, "-/4 | -/4 | -/3 E4/.5 G4/.5 | A4/2 -/2 | -/4 | -/3 A4/.5 G4/.5 | F4/3 -/1 | D4/1 F4/1 G4/2", .55f);
        const string refrain = """
            C5/1.5 A4/.5 C5/1 E5/1 | D5/2 B4/1 G4/1 | B4/1.5 G4/.5 B4/1 D5/1 | C5/3 -/1
            C5/1.5 A4/.5 C5/1 F5/1 | E5/1 D5/1 C5/1 D5/1 | E5/3 G5/1 | E5/2 -/2
            """;
        song.Tune(brass, 16, refrain, .64f);
        song.Tune(bells, 16, "-/3 C6/.5 E6/.5 | -/4 | -/3 B5/.5 D6/.5 | -/4 | -/3 A5/.5 C6/.5 | -/4 | -/2 G5/.5 C6/.5 E6/1 | -/4", .5f);
        song.Tune(bells, 24, """
            -/2 E5/.5 G5/.5 C6/1 | B5/1.5 A5/.5 G5/2 | -/2 C5/.5 E5/.5 A5/1 | G5/1.5 E5/.5 C5/2 | -/2 E5/.5 G5/.5 C6/1
            A5/1.5 G5/.5 F5/2 | -/1 F5/1 E5/1 D5/1 | G5/2 A5/1 B5/1
            """, .58f);
        song.Tune(brass, 24, "C4/2 E4/1 G4/1 | G4/4 | C5/2 B4/1 A4/1 | A4/3 -/1 | G4/2 C5/1 G4/1 | A4/4 | F4/2 A4/1 D5/1 | C5/2 D5/2", .5f);
        song.Tune(brass, 32, refrain.Replace("E5/2 -/2", "D5/2 -/2"), .66f);
        song.Tune(bells, 32, "-/3 C6/.5 E6/.5 | -/4 | -/3 B5/.5 D6/.5 | -/4 | -/3 A5/.5 C6/.5 | -/4 | -/2 G5/.5 C6/.5 E6/1 | -/4", .5f);
        song.Beat(drums, 42, 0, 8, "h...h... h...h...", .35f);
        song.Beat(drums, 39, 4, 4, "....c... ....c...", .35f);
        foreach (int bar in new[] { 8, 16, 24, 32 })
        {
            song.Beat(drums, 36, bar, 8, "K..k..K. ..K.....");
            song.Beat(drums, 38, bar, 7, "....S... ....S...", .52f);
            song.Beat(drums, 38, bar + 7, 1, "....S... ....S.ss", .52f);
            song.Beat(drums, 39, bar, 8, "....c... ....c...", .34f);
            song.Beat(drums, 42, bar, 8, "H.h.H.h. H.h.H.hh", .38f);
            if (bar is 16 or 32)
            {
                song.Beat(drums, 54, bar, 8, "t.t.t.t. t.t.t.t.", .28f);
                song.Beat(drums, 49, bar, 1, "C...............", .4f);
            }
        }
        return song.Tidy();
    }
}
