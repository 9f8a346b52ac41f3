namespace Roadmirth.MakeSounds;

/// Music that belongs to a place: a fair organ, a radio in somebody's kitchen. Each is played once, and then it rests.
static class Snippets
{
    public static readonly (string Name, Func<Clip> Make)[] All =
    [
        ("fair-organ-1", () => Organ("C | F | G7 | C | Am | Dm7 | G7 | C", "G5/1 E5/.5 G5/.5 C6/1 G5/1 | A5/1 F5/.5 A5/.5 C6/2 | B5/1 G5/.5 B5/.5 D6/1 B5/1 | C6/2 G5/2 | E5/1 A5/1 C6/1 A5/1 | F5/1 A5/1 D6/2 | B5/.5 A5/.5 G5/1 D5/1 F5/1 | E5/1 G5/1 C6/2")),
        ("fair-organ-2", () => Organ("F | Dm7 | Gm7 | C7 | F | Bb | C7 | F", "F5/.5 A5/.5 C6/1 A5/1 F5/1 | D5/1 F5/1 A5/2 | Bb5/.5 A5/.5 G5/1 D6/1 Bb5/1 | C6/1 Bb5/1 G5/2 | A5/1 C6/1 F6/2 | D6/1 Bb5/1 F5/2 | E5/1 G5/1 Bb5/1 G5/1 | F5/2 -/2")),
        ("fair-organ-3", () => Organ("G | D7 | G | Em | Am | D7 | G D7 | G", "D5/1 G5/1 B5/1 D6/1 | C6/1 A5/1 F#5/2 | G5/.5 A5/.5 B5/1 G5/1 D5/1 | E5/1 G5/1 B5/2 | C6/1 A5/.5 C6/.5 E6/1 C6/1 | A5/1 F#5/1 D5/2 | B5/1 G5/1 A5/1 F#5/1 | G5/2 -/2")),
        ("guitar", Guitar),
        ("radio-1", () => Radio(Songs.Named("small-town"), 36)),
        ("radio-2", () => Radio(Songs.Named("workbench"), 21)),
        ("radio-3", () => Radio(Songs.Named("open-road"), 50)),
    ];

    /// Wooden pipes, bells, a drum and a cymbal, all driven by one belt.
    static Clip Organ(string chords, string tune)
    {
        var song = new Song(126, 8) { Warmth = 1, Drift = 1.2f, Drive = 1.5f };
        song.Chords(0, chords);
        var pipes = song.Add(new("pipes", 0, 79) { Loudness = -21, Room = .3f, High = 7000, Low = 220 });
        var reeds = song.Add(new("reeds", 0, 20) { Loudness = -25, Room = .25f, High = 5200, Low = 160 });
        var bells = song.Add(new("bells", 0, 9) { Loudness = -27, Room = .3f, High = 11000 });
        var bass = song.Add(new("bass", 0, 58) { Loudness = -23, Room = .1f, High = 1400, Width = 0 });
        var drums = song.Add(new("drums", 128, 48) { Loudness = -27, Room = .2f, High = 9000, Loose = .002f });
        song.Tune(pipes, 0, tune);
        song.Tune(bells, 0, tune, .5f);
        song.Comp(reeds, 0, 8, 55, 74, .6f, 0, (1, .4, 1), (3, .4, 1));
        song.Bass(bass, 0, 8, "r---....f---....", .7f);
        song.Beat(drums, 36, 0, 8, "K.......K.......", .5f);
        song.Beat(drums, 49, 0, 8, "....c.......c...", .3f);
        return Once(MusicMix.Make(song.Tidy()), 0, song.Seconds);
    }

    /// Somebody plays in the street, and has all the time in the world.
    static Clip Guitar()
    {
        var song = new Song(96, 4) { Warmth = 1, Drift = .4f, Drive = 1.1f };
        song.Chords(0, "G | Em7 | C | D7");
        var strings = song.Add(new("strings", 0, 24) { Loudness = -21, Room = .12f, High = 9000, Low = 90 });
        song.Comp(strings, 0, 4, 48, 69, .6f, .022, (0, .9, .9f), (1, .4, .6f), (1.5, .4, .8f), (2.5, .4, .7f), (3, .9, .8f));
        song.Tune(strings, 0, "B4/1 D5/.5 B4/.5 G4/2 | G4/1 B4/.5 A4/.5 E4/2 | E5/1 D5/.5 C5/.5 G4/2 | A4/1 C5/1 F#4/2", .8f);
        return Once(MusicMix.Make(song.Tidy()), 0, song.Seconds);
    }

    /// A small loudspeaker behind a window.
    static Clip Radio(Song song, double from) => Once(MusicMix.Make(song), from, 19).Each(() =>
    {
        Biquad low = Biquad.High(380, .8f), high = Biquad.Low(2900, .9f), box = Biquad.Band(1100, 1.2f);
        return sample => high.Next(low.Next(sample)) + .5f * box.Next(sample);
    }).Finish(-6, 2.5f, 1.5f);

    static Clip Once(Clip music, double from, double seconds) =>
        new Clip([.. music.Single().Ears[0].Skip((int)(from * Wave.Rate)).Take((int)(seconds * Wave.Rate))]).Finish(-6, .8f, .02f);
}
