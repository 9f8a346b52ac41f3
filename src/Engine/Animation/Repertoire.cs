namespace Roadmirth.Engine;

public enum ParameterKind { Bool, Float, Trigger }

/// What somebody can do, shared by all who move alike: states by name, and what the parameters do to them.
/// The first state is the one that an animator begins with.
/// `new Repertoire(clips).Switch("IsWalking", "Walk", "Idle")`
public sealed class Repertoire
{
    /// One clip; or several in step with each other, mixed by a parameter.
    internal sealed record State(string Name, string? Mixer, (float At, AnimationClip AnimationClip)[] Steps);
    internal sealed record Effect(ParameterKind Kind, string? On, string? Off, float Fade);

    readonly Dictionary<string, State> states = [];
    readonly Dictionary<string, Effect> effects = [];

    public Repertoire(IEnumerable<KeyValuePair<string, AnimationClip>> clips)
    {
        foreach (var (name, clip) in clips) Add(new(name, null, [(0, clip)]));
        if (First == null) throw new ArgumentException("Nobody can do nothing: at least one clip");
    }

    internal State First { get; private set; } = null!;
    internal List<(string Name, string State, int[] Channels)> Overlays { get; } = [];
    /// How many numbers a pose has.
    public int Channels { get; private set; }
    public IEnumerable<string> States => states.Keys;

    public bool Has(string state) => states.ContainsKey(state);
    public bool Has(string parameter, ParameterKind kind) => effects.TryGetValue(parameter, out var effect) && effect.Kind == kind;
    /// In seconds; 0 for an unknown state.
    public float Length(string state) => Find(state)?.Steps[0].AnimationClip.Seconds ?? 0;

    /// A state between several clips: `Mix("Walk", "Speed", (0, "Idle"), (1.4f, "Stroll"), (4, "Run"))`.
    public Repertoire Mix(string state, string parameter, params ReadOnlySpan<(float At, string AnimationClip)> steps)
    {
        var clips = new (float, AnimationClip)[steps.Length];
        for (int i = 0; i < clips.Length; i++) clips[i] = (steps[i].At, states[steps[i].AnimationClip].Steps[0].AnimationClip);
        Add(new(state, parameter, clips));
        effects[parameter] = new(ParameterKind.Float, null, null, 0);
        return this;
    }

    /// A bool that leads to one state when it becomes true and to another when it becomes false.
    public Repertoire Switch(string parameter, string on, string off, float fade = .25f) => Add(parameter, new(ParameterKind.Bool, on, off, fade));
    public Repertoire Trigger(string parameter, string state, float fade = .25f) => Add(parameter, new(ParameterKind.Trigger, state, null, fade));

    /// A second layer that lays a state over some of the numbers, as far as its weight says.
    public Repertoire Overlay(string name, string state, params int[] channels)
    {
        _ = states[state];
        Overlays.Add((name, state, channels));
        return this;
    }

    internal State? Find(string? name) => name != null && states.TryGetValue(name, out var state) ? state : null;
    internal Effect? Affected(string parameter, ParameterKind kind) => effects.TryGetValue(parameter, out var effect) && effect.Kind == kind ? effect : null;

    void Add(State state)
    {
        int channels = state.Steps[0].AnimationClip.Rows[0].Length;
        if (First == null) (First, Channels) = (state, channels);
        if (channels != Channels) throw new ArgumentException($"{state.Name} has {channels} numbers, {First.Name} has {Channels}");
        states[state.Name] = state;
    }

    Repertoire Add(string parameter, Effect effect)
    {
        foreach (var state in (string?[])[effect.On, effect.Off]) if (state != null) _ = states[state];
        effects[parameter] = effect;
        return this;
    }
}
