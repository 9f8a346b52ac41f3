using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Foundation;

/// The player's purse: whole dollars. It refuses nothing: who sells asks CanAfford first, and bills may leave a debt.
[Order(-800), Single(Second.RemovesItself, Stays = true)]
public sealed class PlayerEconomyManager : Component
{
    public static PlayerEconomyManager? Instance => GameHost.Single<PlayerEconomyManager>();
    static PlayerData? Record => PlayerDataManager.Instance?.PlayerData;

    public Live<int> Money { get; } = new(0);
    public int PlayerCurrentMoney => Money.Now;
    /// The new balance, also when somebody added nothing or the save was loaded.
    public Signal<int> OnMoneyChanged { get; } = new();
    /// What came or went, where the player is to notice.
    public Signal<int> OnMoneyChangedNotify { get; } = new();

    public SFXType addMoneySfx { get; init; } = SFXType.MoneyAdd;
    public SFXType spendMoneySfx { get; init; } = SFXType.MoneySpent;

    protected override void OnCreated()
    {
        if (PlayerDataManager.Instance is not { } owner) return;
        Money.Now = owner.PlayerData.profile.currentMoney; // whoever pays before the first frame adds to it
        owner.Reloaded.Listen(this, LoadMoney);
    }

    protected override void OnStart() => LoadMoney();

    public bool CanAfford(int money) => PlayerCurrentMoney >= money;

    public void AddMoney(int amount, bool notify, bool playSound)
    {
        Change(amount);
        PlayerDataManager.Instance?.OnCoinsEarned(amount, save: false);
        OnMoneyChanged.Send(PlayerCurrentMoney);
        SavePlayerData();
        if (notify) OnMoneyChangedNotify.Send(amount);
        if (playSound) GameSfxManager.Instance?.PlaySFX(addMoneySfx, 1);
    }

    public void SpendMoney(int amount, bool notify)
    {
        Change(-amount);
        PlayerDataManager.Instance?.OnCoinsSpent(amount, save: false);
        OnMoneyChanged.Send(PlayerCurrentMoney);
        SavePlayerData();
        if (notify) NotifySpendMoney(amount);
    }

    /// Gives what was paid for, and takes the money: both reach the disk in one write. False when the player can't afford
    /// it, or when it can't be given; then he keeps his money.
    public bool Buy(int price, Action give, bool notify = true)
    {
        if (!CanAfford(price)) return false;
        using var together = SaveSystem.Batch();
        try { give(); }
        catch (Exception mistake)
        {
            Game.Log.Error(this, "a purchase", mistake);
            return false;
        }
        SpendMoney(price, notify);
        SaveSystem.SaveToDisk();
        return true;
    }

    /// For charges that are taken elsewhere.
    public void NotifySpendMoney(int amount)
    {
        OnMoneyChangedNotify.Send(-amount);
        GameSfxManager.Instance?.PlaySFX(spendMoneySfx, 1);
    }

    void Change(int by)
    {
        int money = PlayerMetrics.Sum(PlayerCurrentMoney, by);
        if (Record is { } record) record.profile.currentMoney = money;
        Money.Now = money;
    }

    public void ReloadMoneyFromPlayerData()
    {
        if (Record != null) LoadMoney();
        else Game.Log.Warn("[PlayerEconomyManager] Cannot reload money because player data is unavailable.");
    }

    void LoadMoney()
    {
        if (Record is { } record) Money.Now = record.profile.currentMoney;
        OnMoneyChanged.Send(PlayerCurrentMoney);
    }

    public static void SavePlayerData()
    {
        if (PlayerDataManager.Instance is { } owner) owner.SaveData();
        else GameHost.Current.Log.Warn("[PlayerEconomyManager] PlayerDataManager not found while saving.");
    }
}
