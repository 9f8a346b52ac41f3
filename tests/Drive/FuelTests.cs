using System.Text.Json;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Litres and dollars, at the pump and far from it.
public sealed class FuelTests : DriveTest
{
    FuelManager Fuel => FuelManager.Instance!;
    int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    static bool Shows(Screen screen) => screen.IsOpen;

    /// A pump comes to him.
    void Halt()
    {
        Game.Add(new Thing("Pump", new FuelStation { areaID = "WorldRegion1", title = "Valley Fuel" }, new Box(11, 5, 20) { IsTrigger = true })).WorldPosition = Truck.Thing.WorldPosition;
        Game.Run(1);
    }

    [Theory]
    [InlineData(12.75f, 2, 25), InlineData(.2f, 2, 1), InlineData(0, 2, 0), InlineData(100, 3, 300), InlineData(99.99999f, 3, 300)]
    public void A_bill_is_what_the_panel_showed(float litres, float price, int dollars) => Assert.Equal(dollars, Pump.Bill(litres, price));

    [Theory]
    [InlineData(80.2f, 1.5f, 121), InlineData(0, 3, 0), InlineData(-4, 3, 0), InlineData(100, 3.1f, 310)]
    public void A_full_tank(float missing, float price, int dollars) => Assert.Equal(dollars, Pump.FullTank(missing, price));

    /// By what was measured on the roads of all regions.
    [Fact]
    public void A_lent_trucks_tank_lasts_for_its_job()
    {
        const float km = 150;
        using var file = typeof(FuelTests).Assembly.GetManifestResourceStream("rates.json")!;
        foreach (var rate in JsonDocument.Parse(file).RootElement.GetProperty("rates").EnumerateArray())
            foreach (string load in (ReadOnlySpan<string>)["light", "heavy"])
            {
                float tonnes = rate.GetProperty(load).GetProperty("tonnes").GetSingle(), burns = rate.GetProperty(load).GetProperty("litres").GetSingle() * km / WorldScale.Factor;
                float tank = Math.Min(FuelManager.EnoughFor(new JobRuntimeData { totalDistanceKm = km, cargoWeightTons = tonnes }), Content.Get<TruckData>(rate.GetProperty("truck").GetString()!)!.TankLitres);
                Assert.True(tank - burns > FuelManager.LowFuel, $"{rate.GetProperty("truck")} with {tonnes} t: {tank:0} l, burns {burns:0}");
            }
    }

    static float Price => WorldPriceManager.Instance!.GetFuelPrice("WorldRegion1");

    [Fact]
    public void A_large_tank_takes_twenty_seconds_and_each_press_begins_slowly()
    {
        var pump = new Pump();
        pump.Press(0);
        double seconds = 0;
        for (; pump.Advance(900, 1 / 60f); seconds += 1 / 60d) { }
        Assert.InRange(seconds, 18, 22);
        pump.Release();
        pump.Press(100);
        pump.Advance(900, .1f);
        Assert.Equal(101, pump.Amount, .01);
        Assert.Equal(101, pump.Filled, .01); // the visit began with an empty tank
    }

    [Fact]
    public void Nobody_fills_up_on_credit_unwarned()
    {
        const int purse = 600;
        Drive();
        Fuel.SetFuelAmount(50, true);
        PlayerEconomyManager.Instance!.AddMoney(purse - Money, notify: false, playSound: false);
        Halt();
        Game.Input.Press(Scan.F);
        RunUntil(() => GameUiManager.Instance!.DriverScreen.Sign.Top is AlertScreen { Title.Words.Text: "fuel.credit" });
        Assert.InRange(Pump.Bill(Fuel.GetFuel() - 50, Price), purse / 4, purse);
    }

    [Fact]
    public void What_runs_is_paid_once_and_no_save_holds_more()
    {
        Drive();
        Fuel.SetFuelAmount(50, true);
        Halt();
        Assert.True(Shows(Fuel.Panel));
        int money = Money;
        Game.Input.Press(Scan.F);
        Game.Run(3);
        Game.Input.Release(Scan.F);
        Game.Run(.1);
        float got = Fuel.GetFuel() - 50;
        Assert.InRange(got, 40, 60);
        int left = money - Pump.Bill(got, Price);
        Assert.Equal(MoneyFormatter.Format(left), GameUiManager.Instance!.DriverScreen.Purse.Money.Words);
        Press(Scan.Escape, .3);
        Assert.Contains(MoneyFormatter.Text(left), new Hands(GameUiManager.Instance.Hud).Read(GameUiManager.Instance.PausePanel!));
        Press(Scan.Escape, .3);
        SaveSystem.SaveToDisk();
        var state = SaveSystem.GetRecord<VehicleStateData>(Handle.vehicleID + TruckLocationSave.VehicleStateKeySuffix)!;
        Assert.Equal((50f, money), (MathF.Round(state.fuel), SaveSystem.GetRecord<PlayerData>("PlayerData")!.profile.currentMoney));
        Truck.Thing.WorldPosition += Truck.Thing.Forward * 60;
        Game.Physics.Sync();
        Game.Run(1);
        Assert.False(Shows(Fuel.Panel));
        Assert.Equal(got * Price, money - Money, 2f);
        Game.Run(1);
        SaveSystem.SaveToDisk();
        state = SaveSystem.GetRecord<VehicleStateData>(Handle.vehicleID + TruckLocationSave.VehicleStateKeySuffix)!;
        Assert.Equal(Fuel.GetFuel(), state.fuel, .5);
        Assert.Equal(Money, SaveSystem.GetRecord<PlayerData>("PlayerData")!.profile.currentMoney);
    }

    [Fact]
    public void Who_asks_to_quit_at_a_pump_reads_the_money_that_he_has()
    {
        Drive();
        Fuel.SetFuelAmount(50, true);
        Halt();
        int money = Money;
        Press(Scan.F, 3);
        Press(Scan.Escape, .3);
        PauseSave.SaveNow();
        Game.Run(.3);
        Assert.InRange(Money, 0, money - 50);
        Assert.Contains(MoneyFormatter.Text(Money), new Hands(GameUiManager.Instance!.Hud).Read(GameUiManager.Instance.PausePanel!));
        Assert.Equal(MoneyFormatter.Format(Money), GameUiManager.Instance.DriverScreen.Purse.Money.Words);
    }

    /// Nothing brings it back before he drives out.
    [Fact]
    public void A_pump_serves_him_until_he_drives_off_whatever_else_he_opens()
    {
        Drive();
        Fuel.SetFuelAmount(50, true);
        Halt();
        Press(Scan.Escape, .3);
        Assert.True(GameplayModalPauseManager.Instance.IsPaused);
        Press(Scan.Escape, .3);
        Press(Scan.U, .3); // the switches lie over it
        Assert.NotSame(Fuel.Panel, GameUiManager.Instance!.DriverScreen.Panel.Top);
        Press(Scan.Escape, .3);
        Assert.False(GameplayModalPauseManager.Instance.IsPaused);
        Press(Scan.F, 1);
        Assert.True(Fuel.GetFuel() > 55);
    }

    [Fact]
    public void Nobody_who_stands_at_a_pump_reads_how_far_the_next_one_is()
    {
        Drive();
        Halt();
        Press(Scan.E);
        Fuel.SetFuelAmount(40, true);
        Game.Run(8);
        Assert.True(Truck.Powertrain!.Engine.IsRunning);
        Assert.False(Shows(Fuel.Alerts.Low));
    }

    /// Twenty presses with saves between them, then off he drives, and has his truck repaired.
    [Fact]
    public void Killed_at_any_moment_he_has_what_he_paid_for()
    {
        const int repair = 700;
        var (disk, chance) = (Remember(), new Chance(7));
        Drive();
        Fuel.SetFuelAmount(50, true);
        Truck.Damage.Amount = .4f;
        Halt();
        SaveSystem.SaveToDisk();
        int money = Money, first = disk.Past.Count;
        float price = Price;
        for (int i = 0; i < 20; i++)
        {
            Press(Scan.F, chance.Between(.05f, .4f));
            Game.Run(chance.Between(.02f, .2f));
            SaveSystem.SaveToDisk();
        }
        Truck.Thing.WorldPosition += Truck.Thing.Forward * 60;
        Game.Physics.Sync();
        Game.Run(1);
        VehicleDamageManager.Instance!.RepairVehicle(repair);
        Game.Run(1);
        Assert.InRange(Money, 0, money - repair - 100);

        var (key, states) = (Handle.vehicleID + TruckLocationSave.VehicleStateKeySuffix, new HashSet<(int, bool)>());
        foreach (var moment in disk.Past[first..])
        {
            Game.Dispose();
            Game = new() { Folder = moment };
            FoundationObjects.AddTo(Game);
            var truck = SaveSystem.GetRecord<VehicleStateData>(key)!;
            bool isWhole = truck.engineDamage == 0;
            Assert.InRange(money - Money, Pump.Bill(truck.fuel - 50, price) + (isWhole ? repair : 0) - 1, Pump.Bill(truck.fuel - 50, price) + (isWhole ? repair : 0) + 1);
            states.Add((Money, isWhole));
        }
        Assert.Equal(3, states.Count);
    }

    [Fact]
    public void Warnings_come_once_a_band_and_a_dry_truck_is_never_left_alone()
    {
        Drive();
        Fuel.SetFuelAmount(40, true);
        Game.Run(8);
        Assert.False(Shows(Fuel.Alerts.Low)); // he hasn't started the engine yet
        Press(Scan.E);
        Game.Run(8);
        Assert.True(Shows(Fuel.Alerts.Low));
        Fuel.CloseFreeFuelPopup();
        Game.Run(9);
        int warnings = 0;
        for (float litres = 100; litres > 0; litres -= 5)
        {
            Fuel.SetFuelAmount(litres, true);
            if (Shows(Fuel.Alerts.Low)) { warnings++; Fuel.CloseFreeFuelPopup(); Game.Run(9); }
        }
        Assert.Equal(2, warnings);
        Fuel.SetFuelAmount(0, true);
        Assert.True(Shows(Fuel.Alerts.Empty));
        Fuel.CloseFillFuelPopup();
        Game.Run(2);
        Assert.False(Shows(Fuel.Alerts.Empty));
        Press(Scan.E);
        Assert.True(Shows(Fuel.Alerts.Empty));
        int money = Money;
        Press(Scan.F);
        Assert.Equal(Truck.Tank!.Capacity, Fuel.GetFuel(), 1);
        Assert.Equal(money - Pump.FullTank(Truck.Tank.Capacity, Price), Money);
        Fuel.SetFuelAmount(0, true);
        Game.Run(.1);
        WatchAd(Scan.R);
        Assert.Equal(Truck.Tank!.Capacity, Fuel.GetFuel(), 1);
        Assert.True(RewardedOffer.IsReady);
    }
}
