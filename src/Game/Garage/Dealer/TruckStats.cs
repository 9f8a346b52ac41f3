namespace Roadmirth.Game.Garage;

/// What a truck can do, as screens tell it.
public readonly record struct TruckStats(float powerHP, float powerKW, int torqueNm, int torqueRpm, float topSpeedKmh);

public static class TruckStatResolver
{
    /// With the engine that was put in later, if there is one.
    public static TruckStats Calculate(TruckData truck, EngineUpgradeData? upgrade) => (upgrade ?? truck.engineData) is { } engine
        ? new(engine.powerHP, engine.powerKW, engine.torqueNm, engine.ratedRpm, engine.topSpeedKmh) : default;
}

public static class TruckStatUtils
{
    public static int KwToHp(float kilowatts) => (int)MathF.Round(kilowatts * 1.341f);
}
