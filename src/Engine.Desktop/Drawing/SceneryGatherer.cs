namespace Roadmirth.Engine.Desktop;

/// Chooses what a view shows of a scenery, and how finely. Works in the scenery's own space.
sealed class SceneryGatherer
{
    const float SmallReach = 60, ThinShadowReach = 12;
    /// While a level of detail gives way to the next: as a share of the distance.
    const float Band = .06f;
    readonly List<PropCell> near = [];
    readonly List<(Vector3 At, float Reach)> beams = [];
    Vector3 eye;
    Frustum frustum;
    float detail, props;

    /// Detail: how far fine levels reach, for scenery and for props.
    public void Gather(Sight sight, Scenery scenery, int number, in Matrix4x4 place, float detail, float props, IReadOnlyList<(Vector3 At, float Reach)> lamps)
    {
        if (!Matrix4x4.Invert(place, out var back)) return;
        (this.detail, this.props) = (detail, props);
        eye = Vector3.Transform(sight.Eye, back);
        frustum = new(place * sight.View);
        beams.Clear();
        foreach (var (at, reach) in lamps) beams.Add((Vector3.Transform(at, back), reach));

        foreach (var chunk in scenery.Chunks) Take(sight, chunk, number);
        while (sight.Props.Count <= number) sight.Props.Add(new());
        var calls = sight.Props[number];
        var grid = scenery.Grid;
        foreach (var cell in grid.Cells) Take(sight, cell, grid.All, calls.Standing);
        if (sight.IsShadow) return;
        near.Clear();
        grid.Near(eye, SmallReach * props, near);
        foreach (var cell in near) Take(sight, cell, grid.All, calls.Small);
    }

    static float Distance(Vector3 eye, Vector3 min, Vector3 max) => Vector3.Distance(Vector3.Clamp(eye, min, max), eye);

    bool IsLamped(Vector3 min, Vector3 max)
    {
        foreach (var (at, reach) in beams) if (Distance(at, min, max) < reach) return true;
        return false;
    }

    void Take(Sight sight, Chunk chunk, int number)
    {
        if (sight.IsShadow && !chunk.Shadow || !frustum.Sees(chunk.Min, chunk.Max)) return;
        if (chunk.Tile is { } tile && Distance(eye, tile.Min, tile.Max) >= tile.From * detail) return;
        float distance = Distance(eye, chunk.Min, chunk.Max), counted = distance * sight.Farther;
        if (counted < chunk.From * detail) return;
        for (int i = 0; i < chunk.Levels.Length; i++)
        {
            if (counted >= chunk.Until[i] * detail) continue;
            if (chunk.Levels[i] is { } mesh) sight.Chunks.Add(new(number, chunk.Ground, mesh, IsLamped(chunk.Min, chunk.Max), 0, distance));
            return;
        }
    }

    void Take(Sight sight, PropCell cell, Placed[] all, Buckets<Placed> buckets)
    {
        float distance = Distance(eye, cell.Min, cell.Max);
        if (distance > sight.Until * props || !frustum.Sees(cell.Min, cell.Max)) return;
        if (cell.Tile is { } tile && Distance(eye, tile.Min, tile.Max) >= tile.From * detail) return;
        float first = distance * sight.Farther, last = first + Vector3.Distance(cell.Min, cell.Max) * sight.Farther;
        var look = !sight.IsShadow && IsLamped(cell.Min, cell.Max) ? Look.Prop | Look.Lamped : Look.Prop;
        foreach (var run in cell.Runs)
        {
            if (sight.IsShadow && (!run.Prop.Shadow || run.Prop.Thin && distance > ThinShadowReach)) continue;
            var things = all.AsSpan(run.First, run.Count);
            int level = Level(run.Prop, first);
            if (level == run.Prop.Levels.Length) continue;
            if (sight.IsShadow || run.Prop.Small || Level(run.Prop, last) == level && last < run.Prop.Until[level] * props * (1 - Band))
                things.CopyTo(buckets[run.Prop.Levels[level], look].Take(run.Count));
            else foreach (ref readonly var thing in things) Take(run.Prop, thing, Vector3.Distance(thing.Position, eye) * sight.Farther, look, buckets);
        }
    }

    int Level(Prop prop, float distance)
    {
        int level = 0;
        while (level < prop.Levels.Length && distance >= prop.Until[level] * props) level++;
        return level;
    }

    /// A single one, perhaps between two levels.
    void Take(Prop prop, in Placed thing, float distance, Look look, Buckets<Placed> buckets)
    {
        int level = Level(prop, distance);
        if (level == prop.Levels.Length) return;
        float end = prop.Until[level] * props, going = (distance / end - (1 - Band)) / Band;
        if (going <= 0) { buckets[prop.Levels[level], look].Take(1)[0] = thing; return; }
        buckets[prop.Levels[level], look | Look.Fading].Take(1)[0] = thing with { Missing = going };
        if (level + 1 < prop.Levels.Length) buckets[prop.Levels[level + 1], look | Look.Fading].Take(1)[0] = thing with { Missing = -going };
    }
}
