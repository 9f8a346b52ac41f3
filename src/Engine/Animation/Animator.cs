namespace Roadmirth.Engine;

/// Plays named states on whatever a pose can move: bones, or the joints of a model. It never moves the object itself.
/// `new Animator(gate, pose => view.IfAlive?.Pose("boom", pose[0]))`
/// Switched off, it stands still. What follows the bones by itself (hands on a wheel) moves in its own OnAnimate, later.
[Order(-100)]
public sealed class Animator : Component
{
    readonly Action<ReadOnlySpan<float>> show;
    readonly Dictionary<string, float> numbers = [];
    readonly float[] pose;
    readonly Playhead[] layers;

    public Animator(Repertoire repertoire, Action<ReadOnlySpan<float>> show)
    {
        (Repertoire, this.show, pose) = (repertoire, show, new float[repertoire.Channels]);
        layers =
        [
            new("Base", repertoire, repertoire.First, numbers) { Weight = 1 },
            .. repertoire.Overlays.Select(overlay => new Playhead(overlay.Name, repertoire, repertoire.Find(overlay.State)!, numbers)),
        ];
    }

    public Repertoire Repertoire { get; }
    /// The lowest first.
    public IReadOnlyList<Playhead> Layers => layers;
    public float Speed { get; set; } = 1;
    /// While it says no, time passes and nothing is posed.
    public Func<bool>? IsSeen { get; init; }

    public Playhead? Layer(string name)
    {
        foreach (var layer in layers) if (layer.Name == name) return layer;
        return null;
    }

    // ---- The lowest layer ----

    public Playing Current => layers[0].Current;
    public Playing? Next => layers[0].Next;
    public bool Play(string state, float from = 0) => layers[0].Play(state, from);
    public bool CrossFade(string state, float seconds, float from = 0) => layers[0].CrossFade(state, seconds, from);
    public Signal At(string state, float moment) => layers[0].At(state, moment);

    // ---- Parameters. Those that the repertoire doesn't know do nothing. ----

    public void Set(string parameter, bool value)
    {
        if (Repertoire.Affected(parameter, ParameterKind.Bool) is not { } effect || Is(parameter) == value) return;
        numbers[parameter] = value ? 1 : 0;
        CrossFade((value ? effect.On : effect.Off)!, effect.Fade);
    }

    public void Set(string parameter, float value)
    {
        if (Repertoire.Has(parameter, ParameterKind.Float)) numbers[parameter] = value;
    }

    public void Fire(string trigger)
    {
        if (Repertoire.Affected(trigger, ParameterKind.Trigger) is { } effect) CrossFade(effect.On!, effect.Fade);
    }

    public bool Is(string parameter) => numbers.GetValueOrDefault(parameter) != 0;
    public float Number(string parameter) => numbers.GetValueOrDefault(parameter);

    protected override void OnStart() => Show();

    protected override void OnAnimate()
    {
        if (Clock.Delta * Speed is not (> 0 and var seconds)) return;
        bool isSeen = IsSeen?.Invoke() != false;
        foreach (var layer in layers) layer.Advance(seconds, Clock.Delta, isSeen);
        if (isSeen) Show();
    }

    void Show()
    {
        layers[0].Pose.CopyTo(pose);
        for (int i = 1; i < layers.Length; i++)
        {
            var layer = layers[i];
            if (layer.Weight <= 0) continue;
            foreach (int channel in Repertoire.Overlays[i - 1].Channels) pose[channel] = float.Lerp(pose[channel], layer.Pose[channel], Math.Min(1, layer.Weight));
        }
        show(pose);
    }
}
