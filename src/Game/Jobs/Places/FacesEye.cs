namespace Roadmirth.Game.Jobs;

/// Stays readable while the way there bends: out of a yard it does so just before the road.
public sealed class FacesEye : Component
{
    protected override void OnUpdate()
    {
        if (Game.Stage.Eye is { } eye) Thing.WorldRotation = Turns.Looking((Thing.WorldPosition - eye.Thing.WorldPosition) with { Y = 0 });
    }
}
