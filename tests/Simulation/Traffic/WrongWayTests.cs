using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Whoever drives in the oncoming lane meets cars nose to nose. They back off or drive round him, also out of a queue.
public sealed class WrongWayTests
{
    const float minutes = 10, longest = 60, near = 30;

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(record => record.Id)];

    [Theory, MemberData(nameof(Regions))]
    public void Nobody_stands_before_him_for_a_minute(string region)
    {
        foreach (ulong seed in (ulong[])[2, 3, 10]) Drive(region, seed);
    }

    static void Drive(string region, ulong seed)
    {
        var traffic = new TrafficFlow(Lanes.Of(region), SpawnProfile.Of("everyday"), 60, seed);
        var rig = new WrongWayRig(traffic, seed + 2);
        traffic.Player = rig;
        traffic.SetDensity(50);
        traffic.Fill();
        var stood = new float[traffic.Cars.Length];
        for (int i = 0; i < minutes * 60 / TrafficFlow.StepSeconds; i++)
        {
            if (i % 3000 == 0) rig.Rest(20); // he looks at his map
            rig.Step(TrafficFlow.StepSeconds);
            traffic.Step();
            foreach (var car in traffic.Cars)
            {
                stood[car.Index] = car is { Active: true, Speed: < .3f } && Faces(car, rig) ? stood[car.Index] + TrafficFlow.StepSeconds : 0;
                Assert.True(stood[car.Index] < longest, $"{car.Template} stands before him at {car.Front} after {i * TrafficFlow.StepSeconds:0} s");
            }
        }
    }

    static bool Faces(TrafficVehicle car, WrongWayRig rig)
    {
        var away = car.Front - rig.Nose;
        return away.Length() < near && Vector2.Dot(away, rig.View) > 0 && Vector2.Dot(car.Forward.Plan(), rig.View) < -.3f;
    }
}
