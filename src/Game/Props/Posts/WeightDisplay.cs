using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Shows what the wheels on the scales press down: axle after axle, until the whole rig stands there. Empty scales are dark.
public sealed class WeightDisplay : Component
{
    const float often = .15f, half = 9.1f, wide = 2.1f, near = 150;
    const float newtons = 9810; // a tonne
    /// Strokes of the figures 0 to 9, the first one lowest.
    static readonly int[] strokes = [0b1110111, 0b0100100, 0b1011101, 0b1101101, 0b0101110, 0b1101011, 0b1111011, 0b0100101, 0b1111111, 0b1101111];

    float look, tonnes;
    int shown = -1;

    public required ModelView view { get => field.IfAlive!; init; }

    protected override void OnUpdate()
    {
        if ((look -= Clock.Delta) > 0) return;
        look = often;
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck || Vector3.Distance(truck.Thing.WorldPosition, Thing.WorldPosition) > near) return;
        float now = 0;
        for (var part = truck; part != null; part = part.Hitch?.Trailer?.Vehicle) now += Pressed(part);
        tonnes += (now / newtons - tonnes) * (now > 0 ? .4f : 1); // it settles
        Show((int)MathF.Round(tonnes * 10));
    }

    float Pressed(VehicleController part)
    {
        float sum = 0;
        foreach (var wheel in part.Wheels)
            if (Thing.ToLocal(part.Thing.ToWorld(new(0, 0, wheel.Axle.Z))) is var at && Math.Abs(at.X) < wide && Math.Abs(at.Z) < half) sum += wheel.Load;
        return sum;
    }

    void Show(int tenths)
    {
        if (tenths == shown || view is not { } sign) return;
        shown = tenths;
        for (int place = 0, value = 100; place < 3; place++, value /= 10)
            for (int stroke = 0; stroke < 7; stroke++)
                sign.Show($"Figure{place}_{stroke}", tenths > 0 && (place > 0 || tenths >= 100) && (strokes[tenths / value % 10] >> stroke & 1) != 0);
    }
}
