namespace Roadmirth.Game.Foundation;

/// What the counters say about a player, from 0 to 100.
static class PlayerMetrics
{
    public static float Frustration(int failed, int completed, int abandoned) =>
        failed + completed + abandoned is var all and not 0 ? 100 * Part((.6f * failed + abandoned) / all) : 0;

    public static float Engagement(PlayerData data) => 100 * Part(
        .3f * Part(data.missionsCompleted / 10f)
        + .4f * Part(data.avgSessionLengthSeconds / 900)
        + .2f * Part((data.rewardedAdsWatched + data.freeRewardsClaimed) / 10f)
        + .1f * Part((float)data.coinsSpent / Math.Max(data.coinsEarned, 1)));

    static float Part(float value) => Math.Clamp(value, 0, 1);

    /// Money and counters stop at the end of their range, and never jump to the other one.
    public static int Sum(int a, int b) => (int)Math.Clamp((long)a + b, int.MinValue, int.MaxValue);
}
