/*
 * A settings card that names the chosen music folder and tells how many songs it holds. Show reads
 * everything anew from the preferences and the disk, when the card arrives and whenever the player
 * sends Changed. Create and Change act through the player, whose SetFolder leads back to Show by
 * that signal.
 */
namespace Roadmirth.Game.Environment;

/// Where the player's own songs lie, and a way to choose another place.
public sealed class MusicFolderSettings : Layer
{
    readonly Text folderText = new Text("", new(16, 22, 600)).Cuts(), infoText = new Text("", Font.Small).Dim().Fits();

    MusicPlayer? player { get => field.IfAlive; set; }
    public Button ChangeButton { get; }
    public Button CreateButton { get; }

    public MusicFolderSettings(MusicPlayer? player = null)
    {
        this.player = player ?? MusicPlayer.Instance ?? GameHost.Current.Find<MusicPlayer>();
        (ChangeButton, CreateButton) = (new Button(M.Change, Change).Small(), new Button(M.Create, Create).Small());
        Add(new Column(10,
            new Row(16, new Text(M.Title, new(16, 22, 600)).Fits(), folderText.Aligned(Align.End).In(Look.Cream2).Grow()),
            new Row(12, infoText.Grow(), CreateButton, ChangeButton)).Pad(16, 8, 12, 8));
        this.Arriving(card =>
        {
            card.player?.Changed.Listen(card, card.Show);
            card.Show();
        });
    }

    void Show()
    {
        string folder = MusicPlayer.ChosenFolder;
        bool exists = Directory.Exists(folder), isDefault = folder == MusicPlayer.DefaultFolder;
        folderText.Words = M.Folder(folder);
        // A missing folder is told apart first: the default one is merely not made yet, a chosen
        // one is gone. A folder that can't be read counts 0 songs and so reads as empty.
        infoText.Words = !exists ? isDefault ? M.Missing : M.Gone : MusicPlayer.CountSongs(folder) is > 0 and var count ? M.Songs(count) : M.Empty;
        // Off just when the default folder is chosen and exists. With another one chosen, the
        // button leads back to the default.
        CreateButton.Enabled = !exists || !isDefault;
    }

    void Create()
    {
        player?.CreateDefaultFolder();
        // Without a player no signal comes, so the card is brought up to date here.
        Show();
    }

    void Change()
    {
        // The browser starts at the first of these that exists, or else at the storage root.
        var from = new[] { MusicPlayer.ChosenFolder, MusicFolders.PublicMusic }.FirstOrDefault(Directory.Exists) ?? MusicPlayer.StorageRoot;
        Canvas!.Open(new MusicFolderBrowser(from, folder => player?.SetFolder(folder)));
    }
}
