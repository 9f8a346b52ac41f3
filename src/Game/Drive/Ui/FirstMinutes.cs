using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// A quiet line that tells a new driver the keys he needs next. It leaves him alone once he has driven a while.
public sealed class FirstMinutes : Layer
{
    const string key = "FirstMinutesDriven";
    const float enough = 1500, rolls = 3; // metres; m/s
    static readonly Font words = new(15, 20, 600);

    readonly Row line = new(18);
    float driven = SaveSystem.GetFloat(key);
    double last;

    public FirstMinutes()
    {
        Add(line);
        this.Pad(16, 0).Height(40).Looks(Look.SmallHud).Untouchable();
        this.Poll(Next, static (part, next) => part.Say(next));
    }

    public enum Step { None, Engine, Brake, Drive, Couple }

    /// What helps now. Coupling is told whenever a trailer is in reach of somebody who never coupled one.
    public static Step For(bool isOn, bool runs, bool brakes, float driven, bool nearTrailer) =>
        !isOn ? Step.None : !runs ? Step.Engine : brakes ? Step.Brake : nearTrailer ? Step.Couple : driven < enough ? Step.Drive : Step.None;

    Step Next()
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck } handle || handle.IsOnFoot) return Step.None;
        Count(truck.Speed, truck.Clock.Now);
        return For(driven < enough || !handle.IsEngineRunning() && driven < 4 * enough, handle.IsEngineRunning(), handle.IsHandbrakeApplied(), driven, nearTrailer: false);
    }

    void Count(float speed, double now)
    {
        if (last > 0 && speed > rolls && driven < 4 * enough)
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
        foreach (var control in step switch
        {
            Step.Engine => [Controls.Engine, Controls.Camera],
            Step.Brake => [Controls.ParkingBrake],
            Step.Drive => [Controls.Accelerate, Controls.Brake, Controls.SteerLeft, Controls.SteerRight, Controls.Couple],
            _ => Array.Empty<Control>(),
        }) line.Add(new Row(8, new KeyCap(GameHost.Current.Input.Label(control.Keys[0].Key)), new Text(Words.Of("control." + control.Name), words).Dim().Whole()));
    }
}
