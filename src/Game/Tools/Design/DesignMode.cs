/*
 * Holds the choice and carries out the edits of the design tool: adding, copying, deleting,
 * turning, taking back and saving. `DesignHand` brings clicks in, `DesignScreen` shows the state,
 * and keys are bound in `OnStart`. After an edit `Note` tells the workbench, which keeps the steps
 * for undo and knows whether all is saved. Without a workbench things can still be chosen and
 * turned, but not placed, copied, deleted or saved.
 */
using Roadmirth.World;

namespace Roadmirth.Game.Tools;

/// Shapes a region by hand, or tries things out in any other scene. He flies, clicks what he means, and has its settings and commands
/// beside him: the mode itself knows no component by name.
public sealed class DesignMode(Workbench? bench, DesignedLand? land) : Component
{
    static readonly Engine.Control
        undo = new("Take back", [new(Scan.Z) { With = Scan.LeftCtrl }]) { Always = true }, save = new("Save", [new(Scan.S) { With = Scan.LeftCtrl }]) { Always = true },
        copy = new("Copy", [new(Scan.D) { With = Scan.LeftCtrl }]), delete = new("Delete", [Scan.Delete]), letGo = new("Let go", [Scan.Escape]),
        turnRight = new("Turn right", [Scan.R]), turnLeft = new("Turn left", [new(Scan.R) { With = Scan.LeftShift }]);
    /// <summary>
    /// Degrees per key press, so 24 presses make a full turn.
    /// </summary>
    const float turn = 15;
    readonly CanvasView view = new() { Order = 100 };
    DesignScreen screen = null!;
    /// <summary>
    /// Updates left until the next note; 0 means none is due.
    /// </summary>
    int notesIn;

    public Workbench? Bench => bench;
    /// <summary>
    /// Becomes null by itself when the thing is destroyed, which `TakeBack` relies on.
    /// </summary>
    public Thing? Chosen { get => field.IfAlive; private set; }
    /// Clicks on the ground add points of this kind to what is chosen.
    public string? SetsPoints { get; set; }
    public Signal ChoiceChanged { get; } = new();
    public string Message { get; private set; } = "";

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(new Guides(Draw));
        Thing.Add(new DesignHand(this));
    }

    protected override void OnStart()
    {
        Game.Log.Lines ??= new();
        // The screen must exist before the workbench is bound below, because `screen.ListAnew` is
        // read there at once.
        view.Canvas.Open(screen = new(this));
        Game.Stage.Acted.Listen(this, () => notesIn = 2);
        Game.Input[undo].Pressed.Listen(this, TakeBack);
        Game.Input[save].Pressed.Listen(this, () => Save());
        Game.Input[copy].Pressed.Listen(this, Copy);
        Game.Input[delete].Pressed.Listen(this, Delete);
        // Escape goes back one step at a time: first it ends the setting of points, then it drops
        // the choice.
        Game.Input[letGo].Pressed.Listen(this, () => { if (SetsPoints != null) SetsPoints = null; else Choose(null); });
        Game.Input[turnRight].Pressed.Listen(this, () => Turn(turn));
        Game.Input[turnLeft].Pressed.Listen(this, () => Turn(-turn));
        if (bench == null) return;
        bench.Changed.Listen(this, screen.ListAnew);
        Game.Display.MayClose = () =>
        {
            // Takes in edits not noted yet, so that `IsSaved` judges the present state. Returning
            // false keeps the window open behind the question.
            bench.Note();
            if (bench.IsSaved) return true;
            view.Canvas.Open(new UnsavedScreen(this));
            return false;
        };
        if (bench.Faults.Count > 0) Say($"{bench.Faults.Count} things in the file can't be opened: they are red in the list.");
    }

    protected override void OnUpdate()
    {
        foreach (var finger in Game.Input.Fingers) if (finger.Phase == Phase.Ended) notesIn = 2;
        // A release seen in this update leaves 1, and the next update notes it. By then whatever
        // the release set off in this update is done, and several actions close together give one
        // note.
        if (notesIn > 0 && --notesIn == 0) Note();
    }

    public void Note() => bench?.Note();
    public void Say(string message) => Message = message;

    // ---- What he has in hand ----

    public void Choose(Thing? thing)
    {
        (Chosen, SetsPoints) = (thing, null);
        ChoiceChanged.Send();
    }

    /// The kind of point that belongs to what is chosen, or to what the chosen point belongs to.
    public string? PointKind => Chosen is not { } thing ? null : Templates.PointOf(thing) ?? (thing.Parent is { } owner ? Templates.PointOf(owner) : null);

    /// What else belongs below it.
    public string? PartKind => Chosen is { } thing ? Templates.PartOf(thing) : null;

    public Thing? Add(string template, Vector3 at)
    {
        if (bench == null) { Say("Only in a region can things be placed."); return null; }
        // The new thing goes below the chosen one only if its template belongs there, else
        // directly onto the bench, where it needs a name nobody else has.
        var owner = Chosen is { } chosen && Templates.BelongsBelow(template, chosen) ? chosen : null;
        var thing = Templates.New(template, owner == null ? bench.FreeId(template.Replace(" ", "")) : template);
        (owner ?? bench.Thing).Add(thing);
        // Set only after the thing has its parent, since a place in the world depends on where the
        // parent lies.
        thing.WorldPosition = at;
        Note();
        Choose(thing);
        // Has to follow `Choose`, which clears it. Now the next clicks on the ground add points,
        // if this template has any.
        SetsPoints = PointKind;
        if (SetsPoints != null) Say("Click on the ground to set its points. Escape ends it.");
        return thing;
    }

    public void AddPoint(Vector3 at)
    {
        if (Chosen is not { } chosen || SetsPoints is not { } kind) return;
        // With a point chosen, the new one becomes its sibling and not its child.
        var owner = Templates.PointOf(chosen) != null ? chosen : chosen.Parent!;
        owner.Add(Templates.New(kind)).WorldPosition = at;
        Note();
    }

    void Copy()
    {
        if (bench == null || Chosen is not { } thing || Templates.Of(thing) == null) return;
        // Names must be unique only directly on the bench; deeper down the copy keeps the name of
        // its model.
        var copy = PlacedText.Copy(thing, thing.Parent == bench.Thing ? bench.FreeId(thing.Name) : thing.Name);
        thing.Parent!.Add(copy);
        // Moved 2 along its parent's X axis, or it would lie exactly within the first.
        copy.Position += new Vector3(2, 0, 0);
        Note();
        Choose(copy);
    }

    public void Delete()
    {
        if (bench == null || Chosen is not { } thing || Templates.Of(thing) == null) return;
        var owner = thing.Parent;
        // Gone at once and not later, so that the note after it is taken without the thing. Its
        // owner was read beforehand to become the next choice.
        thing.DestroyNow();
        Note();
        Choose(owner == bench.Thing ? null : owner);
    }

    public void Turn(float degrees)
    {
        if (Chosen is not { } thing) return;
        thing.WorldRotation = Turns.Of(0, degrees) * thing.WorldRotation;
        Note();
    }

    void TakeBack()
    {
        if (bench == null) return;
        // Undo may destroy the chosen thing and build it anew, so its place is remembered by name
        // and path before that happens.
        var path = Chosen is { } thing && bench.Whole(thing) is { } whole ? (whole.Name, At: thing.Path) : default;
        Say(bench.Undo() ? "Taken back" : "There is nothing to take back.");
        if (Chosen != null || path.Name == null) return;
        // Looks for the same path within the rebuilt whole, then settles for the whole, and
        // chooses nothing if that is gone too.
        Choose(bench.Find(path.Name) is { } again ? again.All<Component>().Find(component => component.Thing.Path == path.At)?.Thing ?? again : null);
    }

    /// <summary>
    /// True only if the work was written, so a caller can tell whether it may go on to close.
    /// </summary>
    public bool Save()
    {
        if (bench == null) { Say("Here things can be tried, but not saved."); return false; }
        var why = bench.Save();
        Say(why == null ? "Saved" : $"It could not be saved: {why} Your work stays open.");
        screen.ListAnew();
        return why == null;
    }

    /// What the land is doing, for whoever waits for it.
    public string Land => land switch { null => "", { IsReady: false } => "The land is being built", { IsBehind: true } => "The ground follows", _ => bench!.IsEdited ? "Not saved yet" : "" };

    void Draw(GuidePen pen)
    {
        if (Chosen is not { } thing) return;
        // Guides are drawn for the whole placed thing even if one of its points is chosen, so the
        // shape around that point stays visible.
        var top = bench?.Whole(thing) ?? thing;
        foreach (var component in top.All<Component>(hiddenToo: false)) if (component is IGuided guided) guided.DrawGuides(pen);
        pen.Ball(thing.WorldPosition, .18f, Look.Cream);
        pen.Text(thing.WorldPosition + Vector3.UnitY * .8f, thing.Name, Look.Cream);
    }
}
