namespace Roadmirth.Engine;

/// Where a state is. Moment runs from 0 to 1; whole numbers count the rounds. Length in seconds.
public readonly record struct Playing(string State, float Moment, float Length);

/// One layer of an animator. A cross-fade keeps the old motion's place and speed and lets the difference die away, so
/// that only one state is ever sampled, and a fade may interrupt a fade without a jump.
public sealed class Playhead
{
    readonly Repertoire repertoire;
    readonly Dictionary<string, float> numbers;
    readonly List<(string State, float Moment, Signal Signal)> marks = [];
    readonly float[] pose, last, offset, speed, other;
    Repertoire.State state;
    Playing? left;
    double moment; // after an hour of walking a float's steps would be so coarse that feet slide
    float fadeLength, faded, lastStep = 1 / 60f;
    bool isFresh = true, wasSeen = true;

    internal Playhead(string name, Repertoire repertoire, Repertoire.State first, Dictionary<string, float> numbers)
    {
        (Name, this.repertoire, this.numbers, state) = (name, repertoire, numbers, first);
        float[] Row() => new float[repertoire.Channels];
        (pose, last, offset, speed, other) = (Row(), Row(), Row(), Row(), Row());
        Play(first.Name);
    }

    public string Name { get; }
    /// How much of it shows. The lowest layer always shows whole.
    public float Weight { get; set; }
    /// What plays; during a cross-fade, what is being left.
    public Playing Current => left ?? Entered;
    /// During a cross-fade: what is being entered.
    public Playing? Next => left == null ? null : Entered;
    internal ReadOnlySpan<float> Pose => pose;

    Playing Entered => new(state.Name, (float)moment, Length());

    /// At once, from a moment between 0 and 1. False when there is no such state.
    public bool Play(string name, float from = 0)
    {
        if (repertoire.Find(name) is not { } found) return false;
        (state, moment, left, fadeLength, isFresh) = (found, from, null, 0, true);
        Sample();
        pose.CopyTo(last, 0);
        return true;
    }

    /// Over so many seconds of game time.
    public bool CrossFade(string name, float seconds, float from = 0)
    {
        if (seconds <= 0) return Play(name, from);
        if (repertoire.Find(name) is not { } found) return false;
        pose.CopyTo(offset, 0);
        for (int i = 0; i < pose.Length; i++) speed[i] = (pose[i] - last[i]) / lastStep;
        (left, state, moment, fadeLength, faded, isFresh) = (Entered, found, from, 0, 0, true);
        Sample(); // where the new state begins
        for (int i = 0; i < pose.Length; i++) (offset[i], pose[i]) = (offset[i] - pose[i], offset[i]);
        fadeLength = seconds;
        return true;
    }

    /// Sent each time when the state passes this moment.
    public Signal At(string name, float moment)
    {
        foreach (var mark in marks) if (mark.State == name && mark.Moment == moment) return mark.Signal;
        var signal = new Signal();
        marks.Add((name, moment, signal));
        return signal;
    }

    /// Motions may run faster or slower than the game; fades never do.
    internal void Advance(float seconds, float gameSeconds, bool isSeen)
    {
        if (seconds <= 0) return;
        if (isSeen)
        {
            pose.CopyTo(last, 0);
            lastStep = gameSeconds;
        }
        faded += gameSeconds;
        if (faded >= fadeLength) left = null;
        else if (left is { } old) left = old with { Moment = old.Moment + seconds / old.Length };
        double before = moment;
        moment += seconds / Length();
        if (isSeen) Sample();
        if (isSeen && !wasSeen) pose.CopyTo(last, 0); // what happened out of sight is no speed to keep
        wasSeen = isSeen;
        Pass(before, isFresh);
        isFresh = false;
    }

    void Pass(double before, bool isFresh)
    {
        var (now, after) = (state, moment);
        for (int i = 0; i < marks.Count && state == now; i++) // a listener may have begun another state
        {
            var mark = marks[i];
            if (mark.State != now.Name) continue;
            double at = mark.Moment + (now.Steps[0].AnimationClip.IsLoop ? Math.Floor(after - mark.Moment) : 0);
            if (after >= at && (before < at || isFresh && before == at)) mark.Signal.Send();
        }
    }

    /// Between which steps of a mix it is now, and how far.
    (int From, float Share) Mixed()
    {
        var steps = state.Steps;
        if (state.Mixer == null || steps.Length < 2) return (0, 0);
        float at = numbers.GetValueOrDefault(state.Mixer);
        int i = 0;
        while (i + 2 < steps.Length && steps[i + 1].At < at) i++;
        return (i, Math.Clamp((at - steps[i].At) / (steps[i + 1].At - steps[i].At), 0, 1));
    }

    float Length()
    {
        var (i, share) = Mixed();
        float length = state.Steps[i].AnimationClip.Seconds;
        return share > 0 ? float.Lerp(length, state.Steps[i + 1].AnimationClip.Seconds, share) : length;
    }

    void Sample()
    {
        var (from, share) = Mixed();
        state.Steps[from].AnimationClip.Sample(moment, pose);
        if (share > 0)
        {
            state.Steps[from + 1].AnimationClip.Sample(moment, other);
            PoseRow.Blend(pose, other, share, pose);
        }
        if (faded >= fadeLength) return;
        // from the old place and speed to nothing at all, with no speed left: a cubic
        float x = faded / fadeLength, x2 = x * x, x3 = x2 * x, place = 2 * x3 - 3 * x2 + 1, push = (x3 - 2 * x2 + x) * fadeLength;
        for (int i = 0; i < pose.Length; i++) pose[i] += offset[i] * place + speed[i] * push;
    }
}
