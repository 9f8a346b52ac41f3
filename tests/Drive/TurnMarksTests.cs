/*
 * Checks, for a left and a right turn, that a route out of a yard shows the arrows of its own
 * side, and that they look smaller from inside the cab. The truck is put at the first point of the
 * way around the turn, and a target at its last point makes the navigator ask for that turn.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody turns off out of a yard. Its lane bends just before the road.
public sealed class TurnMarksTests : WorldTest
{
    [Theory, InlineData(TurnWay.Left), InlineData(TurnWay.Right)]
    public void The_arrows_over_the_gate_point_where_his_route_turns(TurnWay side)
    {
        const int before = 22, after = 120; // metres
        Drive();
        Game.Find<SettingsUIManager>()!.SetDrivingHelp(DrivingHelp.Light);
        var (map, roads) = (RoadNavigator.Instance!, RoadNetwork.Whole);
        RunUntil(() => map.KnowsRoads);
        int turn = Enumerable.Range(0, roads.Count).First(link => roads[link].Turn == side && roads[link].Road == "R1_WestgateGarage_Lane" && roads[roads.Before(link)].Kind == LinkKind.Yard);
        var way = map.Round(turn, before, after);
        var at = map.WorldRoot!.ToWorld(way[0]);
        Game.Add(new Thing("Ground", new Box(60, 1, 60)) { Tag = new("Asphalt"), Position = at - new Vector3(0, .6f, 0) });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, Turns.Looking(way[1] - way[0]));
        map.SetTarget(map.WorldRoot.ToWorld(way[^1]));
        Game.Run(1);
        Assert.Equal(side, map.Asks);
        var arrows = map.WorldRoot.All<ModelView>().Single(view => view.Model.Name == $"turn {side}".ToLowerInvariant());
        // Size over distance is how large the arrows look, so the two views compare although the
        // eye moves: a scale of 2 at 20 m gives .1, as does 1 at 10 m.
        float Share() => arrows.Thing.Scale.X / Vector3.Distance(arrows.Thing.WorldPosition, Game.Stage.Eye!.Thing.WorldPosition);
        float outside = Share();
        Truck.HasCameraInside.Now = true;
        Game.Run(.1);
        Assert.InRange(Share(), .01f, .9f * outside); // else they'd cover the road that they point to
    }
}
