using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Who works at a set piece of a region, by its id. Places are [right, ahead, turn]: metres from its middle and degrees.
/// Stand: where a rig can stand and watch. Markers are places to which a loader drives.
[Content("worksites.json")]
public sealed record WorksiteRecord(Vector3 Stand, Dictionary<string, Vector3>? Markers = null, WorksiteRecord.Excavator[]? Excavators = null, WorksiteRecord.Loader[]? Loaders = null,
    WorksiteRecord.Roller[]? Rollers = null, WorksiteRecord.Forester[]? Foresters = null, WorksiteRecord.Plough[]? Ploughs = null, WorksiteRecord.Lamp[]? Lamps = null) : IChecked
{
    public sealed record Excavator(Vector3 At, float DumpSwing, ExcavatorWorkCycle.Step[] Steps);
    /// Where a vehicle keeps it waiting, and in which radius.
    public sealed record Loader(WheelLoaderWorkCycle.Step[] Steps, string? BusyZone = null, float BusyRadius = 24);
    public sealed record Roller(Vector3 From, Vector3 To, float[] Lanes);
    /// Poses of its arm: swing, boom, stick. Without a place to pick from, a processor works on its own.
    public sealed record Forester(Vector3 At, string Head, Vector3 Process, Vector3? Pick = null, float Lift = 18, float ProcessTurn = 90, float PickTurn = 90);
    /// Lanes of so many metres side by side; the first begins at From, the others follow to its left.
    public sealed record Plough(Vector3 From, float Length, int Lanes);
    public sealed record Lamp(string What, Vector3 At, float Period = 1.6f);

    IEnumerable<string> IChecked.Faults()
    {
        foreach (var loader in Loaders ?? [])
        {
            foreach (var step in loader.Steps) if (step.target is { } name && Markers?.ContainsKey(name) != true) yield return $"there is no marker '{name}'";
            if (loader.BusyZone is { } zone && Markers?.ContainsKey(zone) != true) yield return $"there is no marker '{zone}'";
        }
        foreach (var forester in Foresters ?? []) if (forester.Head is not ("grapple" or "processor")) yield return $"'{forester.Head}' is no head: grapple or processor";
        foreach (var lamp in Lamps ?? []) if (!Works.Knows(lamp.What)) yield return $"there is no model '{lamp.What}'";
        foreach (var roller in Rollers ?? []) if (roller.Lanes.Length == 0) yield return "a roller without lanes";
    }

    /// The set piece that it belongs to.
    public static IEnumerable<(SetPiece Piece, WorksiteRecord Site)> In(RegionRecord region)
    {
        foreach (var piece in region.SetPieces) if (Content.Get<WorksiteRecord>(piece.Id) is { } site) yield return (piece, site);
    }
}
