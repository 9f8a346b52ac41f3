using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A truck that is led waits by itself. Whoever has his foot on the throttle meanwhile reads what for, until it drives on.
public sealed class WaitSign : Component
{
    const float stands = 1, patience = 40; // m/s, seconds

    readonly GuideLine line = new();
    (string? Why, bool Offers) told;
    float waits;

    protected override void OnUpdate()
    {
        var truck = VehicleManager.Instance?.ActiveVehicle is { IsOnFoot: false, vc: { Input.ReadsPlayer: true, Powertrain.Engine.IsRunning: true, Brakes.Handbrake: < .5f } his } && his.Speed < stands && Game.Input[Controls.Accelerate].IsHeld ? his : null;
        string? why = truck == null ? null : Why(truck) ?? told.Why; // it lets go a moment before it rolls
        waits = why == null ? 0 : waits + Clock.Delta;
        var next = (why, why is "hint.gap" or "jobs.arrived" || waits > patience);
        if (next == told) return;
        told = next;
        line.Close();
        if (why == null || GameUiManager.Instance is not { } ui) return;
        line.Say(Says(why, told.Offers));
        ui.DriverScreen.Sign.Show(line, (int)Voice.Guide);
    }

    internal static Node[] Says(string why, bool offers) => offers ? [KeyHint.For(Words.Of(why)), KeyHint.For(Words.Of("hint.halt"), Controls.Accelerate)] : [KeyHint.For(Words.Of(why))];

    string? Why(VehicleController truck) => truck.RollGuard.Waits switch
    {
        WaitFor.None => null,
        WaitFor.Gap => "hint.gap",
        WaitFor.Goal => Hints.WhyBack == Hint.None ? "jobs.arrived" : null,
        var wait => Game.Of<Halts>().Before(truck) switch
        {
            BarrierArm { GuardsRails: true } => "hint.train",
            SignalPole => "hint.light",
            null when wait == WaitFor.Queue => "hint.queue",
            _ => "hint.bar",
        },
    };
}
