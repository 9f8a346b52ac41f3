using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Keeps true what the garage tells about the player: the header at its top, and the page behind it.
public sealed class PlayerProfilePopup : Component
{
    readonly CanvasView view = new() { Order = Order.Menu + 2 };
    readonly ProfilePage page;

    public ProfileHeader Header { get; }
    public PlayerProfileEditPopup editPopup { get; }
    public Canvas Canvas => view.Canvas;
    public float xpAnimDuration { get; init; } = .65f;
    public float moneyAnimDuration { get; init; } = .45f;

    static PlayerDataManager? playerDataManager => PlayerDataManager.Instance;
    static int XPToNextLevel => PlayerLevelManager.Instance?.GetXPToNextLevel() ?? 0;

    public PlayerProfilePopup()
    {
        page = new(OpenEdit);
        editPopup = new(() => view.Canvas);
        Header = new(() => { if (playerDataManager is { PlayerData: { } data }) Show(data); });
    }

    protected override void OnCreated()
    {
        Thing.Add(view);
        editPopup.OnProfileSaved.Listen(this, saved => OnProfileUpdated(saved.Name, saved.Avatar));
        PlayerEconomyManager.Instance?.OnMoneyChanged.Listen(this, _ => UpdatePlayerMoney());
        playerDataManager?.Reloaded.Listen(this, RefreshHomeHeader);
        Game.Texts.Changed.Listen(this, RefreshHomeHeader);
        RefreshHomeHeader();
    }

    public void Show(PlayerData data)
    {
        view.Canvas.Open(page);
        RefreshHeader(data);
        RefreshStats(data);
    }

    public void Hide() => page.Close();
    public void ToggleExpanded() => page.ToggleExpanded();
    public void OpenEdit() { if (playerDataManager is { PlayerData: { } data }) editPopup.Show(data.playerName, data.profile.avatarIndex); }

    public void OnProfileUpdated(string newName, int avatarIndex)
    {
        if (playerDataManager is not { PlayerData: { } data } owner) return;
        (data.playerName, data.profile.avatarIndex) = (newName, avatarIndex);
        RefreshHeader(data);
        RefreshHomeHeader();
        owner.SaveDataImmediate();
    }

    public void RefreshHomeHeader()
    {
        UpdatePlayerMoney();
        if (playerDataManager is { PlayerData: { } data } owner) Header.Show(data, owner.GetPlayerAvatar(), XPToNextLevel);
    }

    public void RefreshHeader(PlayerData data)
    {
        if (playerDataManager is not { } owner) return;
        var badge = GetBadgeForProfile(data);
        page.RefreshHeader(data, owner.GetPlayerAvatarByIndex(data.profile.avatarIndex), badge != "" ? badge : owner.GetPlayerTitleIcon(data.profile.currentTitleIndex), XPToNextLevel, xpAnimDuration);
    }

    public void RefreshStats(PlayerData data) => page.RefreshStats(data);

    public void UpdatePlayerMoney() { if (PlayerEconomyManager.Instance is { } wallet) Header.ShowMoney(wallet.PlayerCurrentMoney, moneyAnimDuration); }

    public static string GetBadgeForProfile(PlayerData? data) => data == null ? "" : PlayerLevelManager.Instance?.GetBadgeForLevel(data.profile.currentLevel) ?? "";
}
