namespace Roadmirth.World;

/// A machine that goes through its rounds for as long as somebody sees it.
abstract class AtWork(ModelView view) : Component
{
    float now;

    protected Skeleton Skeleton { get; } = new(view.Model);

    protected override void OnStart() => Move();

    protected override void OnUpdate()
    {
        if (!view.IsSeen) return;
        now += Clock.Delta;
        Move();
    }

    void Move()
    {
        Work(now);
        Skeleton.Show(view);
    }

    protected abstract void Work(float now);

    protected void Show(string part, bool isShown)
    {
        if (Skeleton.Find(part) is { } found) found.IsHidden = !isShown;
    }

    /// Which of a list of steps is on, and how far, softly. Each step tells the seconds for the way there.
    protected static (int From, int To, float Share) Step(ReadOnlySpan<float> seconds, float now)
    {
        float all = 0;
        foreach (float one in seconds) all += one;
        now %= all;
        int to = 0;
        while (now > seconds[to] && to < seconds.Length - 1) now -= seconds[to++];
        float share = seconds[to] > 0 ? Math.Clamp(now / seconds[to], 0, 1) : 1;
        return ((to + seconds.Length - 1) % seconds.Length, to, share * share * (3 - 2 * share));
    }
}

sealed class DiggerAtWork(ModelView view) : AtWork(view)
{
    static readonly float[] seconds = [.. Rounds.Excavator.Select(step => step.Seconds)];
    DiggerRig? rig;

    protected override void Work(float now)
    {
        var (from, to, share) = Step(seconds, now);
        var (a, b) = (Rounds.Excavator[from], Rounds.Excavator[to]);
        (rig ??= new(Skeleton)).Pose(float.Lerp(a.Swing, b.Swing, share), float.Lerp(a.Boom, b.Boom, share), float.Lerp(a.Stick, b.Stick, share), float.Lerp(a.Bucket, b.Bucket, share));
        Show("Load", share > .5f ? b.Load : a.Load);
    }
}

/// Takes from the heap before it, and turns aside to tip.
sealed class LoaderAtWork(ModelView view) : AtWork(view)
{
    static readonly float[] seconds = [.. Rounds.Loader.Select((step, i) => i == 0 ? 3 : step.Seconds * 1.5f)];
    /// Metres ahead and degrees aside at the end of each step.
    static readonly (float Ahead, float Aside)[] places = [(4, 0), (4.6f, 0), (-4, 10), (-1, 55), (-1, 55), (-4, 40), (-3, 10)];
    LoaderRig? rig;
    (Vector3 At, Quaternion Turn)? home;

    protected override void Work(float now)
    {
        var (from, to, share) = Step(seconds, now);
        var (a, b) = (Rounds.Loader[from], Rounds.Loader[to]);
        (rig ??= new(Skeleton)).Pose(float.Lerp(a.Arms, b.Arms, share), float.Lerp(a.Bucket, b.Bucket, share));
        Show("Load", share > .5f ? b.Load : a.Load);
        var (at, turn) = home ??= (Thing.Position, Thing.Rotation);
        float aside = float.Lerp(places[from].Aside, places[to].Aside, share), ahead = float.Lerp(places[from].Ahead, places[to].Ahead, share);
        Thing.Rotation = Quaternion.Concatenate(Actor.Facing(aside), turn);
        Thing.Position = at + Vector3.Transform(Vector3.UnitZ * ahead, Thing.Rotation);
    }
}

/// A grapple that stacks stems, or a processor that cuts them to length.
sealed class ForesterAtWork(ModelView view, bool cuts) : AtWork(view)
{
    /// Pick, lift, swing, lower, work, and back; the poses are counted as in Rounds.
    static readonly (int Pose, float Seconds, bool Holds)[] steps = [(3, 1.4f, false), (3, 1, true), (2, 1.3f, true), (1, 3.4f, true), (0, 1.4f, true), (0, 6, true), (1, 1.3f, false), (2, 3.4f, false)];
    static readonly float[] seconds = [.. steps.Select(step => step.Seconds)];
    readonly Rounds.Lift[] poses = cuts ? Rounds.Processor : Rounds.Grapple;
    ForestRig? rig;

    protected override void Work(float now)
    {
        var (from, to, share) = Step(seconds, now);
        var (a, b) = (poses[steps[from].Pose], poses[steps[to].Pose]);
        float open = float.Lerp(steps[from].Holds ? 0 : 1, steps[to].Holds ? 0 : 1, share);
        (rig ??= new(Skeleton)).Pose(float.Lerp(a.Swing, b.Swing, share), float.Lerp(a.Boom, b.Boom, share), float.Lerp(a.Stick, b.Stick, share), 90, open);
        bool holds = steps[from].Holds && (steps[to].Holds || share < .2f), isCutting = from == 4 && cuts;
        Show("U9_Grapple_Log", holds);
        float fed = isCutting ? share * 9.4f : 0; // three cuts, 3.1 m apart
        for (int i = 0; i < 4; i++) Show($"U9_ProcStem_{i}", holds && fed < 3.1f * (i + 1));
        if (cuts) rig.Work(fed, isCutting ? 70 * Math.Max(0, 1 - Math.Abs(fed % 3.1f - 2.8f) / .3f) : 0);
    }
}

/// Lane after lane, forwards and back again: a plough that turns at each end, or a roller that doesn't.
sealed class ToAndFro(ModelView view, Vector3 from, Vector3 to, float apart, int lanes, float speed, GroundShape ground) : Component
{
    const float pause = 3; // seconds at each end
    readonly float length = Vector3.Distance(from, to);
    readonly bool turns = view.Model.Name.StartsWith("plough");
    float now;

    protected override void OnStart() => Move();

    protected override void OnUpdate()
    {
        if (!view.IsSeen) return;
        now += Clock.Delta;
        Move();
    }

    void Move()
    {
        float each = length / speed + pause, t = now / each;
        int lane = (int)t;
        float driven = Math.Min((t - lane) * each * speed, length) / length, change = Smooth(0, 1, ((t - lane) * each - length / speed) / pause);
        bool isBack = lane % 2 == 1;
        var ahead = Vector3.Normalize(to - from);
        float across = float.Lerp(Lane(lane), Lane(lane + 1), change) * apart;
        var at = Vector3.Lerp(from, to, isBack ? 1 - driven : driven) + new Vector3(ahead.Z, 0, -ahead.X) * across;
        if (turns) at += ahead * (MathF.Sin(change * MathF.PI) * 3 * (isBack ? -1 : 1)); // a loop beyond the field's end
        at = ground.Surface(at.X, at.Z);
        double heading = Math.Atan2(ahead.X, ahead.Z) * 180 / Math.PI + (turns ? (isBack ? 180 : 0) + 180 * change : 0);
        Thing.Position = at;
        Thing.Rotation = Quaternion.Concatenate(Actor.Facing(heading), Crews.Lean(ground, at));
        if (turns) view.Pose("Plough", change is > 0 and < 1 ? .3f : -.03f);
    }

    /// Up to the last lane, and from there back to the first.
    int Lane(int number)
    {
        int k = number % (2 * lanes - 2);
        return k < lanes ? k : 2 * lanes - 2 - k;
    }
}
