using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Who the player is and what he has, at the top of the garage.
public sealed class ProfileHeader
{
    static readonly Font level = new(22, 28, 800);

    readonly Face avatar = new("", 48);
    readonly Text playerNameHeaderText = new Text("", Font.Strong).Cuts(), title = new Text("", Font.Small).In(Look.Cream2).Fits(), playerMoneyText = new Text("", Bars.MoneyText).Whole();
    readonly Text playerBadgeGarageLevelText = new Text("", level).Aligned(Align.Center).Whole();
    readonly Bar xpFillHeaderImage = new(Look.Road) { Track = new(0x181619, .55f) };
    int displayedMoney;
    bool hasDisplayedMoney;

    /// Opens the profile.
    public Node Who { get; }
    public Node Money { get; }

    public ProfileHeader(Action opens)
    {
        Who = new Row(12, avatar, new Layer(playerBadgeGarageLevelText).Pad(0, 10).Size(48, 48).Looks(Look.Level),
            new Column(6, new Row(10, playerNameHeaderText.Grow(), title), xpFillHeaderImage).Width(236)) { Clicked = opens }.Pad(8, 8, 16, 8).Looks(Look.Ghost.Round(18));
        Money = new Row(10, new Sign("money").In(Look.Cream2), playerMoneyText).Pad(14, 0, 18, 0).Height(48).Looks(Look.Ghost).Untouchable();
    }

    public void Show(PlayerData player, string face, int xpToNext)
    {
        var profile = player.profile;
        avatar.Name = face;
        playerNameHeaderText.Words = player.playerName;
        title.Words = Words.Fixed(profile.currentTitle);
        playerBadgeGarageLevelText.Words = profile.currentLevel.ToString(GameHost.Current.Texts.Culture);
        xpFillHeaderImage.Value = ProfileFormats.Share(profile.currentXP, xpToNext);
    }

    /// The first amount stands at once; later ones are counted up to.
    public void ShowMoney(int money, float seconds)
    {
        playerMoneyText.Still();
        int from = displayedMoney;
        if (hasDisplayedMoney && playerMoneyText.Canvas != null) playerMoneyText.Animate(seconds, t => Put((int)Math.Round(from + ((double)money - from) * t)), ease: Ease.OutCubic);
        else Put(money);
        hasDisplayedMoney = true;
    }

    void Put(int money) => playerMoneyText.Words = MoneyFormatter.Format(displayedMoney = money);
}
