using Roadmirth.World;

namespace Roadmirth.Game.Props;

public enum NPCBehaviorType { Idle, Talking, WritingNotes, ClearingTraffic, DrinkingTea, UsingPhone, Sitting, ReadingNewspaper, LookingAround, Resting, Action }

/// How one person does one thing: a motion for a while, then perhaps another, again and again.
public sealed class NPCBehaviorConfig
{
    public NPCBehaviorType type { get; init; }
    public string animationName { get; init; } = "";
    public float minDuration { get; init; } = 2;
    public float maxDuration { get; init; } = 5;
    public string secondaryAnimation { get; init; } = "";
    public float secondaryAnimationTime { get; init; }
    /// Whether the two events are told.
    public bool isAction { get; init; }
    /// Rain keeps him from it.
    public bool needsFairWeather { get; init; }
    public Signal OnAnimationStart { get; } = new();
    public Signal OnAnimationEnd { get; } = new();

    public static NPCBehaviorConfig Of(Behavior behavior) => new()
    {
        type = Enum.Parse<NPCBehaviorType>(behavior.Type), animationName = behavior.Motion, minDuration = (float)behavior.MinSeconds, maxDuration = (float)behavior.MaxSeconds,
        secondaryAnimation = behavior.Then, secondaryAnimationTime = (float)behavior.ThenSeconds, isAction = behavior.Type == nameof(NPCBehaviorType.Action), needsFairWeather = behavior.Fair,
    };
}
