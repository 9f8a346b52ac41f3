/*
 * Lays two side panels, hint lines and messages over the world picture, and asks before unsaved
 * work is lost. The choice, the bench and the messages live in DesignMode; the screen reads them
 * and calls back into it. A new choice arrives through ChoiceChanged at ShowChosen, which rebuilds
 * the left list and then the right page, while typing in the search rebuilds the list alone.
 * Without a bench the list shows the active scene, and the list of kinds to add and the Delete
 * button are left out.
 */
using Roadmirth.World;

namespace Roadmirth.Game.Tools;

/// On the left what there is, on the right what is chosen, below what can be done. Its words are English for everybody.
sealed class DesignScreen : Screen
{
    /// <summary>
    /// The lines over the picture are pinned by these widths plus a gap of 16, so they start at 266
    /// and move along when a width is changed.
    /// </summary>
    const float wide = 250, page = 320;
    /// <summary>
    /// Press below answers nothing but Back, so this text has to be kept in step with the code that
    /// handles these keys.
    /// </summary>
    const string help = "W A S D E Q fly, Shift hurries · click chooses, drag moves · R turns · Ctrl+D copies · Delete · Ctrl+Z takes back · Ctrl+S saves";
    static readonly Font small = new(14, 19, 600);
    readonly DesignMode mode;
    readonly Column things = new(2);
    readonly Layer chosen = new();
    readonly Entry search;

    public DesignScreen(DesignMode mode)
    {
        this.mode = mode;
        (Modal, ShowsWorld) = (false, true);
        var kinds = Templates.ToAdd.ToArray();
        var adds = new Live<int>(0);
        search = new Entry("Find", 40);
        search.Changed.Listen(this, ListAnew);
        var list = new Column(10,
            new Text(mode.Bench?.Region ?? "Scene", Font.Head).Fits(),
            mode.Bench == null ? null : new Choice(adds, "plus", ["Add …", .. kinds.Select(static kind => (Words)Markup.Literal(kind.Says))]).Poll(() => adds.Now, (_, now) =>
            {
                // Back to 0, so that the choice reads "Add …" again and the same kind can be taken
                // twice. Entry 0 is that heading, hence the check and the shift by one: entry 2
                // adds kinds[1].
                adds.Now = 0;
                if (now > 0) Add(kinds[now - 1].Template);
            }),
            search, new Scroll(things).Grow());
        Content = new Layer(
            list.Pad(14).Width(wide).Looks(Look.Panel.Round(0)).Pin(start: 0, top: 0, bottom: 0),
            chosen.Width(page).Pin(end: 0, top: 0, bottom: 0),
            new Column(4, new Text("", small).OnWorld().Cuts().Show(() => mode.Message, static now => Markup.Literal(now)), new Text(help, small).OnWorld().Cuts())
                .Pin(start: wide + 16, end: page + 16, bottom: 10),
            new Text("", small).OnWorld().Show(() => mode.Land, static now => now).Pin(start: wide + 16, top: 10)).Unmirrored();
        mode.ChoiceChanged.Listen(this, ShowChosen);
        // while he types, letters don't fly
        this.Poll(() => Canvas?.Focus is { TakesText: true }, (_, types) => Modal = types);
        ListAnew();
    }

    public override bool Press(Key key)
    {
        if (key == Key.Back) Canvas!.Focus = null;
        return key == Key.Back;
    }

    /// In the middle of the picture, on the ground.
    void Add(string kind)
    {
        var window = mode.Thing.Scene!.Game.Stage.Window;
        // In a window of 1600 × 1000 this asks for the ground at (800, 550). Where the hand finds
        // none, the thing goes to the zero position.
        mode.Add(kind, mode.Thing.Get<DesignHand>()!.Ground(new Vector2(window.Width, window.Height * 1.1f) / 2) ?? default);
    }

    // ---- What there is ----

    /// Below what is chosen, or beside it where it holds nothing.
    Thing? Shelf => mode.Chosen is not { } thing ? mode.Bench?.Thing : Listed(thing).Any() ? thing : thing.Parent ?? mode.Bench?.Thing;

    /// <summary>
    /// With a bench, children without a template are left out; without one, each child is listed.
    /// </summary>
    IEnumerable<Thing> Listed(Thing thing) => thing.Children.ToArray().Where(child => mode.Bench == null || Templates.Of(child) != null);

    public void ListAnew()
    {
        things.Clear();
        var shelf = Shelf;
        // The way up. With a childless Pump in a Station chosen, the shelf is the Station and a
        // click chooses it; the next click finds the Station chosen itself and goes on to its
        // parent, or to no choice when that is the bench.
        if (shelf != null && shelf != mode.Bench?.Thing) things.Add(Line($"‹ {shelf.Name}", () => mode.Choose(shelf == mode.Chosen ? Up(shelf) : shelf), Look.Cream2));
        string wish = search.Value;
        IEnumerable<Thing> all = shelf != null ? Listed(shelf) : mode.Game.Scenes.Active.Roots.ToArray();
        // A wish looks through everything below the bench or the scene's roots, not just the
        // shelf. It goes by components, so Distinct keeps a thing with three of them from being
        // listed three times, and templates aren't asked for.
        if (wish != "") all = (mode.Bench?.Thing is { } bench ? bench.All<Component>() : mode.Game.Scenes.Active.Roots.ToArray().SelectMany(static root => root.All<Component>())).Select(static component => component.Thing).Distinct().Where(thing => thing.Name.Contains(wish, StringComparison.OrdinalIgnoreCase));
        var counts = new Dictionary<string, int>();
        foreach (var thing in all.Take(300))
        {
            // Equal names are counted in list order. At the top they read "Lamp", "Lamp 2"; on a
            // shelf further in the first is "Lamp 1" already.
            int number = counts[thing.Name] = counts.GetValueOrDefault(thing.Name) + 1;
            things.Add(Line(number == 1 && shelf == mode.Bench?.Thing ? thing.Name : $"{thing.Name} {number}", () => mode.Choose(thing), thing == mode.Chosen ? Look.Road : null));
        }
        if (shelf == mode.Bench?.Thing && mode.Bench != null)
            foreach (var (id, fault) in mode.Bench.Faults) things.Add(Line(id, () => mode.Say($"{id}: {fault}. Mend it in the file, or press Remove."), Look.Bad, new Button(() => mode.Bench.Remove(id), "trash").Small().Ghost()));
    }

    Thing? Up(Thing thing) => thing.Parent == mode.Bench?.Thing ? null : thing.Parent;

    static Row Line(string name, Action choose, Color? ink, Node? end = null)
    {
        var text = new Text(Markup.Literal(name), small).Cuts().Grow();
        return new Row(6, ink is { } colour ? text.In(colour) : text, end) { Clicked = choose }.Pad(8, 3).AtLeast(height: 28).Looks(Look.Row.Round(8));
    }

    // ---- What is chosen ----

    void ShowChosen()
    {
        // Before the return below, because the list must also follow when the choice becomes
        // empty.
        ListAnew();
        chosen.Clear();
        if (mode.Chosen is not { } thing) return;
        var parts = new Column(12, new Text(Markup.Literal(thing.Name), Font.Head).Fits().Cuts(),
            new ComponentPage(new Pose(thing)),
            new Grid(8, 2, new Button("Look at it", LookAt).Small(), mode.PointKind == null ? null : new Button("Set points", SetPoints).Small(),
                mode.PartKind is not { } part ? null : new Button("Add an entry", () => Add(part)).Small(), mode.Bench == null ? null : new Button("Delete", mode.Delete).Small().Risk()));
        foreach (var component in thing.Components.ToArray())
        {
            // A component without handles gets neither a heading nor a page.
            if (!Handles.Of(component.GetType()).Any()) continue;
            parts.Add(new Text(component.GetType().Name, Font.Strong));
            parts.Add(new ComponentPage(component));
        }
        chosen.Add(new Scroll(parts.Pad(16)).Looks(Look.Panel.Round(0)).Pin(start: 0, top: 0, end: 0, bottom: 0));
    }

    void SetPoints()
    {
        // A switch: SetsPoints holds a kind while points are being set and null otherwise, so a
        // second press ends it and empties the message.
        mode.SetsPoints = mode.SetsPoints == null ? mode.PointKind : null;
        mode.Say(mode.SetsPoints == null ? "" : "Click on the ground to set points. Escape ends it.");
    }

    void LookAt()
    {
        if (mode.Chosen is not { } thing) return;
        // The distance to the farthest part's position, not the extent of its shape. A farthest
        // part at 50 gives a viewing distance of 60, a lone thing the least, 8.
        float size = thing.All<Component>().Max(part => Vector3.Distance(part.Thing.WorldPosition, thing.WorldPosition));
        mode.Game.Find<FreeEye>()?.LookAt(thing.WorldPosition, Math.Clamp(size * 1.2f, 8, 150));
    }
}

/// He closes the window, and something isn't saved.
sealed class UnsavedScreen : Screen
{
    public override Node? First { get; }

    public UnsavedScreen(DesignMode mode)
    {
        ShowsWorld = true;
        // Saving quits only when Save returns true; otherwise the dialog is gone and the game
        // stays open with the work in it.
        Content = new Layer(Shell.Dialog.Body("Save your work?", "Some of what you changed isn't saved yet.",
            First = new Button("Save", () => { Close(); if (mode.Save()) mode.Game.WantsToQuit = true; }).Go(), new Button("Don't save", () => mode.Game.WantsToQuit = true).Risk(), new Button("Keep working", Close))).Unmirrored();
    }
}
