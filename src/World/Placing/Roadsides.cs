using System.Text.Json;

namespace Roadmirth.World;

/// An object that a designer placed, relative to what it lies below: the name of its template, its pose, and the settings that
/// differ from a new one's.
public sealed record PlacedThing(string Template, Vector3 At = default, Vector3 Turn = default, Vector3? Size = null, string? Name = null, bool IsHidden = false,
    Dictionary<string, JsonElement>? Set = null, PlacedThing[]? Parts = null)
{
    /// The object and all below it. What is wrong with it stands in the list; the rest is there.
    public Thing Grow(string name, List<string> faults)
    {
        if (!Templates.Knows(Template)) faults.Add($"'{Template}' is no template");
        var thing = Templates.Knows(Template) ? Templates.New(Template, name) : new Thing(name);
        (thing.Position, thing.Angles, thing.Scale, thing.Active) = (At, Turn, Size ?? Vector3.One, !IsHidden);
        if (Set != null && Templates.Subject(thing) is { } subject) faults.AddRange(Settings.Set(subject, Set));
        foreach (var part in Parts ?? []) thing.Add(part.Grow(part.Name ?? part.Template, faults));
        return thing;
    }
}

/// What designers placed in a region, by its ids, sorted so that two people's work merges. Points, settings and what commands have
/// placed, never meshes: those are built with the region.
[Content("roadsides")]
public sealed class Roadsides() : SortedDictionary<string, PlacedThing>(StringComparer.Ordinal), IChecked
{
    public static Roadsides? Of(string region) => Content.Get<Roadsides>(region);

    public IEnumerable<string> Faults()
    {
        var faults = new List<string>();
        foreach (var (id, placed) in this)
        {
            int before = faults.Count;
            placed.Grow(id, faults);
            for (int i = before; i < faults.Count; i++) faults[i] += $" (in {id})";
        }
        return faults;
    }
}
