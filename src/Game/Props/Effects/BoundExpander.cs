namespace Roadmirth.Game.Props;

/// Gives a model more room than it has at rest, for parts that swing beyond it. Others with the same model keep theirs.
public sealed class BoundExpander : Component
{
    const float sways = .05f; // metres, of whatever bends in the wind

    public float safetyMargin { get; init; } = 1;

    protected override void OnStart()
    {
        if (Thing.Get<ModelView>() is not { } view) return;
        var (own, more) = (view.Model, new Vector3((sways + safetyMargin) / 2));
        view.Model = new() { Name = own.Name, Joints = own.Joints, Levels = own.Levels, Sockets = own.Sockets, Finishes = own.Finishes, Foot = own.Foot, Min = own.Min - more, Max = own.Max + more };
    }
}
