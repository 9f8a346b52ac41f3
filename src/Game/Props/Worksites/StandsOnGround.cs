namespace Roadmirth.Game.Props;

/// Puts its object on the ground, and leans it as the ground leans. Before all others on it: they ask where they are.
[Order(-100)]
public sealed class StandsOnGround : Component
{
    static readonly Vector2 half = new(1.6f, 1.1f);

    protected override void OnStart()
    {
        var ahead = Turns.Unit(Vector3.Transform(Vector3.UnitZ, Thing.Rotation) with { Y = 0 });
        var (height, turn) = RollingGround.Slope(Thing.Parent!, Thing.Position, ahead, half, Thing.Position.Y);
        (Thing.Position, Thing.Rotation) = (Thing.Position with { Y = height }, turn);
    }
}
