using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Cab;

/// Leads a tired driver to the bed behind his seats, a quiet line at a time, until he has lain in it once.
public sealed class FirstNight : Component
{
    enum Step { None, Tired, Engine, Seat, Look }

    const string lainKey = "BED_SHOWN";
    const float reads = 12, stands = .3f; // seconds, m/s

    readonly GuideLine line = new();
    bool hasLain;
    Step told;
    Routine hiding;

    protected override void OnStart() => hasLain = SaveSystem.GetBool(lainKey);

    protected override void OnUpdate()
    {
        if (hasLain) return;
        if (TruckSleeper.Own is { IsBusy: true }) SaveSystem.SetBool(lainKey, hasLain = true);
        var next = Next();
        if (next == told) return;
        told = next;
        hiding.Stop();
        line.Close();
        if (next == Step.None || GameUiManager.Instance is not { } ui) return;
        line.Say(next switch
        {
            Step.Engine => KeyHint.For(B.Tired, Controls.Engine),
            Step.Seat => KeyHint.For(B.Inside, Controls.Camera),
            Step.Look => KeyHint.For(B.Look, Controls.LookBack),
            _ => KeyHint.For(B.Tired),
        });
        ui.DriverScreen.Sign.Show(line, (int)Voice.Guide);
        if (next == Step.Tired) hiding = HideOnceRead(ui.DriverScreen.Sign);
    }

    /// Whoever drives only hears of his bed; once he stands, he reads the next key.
    Step Next() =>
        hasLain || TruckSleeper.Own == null || PlayerStatusManager.Instance is not { IsResting: false } driver || driver.CurrentFatigue < driver.fatigueThreshold
        || VehicleManager.Instance?.ActiveVehicle is not { IsOnFoot: false, vc: { } truck } handle ? Step.None
        : truck.Speed >= stands ? Step.Tired : handle.IsEngineRunning() ? Step.Engine : DriverScreen.IsInCab ? Step.Look : Step.Seat;

    /// A warning may stand before it for a while.
    async Routine HideOnceRead(Stand sign)
    {
        for (float seen = 0; seen < reads; seen += sign.Top == line ? Clock.Delta : 0) await NextFrame;
        line.Close();
    }
}
