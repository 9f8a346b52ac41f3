using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// Shows a traffic vehicle or its trailer: the model, new paint with every use, lamps that work, wheels that turn.
/// `middle`: from the front axle or the kingpin to the middle of the body.
sealed class TrafficLook(string model, float middle, bool isTrailer) : Component
{
    const float dusk = .3f, low = .3f, flash = .37f, lampHeight = .7f;
    const float warnsFor = 8; // seconds after a knock

    readonly List<(int Joint, bool Steers, float Radius)> wheels = [];
    volatile Model? built;
    bool isAsked, isVaried;
    float rolled, blinked, warned;

    public required TrafficCar Car { get => field; init; }
    ModelView? view { get => field.IfAlive; set; }
    Beam? beam { get => field.IfAlive; set; }

    protected override void OnEnabled()
    {
        (warned, isVaried) = (0, false);
        if (isAsked) return;
        isAsked = true;
        Game.Assets.Background(() => built = Fleet.Get(model));
    }

    void Hang(Model model)
    {
        float axle = 0;
        for (int i = 0; i < model.Joints.Length; i++)
        {
            var joint = model.Joints[i];
            bool steers = joint.Name.StartsWith("steer", StringComparison.Ordinal);
            if (!steers && !joint.Name.StartsWith("wheel", StringComparison.Ordinal)) continue;
            wheels.Add((i, steers, joint.Pivot.Y));
            if (steers) axle = joint.Pivot.Z;
        }
        Thing.Add(new Thing("Model", view = new ModelView(model) { Whole = Car.Thing }) { Position = new(0, 0, -(axle + middle)) });
        Thing.Add(new AiVehicleCustomizer { targetRenderers = { view }, vehicleMaterials = ModelPaints.Of(model.Name), Liveries = ModelPaints.LiveriesOf(model.Name) });
        if (isTrailer) return;
        float front = model.Max.Z - axle - middle;
        Thing.Add(new Thing("Head lamps", beam = new Beam { Enabled = false, Strength = .6f, Reach = 45, Angle = 24, Pool = 6 }) { Position = new(0, lampHeight, front), Angles = new(3, 0, 0) });
    }

    protected override void OnUpdate()
    {
        if (view is null) { if (built is { } model) Hang(model); return; }
        if (!isVaried && !isTrailer) Variety.Choose(view, new(Game.Random.State + (ulong)Car.Index), isPlain: Game.Stage.Settings.Preset == PicturePreset.Low); // painted by now
        isVaried = true;
        var car = Car.Vehicle;
        bool isDark = Math.Max(Game.Stage.Air.Lamps, Game.Stage.Air.Murk) > dusk; // who drives in rain or fog wants to be seen
        beam?.Enabled = isDark;
        if (!view.IsSeen) return;
        bool isLit = isDark || Game.Stage.Air.SunAt is { Y: < low }; // long before the lamps are needed they are on
        blinked += Clock.Delta;
        bool flashes = blinked % (2 * flash) < flash;
        warned = car.IsAdrift || car.IsShaken ? warnsFor : warned - Clock.Delta;
        bool warns = warned > 0, left = car.Blinker < 0 || warns, right = car.Blinker > 0 || warns;
        view[Slot.Head].Glow = isLit != Car.Greets ? 1 : 0;
        view[Slot.Tail].Glow = car.IsBraking ? 1 : isLit ? .35f : 0;
        view[Slot.Brake].Glow = car.IsBraking ? 1 : 0;
        view[Slot.Reverse].Glow = car.IsReversing ? 1 : 0;
        view[Slot.Marker].Glow = isDark ? .6f : 0;
        view[Slot.Left].Glow = left && flashes ? 1 : 0;
        view[Slot.Right].Glow = right && flashes ? 1 : 0;
        Roll(view, car);
    }

    void Roll(ModelView view, TrafficVehicle car)
    {
        float speed = car.IsReversing ? -car.Speed : car.Speed;
        rolled = (rolled + speed * Clock.Delta) % 1000;
        float steer = speed > .3f ? Math.Clamp(MathF.Atan(car.Kind.Wheelbase * Car.Cab.Turning.Y / speed), -.6f, .6f) : 0;
        foreach (var (joint, steers, radius) in wheels)
        {
            var turn = Matrix4x4.CreateRotationX(rolled / radius);
            if (steers) turn *= Matrix4x4.CreateRotationY(steer);
            view.Poses[joint] = turn * Matrix4x4.CreateTranslation(view.Model.Joints[joint].Pivot);
        }
    }
}
