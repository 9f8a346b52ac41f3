namespace Roadmirth.Game.Environment;

/// Birds wherever the player is: each sings from somewhere near him, rests, and sings from elsewhere. No two mornings are
/// alike.
sealed class Singers : Component
{
    const float nearest = 9, farthest = 30, leaves = 55; // metres
    bool sang;

    public required EnvironmentAmbienceZone Zone { get => field; init; }

    public static IEnumerable<Thing> OfTheDay()
    {
        foreach (var (name, every, volume) in new[] { ("birds", 2f, .3f), ("birds", 4f, .16f), ("sparrows", 1.5f, .12f) })
        {
            var sounds = Content.Get<PlaceSound>(name)!;
            var place = (sounds with { Every = [sounds.Every![0] * every, sounds.Every[1] * every * 1.6f], Volume = volume }).Zone(name, default, leaves * 2);
            place.Add(new Singers { Zone = place.Get<EnvironmentAmbienceZone>()! });
            yield return place;
        }
    }

    protected override void OnUpdate()
    {
        if (Game.Stage.Eye is not { } eye) return;
        var ears = eye.Thing.WorldPosition;
        bool sings = Zone.IsOneShotPlaying, moves = sang && !sings || Vector3.DistanceSquared(Thing.WorldPosition, ears) > leaves * leaves;
        sang = sings;
        if (!moves) return;
        var (turn, away) = (Game.Random.Between(0, MathF.Tau), Game.Random.Between(nearest, farthest));
        Thing.WorldPosition = ears + new Vector3(MathF.Sin(turn) * away, 4, MathF.Cos(turn) * away);
    }
}
