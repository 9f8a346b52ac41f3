/*
 * Keeps a person busy in one place by repeating a main motion and, if there is one, a second
 * motion after it. Enabling picks the config for currentBehavior and starts BehaviorLoop;
 * disabling, or SetAnimationActive(false), stops it. Both switches must be on for the loop to run,
 * and each start stops the old loop first, so just one drives the animator.
 */
namespace Roadmirth.Game.Props;

/// Somebody who stays where he is and is busy there.
public sealed class NPCBehaviorController : Component
{
    const float fades = .35f; // seconds

    Routine loopRoutine;

    public NPCBehaviorType currentBehavior { get; init; }
    public IReadOnlyList<NPCBehaviorConfig> behaviorConfigs { get; init; } = [];
    /// They are at it together: one comes with the other.
    public Thing? companion { get => field.IfAlive; set; }
    public NPCBehaviorConfig? activeConfig { get; private set; }
    public bool isPerforming { get; private set; }
    public bool animationActive { get; private set; } = true;
    /// <summary>
    /// Looked up on first use, and again if the one it held is gone.
    /// </summary>
    Animator? animator { get => field.IfAlive ?? (field = Thing.Down<Animator>()); set; }

    /// One who idles and has nothing else to do needs no loop.
    bool IsBusy => activeConfig != null && (currentBehavior != NPCBehaviorType.Idle || activeConfig.secondaryAnimation != "");

    /// He would rather be at home.
    public bool IsRainedOff => Game.Stage.Air.Rain > .05f && GetConfig(currentBehavior) is { needsFairWeather: true };

    /// <summary>
    /// Bystander switches this component off and on when somebody has to step aside, so the loop
    /// begins anew here with the main motion.
    /// </summary>
    protected override void OnEnabled()
    {
        if (!animationActive) return;
        activeConfig = GetConfig(currentBehavior);
        if (activeConfig == null) Game.Log.Warn($"[NPCBehaviorController] No behavior config found for {currentBehavior}.");
        else if (IsBusy) StartBehavior();
    }

    protected override void OnDisabled() => Stop();

    public void StartBehavior()
    {
        if (!animationActive) return;
        Stop();
        if (activeConfig != null) loopRoutine = BehaviorLoop();
    }

    /// By the area that he belongs to.
    public void SetAnimationActive(bool enable)
    {
        animationActive = enable;
        animator?.Enabled = enable;
        if (!enable) { Stop(); return; }
        // While the component isn't running only the flag is kept, and OnEnabled starts the loop
        // later.
        if (!IsRunning) return;
        // Still empty if the area was inactive when OnEnabled ran, as that returns before it
        // chooses a config.
        activeConfig ??= GetConfig(currentBehavior);
        if (!loopRoutine.IsRunning && IsBusy) StartBehavior();
    }

    /// <summary>
    /// The first config of the type wins; later ones of the same type are not reached.
    /// </summary>
    NPCBehaviorConfig? GetConfig(NPCBehaviorType type)
    {
        foreach (var config in behaviorConfigs) if (config.type == type) return config;
        return null;
    }

    /// <summary>
    /// Cuts the loop off wherever it waits, so an action stopped halfway sends no OnAnimationEnd.
    /// </summary>
    void Stop()
    {
        isPerforming = false;
        loopRoutine.Stop();
    }

    async Routine BehaviorLoop()
    {
        while (animator != null && activeConfig is { } config)
        {
            isPerforming = true;
            if (config.isAction && IsRainedOff) { await Rest(config); continue; }
            if (animator.Current.State != config.animationName || animator.Next != null) animator.CrossFade(config.animationName, fades); // else he goes on, and nobody moves in step with his neighbour
            if (config.isAction) config.OnAnimationStart.Send();
            await Seconds(Game.Random.Between(config.minDuration, config.maxDuration));
            if (config.isAction) config.OnAnimationEnd.Send();
            await Rest(config);
            isPerforming = false;
            // Gives up a frame even if the durations are zero and there is no second motion, so
            // such a round can't hold up the game.
            await NextFrame;
        }
    }

    async Routine Rest(NPCBehaviorConfig config)
    {
        if (config.secondaryAnimation == "") return;
        if (animator is { } moves && (moves.Current.State != config.secondaryAnimation || moves.Next != null)) moves.CrossFade(config.secondaryAnimation, fades);
        // One to three seconds come on top of the set time: 2 gives between 3 and 5, which keeps
        // neighbours from falling into step.
        await Seconds(config.secondaryAnimationTime + Game.Random.Between(1, 3));
    }
}
