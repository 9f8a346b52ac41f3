namespace Roadmirth.World;

/// Mist lies on the widest water of the region, or on its lowest road, wherever the world has moved.
sealed class MistLevel(float height) : Component
{
    protected override void OnUpdate() => Game.Stage.Air.MistLevel = Thing.WorldPosition.Y + height;
}
