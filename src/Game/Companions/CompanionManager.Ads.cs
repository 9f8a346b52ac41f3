using System.Globalization;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Game.Companions;

/// Bond for ads: a few, then a pause.
public static partial class CompanionManager
{
    const string adsUsed = prefix + "ads_used", adLock = prefix + "ad_lock_until";

    /// Unix seconds.
    public static long UtcNow => new DateTimeOffset(GameHost.Current.Clock.Utc, TimeSpan.Zero).ToUnixTimeSeconds();

    static long LockedUntil => long.TryParse(SaveSystem.GetString(adLock), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long until) ? until : 0;
    static long Cooldown => (long)Math.Min(AdCooldownHours * 3600, int.MaxValue);

    public static int AdsLeft
    {
        get
        {
            RollOver();
            return Math.Max(0, AdsPerWindow - SaveSystem.GetInt(adsUsed));
        }
    }

    public static TimeSpan AdTimeLeft
    {
        get
        {
            RollOver();
            return TimeSpan.FromSeconds(Math.Max(0, LockedUntil - UtcNow));
        }
    }

    public static bool CanWatchAd(string id) => IsAvailable(id) && !IsUnlocked(id) && !IsLevelLocked(id) && AdsLeft > 0;

    /// Done hears once whether it was watched to its end.
    public static void WatchAdForBond(string id, Action<bool> done)
    {
        bool isRewarded = false;
        if (CanWatchAd(id) && AdMobManager.Instance is { } ads) ads.ShowRewarded(adPlacement, Reward, () => done(isRewarded));
        else done(false);

        void Reward()
        {
            isRewarded = true;
            GrantAdReward(id);
        }
    }

    public static void GrantAdReward(string id)
    {
        if (!CanWatchAd(id)) return;
        using (SaveSystem.Batch())
        {
            int used = SaveSystem.GetInt(adsUsed) + 1;
            SaveSystem.SetInt(adsUsed, used);
            if (used >= AdsPerWindow) SetLock(UtcNow + Cooldown);
            AddBond(id, AdBond, BondSource.Ad);
            Save();
        }
        OnAdStateChanged.Send();
    }

    /// A lock that lasts longer than any pause comes from a clock that was once set wrong. Without one that can be read nothing
    /// would ever bring back ads that are used up.
    static void RollOver()
    {
        long until = LockedUntil;
        if (until > UtcNow ? until - UtcNow <= Cooldown : until <= 0 && SaveSystem.GetInt(adsUsed) < AdsPerWindow) return;
        SaveSystem.SetInt(adsUsed, 0);
        SetLock(0);
        Save();
        OnAdStateChanged.Send();
    }

    static void SetLock(long until) => SaveSystem.SetString(adLock, until.ToString(CultureInfo.InvariantCulture));
}
