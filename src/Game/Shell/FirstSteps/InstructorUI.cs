namespace Roadmirth.Game.Shell;

/// Somebody who explains, one sentence at a time. The text is set as a whole and then uncovered, so that no line jumps and
/// joined letters stay joined.
public sealed class InstructorUI : Layer
{
    readonly Text messageText = new Text("", new(18, 26, 600)).Lines(4);
    readonly Row means = new(8);
    readonly Button next;
    readonly Sign close = new Sign("close", 16).In(Look.Cream3);

    /// Seconds a sign.
    public float typingSpeed { get; init; } = .02f;
    public TutorialManager? tutorialManager { get => field.IfAlive; set; }
    public Action? nextHandler { get; set; }
    public bool isTyping { get; private set; }
    public Words currentMessage { get; private set; }
    /// Seconds that reading it takes.
    public float Reads => Reading.Seconds(messageText);
    /// Without it the player goes on by doing what he reads.
    public bool HasNext { set => next.Parent!.Visible = value; }
    /// A click on it does it.
    public bool CanClose { set => close.Visible = value; }
    public Button Next => next;

    public InstructorUI(float width = 340)
    {
        next = new Button(Words.Of("continue"), OnNextClicked).Small();
        Add(new Column(14, new Row(14, means, messageText.Grow(), close), new Row(0, next)).Pad(20, 16, 20, 18).Width(width));
        this.Looks(Look.Hud);
        means.Visible = HasNext = CanClose = false;
    }

    /// With the keys that do it.
    public void ShowMessage(Words message, params ReadOnlySpan<Node> keys)
    {
        messageText.Words = currentMessage = message;
        means.Clear();
        foreach (var key in keys) means.Add(key);
        means.Visible = keys.Length > 0;
        isTyping = Canvas != null;
        float seconds = messageText.Letters * typingSpeed;
        messageText.Still().Animate(seconds, t => messageText.Uncovered = t, ease: Ease.Linear, done: () => isTyping = false);
    }

    /// Whoever reads faster sees all of it at once, and goes on with the next press.
    public void OnNextClicked()
    {
        if (isTyping)
        {
            messageText.Still().Uncovered = 1;
            isTyping = false;
        }
        else if (nextHandler is { } handler) handler();
        else if (tutorialManager is { waitingForAction: false } tutorial) tutorial.CompleteCurrentStep();
    }
}
