using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A tank that runs dry far from any pump: warnings while there is time, and a full one where he stands.
public sealed partial class FuelManager
{
    public const string fillFuelPopupKey = "FillFuelAlert", freeFuelPopupKey = "FillFuelFreeAlert";
    public const float outOfFuelThreshold = .1f, freeFuelPopupAutoCloseTime = 8;

    /// Seconds that the engine runs before anybody speaks of a low tank: who has just climbed in starts it first.
    const float settles = 5;

    static readonly float[] bands = [LowFuel, 20];

    readonly RewardedOffer freeFuel = new("FreeFuelFullTank", nameof(FuelManager), "free fuel");
    readonly bool[] offered = new bool[bands.Length];
    bool outOfFuelPopupShown, wasCranking;
    float runs;

    public FuelAlerts Alerts { get; } = new();

    /// He pays what a litre costs in this region.
    static float PriceHere => WorldPriceManager.Instance?.GetFuelPrice(WorldFrame.regionId) ?? 1;
    internal int FullTankCost => Tank is { } tank ? Pump.FullTank(tank.Capacity - tank.Amount, PriceHere) : 0;

    /// Beside his way, if he gets there with what is in his tank.
    internal static Thing? NextPump
    {
        get
        {
            const float thirstiest = .03f; // litres a metre, uphill with a heavy load
            if (RoadNavigator.Instance is not { } navigator) return null;
            float lasts = (Instance?.GetFuel() ?? 0) / thirstiest;
            return navigator.OnTheWay(MapPlaces.Pumps.Where(pump => navigator.MetresTo(pump.WorldPosition) < lasts)) ?? navigator.Nearest(MapPlaces.Pumps);
        }
    }

    static float? ToPump => NextPump is { } pump ? RoadNavigator.Instance?.MetresTo(pump.WorldPosition) : null;

    /// Who rolls in at one, or is led there, knows it.
    static bool HasFoundPump => MapGps.LeadsToPump || GameUiManager.Instance?.GetPopup(FuelStation.offerKey) is { IsOpen: true };

    public void ResetFreeFuelPopupThresholds() => Array.Clear(offered);
    public void CloseFillFuelPopup() => GameUiManager.Instance?.CloseAlert(fillFuelPopupKey);
    public void CloseFreeFuelPopup() => GameUiManager.Instance?.CloseAlert(freeFuelPopupKey);

    void WatchTank(FuelTank tank)
    {
        if (tank.Amount <= outOfFuelThreshold) OutOfFuel();
        else outOfFuelPopupShown = false;
        if (tank.Amount > LowFuel) { ResetFreeFuelPopupThresholds(); return; }
        int band = Array.FindLastIndex(bands, litres => tank.Amount <= litres);
        bool isShunting = vehicle?.Powertrain?.Transmission.Gear < 0; // who backs into a bay needs his eyes elsewhere
        if (offered[band] || pump.IsStarted || Panel.IsOpen || isShunting || runs < settles || HasFoundPump) return; // who stands at a pump knows it
        offered[band] = true;
        Alerts.TellLow(tank.Amount, ToPump);
        GameUiManager.Instance?.ShowAlert(freeFuelPopupKey, freeFuelPopupAutoCloseTime, freeFuelPopupAutoCloseTime, AlertPriority.High);
    }

    /// Once, until there is fuel again or he tries the starter.
    public void OutOfFuel()
    {
        if (outOfFuelPopupShown) return;
        outOfFuelPopupShown = true;
        Alerts.TellEmpty(FullTankCost);
        GameUiManager.Instance?.ShowAlert(fillFuelPopupKey, priority: AlertPriority.Critical, replaceCurrent: true);
    }

    void WatchEngine()
    {
        var engine = vehicle?.Powertrain?.Engine;
        runs = engine is { IsRunning: true } ? runs + Clock.Delta : 0;
        bool isCranking = engine is { IsCranking: true };
        if (isCranking && !wasCranking && GetFuel() <= outOfFuelThreshold)
        {
            outOfFuelPopupShown = false;
            OutOfFuel();
        }
        wasCranking = isCranking;
    }

    /// Whether he can afford it or not: nobody is left at the roadside.
    public void TryPayAndFillFullTank() => GameUiManager.Pay(FullTankCost, PayAndFill);

    void PayAndFill()
    {
        if (Tank is not { } tank) return;
        int cost = FullTankCost;
        if (cost > 0)
        {
            using var together = SaveSystem.Batch();
            FillUp(tank);
            PlayerEconomyManager.Instance?.SpendMoney(cost, notify: true);
            SaveSystem.SaveToDisk();
        }
        CloseFillFuelPopup();
    }

    public void TryWatchAdAndFillFullTank()
    {
        if (Tank is not { } tank) return;
        if (tank.Amount >= tank.Capacity) CloseBoth();
        else freeFuel.Show(() =>
        {
            FillUp(tank);
            CloseBoth();
            PlayerDataManager.Instance?.OnRewardedAdWatched();
            GameUiManager.Instance?.ShowSimpleDialogPopup("Fuel tank filled", 3, isAnswer: true);
        });
    }

    void FillUp(FuelTank tank) => SetFuelAmount(tank.Capacity, resetSessionTracking: true);

    void CloseBoth()
    {
        CloseFreeFuelPopup();
        CloseFillFuelPopup();
    }
}
