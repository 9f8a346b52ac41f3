namespace Roadmirth.Engine;

/// What scenery consists of, kind by kind.
public interface ISceneryParts
{
    List<Chunk> Chunks { get; }
    Dictionary<Prop, List<Placed>> Props { get; }
    /// Trees that belong to a tile of far forest, and are drawn one by one only while it is near.
    Dictionary<Chunk, Dictionary<Prop, List<Placed>>> Groves { get; }
    List<Puff> Mist { get; }
    List<Puff> Smoke { get; }
    List<Puff> Halos { get; }
    /// Those of the halos that water shows at night.
    List<Puff> Mirrored { get; }
    List<Plate> Plates { get; }
    List<Wire> Wires { get; }
    /// Those of fences and bridges that are part of the land, for weak computers: see Prop.
    List<Wire> Rails { get; }
    List<ContactPatch> Patches { get; }
    List<Stain> Stains { get; }
    List<Roof> Roofs { get; }
    List<Bulk> Bulks { get; }

    /// Part of a tile: seen only while the tile is too near to be drawn as one.
    static void Put(ISceneryParts all, Prop prop, in Placed one, Chunk? tile)
    {
        var props = all.Props;
        if (tile != null && !all.Groves.TryGetValue(tile, out props!)) all.Groves[tile] = props = [];
        if (!props.TryGetValue(prop, out var placed)) props[prop] = placed = [];
        placed.Add(one);
    }

    /// Whatever kind is added above has to come along here. The places of a prop that is new here stay the same list in both.
    static void Join(ISceneryParts all, ISceneryParts more)
    {
        all.Chunks.AddRange(more.Chunks);
        foreach (var (prop, placed) in more.Props)
            if (all.Props.TryGetValue(prop, out var old)) old.AddRange(placed);
            else all.Props[prop] = placed;
        foreach (var (tile, props) in more.Groves) all.Groves[tile] = props;
        all.Mist.AddRange(more.Mist);
        all.Smoke.AddRange(more.Smoke);
        all.Halos.AddRange(more.Halos);
        all.Mirrored.AddRange(more.Mirrored);
        all.Plates.AddRange(more.Plates);
        all.Wires.AddRange(more.Wires);
        all.Rails.AddRange(more.Rails);
        all.Patches.AddRange(more.Patches);
        all.Stains.AddRange(more.Stains);
        all.Roofs.AddRange(more.Roofs);
        all.Bulks.AddRange(more.Bulks);
    }
}
