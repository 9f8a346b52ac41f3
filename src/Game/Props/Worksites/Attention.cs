namespace Roadmirth.Game.Props;

/// How often a machine is moved: in every frame before the player's eyes, less often where he hardly sees it, and not at all
/// far away. No time is lost between two steps, but none is longer than half a second.
public sealed class Attention
{
    const float looksEvery = .5f, longest = .5f; // seconds
    float distanceTimer, pending;

    /// Within these metres of the camera, and on the screen: moved in every frame.
    public float nearDistance { get; init; } = 150;
    public float sleepDistance { get; init; } = 450;
    /// Steps a second for one that is neither near nor seen.
    public float farRate { get; init; } = 8;

    public bool near { get; private set; } = true;
    public bool asleep { get; private set; }

    /// The seconds that it moves on by now, often none.
    public float Take(GameHost game, Vector3 middle, ModelView? body)
    {
        float dt = game.Clock.Delta;
        if (dt <= 0) return 0;
        if ((distanceTimer -= dt) <= 0)
        {
            distanceTimer = looksEvery;
            float away = game.Stage.Eye is { } eye ? Vector3.Distance(eye.Thing.WorldPosition, middle) : -1;
            (asleep, near) = (away > sleepDistance, away < 0 || away <= nearDistance && body is not { IsSeen: false });
        }
        if (asleep) return 0;
        pending += dt;
        if (!near && pending < 1 / Math.Max(farRate, 1)) return 0;
        float step = Math.Min(pending, longest);
        pending = 0;
        return step;
    }
}
