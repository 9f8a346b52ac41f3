using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Keeps its object at a part of the machine above it: dust at the bucket, the sound of a saw.
[Order(110)]
public sealed class OnBone(Bone bone, Vector3 at = default) : Component
{
    /// Metres, however the part is turned: where its load lands.
    public float Below { get; init; }

    protected override void OnLateUpdate() => Thing.Position = bone.World + bone.Out(at) - Vector3.UnitY * Below;
}
