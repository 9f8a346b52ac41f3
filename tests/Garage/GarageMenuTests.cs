using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The garage as the player meets it between two drives.
public sealed class GarageMenuTests : GameTest
{
    const string juniper = "vehicle_truck01";

    void Open(WeatherType weather = WeatherType.Sunny)
    {
        FoundationObjects.AddTo(Game);
        PlayerDataManager.Instance!.PlayerData.worldData.currentWeather = weather;
        GivenTruck.Save();
        Game.Add(new ScreenFadeController());
        Game.Add(new Thing("Garages", new GarageDatabase()));
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(.5);
    }

    T The<T>() where T : Component => Game.Find<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name}");
    Camera Eye => Game.Stage.Eye!;

    void Click(Vector2 at)
    {
        Game.Input.PointerDown(at);
        Game.Frame(1 / 60d);
        Game.Input.PointerUp(at);
        Game.Frame(1 / 60d);
    }

    [Fact]
    public void Whoever_has_no_browser_reads_the_address()
    {
        Open();
        GlobalSettings.Instance.ratingPage = "https://example.org/rate";
        Social.PromptRating();
        Game.Run(.5);
        var dialog = GarageUIHandler.Instance!.dynamicPopup!;
        Assert.True(dialog.IsOpen);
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
        while (quests.MoneyToClaim == 0)
        {
            quests.ForceGenerateNewDay();
            quests.DebugCompleteAll();
        }
        var way = GarageUIHandler.Instance!;
        int price = TruckGarageManager.Instance!.GetNextTruck()!.price, enough = price - quests.MoneyToClaim;
        foreach (var (money, opens) in new[] { (enough - 1, DealerScreen.Key), (enough, QuestScreen.Key) })
        {
            PlayerEconomyManager.Instance!.AddMoney(money - PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
            Game.Run(.5);
            Banner(way.Screen!)!.Clicked!();
            Game.Run(.5);
            Assert.True(way.IsUIOpen(opens));
            way.CloseUI(opens);
            Game.Run(.5);
        }

        Ui.Node? Banner(Ui.Node part) => part.Clicked != null && Says(part) ? part : part.Children.Select(Banner).FirstOrDefault(static found => found != null);
        bool Says(Ui.Node part) => part is Text text ? text.Words == TruckGarageManager.Instance!.GetNextTruck()!.ShownName : part.Children.Any(Says);
    }

    [Fact]
    public void Into_the_cab_and_back_to_the_same_view_by_the_button_and_by_the_back_key()
    {
        Open();
        Game.Input.PointerDown(new(640, 250));
        for (int i = 1; i <= 20; i++) { Game.Input.PointerMoved(new(640 + i * 8, 250)); Game.Frame(1 / 60d); }
        Game.Input.PointerUp(new(800, 250));
        Game.Run(3);
        var (outside, at, turn) = (Eye, Eye.Thing.WorldPosition, Eye.Thing.WorldRotation);
        Assert.NotEqual(0, MathF.Round(The<GarageCameraController>().Orbit.X + 7));

        var look = GarageUIHandler.Instance!.Screen!.Inside.OnScreen.Center;
        foreach (var leave in new Action[] { () => Click(look), () => Game.Input.Press(Scan.Escape) })
        {
            Click(look);
            Game.Run(1);
            Assert.NotSame(outside, Eye);
            Assert.Equal(GarageCameraContext.Interior, The<GarageCameraManager>().CurrentContext);
            leave();
            Game.Run(1);
            Assert.Same(outside, Eye);
            Assert.Equal(0, Vector3.Distance(at, Eye.Thing.WorldPosition), .001f);
            Assert.InRange(MathF.Abs(Quaternion.Dot(turn, Eye.Thing.WorldRotation)), .99999f, 1.00001f);
        }
    }

    [Fact]
    public void Whoever_sits_at_the_wheel_in_the_garage_has_the_arms_of_the_chosen_driver()
    {
        Open();
        foreach (int avatar in (ReadOnlySpan<int>)[4, 9])
        {
            var player = PlayerDataManager.Instance!;
            player.PlayerData.profile.avatarIndex = avatar;
            The<TruckPreviewManager>().ShowInside(true);
            Game.Run(.1);
            var look = Sitters.Look(player.GetPlayerAvatar());
            var cab = The<CabinView>();
            Assert.Equal((look, Palette.Rgb(look.Shirt)), (cab.Sleeves, cab.Hands[Engine.Slot.Paint].Colour));
            The<TruckPreviewManager>().ShowInside(false);
        }
    }

    [Fact]
    public void Nothing_in_the_cab_in_the_garage_is_an_empty_frame()
    {
        Open();
        The<TruckPreviewManager>().ShowInside(true);
        Game.Run(.1);
        Assert.All(The<CabinView>().Thing.All<Pane>(), static pane => Assert.True(pane.Picture != null, pane.Thing.Name));
    }

    [Fact]
    public void Keys_walk_round_the_truck_while_the_menu_is_open()
    {
        Open();
        var before = The<GarageCameraController>().Orbit;
        Game.Input.Press(Scan.D);
        Game.Run(.5);
        Assert.InRange(Vector2.Distance(before, The<GarageCameraController>().Orbit), 10, 90);
    }

    [Theory, InlineData(0), InlineData(.2), InlineData(.4)]
    public void Whoever_leaves_the_garage_on_his_way_into_the_cab_is_not_left_in_the_dark(double after)
    {
        Open();
        The<GarageCameraManager>().SwitchCameraWithFade(GarageCameraContext.Interior);
        Game.Run(after);
        The<GarageCameraManager>().Thing.Destroy();
        Game.Run(1);
        Assert.Equal((0, false), (ScreenFadeController.Instance!.Alpha, Game.Stage.IsRehearsing));
    }

    [Fact]
    public void The_menu_makes_room_for_the_settings_and_comes_back_with_the_button_that_opened_them()
    {
        Open();
        var screen = GarageUIHandler.Instance!.Screen!;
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
        var key = juniper + TruckLocationSave.VehicleStateKeySuffix;
        var worn = SaveSystem.GetRecord<VehicleStateData>(key)!;
        (worn.fuel, worn.engineDamage) = (3, .8f);
        SaveSystem.SetRecord(key, worn);
        SaveSystem.SaveToDisk();
        Restart(Game.Folder);
        Open();
        var now = SaveSystem.GetRecord<VehicleStateData>(key)!;
        Assert.Equal((3, .8f), (now.fuel, now.engineDamage));
        Assert.Equal(worn.position, now.position);
    }

    [Fact]
    public void Each_truck_can_be_shown_and_is_looked_at_from_its_own_seat()
    {
        Open();
        var (preview, cameras) = (The<TruckPreviewManager>(), The<GarageCameraManager>());
        int changes = 0;
        preview.OnPreviewChanged.Listen(preview, _ => changes++);
        cameras.SetCamera(GarageCameraContext.Interior);
        GlobalSettings.Instance.globalSpeedUnit = SpeedUnit.MPH;
        foreach (var truck in TruckCatalogue.All.Reverse())
        {
            preview.PreviewTruck(truck.truckId);
            preview.PreviewTruck(truck.truckId);
            Game.Frame(1 / 60d);
            Assert.Equal(truck.truckId, preview.CurrentPreviewTruckId);
            Assert.Equal(0, Vector3.Distance(preview.CurrentPreviewRoot!.Down<GarageInteriorCameraAnchor>()!.Thing.WorldPosition, Eye.Thing.WorldPosition), .001f);
            Assert.Same(Roadmirth.Models.Dial.Miles, preview.CurrentPreviewRoot.Down<Roadmirth.Models.CabinView>()!.Speed);
        }
        Assert.Equal(TruckCatalogue.All.Count, changes);
        float height = preview.CurrentPreviewRoot!.Position.Y;
        preview.HideAll();
        preview.PreviewTruck(TruckCatalogue.All[0].truckId);
        Assert.Equal(height, preview.CurrentPreviewRoot!.Position.Y);
    }

    [Fact]
    public void Without_a_truck_the_hall_has_a_covered_one_and_the_way_on_leads_to_the_jobs()
    {
        Open();
        var (trucks, screen) = (TruckGarageManager.Instance!, GarageUIHandler.Instance!.Screen!);
        Assert.Equal((false, true), (trucks.noTruckPlaceholder!.Active, screen.Drive.Visible));
        trucks.DebugClearTruckPurchaseData();
        Game.Frame(1 / 60d);
        Assert.Equal((true, false, false, screen.Jobs), (trucks.noTruckPlaceholder!.Active, screen.Drive.Visible, screen.Inside.Visible, screen.First));
        Restart(Game.Folder);
        Open();
        Assert.Null(The<TruckPreviewManager>().CurrentPreviewRoot);
    }

    [Theory, InlineData(WeatherType.Rainy, WeatherType.Rainy), InlineData(WeatherType.Foggy, WeatherType.CloudyDark)]
    public void Outside_its_door_it_is_as_grey_as_on_the_road(WeatherType saved, WeatherType seen)
    {
        Open(saved);
        Assert.Equal(seen, The<SkyTimeDataController>().skyTimeDataCollection.Weather);
    }

    /// Fails when a road before a garage has moved: tools/GarageViews then looks out again.
    [Fact]
    public void Behind_each_door_lies_the_road_that_he_will_drive_on()
    {
        foreach (var garage in GarageCatalogue.All)
        {
            var (site, view) = (GarageSite.Of(garage), GarageView.Of(garage)!);
            var asphalt = view.Chunks.Where(chunk => chunk.Ground == Ground.Road).SelectMany(chunk => chunk.Levels[0]!.Load().Vertices).Select(corner => corner.Position).ToArray();
            var region = new Layout(RegionRecord.Get(garage.worldRegionId)!);
            var ahead = region.Record.Roads.Where(road => !road.IsYard).Select(road => region.Roads[road.Id]).SelectMany(road => road.Along.Select(s => road.At(s).Position)).Where(at => site.InHall(at) is { Z: > 16 and < 80 } p && MathF.Abs(p.X) < 12).ToArray();
            Assert.NotEmpty(ahead);
            Assert.All(ahead, at => Assert.Contains(asphalt, corner => Vector3.Distance(corner, at) < 12 && MathF.Abs(corner.Y - at.Y) < .3f));
        }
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
                Game.Input.Release(key);
                Assert.Equal(key == Scan.Escape, screen.Canvas.Top == screen);
            }
            Assert.Same(way, screen.Canvas.Focus);
        }
    }

    sealed class Panel : Screen
    {
        public Panel() => Content = new Layer();
    }

    [Fact]
    public void Others_open_its_panels_by_their_keys()
    {
        Open();
        Panel money = new(), space = new();
        var menu = Game.Add(new GarageUIHandler { Screen = GarageUIHandler.Instance!.Screen, panels = [new("Money", money), new("Space", space), new("Money", space)] });
        menu.OpenUI("Money");
        Assert.Equal((true, false), (money.IsOpen, space.IsOpen));
        menu.OpenExclusiveUI("Space");
        Assert.Equal((false, true), (money.IsOpen, menu.IsUIOpen("Space")));
        menu.ToggleUI("Space");
        menu.OpenUI("Nowhere");
        Assert.False(space.IsOpen);
        Assert.Contains("UI panel 'Nowhere' not found.", Game.Log.Warnings);
    }
}
