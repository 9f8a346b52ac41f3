using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Behind a toll or a check the trucks' lane and the cars' lane become one again: whoever is ahead goes first.
public sealed class JoiningLanesTests
{
    const float seconds = 40, rolls = 5; // m/s

    public static TheoryData<string, int> Posts
    {
        get
        {
            var all = new TheoryData<string, int>();
            foreach (var region in RegionRecord.All)
            {
                var trip = new RoundTrip(Lanes.Of(region.Id), new(1));
                foreach (var link in Lanes.Of(region.Id).Links) if (link.Kind == LinkKind.TruckPost && trip.After(link) >= 0) all.Add(region.Id, link.Id);
            }
            return all;
        }
    }

    [Theory, MemberData(nameof(Posts))]
    public void A_car_beside_the_rig_lets_it_in(string region, int trucks)
    {
        var graph = Lanes.Of(region);
        var (lane, beside) = (graph.Links[trucks], graph.Links[graph.Links[trucks].Beside]);
        for (float ahead = -20; ahead <= 12; ahead += 4)
        {
            var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), 60, 1);
            var rig = new DrivenRig(traffic, 1, new(trucks, lane.Length * .55f));
            traffic.Player = rig;
            traffic.SetDensity(1);
            traffic.Fill();
            var car = traffic.Cars.First(one => one.Active);
            float place = beside.Length * .55f + ahead;
            car.PutOn(beside, place);
            traffic.ReplacePath(car.Index, new(beside.Id, place));
            (rig.Truck.Speed, car.Speed) = (rolls, rolls);
            for (int i = 0; i < seconds / TrafficFlow.StepSeconds; i++)
            {
                rig.Step(TrafficFlow.StepSeconds);
                traffic.Step();
                Assert.False(car.Active && (car.Touches(rig.BodyAt(0)) || car.Touches(rig.BodyAt(1))), $"{ahead} m ahead: touches the rig after {i * TrafficFlow.StepSeconds:0.0} s");
            }
            Assert.NotEqual(trucks, rig.Truck.Link);
            Assert.NotEqual(beside.Id, car.Link);
        }
    }
}
