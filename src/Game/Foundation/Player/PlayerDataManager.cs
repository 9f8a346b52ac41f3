using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// Owns the one record of the player: loads it or creates a new player, and sees to it that it is saved.
[Order(-900), Single(Second.RemovesItsObject, Stays = true)]
public sealed partial class PlayerDataManager : Component
{
    public const string PP_DATA_KEY = "PlayerData";
    public const float SAVE_THROTTLE_SECONDS = 1;

    double lastSave;
    bool isSaveDue, isAway;
    DateTime sessionStartTime;

    public static PlayerDataManager? Instance => GameHost.Single<PlayerDataManager>();

    public PlayerData PlayerData { get; set; } = null!;
    /// Another record took its place.
    public Signal Reloaded { get; } = new();
    public PlayerOptions Options { get; init; } = Content.Only<PlayerOptions>();
    public bool enableDebugLogs { get; init; }

    public bool IsProfileCreated() => SaveSystem.HasKey(PP_DATA_KEY);
    public int GetPlayerLevel() => PlayerData.profile.currentLevel;
    /// The player's, at least 1: also while nobody plays.
    public static int Level => Instance?.GetPlayerLevel() ?? 1;

    protected override void OnCreated()
    {
        LoadData();
        // Whatever is written, money that was spent for it is written with it.
        SaveSystem.Closing.Listen(this, Store);
        SaveSystem.Replaced.Listen(this, LoadData);
        PauseSave.Register(LeaveGame, PauseSave.OrderPlayerData, nameof(PlayerDataManager));
        Game.Quitting.Listen(this, LeaveGame);
        Game.Minimised.Listen(this, isAway => { if (!isAway) ComeBack(); });
        Game.Focused.Listen(this, hasKeys => { if (hasKeys) CalculateLoginTime("Focus"); });
    }

    protected override void OnDestroyed() => PauseSave.Unregister(LeaveGame);

    // ---- Loading and saving ----

    public void LoadData()
    {
        const string complaint = "[PlayerDataManager] Failed to parse saved PlayerData. Creating fresh data. Error:";
        bool isKnown = !string.IsNullOrWhiteSpace(SaveSystem.GetString(PP_DATA_KEY));
        if (SaveSystem.GetRecord<PlayerData>(PP_DATA_KEY, complaint) is { } saved) PlayerData = saved;
        else if (PlayerData == null || isKnown) CreateDefaultPlayerData();
        EnsurePlayerData();
        if (PlayerData!.lastLoginUtcTicks == 0
            && DateTime.TryParse(PlayerData.lastLoginDate, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var login))
            PlayerData.lastLoginUtcTicks = login.Ticks;
        Game.Texts.Speak(PlayerData.selectedLanguage);
        Reloaded.Send();
    }

    void CreateDefaultPlayerData() => PlayerData = new()
    {
        profile = { currentMoney = 2500 },
        worldData = { currentWorldRegionID = "WorldRegion1", quickJobWorldRegionID = "Null", currentGameTime = 10, weatherSeed = Game.Random.Index(999_999) },
    };

    void EnsurePlayerData()
    {
        PlayerData.profile.currentLevel = Math.Max(1, PlayerData.profile.currentLevel);
        if (string.IsNullOrWhiteSpace(PlayerData.selectedLanguage)) PlayerData.selectedLanguage = PlayerData.defaultLanguage;
        if (string.IsNullOrWhiteSpace(PlayerData.selectedLanguage)) PlayerData.selectedLanguage = "English";
    }

    /// At most once a second; what comes in between is saved when the second is over.
    public void SaveData()
    {
        if (isSaveDue) return;
        double wait = lastSave + SAVE_THROTTLE_SECONDS - Clock.RealNow;
        if (wait <= 0) SaveDataImmediate();
        else SaveAfter(wait);
    }

    async Routine SaveAfter(double seconds)
    {
        isSaveDue = true;
        try { await RealSeconds(seconds); }
        finally { isSaveDue = false; }
        SaveDataImmediate();
    }

    public void SaveDataImmediate()
    {
        Store();
        SaveSystem.SaveToDisk();
        lastSave = Clock.RealNow;
    }

    void Store()
    {
        EnsurePlayerData();
        SaveSystem.SetRecord(PP_DATA_KEY, PlayerData);
    }

    // ---- Language and pictures ----

    public string GetLanguage() => PlayerData.selectedLanguage;

    public void SetLanguage(string languageCode)
    {
        PlayerData.selectedLanguage = languageCode;
        SaveData();
        Game.Texts.Speak(languageCode);
    }

    public string GetPlayerAvatar() => GetPlayerAvatarByIndex(PlayerData.profile.avatarIndex);
    public string GetPlayerAvatarByIndex(int avatarIndex) => Options.Avatars.ElementAtOrDefault(avatarIndex) ?? Options.DefaultIcon;
    public string GetPlayerTitleIcon(int iconIndex) => Options.TitleIcons.ElementAtOrDefault(iconIndex) ?? Options.DefaultIcon;
}
