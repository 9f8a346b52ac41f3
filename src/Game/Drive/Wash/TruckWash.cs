using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A gantry with jets rolls over whoever has halted below it, there and back. Who drives off stays as clean as he is by then.
public sealed class TruckWash : ServicePlace
{
    public const string PopupKey = "TruckWashPopup";

    public enum State { Idle, Approach, Spraying, Returning }

    const float maxStopSpeed = .5f, maxAlignAngle = 20, abortSpeed = 1.5f, washDuration = 7, rampTime = .6f, gantryOverrun = 1.2f, gantryParkZ = 12.5f, gantryTravel = 12.5f, truckWetness = .8f, messageTime = 2.5f, doneTime = 5;
    // it waits at the way out: behind the corner of the way in, a trailer still cuts across
    static readonly Vector3 stopArea = new(1.8f, 4, 14);

    readonly WashGantry gantry = new(gantryParkZ);
    VehicleGroundDetection.Washed before;
    float trailerBefore, washTime, startZ, endZ;

    public required string title { get; init; }
    /// The region's object that shows it.
    public required string machine { get; init; }
    public int washPrice { get; init; } = 150;

    public State state { get; private set; }
    public bool IsWashing => state is State.Approach or State.Spraying;
    public float Progress => state == State.Spraying ? Math.Clamp(washTime / SprayTime, 0, 1) : 0;
    static float SprayTime => 2 * washDuration;

    protected override string OfferKey => PopupKey;
    protected override bool IsBusy => false;

    static VehicleController? Rig => Truck is { IsOnFoot: false, vc: { } truck } ? truck : null;

    protected override void OnStart()
    {
        if (Thing.Parent?.Parent?.Child(machine)?.Get<ModelView>() is not { } view) return;
        gantry.View = view;
        Thing.Add(gantry);
    }

    protected override bool Open()
    {
        if (IsWashing || !IsInBay(maxStopSpeed) || WashPanel is not { } panel) return false;
        panel.Show(this);
        return true;
    }

    protected override void Close() => WashPanel?.CloseFor(this);
    protected override void Describe(Offer offer) => offer.Title.Words = title;
    static TruckWashPanel? WashPanel => GameUiManager.Instance?.Panels.Find(static panel => panel.Key == TruckWashPanel.Key)?.Panel as TruckWashPanel;

    // ---- May it begin? ----

    bool IsInBay(float below) => StandsAlong(below, out float ahead, out float right) && Math.Abs(ahead) <= stopArea.Z / 2 && Math.Abs(right) <= stopArea.X / 2;

    /// Metres that he is past the middle, and to the right of it, as he looks.
    bool StandsAlong(float below, out float ahead, out float right)
    {
        (ahead, right) = (0, 0);
        if (Rig is not { } truck) return false;
        var at = Thing.ToLocal(truck.Thing.WorldPosition);
        float turned = Vector3.Dot(Vector3.Normalize(truck.Thing.Forward with { Y = 0 }), Thing.Forward);
        (ahead, right) = (at.Z * Math.Sign(turned), at.X * Math.Sign(turned));
        return Math.Abs(at.Y) <= stopArea.Y / 2 && Math.Abs(turned) >= MathF.Cos(maxAlignAngle * MathF.PI / 180) && truck.Body.Velocity.Length() < below;
    }

    /// Who has halted beside the right place reads where that is.
    Words Advice => !StandsAlong(maxStopSpeed, out float ahead, out float right) ? W.Stop
        : Math.Abs(right) > stopArea.X / 2 ? right < 0 ? W.Left : W.Right
        : Math.Abs(ahead) <= stopArea.Z / 2 ? W.Stop : ahead < 0 ? W.Ahead : W.Back;

    public bool CanStartWash(bool showMessage)
    {
        if (IsWashing || Rig == null) return false;
        if (IsInBay(maxStopSpeed)) return true;
        if (showMessage) Say("STOP THE TRUCK IN THE WASH BAY");
        return false;
    }

    public bool TryStartWash(bool pay)
    {
        if (!CanStartWash(showMessage: true)) return false;
        if (!pay || washPrice <= 0 || PlayerEconomyManager.Instance is not { } wallet) Begin();
        else if (!wallet.Buy(washPrice, Begin)) { Say("NOT ENOUGH MONEY FOR THE TRUCK WASH"); return false; }
        return true;
    }

    void Begin()
    {
        FindEnds();
        (before, trailerBefore, washTime, state) = (Truck?.vgd?.Now ?? default, TrailerDirt?.Level ?? 0, 0, State.Approach);
        Truck?.vgd?.IsInWash = true;
        WashPanel?.CloseFor(this);
    }

    void End()
    {
        state = State.Returning;
        Truck?.vgd?.IsInWash = false;
    }

    TrailerDirt? TrailerDirt => Rig?.Hitch?.Trailer?.Thing.Get<TrailerDirt>();

    /// From beyond one end of the rig to beyond the other, as far as the rails reach; it begins at the nearer one.
    void FindEnds()
    {
        var (low, high) = (float.MaxValue, float.MinValue);
        foreach (var part in (ReadOnlySpan<Thing?>)[Rig!.Thing, Rig.Hitch?.Trailer?.Thing])
        {
            if (part?.Get<ModelView>() is not { } view) continue;
            foreach (float end in (ReadOnlySpan<float>)[view.Model.Min.Z, view.Model.Max.Z])
            {
                float z = Thing.ToLocal(part.ToWorld(new(0, 0, end))).Z;
                (low, high) = (Math.Min(low, z), Math.Max(high, z));
            }
        }
        if (low > high) (low, high) = (-5, 5);
        (low, high) = (Math.Clamp(low - gantryOverrun, -gantryTravel, gantryTravel), Math.Clamp(high + gantryOverrun, -gantryTravel, gantryTravel));
        (startZ, endZ) = Math.Abs(gantryParkZ - high) <= Math.Abs(gantryParkZ - low) ? (high, low) : (low, high);
    }

    // ---- Its course ----

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsOffered && GameUiManager.Instance?.GetPopup(PopupKey) is Offer offer) offer.Message.Words = Advice;
        float pressure = 0;
        if (IsWashing && !IsInBay(abortSpeed)) End();
        switch (state)
        {
            case State.Approach when gantry.RollTo(startZ, Clock.Delta): state = State.Spraying; break;
            case State.Returning when gantry.RollTo(gantryParkZ, Clock.Delta): state = State.Idle; break;
            case State.Spraying: pressure = Spray(); break;
        }
        gantry.Work(pressure, IsWashing, Clock.Delta);
    }

    float Spray()
    {
        washTime += Clock.Delta;
        float wait = rampTime / 2, way = Math.Clamp((washTime - wait) / (SprayTime - 2 * wait), 0, 1);
        gantry.Place(float.Lerp(startZ, endZ, .5f - .5f * MathF.Cos(MathF.Tau * way)));
        Clean(washTime >= SprayTime ? 1 : Ease.Smooth(.1f, .95f, washTime / SprayTime), Math.Clamp(washTime / 1.5f, 0, 1));
        if (washTime < SprayTime) return Math.Clamp(washTime / rampTime, 0, 1) * Math.Clamp((SprayTime - washTime) / rampTime, 0, 1);
        End();
        Say("TRUCK WASH FINISHED", doneTime);
        return 0;
    }

    /// The gantry passes both, and both come clean together. It never dries them.
    void Clean(float cleaned, float wet)
    {
        if (Truck?.vgd is not { } dirt) return;
        dirt.Wash(before, 1 - cleaned, Math.Max(dirt.currentWetness, truckWetness * wet));
        TrailerDirt?.SetLevel(Math.Min(TrailerDirt.Level, trailerBefore * (1 - cleaned)), dirt.currentWetness);
    }

    static void Say(Words what, float seconds = messageTime) => GameUiManager.Instance?.ShowSimpleDialogPopup(what, seconds, isAnswer: true);
}
