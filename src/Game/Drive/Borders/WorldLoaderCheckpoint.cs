using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// A border post. Who stops in its box goes on in the next region, which is built while he is still on his way here.
public sealed class WorldLoaderCheckpoint : Component
{
    const float stands = 2; // m/s
    /// A rig that brakes for the post takes longer than the next region does. Two regions need much memory: never for long.
    const float comes = 110, leaves = 200, every = .5f;
    /// Seconds before the bar, while all hands build. If that isn't enough, he sees behind the cover how far they are.
    const float patience = 5;

    public string nextWorldID { get; init; } = "";
    public string currentWorldID { get; init; } = "";
    /// The side from which the next region is entered.
    public bool isFrontSide { get; init; }
    public string nextWorldSpawnPointId { get; init; } = "";

    int parts;
    float sinceLooked = every, waited;
    bool isExpected;
    AlertScreen? told;

    public bool playerInside => parts > 0;
    /// It let him through, or tried to. Then he must drive on before he can try again.
    public bool hasTriggered { get; private set; }
    /// He stands here and can't go on yet.
    public bool IsChecking => told != null && !hasTriggered;

    protected override void OnEnter(Collider other) { if (other.Tag == VehicleFactory.Player) parts++; }
    protected override void OnExit(Collider other) { if (other.Tag == VehicleFactory.Player) parts = Math.Max(0, parts - 1); }

    protected override void OnUpdate()
    {
        Expect();
        if (!playerInside || (VehicleManager.Instance?.GetSpeed() ?? 0) > stands)
        {
            told?.Close();
            (hasTriggered, told, waited) = (false, null, 0);
            return;
        }
        if (hasTriggered || WorldStreamManager.Instance is not { MayCross: true } streams) return;
        if (!isExpected) Prepare(isAside: false);
        if (!DriveAssets.IsReady(Game, nextWorldID) && (waited += Clock.RealDelta) < patience) { AskForPatience(streams); return; }
        hasTriggered = true;
        streams.StartWorldTransition(nextWorldID, currentWorldID, isFrontSide, nextWorldSpawnPointId);
    }

    /// He came faster than the region could be built, or began his drive here.
    void AskForPatience(WorldStreamManager streams)
    {
        if (told == null) GameUiManager.Instance?.TellNow(told = new("info", D.Patience.With(RegionRecord.Get(nextWorldID)?.Name ?? nextWorldID)), patience);
        streams.Post = this;
        DriveAssets.Hurry(Game, nextWorldID);
    }

    /// Whoever drives this way will want the next region soon; whoever turns back won't.
    void Expect()
    {
        sinceLooked += Clock.Delta;
        if (sinceLooked < every || WorldStreamManager.Instance is not { MayCross: true } || VehicleManager.Instance?.ActiveVehicle?.vehicle is not { } truck) return;
        sinceLooked = 0;
        var way = Thing.WorldPosition - truck.WorldPosition;
        float far = way.Length();
        if (!isExpected && far < comes && Vector3.Dot(way, truck.Forward) > 0) Prepare(isAside: true);
        else if (isExpected && far > leaves) Forget();
    }

    void Prepare(bool isAside)
    {
        isExpected = true;
        DriveAssets.Prepare(Game, nextWorldID, isAside);
    }

    void Forget()
    {
        if (isExpected) DriveAssets.Forget(Game, nextWorldID);
        isExpected = false;
    }

    protected override void OnDisabled() => Forget();
}
