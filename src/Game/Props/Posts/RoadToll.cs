using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// A toll lane: who is in it for a moment pays, unless he has paid in the lane beside it, and the bar opens. It shuts behind all of his rig.
public sealed class RoadToll : Component
{
    static readonly SoundClip card = SoundClip.Get("sounds/card");
    readonly SoundSource sound = new() { Group = SoundGroup.Effects };
    readonly Visitors visitors = new(CheckpostSystem.IsOfRig);
    Routine paying;

    /// Shows where to stop, as long as nobody does.
    public Thing? markers { get => field.IfAlive; init; }
    public required string areaID { get; init; }
    public required CheckpostSystem checkpointSystem { get => field.IfAlive!; init; }
    public float verificationTime { get; init; } = 2;
    public bool isActive { get; private set; }

    protected override void OnCreated() => Thing.Add(sound);

    protected override void OnEnter(Collider other)
    {
        visitors.CameFirst(other);
        if (other.Tag != VehicleFactory.Player || paying.IsRunning || isActive && checkpointSystem is { LetsRigPass: true }) return; // its bar may have shut while his trailer waited here
        isActive = true;
        markers?.Active = false;
        paying = Pay();
    }

    async Routine Pay()
    {
        for (float t = 0; t < verificationTime; t += Clock.Delta) await NextFrame;
        if (checkpointSystem is not { LetsRigPass: true } && PlayerEconomyManager.Instance is { } wallet)
        {
            int price = WorldPriceManager.Instance?.GetTollPrice(areaID) ?? 1;
            wallet.SpendMoney(price, notify: true);
            Jobs.JobTrip.PayToll(price);
            sound.PlayOnce(card);
        }
        checkpointSystem?.OnVerificationSuccess(notify: false);
    }

    protected override void OnExit(Collider other) { if (visitors.LeftLast(other)) Leave(); }

    protected override void OnDisabled()
    {
        visitors.Forget();
        paying.Stop();
        isActive = false;
    }

    void Leave()
    {
        paying.Stop();
        checkpointSystem?.CloseBarriers();
        markers?.Active = true;
        isActive = false;
    }
}
