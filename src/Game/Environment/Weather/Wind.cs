namespace Roadmirth.Game.Environment;

/// Wind blows where its object looks, as strongly as the sky says: rain slants, smoke drifts, plants bend.
public sealed class Wind : Component
{
    const float gusts = .22f, builds = .4f;
    Vector2 applied;

    /// Metres a second.
    public float Factor { get; set; } = 1.5f;

    protected override void OnUpdate()
    {
        if (SkyController.Instance is { } sky) Factor = Approach.Steadily(Factor, sky.Wind, Clock.Delta * builds);
        float now = Factor * (1 + gusts * (float)Math.Sin(Clock.Now * .7));
        var wind = new Vector2(Thing.Forward.X, Thing.Forward.Z) * now;
        if (wind != applied) Game.Stage.Air.Wind = applied = wind;
    }
}
