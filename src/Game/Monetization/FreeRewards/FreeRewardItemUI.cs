/*
 * Lists the free rewards as rows, each with a button that hands the claim to FreeRewardsManager.
 * All decides which rows there are, and the page puts them into its column. Rows of the one-time
 * rewards don't change by themselves: a claim sends the manager's Changed, and the page then
 * throws all rows away and builds new ones.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// One offer of the free rewards: what it is, what it pays, and the button that fetches it.
sealed class FreeRewardItemUI : Layer
{
    static readonly Font title = new(21, 28, 700, -.01f), pays = new(28, 34, 800, -.02f, true), wait = new(15, 20, 600, 0, true);
    static readonly Skin icon = new(new Paint { Fill = new(0xFFF6E6, .08f), Radius = 28, Ink = Look.Cream2 });

    public Button ClaimButton { get; }

    /// <summary>
    /// No pay is shown for 0 money, as with the chat page, which is opened without a reward.
    /// </summary>
    FreeRewardItemUI(string sign, Words says, int money, Button claim, Node? below = null)
    {
        ClaimButton = claim.Big();
        Add(new Row(22,
            new Layer(new Sign(sign, 28).Pin()).Size(56, 56).Looks(icon),
            new Column(4, new Text(says, title).Fits(), below).Grow(),
            money > 0 ? new Text(((Words)"+ {0}").With(MoneyFormatter.Format(money)), pays).Whole() : null,
            ClaimButton.AtLeast(220)));
        this.Pad(26, 0).Height(112).Looks(Look.Card);
    }

    static FreeRewardsManager? Rewards => FreeRewardsManager.Instance;

    /// Those that have an address, and the ad for who needs it.
    public static IEnumerable<FreeRewardItemUI> All()
    {
        // Without a manager there are no rows and the page is empty. Once relies on this check
        // when it reads Rewards again.
        if (Rewards is not { } rewards) yield break;
        if (RewardedOffer.IsNeeded) yield return Film(rewards);
        var pages = GlobalSettings.Instance;
        if (pages.ratingPage != "") yield return Once(FreeRewardType.RateGame, "star", Q.Rate, rewards.rateGameReward, Q.RateGo, rewards.ClaimRateGameReward);
        if (pages.followPage != "") yield return Once(FreeRewardType.FollowInstagram, "heart", Q.Follow, rewards.followInstagramReward, Q.FollowGo, rewards.ClaimFollowInstagramReward);
        if (pages.chatPage != "") yield return new("globe", Q.Chat, 0, new Button(Q.ChatGo, FreeRewardsManager.OpenDiscordPage));
    }

    static FreeRewardItemUI Once(FreeRewardType type, string sign, Words says, int money, Words go, Action claim)
    {
        // Read once, while the row is built. The button turns to "Claimed" only because Refresh
        // builds another row after the claim.
        bool isClaimed = Rewards!.IsOneTimeRewardClaimed(type);
        return new(sign, says, money, new Button(isClaimed ? Words.Fixed("Claimed") : go, claim) { Enabled = !isClaimed });
    }

    static FreeRewardItemUI Film(FreeRewardsManager rewards)
    {
        var cooldown = new Text("", wait).Dim().Whole();
        // Polled, since the time runs down without any Changed. 125 seconds left read as 02:05,
        // and at 0 the line disappears.
        cooldown.Poll(rewards.GetRewardedAdCooldownRemaining, static (text, left) =>
        {
            text.Visible = left > 0;
            text.Words = string.Format(GameHost.Current.Texts.Culture, GameHost.Current.Texts.Get("next ad in {0:00}:{1:00}"), left / 60, left % 60);
        });
        var watch = RewardedOffer.Button(Q.WatchGo, rewards.WatchRewardedAdForMoney, rewards.IsRewardedAdAvailable);
        return new("video", Q.Watch, rewards.rewardedAdReward, watch, cooldown);
    }
}

/// All of them.
sealed class FreeRewardsPage : Layer
{
    readonly Column items = new(12);

    /// <summary>
    /// Passes over claimed rows and an ad that isn't available; null when no button can be pressed.
    /// </summary>
    public Node? First => items.Children.OfType<FreeRewardItemUI>().FirstOrDefault(static item => item.ClaimButton.Enabled)?.ClaimButton;

    public bool IsEmpty => items.Children.Count == 0;

    public FreeRewardsPage() => Add(items);

    protected override void OnAttached() => FreeRewardsManager.Instance?.Changed.Listen(this, Refresh);

    /// <summary>
    /// Clears first, so it may be called any number of times without doubling a row.
    /// </summary>
    public void Refresh()
    {
        items.Clear();
        foreach (var item in FreeRewardItemUI.All()) items.Add(item);
    }
}
