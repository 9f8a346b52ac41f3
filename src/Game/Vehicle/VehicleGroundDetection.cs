using Roadmirth.Game.Cab;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// How dirty and wet the truck is. Muddy tracks and meadows soil it fast, dry ones and roads slowly; rain and water wash it.
public sealed class VehicleGroundDetection : Component
{
    public enum GroundType { Unknown, Dirt, Asphalt, Water, Ground }

    const float dirtUpdateInterval = .1f;
    float dirtUpdateTimer;

    public VehicleEffects? vehicleEffects { get => field.IfAlive; set; }
    public VehicleController? vehicle { get => field.IfAlive; init; }
    public WiperController? wiperController { get => field.IfAlive; set; }

    public bool isDirtSystemEnabled { get; set; } = true;
    public bool isRaining { get; set; }
    public bool isWiperOn => wiperController is { CurrentState: > 0 };
    public GroundType currentGroundType { get; private set; }
    /// Metres a second. Slower, dry ground does nothing.
    public float minSpeed { get; init; } = 3;

    // ---- Shares ----

    public float currentDirt { get; private set; }
    public float currentBodyDirt { get; private set; }
    public float currentWindshieldDirt { get; private set; }
    /// Where the blades pass.
    public float currentWindshieldWipedDirt { get; private set; }
    public float currentWetness { get; private set; }
    public float currentPaintSmoothness { get; private set; } = .8f;

    public float minPaintSmoothness { get; init; } = .25f;
    public float maxPaintSmoothness { get; init; } = .8f;
    public float maxWetness { get; init; } = 1;

    // ---- Shares a second ----

    const float anHour = 1 / 3600f, twentyMinutes = 1 / 1200f, aMinute = 1 / 60f;
    public float dirtIncreaseRateDefault { get; init; } = anHour;
    public float dirtIncreaseRateGround { get; init; } = aMinute;
    public float dirtIncreaseRateDirtRoad { get; init; } = aMinute;
    public float dirtDecreaseRate { get; init; } = twentyMinutes;
    public float dirtDecreaseRateWater { get; init; } = .2f;
    public float wetnessIncreaseRateWater { get; init; } = .05f;
    public float wetnessIncreaseRateRoad { get; init; } = .05f;
    public float wetnessDecreaseRate { get; init; } = .05f;
    public float wiperCleanRate { get; init; } = .35f;
    /// Where no blade passes: what the washers' water takes along, and what dries and falls off by itself.
    public float washerCleanRate { get; init; } = .08f;
    public float windshieldDryRate { get; init; } = 1 / 90f;

    protected override void OnStart() => ApplyToVehicleEffects();

    protected override void OnUpdate()
    {
        if (vehicle is not { } truck) return;
        currentGroundType = TypeOf(truck.Ground.Surface);
        if (!isDirtSystemEnabled || (dirtUpdateTimer += Clock.Delta) < dirtUpdateInterval) return;
        float seconds = dirtUpdateTimer;
        dirtUpdateTimer = 0;
        if (isWiperOn) currentWindshieldWipedDirt -= seconds * wiperCleanRate;
        var (dirt, wet) = FromRoad(seconds);
        Soil(dirt);
        float falls = seconds * (isWiperOn ? washerCleanRate : dirt < seconds * windshieldDryRate ? windshieldDryRate : 0);
        currentWindshieldDirt = Math.Max(0, currentWindshieldDirt - falls);
        currentWindshieldWipedDirt = Math.Min(currentWindshieldWipedDirt, currentWindshieldDirt);
        currentWetness = Math.Clamp(currentWetness + wet, 0, maxWetness);
        ApplyToVehicleEffects();
    }

    public static GroundType TypeOf(Tag surface) => surface.Name switch
    {
        "DirtRoad" => GroundType.Dirt, "Road" => GroundType.Asphalt, "Water" or "DeepWater" => GroundType.Water, "Terrain" => GroundType.Ground, _ => GroundType.Unknown,
    };

    /// What the road does in so many seconds to everything that rolls on it with this truck.
    public (float Dirt, float Wet) FromRoad(float seconds)
    {
        if (!isDirtSystemEnabled || !isRaining && !(vehicle?.Speed > minSpeed)) return default;
        if (currentGroundType == GroundType.Water) return (-dirtDecreaseRateWater * seconds, wetnessIncreaseRateWater * seconds);
        if (isRaining) return (-dirtDecreaseRate * seconds, wetnessIncreaseRateRoad * seconds);
        const float dusty = .15f;
        float muddy = float.Lerp(dusty, 1, Game.Stage.Air.Puddles);
        float rate = currentGroundType switch { GroundType.Dirt => dirtIncreaseRateDirtRoad * muddy, GroundType.Ground => dirtIncreaseRateGround * muddy, _ => dirtIncreaseRateDefault };
        return (rate * seconds, -wetnessDecreaseRate * seconds);
    }

    /// Blades that move keep their part of the windscreen free.
    void Soil(float by)
    {
        currentDirt = Math.Clamp(currentDirt + by, 0, 1);
        currentBodyDirt = Math.Clamp(currentBodyDirt + by, 0, 1);
        currentWindshieldDirt = Math.Clamp(currentWindshieldDirt + by, 0, 1);
        currentWindshieldWipedDirt = Math.Clamp(currentWindshieldWipedDirt + (isWiperOn && by > 0 ? 0 : by), 0, currentWindshieldDirt);
        currentPaintSmoothness = Math.Max(minPaintSmoothness, Math.Min(maxPaintSmoothness, currentPaintSmoothness - by));
    }

    /// Water from jets: so much of each is left.
    public void Wash(in Washed before, float left, float wetness)
    {
        (currentDirt, currentBodyDirt, currentWindshieldDirt, currentWindshieldWipedDirt) = (before.Dirt * left, before.Body * left, before.Windshield * left, before.Wiped * left);
        currentPaintSmoothness = float.Lerp(maxPaintSmoothness, before.Smoothness, left);
        currentWetness = Math.Clamp(wetness, 0, maxWetness);
        ApplyToVehicleEffects();
    }

    /// As a wash finds it.
    public readonly record struct Washed(float Dirt, float Body, float Windshield, float Wiped, float Smoothness);
    public Washed Now => new(currentDirt, currentBodyDirt, currentWindshieldDirt, currentWindshieldWipedDirt, currentPaintSmoothness);

    [Command("truck.dirt", "Sets how dirty the truck is, from 0 to 1", Example = "0.8")]
    public void SetDirt(float dirt)
    {
        Soil(-1);
        Soil(Math.Clamp(dirt, 0, 1));
        ApplyToVehicleEffects();
    }

    void ApplyToVehicleEffects() =>
        vehicleEffects?.SetVehicleDirt(currentDirt, currentBodyDirt, currentDirt, currentDirt, currentWindshieldDirt, currentWetness, currentPaintSmoothness, currentWindshieldWipedDirt);

    public void LoadDirtState() => ApplyToVehicleEffects();

    // ---- Kept with the truck ----

    public void Apply(VehicleStateData state)
    {
        (currentDirt, currentBodyDirt, currentWetness, currentPaintSmoothness) = (state.bodyDirt, state.bodyDirt, state.wetness, state.paintSmoothness);
        (currentWindshieldDirt, currentWindshieldWipedDirt) = (state.windshieldDirt, Math.Min(state.windshieldWipedDirt, state.windshieldDirt));
        LoadDirtState();
    }

    /// He has paid for the water that comes down on it now: in the save it is clean already.
    public bool IsInWash { get; set; }

    public void Write(VehicleStateData state)
    {
        (state.wetness, state.paintSmoothness) = (currentWetness, IsInWash ? maxPaintSmoothness : currentPaintSmoothness);
        if (!IsInWash) (state.bodyDirt, state.windshieldDirt, state.windshieldWipedDirt) = (currentBodyDirt, currentWindshieldDirt, currentWindshieldWipedDirt);
    }
}
