using Roadmirth.Game.Jobs;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The lists of jobs, from the game's own content.
public sealed class OfferTests : JobsTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(10)]
    [InlineData(25)]
    [InlineData(40)]
    public void Lists_are_full_and_varied_at_every_level(int level)
    {
        Level(level);
        var warnings = new List<string>();
        Game.Log.Written = line => { if (line.Contains("Only generated")) warnings.Add(line); };
        for (int i = 0; i < 200; i++)
        {
            Offers.Evaluate(Player);
            foreach (var offer in Offers.GetJobs())
            {
                Assert.Equal(new(true, ""), JobValidator.ValidateQuickJob(offer));
                var (cargo, places) = (CargoDetailDatabase.Instance!.GetByID(offer.cargoDetailID)!, LocationDatabase.Instance!);
                Assert.True(cargo.ComesFrom(places.GetByID(offer.originLocationID)!.locationType) && cargo.GoesTo(places.GetByID(offer.destinationLocationID)!.locationType), $"{offer}");
                Assert.True(offer is { payout: > 0, truckID.Length: > 0, trailerID.Length: > 0, trailerSkinId: not null });
            }
        }
        Assert.Empty(warnings);
    }

    [Fact]
    public void Beginners_always_find_three_jobs_of_a_few_minutes()
    {
        Level(3);
        for (int i = 0; i < 200; i++)
        {
            Offers.Evaluate(Player);
            Assert.InRange(Offers.GetJobs().Count(static offer => offer.totalDistanceKm <= 50), 3, 12);
        }
    }

    [Fact]
    public void Beginners_first_read_of_roads_that_they_have_not_driven()
    {
        Level(3);
        Offers.CooldownManager.AddCooldown(JobKeys.CoolDown("Area_Gullhaven_Mill", "Area_Saltmere_Port", "planks", 12), 60);
        for (int i = 0; i < 50; i++)
        {
            Offers.Evaluate(Player);
            Assert.DoesNotContain(Offers.GetJobs().Take(2), static offer => offer is { originLocationID: "Area_Gullhaven_Mill" } or { destinationLocationID: "Area_Gullhaven_Mill" });
        }
    }

    [Fact]
    public void New_players_see_starter_jobs_until_they_have_done_them()
    {
        Offers.Evaluate(Player);
        Assert.Equal(["starter-planks", "starter-logs", "starter-furniture"], Offers.GetJobs().Select(offer => offer.quickJobID));
        foreach (var offer in Offers.GetJobs()) Assert.Equal(JobObstacle.None, Jobs.ObstacleOf(offer));
        Offers.CooldownManager.AddCooldown(ScriptedQuickJob.GetCompletedCooldownKey("starter-planks"), ScriptedQuickJob.CompletedCooldownMinutes);
        Player.profile.currentLevel = 2;
        Offers.Evaluate(Player);
        Assert.Equal(["starter-logs", "starter-furniture"], Offers.GetJobs().Select(offer => offer.quickJobID).Take(2));
        Offers.CooldownManager.AddCooldown(ScriptedQuickJob.GetCompletedCooldownKey("starter-logs"), ScriptedQuickJob.CompletedCooldownMinutes);
        Offers.Evaluate(Player); // even with one left he has a choice
        Assert.InRange(Offers.GetJobs().DistinctBy(static offer => offer.destinationLocationID).Count(), 3, 9);
        Player.profile.currentLevel = 6;
        Offers.Evaluate(Player);
        Assert.DoesNotContain(Offers.GetJobs(), offer => offer.isScriptedQuickJob);
    }

    [Fact]
    public void A_full_list_takes_no_time()
    {
        Level(40);
        TakesAtMost(5, () => Offers.Evaluate(Player));
    }

    [Fact]
    public void What_was_done_an_hour_ago_comes_again()
    {
        var cooldowns = Offers.CooldownManager;
        cooldowns.AddCooldown("now", 0);
        cooldowns.AddCooldown("hour", 60);
        cooldowns.AddCooldown("long", 99_999);
        cooldowns.AddCooldown("good", 100_000);
        Assert.Equal((false, true, true, true), (cooldowns.IsOnCooldown("now"), cooldowns.IsOnCooldown("hour"), cooldowns.IsOnCooldown("long"), cooldowns.IsOnCooldown("good")));
        Assert.DoesNotContain(cooldowns.Save(), entry => entry.signatureKey == "now");
        var saved = new QuickJobCooldownManager();
        Game.Clock.Source = () => Clock.FirstDay.AddSeconds(3700);
        Assert.Equal((false, true, long.MaxValue), (saved.IsOnCooldown("hour"), saved.IsOnCooldown("long"), saved.Save().Single(entry => entry.signatureKey == "good").cooldownEndUnix));
    }

    [Fact]
    public void The_trailer_with_the_least_room_to_spare_is_chosen_and_never_one_that_cannot_be_loaded()
    {
        TrailerDataSO Trailer(string id, float most) => new(id, TrailerType.Box, most);
        TrailerDataSO[] trailers = [Trailer("twenty", 20), Trailer("other twenty", 20), Trailer("", 18), Trailer("eighteen", 18)];
        string? Best(float tons) => TrailerResolver.FindBestTrailerByType(trailers, TrailerType.Box, tons)?.trailerID;
        Assert.Equal(("eighteen", "twenty", null), (Best(18), Best(19), Best(21)));
    }

    [Fact]
    public void Companies_paint_their_own_trailers_only()
    {
        for (int i = 0; i < 20; i++)
        {
            Assert.Equal("northfield-market", TrailerSkinDatabase.SkinFor("Area_Northfield_Market", TrailerDatabase.Instance!.GetByID("box")));
            Assert.False(TrailerSkinDatabase.Instance!.GetById(TrailerSkinDatabase.SkinFor("Area_Saltmere_Port", TrailerDatabase.Instance.GetByID("box")))!.isCompanySpecific);
            Assert.Equal("redgate-stone", TrailerSkinDatabase.SkinFor("Area_Northfield_Market", TrailerDatabase.Instance.GetByID("dump")));
        }
    }

    [Fact]
    public void Company_trucks_suit_the_load()
    {
        var counts = Enumerable.Range(0, 300).GroupBy(_ => CompanyTruckResolver.Resolve(5, 30).truckID).ToDictionary(group => group.Key, group => group.Count());
        Assert.True(counts["juniper"] > 200 && !counts.ContainsKey("tern"));
        Assert.Equal("Over tow limit: 42.5t / 40t", JobTruckCompatibilityUtility.CheckTowCapacity(42.5f, 40).warningText);
        Assert.True(JobTruckCompatibilityUtility.CheckTowCapacity(99, 0).isCompatible);
    }

    /// Whoever moves a road lets the tool measure again: `dotnet run --project tools/JobContent -c Release -- routes`.
    [Fact]
    public void The_table_of_distances_tells_the_length_of_the_roads()
    {
        foreach (var route in RouteMeasure.All())
        {
            Assert.True(RouteDistanceDatabase.Instance!.TryGetDistance(route.originLocationID, route.destinationLocationID, out float km));
            Assert.Equal(route.distanceKm, km, .15f);
        }
    }

    static Vector3 At(TrailerSpot spot) => new((float)spot.X, 0, (float)spot.Z);

    /// Beginners get the first spot of each yard.
    [Fact]
    public void A_job_begins_with_its_trailer_in_view()
    {
        foreach (var site in RegionRecord.All.SelectMany(region => region.Yards))
        {
            var way = At(site.TrailerSpots![0]) - site.TruckSpot!.At with { Y = 0 };
            var ahead = Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)site.TruckSpot.Heading));
            Assert.InRange(way.Length(), 12, 45);
            Assert.True(Vector3.Dot(Vector3.Normalize(way), ahead) > .6f, site.Id);
            foreach (var trailer in site.TrailerSpots)
                for (int along = -8; along <= 8; along++) // who just drives off passes every trailer
                {
                    var part = At(trailer) + Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)trailer.Heading)) * along - site.TruckSpot.At with { Y = 0 };
                    float past = Vector3.Dot(part, ahead), aside = (part - ahead * past).Length();
                    Assert.False(past is > -6 and < 40 && aside < 3.5f, $"{trailer.Id} stands in the way");
                }
        }
    }

    [Fact]
    public void A_way_that_nobody_measured_counts_one_kilometre_and_is_reported_once()
    {
        var lines = new List<string>();
        Game.Log.Written = lines.Add;
        Assert.Equal((1, 1), (DistanceEstimator.Estimate("A", "B"), DistanceEstimator.Estimate("A", "B")));
        Assert.Single(lines);
    }
}
