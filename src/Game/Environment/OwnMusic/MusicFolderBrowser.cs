/*
 * Shows one folder at a time and hands the chosen one to a callback. The constructor, a pressed
 * row and the Up button all lead to Browse, which sets the texts, the buttons and the rows anew.
 * An empty path stands for the list of disks.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Environment;

/// Looks for a folder, from the player's own files downwards; where another computer shall find it, on all disks. No row is
/// deeper than one folder, so that keys are enough.
public sealed class MusicFolderBrowser : Screen
{
    const float wide = 560, high = 300;
    readonly Text browserPathText = new Text("", Font.Strong).Cuts(), browserInfoText = new Text("", Font.Small).Dim().Lines(2);
    readonly Column listContent = new();
    readonly Scroll list;
    readonly bool showsDisks;

    public Button UpButton { get; }
    public Button UseButton { get; }
    public Button CancelButton { get; }
    /// The folder that is shown.
    public string Browsing { get; private set; } = "";
    public IReadOnlyList<Node> Rows => listContent.Children;
    /// <summary>
    /// A folder without subfolders has no row to focus, so the focus falls to UseButton.
    /// </summary>
    public override Node? First => Rows.Count > 0 ? Rows[0] : UseButton;

    public MusicFolderBrowser(string from, Action<string> use, bool showsDisks = false)
    {
        this.showsDisks = showsDisks;
        UpButton = new Button(M.Up, Up, "up").Small();
        CancelButton = new Button(M.Cancel, Close).Grow();
        // Browsing is read at the press, so the callback gets the folder shown then and not the
        // one it began with.
        UseButton = new Button(M.Use, () => { use(Browsing); Close(); }).Go().Grow(1.6f);
        list = new(listContent);
        Behind = new Shade(new(0x181619, .6f), new(0x181619, .6f));
        Content = new Layer(new Column(14,
            new Row(14, new Sign("folder").In(Look.Cream2), new Column(2, browserPathText, browserInfoText).Grow(), UpButton),
            list.Height(high),
            new Row(12, CancelButton, UseButton),
            Bars.Hints(null, (Key.Up, T.KeyMove), (Key.Accept, T.KeySelect), (Key.Back, T.KeyBack)))
            .Pad(24, 22, 24, 18).Width(wide).Looks(Look.Panel).Pin());
        // Comes last, because Browse writes to the buttons and the list made above.
        Browse(from);
    }

    public void Browse(string folder)
    {
        Browsing = folder;
        browserPathText.Words = folder == "" ? M.Disks : M.Folder(folder);
        browserInfoText.Words = showsDisks ? "" : M.Here(MusicPlayer.CountSongs(folder));
        // Up ends at the list of disks if that is shown, otherwise at the storage root.
        UpButton.Enabled = showsDisks ? folder != "" : !MusicFolders.IsSame(folder, MusicPlayer.StorageRoot);
        UseButton.Enabled = folder != "";
        listContent.Clear();
        // Both lists are complete before the first row is added, so a folder that can't be read
        // leaves no rows, and the reason takes the place of the info text.
        try { foreach (var path in folder == "" ? MusicFolders.Disks() : MusicFolders.Subfolders(folder)) listContent.Add(Row(path)); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { browserInfoText.Words = M.Locked.With(mistake.Message); }
        list.At = 0;
        // Clearing took away the row that had the focus. During the constructor there may be no
        // canvas yet.
        if (Canvas != null) Canvas.Focus = First;
    }

    /// <summary>
    /// In the list of disks a path may end in a separator, for which GetFileName gives nothing;
    /// hence M.Folder there.
    /// </summary>
    Node Row(string path) => new Row(14, new Sign("folder", 20).In(Look.Cream3), new Text(Browsing == "" ? M.Folder(path) : Path.GetFileName(path), Font.Body).Cuts().Grow(), new Sign("right", 16).In(Look.Cream3))
        { Clicked = () => Browse(path), RingOnEdge = true }.Pad(14, 0).Height(42).Looks(Look.Row.Round(12));

    /// <summary>
    /// From Music/Rock at home it goes to Music, then to the storage root. Outside home it needs
    /// showsDisks: a disk's own root leads to the list of disks, a folder below it to its parent.
    /// The button is off at the empty path, which GetParent would refuse.
    /// </summary>
    void Up()
    {
        var above = Directory.GetParent(Browsing)?.FullName;
        if (above != null && MusicFolders.IsWithin(above)) Browse(above);
        else if (showsDisks) Browse(above == null || MusicFolders.Disks().Exists(disk => MusicFolders.IsSame(disk, Browsing)) ? "" : above);
    }
}
