/*
 * Reports how far the player has come, as user properties and as a progression_snapshot event.
 * Level, purchases and segment come from PlayerDataManager, money from PlayerEconomyManager, and
 * owned things from the CountPossessions delegate, which other code has to set. Initialize also
 * calls RefreshCoreUserProperties once the service is ready.
 */
using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// What the player owns, as far as statistics ask. The garages and properties know it.
public sealed record Possessions(int Trucks, int Garages, string ActiveTruckId, int Properties);

/// How far the player has come.
public sealed partial class FirebaseAnalyticsManager
{
    /// <summary>
    /// The starting delegate returns null, so callers can invoke it before anyone has set a real
    /// one.
    /// </summary>
    sealed class State { public Func<Possessions?> CountPossessions = () => null; }

    /// Null while nothing is owned yet.
    public static Func<Possessions?> CountPossessions
    {
        get => GameHost.State<State>().CountPossessions;
        set => GameHost.State<State>().CountPossessions = value;
    }

    /// "Newbie", "Spender" and so on.
    public static string GetCurrentPlayerSegment() =>
        PlayerDataManager.Instance is { PlayerData: { } data } owner ? owner.EvaluatePlayerSegment(data).ToString() : "unknown";

    public static void RefreshProgressionUserProperties() => RefreshCoreUserProperties();

    public static void RefreshCoreUserProperties()
    {
        // Returning early loses nothing, as Initialize runs this again when it becomes ready.
        if (!EnsureInstance().isReady) return;
        if (PlayerDataManager.Instance?.PlayerData is { } data)
        {
            SetUserProperty("player_level", Text(data.profile.currentLevel));
            SetUserProperty("payer_type", data.HasMadePurchase ? "payer" : "non_payer");
            SetUserProperty("player_segment", GetCurrentPlayerSegment());
        }
        var owned = CountPossessions();
        if (owned != null)
        {
            SetUserProperty("owned_truck_count", Text(owned.Trucks));
            SetUserProperty("owned_garage_count", Text(owned.Garages));
            SetUserProperty("active_truck_id", owned.ActiveTruckId);
        }
        // Stands outside the null check, so a count of 0 goes out even when nothing is owned,
        // while the truck and garage properties are then left as they were.
        SetUserProperty("owned_property_count", Text(owned?.Properties ?? 0));
    }

    public static void LogProgressionSnapshot(string source)
    {
        // Does nothing before the service is ready, but the event below is still queued; it
        // carries its own copy of the figures, with zeros for missing sources.
        RefreshCoreUserProperties();
        var (data, owned) = (PlayerDataManager.Instance?.PlayerData, CountPossessions());
        LogEvent("progression_snapshot", new Dictionary<string, object?>
        {
            ["source"] = string.IsNullOrEmpty(source) ? "unknown" : source,
            ["player_level"] = data?.profile.currentLevel ?? 0,
            ["money"] = PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0,
            ["owned_truck_count"] = owned?.Trucks ?? 0,
            ["owned_garage_count"] = owned?.Garages ?? 0,
            ["owned_property_count"] = owned?.Properties ?? 0,
            ["completed_jobs"] = data?.missionsCompleted ?? 0,
            ["iap_purchases"] = data?.iapPurchases ?? 0,
            ["player_segment"] = GetCurrentPlayerSegment(),
        });
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
