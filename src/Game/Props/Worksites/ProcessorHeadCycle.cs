/*
 * Runs the head as a chain of timed states: the stem is fed to a target length, sawn, fed on, and
 * its top let go at the end. Init measures the stem from the skeleton's rest pose and builds the
 * pile; nothing moves before it succeeds. After that Tick does the work, called through Step by a
 * machine or from OnUpdate when the head is on its own. The distance fed places the pieces still
 * held, while released ones move to the spots that LogPlace gives them. A machine also has to call
 * Grip and then StartWork for each further stem.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Pulls a stem through its rollers and saws it into logs, which drop onto a pile. A machine drives it, or it works on its own,
/// keeps its pile, and takes the oldest logs as the next stem while nobody looks.
public sealed class ProcessorHeadCycle(Skeleton skeleton) : MachineHeadCycle
{
    /// <summary>
    /// Feed and Saw alternate until the last piece, then comes Pause. From there a lone head goes
    /// through WaitReset to Grab, a driven one through Done and Carry to Grab.
    /// </summary>
    public enum State { Grab, Feed, Saw, Pause, WaitReset, Carry, Done }

    const float beyond = .25f, slowest = .05f, thinnest = .05f, drops = .7f; // m, m/s, m, share of the saw's way out
    /// <summary>
    /// Metres below the cut point at which the ground is taken to lie where none is found.
    /// </summary>
    const float noGround = 1.5f;
    /// <summary>
    /// By set, then by piece from the butt. The set being worked on is also part of the pile, so
    /// its objects are used again and not made anew.
    /// </summary>
    StemPiece[][] pile = [];
    Vector3[] localPos = [];
    float[] lengths = [], targets = [];
    Bone? frame, rollerLeft, rollerRight, sawBar;
    LogPlace place = null!;
    Vector3 feedL, sawAxis;
    bool driven, released;
    float timer, waited, sawAngle, sawSign = 1;
    /// <summary>
    /// The entry of targets being fed to, the number of pieces, and the set now in the head.
    /// </summary>
    int target, n, set;

    /// A new piece of the stem, by its number from the butt.
    public required Func<int, Thing> newPiece { get; init; }
    public Attention attention { get; init; } = new() { sleepDistance = 400 };
    public SoundSource? sawSound { get => field.IfAlive; init; }
    public SoundClip? dropSound { get; init; }
    public Particles? sawDust { get => field.IfAlive; init; }
    /// In metres at the butt and at the top of each piece.
    public IReadOnlyList<Vector2> pieceRadii { get; init; } = [.. Forester.Radii.Select(one => new Vector2(one.Item1, one.Item2))];
    [Setting(0, 10)] public float feedSpeed { get; init; } = 4;
    public float feedAcceleration { get; init; } = 7;
    public float rollerRadius { get; init; } = .265f;
    /// On its own: the next stem begins so far behind its place, and is pulled in.
    public float pullIn { get; init; } = 2.5f;
    public float pullSpeed { get; init; } = 2;
    /// Degrees.
    public float sawSwing { get; init; } = 120;
    /// Seconds.
    public float sawOutTime { get; init; } = .5f;
    public float sawBackTime { get; init; } = .35f;
    public float grabPause { get; init; } = .8f;
    public float cutPause { get; init; } = .3f;
    public float stemPause { get; init; } = 2.5f;
    public float hideAfter { get; init; } = 2;
    public int stemsOnPile { get; init; } = 3;
    public float resetWaitMax { get; init; } = 15;
    /// Metres within which a set on the screen counts as watched.
    public float watchDistance { get; init; } = 90;

    [Reading] public State state { get; private set; }
    /// <summary>
    /// Also the number of the next piece to be sawn off, since they go from the butt upwards.
    /// </summary>
    [Reading] public int cuts { get; private set; }
    /// Metres that the stem has moved, and how fast it moves.
    [Reading] public float fed { get; private set; }
    [Reading] public float speed { get; private set; }
    public float rollerSpin { get; private set; }
    public override bool Ready => frame != null;
    public override bool WorkDone => state == State.Done;

    /// <summary>
    /// With a machine above it, Init is left to that machine, which must first hang the head where
    /// it works.
    /// </summary>
    protected override void OnStart() { if (!IsDriven && !Init(null, false)) Enabled = false; }

    /// <summary>
    /// The cut point and resting places are fixed from the head's pose at this moment, with nothing
    /// fed yet. A second call changes nothing. Two pieces are the least, because the feed direction
    /// is taken from the first two.
    /// </summary>
    public override bool Init(Bone? headFrame, bool drivenByMachine)
    {
        if (frame != null) return true;
        while (n < 16 && skeleton.Has($"U9_ProcStem_{n}")) n++;
        if (n < 2 || (headFrame ?? skeleton.Find("Head")) is not { } hung) return false;
        (frame, driven) = (hung, drivenByMachine);
        var stem = Enumerable.Range(0, n).Select(i => skeleton[$"U9_ProcStem_{i}"]).ToArray();
        foreach (var bone in stem) bone.IsHidden = true; // those on objects of their own take their place
        localPos = Array.ConvertAll(stem, bone => bone.RestAt - frame.RestAt);
        feedL = Turns.Unit(localPos[0] - localPos[1]);
        // Pieces beyond the known lengths repeat the last one. The radii aren't filled up like
        // this: they need an entry for each piece.
        lengths = [.. Enumerable.Range(0, n).Select(i => i < Forester.Pieces.Length ? Forester.Pieces[i] : Forester.Pieces[^1])];
        // Lengths of 4, 3 and 2 m give 0, 4, 7 and 9.25: each joint stops at the saw, and the top
        // runs a little past it.
        targets = [.. Enumerable.Range(0, n + 1).Select(k => lengths.Take(k).Sum() + (k == n ? beyond : 0))];
        (rollerLeft, rollerRight, sawBar) = (skeleton.Find("U9_ProcHead_RollerL"), skeleton.Find("U9_ProcHead_RollerR"), skeleton.Find("U9_ProcHead_SawBar"));
        sawAxis = feedL;
        var hangs = -Vector3.UnitY; // so the bar does; a positive angle lifts it through the stem
        // Tries a quarter turn of the hanging bar: if that leads away from the frame's side in X,
        // the angle is negated.
        if (Vector3.Transform(hangs, Turns.About(feedL, 90)).X * (frame.RestAt.X - (sawBar?.RestAt.X ?? 0)) < 0) sawSign = -1;

        var feedDir = Turns.Unit(frame.Out(feedL));
        var side = Turns.Unit(Vector3.Cross(Vector3.UnitY, feedDir) with { Y = 0 });
        // A machine's logs need only one set, as the next stem is gripped after they have come
        // down.
        int sets = driven ? 1 : Math.Max(1, stemsOnPile);
        place = new()
        {
            cutPoint = Held(0) + feedDir * (lengths[0] / 2), feedDir = feedDir, side = side == Vector3.Zero ? Vector3.UnitX : side, lengths = lengths, radii = pieceRadii, sets = sets,
            ground = (at, near) => RollingGround.Find(Thing, at, near) ?? near - noGround,
        };
        pile = [.. Enumerable.Range(0, sets).Select(_ => Enumerable.Range(0, n).Select(i => new StemPiece(newPiece(i), i)).ToArray())];
        // Set 0 starts in the head, so only the others are laid down beforehand.
        for (int k = 1; k < sets; k++) foreach (var piece in pile[k]) piece.Lay(place.Rest(k, piece.Index, frame.WorldTurn));
        BeginStem(false);
        return true;
    }

    /// <summary>
    /// The feed is added in the head's own axes, so the stem follows when the head swings or turns.
    /// </summary>
    Vector3 Held(int piece) => frame!.World + frame.Out(localPos[piece] + feedL * fed);

    /// <summary>
    /// Pulled in, the stem starts at -pullIn: 2.5 m at 2 m/s take 1.25 s before the grab pause
    /// begins.
    /// </summary>
    void BeginStem(bool pull)
    {
        (cuts, target, timer, sawAngle, speed, fed, state) = (0, 0, 0, 0, 0, pull ? -pullIn : 0, State.Grab);
        foreach (var piece in pile[set]) piece.Hold();
        PlaceHeld();
    }

    void PlaceHeld()
    {
        foreach (var piece in pile[set]) if (piece.State == StemPiece.PieceState.Held) piece.Put(Held(piece.Index), frame!.WorldTurn);
    }

    /// <summary>
    /// BeginStem leaves the state at Grab, which would start the feed on the way; Carry holds it
    /// until StartWork.
    /// </summary>
    public override void Grip()
    {
        if (!driven || state != State.Done) return;
        BeginStem(false);
        foreach (var piece in pile[set]) piece.Show();
        state = State.Carry;
    }

    public override void StartWork() { if (state == State.Carry) (timer, state) = (0, State.Grab); }

    public override void Step(float dt) { if (dt > 0 && Ready) Tick(dt); }

    protected override void OnUpdate()
    {
        if (driven || !Ready) return;
        float step = attention.Take(Game, Thing.ToWorld(place.cutPoint), Thing.Get<ModelView>());
        if (step <= 0) return;
        Tick(step);
        // Only needed here: a driven head's skeleton is shown by the machine after each Step.
        skeleton.Show(Thing.Get<ModelView>()!);
    }

    void Tick(float dt)
    {
        timer += dt;
        switch (state)
        {
            case State.Grab when fed < 0:
                // Limited to what is missing, so that it ends at exactly 0 and the next case takes
                // over.
                Feed(Math.Min(pullSpeed * dt, -fed));
                if (fed >= 0) timer = 0;
                break;
            case State.Grab:
                speed = 0;
                if (timer >= grabPause) (target, state) = (1, State.Feed);
                break;
            case State.Feed: FeedOn(dt); break;
            case State.Saw: Saw(); break;
            case State.Pause when timer >= stemPause && !pile[set].Any(static piece => piece.State == StemPiece.PieceState.Falling):
                (timer, waited, state) = (0, 0, driven ? State.Done : State.WaitReset);
                break;
            case State.WaitReset:
                waited += dt;
                int next = (set + 1) % pile.Length;
                // A set in view isn't taken from the pile until resetWaitMax has passed. With a
                // single set there is nothing to wait for.
                if (pile.Length > 1 && waited < resetWaitMax && IsWatched(pile[next])) break;
                set = next;
                BeginStem(true);
                break;
        }
        if (state != State.Done) PlaceHeld();
        Pose();
        // All sets, not just the current one. Logs stay lying for a lone head; hideAfter is passed
        // on only with a machine.
        foreach (var stem in pile)
            foreach (var piece in stem)
                if (piece.Fall(dt, pieceRadii[piece.Index].X, driven ? hideAfter : null)) sawSound?.PlayOnce(dropSound, piece.Index == n - 1 ? .3f : .9f);
    }

    void Feed(float way)
    {
        fed += way;
        // Way over radius is an angle in radians, turned into degrees: .265 m on a roller of that
        // radius is about 57°. The lower bound keeps a radius of 0 from dividing.
        rollerSpin = Cycle.Wrap(rollerSpin + way / Math.Max(rollerRadius, thinnest) / Deg, 360);
    }

    void FeedOn(float dt)
    {
        float left = targets[target] - fed;
        // The root is the speed from which it can still brake in the distance left: with 1 m to go
        // and 7 m/s², 3.74 m/s. Near the target that tends to 0, so slowest is added to make it
        // arrive.
        speed = Math.Min(Math.Min(speed + feedAcceleration * dt, feedSpeed), MathF.Sqrt(2 * feedAcceleration * Math.Max(left, 0)) + slowest);
        Feed(Math.Min(left, speed * dt));
        if (targets[target] - fed > 1e-4f) return;
        (speed, timer) = (0, 0);
        // The last target has no cut: the top is simply let go.
        if (target < n)
        {
            (sawAngle, released, state) = (0, false, State.Saw);
            sawSound?.Play();
            return;
        }
        Release(n - 1);
        state = State.Pause;
    }

    void Saw()
    {
        // Out and back on one timer. By default the log drops at .35 s, the bar is out at .5 s and
        // back at .85 s, and the feed goes on at 1.15 s.
        sawAngle = sawSwing * (timer < sawOutTime ? Ease.Smooth(Math.Clamp(timer / sawOutTime, 0, 1)) : 1 - Ease.Smooth(Math.Clamp((timer - sawOutTime) / sawBackTime, 0, 1)));
        if (!released && timer >= drops * sawOutTime)
        {
            // Keeps the later ticks of the same cut from releasing the next piece too.
            released = true;
            sawDust?.Burst(10);
            Release(cuts++);
        }
        if (timer < sawOutTime + sawBackTime + cutPause) return;
        (timer, sawAngle, state) = (0, 0, State.Feed);
        target++;
    }

    /// <summary>
    /// The head's present turn goes along, so that the log's resting turn follows from how it was
    /// held.
    /// </summary>
    void Release(int piece) => pile[set][piece].Release(place.Rest(set, piece, frame!.WorldTurn));

    void Pose()
    {
        rollerLeft?.Turn = Turns.Of(0, rollerSpin);
        // The rollers face each other, so they turn in opposite directions to pull the same way.
        rollerRight?.Turn = Turns.Of(0, -rollerSpin);
        sawBar?.Turn = Turns.About(sawAxis, sawSign * sawAngle);
    }

    /// On the screen, near the camera.
    bool IsWatched(StemPiece[] stem) =>
        Game.Stage.Eye is { } eye && Vector3.Distance(eye.Thing.WorldPosition, Thing.ToWorld(place.cutPoint)) <= watchDistance
        && Array.Exists(stem, static piece => piece.Thing?.Get<ModelView>() is { IsSeen: true });
}
