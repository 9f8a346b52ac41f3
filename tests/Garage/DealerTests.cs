/*
 * Plays the dealer's screen with key presses and checks what happens to the wallet, the owned
 * trucks and the screen on top. Open builds the game with a chosen balance and perhaps a saved
 * truck, and OpenDealer then walks from the menu into the dealer's. The properties look their
 * objects up again on each use, so Open has to run before a test reads them.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using SkiaSharp;

namespace Roadmirth.Tests;

/// At the dealer's, with keys alone.
public sealed class DealerTests : GameTest
{
    /// <summary>
    /// The tests lean on the order of the catalogue: one press of Down in the dealer's list leads
    /// from dumpling to tern.
    /// </summary>
    static readonly TruckData dumpling = TruckCatalogue.All[0], tern = TruckCatalogue.All[1];

    TruckGarageManager Trucks => TruckGarageManager.Instance!;
    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;
    TruckDetailsPanel Details => Game.Find<TruckGarageUIHandler>()!.detailsPanel;
    Screen Top => GarageUIHandler.Instance!.Screen!.Canvas!.Top!;

    /// <summary>
    /// The balance ends at exactly money, and without a truck the player starts owning none.
    /// </summary>
    void Open(int money, string? truck = null)
    {
        FoundationObjects.AddTo(Game);
        // Saved before the garage database and the menu are added, so whatever they read at their
        // start already holds this truck.
        if (truck != null) GivenTruck.Save(truck);
        Game.Add(JobTablesObject.New());
        Game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobsManager()));
        Game.Add(new GameSessionManager());
        Game.Add(new Thing("Garages", new GarageDatabase()));
        // A bare scene under the real name gives the drive something to load, and RunUntil waits
        // for that name.
        Game.Scenes.Register(GameScenes.Game, scene => scene.Add(new Thing("Road")));
        Game.Add(new LoadingManager());
        Game.Run(.2);
        // Only the difference is added, and it may be negative: a start of 500 and a wish for 0
        // adds -500.
        Wallet.AddMoney(money - Wallet.PlayerCurrentMoney, notify: false, playSound: false);
        SaveSystem.SetInt(OnboardingManager.KEYSTATUS, OnboardingManager.GuideCompleted); // else he is asked for his name first
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(.5);
    }

    /// From JOBS, which has the focus, up the column to the first line.
    void OpenDealer()
    {
        GarageUIHandler.Instance!.Screen!.Canvas!.Focus = GarageUIHandler.Instance.Screen.Trucks;
        Press(Scan.Enter);
        Assert.IsType<DealerScreen>(Top);
    }

    [Fact]
    public void A_new_player_buys_his_first_truck_and_drives_off_with_it()
    {
        Open(dumpling.price);
        Assert.True(GarageUIHandler.Instance!.Screen!.FirstTruckHint.Visible);
        OpenDealer();
        // He owns nothing yet, but the placeholder is gone because the dealer shows him a truck.
        Assert.Equal((dumpling, false), (Details.currentTruck, Trucks.noTruckPlaceholder!.Active));
        Press(Scan.Enter);
        Assert.Equal(dumpling.price, Wallet.PlayerCurrentMoney); // one key alone spends no savings
        Press(Scan.Enter);
        // The price was his whole balance, so 0 is left. No job waits, so the truck becomes active
        // at once.
        Assert.Equal((0, dumpling), (Wallet.PlayerCurrentMoney, Trucks.ActiveTruck));
        Assert.True(Details.selectedLabel.Visible);
        Assert.IsType<TruckPurchaseSuccessPanel>(Top);
        // Enter on the success panel drives off. Loading takes an unknown number of frames, hence
        // RunUntil.
        Press(Scan.Enter);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Game);
        Assert.Equal(dumpling, GameSessionManager.Instance!.ActiveTruck);
    }

    /// He saw the truck that he already drives.
    [Fact]
    public void The_card_that_says_he_can_buy_a_truck_shows_him_that_one()
    {
        Open(tern.price, dumpling.truckId);
        // Single also fails when two banners wish for tern, so this checks that just one offers
        // it.
        Banners(GarageUIHandler.Instance!.Screen!).Single(banner => banner.ShouldShowInCarousel && Wish.Truck is { Id: var id } && id == tern.truckId).Clicked!();
        Game.Run(.5);
        Assert.Equal((tern, tern.truckId), (Details.currentTruck, Game.Find<TruckGarageUIHandler>()!.currentPreviewId));

        // The search goes down the tree and stops at a banner, whose own children are not
        // searched.
        static IEnumerable<WishBanner> Banners(Ui.Node part) => part is WishBanner banner ? [banner] : part.Children.SelectMany(Banners);
    }

    [Fact]
    public void In_the_list_his_truck_has_the_paint_that_he_gave_it()
    {
        Open(0, dumpling.truckId);
        // The record keeps a position in the list of items, not an id, so the id is turned into
        // its index first.
        int red = CustomizationCatalogue.Of(dumpling.vehicle).First(static one => one.categoryId == "Paint").items.ToList().FindIndex(static item => item.itemId == "signal-red");
        CustomizationRecords.Write(new() { vehicleId = dumpling.truckId, appliedItems = [new() { categoryId = "Paint", selectedIndex = red }] });
        OpenDealer();
        // The catalogue's picture has next to no red, at most 2 %, so the 5 % or more in the list
        // can only come from his paint.
        Assert.InRange(Reds(TruckPictures.Of(dumpling)!), 0, .02f);
        Assert.InRange(Reds(Photo(Game.Find<TruckGarageUIHandler>()!.Items[0])!.Picture), .05f, 1);

        static Ui.Photo? Photo(Ui.Node part) => part as Ui.Photo ?? part.Children.Select(Photo).FirstOrDefault(static found => found != null);

        static float Reds(Ui.Picture picture)
        {
            using var pixels = SKBitmap.FromImage(picture.Image);
            // A pixel is red when it is opaque, above 100 in red and more than twice its green:
            // 200 against 60 counts, 200 against 120 does not. The share is of the whole picture,
            // clear pixels included.
            return pixels.Pixels.Count(static pixel => pixel is { Alpha: 255, Red: > 100 } && pixel.Red > 2 * pixel.Green) / (float)pixels.Pixels.Length;
        }
    }

    [Theory, InlineData("poor", TruckDetailsPanel.NoMoneyUIPanelKey), InlineData("homeless", TruckDetailsPanel.NoGarageOwnedUIPanelKey), InlineData("full", TruckDetailsPanel.NoGarageSpaceUIPanelKey)]
    public void Whoever_cannot_buy_reads_why_and_keeps_his_money(string who, string panel)
    {
        // One short of the price is the closest he can come and still be refused.
        int money = who == "poor" ? tern.price - 1 : tern.price;
        Open(money, dumpling.truckId);
        var data = GarageDatabase.Instance!.GetData();
        // The poor player loses his garages too, so two reasons hold at once and the panel shows
        // which is checked first. For the full garage, guests are added until no slot is reported
        // free.
        if (who != "full") data.ownedGarages.Clear(); // money is asked for first
        else while (GarageDatabase.Instance.TryGetFirstFreeSlot(GarageCatalogue.StartingGarageId, out int slot)) data.ownedTrucks.Add(new() { truckId = $"guest{slot}", garageId = GarageCatalogue.StartingGarageId, garageSlotIndex = slot });
        OpenDealer();
        Press(Scan.Down);
        Assert.True(Details.roomText.Visible); // also before he has the money
        Press(Scan.Enter);
        Assert.True(GarageUIHandler.Instance!.IsUIOpen(panel));
        Assert.Equal((money, false), (Wallet.PlayerCurrentMoney, Trucks.IsOwned(tern.truckId)));
    }

    [Fact]
    public void A_job_that_waits_is_given_up_only_when_he_says_so_and_a_first_truck_is_his_to_drive_then()
    {
        // The 5000 on top of the price is what he has left after buying, and it pays for giving up
        // the job.
        Open(dumpling.price + 5000);
        var jobs = JobRuntimeHandler.Instance!;
        jobs.SaveActiveJob(new() { jobID = "a", jobType = ActiveJobType.QuickJob, activeTruckID = "heron", activeTrailerID = "box", cargoDisplayName = "Parcels" });
        jobs.LoadActiveJob();
        OpenDealer();
        Press(Scan.Enter, Scan.Enter);
        // While the job waits, the bought truck is only shown and not yet active.
        Assert.Equal((null, dumpling), (Trucks.ActiveTruck, Trucks.ShownTruck));
        Press(Scan.Enter, Scan.Escape); // drive now; then no
        Assert.True(jobs.HasActiveJob);
        Assert.Equal(5000, Wallet.PlayerCurrentMoney);
        // The yes lies one key to the right of the answer that has the focus. Giving up costs
        // 2000, so 5000 becomes 3000.
        Press(Scan.Enter, Scan.Right, Scan.Enter);
        Assert.Equal((false, 3000, dumpling.truckId), (jobs.HasActiveJob, Wallet.PlayerCurrentMoney, GarageDatabase.Instance!.GetData().activeTruckId));
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Game);
    }

    [Fact]
    public void Who_cant_pay_a_truck_reads_what_he_lacks()
    {
        const int lacks = 146;
        Open(dumpling.price - lacks);
        Assert.False(GarageUIHandler.Instance!.Screen!.FirstTruckHint.Visible);
        OpenDealer();
        // The button names the missing sum, not the price: price - (price - 146) = 146.
        Assert.Equal(Words.Of("banner.truck").With(MoneyFormatter.Format(lacks)), Details.purchaseButton.Words);
    }

    [Fact]
    public void The_garage_counts_a_second_truck_as_soon_as_he_is_back()
    {
        Open(tern.price, dumpling.truckId);
        OpenDealer();
        // Down to tern, Enter twice to buy, then one Escape for the success panel and one for the
        // dealer's.
        Press(Scan.Down, Scan.Enter, Scan.Enter, Scan.Escape, Scan.Escape);
        Assert.Equal((true, $"2 / {TruckCatalogue.All.Count}"), (Top is GarageScreen, GarageUIHandler.Instance!.Screen!.Trucks.Note.Text));
    }

    [Fact]
    public void Figures_count_up_from_nothing_to_what_the_truck_does()
    {
        Open(0, dumpling.truckId);
        OpenDealer();
        // The first truck's figures settle here, so a low bar right after Down shows that counting
        // began again at zero.
        Game.Run(1);
        Game.Input.Press(Scan.Down);
        Game.Frame(.05);
        Assert.InRange(Details.powerBar.Value, 0, .1f);
        Game.Run(1);
        // The bar is full at 500 kW, so 250 kW would fill half of it.
        Assert.Equal(tern.engineData!.powerKW / 500f, Details.powerBar.Value, .001f);
        Assert.True(Details.purchaseButton.Visible);
    }
}
