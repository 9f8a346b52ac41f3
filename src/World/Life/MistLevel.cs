namespace Roadmirth.World;

/// Morning mist lies on the region's widest water, wherever the world has moved.
sealed class MistLevel(float height) : Component
{
    protected override void OnUpdate() => Game.Stage.Air.MistLevel = Thing.WorldPosition.Y + height;
}
