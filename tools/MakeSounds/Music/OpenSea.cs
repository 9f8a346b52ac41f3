namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Coast. Strings that breathe with the swell, a harp, a horn far out, in F.
    static Song OpenSea()
    {
        var song = new Song(68, 32) { Levels = [(0, -2.5f), (8, 0), (16, 1.5f), (24, -1)], Warmth = 1, Drive = 1.2f };
        const string a = "F | C/E | Dm7 | Bbmaj7 | F/A | Bbmaj7 | Gm7 | Csus C", b = "Dm7 | Am7 | Bbmaj7 | F | Gm7 | Dm7 | Bbmaj7 | Csus C";
        song.Chords(0, a);
        song.Chords(8, a);
        song.Chords(16, b);
        song.Chords(24, a);
        var strings = song.Add(new("strings", 0, 48) { Loudness = -22.5f, Room = .55f, High = 5600, Low = 120, Loose = .012f, Breathes = true });
        var harp = song.Add(new("harp", 0, 46) { Loudness = -25, Room = .45f, High = 8000, Low = 100, Pan = -.3f });
        var horn = song.Add(new("horn", 0, 60) { Loudness = -23, Room = .65f, High = 3600, Low = 130, Pan = .2f, Breathes = true, Late = .02f });
        var violin = song.Add(new("violins", 0, 49) { Loudness = -23.5f, Room = .6f, High = 6600, Low = 220, Pan = -.1f, Breathes = true, Late = .015f });
        var cello = song.Add(new("cellos", 0, 43) { Loudness = -24, Room = .3f, High = 1800, Width = .3f, Breathes = true });
        song.Hold(strings, 0, 32, 53, 74, .52f);
        song.Pick(harp, 0, 32, 55, 79, .46f, .5, "0123 4321");
        song.Bass(cello, 0, 32, "r---------------", .55f);
        const string call = """
            C5/3 A4/1 | G4/2 C5/2 | F4/1 A4/1 D5/2 | D5/1 C5/1 F4/2 | A4/2 C5/1 F5/1 | D5/3 A4/1 | Bb4/2 D5/2 | C5/2 G4/2
            """, sail = """
            A5/3 F5/1 | E5/2 C5/2 | D5/2 F5/2 | C5/4 | Bb4/1 D5/1 G5/2 | F5/2 A4/2 | D5/3 F5/1 | F5/2 E5/2
            """;
        song.Tune(horn, 8, call, .58f, shift: -12);
        song.Tune(violin, 16, sail, .6f);
        song.Tune(horn, 16, "-/4 | -/4 | F4/4 | A4/2 C4/2 | -/4 | -/4 | F4/2 D4/2 | C4/4", .5f);
        song.Tune(violin, 24, call, .55f);
        return song.Tidy();
    }
}
