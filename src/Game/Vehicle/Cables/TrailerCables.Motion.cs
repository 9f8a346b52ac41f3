using Roadmirth.Game.Cab;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Vehicle;

/// How the lines hang and swing: few steps a second, none once they are calm, and only seen ones are drawn anew.
public sealed partial class TrailerCables
{
    const int MaxStepsPerFrame = 3;
    const float SettledMove = .0004f, jolt = 3, leap = 1, spare = .01f;

    // ---- Shape, in metres ----

    public float coilRadius { get; init; } = .04f;
    public float wireRadius { get; init; } = .0075f;
    /// Of the coil with its turns almost touching, and of the straight wire at each end.
    public float closedLength { get; init; } = 1.2f;
    public float leadLength { get; init; } = .08f;
    public int turns { get; init; } = 22;
    public int wireSides { get; init; } = 3;
    public int segmentsPerTurn { get; init; } = 6;
    public int points { get; init; } = 10;

    // ---- Motion ----

    /// As multiples of the closed length: where the coil settles, and how far it can be pulled open.
    public float restStretch { get; init; } = 1.5f;
    public float maxStretch { get; init; } = 4.5f;
    public float springiness { get; init; } = .35f;
    /// Share of speed lost in a sixtieth of a second.
    public float damping { get; init; } = .03f;
    /// 1 is what they would do; more swings them more.
    public float wobble { get; init; } = 1.3f;
    public float gravity { get; init; } = 9.81f;
    public float stepsPerSecond { get; init; } = 25;
    /// From the cab they are small, in a mirror.
    public float cabStepsPerSecond { get; init; } = 10;
    public int iterations { get; init; } = 3;
    public float sleepAfter { get; init; } = .5f;
    public float wakeAcceleration { get; init; } = .8f;

    // ---- Plugging in, and breaking ----

    public float connectTime { get; init; } = .7f;
    public float connectStagger { get; init; } = .15f;
    public float connectLift { get; init; } = .25f;
    public bool canBreak { get; init; } = true;
    /// How far apart the plugs may be, as a multiple of the closed length, and for how long.
    public float breakStretch { get; init; } = 6;
    public float breakAfter { get; init; } = .15f;
    public float breakDropTime { get; init; } = .3f;

    PointMotion atPlug = null!, atBody = null!;
    Sighting sighting;
    bool asleep, isStale;
    float accumulator, stillTime, overLimitTime;

    /// Seconds of one step now.
    public float Step => 1 / (CabView ? cabStepsPerSecond : stepsPerSecond);
    float Limit => closedLength * breakStretch + leadLength * 2;

    public void WakeUp() => (asleep, accumulator, stillTime) = (false, 0, 0);

    bool ShouldWake()
    {
        const float moved = .005f;
        if (atBody.Acceleration.Length() > wakeAcceleration || atPlug.Acceleration.Length() > jolt) return true;
        if (!Broken && sockets is { } there)
            foreach (var line in lines) if (Seen(there, line) is var (at, _) && Vector3.Distance(at, line.Plug) > moved) return true;
        Draw();
        return false;
    }

    /// A trailer's socket and its direction, from the truck. One that the trailer lacks stays where it was.
    (Vector3 At, Vector3 Out) Seen(TrailerCableSockets there, CableLine line)
    {
        if (there.Get(line.Cable.kind) is not { } socket) return (line.Plug, line.Out);
        var back = Quaternion.Conjugate(Thing.WorldRotation);
        return (Thing.ToLocal(there.Thing.ToWorld(socket.At)), Vector3.Transform(Vector3.Transform(socket.Forward, there.Thing.WorldRotation), back));
    }

    void ReadPlug(CableLine line)
    {
        if (!Broken && sockets is { } there) (line.Plug, line.Out) = Seen(there, line);
    }

    void ReadEnds()
    {
        foreach (var line in lines)
        {
            ReadPlug(line);
            line.ReadEnd(Broken);
        }
    }

    void Reset()
    {
        foreach (var line in lines) line.Reset();
        (accumulator, stillTime, isStale) = (0, 0, true);
    }

    void Simulate(float seconds)
    {
        bool isOut = true, isIn = true;
        foreach (var line in lines)
        {
            if (line.Delay > 0) line.Delay -= seconds;
            else line.Connect = Approach.Steadily(line.Connect, wantConnected ? 1 : 0, seconds / Math.Max(Broken ? breakDropTime : connectTime, .01f));
            (isOut, isIn) = (isOut && line.Connect <= 0, isIn && line.IsIn);
        }
        if (isOut && !wantConnected) { Show(false); return; }
        ReadEnds();
        CheckBreak(seconds);
        if (Array.Exists(lines, static line => Vector3.Distance(line.End, line.EndBefore) > leap)) Reset(); // they were put elsewhere
        var (steps, moved) = Run(seconds);
        isStale |= steps > 0 || !isIn;
        Draw();
        Rest(seconds, isIn && wantConnected && (steps == 0 || moved < SettledMove));
    }

    (int Steps, float Moved) Run(float seconds)
    {
        accumulator += seconds;
        int steps = Math.Min(MaxStepsPerFrame, (int)(accumulator / Step));
        accumulator = steps == MaxStepsPerFrame ? 0 : accumulator - steps * Step;
        if (steps == 0) return default;
        var pull = Vector3.Transform(new Vector3(0, -gravity, 0) - atPlug.Acceleration * wobble, Quaternion.Conjugate(Thing.WorldRotation));
        Matrix4x4.Invert(Thing.World, out var here);
        var walls = new CableWalls(keepOut, sockets?.keepOut ?? [], sockets is { } there ? there.Thing.World * here : Matrix4x4.Identity, coilRadius + wireRadius + spare);
        float kept = MathF.Pow(1 - damping, Step * 60), moved = 0;
        for (int i = 1; i <= steps; i++)
            foreach (var line in lines) moved = Math.Max(moved, line.Step(i / (float)steps, pull * (Step * Step), kept, walls));
        foreach (var line in lines) line.Arrive();
        return (steps, moved);
    }

    /// Calm for a while, they sleep.
    void Rest(float seconds, bool isSettled)
    {
        const float still = .001f;
        bool isCalm = isSettled && atBody.Acceleration.Length() < wakeAcceleration / 2 && atPlug.Acceleration.Length() < jolt
            && !Array.Exists(lines, static line => Vector3.Distance(line.End, line.EndBefore) >= still);
        stillTime = isCalm ? stillTime + seconds : 0;
        if (stillTime < sleepAfter) return;
        asleep = true;
        foreach (var line in lines) line.Stop();
    }

    void Draw()
    {
        bool isWatched = sighting.Goes(shown!.WasSeen()) || ScreenFadeController.HidesWorld(Game);
        if (!isStale || !isWatched && tubes!.Mesh.Corners > 0) return;
        isStale = false;
        for (int i = 0; i < lines.Length; i++) lines[i].Lay(tubes!, i * 2);
        tubes!.Done();
    }

    // ---- A trailer that is pulled away from under them ----

    void CheckBreak(float seconds)
    {
        bool isOver = false;
        if (canBreak && wantConnected && !Broken) foreach (var line in lines) isOver |= line.IsIn && Vector3.Distance(line.Cable.truckSocket.At, line.End) > Limit;
        overLimitTime = isOver ? overLimitTime + seconds : 0;
        if (!isOver || overLimitTime < breakAfter) return;
        Break();
        ReadEnds();
    }

    void Break()
    {
        (wantConnected, Broken, overLimitTime) = (false, true, 0);
        float apart = lines.Max(static line => Vector3.Distance(line.Cable.truckSocket.At, line.End)), reach = 2 * leadLength + maxStretch * closedLength;
        Game.Log.Warn(FormattableString.Invariant($"[TrailerCables] The cables snapped: the trailer's sockets are {apart:0.0} m from the truck's plugs (limit {Limit:0.0} m)."));
        foreach (var line in lines)
        {
            line.Delay = 0;
            var (from, way) = (line.Cable.truckSocket.At, line.Plug - line.Cable.truckSocket.At);
            if (way.Length() > reach) line.Plug = from + Turns.Unit(way) * (reach * .9f); // its fall begins where it still reaches
        }
        WakeUp();
        CablesBroken.Send();
    }
}
