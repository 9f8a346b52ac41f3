namespace Roadmirth.Game.Foundation;

/// Shows pages outside of the game.
public static class WebPage
{
    public static bool IsSafe(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp) && page.Host != "" && page.UserInfo == "";

    /// False when nobody could show it.
    public static async Routine<bool> Open(string address)
    {
        var game = GameHost.Current;
        if (!IsSafe(address)) { game.Log.Warn($"'{address}' isn't opened: only https and http are."); return false; }
        var shown = game.Machine.Browse(new Uri(address).AbsoluteUri);
        await Wait.Until(() => shown.IsCompleted);
        return shown is { IsCompletedSuccessfully: true, Result: true };
    }
}
