using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

public enum ParkingDifficulty { Easy, Medium, Hard, Extreme }
public enum ParkingStage { Idle, Inside, WrongWay, Aligned, Parked }
/// Sides are the driver's.
public enum ParkingFault { None, Askew, Left, Right, Ahead, Behind }

/// The bay that a trailer is backed into. It has to stand near enough and straight enough for a moment; the colour of the
/// marks says how it is doing.
[Single(Second.Replaces)]
public sealed class TrailerParkingZone : Component
{
    public static TrailerParkingZone? Instance => GameHost.Single<TrailerParkingZone>();

    /// Degrees off the bay's heading from which on the trailer stands the wrong way round.
    const float wrongWay = 140;

    readonly Group<Collider> trailerCollidersInside = new();
    Routine holdTimer;
    Color currentColor;

    /// The marks that show how it stands.
    public Group<ModelView> markerRenderers { get; } = new();
    /// Metres and degrees that are near enough, seconds that are long enough.
    public float positionTolerance { get; set; } = 1.5f;
    public float angleTolerance { get; set; } = 10;
    public float alignHoldTime { get; set; } = 2;
    public Color idleColor { get; init; } = new(0xFFBE2E);
    public Color insideColor { get; init; } = new(0xFF7A1A);
    public Color alignColor { get; init; } = new(0x7FE08A);
    public Color successColor { get; init; } = new(0x35D24B);
    public Color wrongDirColor { get; init; } = new(0xF2402E);
    public float colorLerpSpeed { get; init; } = 5;
    public bool autoCompleteOnPark { get; init; } = true;

    public Signal<Trailer> OnParkingSuccess { get; } = new();
    public Live<ParkingStage> Stage { get; } = new(ParkingStage.Idle);
    /// How much of the moment is over, from 0 to 1.
    public float Held { get; private set; }
    public bool isParked => Stage.Now == ParkingStage.Parked;

    /// The one that is judged.
    public Trailer? currentTrailer { get => field.IfAlive; private set; }

    protected override void OnCreated()
    {
        currentColor = idleColor;
        Paint();
    }

    // ---- Where it stands ----

    /// From the trailer's pivot to the middle of the bay.
    public float Distance(Trailer trailer) => Vector3.Distance(trailer.parkingPivot.WorldPosition, Thing.WorldPosition);
    public float Angle(Trailer trailer) => MathF.Acos(Math.Clamp(Vector3.Dot(trailer.parkingPivot.Forward, Thing.Forward), -1, 1)) * 180 / MathF.PI;
    public bool IsAligned(Trailer trailer) => Angle(trailer) <= angleTolerance && Distance(trailer) <= positionTolerance;

    /// What is wrong with how it stands now, the worst first.
    public ParkingFault Fault
    {
        get
        {
            if (currentTrailer is not { } trailer || IsAligned(trailer)) return ParkingFault.None;
            var at = Thing.ToLocal(trailer.parkingPivot.WorldPosition);
            return Angle(trailer) > angleTolerance ? ParkingFault.Askew
                : Math.Abs(at.X) > positionTolerance ? at.X < 0 ? ParkingFault.Left : ParkingFault.Right
                : at.Z > 0 ? ParkingFault.Ahead : ParkingFault.Behind;
        }
    }

    protected override void OnEnter(Collider part)
    {
        if (part.Body?.Thing.Get<Trailer>() is not { IsOfTheJob: true } trailer || currentTrailer is { } judged && judged != trailer) return;
        currentTrailer = trailer;
        trailerCollidersInside.Add(part);
    }

    protected override void OnExit(Collider part)
    {
        if (!trailerCollidersInside.Remove(part) || trailerCollidersInside.Count > 0 || isParked) return;
        currentTrailer = null;
        LetGo(ParkingStage.Idle);
    }

    protected override void OnPhysics()
    {
        if (isParked || currentTrailer is not { } trailer) return;
        if (!IsAligned(trailer)) LetGo(Angle(trailer) > wrongWay ? ParkingStage.WrongWay : ParkingStage.Inside);
        else if (Stage.Now != ParkingStage.Aligned)
        {
            Stage.Now = ParkingStage.Aligned;
            holdTimer = WaitAndComplete(trailer);
        }
    }

    void LetGo(ParkingStage stage)
    {
        holdTimer.Stop();
        (Stage.Now, Held) = (stage, 0);
    }

    /// Who still rolls isn't done, however near he is.
    async Routine WaitAndComplete(Trailer trailer)
    {
        const float rolls = .3f; // m/s
        for (float time = 0; time < alignHoldTime;)
        {
            Held = time / alignHoldTime;
            await NextFrame;
            if (trailer.IfAlive?.Thing.Get<Body>() is not { } body || body.Velocity.Length() < rolls) time += Clock.Delta;
        }
        Held = 1;
        if (autoCompleteOnPark) CompleteParking(trailer);
    }

    public void CompleteParking(Trailer? trailer)
    {
        if (isParked) return;
        if (trailer == null) { Game.Log.Warn($"[TrailerParkingZone] Cannot complete parking at {Thing.Name}: trailer is null."); return; }
        Stage.Now = ParkingStage.Parked;
        currentColor = successColor;
        Paint();
        Game.Log.Info($"Trailer parked successfully at {Thing.Name}");
        OnParkingSuccess.Send(trailer);
    }

    public void ForceComplete() => CompleteParking(currentTrailer);

    public void SetDifficulty(ParkingDifficulty difficulty) => (positionTolerance, angleTolerance) = difficulty switch
    {
        ParkingDifficulty.Easy => (2.5f, 20),
        ParkingDifficulty.Medium => (1.5f, 10),
        ParkingDifficulty.Hard => (.7f, 5),
        ParkingDifficulty.Extreme => (.45f, 3),
        _ => (positionTolerance, angleTolerance),
    };

    // ---- Colour ----

    Color TargetColor => Stage.Now switch
    {
        ParkingStage.Inside => insideColor, ParkingStage.WrongWay => wrongDirColor, ParkingStage.Aligned => alignColor, ParkingStage.Parked => successColor, _ => idleColor,
    };

    protected override void OnUpdate()
    {
        var target = TargetColor;
        if (currentColor == target) return;
        currentColor = Color.Mix(currentColor, target, Math.Clamp(Clock.Delta * colorLerpSpeed, 0, 1));
        Paint();
    }

    void Paint()
    {
        foreach (var view in markerRenderers) view[Slot.Paint] = new(currentColor.AsVector(), .1f, Glow: .3f);
    }
}
