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

    public enum Step { None, Engine, Brake, Drive }

    /// What helps now.
    public static Step For(bool isNew, bool runs, bool brakes) => !isNew ? Step.None : !runs ? Step.Engine : brakes ? Step.Brake : Step.Drive;

    Step Next()
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck } handle || handle.IsOnFoot) return Step.None;
        Count(truck.Speed, truck.Clock.Now);
        return For(driven < enough, handle.IsEngineRunning(), handle.IsHandbrakeApplied());
    }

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
            case Step.Drive:
                line.Add(Hint(Words.Of("first.drive"), Controls.Accelerate, Controls.SteerLeft, Controls.Brake, Controls.SteerRight));
                Add(Controls.Couple);
                break;
        }
    }

    void Add(Control control) => line.Add(Hint(Words.Of("control." + control.Name), control));

    static Node Hint(Words does, params ReadOnlySpan<Control> controls)
    {
        var row = new Row(6);
        foreach (var control in controls) row.Add(new KeyCap(GameHost.Current.Input.Label(control.Keys[0].Key)));
        row.Add(new Text(does, words).Dim().Whole());
        return row;
    }
}
