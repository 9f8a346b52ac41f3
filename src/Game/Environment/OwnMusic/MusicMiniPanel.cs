/*
 * A small panel with the song's name and three buttons that drive the MusicPlayer. On arriving it
 * may look for songs again, then listens to the player's Changed and redraws itself in Refresh.
 * Each press acts on the player first and then sends Used, so that the owner can keep the panel
 * open.
 */
namespace Roadmirth.Game.Environment;

/// The song that plays, and what to do with it, for the driver's screen.
public sealed class MusicMiniPanel : Layer
{
    readonly MusicPlayer player;
    readonly Text songText = new Text("", Font.Strong).Fits().Cuts(), whyText = new Text(M.NoneWhy, Font.Small).Dim().Fits();
    readonly Row buttons;
    readonly Sign playIcon = new("play"), pauseIcon = new("pause");

    public Node PreviousButton { get; }
    public Node PlayButton { get; }
    public Node NextButton { get; }
    /// It opens by itself, to say why the music has stopped.
    public bool TellsFailure { get; set; }
    /// One of its buttons was pressed: whoever closes it should wait.
    public Signal Used { get; } = new();

    public MusicMiniPanel(MusicPlayer player)
    {
        this.player = player;
        PreviousButton = Press(player.Previous, new Sign("previous"));
        PlayButton = Press(player.Toggle, playIcon, pauseIcon);
        NextButton = Press(player.Next, new Sign("skip"));
        Add(new Column(12,
            new Row(12, new Sign("music", 20).In(Look.Cream2), new Column(2, songText, whyText).Grow()),
            buttons = new Row(10, PreviousButton.Grow(), PlayButton.Grow(), NextButton.Grow()).Unmirrored()));
        this.Pad(18, 16).Looks(Look.Hud);
        this.Arriving(panel =>
        {
            // Not after a failure: looking again would overwrite Status, and with it the reason
            // that the panel opened to tell.
            if (!panel.player.IsPlaying && !panel.TellsFailure) panel.player.Refresh(); // he may have put songs there meanwhile
            // Holds for one arrival; the next one looks for songs again.
            panel.TellsFailure = false;
            panel.player.Changed.Listen(panel, panel.Refresh);
            panel.Refresh();
        });
    }

    /// <summary>
    /// Several icons lie on top of each other, and Refresh shows the one that fits.
    /// </summary>
    Layer Press(Action act, params ReadOnlySpan<Sign> icons)
    {
        var button = new Layer { Clicked = () => { act(); Used.Send(); } };
        foreach (var icon in icons) button.Add(icon.Pin());
        return button.Height(48).Looks(Look.Plain);
    }

    void Refresh()
    {
        songText.Words = Says(player);
        // The hint on where to put songs belongs to an empty folder, not to one that failed to be
        // read.
        whyText.Visible = songText.Words == M.None;
        // A song may play on after its folder was emptied, so the buttons stay while one plays or
        // is paused.
        buttons.Visible = player.Songs.Count > 0 || player.IsPlaying || player.IsPaused;
        (playIcon.Visible, pauseIcon.Visible) = (!player.IsPlaying, player.IsPlaying);
    }

    static Words Says(MusicPlayer player)
    {
        // Failures are known by how the player's Status begins, such as "Can't read" or "it ended
        // at once"; "No songs found" is none. Whoever rewords those texts must change this test
        // too.
        bool fails = player.Status.StartsWith("can't", StringComparison.OrdinalIgnoreCase) || player.Status.StartsWith("it ended", StringComparison.Ordinal);
        if (player.IsLoading) return M.Loading;
        // The same failure reads differently here: with songs in the list they can't be played,
        // without any the folder can't be read.
        if (player.Songs.Count > 0) return fails ? M.Unplayable : player.CurrentName;
        return fails ? M.Unreadable : M.None;
    }
}
