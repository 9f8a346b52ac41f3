/*
 * Checks that a power cut cannot separate what the player owns from what he paid. The disk from
 * Remember keeps its state at each moment in Past, and Held or a new GameHost opens such a state
 * as a restarted game would. The first test performs random actions from Act and compares the
 * moments of each step with the state before and after it. The second does the same for a night's
 * rest and two border crossings, where tiredness and clock, or region and position, have to change
 * together.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody buys, earns, takes presents and loads copies without any plan. After each step of the disk the power may fail: what
/// he has and what he paid for it are always those before or those after what he just did.
public sealed partial class KilledLifeTests : WorldTest
{
    /// <summary>
    /// Beginnings of keys, not whole keys, so that one entry covers a whole family such as the
    /// companions.
    /// </summary>
    static readonly string[] possessions = ["PLAYER_TRUCK_GARAGE", "PROPERTY_SAVE", "companion_", "store_taken_", "DAILY_REWARD_CLAIMED", "ActiveQuests", "active_job"];

    /// More of them by hand: ROADMIRTH_LIVES=100 ./test --filter KilledLife
    public static TheoryData<ulong> Lives =>
        [.. Enumerable.Range(1, int.Parse(System.Environment.GetEnvironmentVariable("ROADMIRTH_LIVES") ?? "4", CultureInfo.InvariantCulture)).Select(seed => (ulong)seed)];

    /// <summary>
    /// Matches a number after a colon that does not start with 0. An amount of 12.5 or 900 becomes
    /// the same sign, while a plain 0 stays, so only the step from nothing to something shows.
    /// </summary>
    [GeneratedRegex("(?<=:)[1-9][0-9.E+]*")]
    private static partial Regex Amounts();

    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;

    /// Income grows by itself: there it only counts whether there is any.
    static string Held(DataFolder disk)
    {
        // While this game exists the static managers answer for it, so the wallet below is the one
        // read from the given disk.
        using var game = new GameHost { Folder = disk };
        FoundationObjects.AddTo(game);
        // Sorted by key, since the texts are compared as a whole and a different order of the same
        // items must not count as a change.
        var items = GameHost.State<SaveStore>().Data!.items.Where(static item => possessions.Any(item.Key.StartsWith)).OrderBy(static item => item.Key, StringComparer.Ordinal);
        return $"{Wallet.PlayerCurrentMoney} and {PlayerDataManager.Instance!.PlayerData.profile.currentXP} XP\n"
            + string.Join('\n', items.Select(static item => $"{item.Key} {(item.Key == "PROPERTY_SAVE" ? Amounts().Replace(SaveSystem.GetString(item.Key), "…") : SaveSystem.GetString(item.Key))}"));
    }

    [Theory, MemberData(nameof(Lives))]
    public void Killed_at_any_moment_he_has_what_he_paid_for(ulong seed)
    {
        // Disk and actions share the seed, so a failing life can be repeated by its number.
        var (disk, chance) = (Remember(seed), new Chance(seed));
        Menu();
        // Plenty of money and a high level, so that purchases have a good chance to succeed and
        // not just be refused.
        Wallet.AddMoney(3_000_000, notify: false, playSound: false);
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 40;
        PlayerDataManager.Instance.SaveDataImmediate();
        SaveSystem.SaveToDisk();
        string before = Held(disk.Past[^1]);
        for (int step = 0; step < 120; step++)
        {
            // In the first step Past still holds the moments of the preparation, which are not to
            // be judged.
            int first = disk.Past.Count;
            string what = Act(chance);
            // A random stretch of time lets saves that follow an action later fall into the same
            // step.
            Game.Run(chance.Between(0, .5f));
            SaveSystem.SaveToDisk();
            // A refused action may write nothing, and then there is nothing to compare.
            if (disk.Past.Count == first) continue;
            string after = Held(disk.Past[^1]);
            bool isDone = false;
            foreach (var moment in disk.Past[first..])
            {
                string held = Held(moment);
                // The moments may read before, before, after, after. A third state fails, and so
                // does a return to the old one once the new one has been seen. If the action
                // changed nothing, all moments have to be alike.
                Assert.True(held == after || held == before && !isDone, $"{what}, step {step}:\n{before}\n\nin between {held}\n\n{after}");
                isDone |= held != before;
            }
            before = after;
            disk.Past.Clear();
        }
    }

    /// A night's sleep is over or not yet begun, and the truck stands in the region that the save names.
    [Fact]
    public void Killed_at_night_or_at_the_border_he_wakes_where_he_is()
    {
        const float tired = 90;
        var disk = Remember();
        Drive();
        var driver = PlayerStatusManager.Instance!;
        driver.SetFatigue(tired);
        PlayerDataManager.Instance!.SaveDataImmediate();
        SaveSystem.SaveToDisk();
        var (first, nights, before) = (disk.Past.Count, 0, Minutes());
        driver.RestNow();
        RunUntil(() => !driver.IsResting);
        foreach (string border in (ReadOnlySpan<string>)["R1_East", "R2_East"])
        {
            var post = Game.Find<WorldSpawner>()!.instance!.Named(border)!;
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition, post.WorldRotation);
            // Two waits are needed: the crossing starts some frames after the truck is moved, and
            // the second wait alone would be over at once.
            RunUntil(() => WorldStreamManager.Instance!.IsCrossing);
            RunUntil(() => !WorldStreamManager.Instance!.IsCrossing);
            SaveSystem.SaveToDisk();
        }
        var regions = new HashSet<string>();
        foreach (var moment in disk.Past[first..])
        {
            using var game = new GameHost { Folder = moment };
            FoundationObjects.AddTo(game);
            // The saved region is only an id; its place on the plan has to be looked up in these
            // databases.
            game.Add(new Thing("Owners", new WorldDatabase(), new GarageDatabase()));
            bool hasSlept = PlayerDataManager.Instance!.PlayerData.worldData.playerFatigue < tired - 20;
            // Rest and clock have to agree at each moment: below 70 tiredness, more than four
            // hours have passed; otherwise they have not.
            Assert.Equal(hasSlept, Minutes() > before + 4 * 60);
            if (hasSlept) nights++;
            Assert.True(TruckLocationSave.TryGetTruckRegion(GivenTruck.Usual, out var id, out _));
            // The position has to lie within 1500 of the centre of the region named in the same
            // save, which fails if one was written without the other.
            Assert.InRange(Vector2.Distance(TruckLocationSave.OnPlan()!.Value, WorldDatabase.Instance!.Find(id)!.worldPosition.Plan()), 0, 1500);
            regions.Add(id);
        }
        // The region where he started and the two behind the borders. Fewer would mean that a
        // crossing was never saved.
        Assert.Equal(3, regions.Count);
        Assert.InRange(nights, 1, disk.Past.Count);
    }

    static float Minutes() => PlayerDataManager.Instance!.PlayerData.worldData.currentGameTime;

    /// <summary>
    /// A save exported in some earlier step; empty until the first export, and until then there is
    /// nothing to load.
    /// </summary>
    byte[] copy = [];

    /// <summary>
    /// Does one random thing and returns its name, mostly with the result, for the message of a
    /// failed check. Refusals are welcome, as they must leave the possessions whole too.
    /// </summary>
    string Act(Chance chance)
    {
        var trucks = TruckGarageManager.Instance!;
        var garage = chance.Pick(trucks.allGarages);
        var truck = chance.Pick(trucks.allTrucks);
        var mine = PropertyManager.Instance.GetOwnedProperties();
        switch (chance.Index(14))
        {
            case 0: return $"garage {trucks.BuyGarage(garage.garageId)}";
            case 1: return $"truck {trucks.PurchaseTruckAndAssignToGarage(truck, garage.garageId)}";
            case 2: return $"drives {trucks.SetActiveTruck(truck.truckId)}";
            case 3: return $"parks {trucks.AssignTruckToGarage(truck.truckId, garage.garageId)}";
            case 4 or 5:
                var id = chance.Pick(PropertyDiscoveryManager.Instance.GetSaveData()).propertyId;
                PropertyDiscoveryManager.Instance.Discover(id);
                return $"property {PropertyPurchaseService.TryPurchase(id)}";
            case 6 or 7 when mine.Count > 0:
                var property = chance.Pick(mine);
                // Moves the property twenty hours ahead, so that there is income to collect or
                // wear to repair.
                property.Tick(PropertyManager.GetRealSimulationTime() + 3600 * 20);
                return chance.Index(2) == 0 ? $"income {PropertyManager.Instance.Collect(property)}" : $"upkeep {PropertyManager.Instance.Repair(property)}";
            case 8: return $"pet {CompanionManager.BuyBond(chance.Pick(CompanionManager.All).id)}";
            case 9: return $"present {chance.Pick(StoreItems.All).Take()}";
            case 10:
                QuestManager.Instance!.UpdateQuestProgress(1);
                return "quests";
            case 11:
                DailyQuestManager.Instance!.DebugCompleteAll();
                DailyQuestManager.Instance.ClaimDailyReward();
                return "daily reward";
            case 12:
                copy = SaveSystem.ExportSaveFileBytes()!;
                return "copies";
            // One in three of these draws loads the old copy, which replaces money and possessions
            // at one stroke. More often would keep throwing the life back.
            case 13 when copy.Length > 0 && chance.Index(3) == 0: return $"loads a copy {SaveSystem.ImportSaveFileBytes(copy, backupExisting: true)}";
            default:
                // Index(14) gives 0 to 13, so this is reached only when a condition above fails: 6
                // or 7 without a property, or 13 without a load. It starts a job if there is none,
                // and otherwise gives it up one time in three or delivers.
                var jobs = JobRuntimeHandler.Instance!;
                if (!jobs.HasActiveJob) return $"job {jobs.StartWorldJob(Load())}";
                if (chance.Index(3) == 0) return $"gives up {jobs.AbandonJob()}";
                jobs.CompleteJob(skipParking: true);
                return "delivers";
        }
    }

    static JobInstance Load() => new()
    {
        jobID = "life", cargoDetailID = "planks", cargoType = CargoType.Planks, cargoDisplayName = "Planks", cargoWeightTons = 12, payout = 5000, totalDistanceKm = 100,
        originLocationID = "Area_Saltmere_Port", destinationLocationID = "Area_Northfield_Market",
    };
}
