namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Forest. A nylon guitar by itself, then a second one and a flute across the valley, in D.
    static Song PineMorning()
    {
        var song = new Song(78, 36) { Levels = [(0, -2), (4, -1), (12, .5f), (20, 1), (28, -.5f)], Warmth = .5f, Drift = .2f, Drive = 1.2f };
        const string a = "D | Dmaj7 | G | A7sus A | Bm7 | F#m7 | G | A", b = "Em7 | A | D | Bm7 | G | D | Em7 | A7sus";
        song.Chords(0, "D | G | D | A7sus");
        song.Chords(4, a);
        song.Chords(12, b);
        song.Chords(20, a);
        song.Chords(28, b);
        var fingers = song.Add(new("fingers", 0, 24) { Loudness = -22, Room = .22f, High = 9000, Low = 85, Pan = -.22f });
        var lead = song.Add(new("lead", 0, 25) { Loudness = -21, Room = .32f, High = 7200, Low = 130, Pan = .2f });
        var flute = song.Add(new("flute", 0, 73) { Loudness = -24.5f, Room = .65f, High = 7000, Low = 240, Pan = .1f, Breathes = true, Late = .015f });
        var strings = song.Add(new("strings", 0, 49) { Loudness = -31, Room = .6f, High = 3600, Low = 180, Loose = .01f });
        var bass = song.Add(new("bass", 0, 32) { Loudness = -23, Room = .04f, High = 2200, Width = 0 });
        song.Pick(fingers, 0, 36, 54, 74, .5f, .5, "0213 4231");
        song.Hold(strings, 12, 24, 57, 76, .5f);
        song.Bass(bass, 4, 8, "r-------f-----a-", .55f);
        song.Bass(bass, 12, 23, "r-----r-f-----a-", .58f);
        const string tune = """
            F#4/1.5 E4/.5 D4/1 A4/1 | F#4/2 E4/1 F#4/1 | G4/1.5 A4/.5 B4/2 | A4/1 D5/1 ~C#5/2
            D5/1.5 C#5/.5 B4/1 F#4/1 | A4/2 F#4/1 E4/1 | D4/1 G4/1 B4/1 D5/1 | C#5/1 B4/1 A4/2
            """, answer = """
            G5/1.5 A5/.5 B5/1 G5/1 | A5/1 C#6/1 E5/2 | F#5/1.5 E5/.5 D5/1 A5/1 | D5/2 F#5/2
            B5/1 A5/1 G5/2 | F#5/1.5 G5/.5 A5/2 | B5/1 A5/1 G5/1 E5/1 | D5/1 E5/1 A5/2
            """;
        song.Tune(lead, 4, tune);
        song.Tune(flute, 12, answer, .55f);
        song.Tune(lead, 20, tune, .64f);
        song.Tune(flute, 20, "-/4 | -/2 A5/2 | -/4 | -/2 A5/1 G5/1 | F#5/4 | -/4 | B5/3 -/1 | -/4", .45f);
        song.Tune(lead, 28, answer, .6f, shift: -12);
        return song.Tidy();
    }
}
