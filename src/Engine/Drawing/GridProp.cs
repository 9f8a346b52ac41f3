namespace Roadmirth.Engine;

/// One thing of a grid that comes, goes and moves, yet costs no more than a bush, and nothing while it is hidden.
public sealed class GridProp
{
    readonly PropGrid grid;
    readonly PropRun[] runs;
    readonly PropRun own;
    readonly Placed stands;
    readonly int run, place;

    internal GridProp(PropGrid grid, PropRun[] runs, int run, int place) =>
        (this.grid, this.runs, this.run, this.place, own, stands) = (grid, runs, run, place, runs[run], grid.All[place]);

    /// Where it was put.
    public Vector3 At => stands.Position;

    /// Some metres away at most: whoever looks for it looks around its own place.
    public void Show(Vector3 at)
    {
        grid.All[place] = stands with { Position = at };
        runs[run] = own;
    }

    public void Hide()
    {
        grid.All[place] = default;
        bool isAnyLeft = false;
        foreach (ref readonly var one in grid.All.AsSpan(own.First, own.Count)) isAnyLeft |= one.Scale > 0;
        if (!isAnyLeft) runs[run] = own with { Count = 0 };
    }
}
