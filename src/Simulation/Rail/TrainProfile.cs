using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// A train: its locomotive and what it draws, by the names of their models, and where it runs.
[Content("trains.json")]
public sealed record TrainProfile(string? Locomotive, string[] Wagons, string[] Regions, float TopSpeedKmh = 70) : IChecked
{
    public static TrainProfile? Get(string name) => Content.Get<TrainProfile>(name);

    /// Its locomotive has bogies, so it can follow a spline.
    public bool IsSplineBased => Locomotive != null && Works.Rails.ContainsKey(Locomotive);

    IEnumerable<string> IChecked.Faults()
    {
        foreach (var name in Wagons.Prepend(Locomotive ?? ""))
            if (!Works.Rails.ContainsKey(name)) yield return $"there is no railway vehicle '{name}'";
        foreach (var region in Regions) if (RegionRecord.Get(region) == null) yield return $"there is no region '{region}'";
        if (TopSpeedKmh is <= 0 or > 200) yield return "topSpeedKmh must be above 0 and at most 200";
    }
}
