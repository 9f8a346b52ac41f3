namespace Roadmirth.Game.Shell;

/// The player's money: for some seconds after it changed, and while something on the screen names a price. Below it are the
/// buttons for who has a hand on the mouse or fingers on the glass.
public sealed class Purse : Layer
{
    const float stays = 5, rises = 67; // seconds; how far a notice moves
    static readonly Font money = new(20, 24, 800, 0, true);

    readonly Row buttons = new(8);
    double changed = -stays;

    public Text Money { get; } = new Text("", money).Whole();
    public CurrencyNotifyPopup Notice { get; } = new();

    /// Whether something names a price, and whether a question hides all else.
    internal Purse(Func<(bool NamesPrice, bool IsHidden)> now)
    {
        var balance = new Row(10, new Sign("money").In(Look.Cream2), Money).Pad(14, 0, 18, 0).Height(48).Looks(Look.SmallHud).Untouchable();
        Add(new Column(12, new Row(8, new Layer(Notice) { Shift = new(0, rises) }, balance).Height(48), buttons).Aligned(Align.End));
        balance.Poll(() => now() is var (namesPrice, isHidden) && (namesPrice || !isHidden && GameHost.Current.Clock.RealNow - changed < stays), static (part, matters) => part.Visible = matters);
        buttons.Poll(() => !now().IsHidden && PointerWatch.IsUsed, static (part, isUsed) => part.Visible = isUsed);
    }

    public void AddButton(Node button) => buttons.Add(button);

    internal void Tell(string change)
    {
        changed = GameHost.Current.Clock.RealNow;
        Notice.Init(change, new(0xFFFFFF));
        Notice.Visible = true;
    }

    /// A round one, as all of them here.
    public static Node Button(string icon, Action clicked) => new Layer(new Sign(icon, 22).In(Look.Cream2).Pin()) { Clicked = clicked }.Size(48, 48).Looks(Look.Ghost.Round(16));
}
