namespace Roadmirth.World;

/// Where a cliff's path runs along the road, and how the rock is there.
[Template("A point of the path", Below = typeof(RoadsideCliffGenerator), IsPoint = true)]
public sealed class RoadsideCliffPoint : Component, IEdited, IGuided
{
    [Setting(Group = "Segment")] public bool skipCliffToNextPoint { get; set; }
    [Setting(Group = "Shape Overrides")] public bool overrideCliffHeight { get; set; }
    [Setting(.1)] public float cliffHeight { get; set; } = 5;
    [Setting] public bool overrideCliffDepth { get; set; }
    [Setting(.05)] public float cliffDepth { get; set; } = 1.75f;
    [Setting] public bool overrideScreeWidth { get; set; }
    [Setting(0)] public float screeWidth { get; set; } = 1.25f;
    [Setting(Group = "Gizmo")] public bool drawGizmo { get; set; } = true;
    [Setting(.01)] public float gizmoRadius { get; set; } = .35f;
    [Setting] public Color gizmoColor { get; set; } = new(0xF2A31F);

    public bool SkipCliffToNextPoint => skipCliffToNextPoint;
    public bool OverrideCliffHeight => overrideCliffHeight;
    public bool OverrideCliffDepth => overrideCliffDepth;
    public bool OverrideScreeWidth => overrideScreeWidth;
    public float CliffHeight => Math.Max(.1f, cliffHeight);
    public float CliffDepth => Math.Max(.05f, cliffDepth);
    public float ScreeWidth => Math.Max(0, screeWidth);

    public void NotifyGeneratorChanged() => Thing.Up<RoadsideCliffGenerator>()?.RequestRegenerate();

    void IEdited.OnEdited()
    {
        Settings.Limit(this);
        NotifyGeneratorChanged();
    }

    protected override void OnEnabled() => NotifyGeneratorChanged();
    protected override void OnDisabled() => NotifyGeneratorChanged();

    void IGuided.DrawGuides(GuidePen pen)
    {
        if (drawGizmo) pen.Ball(Thing.WorldPosition, gizmoRadius, gizmoColor);
    }
}
