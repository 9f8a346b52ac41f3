namespace Roadmirth.Game.Shell;

/// The one pulse that all countdowns listen to: once a second the time, as whole Unix seconds.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class CentralTimerBroadcaster : Component
{
    float timer;

    public static CentralTimerBroadcaster? Instance => GameHost.Single<CentralTimerBroadcaster>();

    public Signal<long> OnTick { get; } = new();
    public float TickInterval { get; init; } = 1;
    public bool Paused { get; init; }

    protected override void OnUpdate()
    {
        if (Paused) return;
        timer += Clock.Delta;
        if (timer < TickInterval) return;
        timer -= TickInterval;
        OnTick.Send(Clock.Unix);
    }
}
