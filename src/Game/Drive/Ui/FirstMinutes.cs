using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A quiet line that tells a new driver what he needs next, for as long as he needs to read it. It leaves him alone once he has
/// driven a while and coupled a trailer.
public sealed class FirstMinutes : GuideLine
{
    const string key = "FirstMinutesDriven", coupledKey = "HasCoupledTrailer";
    const float enough = 1500, often = 10, rolls = 3, reads = 12; // metres, metres, m/s, seconds

    float driven = SaveSystem.GetFloat(key);
    readonly double[] told = new double[Enum.GetValues<Step>().Length];
    bool hasCoupled = HasCoupled;
    double last;

    public FirstMinutes() => this.Poll(Next, static (part, next) => part.Say(next));

    /// For somebody who knows it all.
    public static void Skip()
    {
        SaveSystem.SetFloat(key, enough);
        SaveSystem.SetBool(coupledKey, true);
    }

    /// Ever, on any drive.
    public static bool HasCoupled => SaveSystem.GetBool(coupledKey);

    /// He knows how to start a parked truck.
    public static bool HasDriven => SaveSystem.GetFloat(key) > 0;

    public enum Step { None, Engine, Brake, Drive, Follow, BackUp }

    /// What helps now. A trailer is where the map leads; null: it leads to none.
    public static Step For(bool isNew, bool hasCoupled, bool runs, bool brakes, float? toTrailer) =>
        !isNew && hasCoupled ? Step.None : !runs ? Step.Engine : brakes ? Step.Brake : hasCoupled ? Step.None
        : toTrailer < RoadNavigator.AtTrailer ? Step.BackUp : toTrailer != null ? Step.Follow : isNew ? Step.Drive : Step.None;

    Step Next()
    {
        if (driven >= enough && hasCoupled || VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck } handle || handle.IsOnFoot) return Step.None;
        double passed = last > 0 ? truck.Clock.Now - last : 0;
        Count(truck.Speed, (float)passed);
        last = truck.Clock.Now;
        if (!hasCoupled && truck.Hitch is { IsAttached: true }) SaveSystem.SetBool(coupledKey, hasCoupled = true);
        bool knowsStart = driven > 0; // then the pedal alone does it
        var step = For(driven < enough, hasCoupled, knowsStart || handle.IsEngineRunning(), !knowsStart && handle.IsHandbrakeApplied(), ToTrailer());
        return (told[(int)step] += passed) > reads || FirstMissionManager.Instance is { IsSpeaking: true } ? Step.None : step; // the guide says the same
    }

    static float? ToTrailer() => RoadNavigator.Instance is { Icon: TargetIcon.Trailer, Target.Now: { } trailer } map && map.FindPlayer(out var here, out _)
        ? Vector2.Distance(here, trailer) : null;

    void Count(float speed, float seconds)
    {
        if (speed <= rolls || driven >= enough) return;
        float before = driven;
        driven += speed * seconds;
        if ((int)(driven / often) > (int)(before / often)) SaveSystem.SetFloat(key, MathF.Round(driven));
    }

    void Say(Step step) => Say(step switch
    {
        Step.Engine => [KeyHint.For(Controls.Engine), KeyHint.For(Controls.Camera)],
        Step.Brake => [KeyHint.For(Controls.ParkingBrake)],
        Step.Drive => [Wheel("first.drive")],
        Step.Follow => [Wheel("first.follow")],
        Step.BackUp => [Wheel("first.back")],
        _ => [],
    });

    static Node Wheel(string does) => KeyHint.For(Words.Of(does), Controls.Accelerate, Controls.SteerLeft, Controls.Brake, Controls.SteerRight);
}
