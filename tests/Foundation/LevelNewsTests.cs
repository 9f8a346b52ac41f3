using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

/// What a new level opens.
public sealed class LevelNewsTests : GameTest
{
    /// Of new special jobs he reads those that one of his trucks pulls. Where there is none he reads which truck it takes, or he would buy one that doesn't pull it.
    [Theory]
    [InlineData("", 9, "Juniper,Tern"), InlineData("vehicle_truck02", 9, "Juniper,Tern"), InlineData("vehicle_truck03", 13, "Juniper"), InlineData("vehicle_truck04", 9, ","), InlineData("vehicle_truck02", 4, "")]
    [InlineData("vehicle_truck03", 9, ""), InlineData("vehicle_truck03", 10, ""), InlineData("vehicle_truck03", 11, ""), InlineData("vehicle_truck03", 12, "")]
    public void A_new_special_job_is_one_for_his_truck(string owned, int level, string needs)
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        if (owned != "") GarageDatabase.Instance!.GetData().ownedTrucks.Add(new() { truckId = owned });
        Assert.Equal(needs, string.Join(',', LevelNews.Of(level).Where(static news => news.Icon == "star").Select(static news => news.Lacks.Value).Order()));
    }

    /// After a level that opens nothing he reads of the next one that does.
    [Theory, InlineData(1, 2), InlineData(18, 20), InlineData(99, null)]
    public void Whoever_has_delivered_reads_what_his_next_levels_bring(int level, int? next) => Assert.Equal(next, LevelNews.After(level)?.Level);
}
