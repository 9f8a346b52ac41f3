/*
 * Plays meetings with a pet beside the road in the whole game, from the map and the GPS to the
 * signs that a driver reads. Most tests show the "pet-map" scene, close the pause panel, take the
 * pet's place from the marker with the paw and ask RoadNavigator for the lane beside it. They then
 * put the truck at a chosen distance along that lane, launch it or let it stand, and run the game
 * for a while. What the driver is told is read through Said, which lists the alerts open at that
 * moment. Petting is called directly on the pet in WorldPet.Active.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// Pets as players meet them beside the road.
public sealed class CompanionMeetingTests : GameTest
{
    const string dog = "dog_shepherd";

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
        // Looked up anew at each call, because the marker may be replaced when the truck comes
        // near and the pet itself appears.
        MapMarker[] Paws() => [.. NavigatorMap.Instance!.Markers.Where(marker => marker.Icon == "paw")];
        Assert.Single(Paws());
        Assert.True(MapGps.Instance!.Lead(Paws()[0]));
        GameUiManager.Instance!.TogglePausePanel(false);
        // 60 m from the paw is near enough for the pet to be there after three seconds.
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(Paws()[0].Thing.WorldPosition + new Vector3(0, 3, 60), Quaternion.Identity);
        Game.Run(3);
        // The paw now hangs on the pet itself, and it is still a single one. The GPS must have
        // outlasted the change.
        Assert.Same(WorldPet.Active.Single().Thing, Assert.Single(Paws()).Thing.Parent);
        Assert.True(MapGps.Instance.IsSet);
        WorldPet.Active.Single().Pet();
        // Petting reaches the goal, so the GPS lets go of it.
        Assert.False(MapGps.Instance.IsSet);

        // nor does it wait there on his next drive: he would win it by going to the garage and back
        Game.Find<CompanionWorldSpawner>()!.Thing.Destroy();
        CompanionPlay.Now.Begin();
        // With no chance of a new pet, a paw after this could only be the old one left over.
        CompanionManager.SpawnChanceOverride = 0;
        CompanionWorldSpawner.Ensure();
        Game.Run(1);
        Assert.Empty(Paws());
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
        // The first question merely guesses a direction with UnitZ; the two points it returns give
        // the lane's own. The second asks for the lane again, 40 m back along that direction, so
        // that the truck starts before the pet and faces it.
        Vector3[] its = [.. map.LaneBeside(pet, Vector3.UnitZ, 0, 2)], lane = [.. map.LaneBeside(pet - Vector3.Normalize(its[1] - its[0]) * before, its[1] - its[0], 0, 2)];
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        Game.Run(1);
        truck.Brakes.Handbrake = 0;
        truck.Launch(15);
        // At about 15 m/s for 5 seconds he covers up to 75 m, and so ends well past the pet.
        Game.Run(5);
        // Z is negative for what lies behind the truck: the pet is 10 to 100 m back.
        Assert.InRange(truck.Thing.ToLocal(pet).Z, -100, -10);
        Assert.True(MapGps.Instance.IsSet && map.HasRoute);
        // Now he stands right beside it for three seconds. That alone must not end the guidance;
        // petting does.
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
        // The pet sits to the right in the lane's direction and to the left for who comes the
        // other way. The third value is what must be said once the truck has been turned round on
        // the spot.
        foreach (var (ahead, says, saysTurned) in new[] { (its[1] - its[0], CompanionText.Right, CompanionText.Left), (its[0] - its[1], CompanionText.Left, CompanionText.Right) })
        {
            Vector3[] lane = [.. map.LaneBeside(pet - ahead * before, ahead, 0, 2)];
            recovery.ResetPositionToPose(lane[0], Turns.Looking(ahead));
            Game.Run(3);
            Assert.Contains(says.With(CompanionManager.GetName(dog)).Text, Said());
            recovery.ResetPositionToPose(lane[0], Turns.Looking(-ahead));
            Game.Run(1);
            Assert.Contains(saysTurned.With(CompanionManager.GetName(dog)).Text, Said());
            // The next round begins by expecting "left", which is what this one ended with. The
            // long wait keeps the old sign from passing for a new one.
            Game.Run(25);
        }
    }

    /// <summary>
    /// Alerts that are closed, or whose panel is no AlertScreen, are left out.
    /// </summary>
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
        // Falls back to UnitZ if the lane has fewer than two points.
        var ahead = Vector3.Normalize(RoadNavigator.Instance!.LaneBeside(pet, Vector3.UnitZ, 0, 2).ToArray() is [var one, var other, ..] ? other - one : Vector3.UnitZ);
        var truck = VehicleManager.Instance!.ActiveVehicle!;
        // Zero stands for not told yet, and keeps the loop below going.
        float heard = 0;
        FirstMinutes.Skip();
        // Puts the truck so many metres before the pet, facing along the lane. A negative distance
        // puts it beyond.
        void Put(float away)
        {
            Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet - ahead * away, ahead, 0, 2)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        }
        // Tries 220 m, 200 m and so on down to 80 m, and stops at the first place where a sign
        // comes up.
        for (float away = before; heard == 0 && away > 60; away -= 20)
        {
            Put(away);
            Game.Run(1);
            truck.vc!.Launch(12);
            Game.Run(.3);
            // Keeps the true distance of the truck, since it has rolled on a little and the pet
            // sits beside the lane.
            if (Said().Any(static says => says == CompanionText.Right.Text || says == CompanionText.Left.Text)) heard = Vector3.Distance(truck.vehicle!.WorldPosition, pet);
        }
        // Told at 120 m at the latest. The 40 m on top leave room for where the lane's points
        // happen to lie.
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
        // Stands across the lane between truck and pet, 30 m before the pet.
        Game.Add(new Thing("Wall", new Box(80, 30, 1)) { Position = pet - ahead * 30, Rotation = Turns.Looking(ahead with { Y = 0 }) }); // whose GPS leads there hears of it all the same
        Put(90);
        truck.vc!.Launch(12);
        // Two seconds at 12 m/s take him from 90 m to about 66 m, still on the far side of the
        // wall. He must not be asked to get out there.
        for (int i = 0; i < 10; i++)
        {
            Game.Run(.2);
            Assert.DoesNotContain(asks, Said());
        }
        // He does hear that the pet is near, although he is not asked out yet.
        Assert.True(GameUiManager.Instance.Alerts.First(static alert => alert.Key == "PetReached").Panel!.IsOpen);
        // Past the wall and 12 m from the pet, he is asked.
        Put(12);
        Assert.InRange(RunUntil(() => Said().Contains(asks)), 0, 12);

        void Put(float before)
        {
            Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet - ahead * before, ahead, 0, 2)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
            Game.Run(.5);
        }
    }

    /// In a queue, or to come nearer.
    [Fact]
    public void Who_rolls_on_and_halts_anew_beside_a_pet_is_asked_out_again()
    {
        Show("pet-map");
        FirstMinutes.Skip();
        GameUiManager.Instance!.TogglePausePanel(false);
        var (pet, truck) = (NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw").Thing.WorldPosition, VehicleManager.Instance!.ActiveVehicle!.vc!);
        Vector3[] its = [.. RoadNavigator.Instance!.LaneBeside(pet, Vector3.UnitZ, 0, 2)];
        var asks = CompanionText.GetOut.With(CompanionManager.GetName(dog)).Text;
        // Halts 16 m and then 8 m before the pet. The second round proves that the question comes
        // again after it was withdrawn.
        foreach (float before in (ReadOnlySpan<float>)[16, 8])
        {
            Vector3[] lane = [.. RoadNavigator.Instance.LaneBeside(pet - Vector3.Normalize(its[1] - its[0]) * before, its[1] - its[0], 0, 2)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
            Assert.InRange(RunUntil(() => Said().Contains(asks)), 0, 1);
            truck.Launch(4);
            // A fifth of a second of rolling must be enough to take the question away.
            Game.Run(.2);
            Assert.DoesNotContain(asks, Said());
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
        // Holds the place for four seconds, one longer than the first wait, so that it is still
        // taken at the first check and free again before the second.
        if (isBusy) GameUiManager.Instance.ShowAlert("HintEngine", waits + 1, priority: AlertPriority.Critical);
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        Game.Run(waits);
        // With the place free he is told while he still stands.
        Assert.Equal(!isBusy, IsTold());
        VehicleManager.Instance!.ActiveVehicle!.vc!.Launch(12);
        Game.Run(2);
        // When the other alert has gone he is already driving, and the sign must not come late. If
        // the place was free, this check asks nothing, as the sign may still be up.
        Assert.False(isBusy && IsTold());

        static bool IsTold() => Said().Any(static says => says == CompanionText.Right.Text || says == CompanionText.Left.Text || says == CompanionText.Near.Text);
    }

    /// He has braked too late. Who drove on and halts there for something else has let it be.
    [Theory, InlineData(0, true), InlineData(14, false)]
    public void Who_halts_behind_a_pet_reads_that_he_can_still_get_to_it(float drivesOn, bool isTold)
    {
        const float past = 30, strolls = 3; // metres, m/s
        Show("pet-map");
        FirstMinutes.Skip();
        GameUiManager.Instance!.TogglePausePanel(false);
        var pet = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw").Thing.WorldPosition;
        Vector3[] its = [.. RoadNavigator.Instance!.LaneBeside(pet, Vector3.UnitZ, 0, 2)];
        var ahead = Vector3.Normalize(its[1] - its[0]);
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        // He first comes towards the pet from 60 m before it, so that being put behind it
        // afterwards counts as having passed it.
        Put(-60);
        truck.Launch(12);
        Game.Run(1);
        Put(past);
        // With 0 the loop is skipped and he halts 30 m past the pet. With 14 it runs 28 times, and
        // 14 seconds at 3 m/s make 42 m more.
        for (float seconds = 0; seconds < drivesOn; seconds += .5f)
        {
            // Launched anew every half second, so that he keeps rolling.
            truck.Launch(strolls);
            Game.Run(.5);
        }
        // Sets him down at 30 m or at 72 m, so that both cases end standing at a known distance.
        Put(past + drivesOn * strolls);
        Game.Run(1);
        Assert.Equal(isTold, Said().Contains(CompanionText.Passed.With(CompanionManager.GetName(dog)).Text));

        // Counts the other way from the helpers above: positive is beyond the pet, negative before
        // it.
        void Put(float behind)
        {
            Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet + ahead * behind, ahead, 0, 2)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        }
    }
}
