namespace Roadmirth.Simulation;

/// Somebody with a body whom cars stop for. Those who live beside the roads look after themselves.
public sealed class OnFoot : Component
{
    /// Those of one game.
    internal sealed class All { public Group<OnFoot> People { get; } = new(); }

    internal Body? Body => Thing.Get<Body>();

    protected override void OnEnabled() => Game.Of<All>().People.Add(this);
    protected override void OnDisabled() => Game.Of<All>().People.Remove(this);
}
