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

    /// Back to what he had before, and on from there with each further press.
    public static void Next()
    {
        bool chooses = GameUiManager.Instance?.IsAlertShown(Key) == true;
        int before = chooses ? 0 : SaveSystem.GetInt(beforeKey); // from 1: there was none yet
        if (!chooses) Remember();
        Choose(before > 0 && before - 1 != Now ? before - 1 : (Now + 1) % HelpSteps.All.Length);
        GameUiManager.Instance?.ShowAlert(Key, stays, replaceCurrent: true);
    }

    const string beforeKey = "HelpBefore";

    /// Before it changes: one press of the key brings it back.
    public static void Remember() => SaveSystem.SetInt(beforeKey, Now + 1);

    static SettingsUIManager? Settings => SettingsUIManager.Instance;
    public static int Now => Settings?.Data is { } data ? HelpSteps.Of(data) : 0;
    static void Choose(int step) => Settings?.SetDrivingHelp(HelpSteps.All[step].Help);

    /// Keys belong to the truck.
    public override bool Press(Key key) => false;
}
