using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The first truck of one's own crawls under a full load, and nobody would look among paints for what helps.
static class StrongerEngine
{
    const string key = "HauledWithFirstEngine";

    static TruckData? Truck => GameSessionManager.Instance?.ActiveTruck;
    static CustomizationItemData? Next => CustomizationCatalogue.Of(Truck?.vehicle ?? "").SelectMany(static category => category.items).FirstOrDefault(static item => item is { engineUpgrade: not null, isDefault: false });

    public static int Price => Next?.price ?? 0;
    /// He has felt it, and can pay for it.
    public static bool IsDue => SaveSystem.GetBool(key) && Price is > 0 and var price && PlayerEconomyManager.Instance?.CanAfford(price) == true;

    /// So much hung on his own truck.
    public static void Note(float tons) =>
        SaveSystem.SetBool(key, Truck is { } truck && tons > truck.maxTowWeightTons / 2 && CustomizationRecords.EngineOf(truck) is { } engine && engine.upgradeId == truck.engineData?.upgradeId);
}
