namespace Roadmirth.Ui;

/// One part of a screen. A part knows its wishes (Wishes.cs), measures itself, is given a place, and draws.
/// Every change says what it spoils: the layout or only the picture. What nobody spoils costs nothing.
public abstract partial class Node : IOwner
{
    int spell;
    int IOwner.Spell => spell;
    /// With the window it was shown in; otherwise it may always come back.
    bool IOwner.Gone => Canvas is { IsGone: true };
    bool IOwner.IsPresent => Canvas is { IsGone: false };

    private protected readonly List<Node> children = [];

    public IReadOnlyList<Node> Children => children;
    public Node? Parent { get; private set; }
    public Canvas? Canvas { get; private set; }

    // ---- What a screen may set at any time ----

    public bool Visible
    {
        get;
        set
        {
            if (field == value) return;
            Change(ref field, value, Spoils.Layout);
            if (Canvas == null) return;
            if (value) OnShown(); else OnHidden();
        }
    } = true;
    public bool Enabled { get; set => Change(ref field, value, Spoils.State); } = true;
    public bool Chosen { get; set => Change(ref field, value, Spoils.State); }
    /// Opacity of the part with everything in it. At 0 it takes no clicks.
    public float Alpha { get; set => Change(ref field, value, Spoils.Picture); } = 1;
    /// Moves, sizes and turns the picture around its middle without touching the layout.
    public Vector2 Shift { get; set => Change(ref field, value, Spoils.Picture); }
    public float Scale { get; set => Change(ref field, value, Spoils.Picture); } = 1;
    public float Rotation { get; set => Change(ref field, value, Spoils.Picture); }
    /// How high it is drawn, against its width: squashed below 1. For what moves by itself; clicks don't follow it.
    public float Tall { get; set => Change(ref field, value, Spoils.Picture); } = 1;
    public Skin? Skin { get; set => Change(ref field, value, Spoils.State); }
    /// False: the part and everything in it let clicks through.
    public bool TakesInput { get; set; } = true;

    /// A pointer that pressed it is still on it.
    public bool IsHeld => Canvas?.Presses(this) == true;

    public Action? Clicked { get; set; }
    /// What Enter does, where it differs from a click: a row is chosen by one and started by the other.
    public Action? Accepted { get; set; }
    /// Runs when arrows, Tab or a gamepad reach the part.
    public Action? Focused { get; set; }

    // ---- The tree ----

    public void Add(Node? child)
    {
        if (child is null) return;
        child.Parent?.Remove(child);
        child.Parent = this;
        children.Add(child);
        if (Canvas != null) child.Attach(Canvas);
        Spoil(Spoils.Layout);
    }

    public void Remove(Node child)
    {
        if (!children.Remove(child)) return;
        if (child.Canvas is { } canvas) { child.Detach(); canvas.PartLeft?.Invoke(); } // on its way onto a canvas it may not be there yet
        child.Parent = null;
        Spoil(Spoils.Layout);
    }

    public void Clear() { while (children.Count > 0) Remove(children[^1]); }

    /// Draw order among brothers and sisters: 0 is furthest back.
    public int ChildOrder
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent) return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            parent.Spoil(Spoils.Layout);
        }
    }

    internal void Attach(Canvas canvas)
    {
        if (Canvas == canvas) return; // a value just added this part
        Canvas = canvas;
        layoutFresh = placeFresh = false; // while it was away, language and window may have changed
        spell++;
        // Values may add parts and further values while they are tied.
        for (int i = 0; i < bonds.Count; i++) bonds[i].Tie();
        OnAttached();
        spell++;
        for (int i = 0; i < children.Count; i++) children[i].Attach(canvas);
        RestyleSelf();
    }

    internal void Detach()
    {
        foreach (var child in children) child.Detach();
        foreach (var bond in bonds) bond.Untie();
        spell += 2;
        Canvas!.Forget(this);
        Canvas = null;
    }

    protected virtual void OnAttached() { }
    /// On a canvas, its own switch was turned.
    protected virtual void OnShown() { }
    protected virtual void OnHidden() { }

    public bool IsInside(Node other)
    {
        for (var n = this; n != null; n = n.Parent) if (n == other) return true;
        return false;
    }

    /// Shown, enabled and not faded out, all the way up.
    public bool Reachable
    {
        get
        {
            for (var n = this; n != null; n = n.Parent)
                if (!n.Visible || !n.Enabled || !n.TakesInput || n.Alpha <= 0) return false;
            return Canvas != null;
        }
    }

    // ---- What a change spoils ----

    protected enum Spoils { Picture, State, Layout }

    protected void Change<T>(ref T field, T value, Spoils spoils)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Spoil(spoils);
    }

    /// Draws it anew until what it shows is ready: that is made in the background.
    protected void AwaitPicture(Func<bool> isWaiting)
    {
        int waited = 0;
        this.Poll(() => isWaiting() ? ++waited : 0, static (node, _) => node.Spoil(Spoils.Picture));
    }

    protected void Spoil(Spoils spoils)
    {
        if (spoils == Spoils.Layout)
            for (var n = this; n != null; n = n.Parent) n.layoutFresh = n.placeFresh = false;
        if (Canvas is not { } canvas) return;
        canvas.Redraw();
        if (spoils == Spoils.State) Restyle();
    }

    // ---- Values that update by themselves ----

    readonly List<IBond> bonds = [];

    internal void Bond(IBond bond)
    {
        bonds.Add(bond);
        if (Canvas != null) bond.Tie();
    }
}
