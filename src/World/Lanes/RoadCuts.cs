namespace Roadmirth.World;

/// Where a road's plain lanes are interrupted, and by what.
sealed record Cut(float From, float To, LinkKind Kind, string Name)
{
    public Junction? Junction { get; init; }
    /// Metres from the stop line to where ways through the junction part.
    public float Approach { get; init; }
    /// Where a boom crosses the road.
    public float Boom { get; init; }
}

/// Finds the places along a road that need links of their own.
static class RoadCuts
{
    /// Metres from the middle of a junction to where lanes begin and end. Lights have their stop lines further out.
    const float junction = 17, gate = 12, beforeLights = 7.2f;
    const float crossing = (float)Crossing.Bars + 1, oneLaneEase = 22;

    public static List<Cut> Of(Road road, Layout region, IReadOnlyList<Junction> junctions, List<string> remarks)
    {
        float length = (float)region.Roads[road.Id].Length;
        var cuts = new List<Cut>();
        AddJunctions(road.Id, length, region, junctions, cuts, remarks);
        foreach (var section in road.Sections)
        {
            float from = (float)section.From, to = (float)section.To, taper = (float)section.Taper;
            if (section.Kind == SectionKind.OneLane) cuts.Add(new(from - oneLaneEase, to + oneLaneEase, LinkKind.OneLane, $"{section.Kind}"));
            if (IsPost(section)) cuts.Add(new(Math.Max(.5f, from - taper), Math.Min(length - .5f, to + taper), LinkKind.Post, $"{section.Kind}") { Boom = (from + to) / 2 });
        }
        foreach (var rails in region.Record.Rails.Crossings)
            if (rails.Road == road.Id) cuts.Add(new((float)rails.At - crossing, (float)rails.At + crossing, LinkKind.RailCrossing, rails.Id));
        cuts.Sort((a, b) => a.From.CompareTo(b.From));
        Part(road.Id, cuts, remarks);
        return cuts;
    }

    public static bool IsPost(Section section) => section.Kind is SectionKind.Toll or SectionKind.Checkpost or SectionKind.BorderPost;

    static void AddJunctions(string road, float length, Layout region, IReadOnlyList<Junction> junctions, List<Cut> cuts, List<string> remarks)
    {
        var at = junctions.SelectMany(one => one.Roads.Where(end => end.Road == road).Select(end => (Junction: one, At: (float)end.At)))
            .OrderBy(one => one.At).ToList();
        for (int i = 0; i < at.Count; i++)
        {
            float reach = at[i].Junction.Kind == JunctionKind.Gate ? gate : junction, before = reach, after = reach;
            if (i > 0) before = Math.Min(reach, (at[i].At - at[i - 1].At) / 2 - .5f);
            if (i + 1 < at.Count) after = Math.Min(reach, (at[i + 1].At - at[i].At) / 2 - .5f);
            if (Math.Min(before, after) < reach) remarks.Add($"{at[i].Junction.Id} lies only {2 * Math.Min(before, after) + 1:0} m from its neighbour on {road}");
            float approach = Math.Max(0, StopLine(at[i].Junction, road, region) - reach);
            if (i > 0 && at[i].At - at[i - 1].At < 4 * reach || i + 1 < at.Count && at[i + 1].At - at[i].At < 4 * reach) approach = 0;
            cuts.Add(new(Math.Max(0, at[i].At - before - approach), Math.Min(length, at[i].At + after + approach), LinkKind.Turn, at[i].Junction.Id)
                { Junction = at[i].Junction, Approach = approach });
        }
    }

    /// As it is painted, behind the rounded corners and the people who cross.
    static float StopLine(Junction junction, string road, Layout region) => junction.Signals == null ? 0
        : (float)(junction.Roads.Where(end => end.Road != road).Max(end => region.RoadRecords[end.Road].Width) / 2 + junction.CornerRadius) + beforeLights;

    /// What overlaps is shortened, a post first.
    static void Part(string road, List<Cut> cuts, List<string> remarks)
    {
        for (int i = 1; i < cuts.Count; i++)
        {
            float overlap = cuts[i - 1].To - cuts[i].From;
            if (overlap <= 0) continue;
            remarks.Add($"{road}: {cuts[i - 1].Name} and {cuts[i].Name} overlap by {overlap:0} m");
            if (cuts[i].Kind == LinkKind.Post) cuts[i] = cuts[i] with { From = cuts[i - 1].To + .5f };
            else cuts[i - 1] = cuts[i - 1] with { To = cuts[i].From - .5f };
        }
    }
}
