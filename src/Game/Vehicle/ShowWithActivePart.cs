namespace Roadmirth.Game.Vehicle;

/// Shows things only while the part that they belong to is fitted.
[Order(50)]
public sealed class ShowWithActivePart : Component
{
    public sealed class Pair
    {
        public required Thing? row { get => field.IfAlive; init; }
        public required Thing? part { get => field.IfAlive; init; }
    }

    public List<Pair> pairs { get; } = [];

    protected override void OnEnabled() => Refresh();
    protected override void OnLateUpdate() => Refresh();

    public void Refresh()
    {
        foreach (var pair in pairs)
        {
            bool isShown = pair.part is { ActiveInScene: true };
            if (pair.row is { } row && row.Active != isShown) row.Active = isShown;
        }
    }
}
