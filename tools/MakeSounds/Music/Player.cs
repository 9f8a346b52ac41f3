namespace Roadmirth.MakeSounds;

/// Counted in beats; a slide begins so many half tones away. The tune is what accompaniment gives way to.
readonly record struct Note(double At, double Length, int Key, float Force, float Slide = 0, bool IsTune = false);

/// One player: the instrument, its place in the mix, and the notes.
sealed class Player(string name, int bank, int program)
{
    const int drums = 128;

    public string Name => name;
    public int Bank => bank;
    public int Program => program;
    public bool IsDrums => bank == drums;
    public List<Note> Notes { get; } = [];

    /// LUFS that this part gets in the mix.
    public float Loudness { get; init; } = -24;
    public float Pan { get; init; }
    public float Width { get; init; } = 1;
    public float Room { get; init; } = .2f;
    /// Hertz that are left.
    public float Low { get; init; } = 40;
    public float High { get; init; } = 12000;
    /// Seconds behind the beat, and how far notes scatter around it.
    public float Late { get; init; }
    public float Loose { get; init; } = .007f;
    /// From ear to ear.
    public float Tremolo { get; init; }
    /// Swells within each note, and a vibrato that comes late.
    public bool Breathes { get; init; }

    public void Play(double at, double length, int key, float force) => Notes.Add(new(at, length, key, force));
}
