using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// The bar of one lane, with the zone around it. It opens when told, or by itself for who has waited a moment, and shuts
/// behind the last wheel of the rig.
public sealed class CheckpostSystem : Component
{
    public static readonly Words Done = Words.Fixed("Verification Complete");

    readonly Visitors visitors = new(IsOfRig);
    Routine opening;
    bool servesRig, servesTraffic;

    public Barrier? barrierLeft { get => field.IfAlive; init; }
    public Barrier? barrierRight { get => field.IfAlive; init; }
    public BarrierSlide? barrierSlide { get => field.IfAlive; init; }
    public bool isBoomBarrier { get; init; } = true;
    /// It never opens by itself.
    public bool isWaitingAllowed { get; init; }
    public float delay { get; init; } = 1;
    /// The other lane of the same way: papers that were checked and tolls that were paid in one are good in both.
    public CheckpostSystem? beside { get => field.IfAlive; set; }
    public bool isTriggered { get; private set; }
    public bool IsOpen { get; private set; }
    /// It is open for the player, until he is through.
    public bool LetsRigPass => servesRig;

    /// Truck or trailer, by the collider's own tag or its body's.
    public static bool IsOfRig(Collider other) => IsOfRig(other.Tag) || IsOfRig((other.Body?.Thing ?? other.Thing.Root).Tag);
    static bool IsOfRig(Tag tag) => tag == VehicleFactory.Player || tag == VehicleFactory.Trailer;

    protected override void OnEnter(Collider other)
    {
        visitors.CameFirst(other);
        if (visitors.IsAnyone && IsFound) { OnVerificationSuccess(notify: false); return; }
        if (!visitors.IsAnyone || isWaitingAllowed || isTriggered) return;
        isTriggered = true;
        opening = OpenForWhoWaits();
    }

    /// A drive begins where the last one ended. Whoever stood at a bar then had shown his papers, or paid.
    internal static bool IsFound => Drive.WorldStreamManager.Instance is { gameSceneInitializer.IsReady.Now: false };

    async Routine OpenForWhoWaits()
    {
        await Seconds(delay);
        if (visitors.IsAnyone) OnVerificationSuccess(notify: false);
    }

    protected override void OnExit(Collider other)
    {
        if (!visitors.LeftLast(other)) return;
        isTriggered = false;
        opening.Stop();
        CloseBarriers();
        if (beside is { visitors.IsAnyone: false } lane) lane.CloseBarriers();
    }

    /// The bars stay as they are.
    protected override void OnDisabled()
    {
        opening.Stop();
        visitors.Forget();
        isTriggered = false;
    }

    public void OnVerificationSuccess(bool notify)
    {
        const float reads = 3;
        LetRigPass();
        beside?.LetRigPass();
        if (notify) GameUiManager.Instance?.ShowSimpleDialogPopup(Done, reads);
    }

    void LetRigPass()
    {
        servesRig = true;
        Open();
    }

    /// Who turns round before the open bar is asked anew when he comes back. Over a trailer that he left under it, it stays open.
    protected override void OnUpdate()
    {
        const float gone = 150;
        if (servesRig && !visitors.IsAnyone && Game.Tagged(VehicleFactory.Player) is { } truck && Vector3.Distance(truck.WorldPosition, Thing.WorldPosition) > gone) CloseBarriers();
    }

    /// For the rig. While somebody else drives through, they stay open for him.
    public void CloseBarriers()
    {
        servesRig = false;
        if (!servesTraffic) Close();
    }

    /// The same the other way round: whoever has paid isn't shut out because a car has left.
    internal void LetTraffic(bool passes)
    {
        servesTraffic = passes;
        if (passes) Open();
        else if (!servesRig) Close();
    }

    void Open()
    {
        IsOpen = true;
        if (!isBoomBarrier) { barrierSlide?.OpenBarrier(); return; }
        barrierLeft?.OpenBarrier();
        barrierRight?.OpenBarrier();
    }

    void Close()
    {
        IsOpen = false;
        if (!isBoomBarrier) { barrierSlide?.CloseBarrier(); return; }
        if (barrierLeft is { isOpen: true } left) left.CloseBarrier();
        if (barrierRight is { isOpen: true } right) right.CloseBarrier();
    }
}
