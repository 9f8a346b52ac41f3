using System.Globalization;

namespace Roadmirth.MakeSounds;

/// A piece of music: its chords, its players, and how loud each section is meant to be.
sealed partial class Song(double bpm, int bars, double swing = .5)
{
    readonly record struct Harmony(double At, double Length, Chord Chord);
    readonly record struct Hand(double At, double Length, Chord Chord, int[] Keys);

    readonly List<Harmony> chords = [];
    readonly Dictionary<(int Low, int High), Hand[]> hands = [];

    public double Bpm => bpm;
    public double Swing => swing;
    public int Bars => bars;
    public double Seconds => bars * 4 * 60 / bpm;
    public List<Player> Players { get; } = [];
    /// From which bar on, in decibels.
    public (int Bar, float Level)[] Levels { get; init; } = [];
    /// Decibels less treble; how far an old tape drifts; how hard the last amplifier is driven.
    public float Warmth { get; init; }
    public float Drift { get; init; }
    public float Drive { get; init; } = 1;

    public Player Add(Player player)
    {
        Players.Add(player);
        return player;
    }

    /// Bars are divided by |, chords within a bar share it.
    public void Chords(int bar, string text)
    {
        foreach (var each in text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var names = each.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            for (int i = 0; i < names.Length; i++) chords.Add(new(bar * 4 + i * 4.0 / names.Length, 4.0 / names.Length, Chord.Parse(names[i])));
            bar++;
        }
    }

    /// A melody: A4/1.5 is a note with its beats, - a rest, ~ slides into the note, ! leans on it.
    public void Tune(Player player, int bar, string text, float force = .62f, int shift = 0)
    {
        double at = bar * 4;
        foreach (var word in text.Split([' ', '|', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = word.TrimStart('~', '!').Split('/');
            double beats = double.Parse(parts[1], CultureInfo.InvariantCulture);
            if (parts[0] != "-")
            {
                var (tone, letters) = Chord.Pitch(parts[0]);
                int key = tone + 12 * (int.Parse(parts[0][letters..], CultureInfo.InvariantCulture) + 1) + shift;
                float phrase = .05f * MathF.Sin((float)(at % 16 / 16) * MathF.PI), beat = at % 1 == 0 ? .03f : -.02f, lean = word[0] == '!' ? .12f : 0;
                player.Notes.Add(new(at, beats * .96, key, force + phrase + beat + lean, word[0] == '~' ? -1.4f : 0, IsTune: true));
            }
            at += beats;
        }
    }

    /// Long notes of a tune that stand a half tone above one of their chord: nearly always a mistake.
    public IEnumerable<string> Slips()
    {
        const double least = .9; // beats
        foreach (var player in Players)
            foreach (var note in player.Notes.Where(note => note.IsTune && note.Length >= least))
                if (chords.LastOrDefault(one => one.At <= note.At + .01 && one.At + one.Length > note.At + .01) is { Chord: { } chord }
                    && !chord.Tones.Contains(note.Key % 12) && chord.Tones.Contains((note.Key + 11) % 12))
                    yield return $"{player.Name}, bar {(int)(note.At / 4)}, beat {note.At % 4}: {note.Key} rubs";
    }

    /// Accompaniment gives way: a note that would rub, a semitone beside a tune or an earlier player, is left out.
    public Song Tidy()
    {
        const double least = .3; // beats
        var players = Players.Where(player => player is { IsDrums: false, Name: not "bass" }).ToList();
        var kept = players.SelectMany(player => player.Notes.Where(note => note.IsTune)).ToList();
        foreach (var player in players)
        {
            player.Notes.RemoveAll(note => !note.IsTune && kept.Any(other => Math.Abs(other.Key - note.Key) == 1
                && Math.Min(other.At + other.Length, note.At + note.Length) - Math.Max(other.At, note.At) > least));
            kept.AddRange(player.Notes.Where(note => !note.IsTune));
        }
        return this;
    }
}
