namespace Roadmirth.World;

/// A corner of a paved area.
[Template("A corner", Below = typeof(PavementArea), IsPoint = true)]
public sealed class PavementPoint : Component, IEdited, IGuided
{
    [Setting(Group = "Corner Roundness")] public bool overrideCornerRadius { get; set; }
    [Setting(0)] public float cornerRadius { get; set; }
    [Setting(Group = "Curb Segment")] public bool removeCurbToNextPoint { get; set; }
    [Setting(Group = "Wall Segment")] public bool removeWallToNextPoint { get; set; }
    [Setting(Group = "Gizmo")] public bool drawGizmo { get; set; } = true;
    [Setting(.01)] public float gizmoRadius { get; set; } = .4f;
    [Setting] public Color gizmoColor { get; set; } = new(0xFFB826);

    public bool OverrideCornerRadius => overrideCornerRadius;
    public float CornerRadius => Math.Max(0, cornerRadius);
    public bool RemoveCurbToNextPoint => removeCurbToNextPoint;
    public bool RemoveWallToNextPoint => removeWallToNextPoint;

    public void SetCornerRadius(float radius)
    {
        (overrideCornerRadius, cornerRadius) = (true, Math.Max(0, radius));
        NotifyAreaChanged();
    }

    public void SetOverrideCornerRadius(bool overrideRadius)
    {
        overrideCornerRadius = overrideRadius;
        NotifyAreaChanged();
    }

    /// When it only moves, the area notices by itself.
    void NotifyAreaChanged() => Thing.Up<PavementArea>()?.RequestRegenerate();

    void IEdited.OnEdited()
    {
        Settings.Limit(this);
        NotifyAreaChanged();
    }

    protected override void OnEnabled() => NotifyAreaChanged();
    protected override void OnDisabled() => NotifyAreaChanged();

    void IGuided.DrawGuides(GuidePen pen)
    {
        if (drawGizmo) pen.Ball(Thing.WorldPosition, gizmoRadius, gizmoColor);
    }
}
