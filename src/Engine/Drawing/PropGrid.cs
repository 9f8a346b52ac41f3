using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// The same prop several times in one cell: a stretch of the grid's list.
public readonly record struct PropRun(Prop Prop, int First, int Count);

/// What stands on a few metres of ground, with the box around it. Until: from farther away one sees none of it. Tile: the far
/// forest that stands in for it. They lie side by side in memory, since every picture looks at thousands of them.
public readonly record struct PropCell(Vector3 Min, Vector3 Max, PropRun[] Runs, float Until, Chunk? Tile);

/// Everything that stands around in one scenery, sorted by place, so that a picture looks only at what is near.
public sealed class PropGrid
{
    public const float CellSize = 40, SmallCellSize = 13;
    readonly Dictionary<(int X, int Z), PropCell> small = [];
    int used;
    readonly int watched;

    public PropCell[] Cells { get; }
    public Placed[] All { get; }
    /// What stands there, each once.
    public IEnumerable<Prop> Props => Cells.Concat(small.Values).SelectMany(static cell => cell.Runs).Select(static run => run.Prop).Distinct();
    /// How finely the player sees each of them, but for grass and flowers.
    public Shown[] Shown => field ??= new Shown[watched];

    public PropGrid(Scenery scenery)
    {
        All = new Placed[scenery.Groves.Values.Append(scenery.Props).Sum(props => props.Values.Sum(list => list.Count))];
        var cells = Sorted(scenery.Props.Where(props => !props.Key.Small), CellSize, null).Select(cell => cell.Cell).ToList();
        foreach (var (tile, props) in scenery.Groves) cells.AddRange(Sorted(props, CellSize, tile).Select(cell => cell.Cell));
        watched = used;
        foreach (var (at, cell) in Sorted(scenery.Props.Where(props => props.Key.Small), SmallCellSize, null)) small[at] = cell;
        Cells = [.. cells];
    }

    /// Cells of grass and flowers around a point, each after all that it can hide, since they leave no depth. In any other order
    /// they would change places whenever the point comes into another cell.
    public void Near(Vector3 point, float reach, List<PropCell> found)
    {
        int steps = (int)(reach / SmallCellSize) + 1;
        var (x, z) = Key(point, SmallCellSize);
        for (int j = 2 * steps; j >= 0; j--)
            for (int i = 2 * steps; i >= 0; i--)
                if (small.TryGetValue((x + Aside(i), z + Aside(j)), out var cell)) found.Add(cell);

        static int Aside(int number) => number % 2 == 0 ? number / 2 : -(number + 1) / 2; // 0, -1, 1, -2, 2 …
    }

    /// It is gone from where it stands.
    public void Remove(Prop prop, Vector3 at)
    {
        foreach (var cell in Cells)
            foreach (var run in cell.Runs)
                if (run.Prop == prop)
                    for (int i = run.First; i < run.First + run.Count; i++) if (All[i].Position == at) All[i] = default;
    }

    /// Those that somebody shows, hides and moves by himself from now on.
    public ILookup<Prop, GridProp> Take(Func<Prop, bool> which)
    {
        var found = new List<(Prop Prop, GridProp One)>();
        foreach (var cell in Cells)
            for (int run = 0; run < cell.Runs.Length; run++)
                if (cell.Runs[run] is var here && which(here.Prop))
                    for (int i = 0; i < here.Count; i++) found.Add((here.Prop, new(this, cell.Runs, run, here.First + i)));
        return found.ToLookup(static one => one.Prop, static one => one.One);
    }

    /// All of one kind look like another from now on.
    public void Recast(Prop from, Prop to)
    {
        foreach (ref var cell in Cells.AsSpan())
            for (int i = 0; i < cell.Runs.Length; i++)
                if (cell.Runs[i].Prop == from) (cell.Runs[i], cell) = (cell.Runs[i] with { Prop = to }, cell with { Until = Math.Max(cell.Until, to.Until[^1]) });
    }

    static (int X, int Z) Key(Vector3 at, float size) => ((int)MathF.Floor(at.X / size), (int)MathF.Floor(at.Z / size));

    IEnumerable<((int, int) At, PropCell Cell)> Sorted(IEnumerable<KeyValuePair<Prop, List<Placed>>> props, float size, Chunk? tile)
    {
        // how many there are in each cell, then where the next one goes: no list ever grows
        var places = new Dictionary<(int, int), Dictionary<Prop, int>>();
        foreach (var (prop, list) in props)
            foreach (ref readonly var one in CollectionsMarshal.AsSpan(list))
            {
                var key = Key(one.Position, size);
                if (!places.TryGetValue(key, out var here)) places[key] = here = [];
                CollectionsMarshal.GetValueRefOrAddDefault(here, prop, out _)++;
            }
        var cells = new List<((int, int) At, PropRun[] Runs)>(places.Count);
        foreach (var (at, counts) in places)
        {
            var runs = new PropRun[counts.Count];
            int k = 0;
            foreach (var (prop, count) in counts) (runs[k++], used) = (new(prop, used, count), used + count);
            foreach (var run in runs) counts[run.Prop] = run.First;
            cells.Add((at, runs));
        }
        foreach (var (prop, list) in props)
            foreach (ref readonly var one in CollectionsMarshal.AsSpan(list))
                All[CollectionsMarshal.GetValueRefOrAddDefault(places[Key(one.Position, size)], prop, out _)++] = one;
        return cells.Select(cell => (cell.At, Cell(cell.Runs, tile)));
    }

    PropCell Cell(PropRun[] runs, Chunk? tile)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var run in runs)
        {
            var mesh = run.Prop.Levels[0];
            var wide = Vector3.Max(Vector3.Abs(mesh.Min), Vector3.Abs(mesh.Max));
            float reach = MathF.Sqrt(wide.X * wide.X + wide.Z * wide.Z);
            foreach (ref readonly var one in All.AsSpan(run.First, run.Count))
            {
                min = Vector3.Min(min, one.Position + new Vector3(-reach, mesh.Min.Y, -reach) * one.Scale);
                max = Vector3.Max(max, one.Position + new Vector3(reach, mesh.Max.Y, reach) * one.Scale);
            }
        }
        return new(min, max, runs, runs.Max(static run => run.Prop.Until[^1]), tile);
    }
}
