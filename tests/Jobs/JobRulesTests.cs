using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Pay, experience, difficulty, scores: tables of cases.
public sealed class JobRulesTests : JobsTest
{
    /// Who looks for one by night takes it by its sign: it has to hold however he drives.
    [Theory, InlineData(8, 32, false), InlineData(17, 32, false), InlineData(18, 32, true), InlineData(17, 70, true), InlineData(22, 75, true), InlineData(3, 75, false), InlineData(23, 200, false)]
    public void A_job_is_called_one_by_night_only_if_it_ends_then_in_any_case(float begins, float kilometres, bool isByNight)
    {
        Assert.Equal(isByNight, NightHours.EndsByNight(new QuickJobOffer { useStartTime = true, startHour = begins, totalDistanceKm = kilometres }));
        Assert.False(NightHours.EndsByNight(new QuickJobOffer { startHour = begins, totalDistanceKm = kilometres }));
    }

    [Theory, InlineData(20, 8, "jobs.starts.tomorrow"), InlineData(9, 18.5f, "jobs.starts"), InlineData(9, 8, null), InlineData(7.5f, 8, null)]
    public void Who_takes_a_job_that_begins_hours_later_knows_it_before(float now, float begins, string? says)
    {
        Player.worldData.currentGameTime = now * 60;
        var offer = new QuickJobOffer { useStartTime = true, startHour = begins };
        Assert.Null(StartHour.Of(offer).Text); // his first drive begins where it begins
        Player.missionsCompleted = 1;
        Assert.Equal(says, StartHour.Of(offer).Text);
    }

    [Theory]
    [InlineData(24.25f, "A|B|Logs|L1|242", "A|B|L1|W4")]
    [InlineData(24.45f, "A|B|Logs|L1|244", "A|B|L1|W4")]
    [InlineData(24.3f, "A|B|Logs|L1|243", "A|B|L1|W4")]
    [InlineData(4.99f, "A|B|Logs|L1|50", "A|B|L1|W0")]
    [InlineData(5, "A|B|Logs|L1|50", "A|B|L1|W1")]
    public void Equal_jobs_have_equal_keys(float tons, string identity, string cooldown)
    {
        var offer = new QuickJobOffer { originLocationID = "A", destinationLocationID = "B", cargoDetailID = "L1", cargoWeightTons = tons };
        Assert.Equal((identity, cooldown), (offer.ToString(), offer.GetCoolDownKey()));
    }

    [Theory]
    [InlineData(0, .999f, JobDifficulty.Easy)]
    [InlineData(3, .999f, JobDifficulty.Easy)]
    [InlineData(4, .81f, JobDifficulty.Medium)]
    [InlineData(9, .91f, JobDifficulty.Hard)]
    [InlineData(99, .24f, JobDifficulty.Easy)]
    [InlineData(21, .66f, JobDifficulty.Hard)]
    public void Difficulty_grows_with_the_level(int level, float drawn, JobDifficulty difficulty) => Assert.Equal(difficulty, JobDifficultyResolver.Pick(level, drawn));

    [Fact]
    public void Pay_counts_the_way_at_least_so_far_and_large_sums_grow_more_slowly()
    {
        Assert.Equal(88, JobPayoutCalculator.CalculateGrossPay(100, 40, 1, 1, 1, 1.25f, 1, .7f));
        Assert.Equal(150, JobPayoutCalculator.CalculateGrossPay(100, 50, 1, 1, 1, 1.25f, 1, 1.2f));
        Assert.Equal(JobPayoutCalculator.CalculateQuickJob(40, 1, CargoType.Logs, 20, 1, false), JobPayoutCalculator.CalculateQuickJob(10, 1, CargoType.Logs, 20, 1, false));
        Assert.Equal((1.25f, 1.8f), (JobPayoutCalculator.CalculateWeightFactor(CargoType.Logs, 12), JobPayoutCalculator.CalculateWeightFactor(CargoType.Logs, 99)));
        for (int i = 0; i < 200; i++)
        {
            var (pay, cap) = JobPayoutCalculator.ApplyWorldJobPayoutLimit(26_000, isSpecial: false);
            Assert.True(cap is >= 19_000 and <= 21_000 && cap % 50 == 0);
            Assert.Equal(Math.Min(20_000, cap), pay);
            Assert.Equal(7000, JobPayoutCalculator.ApplyQuickJobPayoutLimit(7000).payout);
        }
    }

    [Theory]
    [InlineData(ActiveJobType.WorldJob, 100, JobDifficulty.Easy, 900)]
    [InlineData(ActiveJobType.QuickJob, 30, JobDifficulty.Easy, 260)]
    [InlineData(ActiveJobType.QuickJob, 100, JobDifficulty.Medium, 440)]
    [InlineData(ActiveJobType.None, 100, JobDifficulty.Easy, 0)]
    public void Experience_follows_from_the_time_a_job_takes(ActiveJobType type, float km, JobDifficulty difficulty, int xp) =>
        Assert.Equal(xp, JobRewardCalculator.CalculateExpectedXP(type, km, 0, difficulty, false, 1));

    [Theory]
    [InlineData(25, 20)]
    [InlineData(35, 40)]
    [InlineData(1234, 1250)]
    [InlineData(1449, 1450)]
    [InlineData(1500, 1500)]
    [InlineData(-5, 0)]
    public void Experience_comes_in_steps(float exact, int shown) => Assert.Equal(shown, JobRewardCalculator.RoundXP(exact));

    [Theory]
    [InlineData(0, 300)]
    [InlineData(1000, 300)]
    [InlineData(5000, 750)]
    [InlineData(12_000, 1500)]
    public void Parking_by_hand_pays(int pay, int bonus) => Assert.Equal(bonus, JobCompletionRewardData.ParkingBonus(pay));

    [Theory]
    [InlineData(ActiveJobType.QuickJob, .1f, .6f, 0, 0, 0, 1000)]
    [InlineData(ActiveJobType.WorldJob, 0, .9f, .9f, .2f, .5f, 450)]
    [InlineData(ActiveJobType.QuickJob, .5f, .5f, .2f, .4f, .1f, 0)]
    [InlineData(ActiveJobType.QuickJob, 0, .003f, 0, 0, .004f, 0)] // it reads 0 %
    public void Damage_of_the_way_is_charged_and_none_from_before(ActiveJobType type, float truckBefore, float truckPeak, float truckNow, float trailerBefore, float trailerNow, int penalty)
    {
        var job = new JobRuntimeData { jobType = type, startTruckDamage = truckBefore, maxTruckDamageDuringJob = truckPeak, startTrailerDamage = trailerBefore };
        Assert.Equal(penalty, JobRuntimeHandler.PenaltyOf(job, truckNow, trailerNow, 2000, 1500).totalPenalty);
    }

    [Theory]
    [InlineData(1, 50, 0, 0, 0, JobGenerationSegmentType.Frustrated)]
    [InlineData(1, 0, 50, 0, 0, JobGenerationSegmentType.ReturningPlayer)]
    [InlineData(3, 0, 0, 0, 0, JobGenerationSegmentType.EarlyPlayer)]
    [InlineData(5, 10, 2, 12, 0, JobGenerationSegmentType.AdvancedHauler)]
    [InlineData(5, 10, 2, 4, 46, JobGenerationSegmentType.LongHaulReady)]
    [InlineData(5, 10, 2, 4, 6, JobGenerationSegmentType.ShortHaulFocused)]
    [InlineData(5, 10, 2, 4, 0, JobGenerationSegmentType.Balanced)]
    public void Players_are_told_apart_by_how_they_play(int level, float frustration, double hoursAway, int done, float minutes, JobGenerationSegmentType segment)
    {
        var player = new PlayerData { profile = { currentLevel = level }, frustrationIndex = frustration, hoursSinceLastLogin = hoursAway, missionsCompleted = done, avgPreferredMissionLengthSeconds = minutes * 60 };
        Assert.Equal(segment, JobGenerationProfileDatabase.Instance!.EvaluateJobSegment(player));
    }

    [Fact]
    public void Scores_favour_what_suits()
    {
        var player = new PlayerData { profile = { currentLevel = 3 } };
        Assert.Equal(0, JobGenerationScorer.GetDifficultyFitScore(40, player, null));
        Assert.Equal(1, JobGenerationScorer.GetDifficultyFitScore(11, player, null));
        Assert.Equal((0, 1), (JobGenerationScorer.GetPayoutScore(40, 0), JobGenerationScorer.GetPayoutScore(40, 6000)));
        Assert.Equal(.65f + .35f * (60 / 70f), JobGenerationScorer.GetDistanceScore(60, player, null), .001f);
        Assert.Equal(0, JobGenerationScorer.GetDistanceScore(240, player, null), .001f);
        Assert.Equal(.5f, JobGenerationScorer.GetFrustrationRecoveryScore(400, 40, player, null));
        player.frustrationIndex = 100;
        Assert.True(JobGenerationScorer.GetFrustrationRecoveryScore(20, 5, player, null) > JobGenerationScorer.GetFrustrationRecoveryScore(120, 40, player, null) + .5f);
    }

    [Fact]
    public void Each_kind_of_trailer_waits_somewhere_for_whoever_has_no_job() =>
        Assert.All(Content.Only<TrailerTables>().Trailers, static trailer => Assert.True(FreeTrailers.Wait(trailer.trailerID), $"FreeTrailers has no {trailer.trailerID}"));

    [Fact]
    public void Every_job_has_its_pictures()
    {
        var tables = Content.Only<TrailerTables>();
        Assert.Empty(
            from cargo in Content.Only<CargoTables>().CargoDetails
            from trailer in tables.Trailers where cargo.GetCompatibleTrailerTypes().Contains(trailer.trailerType)
            where cargo.GetTrailerPreviewIcon(trailer.trailerID) == null && (cargo.model != "" // a closed one shows its paint
                || !tables.Skins.Any(skin => skin.previewIcon != "" && TrailerSkinDatabase.IsCompatibleWithTrailer(skin, trailer.trailerID)))
            select $"none of {cargo.cargoID} on {trailer.trailerID}");
        Assert.All(JobPortraits.All.Keys, static name => Assert.True(File.Exists(Content.File($"pictures/jobs/{name}.png")), $"No picture of {name}: take it with tools/JobContent -- pictures {name}"));
        Assert.All(RigPortraits.All.Keys, static name => Assert.True(File.Exists(RigPictures.Vehicle(name)), $"No poster of {name}: take it with tools/JobContent -- posters {name}"));
        Assert.All(RegionRecord.All.SelectMany(static region => region.Towns), static town => Assert.True(File.Exists(RigPictures.Road(town.Id)), $"No poster of {town.Id}: take it with tools/JobContent -- posters {town.Id}"));
    }

    /// A load's picture shows its trailer's own paint, unless there is one in its sender's.
    [Fact]
    public void Trailers_are_painted_as_their_pictures_show_them()
    {
        var tables = Content.Only<TrailerTables>();
        Assert.All(
            from trailer in tables.Trailers where trailer.supportsSkins
            from cargo in Content.Only<CargoTables>().CargoDetails let loaded = cargo.GetTrailerPreviewIcon(trailer.trailerID) where loaded != null
            from skin in tables.Skins where TrailerSkinDatabase.IsCompatibleWithTrailer(skin, trailer.trailerID) && !JobPortraits.All.ContainsKey(JobPictures.Painted(loaded, skin.skinId))
            select (Model: Fleet.Get(TrailerTemplate.ModelOf(trailer.trailerID)), skin.trailerMaterial!.Livery),
            static painted => Assert.Same(painted.Model.Picture, Liveries.Get(painted.Livery, painted.Model.Name)));
    }
}
