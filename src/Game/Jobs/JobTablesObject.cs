namespace Roadmirth.Game.Jobs;

/// All tables that jobs are made from, on one object that lives as long as the game.
public static class JobTablesObject
{
    public static Thing New() => new("JobTables", new LocationDatabase(), new RouteDistanceDatabase(), new CargoDetailDatabase(), new CargoRouteRuleDatabase(),
        new CargoWeightDatabase(), new TrailerDatabase(), new TrailerSkinDatabase(), new CompanyTruckDatabase(), new JobGenerationProfileDatabase(),
        new ScriptedQuickJobDatabase(), new JobDatabase(), new SpecialJobDatabase());
}
