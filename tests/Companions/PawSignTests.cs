/*
 * Takes the driver from his truck to a pet on foot and checks what the screen tells him on the
 * way. The pet's place comes from its paw marker on the map, and each later position is an offset
 * from it. The steps share one game and must keep their order: the walker exists only after he has
 * left the truck.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class PawSignTests : GameTest
{
    /// On his map the paw lies at the edge, however far off it is.
    [Fact]
    public void Who_walks_to_a_pet_reads_how_far_it_is_and_then_that_it_had_enough_for_this_time()
    {
        const float away = 220; // metres
        Showcases.All["pet-map"](Game);
        FirstMinutes.Skip();
        GameUiManager.Instance!.TogglePausePanel(false);
        var pet = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw").Thing.WorldPosition;
        // Two points of the lane: the first is where the truck is put, the step to the second is
        // its heading.
        Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet + Vector3.UnitX * away, Vector3.UnitX, 0, 2)];
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        Game.Run(1);
        VehicleManager.Instance!.ActiveVehicle!.SpawnFppPlayer();
        Game.Run(1);
        var walker = Game.Find<Walker>()!.Thing;
        // Measured flat, without height, and with 2 m to spare.
        Assert.Equal(Vector2.Distance(walker.WorldPosition.Plan(), pet.Plan()), Game.Find<CompanionPetHud>()!.sign.Metres!.Value, 2f);

        walker.WorldPosition = pet + 2 * Vector3.UnitX;
        Game.Run(1);
        Assert.Equal(CompanionText.Pet, Says.Answer!.Words);
        Says.Answer.Clicked!();
        Game.Run(5);
        Assert.Equal((CompanionText.Again, (Button?)null), (Says.Message.Words, Says.Answer));
        walker.WorldPosition = pet + 9 * Vector3.UnitX;
        Game.Run(1);
        Assert.Null(GameUiManager.Instance!.DriverScreen.Here.Top);
    }

    static Offer Says => Assert.IsType<Offer>(GameUiManager.Instance!.DriverScreen.Here.Top);
}
