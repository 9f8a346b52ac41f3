using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

/// What a new level opens.
public sealed class LevelNewsTests : GameTest
{
    /// Else he would buy one for it that doesn't pull it.
    [Theory, InlineData("", "Tern"), InlineData("vehicle_truck02", "Tern"), InlineData("vehicle_truck03", null)]
    public void A_special_job_names_the_truck_that_it_takes(string owned, string? needs)
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        if (owned != "") GarageDatabase.Instance!.GetData().ownedTrucks.Add(new() { truckId = owned });
        var jobs = LevelNews.Of(3).Where(static news => news.Icon == "star").ToArray();
        Assert.NotEmpty(jobs);
        Assert.All(jobs, job => Assert.Equal(needs, job.Lacks.Value));
    }

    /// After a level that opens nothing he reads of the next one that does.
    [Theory, InlineData(1, 2), InlineData(13, 15), InlineData(99, null)]
    public void Whoever_has_delivered_reads_what_his_next_levels_bring(int level, int? next) => Assert.Equal(next, LevelNews.After(level)?.Level);
}
