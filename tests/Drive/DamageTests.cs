/*
 * Checks how damage to the truck is told and paid for: the warning with its free repair, the sign
 * that names a price, the repair panel and the tow truck. Damage mostly comes through
 * VehicleDamageManager.AddDamage, once through a real collision; after some game time the tests
 * read the alerts and the sign on the driver's screen. Tests that expect a price first add a
 * WorldPriceManager with fixed prices, so that the figures can be worked out by hand.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What hurts a truck, and who is told.
public sealed class DamageTests : DriveTest
{
    VehicleDamageManager Damage => VehicleDamageManager.Instance!;
    /// <summary>
    /// Finds the alert by its key at each call, so it tells the state of that moment. First throws
    /// if no alert has that key.
    /// </summary>
    bool IsWarned => GameUiManager.Instance!.Alerts.First(alert => alert.Key == VehicleDamageManager.freeRepairAlertKey).Panel!.IsOpen;

    /// <summary>
    /// The more a truck has suffered, the smaller a blow counts as hard: a rise of .07 is none at
    /// .3 but is one at .55, and at .82 even .03 is enough.
    /// </summary>
    [Theory]
    [InlineData(.3f, .07f, false), InlineData(.3f, .15f, true), InlineData(.55f, .07f, true), InlineData(.55f, .03f, false), InlineData(.82f, .03f, true)]
    public void A_hard_hit(float before, float rise, bool isHard) => Assert.Equal(isHard, rise >= VehicleDamageManager.GetDamageHitThreshold(before));

    [Fact]
    public void It_warns_now_and_then_and_repairs_for_nothing()
    {
        Drive();
        Game.Run(4);
        // Catches the shakes in a list, with the gamepad set as the device in use, so that the
        // first blow can be seen to give exactly one.
        var shakes = new List<float>();
        (Game.Input.Shakes, Game.Input.Device.Now) = ((strength, _) => shakes.Add(strength), Device.Gamepad);
        Damage.AddDamage(.2f);
        Assert.True(IsWarned);
        Assert.Single(shakes);
        Assert.True(Damage.damageHitVisual.Alpha > .9f);
        // He closes the warning himself, and a heavier blow two seconds later must not open it
        // again so soon.
        GameUiManager.Instance!.CloseAlert(VehicleDamageManager.freeRepairAlertKey);
        Game.Run(2);
        Damage.AddDamage(.4f);
        Assert.False(IsWarned);
        Game.Run(2);
        Damage.AddDamage(.6f);
        Game.Run(.1);
        // The free repair must do both: bring the damage to zero and take the warning away.
        WatchAd(Scan.F);
        Assert.Equal((0f, false), (Truck.Damage.Amount, IsWarned));
    }

    [Fact]
    public void Who_scratches_his_truck_reads_what_that_costs_and_not_again_without_another_scratch()
    {
        const int cost = 95, fee = 250;
        Drive();
        Game.Run(4);
        // Full damage costs 100 * 95 = 9500, so a scratch of .01 costs 95. The title then has to
        // name 250 + 95 = 345 and the message the fee of 250 alone.
        Game.Add(new WorldPriceManager { priceConfig = new(0, 0, 0, fee, 100 * cost, 0, 0, 0, []) });
        Damage.AddDamage(.01f);
        Game.Run(1);
        var sign = GameUiManager.Instance!.DriverScreen.Sign;
        var read = (AlertScreen)sign.Top!;
        Assert.Equal((Words.Of("hit.costs").With(MoneyFormatter.Format(fee + cost)).InOwnLanguage(), Words.Of("repair.fee").With(MoneyFormatter.Format(fee)).InOwnLanguage()), (read.Title.Words, read.Message.Words));
        Game.Run(4);
        Damage.AddDamage(.013f); // a kerb that he hardly felt
        Game.Run(1);
        Assert.False(sign.Top is AlertScreen);
    }

    [Fact]
    public void A_price_goes_with_the_next_blow()
    {
        Drive();
        Game.Run(4);
        Game.Add(new WorldPriceManager { priceConfig = new(0, 0, 0, 250, 9500, 0, 0, 0, []) });
        Damage.AddDamage(.01f);
        Game.Run(1);
        var read = (AlertScreen)GameUiManager.Instance!.DriverScreen.Sign.Top!;
        // The first sign is kept in a variable, as after this blow another one may lie on top. It
        // has to close within a tenth of a second, for its price is out of date.
        Damage.AddDamage(.05f);
        Game.Run(.1);
        Assert.False(read.IsOpen);
    }

    [Fact]
    public void Who_runs_into_a_car_reads_that_it_was_one()
    {
        Drive();
        Game.Run(4);
        Game.Add(new WorldPriceManager { priceConfig = new(0, 0, 0, 250, 9500, 0, 0, 0, []) });
        // The car is 4 long and its centre 5 before the bumper, which leaves a gap of 3. At a
        // speed of 8 the truck is there in less than half a second, and the two seconds leave time
        // for the sign.
        Game.Add(new Thing("Car", new Box(2, 1.6f, 4), new Body { Mass = 1500 })
            { Position = Truck.Thing.ToWorld(new(0, 1, Truck.Bounds.Max.Z + 5)), Rotation = Truck.Thing.WorldRotation, Tag = Tags.Traffic, Layer = Layers.Traffic });
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(8);
        Game.Run(2);
        var read = Assert.IsType<AlertScreen>(GameUiManager.Instance!.DriverScreen.Sign.Top);
        Assert.Equal(Words.Of("hit.vehicle").InOwnLanguage(), read.Message.Words);
    }

    [Fact]
    public void What_was_saved_is_no_accident()
    {
        Drive();
        Game.Run(4);
        Damage.AddDamage(.7f);
        NextDay();
        Game.Run(1);
        // The damage comes back with the save, but mustn't be taken for a new blow that calls for
        // a warning.
        Assert.Equal((.7f, false), (MathF.Round(Truck.Damage.Amount * 10) / 10, IsWarned));
    }

    /// He may stay with his wreck, but it goes nowhere.
    [Fact]
    public void A_wreck_soon_dies_again_and_asks_for_a_tow_truck()
    {
        Drive();
        Press(Scan.E, 2);
        Press(Scan.Space);
        Damage.AddDamage(1);
        Game.Run(4);
        // He turns the tow truck down by closing its panel; the rest shows what he gains by it.
        GameUiManager.Instance!.CloseModalUI(VehicleRecoveryManager.RecoveryPanelUIKey, "RecoveryPanel");
        var from = Truck.Thing.WorldPosition;
        // Ten times three seconds of throttle, with the engine started again whenever it has died.
        // All that must not bring him farther than 120 metres.
        for (int i = 0; i < 10; i++)
        {
            if (!Truck.Powertrain!.Engine.IsRunning) Press(Scan.E);
            Press(Scan.W, 3);
        }
        Assert.InRange(Vector3.Distance(from, Truck.Thing.WorldPosition), 0, 120);
        Press(Scan.Space);
        Game.Run(20);
        Assert.True(VehicleRecoveryManager.Instance!.Alert.IsOpen);
    }

    /// In every menu that key says yes; here it opened the door, and the panel stayed.
    [Fact]
    public void With_a_repairs_price_before_him_enter_pays_it()
    {
        Drive();
        PlayerEconomyManager.Instance!.AddMoney(50_000, notify: false, playSound: false);
        Truck.Damage.Amount = .5f;
        Game.Run(3);
        Damage.OpenRepairPanel();
        Game.Run(1);
        Press(Scan.Enter);
        // Enter also opens the door, so it counts as much that he still sits in the truck as that
        // the damage is gone.
        Assert.Equal((0, false), (Truck.Damage.Amount, Handle.IsOnFoot));
        Game.Run(1);
        GameUiManager.Instance!.ShowPopup(ServiceGarage.PopupKey);
        var offer = GameUiManager.Instance.DriverScreen.Here.Top!;
        Game.Run(.5);
        Assert.Equal(1, offer.Alpha);
        // The garage's offer is another case: it doesn't take the key, so Enter lets him out and
        // the offer vanishes.
        Press(Scan.Enter);
        Game.Run(.5);
        Assert.Equal((true, 0f), (Handle.IsOnFoot, offer.Alpha));
    }
}
