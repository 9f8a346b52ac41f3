using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What a wreck costs, and who mends it.
public sealed class WreckTests : RecoveryTest
{
    /// He drives on meanwhile, as far as the wreck rolls; and then a mechanic mends it beside the road.
    [Fact]
    public void A_wreck_is_towed_and_repaired()
    {
        DriveWithTrailer();
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        Truck.LaunchRig(12);
        Truck.Damage.Amount = 1;
        Assert.False(Truck.Powertrain.Engine.IsRunning);
        Game.Run(2.9);
        Assert.False(Ui.IsUIOpen(VehicleRecoveryManager.RecoveryPanelUIKey));
        Game.Run(.2);
        Assert.True(Recovery.IsVehicleMoving());
        Game.Run(.5); // no key is meant for it before
        Press(Scan.Escape);
        Game.Run(.3);
        Assert.Same(Ui.PausePanel, Ui.Front.Top); // a wreck can't go on, but the player can go home
        Press(Scan.Escape);
        Game.Run(.3);
        Assert.True(Ui.IsUIOpen(VehicleRecoveryManager.RecoveryPanelUIKey));
        int money = Money - Recovery.currentRecoveryCost;
        Press(Scan.Enter, 2.5);
        AssertStands();
        var place = Workshop.ToLocal(Truck.Body.Position);
        Assert.Equal((money, 1), (Money, Truck.Damage.Amount));

        Assert.True(Ui.GetPopup(ServiceGarage.PopupKey)!.IsOpen);
        Press(Scan.F);
        Game.Run(.3);
        Press(Scan.F);
        Assert.True(money < 6250 && Ui.DynamicPopup.IsOpen); // he would be in debt
        Press(Scan.Enter, .3);
        Assert.Equal((money, 1), (Money, Truck.Damage.Amount));
        Press(Scan.F, .3);
        Press(Scan.Right);
        Press(Scan.Enter);
        Assert.Equal((money - 6250, 0), (Money, Truck.Damage.Amount));
        Game.Run(1);
        Assert.False(Ui.IsUIOpen(VehicleDamageManager.RepairPanelUIKey));
        NextDay();
        Assert.Equal((money - 6250, 0), (Money, Truck.Damage.Amount));
        AssertStands();
        Assert.Equal(0, Vector3.Distance(place, Workshop.ToLocal(Truck.Body.Position)), .5f);
    }

    /// The truck stands with its engine running and could drive on at any moment.
    [Fact]
    public void The_repair_panel_has_its_own_keys_and_lets_the_truck_go()
    {
        Drive();
        PlayerEconomyManager.Instance!.AddMoney(10_000, notify: false, playSound: false);
        Recovery.ResetPositionToPose(Workshop.WorldPosition, Workshop.WorldRotation);
        Game.Run(1);
        var offer = (Offer)Ui.GetPopup(ServiceGarage.PopupKey)!;
        Assert.Equal((true, false), (offer.IsOpen, offer.Answer!.Reachable)); // there is nothing to repair
        Truck.Damage.Amount = .5f;
        Game.Run(.1);
        bool IsOpen() => Ui.IsUIOpen(VehicleDamageManager.RepairPanelUIKey);
        Press(Scan.F, .5);
        Assert.True(IsOpen());
        Press(Scan.Escape, .5);
        Assert.Equal((false, false), (IsOpen(), GameplayModalPauseManager.Instance.IsPaused));
        Press(Scan.F, .5);
        Press(Scan.F, .5);
        Assert.Equal((0, false, false), (Truck.Damage.Amount, Handle.IsOnFoot, Truck.Lights.Hazards));

        Truck.Damage.Amount = .5f;
        Game.Run(.1);
        Press(Scan.F, .5);
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        Game.Input.Press(Scan.Up);
        Game.Run(.2);
        Assert.Equal(1, Game.Input[Controls.Accelerate].Value);
        Game.Input.Release(Scan.Up);
        Truck.Launch(12);
        RunUntil(() => !IsOpen());
        Assert.InRange(Vector3.Distance(Workshop.WorldPosition, Truck.Body.Position), 1, 40); // its nose is out
        Press(Scan.Escape, .5);
        Assert.True(GameplayModalPauseManager.Instance.IsPaused);
    }

    /// One question at a time.
    [Fact]
    public void A_tow_is_offered_when_the_player_has_answered_what_was_asked_before()
    {
        Drive();
        bool IsOpen() => Ui.IsUIOpen(VehicleRecoveryManager.RecoveryPanelUIKey);
        Ui.ShowParkingDialog(() => { }, () => { });
        Truck.Damage.Amount = 1;
        Game.Run(4);
        Assert.False(IsOpen());
        Press(Scan.F, .5);
        Assert.True(IsOpen());
    }
}
