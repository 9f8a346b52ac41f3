using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Something in a scene: its place to the right and ahead, its height, where it looks; paint as #RRGGBB, or several that take turns.
/// Does: blinks, turns, bobs, shines or warns. Load: what lies on a trailer.
public sealed record SceneItem(string What, float X = 0, float Z = 0, float Turn = 0, float Up = 0, string Does = "", string Paint = "", string Motion = "Talking",
    int Dress = 0, float Lean = 0, float Scale = 1, string Load = "")
{
    public SceneItem Painted(int time)
    {
        string[] paints = Paint.Split(' ');
        return this with { Paint = paints[time % paints.Length] };
    }
}

/// A little story beside the road, from content/scenes.json. It has room for 22 by 7 metres; the road lies to its left.
[Content("scenes.json")]
public sealed record StagedScene(string Region, string Sound, SceneItem[] Items) : IChecked
{
    public IEnumerable<string> Faults()
    {
        if (RegionRecord.Get(Region) == null) yield return $"there is no region '{Region}'";
        if (!File.Exists(Content.File($"sounds/{Sound}.ogg"))) yield return $"there is no sound '{Sound}'";
        foreach (var item in Items)
        {
            if (!Works.Knows(item.What) && !Fleet.Knows(item.What) && !Figures.People.Contains(item.What) && !SceneThings.Knows(item.What)) yield return $"nobody knows '{item.What}'";
            if (item.Load != "" && !Fleet.Cargo.ContainsKey(item.Load)) yield return $"there is no load '{item.Load}'";
            if (Content.Get<Behavior>(item.Motion) == null) yield return $"nobody knows how to be '{item.Motion}'";
            if (MathF.Abs(item.X) > 3.5f || MathF.Abs(item.Z) > 11) yield return $"'{item.What}' stands outside of its scene";
        }
    }
}
