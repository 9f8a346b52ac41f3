using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// How dirty and wet a trailer is. Behind a truck it rolls on the same ground; alone it only feels the weather.
public sealed class TrailerDirt : Component
{
    public const string Key = "TrailerDirt_Active";
    const float updateInterval = .1f, saveInterval = 5;

    public sealed class SavedDirt { public string id = ""; public float level; }

    public required IReadOnlyList<VehicleEffectMaterialTarget> targets { get; init; }
    public required Kingpin kingpin { get => field; init; }
    public required TrailerState trailerState { get => field; init; }

    float timer, saveTimer, appliedLevel = -1, appliedWetness = -1, savedLevel;
    string trailerId = "";

    public float Level { get; private set; }
    public float Wetness { get; private set; }
    public int TargetCount => targets.Count;
    /// It is pulled by it, perhaps behind another trailer.
    public VehicleGroundDetection? Truck => kingpin is { IsAttached: true, Hitch: { } hitch } ? hitch.Thing.Get<VehicleGroundDetection>() ?? hitch.Thing.Get<TrailerDirt>()?.Truck : null;

    public void SetLevel(float dirt, float wet)
    {
        (Level, Wetness) = (Math.Clamp(dirt, 0, 1), Math.Clamp(wet, 0, 1));
        Draw();
    }

    protected override void OnEnabled()
    {
        SaveSystem.Writing.Listen(this, Save);
        appliedLevel = -1;
        Draw();
    }

    protected override void OnDisabled() => Save();

    protected override void OnUpdate()
    {
        if ((timer += Clock.Delta) < updateInterval) return;
        float seconds = timer;
        timer = 0;
        Load();
        if (Truck is { } truck) SetLevel(Level + truck.FromRoad(seconds).Dirt, truck.currentWetness);
        else if (VehicleManager.Instance?.ActiveVehicle?.vgd is { isRaining: true } rained) SetLevel(Level - rained.dirtDecreaseRate * seconds, Wetness + rained.wetnessIncreaseRateRoad * seconds);
        else if (Wetness > 0) SetLevel(Level, Wetness - .05f * seconds);
        if ((saveTimer += seconds) < saveInterval) return;
        saveTimer = 0;
        Save();
    }

    void Draw()
    {
        if (Math.Abs(Level - appliedLevel) < .0005f && Math.Abs(Wetness - appliedWetness) < .002f) return;
        (appliedLevel, appliedWetness) = (Level, Wetness);
        foreach (var target in targets)
        {
            ref var finish = ref target.renderer[target.materialIndex];
            (finish.Dirt, finish.Wet) = (target.maxDirt * Level, Wetness);
        }
    }

    // ---- One record: that of the trailer that was on the road last ----

    void Load()
    {
        if (trailerState.trailerID == trailerId) return;
        trailerId = trailerState.trailerID;
        if (trailerId != "" && SaveSystem.GetRecord<SavedDirt>(Key) is { } saved && saved.id == trailerId) SetLevel(savedLevel = saved.level, Wetness);
    }

    void Save()
    {
        float level = Truck is { IsInWash: true } ? 0 : Level;
        if (level == savedLevel || trailerId == "") return;
        SaveSystem.SetRecord(Key, new SavedDirt { id = trailerId, level = savedLevel = level });
    }
}
