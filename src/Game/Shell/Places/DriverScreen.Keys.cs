namespace Roadmirth.Game.Shell;

/// One F and one R: each belongs to the first that asks, and only there it is shown. The others keep their buttons.
public sealed partial class DriverScreen
{
    readonly record struct Turn(Button? Answer, Button? Second, bool IsTouched);

    const float rests = 2; // seconds

    readonly OfferedKey answers = new(), seconds = new();
    Turn turn;
    /// When a place last had an answer.
    double nearby = double.NegativeInfinity;

    Turn Whose()
    {
        var (answer, second) = (Nearby(static one => one.Answer), Nearby(static one => one.Second));
        if (answer != null) nearby = GameHost.Current.Clock.RealNow;
        return new(answer ?? Of(Sign, static one => one.Answer), second ?? Of(Sign, static one => one.Second), PointerWatch.IsTouched);
    }

    /// What his hand reaches comes before what the place offers.
    bool IsInReach => Here.Top is Offer { IsInReach: true };

    Button? Nearby(Func<Asking, Button?> answer) => (IsInReach ? Of(Here, answer) : null) ?? Of(Panel, answer) ?? Of(Here, answer);

    /// Something else has F: an offer on the sign would pass unanswered. Or had it a moment ago: who presses twice would take up the offer, too.
    internal bool IsAnswerTaken => GameHost.Current.Clock.RealNow - nearby < rests;

    static Button? Of(Stand place, Func<Asking, Button?> answer) => place.Top is Asking asking && answer(asking) is { Reachable: true } button ? button : null;

    /// Fingers need no keys.
    void GiveKeys(Turn now)
    {
        turn.Answer?.Hint(null);
        turn.Second?.Hint(null);
        turn = now;
        PassOffers();
        if (!now.IsTouched)
        {
            now.Answer?.Hint(Drive.KeyHint.Cap(Controls.Answer, now.Answer.KeyAsks));
            now.Second?.Hint(Drive.KeyHint.Cap(Controls.SecondAnswer, Look.KeyCap));
        }
        var input = GameHost.Current.Input;
        (input[Controls.Answer].IsAwaited, input[Controls.SecondAnswer].IsAwaited) = (now.Answer != null, now.Second != null);
    }

    void PassOffers()
    {
        answers.Becomes(Of(Here, static one => one.Answer));
        seconds.Becomes(Of(Here, static one => one.Second));
    }

    /// The keys of one game outlive this screen.
    internal void Listen(Component owner)
    {
        var input = GameHost.Current.Input;
        input[Controls.Answer].Pressed.Listen(owner, () => answers.Press(Now().Answer, sign: Of(Sign, static one => one.Answer)));
        input[Controls.SecondAnswer].Pressed.Listen(owner, () => seconds.Press(Now().Second, sign: Of(Sign, static one => one.Second)));
    }

    /// Who has just closed the map may press before the next picture shows what asks.
    Turn Now()
    {
        ShowUnlessAsked();
        PassOffers();
        return Whose();
    }

    /// Menus say yes by the key that opens his door: while a price stands before him he means that. False when none does.
    public bool Accept()
    {
        if (Of(Panel, static one => one.NamesPrice ? one.Answer : null) is not { } answer) return false;
        answers.Press(answer, sign: answer);
        return true;
    }

    internal static void LetKeysGo()
    {
        var input = GameHost.Current.Input;
        input[Controls.Answer].IsAwaited = input[Controls.SecondAnswer].IsAwaited = false;
    }
}
