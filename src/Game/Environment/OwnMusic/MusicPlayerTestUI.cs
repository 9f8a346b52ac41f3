/*
 * Draws a plain test screen for the MusicPlayer on the same thing. OnStart builds a bar of buttons
 * and a list of songs, both hidden until the MUSIC button or OpenAll shows them. The buttons call
 * the player directly, and its Changed signal brings the texts up to date through Refresh.
 * listedCount remembers how many songs the list was built for.
 */
namespace Roadmirth.Game.Environment;

/// Everything a music player can do, on a canvas of its own: to try one without the game's screens.
public sealed class MusicPlayerTestUI : Component
{
    static readonly Color Panel = new(0x000000, .72f), ButtonColor = new(0x2E333D, .95f), Accent = new(0x299E52), warning = new(0xFFD166), white = new(0xFFFFFF);
    static readonly Font label = new(28, 34, 600), number = new(30, 36, 600);

    readonly Text songText = new Text("", new(38, 46, 700)).In(white).Aligned(Align.Center).Cuts();
    readonly Text statusText = new Text("", new(24, 30, 500)).In(warning).Aligned(Align.Center).Cuts();
    readonly Text playLabel = Label("PLAY");
    readonly Column listContent = new(6);
    Layer bar = null!, listPanel = null!;
    int listedCount = -1;

    MusicPlayer player { get => field.IfAlive!; set; } = null!;

    protected override void OnStart()
    {
        // The player must already be on this thing, as everything below uses it without asking.
        player = Thing.Get<MusicPlayer>()!;
        var view = new CanvasView(1920, 1080) { Order = 500 };
        Thing.Add(new Thing("MusicPlayerTestCanvas", view));
        // The MUSIC button is made before bar is set, which works because its action reads the
        // field at the press.
        view.Canvas.Open(new Sheet(
            Press("MUSIC", () => bar.Visible ^= true, Accent).Placed(At(.5f, -560, -60, 150, 70)),
            bar = Bar(),
            listPanel = new Layer(new Scroll(listContent).Pin(10, 10, 10, 10)).Looks(Filled(Panel)).Placed(At(.5f, 80, -440, 1060, 500))));
        // Hidden only after Open, whose arguments create both layers.
        bar.Visible = listPanel.Visible = false;
        player.Changed.Listen(this, Refresh);
        Refresh();
    }

    sealed class Sheet : Screen
    {
        public Sheet(params ReadOnlySpan<Node> parts)
        {
            Modal = false;
            Content = new Layer([.. parts]);
        }
    }

    /// <summary>
    /// Places are middles, measured from the bar's left and upper edges: PREV at 90 with a width of
    /// 150 covers 15 to 165, and PLAY at 260 with 170 covers 175 to 345. A wider button needs its
    /// neighbours moved.
    /// </summary>
    Layer Bar() => new Layer(
        songText.Placed(At(0, 530, -30, 1020, 50)),
        statusText.Placed(At(0, 530, -64, 1020, 30)),
        Press("PREV", () => player.Previous()).Placed(At(0, 90, -112, 150, 60)),
        Press(playLabel, () => player.Toggle()).Placed(At(0, 260, -112, 170, 60)),
        Press("NEXT", () => player.Next()).Placed(At(0, 440, -112, 150, 60)),
        Press("SONGS", ToggleList).Placed(At(0, 780, -112, 170, 60)),
        Press("RESCAN", () => player.Refresh()).Placed(At(0, 960, -112, 170, 60))).Looks(Filled(Panel)).Placed(At(.5f, 80, -95, 1060, 150));

    /// From the upper edge, around its middle.
    static Anchors At(float x, float right, float up, float width, float height) => new(new(x, 1), new(x, 1), new(.5f), new(right, up), new(width, height));

    static Skin Filled(Color colour) => new(new Paint { Fill = colour });
    static Text Label(Words says) => new Text(says, label).In(white).Aligned(Align.Center);
    static Layer Press(Words says, Action act, Color? colour = null) => Press(Label(says), act, colour);
    static Layer Press(Text says, Action act, Color? colour = null) => new Layer(says.Pin()) { Clicked = act }.Looks(Filled(colour ?? ButtonColor));

    void ToggleList()
    {
        // The assignment gives the new value, so the list is filled when it opens and not when it
        // closes.
        if (listPanel.Visible ^= true) FillList();
    }

    void FillList()
    {
        listContent.Clear();
        listedCount = player.Songs.Count;
        for (int i = 0; i < listedCount; i++) listContent.Add(Row(i));
        if (listedCount == 0) listContent.Add(new Text($"No songs in Music/{MusicPlayer.FolderName}", number).In(white).Height(64));
    }

    /// <summary>
    /// Rows count from 1 and the player from 0. The parameter gives each row's action its own
    /// number; the loop's variable would be shared by all of them.
    /// </summary>
    Node Row(int song) => new Layer(new Text($"{song + 1}.  {System.IO.Path.GetFileNameWithoutExtension(player.Songs[song])}", label).In(white).Cuts().Pin(start: 20, end: 20))
    {
        Clicked = () =>
        {
            // An index beyond the player's present list is ignored there.
            player.PlayIndex(song);
            listPanel.Visible = false;
        },
    }.Height(64).Looks(Filled(ButtonColor));

    void Refresh()
    {
        // Index 2 of 12 songs reads "3 / 12" and the name.
        songText.Words = player.Songs.Count == 0 ? "No songs" : $"{player.Index + 1} / {player.Songs.Count}   {player.CurrentName}";
        statusText.Words = player.Status;
        // Loading is asked first, because IsPlaying is already true while a song loads.
        playLabel.Words = player.IsLoading ? "LOADING" : player.IsPlaying ? "PAUSE" : "PLAY";
        // Changed also comes with each pause or new song, so the rows are made again only when the
        // count differs.
        if (listPanel.Visible && listedCount != player.Songs.Count) FillList();
    }

    /// For a showcase: everything open.
    public void OpenAll()
    {
        // Needs OnStart to have run, which makes both layers. The list is filled by hand, as this
        // way round ToggleList is not called.
        bar.Visible = listPanel.Visible = true;
        FillList();
    }
}
