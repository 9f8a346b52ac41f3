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
}
