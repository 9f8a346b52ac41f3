using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Two games side by side: the one in the folder and the one on this computer.
sealed class CloudConflictPage : Layer
{
    static readonly Font level = new(22, 28, 800);
    readonly Text conflictDescriptionText = new Text("", Dialog.Message).Dim().Lines(5);
    readonly Row both = new(14);

    public Button Confirm { get; }
    public Button Cancel { get; }

    public CloudConflictPage(Action confirms, Action cancels)
    {
        Confirm = new Button(C.Replace, confirms).Big().Risk().Grow();
        Cancel = new Button(C.Cancel, cancels).Big().Grow();
        Add(new Column(18, conflictDescriptionText, both, new Row(12, Cancel, Confirm)).Pad(28).Width(640));
        this.Looks(Look.Panel);
    }

    public void Fill(Words description, (CloudSaveEnvelope Cloud, CloudSaveEnvelope Local)? games)
    {
        conflictDescriptionText.Words = description;
        both.Clear();
        both.Visible = games != null;
        if (games is not { } two) return;
        both.Add(Card(C.There, "cloud", two.Cloud).Grow());
        both.Add(Card(C.Here, "display", two.Local).Grow());
    }

    static Node Card(Words where, string icon, CloudSaveEnvelope game)
    {
        var texts = GameHost.Current.Texts;
        return new Column(8,
            new Row(10, new Sign(icon, 20).In(Look.Cream2), new Text(where, Font.Strong).Fits().Grow()),
            new Text(new DateTime(Math.Clamp(game.savedAtUtcTicks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc).ToLocalTime().ToString("g", texts.Culture), Font.Small).Dim().Fits(),
            new Row(12, new Layer(new Text(game.playerLevel.ToString(texts.Culture), level).Aligned(Align.Center).Whole()).Pad(0, 8).Size(44, 44).Looks(Look.Level), new Text(MoneyFormatter.Format(game.playerMoney), Bars.MoneyText).Fits().Grow()),
            new Text(C.Trucks.With(game.ownedTruckCount), Font.Body).Dim().Fits()).Pad(18).Looks(Look.Card);
    }
}
