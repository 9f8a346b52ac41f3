using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Pets as players meet them: beside the road, on their screen, beside the truck.
public sealed class CompanionMeetingTests : GameTest
{
    const string dog = "dog_shepherd", cat = "cat_house";

    void Show(string name) => Showcases.All[name](Game);

    [Fact]
    public void A_pet_beside_the_road_trusts_who_pets_it()
    {
        Show("pet-petted");
        Assert.Equal(CompanionManager.BondPerPet, CompanionManager.GetBond(dog));
        Assert.Empty(Game.Log.Errors);
    }

    [Fact]
    public void A_paw_on_the_map_shows_the_one_place_where_somebody_waits()
    {
        Show("pet-map");
        MapMarker[] Paws() => [.. NavigatorMap.Instance!.Markers.Where(marker => marker.Icon == "paw")];
        Assert.Single(Paws());
        Assert.True(MapGps.Instance!.Lead(Paws()[0]));
        GameUiManager.Instance!.TogglePausePanel(false);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Paws()[0].Thing.WorldPosition + new Vector3(0, 3, 60), Quaternion.Identity);
        Game.Run(3);
        Assert.Same(WorldPet.Active.Single().Thing, Assert.Single(Paws()).Thing.Parent);
        Assert.True(MapGps.Instance.IsSet);
        WorldPet.Active.Single().Pet();
        Assert.False(MapGps.Instance.IsSet);
        Assert.Empty(Game.Log.Errors);
    }

    /// Also who only stands near it, in a queue or before a light.
    [Fact]
    public void Who_drives_past_a_pet_is_led_back_until_he_has_met_it()
    {
        const float before = 40; // metres
        Show("pet-map");
        var paw = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw");
        Assert.True(MapGps.Instance!.Lead(paw));
        GameUiManager.Instance!.TogglePausePanel(false);
        var (map, pet, truck) = (RoadNavigator.Instance!, paw.Thing.WorldPosition, VehicleManager.Instance!.ActiveVehicle!.vc!);
        Vector3[] its = [.. map.LaneBeside(pet, Vector3.UnitZ, 0, 2)], lane = [.. map.LaneBeside(pet - Vector3.Normalize(its[1] - its[0]) * before, its[1] - its[0], 0, 2)];
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        Game.Run(1);
        truck.Brakes.Handbrake = 0;
        truck.Launch(15);
        Game.Run(5);
        Assert.InRange(truck.Thing.ToLocal(pet).Z, -100, -10);
        Assert.True(MapGps.Instance.IsSet && map.HasRoute);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(its[0], Turns.Looking(its[1] - its[0]));
        Game.Run(3);
        Assert.True(MapGps.Instance.IsSet);
        WorldPet.Active.Single().Pet();
        Assert.False(MapGps.Instance.IsSet);
    }

    /// Also who has petted others before.
    [Fact]
    public void Whose_GPS_leads_to_a_pet_is_told_where_it_sits()
    {
        const float before = 30; // metres
        Show("pet-map");
        CompanionManager.HasPetted = true;
        var paw = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw");
        Assert.True(MapGps.Instance!.Lead(paw));
        GameUiManager.Instance!.TogglePausePanel(false);
        var (map, pet, recovery) = (RoadNavigator.Instance!, paw.Thing.WorldPosition, Game.Find<VehicleRecoveryManager>()!);
        Vector3[] its = [.. map.LaneBeside(pet, Vector3.UnitZ, 0, 2)];
        foreach (var (ahead, says, saysTurned) in new[] { (its[1] - its[0], CompanionText.Right, CompanionText.Left), (its[0] - its[1], CompanionText.Left, CompanionText.Right) })
        {
            Vector3[] lane = [.. map.LaneBeside(pet - ahead * before, ahead, 0, 2)];
            recovery.ResetPositionToPose(lane[0], Turns.Looking(ahead));
            Game.Run(3);
            Assert.Contains(says.With(CompanionManager.GetName(dog)).Text, Said());
            recovery.ResetPositionToPose(lane[0], Turns.Looking(-ahead));
            Game.Run(1);
            Assert.Contains(saysTurned.With(CompanionManager.GetName(dog)).Text, Said());
            Game.Run(25);
        }
    }

    static IEnumerable<string> Said() => GameUiManager.Instance!.Alerts.Select(static one => one.Panel).OfType<AlertScreen>().Where(static one => one.IsOpen).Select(static one => one.Title.Words.Text);

    /// Long before he is there: his rig needs time to stop.
    [Fact]
    public void Whoever_comes_near_a_pet_hears_of_it_in_time()
    {
        const float before = 220; // metres
        Show("pet-map");
        CompanionManager.HasPetted = true;
        GameUiManager.Instance!.TogglePausePanel(false);
        var pet = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw").Thing.WorldPosition;
        var ahead = Vector3.Normalize(RoadNavigator.Instance!.LaneBeside(pet, Vector3.UnitZ, 0, 2).ToArray() is [var one, var other, ..] ? other - one : Vector3.UnitZ);
        var truck = VehicleManager.Instance!.ActiveVehicle!;
        float heard = 0;
        FirstMinutes.Skip();
        void Put(float away)
        {
            Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet - ahead * away, ahead, 0, 2)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        }
        for (float away = before; heard == 0 && away > 60; away -= 20)
        {
            Put(away);
            Game.Run(1);
            truck.vc!.Launch(12);
            Game.Run(.3);
            if (Said().Any(static says => says == CompanionText.Right.Text || says == CompanionText.Left.Text)) heard = Vector3.Distance(truck.vehicle!.WorldPosition, pet);
        }
        Assert.InRange(heard, 120, before + 40);
        var paw = Game.Find<CompanionPetHud>()!.sign; // shows where to stop, until he has passed it
        Assert.True(paw.IsShown);
        Put(-30);
        Game.Run(.3);
        Assert.False(paw.IsShown);
    }

    /// Whoever reads the key on the way gets out there, and has far to walk.
    [Theory, InlineData(true), InlineData(false)]
    public void Nobody_is_asked_out_before_he_stands_beside_the_pet(bool hasPetted)
    {
        Show("pet-map");
        CompanionManager.HasPetted = hasPetted;
        FirstMinutes.Skip();
        GameUiManager.Instance!.TogglePausePanel(false);
        var paw = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw");
        MapGps.Instance!.Lead(paw);
        var (pet, truck) = (paw.Thing.WorldPosition, VehicleManager.Instance!.ActiveVehicle!);
        Vector3[] its = [.. RoadNavigator.Instance!.LaneBeside(pet, Vector3.UnitZ, 0, 2)];
        var ahead = Vector3.Normalize(its[1] - its[0]);
        var asks = CompanionText.GetOut.With(CompanionManager.GetName(dog)).Text;
        Game.Add(new Thing("Wall", new Box(80, 30, 1)) { Position = pet - ahead * 30, Rotation = Turns.Looking(ahead with { Y = 0 }) }); // whose GPS leads there hears of it all the same
        Put(90);
        truck.vc!.Launch(12);
        for (int i = 0; i < 10; i++)
        {
            Game.Run(.2);
            Assert.DoesNotContain(asks, Said());
        }
        Assert.True(GameUiManager.Instance.Alerts.First(static alert => alert.Key == "PetReached").Panel!.IsOpen);
        Put(12);
        Assert.InRange(RunUntil(() => Said().Contains(asks)), 0, 12);

        void Put(float before)
        {
            Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet - ahead * before, ahead, 0, 2)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
            Game.Run(.5);
        }
    }

    /// While the sign was taken he has driven off.
    [Theory, InlineData(false), InlineData(true)]
    public void Who_sets_off_near_a_pet_hears_of_it_at_once_or_not_at_all(bool isBusy)
    {
        const float before = 120, waits = 3; // metres, seconds
        Show("pet-map");
        CompanionManager.HasPetted = true;
        FirstMinutes.Skip();
        GameUiManager.Instance!.TogglePausePanel(false);
        var pet = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw").Thing.WorldPosition;
        Vector3[] its = [.. RoadNavigator.Instance!.LaneBeside(pet, Vector3.UnitZ, 0, 2)], lane = [.. RoadNavigator.Instance.LaneBeside(pet - Vector3.Normalize(its[1] - its[0]) * before, its[1] - its[0], 0, 2)];
        if (isBusy) GameUiManager.Instance.ShowAlert("HintEngine", waits + 1, priority: AlertPriority.Critical);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        Game.Run(waits);
        Assert.Equal(!isBusy, IsTold());
        VehicleManager.Instance!.ActiveVehicle!.vc!.Launch(12);
        Game.Run(2);
        Assert.False(isBusy && IsTold());

        static bool IsTold() => Said().Any(static says => says == CompanionText.Right.Text || says == CompanionText.Left.Text || says == CompanionText.Near.Text);
    }

    [Fact]
    public void Who_wins_a_pet_gives_it_a_name_and_takes_it_along()
    {
        Show("pet-unlocked");
        Assert.True(CompanionManager.IsUnlocked(cat) && CompanionMenuUI.IsShown);
        Assert.True(CompanionManager.Rename(cat, "Momo") && CompanionManager.Equip(cat));
        Assert.Equal(("Momo", cat), (CompanionManager.GetName(cat), CompanionManager.GetEquippedId(CompanionDefinition.Kind.Cat)));
        Assert.Empty(Game.Log.Errors);
    }

    Screen? Front => GarageUIHandler.Instance!.Screen!.Canvas!.Top;

    [Fact]
    public void A_pop_up_closed_in_a_hurry_hides_no_celebration()
    {
        Show("pets-unlock");
        CompanionManager.AddBond(cat, 60, BondSource.Money);
        Game.Run(.2);
        Front!.Press(Key.Back);
        Game.Run(.2);
        Assert.IsType<PetNamePopup>(Front);
        Front!.Press(Key.Back);
        Game.Run(2);
        Assert.IsType<CompanionMenuUI>(Front); // once only
        ((CompanionMenuUI)Front!).Cards.First(card => card.Pet.id == cat).Left.Clicked!();
        Game.Run(.1);
        Assert.True(Front!.First!.Reachable); // he can still give it a name
        Assert.Empty(Game.Log.Errors);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void Who_takes_the_pets_pack_meets_a_pet_at_once(bool isOnTheirScreen, bool isInAHurry)
    {
        Show("pets");
        PlayerEconomyManager.Instance!.AddMoney(PetsOffer.Pack.Price, notify: false, playSound: false);
        if (!isOnTheirScreen) Front!.Press(Key.Back);
        Game.Run(.5);
        Assert.True(PetsOfferPanel.Show(isOnTheirScreen ? OfferTrigger.PetsScreen : OfferTrigger.MenuBanner));
        var offer = (PetsOfferPanel)Front!;
        offer.claimButton.Clicked!();
        Game.Run(.3);
        Assert.Same(offer, Front);
        if (isInAHurry) offer.Press(Key.Back);
        Game.Run(isInAHurry ? .3 : 1.5);
        Assert.IsType<PetNamePopup>(Front);
        Assert.True(CompanionManager.IsAnyNameless);
        for (int i = 0; i < 2; i++)
        {
            Front!.Press(Key.Back);
            Game.Run(.5);
        }
        Assert.Equal((true, false), (Front is GarageScreen, CompanionManager.IsAnyNameless)); // he has seen them
        Assert.Empty(Game.Log.Errors);
    }

    [Fact]
    public void Beside_the_truck_waits_the_dog_or_else_the_cat()
    {
        Show("pet-garage-heron");
        Assert.Equal("dog_husky", CompanionMenuPet.Outside?.id);
        Assert.NotNull(Game.Find<CompanionDog>());
        CompanionManager.Unequip("dog_husky");
        Game.Run(1);
        Assert.Null(Game.Find<CompanionDog>());
        Assert.Empty(Game.Log.Errors);
    }
}
