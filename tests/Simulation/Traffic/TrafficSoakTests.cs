using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;
using Xunit.Abstractions;

namespace Roadmirth.Tests;

/// Traffic around a rig that drives, stops and blocks. `SOAK_MINUTES=120 SOAK_SEEDS=15 ./test --filter TrafficSoak` takes longer and finds more.
public sealed class TrafficSoakTests(ITestOutputHelper output)
{
    static readonly float minutes = Setting("SOAK_MINUTES", 1.5f);
    static readonly int seeds = (int)Setting("SOAK_SEEDS", 1), cars = (int)Setting("SOAK_CARS", 50);

    static float Setting(string name, float usual) =>
        float.TryParse(Environment.GetEnvironmentVariable(name), System.Globalization.CultureInfo.InvariantCulture, out float own) ? own : usual;

    [Theory]
    [InlineData("WorldRegion1")]
    [InlineData("WorldRegion2")]
    [InlineData("WorldRegion3")]
    [InlineData("WorldRegion4")]
    public void Nobody_collides_jams_or_jumps(string region)
    {
        var graph = Lanes.Of(region);
        var faults = new List<string>();
        for (ulong seed = 1; seed <= (ulong)seeds; seed++)
        {
            var referee = Watch(graph, seed);
            output.WriteLine($"{region}, seed {seed}: {referee}");
            foreach (string touch in referee.Touches) output.WriteLine($"    {touch}");
            faults.AddRange(referee.Faults.Select(fault => $"seed {seed}, {fault}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static Referee Watch(LaneGraph graph, ulong seed)
    {
        var traffic = new TrafficFlow(graph, SpawnProfile.Of("everyday"), size: Math.Max(60, cars), seed) { TidiesJams = false };
        var rig = new DrivenRig(traffic, seed + 5);
        traffic.Player = rig;
        traffic.SetDensity(cars);
        traffic.Fill();
        var referee = new Referee(traffic);
        for (int i = 0; i < minutes * 60 / TrafficFlow.StepSeconds; i++)
        {
            rig.Step(TrafficFlow.StepSeconds);
            traffic.Step();
            referee.AfterStep();
        }
        return referee;
    }
}
