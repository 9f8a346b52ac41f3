namespace Roadmirth.Game.Shell;

/// What only wants to be read: one after the other, when nothing more important speaks. What answers the player's own key is
/// told at once.
public sealed partial class GameUiManager
{
    const float usual = 3; // seconds

    readonly Queue<(AlertScreen Screen, float Seconds)> news = [];
    Routine telling;

    void Tell(Words title, Words message, float seconds, bool isAnswer)
    {
        var screen = new AlertScreen("info", title.InOwnLanguage(), message.InOwnLanguage());
        if (seconds <= 0) seconds = usual;
        if (isAnswer) { TellNow(screen, seconds); return; }
        news.Enqueue((screen, seconds));
        if (!telling.IsRunning) telling = TellNews();
    }

    /// For what would be stale a moment later.
    public void TellNow(Screen screen, float seconds = usual)
    {
        DriverScreen.Sign.Show(screen, (int)Voice.Answer);
        CloseAfter(screen, seconds);
    }

    async Routine CloseAfter(Screen screen, float seconds)
    {
        await RealSeconds(seconds);
        screen.Close();
    }

    /// Time passes only while it can be read.
    async Routine TellNews()
    {
        while (news.TryDequeue(out var next))
        {
            while (HasQuestion || DriverScreen.Sign.Weight >= (int)Voice.News) await NextFrame;
            DriverScreen.Sign.Show(next.Screen, (int)Voice.News);
            for (float left = next.Seconds; left > 0 && next.Screen.IsOpen; left -= next.Screen.Reachable ? Clock.RealDelta : 0) await NextFrame;
            next.Screen.Close();
        }
    }
}
