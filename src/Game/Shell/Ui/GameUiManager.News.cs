namespace Roadmirth.Game.Shell;

/// What only wants to be read: one after the other, when nothing more important speaks. What answers the player's own key is
/// told at once.
public sealed partial class GameUiManager
{
    const float usual = 3; // seconds

    readonly Queue<(AlertScreen Screen, float Seconds, Func<bool>? Holds)> news = [];
    Routine telling;

    AlertScreen? read;

    /// Holds: whether it is still true when its turn comes.
    void Tell(Words title, Words message, float seconds, bool isAnswer, Func<bool>? holds = null) => Tell(new AlertScreen("info", title.InOwnLanguage(), message.InOwnLanguage()), seconds, holds, isAnswer);

    /// One whose words may change while it is read.
    public void Tell(AlertScreen screen, float seconds, Func<bool>? holds, bool isAnswer = false)
    {
        if (!isAnswer && (IsSame(read) || news.Any(next => IsSame(next.Screen)))) return; // once is enough, whoever else has it to tell
        if (seconds <= 0) seconds = usual;
        if (isAnswer) { TellNow(screen, seconds, holds); return; }
        news.Enqueue((screen, seconds, holds));
        if (!telling.IsRunning) telling = TellNews();

        bool IsSame(AlertScreen? other) => other != null && (other.Title.Words, other.Message.Words) == (screen.Title.Words, screen.Message.Words);
    }

    /// For what would be stale a moment later.
    public void TellNow(Screen screen, float seconds = usual, Func<bool>? holds = null, Voice voice = Voice.Answer)
    {
        DriverScreen.Sign.Show(screen, (int)voice);
        CloseAfter(screen, seconds, holds);
    }

    async Routine CloseAfter(Screen screen, float seconds, Func<bool>? holds)
    {
        for (double until = Clock.RealNow + seconds; Clock.RealNow < until && holds?.Invoke() != false;) await NextFrame;
        screen.Close();
    }

    /// Time passes only while it can be read. What is pushed aside before he has read it comes back once, for the rest of its time.
    async Routine TellNews()
    {
        while (news.TryDequeue(out var next))
        {
            read = next.Screen;
            float seen = 0, reads = float.MaxValue;
            for (int times = 0; times < 2 && seen < reads; times++)
            {
                while (IsAside || DriverScreen.Sign.Weight >= (int)Voice.News) await NextFrame;
                if (next.Holds?.Invoke() == false) break;
                DriverScreen.Sign.Show(read, (int)Voice.News);
                reads = Reading.Seconds(read.Title, read.Message);
                for (; seen < Math.Max(next.Seconds, reads) && DriverScreen.Sign.Top == read && !IsAside && next.Holds?.Invoke() != false; seen += read.Reachable ? Clock.RealDelta : 0) await NextFrame;
                read.Close();
            }
            read = null;
        }
    }

    /// Who is to back up now has no eye for news.
    bool IsAside => HasQuestion || IsBackingUp;

    static bool IsBackingUp => Drive.Hints.WhyBack == Drive.Hint.BackUp;
}
