namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Menu. Late, and the yard is wet: a piano in B flat that leaves most of the keys alone.
    static Song RainyYard()
    {
        var song = new Song(70, 32, .53) { Levels = [(0, -1.5f), (8, 0), (16, 1), (24, -1)], Warmth = 1.5f, Drift = .5f, Drive = 1.3f };
        const string a = "Bbmaj9 | Gm9 | Ebmaj9 | F9sus | Dm7 | Gm9 | Cm9 | F9sus", b = "Ebmaj9 | Dm7 | Cm9 | Bbmaj9 | Ebmaj9 | Dm7 G7b9 | Cm9 | F9sus";
        foreach (int bar in new[] { 0, 8, 24 }) song.Chords(bar, a);
        song.Chords(16, b);
        var left = song.Add(new("left hand", 0, 0) { Loudness = -25, Room = .35f, High = 4600, Low = 70, Pan = -.15f, Width = .7f });
        var right = song.Add(new("right hand", 0, 0) { Loudness = -21, Room = .4f, High = 7600, Low = 150, Pan = .12f, Width = .7f });
        var clarinet = song.Add(new("clarinet", 0, 71) { Loudness = -23.5f, Room = .55f, High = 4600, Low = 130, Pan = .2f, Breathes = true, Late = .02f });
        var pad = song.Add(new("pad", 0, 89) { Loudness = -31, Room = .6f, High = 2800, Low = 150, Loose = 0 });
        var bass = song.Add(new("bass", 0, 32) { Loudness = -23, Room = .05f, High = 1800, Width = 0 });
        song.Pick(left, 0, 32, 53, 70, .42f, .5, "0.2.3.2.");
        song.Hold(pad, 8, 24, 53, 74, .5f);
        song.Bass(bass, 8, 24, "r-----------f-a-", .52f);
        const string tune = """
            D5/1.5 C5/.5 F4/2 | Bb4/1 A4/1 D4/2 | G4/1 Bb4/1 D5/2 | C5/3 -/1
            F5/1.5 C5/.5 A4/2 | Bb4/1 D5/1 F5/2 | Eb5/1 D5/1 Bb4/1 G4/1 | C5/2 G4/2
            """;
        song.Tune(right, 0, tune, .5f);
        song.Tune(right, 8, tune, .58f);
        song.Tune(clarinet, 16, """
            G4/2 Bb4/2 | A4/3 F4/1 | G4/1 Eb4/1 D4/2 | D4/1 F4/1 A4/2
            Bb4/1.5 D5/.5 F5/2 | D5/1 C5/1 B4/1 F4/1 | Eb4/1 G4/1 Bb4/2 | G4/2 C4/2
            """, .56f);
        song.Tune(right, 16, "-/2 D5/1 F5/1 | -/4 | -/2 G5/1 Eb5/1 | -/4 | -/4 | -/4 | -/2 G5/1 D5/1 | -/4", .45f);
        song.Tune(right, 24, tune, .52f);
        return song.Tidy();
    }
}
