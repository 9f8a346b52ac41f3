using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Something in a scene: its place to the right and ahead, its height, where it looks; paint as #RRGGBB, or several that take turns.
/// Does: what SceneDeeds knows. Load: what lies on a trailer, or hangs from a crane. Steam and water rise, or lean over.
public sealed record SceneItem(string What, float X = 0, float Z = 0, float Turn = 0, float Up = 0, string Does = "", string Paint = "", string Motion = "Talking",
    int Dress = 0, float Lean = 0, float Scale = 1, string Load = "")
{
    public string[] Deeds => Does.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public SceneItem Painted(int time)
    {
        string[] paints = Paint.Split(' ');
        return this with { Paint = paints[time % paints.Length] };
    }
}

/// A little story beside the road, from content/scenes.json. It has room for 22 by 7 metres; the road lies to its left.
[Content("scenes.json")]
public sealed record StagedScene(string Sound, SceneItem[] Items) : IChecked
{
    public IEnumerable<string> Faults()
    {
        if (!File.Exists(Content.File($"sounds/{Sound}.ogg"))) yield return $"there is no sound '{Sound}'";
        foreach (var item in Items)
        {
            if (!SceneThings.Knows(item.What)) yield return $"nobody knows '{item.What}'";
            if (item.Load != "" && !SceneThings.Knows(item.Load)) yield return $"there is no load '{item.Load}'";
            foreach (string deed in item.Deeds) if (!SceneDeeds.Knows(deed)) yield return $"'{item.What}' can't do '{deed}'";
            if (Content.Get<Behavior>(item.Motion) == null) yield return $"nobody knows how to be '{item.Motion}'";
            if (MathF.Abs(item.X) > 3.5f || MathF.Abs(item.Z) > 11) yield return $"'{item.What}' stands outside of its scene";
        }
    }
}

/// What a driver meets in a region from visit to visit: scenes by name, the main one first. Spots: in the order in which he passes them.
[Content("visits.json")]
public sealed record RegionVisits(int[] Spots, string[][] Visits) : IChecked
{
    public IEnumerable<string> Faults()
    {
        foreach (string name in Visits.SelectMany(static scenes => scenes))
            if (Content.Get<StagedScene>(name) == null) yield return $"there is no scene '{name}'";
    }
}
