namespace Roadmirth.Game.Shell;

/// A banner, or a part of one, that has nothing to say at times.
public interface ICarouselPageVisibility
{
    bool ShouldShowInCarousel { get; }
}

/// Shows one banner at a time and turns to the next by itself, but never under his hand. Banners leave while they have
/// nothing to say; without any, nothing is seen.
public sealed class MenuBannerCarousel : Layer
{
    const float checks = 1; // seconds

    static readonly Skin dot = new(new Paint { Fill = new(0xFFF6E6, .28f), Radius = 4 }) { Chosen = new Paint { Fill = Look.Cream, Radius = 4 } };
    readonly List<Node> resolvedPages = [];
    readonly Strip strip;
    readonly Row pageToggles = new Row().Packed(Align.Center);
    readonly IReadOnlyList<Node> pages;
    double resumeAutoScrollAt;
    float position, dragged = float.NaN;
    int snaps;
    bool isSnapping;

    public MenuBannerCarousel(params IReadOnlyList<Node> pages)
    {
        this.pages = pages;
        Add(new Column(strip = new Strip(this, pages).Looks(Look.Hud).Clip(), pageToggles));
        for (int i = 0; i < pages.Count; i++)
        {
            int own = i;
            pageToggles.Add(new Layer(new Layer().Size(8, 8).Looks(dot).Pin()) { Clicked = () => GoToIndex(own) }.Size(24, 28));
        }
        (strip.Dragged, strip.Released) = (Drag, EndDrag);
    }

    public bool autoScroll { get; init; } = true;
    public bool loop { get; init; } = true;
    public bool snapOnDragEnd { get; init; } = true;
    public float autoScrollInterval { get; init; } = 4;
    public float resumeAutoScrollDelay { get; init; } = 2;
    public float snapDuration { get; init; } = .25f;
    public Func<float, float> snapCurve { get; init; } = Ease.Smooth;

    public int CurrentIndex { get; private set; }
    public int PageCount => resolvedPages.Count;

    static double Now => GameHost.Current.Clock.RealNow;
    bool IsDragging => !float.IsNaN(dragged);
    int Last => Math.Max(0, PageCount - 1);

    protected override void OnAttached()
    {
        RefreshPages();
        Watch();
        AutoScroll();
    }

    // ---- Which banners there are ----

    static bool IsWanted(Node page) => page is not ICarouselPageVisibility { ShouldShowInCarousel: false } && page.Children.All(IsWanted);

    public void RefreshPages()
    {
        resolvedPages.Clear();
        foreach (var page in pages)
            if (page.Visible = IsWanted(page)) resolvedPages.Add(page);
        CurrentIndex = Math.Min(CurrentIndex, Last);
        Stop();
        strip.Visible = PageCount > 0;
        pageToggles.Visible = PageCount > 1;
        Show(CurrentIndex);
        UpdateControls();
    }

    async Routine Watch()
    {
        while (true)
        {
            await Wait.RealSeconds(checks);
            if (!IsDragging && !isSnapping && !pages.Where(IsWanted).SequenceEqual(resolvedPages)) RefreshPages();
        }
    }

    // ---- From one to another ----

    public void Next() => GoToIndex(CurrentIndex + 1);
    public void Previous() => GoToIndex(CurrentIndex - 1);
    public void SnapToNearest() => GoToIndex(Nearest);
    public void GoToIndexInstant(int index) => GoToIndex(index, animated: false);

    public void GoToIndex(int index, bool animated = true)
    {
        if (PageCount == 0) return;
        CurrentIndex = !loop ? Math.Clamp(index, 0, Last) : index < 0 ? Last : index > Last ? 0 : index;
        resumeAutoScrollAt = Now + Math.Max(0, resumeAutoScrollDelay);
        Stop();
        if (animated) Snap(CurrentIndex);
        else Show(CurrentIndex);
        UpdateControls();
    }

    int Nearest => Math.Clamp((int)MathF.Round(position), 0, Last);

    void Snap(int to)
    {
        var (from, own) = (position, snaps);
        isSnapping = true;
        strip.Animate(Math.Max(.01f, snapDuration), t => { if (own == snaps) Show(from + (to - from) * t); }, ease: snapCurve, done: () =>
        {
            if (own != snaps) return;
            isSnapping = false;
            UpdateControls();
        });
    }

    void Stop() => (snaps, isSnapping) = (snaps + 1, false);

    void Show(float at)
    {
        position = Math.Clamp(at, 0, Last);
        for (int i = 0; i < PageCount; i++) resolvedPages[i].Shift = new((i - position) * strip.Place.Width * (Mirrored ? -1 : 1), 0);
    }

    /// Only the banner that is seen, and stands still, can be chosen.
    void UpdateControls()
    {
        for (int i = 0; i < pageToggles.Children.Count; i++)
        {
            var toggle = pageToggles.Children[i];
            (toggle.Visible, toggle.Children[0].Chosen) = (i < PageCount, i == CurrentIndex);
            if (i < PageCount) resolvedPages[i].TakesInput = i == CurrentIndex && !isSnapping;
        }
    }

    // ---- By hand, and by itself ----

    void Drag(Vector2 at)
    {
        if (!IsDragging) Stop();
        else if (strip.Place.Width > 0) Show(position - (at.X - dragged) / strip.Place.Width * (Mirrored ? -1 : 1));
        dragged = at.X;
    }

    void EndDrag()
    {
        if (!IsDragging) return;
        dragged = float.NaN;
        if (snapOnDragEnd) { SnapToNearest(); return; }
        (CurrentIndex, resumeAutoScrollAt) = (Nearest, Now + resumeAutoScrollDelay);
        UpdateControls();
    }

    /// He may be reading it, or about to press it.
    bool IsTouched => Canvas is { } canvas && (canvas.Hot?.IsInside(this) == true || canvas.Keyboard && canvas.Focus?.IsInside(this) == true);

    async Routine AutoScroll()
    {
        while (autoScroll)
        {
            await Wait.RealSeconds(Math.Max(.1f, autoScrollInterval));
            if (PageCount > 1 && !IsDragging && !IsTouched && Now >= resumeAutoScrollAt) Next();
        }
    }

    /// Where the banners stand depends on how wide it is.
    sealed class Strip(MenuBannerCarousel owner, IReadOnlyList<Node> pages) : Layer([.. pages])
    {
        protected override void PlaceInside(float width, float height)
        {
            base.PlaceInside(width, height);
            owner.Show(owner.position);
        }
    }
}
