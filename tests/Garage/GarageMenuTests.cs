/*
 * Checks the garage menu as a whole: its banners and dialogs, where the focus goes, what survives
 * a restart and which town the truck stands in. Most tests call Open, press keys or send an event,
 * let some frames pass and then read the screen through GarageUIHandler.Instance. Managers that
 * the menu should know from the start are added before Open. Says, and the small searches beside
 * it, walk the tree of parts to find out what the player can read.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The garage as the player meets it between two drives.
public sealed class GarageMenuTests : GarageMenuTest
{
    [Fact]
    public void Whoever_has_no_browser_reads_the_address()
    {
        Open();
        var dialog = GarageUIHandler.Instance!.dynamicPopup!;
        // Another question goes through the dialog first, so its button must really take new words
        // when the address is shown.
        dialog.AskToQuit();
        dialog.CancelButton.Clicked!();
        GlobalSettings.Instance.ratingPage = "https://example.org/rate";
        Social.PromptRating();
        Game.Run(.5);
        Assert.Equal((true, (Words)Words.Of("ok")), (dialog.IsOpen, dialog.ConfirmButton.Words));
        Game.Input.Press(Scan.Escape);
        Game.Run(.5);
        Assert.False(dialog.IsOpen);
    }

    /// He has earned it already.
    [Fact]
    public void Whoever_could_pay_with_the_reward_of_his_quests_is_led_there()
    {
        Game.Add(new DailyQuestManager());
        GarageShowcases.Open(Game, 0);
        var quests = DailyQuestManager.Instance!;
        // A day's quests may leave nothing to claim, so new days are made and completed until
        // there is a reward.
        while (quests.MoneyToClaim == 0)
        {
            quests.ForceGenerateNewDay();
            quests.DebugCompleteAll();
        }
        var way = GarageUIHandler.Instance!;
        // With this much, money and reward together make exactly the price. At a price of 50000
        // and a reward of 2000 that is 48000: with 47999 the banner leads to the dealer, with
        // 48000 to the quests.
        int price = GarageDatabase.Instance!.GetNextTruck()!.price, enough = price - quests.MoneyToClaim;
        Words truck = GarageDatabase.Instance.GetNextTruck()!.ShownName;
        foreach (var (money, says, opens) in new[] { (enough - 1, truck, DealerScreen.Key), (enough, Words.Of("banner.reward").With(truck), QuestScreen.Key) })
        {
            PlayerEconomyManager.Instance!.AddMoney(money - PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
            // The menu gets half a second to change its banner before it is looked for.
            Game.Run(.5);
            Banner(way.Screen!, says)!.Clicked!();
            Game.Run(.5);
            Assert.True(way.IsUIOpen(opens));
            if (opens == DealerScreen.Key) Assert.Equal(GarageDatabase.Instance!.GetNextTruck()!.truckId, The<TruckGarageUIHandler>().CurrentPreviewTruckId);
            way.CloseUI(opens);
            Game.Run(.5);
        }

        // Returns the first part that can be clicked and has the words somewhere inside, so a text
        // within a button leads to the button. Null when there is none.
        static Ui.Node? Banner(Ui.Node part, Words says) => part.Clicked != null && Says(part, says) ? part : part.Children.Select(child => Banner(child, says)).FirstOrDefault(static found => found != null);
    }

    /// <summary>
    /// A text is judged by its own words alone, any other part by what its children say.
    /// </summary>
    static bool Says(Ui.Node part, Words says) => part is Text text ? text.Words == says : part.Children.Any(child => Says(child, says));

    [Fact]
    public void Who_has_the_days_reward_finds_the_quests_that_are_left()
    {
        Game.Add(new DailyQuestManager());
        Open();
        DailyQuestManager.Instance!.DebugCompleteAll();
        // The first round finds the reward unclaimed and opens on page 0. It claims the reward
        // before it closes, so the second round opens on page 1.
        foreach (int page in new[] { 0, 1 })
        {
            GarageUIHandler.Instance!.OpenUI(QuestScreen.Key);
            Assert.Equal(page, ((QuestScreen)GarageUIHandler.Instance.Screen!.Canvas!.Top!).Tabs.Open.Now);
            DailyQuestManager.Instance.ClaimDailyReward();
            GarageUIHandler.Instance.CloseUI(QuestScreen.Key);
            Game.Run(.5);
        }
    }

    /// <summary>
    /// The given truck's limit lies between these two loads.
    /// </summary>
    [Theory, InlineData(36, false), InlineData(37, true)]
    public void Whoever_takes_a_truck_that_is_too_weak_for_his_load_reads_so_before_he_sets_out(float tons, bool isTooWeak)
    {
        Game.Add(JobTablesObject.New());
        Game.Add(new GameSessionManager());
        Open();
        var screen = GarageUIHandler.Instance!.Screen!;
        screen.ShowJob(new() { jobType = ActiveJobType.WorldJob, cargoWeightTons = tons });
        Assert.Equal(isTooWeak, Reads(screen));

        // Looks for the key of the warning, so the wording in any language does not matter.
        static bool Reads(Ui.Node part) => part is Text { Words.Text: "jobs.heavy" } || part.Children.Any(Reads);
    }

    /// <summary>
    /// In Arabic the screen is mirrored, so the two keys change places.
    /// </summary>
    [Theory, InlineData(false, Scan.Right, Scan.Left), InlineData(true, Scan.Left, Scan.Right)]
    public void Across_from_the_list_lies_the_way_to_the_road(bool isArabic, Scan there, Scan back)
    {
        Open();
        var screen = GarageUIHandler.Instance!.Screen!;
        screen.Canvas!.RightToLeft = isArabic;
        foreach (var way in new[] { screen.Trucks, screen.Garages, screen.Quests })
        {
            screen.Canvas.Focus = way;
            Game.Input.Press(there);
            Assert.Same(screen.First, screen.Canvas.Focus);
            Game.Input.Press(back);
            // Only leaving the way to the road is checked, not which line of the list gets the
            // focus.
            Assert.NotSame(screen.First, screen.Canvas.Focus);
        }
    }

    [Fact]
    public void Keys_walk_round_the_truck_while_the_menu_is_open()
    {
        Open();
        var before = The<GarageCameraController>().Orbit;
        // The key stays down for the whole half second, and the open menu must not keep it from
        // the camera.
        Game.Input.Press(Scan.D);
        Game.Run(.5);
        Assert.InRange(Vector2.Distance(before, The<GarageCameraController>().Orbit), 10, 90);
    }

    [Fact]
    public void The_menu_makes_room_for_the_settings_and_comes_back_with_the_button_that_opened_them()
    {
        Open();
        var screen = GarageUIHandler.Instance!.Screen!;
        // The focus is set once, outside the loop. The second Enter therefore opens the settings
        // only if closing them gave the focus back to their button.
        screen.Canvas!.Focus = screen.Settings;
        for (int i = 0; i < 2; i++)
        {
            Game.Input.Press(Scan.Enter);
            Game.Run(.5);
            Assert.False(screen.Visible);
            Game.Input.Press(Scan.Escape);
            Game.Run(.5);
            Assert.True(screen.Visible);
        }
    }

    [Fact]
    public void Whoever_comes_home_finds_his_truck_as_he_left_it()
    {
        Open();
        var key = Juniper + TruckLocationSave.VehicleStateKeySuffix;
        var worn = SaveSystem.GetRecord<VehicleStateData>(key)!;
        (worn.fuel, worn.engineDamage) = (3, .8f);
        SaveSystem.SetRecord(key, worn);
        // The restarted game reads from the same folder, so the worn state has to be on disk by
        // then.
        SaveSystem.SaveToDisk();
        Restart(Game.Folder);
        Open();
        // A damage of .8 is shown as 80 on the repair line.
        Assert.Equal((true, 80f), (GarageUIHandler.Instance!.Screen!.Repair.Parent!.Visible, GarageUIHandler.Instance.Screen.Repair.Words.Value));
        var now = SaveSystem.GetRecord<VehicleStateData>(key)!;
        // Coming home must neither fill the tank nor mend the engine, and the place where he
        // parked stays as well.
        Assert.Equal((3, .8f), (now.fuel, now.engineDamage));
        Assert.Equal(worn.position, now.position);
    }

    /// What the menu learns a moment later moved him back to the other button, and he drove off.
    [Fact]
    public void Who_has_gone_on_to_the_jobs_stays_there()
    {
        Open();
        var screen = GarageUIHandler.Instance!.Screen!;
        screen.Canvas!.Focus = screen.Jobs;
        // The event is sent by hand with the truck unchanged, so the menu has no reason to move
        // the focus.
        TruckGarageManager.Instance!.OnActiveTruckChanged.Send(TruckGarageManager.Instance.ActiveTruck);
        Assert.Same(screen.Jobs, screen.Canvas.Focus);
    }

    /// A yard of one town may lie next to a fuel station of the other.
    [Fact]
    public void A_truck_left_in_a_yard_stands_in_that_yards_town()
    {
        Open();
        Game.Add(new Thing("WorldDatabase", new WorldDatabase()));
        // The roads are made ready by a task outside the game's clock. Running frames would not
        // wait for it, so the test waits up to a minute of real time.
        Assert.True(System.Threading.SpinWait.SpinUntil(static () => JobMapRoads.Whole.IsCompleted, 60_000)); // in real time
        foreach (var region in RegionRecord.All)
            foreach (var site in region.Sites)
            {
                // The spot is given within its region, so the place in the world is the sum of the
                // parent's position, the region's own and the spot's middle.
                var (its, spot) = (WorldDatabase.Instance!.Find(region.Id)!, site.TrailerSpots![0]);
                TruckLocationSave.SaveTruckRegion(Juniper, region.Id, isFront: true);
                TruckLocationSave.SaveExistingVehicleStateAtPosition(Juniper, its.ParentPosition(isFront: true) + its.worldPosition + spot.Middle, Turns.Of(0, (float)spot.Heading));
                // The menu works out the town again when it hears of the active truck, so the
                // event follows once region and position are saved.
                TruckGarageManager.Instance!.OnActiveTruckChanged.Send(TruckGarageManager.Instance.ActiveTruck);
                Assert.Equal(site.Town, new YardWays().Town);
                // The site's id is the message on failure, since one test runs through all the
                // yards.
                Assert.True(Says(GarageUIHandler.Instance!.Screen!, site.Town), site.Id);
            }
    }

    [Fact]
    public void Without_a_truck_the_hall_has_a_covered_one_and_the_way_on_leads_to_the_jobs()
    {
        Open();
        var (trucks, screen) = (TruckGarageManager.Instance!, GarageUIHandler.Instance!.Screen!);
        Assert.Equal((false, true), (trucks.noTruckPlaceholder!.Active, screen.Drive.Visible));
        trucks.DebugClearTruckPurchaseData();
        Game.Frame(1 / 60d);
        // With nothing to drive, the ways to the road and into the cab are hidden, and the jobs
        // become the first choice.
        Assert.Equal((true, false, false, screen.Jobs), (trucks.noTruckPlaceholder!.Active, screen.Drive.Visible, screen.Inside.Visible, screen.First));
        Restart(Game.Folder);
        Open();
        Assert.Null(The<TruckPreviewManager>().CurrentPreviewRoot);
    }

    [Fact]
    public void Back_from_a_screen_the_keys_speak_to_the_way_that_led_there()
    {
        Open();
        var screen = GarageUIHandler.Instance!.Screen!;
        foreach (var way in new[] { screen.Trucks, screen.Garages, screen.Quests })
        {
            screen.Canvas!.Focus = way;
            foreach (var key in new[] { Scan.Enter, Scan.Escape })
            {
                Game.Input.Press(key);
                Game.Run(.5);
                // Let go before the next key, as a player would, so that no press runs into the
                // following one.
                Game.Input.Release(key);
                // After Enter another screen lies on top, after Escape the menu is there again.
                Assert.Equal(key == Scan.Escape, screen.Canvas.Top == screen);
            }
            Assert.Same(way, screen.Canvas.Focus);
        }
    }

    /// <summary>
    /// The barest screen that can open and close, enough to see which panel a key reaches.
    /// </summary>
    sealed class Panel : Screen
    {
        public Panel() => Content = new Layer();
    }

    [Fact]
    public void Others_open_its_panels_by_their_keys()
    {
        Open();
        Panel money = new(), space = new();
        // The key "Money" is there twice on purpose: the first entry wins, so space stays closed
        // when it is opened.
        var menu = Game.Add(new GarageUIHandler { Screen = GarageUIHandler.Instance!.Screen, panels = [new("Money", money), new("Space", space), new("Money", space)] });
        menu.OpenUI("Money");
        Assert.Equal((true, false), (money.IsOpen, space.IsOpen));
        // Opening exclusively also closes the panel that was open.
        menu.OpenExclusiveUI("Space");
        Assert.Equal((false, true), (money.IsOpen, menu.IsUIOpen("Space")));
        menu.ToggleUI("Space");
        // An unknown key throws nothing. It leaves a warning in the log and opens no panel.
        menu.OpenUI("Nowhere");
        Assert.False(space.IsOpen);
        Assert.Contains("UI panel 'Nowhere' not found.", Game.Log.Warnings);
    }
}
