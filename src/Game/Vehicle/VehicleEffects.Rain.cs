using Roadmirth.Game.Cab;

namespace Roadmirth.Game.Vehicle;

/// Rain on the truck: its sound, and the water on its windows. The drops in the air are the weather's own.
public sealed partial class VehicleEffects
{
    public required VehicleRainController vehicleRainController { get => field; init; }
    public required RainSounds rainSounds { get => field; init; }

    public bool isRaining { get; private set; }
    public float RainIntensity { get; private set; }

    public void ToggleRainEffect(bool rains)
    {
        if (!rains) SetRainEffect(0, 0);
    }

    public void SetRainEffect(float intensity, float emissionRate)
    {
        (RainIntensity, isRaining) = (intensity, intensity > 0);
        vehicleRainController.SetMaxRainIntensity(intensity);
        UpdateRainSounds(atOnce: !isRaining);
    }

    void UpdateRainSounds(bool atOnce) => rainSounds.Follow(RainIntensity * Game.Stage.Air.Open, IsPlayerInside, atOnce);
}
