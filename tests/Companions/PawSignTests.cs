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
    public void Who_walks_to_a_pet_reads_how_far_it_is()
    {
        const float away = 220; // metres
        Showcases.All["pet-map"](Game);
        FirstMinutes.Skip();
        GameUiManager.Instance!.TogglePausePanel(false);
        var pet = NavigatorMap.Instance!.Markers.First(static marker => marker.Icon == "paw").Thing.WorldPosition;
        Vector3[] lane = [.. RoadNavigator.Instance!.LaneBeside(pet + Vector3.UnitX * away, Vector3.UnitX, 0, 2)];
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[0], Turns.Looking(lane[1] - lane[0]));
        Game.Run(1);
        VehicleManager.Instance!.ActiveVehicle!.SpawnFppPlayer();
        Game.Run(1);
        Assert.Equal(Vector2.Distance(Game.Find<Walker>()!.Thing.WorldPosition.Plan(), pet.Plan()), Game.Find<CompanionPetHud>()!.sign.Metres!.Value, 2f);
    }
}
