namespace Roadmirth.Game.Monetization;

/// Quests that a delivery has completed: they stand on the reward screen until he goes on.
static class QuestNews
{
    sealed class State { public readonly List<QuestProgress> Waiting = []; }

    public static void Tell(IEnumerable<QuestProgress> done) => GameHost.State<State>().Waiting.AddRange(done);

    /// Whoever takes them shows them.
    public static IReadOnlyList<QuestProgress> Take()
    {
        var waiting = GameHost.State<State>().Waiting;
        var all = waiting.ToArray();
        waiting.Clear();
        return all;
    }
}
