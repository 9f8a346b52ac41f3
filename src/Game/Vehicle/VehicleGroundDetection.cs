using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// How dirty and wet the truck is. Dirt is as the last drive left it; rain wets the truck, and it dries as it drives on.
public sealed class VehicleGroundDetection : Component
{
    public float currentBodyDirt { get; private set; }
    public float currentWetness { get; private set; }
    public float currentWindshieldDirt { get; private set; }
    public float currentWindshieldWipedDirt { get; private set; }
    public float currentPaintSmoothness { get; private set; } = .8f;
    public bool isRaining { get; set; }
    public VehicleEffects? vehicleEffects { get => field.IfAlive; set; }
    public VehicleController? vehicle { get => field.IfAlive; init; }

    /// Share each second; metres a second.
    const float wetnessIncreaseRateRoad = .05f, wetnessDecreaseRate = .05f, interval = .1f, minSpeed = 1;
    float since;

    protected override void OnStart() => ApplyToVehicleEffects();

    protected override void OnUpdate()
    {
        if ((since += Clock.Delta) < interval) return;
        float before = currentWetness;
        if (isRaining) currentWetness = Math.Min(1, currentWetness + wetnessIncreaseRateRoad * since);
        else if (vehicle?.Speed > minSpeed) currentWetness = Math.Max(0, currentWetness - wetnessDecreaseRate * since);
        since = 0;
        if (currentWetness != before) ApplyToVehicleEffects();
    }

    void ApplyToVehicleEffects() => vehicleEffects?.SetVehicleDirt(currentBodyDirt, currentBodyDirt, currentBodyDirt, currentWetness, currentPaintSmoothness);

    public void Apply(VehicleStateData state)
    {
        (currentBodyDirt, currentWetness, currentPaintSmoothness) = (state.bodyDirt, state.wetness, state.paintSmoothness);
        (currentWindshieldDirt, currentWindshieldWipedDirt) = (state.windshieldDirt, Math.Min(state.windshieldWipedDirt, state.windshieldDirt));
    }

    public void Write(VehicleStateData state)
    {
        (state.bodyDirt, state.wetness, state.paintSmoothness) = (currentBodyDirt, currentWetness, currentPaintSmoothness);
        (state.windshieldDirt, state.windshieldWipedDirt) = (currentWindshieldDirt, currentWindshieldWipedDirt);
    }
}
