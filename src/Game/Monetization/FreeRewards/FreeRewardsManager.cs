/*
 * Pays out the free rewards and remembers in the save what was claimed. A one-time reward is paid
 * after its page has opened and is marked by a key of its own. Ads are counted up to a limit; the
 * ad that fills the count also saves the time, and the rest is measured from there. Both ways end
 * in Pay, which adds the money, runs the caller's note and tells listeners through Changed.
 */
using System.Globalization;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Monetization;

/// <summary>
/// The names become part of the save keys, such as "free_reward_RateGame": a renamed member would
/// make its reward claimable again.
/// </summary>
public enum FreeRewardType { RateGame, FollowInstagram, WatchAd }

/// Money for nothing: once for a look at a page outside of the game, and now and then for an ad.
[Single(Second.RemovesItsObject)]
public sealed class FreeRewardsManager : Component
{
    const string REWARDED_AD_PLACEMENT = "FreeRewardMoney", AD_CLAIM_COUNT_KEY = "free_reward_ad_claim_count", AD_LAST_CLAIM_TIME = "free_reward_ad_last_time";

    readonly RewardedOffer film = new(REWARDED_AD_PLACEMENT, nameof(FreeRewardsManager), "free money");

    public static FreeRewardsManager? Instance => GameHost.Single<FreeRewardsManager>();

    public int rateGameReward { get; init; } = 500;
    public int followInstagramReward { get; init; } = 500;
    public int rewardedAdReward { get; init; } = 300;
    /// Seconds.
    public int rewardedAdCooldown { get; init => field = Math.Max(0, value); } = 600;
    /// <summary>
    /// At least 1, because with 0 an empty count would already pass for a full one.
    /// </summary>
    public int rewardedAdsBeforeCooldown { get; init => field = Math.Max(1, value); } = 1;

    /// Something was claimed.
    public Signal Changed { get; } = new();

    long Now => new DateTimeOffset(Clock.Utc).ToUnixTimeSeconds();

    // ---- Once ----

    static string KeyOf(FreeRewardType type) => $"free_reward_{type}";
    public bool IsOneTimeRewardClaimed(FreeRewardType type) => SaveSystem.GetInt(KeyOf(type)) == 1;

    public void ClaimRateGameReward() => Claim(FreeRewardType.RateGame, rateGameReward, GlobalSettings.Instance.ratingPage);
    public void ClaimFollowInstagramReward() => Claim(FreeRewardType.FollowInstagram, followInstagramReward, GlobalSettings.Instance.followPage);
    public static void OpenInstagramPage() => GarageUIHandler.OpenPage(GlobalSettings.Instance.followPage);
    public static void OpenDiscordPage() => GarageUIHandler.OpenPage(GlobalSettings.Instance.chatPage);

    /// Paid once he sees the page. Who couldn't may try again.
    async Routine Claim(FreeRewardType type, int money, string page)
    {
        if (IsOneTimeRewardClaimed(type)) { Game.Log.Info($"{type} reward already claimed"); return; }
        // Asked again after the wait: a second press may have started another claim while the page
        // was opening, and only the first to come back is paid.
        if (!await GarageUIHandler.OpenPage(page) || IsOneTimeRewardClaimed(type)) return;
        Pay(money, () => SaveSystem.SetInt(KeyOf(type), 1));
    }

    void Pay(int money, Action note)
    {
        // Money and note go into one batch. Changed waits until it is closed, so a page that
        // rebuilds itself finds the claim already noted.
        using (SaveSystem.Batch())
        {
            PlayerEconomyManager.Instance?.AddMoney(money, notify: true, playSound: true);
            Game.Log.Info(string.Create(CultureInfo.InvariantCulture, $"Free reward granted: {money}"));
            note();
            PlayerDataManager.Instance?.SaveDataImmediate();
        }
        Changed.Send();
    }

    // ---- For an ad ----

    public int GetRewardedAdsAllowedBeforeCooldown() => rewardedAdsBeforeCooldown;
    public int GetRewardedAdsRemainingBeforeCooldown() => rewardedAdsBeforeCooldown - GetRewardedAdsWatchedBeforeCooldown();

    /// <summary>
    /// Reading can also write: a full count whose rest is over is set back to 0 and saved. With a
    /// limit of 3 and 600 seconds, a count of 3 stays 3 at 599 seconds and becomes 0 at 600. The
    /// saved time may stay, as it is looked at only while the count is full.
    /// </summary>
    public int GetRewardedAdsWatchedBeforeCooldown()
    {
        int watched = Math.Clamp(SaveSystem.GetInt(AD_CLAIM_COUNT_KEY), 0, rewardedAdsBeforeCooldown);
        if (watched < rewardedAdsBeforeCooldown || SinceLast() < rewardedAdCooldown) return watched;
        SaveSystem.SetInt(AD_CLAIM_COUNT_KEY, 0);
        SaveSystem.SaveToDisk();
        return 0;
    }

    /// What can't be read is long ago, and so is what a wrong clock put into the future.
    long SinceLast() => long.TryParse(SaveSystem.GetString(AD_LAST_CLAIM_TIME), CultureInfo.InvariantCulture, out long last) && last > 0 && last <= Now ? Now - last : long.MaxValue;

    /// Seconds.
    public int GetRewardedAdCooldownRemaining() =>
        GetRewardedAdsWatchedBeforeCooldown() < rewardedAdsBeforeCooldown ? 0 : (int)Math.Max(0, rewardedAdCooldown - SinceLast());

    public bool IsRewardedAdAvailable() => !film.IsInProgress && RewardedOffer.IsReady && GetRewardedAdCooldownRemaining() == 0;

    public void WatchRewardedAdForMoney()
    {
        if (GetRewardedAdCooldownRemaining() > 0) Game.Log.Info("Rewarded ad on cooldown");
        else film.Show(GrantRewardedAd);
    }

    void GrantRewardedAd()
    {
        Pay(rewardedAdReward, () =>
        {
            // With a limit of 2, the first ad saves only the count 1; the second saves 2 and the
            // time, which begins the rest.
            int watched = Math.Min(GetRewardedAdsWatchedBeforeCooldown() + 1, rewardedAdsBeforeCooldown);
            SaveSystem.SetInt(AD_CLAIM_COUNT_KEY, watched);
            if (watched == rewardedAdsBeforeCooldown) SaveSystem.SetString(AD_LAST_CLAIM_TIME, Now.ToString(CultureInfo.InvariantCulture));
            PlayerDataManager.Instance?.OnRewardedAdWatched();
            PlayerDataManager.Instance?.OnFreeRewardClaimed();
        });
    }
}
