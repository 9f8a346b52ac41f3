using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Who works at a set piece of a region, by its id. Places are [right, ahead, turn]: metres from its middle and degrees.
/// Stand: where a rig can stand and watch. Markers are places to which a loader drives. Crushers stand in the region's file; here they begin to run.
[Content("worksites.json")]
public sealed record WorksiteRecord(Vector3 Stand, Dictionary<string, Vector3>? Markers = null, WorksiteRecord.Excavator[]? Excavators = null, WorksiteRecord.Loader[]? Loaders = null,
    WorksiteRecord.Roller[]? Rollers = null, WorksiteRecord.Forester[]? Foresters = null, WorksiteRecord.Plough[]? Ploughs = null, WorksiteRecord.Lamp[]? Lamps = null, WorksiteRecord.Pile[]? Heaps = null, Vector3[]? Crushers = null) : IChecked
{
    public sealed record Excavator(Vector3 At, float DumpSwing, ExcavatorWorkCycle.Step[] Steps);
    /// Where a vehicle keeps it waiting, and in which radius.
    public sealed record Loader(WheelLoaderWorkCycle.Step[] Steps, string? BusyZone = null, float BusyRadius = 24);
    public sealed record Roller(Vector3 From, Vector3 To, float[] Lanes);
    /// A grapple brings logs from one stack to another. A processor has poses of its arm: swing, boom, stick; without a place to pick from it works on its own.
    public sealed record Forester(Vector3 At, string Head, Vector3 Process = default, Vector3? Pick = null, float Lift = 18, float ProcessTurn = 90, float PickTurn = 90, LogStack? From = null, LogStack? To = null);
    /// Lanes of so many metres side by side; the first begins at From, the others follow to its left.
    public sealed record Plough(Vector3 From, float Length, int Lanes);
    public sealed record Lamp(string What, Vector3 At, float Period = 1.6f);
    /// What buckets take from and pour onto. On a trailer's bed it begins low and grows.
    public sealed record Pile(string What, Vector3 At, float Size = 1, string? On = null);

    /// The models of those who work there.
    public IEnumerable<string> Machines =>
    [
        .. (Excavators ?? []).Select(static _ => "excavator"), .. (Loaders ?? []).Select(static _ => "wheel loader"), .. (Rollers ?? []).Select(static _ => "road roller"),
        .. (Foresters ?? []).Select(static one => one.Head), .. (Ploughs ?? []).Select(static _ => "ploughing tractor"),
    ];

    IEnumerable<string> IChecked.Faults()
    {
        foreach (var loader in Loaders ?? [])
        {
            foreach (var step in loader.Steps) if (step.target is { } name && Markers?.ContainsKey(name) != true) yield return $"there is no marker '{name}'";
            if (loader.BusyZone is { } zone && Markers?.ContainsKey(zone) != true) yield return $"there is no marker '{zone}'";
        }
        foreach (var forester in Foresters ?? []) if (forester.Head is not ("grapple" or "processor")) yield return $"'{forester.Head}' is no head: grapple or processor";
        foreach (var forester in Foresters ?? []) if (forester is { Head: "grapple", From: null } or { Head: "grapple", To: null }) yield return "a grapple without a stack to take from or to lay onto";
        foreach (var heap in Heaps ?? []) if (heap.On == null ? !Works.Knows(heap.What) : !Fleet.Knows(heap.What) || !Fleet.Knows(heap.On)) yield return $"there is no model '{heap.What}'";
        foreach (var lamp in Lamps ?? []) if (!Works.Knows(lamp.What)) yield return $"there is no model '{lamp.What}'";
        foreach (var roller in Rollers ?? []) if (roller.Lanes.Length == 0) yield return "a roller without lanes";
    }

    /// The set piece that it belongs to.
    public static IEnumerable<(SetPiece Piece, WorksiteRecord Site)> In(RegionRecord region)
    {
        foreach (var piece in region.SetPieces) if (Content.Get<WorksiteRecord>(piece.Id) is { } site) yield return (piece, site);
    }
}
