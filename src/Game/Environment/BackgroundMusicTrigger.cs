namespace Roadmirth.Game.Environment;

/// A place in the world that brings music when the player comes by.
public sealed class BackgroundMusicTrigger : Component
{
    Routine suppressionRoutine;

    public BackgroundMusicContext context { get; init; } = BackgroundMusicContext.Gameplay;
    public bool restartIfSameContext { get; init; }
    public float playChance { get; init; } = 1;
    /// Blank: whoever comes.
    public string playerTag { get; init; } = "Player";
    public uint playerLayerMask { get; init; } = uint.MaxValue;
    public bool triggerOnce { get; init; } = true;
    public float cooldownSeconds { get; init; } = 120;
    public bool cooldownOnChanceFail { get; init; } = true;
    /// They keep silent for a while after this one has played.
    public Group<BackgroundMusicTrigger> linkedTriggers { get; } = new();
    public bool suppressLinkedTriggersOnPlay { get; init; } = true;
    public float linkedSuppressionSeconds { get; init; } = 120;
    public bool debugLogs { get; init; }

    public bool hasTriggered { get; private set; }
    public bool suppressed { get; private set; }
    double nextAllowedTime;

    protected override void OnEnter(Collider other) => TryPlayFrom(other.Thing);

    public void TryPlayFrom(Thing? triggerObject)
    {
        if (triggerObject is { } comes && IsPlayer(comes)) TryPlay();
    }

    bool IsPlayer(Thing comes) =>
        (string.IsNullOrWhiteSpace(playerTag) || comes.Tag.Name == playerTag || comes.Root.Tag.Name == playerTag)
        && ((comes.Layer.Mask | comes.Root.Layer.Mask) & playerLayerMask) != 0;

    public void TryPlay()
    {
        var music = BackgroundMusicManager.Instance;
        string? skipped =
            suppressed ? "suppressed by linked trigger."
            : triggerOnce && hasTriggered ? "already triggered once."
            : Clock.RealNow < nextAllowedTime ? "cooldown."
            : music is null ? "BackgroundMusicManager missing."
            : context == BackgroundMusicContext.Gameplay && !music.CanPlayGameplayMusic() ? "gameplay music manager cooldown."
            : null;
        if (skipped != null) { Tell($"Skipped: {skipped}"); return; }

        bool plays = Game.Random.Between(0, 1) <= playChance;
        if (plays || cooldownOnChanceFail) nextAllowedTime = Clock.RealNow + Math.Max(0, cooldownSeconds);
        if (!plays) { Tell("Skipped: chance failed."); return; }
        music!.PlayContext(context, restartIfSameContext);
        hasTriggered = true;
        if (suppressLinkedTriggersOnPlay) foreach (var linked in linkedTriggers) if (linked != this) linked.Suppress(linkedSuppressionSeconds);
        Tell($"Played {context} music.");
    }

    public void Suppress(float duration)
    {
        if (duration <= 0) return;
        suppressionRoutine.Stop();
        suppressionRoutine = Hold(duration);
    }

    async Routine Hold(float duration)
    {
        suppressed = true;
        await RealSeconds(duration);
        suppressed = false;
    }

    public void ClearSuppression()
    {
        suppressionRoutine.Stop();
        suppressed = false;
    }

    void Tell(string what) { if (debugLogs) Game.Log.Info($"[BackgroundMusicTrigger] {Thing.Name}: {what}"); }
}
