using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Props;

/// Stone or earth that grows and shrinks by buckets. Once nobody has looked for a while it is as it was: trucks came and went.
public sealed class Heap(ModelView view) : Component
{
    const float bucket = .2f, settles = .06f, forgets = 20, lamplight = .035f; // of what is missing; a second; seconds
    Vector3 whole;
    float size, aim, unseen;

    /// Metres above the ground: a load lies on its trailer.
    public float lift { get; init; }
    /// Against the whole model: at first, after many buckets less, and after many more.
    public float first { get; init; } = 1;
    public float least { get; init; } = .5f;
    public float most { get; init; } = 1.4f;

    protected override void OnStart()
    {
        (whole, size, aim) = (Thing.Scale, first, first);
        Thing.Position = Thing.Position with { Y = RollingGround.Under(Thing.Parent!, Thing.Position, Thing.Position.Y) + lift };
        Show();
    }

    public void Change(bool isMore) => aim += ((isMore ? most : least) - aim) * bucket;

    protected override void OnUpdate()
    {
        view[Slot.Load].Glow = lamplight * FakeLightGroup.Night;
        unseen = view.IsSeen ? 0 : unseen + Clock.Delta;
        if (unseen > forgets) aim = size = first;
        else if (size == aim) return;
        size = Approach.Steadily(size, aim, settles * Clock.Delta);
        Show();
    }

    /// What slides down keeps its foot wide.
    void Show() => Thing.Scale = whole * new Vector3(lift > 0 ? 1 : (1 + size) / 2, size, lift > 0 ? 1 : (1 + size) / 2);
}
