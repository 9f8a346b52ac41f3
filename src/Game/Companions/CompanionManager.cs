namespace Roadmirth.Game.Companions;

/// What became of a bond, by how much it rose, and by what.
public readonly record struct BondChange(string Id, int Bond, int Risen, string Source);

public static class BondSource
{
    public const string Pet = "pet", Money = "money", Ad = "ad", Debug = "debug";

    /// The player's own doing, for which he needs the pet's level.
    public static bool IsEarned(string source) => source is Pet or Money or Ad;
}

/// The player's pets: how close each is to him, which are his, what they are called, and who rides along. A bond grows by
/// petting, money or ads; at 100 the pet is his for good. Everything is read from the store each time.
public static partial class CompanionManager
{
    const string prefix = "companion_", oldEquipped = prefix + "equipped", adPlacement = "companion_bond";
    public const int MaxNameLength = 12, WholeBond = 100;

    static readonly CompanionDefinition.Kind[] kinds = Enum.GetValues<CompanionDefinition.Kind>();

    sealed class State
    {
        public Signal<BondChange> BondChanged { get; } = new();
        public Signal<string> Unlocked { get; } = new();
        public Signal<string> Renamed { get; } = new();
        public Signal<string> EquippedChanged { get; } = new();
        public Signal AdStateChanged { get; } = new();
        public float SpawnChance { get; set; } = -1;
        public CompanionDatabase Database { get; set; } = Content.Only<CompanionDatabase>();
    }

    static State Now => GameHost.State<State>();

    public static IReadOnlyList<CompanionDefinition.Kind> Kinds => kinds;

    // ---- What others hear of ----

    public static Signal<BondChange> OnBondChanged => Now.BondChanged;
    /// Right after the change that made it his.
    public static Signal<string> OnUnlocked => Now.Unlocked;
    public static Signal<string> OnRenamed => Now.Renamed;
    /// Who was just taken along; empty when somebody stays at home, and after another save was loaded.
    public static Signal<string> OnEquippedChanged => Now.EquippedChanged;
    public static Signal OnAdStateChanged => Now.AdStateChanged;

    [StartUp(Launch.BeforeFirstScene)]
    internal static void FollowSaves(GameHost game) => SaveSystem.Replaced.Listen(game, static () =>
    {
        OnEquippedChanged.Send("");
        OnAdStateChanged.Send();
    });

    // ---- The pets there are ----

    public static CompanionDatabase Database { get => Now.Database; internal set => Now.Database = value; }
    public static IReadOnlyList<CompanionDefinition> All => Database.pets;
    public static CompanionDefinition? Get(string id) => Database.Get(id);
    public static bool IsAvailable(string id) => Get(id) is { Available: true };

    // ---- What the operators can tune ----

    public static int BondPerPet => Within(FireRemoteConfig.COMPANION_BOND_PER_PET, 1, WholeBond);
    public static int MoneyCost => Within(FireRemoteConfig.COMPANION_MONEY_COST, 0, int.MaxValue);
    public static int MoneyBond => Within(FireRemoteConfig.COMPANION_MONEY_BOND, 1, WholeBond);
    public static int AdBond => Within(FireRemoteConfig.COMPANION_AD_BOND, 1, WholeBond);
    public static int AdsPerWindow => Within(FireRemoteConfig.COMPANION_ADS_PER_WINDOW, 1, int.MaxValue);
    public static float AdCooldownHours => Math.Max(0, FireRemoteConfig.COMPANION_AD_COOLDOWN_HOURS);
    /// From 0 on it holds instead of the operators' chance.
    public static float SpawnChanceOverride { get => Now.SpawnChance; set => Now.SpawnChance = value; }
    public static float SpawnChance => Math.Clamp(SpawnChanceOverride >= 0 ? SpawnChanceOverride : FireRemoteConfig.COMPANION_SPAWN_CHANCE, 0, 1);
    public static int SpawnPity => Within(FireRemoteConfig.COMPANION_SPAWN_PITY, 0, int.MaxValue);
    public static int MinLevel(string id) => Get(id) is { } pet ? Within(FireRemoteConfig.CompanionMinLevel(id, pet.minLevel), 1, int.MaxValue) : 1;

    static int Within(long value, int least, int most) => (int)Math.Clamp(value, least, most);

    // ---- Bond ----

    public static int PlayerLevel => PlayerDataManager.Level;
    public static bool IsUnlocked(string id) => SaveSystem.GetBool(prefix + "unlocked_" + id);
    public static bool IsLevelLocked(string id) => !IsUnlocked(id) && PlayerLevel < MinLevel(id);
    public static bool IsEarnedSource(string source) => BondSource.IsEarned(source);
    public static int GetBond(string id) => Math.Clamp(SaveSystem.GetInt(prefix + "bond_" + id), 0, WholeBond);

    /// Returns the bond afterwards.
    public static int AddBond(string id, int amount, string source)
    {
        int before = GetBond(id);
        if (amount == 0 || !IsAvailable(id)) return before;
        if (IsUnlocked(id)) return WholeBond;
        if (IsEarnedSource(source) && IsLevelLocked(id)) return before;
        int bond = (int)Math.Clamp((long)before + amount, 0, WholeBond);
        SaveSystem.SetInt(prefix + "bond_" + id, bond);
        if (bond == WholeBond) SaveSystem.SetBool(prefix + "unlocked_" + id, true);
        Save();
        OnBondChanged.Send(new(id, bond, bond - before, source));
        if (bond == WholeBond) OnUnlocked.Send(id);
        return bond;
    }

    /// For offers: no level holds it back.
    public static void UnlockAll(string source)
    {
        using var together = SaveSystem.Batch();
        foreach (var pet in All) if (!IsUnlocked(pet.id)) AddBond(pet.id, WholeBond, source);
    }

    public static bool AreAllUnlocked
    {
        get
        {
            foreach (var pet in All) if (pet.Available && !IsUnlocked(pet.id)) return false;
            return true;
        }
    }

    /// Visits to the road since he last met one.
    public static int PlaysWithoutPet
    {
        get => Math.Max(0, SaveSystem.GetInt(prefix + "plays_without_pet"));
        set
        {
            SaveSystem.SetInt(prefix + "plays_without_pet", Math.Max(0, value));
            Save();
        }
    }

    /// He knows how it is done.
    public static bool HasPetted { get => SaveSystem.GetBool(prefix + "has_petted"); set => SaveSystem.SetBool(prefix + "has_petted", value); }

    public static void Save()
    {
        if (SaveSystem.loaded) SaveSystem.SaveToDisk();
    }

    // ---- Names ----

    static string CustomName(string id) => SaveSystem.GetString(prefix + "name_" + id);

    public static string GetName(string id) => CustomName(id) is { Length: > 0 } own ? own : Get(id)?.defaultName ?? id;
    public static bool HasCustomName(string id) => CustomName(id) != "";
    public static string CleanName(string? name) => CompanionName.Clean(name, MaxNameLength);

    /// Pets of his that he hasn't met yet.
    public static IEnumerable<CompanionDefinition> Nameless => All.Where(static pet => pet.Available && IsUnlocked(pet.id) && !HasCustomName(pet.id));
    public static bool IsAnyNameless => SaveSystem.loaded && Nameless.Any();

    /// He has met them all: whoever got no name from him keeps the one that it came with.
    public static void KeepNames()
    {
        using var together = SaveSystem.Batch();
        foreach (var pet in Nameless) Rename(pet.id, pet.defaultName);
    }

    public static bool Rename(string id, string? name)
    {
        if (Get(id) == null || !IsUnlocked(id) || CleanName(name) is not { Length: > 0 } clean) return false;
        SaveSystem.SetString(prefix + "name_" + id, clean);
        Save();
        OnRenamed.Send(id);
        return true;
    }

    // ---- Bond for money ----

    public static bool CanBuyBond(string id) => IsAvailable(id) && !IsUnlocked(id) && !IsLevelLocked(id) && PlayerEconomyManager.Instance?.CanAfford(MoneyCost) == true;
    public static bool BuyBond(string id) => CanBuyBond(id) && PlayerEconomyManager.Instance!.Buy(MoneyCost, () => AddBond(id, MoneyBond, BondSource.Money));

    /// All that is missing, at once.
    public static bool BuyWholeBond(string id) => CanBuyBond(id) && CostOfWholeBond(id) is <= int.MaxValue and var cost && PlayerEconomyManager.Instance!.Buy((int)cost, () => AddBond(id, WholeBond, BondSource.Money));
    public static long CostOfWholeBond(string id) => CostOf(WholeBond - GetBond(id));
    /// As many payments as it takes.
    internal static long CostOf(int bond) => (bond + MoneyBond - 1) / MoneyBond * (long)MoneyCost;

    // ---- All back to the beginning ----

    public static void ResetAll()
    {
        foreach (var pet in All)
            foreach (string what in (ReadOnlySpan<string>)["bond_", "unlocked_", "name_"]) SaveSystem.DeleteKey(prefix + what + pet.id);
        foreach (var kind in kinds) SaveSystem.DeleteKey(EquipKey(kind));
        foreach (string key in (ReadOnlySpan<string>)[oldEquipped, adsUsed, adLock, prefix + "plays_without_pet", prefix + "has_petted"]) SaveSystem.DeleteKey(key);
        Save();
        OnEquippedChanged.Send("");
        OnAdStateChanged.Send();
    }
}
