using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A quiet line that tells a new driver what he needs next. It leaves him alone once he has driven a while and coupled a trailer.
public sealed class FirstMinutes : Layer
{
    const string key = "FirstMinutesDriven", coupledKey = "HasCoupledTrailer";
    const float enough = 1500, rolls = 3, near = 60; // metres; m/s; metres
    static readonly Font words = new(15, 20, 600);

    readonly Row line = new(18);
    float driven = SaveSystem.GetFloat(key);
    bool hasCoupled = HasCoupled;
    double last;

    public FirstMinutes()
    {
        Add(line);
        this.Pad(16, 0).Height(40).Looks(Look.SmallHud).Untouchable();
        this.Poll(Next, static (part, next) => part.Say(next));
    }

    /// Ever, on any drive.
    public static bool HasCoupled => SaveSystem.GetBool(coupledKey);

    public enum Step { None, Engine, Brake, Drive, Follow, BackUp }

    /// What helps now. A trailer is where the map leads; null: it leads to none.
    public static Step For(bool isNew, bool hasCoupled, bool runs, bool brakes, float? toTrailer) =>
        !isNew && hasCoupled ? Step.None : !runs ? Step.Engine : brakes ? Step.Brake : hasCoupled ? Step.Drive
        : toTrailer < near ? Step.BackUp : toTrailer != null ? Step.Follow : isNew ? Step.Drive : Step.None;

    Step Next()
    {
        if (driven >= enough && hasCoupled || VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck } handle || handle.IsOnFoot) return Step.None;
        Count(truck.Speed, truck.Clock.Now);
        if (!hasCoupled && truck.Hitch is { IsAttached: true }) SaveSystem.SetBool(coupledKey, hasCoupled = true);
        return For(driven < enough, hasCoupled, handle.IsEngineRunning(), handle.IsHandbrakeApplied(), ToTrailer());
    }

    static float? ToTrailer() => RoadNavigator.Instance is { Icon: TargetIcon.Trailer, Target.Now: { } trailer } map && map.FindPlayer(out var here, out _)
        ? Vector2.Distance(here, trailer) : null;

    void Count(float speed, double now)
    {
        if (last > 0 && speed > rolls && driven < enough)
        {
            driven += speed * (float)(now - last);
            SaveSystem.SetFloat(key, MathF.Round(driven));
        }
        last = now;
    }

    void Say(Step step)
    {
        line.Clear();
        Visible = step != Step.None;
        switch (step)
        {
            case Step.Engine: Add(Controls.Engine); Add(Controls.Camera); break;
            case Step.Brake: Add(Controls.ParkingBrake); break;
            case Step.Drive: Wheel(); Add(Controls.Couple); break;
            case Step.Follow: Wheel(); line.Add(new Row(8, new Sign("route", 20).In(Look.Road), new Text(Words.Of("first.follow"), words).Dim().Whole())); break;
            case Step.BackUp: line.Add(Hint(Words.Of("first.back"), Controls.Brake)); break;
        }
    }

    void Wheel() => line.Add(Hint(Words.Of("first.drive"), Controls.Accelerate, Controls.SteerLeft, Controls.Brake, Controls.SteerRight));
    void Add(Control control) => line.Add(Hint(Words.Of("control." + control.Name), control));

    static Node Hint(Words does, params ReadOnlySpan<Control> controls)
    {
        var row = new Row(6);
        foreach (var control in controls) row.Add(new KeyCap(GameHost.Current.Input.Label(control.Keys[0].Key)));
        row.Add(new Text(does, words).Dim().Whole());
        return row;
    }
}
