/*
 * Turns a level and one random draw into a difficulty, and a difficulty into a factor for the pay.
 */
namespace Roadmirth.Game.Jobs;

/// How difficult a job is, by the player's level.
public static class JobDifficultyResolver
{
    /// <summary>
    /// Rows must rise by Until, as the first that reaches the level is taken; the last one catches
    /// all the rest. What Easy and Medium leave of 1 is the share of Hard.
    /// </summary>
    static readonly (int Until, float Easy, float Medium)[] weights =
        [(3, 1, 0), (5, .8f, .2f), (7, .65f, .35f), (9, .5f, .4f), (12, .4f, .45f), (16, .3f, .45f), (20, .25f, .45f), (int.MaxValue, .25f, .4f)];

    public static JobDifficulty PickByPlayerLevel(int playerLevel) => Pick(playerLevel, GameHost.Current.Random.Share());

    /// Draws run from 0 up to, but not including, 1.
    internal static JobDifficulty Pick(int playerLevel, float drawn)
    {
        var (_, easy, medium) = weights.First(row => playerLevel <= row.Until);
        // At level 10 a draw of .3 is easy, .5 medium and .9 hard, since .4 + .45 = .85.
        return drawn < easy ? JobDifficulty.Easy : drawn < easy + medium ? JobDifficulty.Medium : JobDifficulty.Hard;
    }

    public static float GetPayoutMultiplier(JobDifficulty difficulty) => difficulty switch { JobDifficulty.Hard => 1.1f, JobDifficulty.Medium => 1.05f, _ => 1 };
}
