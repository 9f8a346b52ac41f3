/*
 * Puts the music tool on the driver's screen and ties the song keys to the player. AddTo finds the
 * MusicPlayer among the scene's roots, builds the panel and the tool around it, and adds a
 * MusicKeys component that joins all three by signals.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Environment;

/// The player's own songs on the road: a tool that says what plays, and keys that need no look at it.
static class MusicObjects
{
    public static void AddTo(DriveParts parts)
    {
        // A root with a MusicPlayer must be in the scene by now, or First throws.
        var player = parts.Scene.Roots.Select(static root => root.Get<MusicPlayer>()).First(found => found != null)!;
        var panel = new MusicMiniPanel(player);
        var tool = new UtilityPopout("music", panel, () => player.Songs.Count == 0);
        parts.Ui.DriverScreen.Add(tool, Controls.Music);
        parts.Scene.Add(new Thing("Music keys", new MusicKeys { player = player, tool = tool, panel = panel }));
    }
}

sealed class MusicKeys : Component
{
    public required MusicPlayer player { get => field; init; }
    public required UtilityPopout tool { get; init; }
    public required MusicMiniPanel panel { get; init; }

    protected override void OnStart()
    {
        On(Controls.PreviousSong, player.Previous);
        On(Controls.PauseSong, player.Toggle);
        On(Controls.NextSong, player.Next);
        panel.Used.Listen(this, tool.Keep);
        player.Failed.Listen(this, () =>
        {
            // Set before Keep, so that a panel that arrives through it finds the flag. On an open
            // panel it would linger and suppress the search at the next arrival.
            panel.TellsFailure = !tool.IsOpen;
            tool.Keep();
        });
    }

    void On(Control control, Action act) => Game.Input[control].Pressed.Listen(this, () =>
    {
        // With an empty list the keys would do nothing, so songs put there meanwhile are looked
        // for first.
        if (player.Songs.Count == 0) player.Refresh();
        act();
        tool.Keep();
    });
}
