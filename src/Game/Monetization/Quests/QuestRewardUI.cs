/*
 * Shows the reward of the day beside the daily quests. The countdown polls the time left by
 * itself, but the parts, texts and button change only when Refresh is called, which QuestScreen
 * does. A press on the button claims through DailyQuestManager and then sends Claimed, which
 * brings the screen back to Refresh.
 */
namespace Roadmirth.Game.Monetization;

/// What the day brings, how much is missing, and how long there is time.
sealed class QuestRewardUI : Layer
{
    static readonly Font timer = new(15, 20, 600, 0, true), reward = new(34, 40, 800, -.02f);
    readonly Text rewardText = new Text("", reward).Aligned(Align.Center).Lines(2).Fits(), progressText = new Text("", Font.Strong).Aligned(Align.Center).Whole();
    /// <summary>
    /// One bar for each quest that the reward needs, so their number follows QuestRules.Enough.
    /// </summary>
    readonly Bar[] parts = [.. Enumerable.Range(0, QuestRules.Enough).Select(static _ => new Bar(Look.Road, 12))];

    public Button claimButton { get; }
    public Signal Claimed { get; } = new();

    static DailyQuestManager? Quests => DailyQuestManager.Instance;

    public QuestRewardUI()
    {
        claimButton = new Button("", OnClaimButtonPressed).Big().Go();
        Add(new Column(0,
            new Text("", timer).Dim().Aligned(Align.Center).Show(Left, Countdown),
            new Photo(StorePictures.Of("money-2.png")).Height(198).Pad(0, 24, 0, 0),
            rewardText.Pad(0, 18, 0, 0),
            new Row(8, [.. parts.Select(static part => part.Grow())]).Pad(0, 26, 0, 12),
            progressText,
            new Spacer(), claimButton));
        this.Pad(28).Looks(Look.Panel);
    }

    /// Whole seconds, so that it is written once a second.
    static long Left() => Quests is { } quests ? (long)Math.Floor((quests.GetNextResetTime() - GameHost.Current.Clock.Utc).TotalSeconds) : 0;

    /// <summary>
    /// Zero stands both for a reset that is due and for no manager, and gives the "soon" text. 3725
    /// seconds read 01:02:05.
    /// </summary>
    static Words Countdown(long seconds)
    {
        if (seconds <= 0) return Q.Soon;
        var left = TimeSpan.FromSeconds(seconds);
        return string.Format(GameHost.Current.Texts.Culture, GameHost.Current.Texts.Get("Resets in {0:D2}:{1:D2}:{2:D2}"), left.Hours, left.Minutes, left.Seconds);
    }

    public void Refresh()
    {
        if (Quests is not { } quests) return;
        // A day has four quests but the reward needs three, so a fourth completed one still reads
        // as 3.
        int done = Math.Min(quests.GetCompletedDailyCount(), QuestRules.Enough);
        for (int i = 0; i < parts.Length; i++) parts[i].Value = i < done ? 1 : 0;
        // The 3 is part of the text's key, so it doesn't follow QuestRules.Enough.
        progressText.Words = Words.Fixed("{0} / 3 Completed").With(done);
        rewardText.Words = Q.RewardOf(quests.GetDailyReward());
        (claimButton.Enabled, claimButton.Words) = (quests.CanClaimDailyReward(), quests.IsDailyRewardClaimed ? Q.IsClaimed : quests.CanClaimDailyReward() ? Q.Claim : Q.Objectives);
    }

    public void OnClaimButtonPressed()
    {
        // The claim goes before the signal, so that listeners read the state after it.
        Quests?.ClaimDailyReward();
        Claimed.Send();
    }
}
