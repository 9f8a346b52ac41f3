using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// A film that somebody offers for a reward: asks for one at a time, and tells why there is none.
/// `readonly RewardedOffer freeRepair = new("FreeVehicleRepair", nameof(VehicleDamageManager), "free repair");`
public sealed class RewardedOffer(string placement, string owner, string name)
{
    public bool IsInProgress { get; private set; }
    /// Otherwise its button is pale.
    public static bool IsReady => AdMobManager.Instance is { } ads && ads.IsRewardedReady();
    /// A film helps out whose purse is empty. Everybody else plays a game that he has paid for, and meets none.
    public static bool IsNeeded => IsNeededFor(0);
    /// Or who can't pay what it would spare him.
    public static bool IsNeededFor(int price) => PlayerEconomyManager.Instance?.CanAfford(Math.Max(price, GlobalSettings.Instance.adsBelowMoney)) != true;

    /// Its button. While no film is at hand it is pale, and says when there will be one.
    public static Button Button(Words words, Action clicked, Func<bool>? may = null) => new Button(words, clicked, "video").Poll(() => (Wait: Minutes(), IsWanted: may?.Invoke() != false), (button, now) =>
        (button.Enabled, button.Words) = (now is (0, true), now.Wait is null or 0 ? words : AdWords.InMinutes.With(now.Wait)));

    /// On the road a notice promises nothing while there is no film, or no need for one.
    public static AlertScreen Promising(AlertScreen notice) => notice.Poll(static () => IsReady && IsNeeded, static (notice, isReady) => notice.Message.Visible = notice.Answer!.Visible = isReady);

    /// Only while there is need for one.
    public static Button IfNeeded(Button offer, Func<int>? price = null) => offer.Poll(() => IsNeededFor(price?.Invoke() ?? 0), static (button, isNeeded) => button.Visible = isNeeded);

    /// Until there is a film; none while nobody knows.
    public static int? Minutes() => IsReady ? 0 : AdMobManager.Instance is { UntilRewarded: { Ticks: > 0 } left } ? (int)Math.Ceiling(left.TotalMinutes) : null;

    public bool Show(Action onRewardEarned)
    {
        var log = GameHost.Current.Log;
        if (IsInProgress) { log.Info($"[{owner}] {char.ToUpperInvariant(name[0])}{name[1..]} rewarded ad already in progress."); return false; }
        if (AdMobManager.Instance is not { } ads) { log.Warn($"[{owner}] Cannot show {name} rewarded ad. AdMobManager is missing."); return false; }
        if (!ads.IsRewardedReady()) { ads.LoadRewarded(); return false; }
        IsInProgress = true;
        if (ads.ShowRewarded(placement, onRewardEarned, () => IsInProgress = false)) return true;
        IsInProgress = false;
        log.Info($"[{owner}] {char.ToUpperInvariant(name[0])}{name[1..]} rewarded ad was not shown.");
        return false;
    }
}
