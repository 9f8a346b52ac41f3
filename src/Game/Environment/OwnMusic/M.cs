namespace Roadmirth.Game.Environment;

/// The words around the player's own songs.
static class M
{
    static Words Of(string name) => Words.Of("music." + name);

    public static readonly Words
        Title = Of("title"), Change = Of("change"), Create = Of("create"), Empty = Of("empty"), Missing = Of("missing"), Gone = Of("gone"),
        Up = Of("up"), Use = Of("use"), Cancel = Of("cancel"), HereNone = Of("here.none"), Locked = Of("locked"), Home = Of("home"), Disks = Of("disks"),
        None = Of("none"), NoneWhy = Of("none.why"), Unplayable = Of("unplayable"), Unreadable = Of("unreadable"), Loading = Words.Fixed("Loading...");

    public static Words Songs(int count) => (count == 1 ? Of("song") : Of("songs")).With(count);
    public static Words Here(int count) => count == 0 ? HereNone : (count == 1 ? Of("here.one") : Of("here")).With(count);

    /// A folder as it is called on the disk, but for the player's own, which has a name in each language.
    public static Words Folder(string path) => MusicPlayer.ShortPath(path) is not MusicFolders.HomeName and var name ? name : Home;
}
