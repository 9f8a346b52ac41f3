namespace Roadmirth.MakeSounds;

static partial class Songs
{
    /// Night drive. Half awake in A minor: much space, a muted trumpet far off.
    static Song NightLights()
    {
        var song = new Song(74, 36, .56) { Levels = [(0, -2), (4, -2), (12, -.5f), (20, 1.5f), (28, -1.5f)], Warmth = 1.5f, Drift = .5f, Drive = 1.4f };
        const string a = "Am9 | Em7 | Fmaj9 | Cmaj9 | Dm9 | Am9 | Fmaj9 | E7sus E7";
        const string b = "Fmaj9 | G13 | Em7 | Am9 | Dm9 | G13 | Cmaj9 | E7sus E7";
        song.Chords(0, "Am9 | Fmaj9 | Am9 | E7sus");
        song.Chords(4, a);
        song.Chords(12, a);
        song.Chords(20, b);
        song.Chords(28, a);
        var keys = song.Add(new("keys", 8, 4) { Loudness = -21, Room = .32f, High = 8800, Low = 100, Tremolo = .35f });
        var pad = song.Add(new("pad", 0, 89) { Loudness = -28, Room = .5f, High = 3200, Low = 130, Loose = 0 });
        var strings = song.Add(new("strings", 0, 49) { Loudness = -31, Room = .6f, High = 3000, Low = 200, Loose = .01f });
        var bass = song.Add(new("bass", 0, 35) { Loudness = -21, Room = .04f, High = 2200, Width = 0, Late = .01f });
        var horn = song.Add(new("trumpet", 0, 59) { Loudness = -24, Room = .7f, High = 2600, Low = 200, Pan = .2f, Breathes = true, Late = .02f });
        var vibes = song.Add(new("vibes", 0, 11) { Loudness = -25, Room = .5f, High = 8800, Pan = -.3f });
        var drums = song.Add(new("drums", 128, 40) { Loudness = -27, Room = .2f, High = 12800, Loose = .005f, Late = .01f });
        song.Pick(keys, 0, 36, 52, 72, .48f, .5, "0234 .321 0243 ..2.");
        song.Hold(pad, 0, 36, 52, 72, .5f);
        song.Hold(strings, 20, 8, 60, 79, .45f);
        song.Hold(strings, 28, 8, 60, 79, .4f);
        song.Bass(bass, 4, 16, "r-------..r-f--- r---------a-....");
        song.Bass(bass, 20, 8, "r-----r-f-----a-");
        song.Bass(bass, 28, 8, "r-------..r-f--- r---------a-....");
        song.Tune(vibes, 4, """
            -/1 E5/1 G5/.5 B5/1.5 | A5/.5 G5/.5 D5/3 | -/1 C5/1 E5/.5 G5/1.5 | E5/1 D5/.5 B4/2.5 | -/1 F5/1 E5/.5 A5/1.5
            G5/1 E5/3 | A4/1 C5/1 E5/1 G5/1 | B4/2 G#4/2
            """, .52f);
        song.Tune(horn, 12, """
            -/2 C5/1 B4/1 | G4/1.5 A4/.5 B4/2 | -/2 A4/1 C5/1 | E5/1.5 D5/.5 B4/2 | -/2 D5/1 F5/1 | E5/1.5 C5/.5 A4/2
            -/1 G4/1 A4/1 C5/1 | B4/4
            """, .55f);
        song.Tune(vibes, 20, """
            A5/2 G5/1 E5/1 | F5/1.5 E5/.5 D5/2 | G5/2 B5/1 G5/1 | E5/4 | F5/2 E5/1 D5/1 | E5/1.5 D5/.5 B4/2 | C5/1 E5/1 G5/2
            A5/2 G#5/2
            """, .5f);
        song.Tune(horn, 20, "-/4 | -/4 | -/4 | -/2 B4/1 C5/1 | A4/4 | -/4 | -/4 | B4/4", .45f);
        song.Tune(horn, 28, """
            -/1 E5/1 D5/1 C5/1 | B4/1.5 G4/.5 E4/2 | -/1 A4/1 C5/1 E5/1 | D5/1 B4/1 G4/2 | -/1 A4/1 D5/1 F5/1
            E5/2 C5/1 B4/1 | A4/3 G4/1 | E4/4
            """, .55f);
        song.Tune(vibes, 28, "-/4 | -/3 E5/.5 G5/.5 | -/4 | -/3 G5/.5 E5/.5 | -/4 | -/3 C5/.5 E5/.5 | -/4 | -/4", .4f);
        foreach (var (bar, n) in new[] { (4, 8), (12, 8), (20, 8), (28, 7) })
        {
            song.Beat(drums, 36, bar, n, "K....... ..k.....");
            song.Beat(drums, 37, bar, n, "........ S.......");
            song.Beat(drums, 42, bar, n, bar == 4 ? "h...h... h...h..." : "h.h.h.h. h.h.h.h.", .36f);
        }
        song.Beat(drums, 38, 19, 1, "........ ....s.s.", .4f);
        song.Beat(drums, 38, 27, 1, "........ ....s.s.", .4f);
        song.Beat(drums, 51, 20, 8, "R...r... R...r...", .3f);
        return song.Tidy();
    }
}
