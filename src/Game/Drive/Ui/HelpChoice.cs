using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// How much the truck does by itself: all that he can choose from, each time he moves on by one.
public sealed class HelpChoice : Screen
{
    public const string Key = "HelpChoice";
    const float stays = 4; // seconds: there is a line to read

    public HelpChoice()
    {
        var shown = new Live<int>(Now);
        shown.Watch(this, static chosen => { if (chosen != Now) Choose(chosen); });
        this.Poll(static () => Now, (_, now) => shown.Now = now);
        Modal = false;
        var why = new Text("", Font.Small).Dim().Aligned(Align.Center).Poll(static () => Now, static (text, now) => text.Words = HelpSteps.All[now].Why);
        Content = new Layer(new Column(4, new Row(12, new Sign("truck", 24), new Switch(shown, [.. HelpSteps.All.Select(static step => step.Name)]).Small()), why).Pad(16, 8, 8, 8).Looks(Look.SmallHud).Pin(top: 0));
    }

    /// The first press only shows what there is, and what he has.
    public static void ShowOrNext()
    {
        if (GameUiManager.Instance?.IsAlertShown(Key) == true) Next(); else Show();
    }

    /// A little less, and after the last step all of it.
    public static void Next()
    {
        Choose((Now + 1) % HelpSteps.All.Length);
        Show();
    }

    static void Show() => GameUiManager.Instance?.ShowAlert(Key, stays, replaceCurrent: true);

    static SettingsUIManager? Settings => SettingsUIManager.Instance;
    public static int Now => Settings?.Data is { } data ? HelpSteps.Of(data) : 0;
    static void Choose(int step) => Settings?.SetDrivingHelp(HelpSteps.All[step].Help);

    /// Keys belong to the truck.
    public override bool Press(Key key) => false;
}
