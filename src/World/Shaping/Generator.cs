namespace Roadmirth.World;

/// Makes objects below its own from its settings and points. A region builds all of them whatever they say; while somebody
/// designs, each is built again as soon as anything about it changed.
public abstract class Generator : Component, IEdited
{
    /// Points closer to each other are one.
    public const float MinimumPointDistance = .02f;

    int lastGeneratedHash;
    bool regenerateRequested = true;

    [Setting(Group = "Generation")] public bool autoGenerate { get; set => (field, regenerateRequested) = (value, true); } = true;

    private protected ILand? Land => Thing.Up<OnLand>()?.Land;
    /// Another object that was placed in the same land, by its id.
    protected Thing? Placed(string id) => id == "" ? null : (Thing.Up<OnLand>()?.Thing ?? Thing.Root).Child(id);

    protected void Warn(string what)
    {
        if (Thing.Scene != null) Game.Log.Warn($"[{GetType().Name}] {Thing.Name}: {what}");
    }

    /// What its objects hang on.
    protected virtual Thing GeneratedRoot => Thing;

    /// What it builds slopes with the yard that it stands on.
    public virtual bool LiesOnYards => false;

    public void RequestRegenerate() => regenerateRequested = true;

    /// All that it makes, anew.
    public void Generate()
    {
        NormalizeSettings();
        Build();
        lastGeneratedHash = Thing.Scene == null ? 0 : CalculateGenerationHash(); // nobody changes what a region is built from
        regenerateRequested = false;
    }

    protected abstract void Build();

    /// Brings every number within its limits.
    public virtual void NormalizeSettings() => Settings.Limit(this);

    /// Changes with everything that it is built from.
    protected virtual int CalculateGenerationHash() => HashCode.Combine(Settings.Hash(this), Thing.World);

    void IEdited.OnEdited()
    {
        NormalizeSettings();
        RequestRegenerate();
    }

    protected override void OnEnabled() => RequestRegenerate();

    protected override void OnUpdate()
    {
        if (autoGenerate && (regenerateRequested || CalculateGenerationHash() != lastGeneratedHash)) Generate();
    }

    /// Its own points in the order of the tree: below another generator of its kind they belong to that.
    protected List<T> Own<T>(bool inactiveToo) where T : Component
    {
        var points = Thing.All<T>(hiddenToo: true);
        points.RemoveAll(point => !IsOwn(point.Thing) || !inactiveToo && !IsShown(point.Thing));
        return points;
    }

    protected bool IsOwn(Thing thing)
    {
        for (var at = thing; at != null; at = at.Parent)
            foreach (var component in at.Components) if (component.GetType() == GetType()) return component == this;
        return false;
    }

    static bool IsShown(Thing thing) => thing.Active && (thing.Parent is not { } parent || IsShown(parent));

    // ---- What it makes ----

    public GeneratedMesh EnsureGeneratedObject(string name)
    {
        var thing = EnsureGeneratedContainer(name);
        return thing.Get<GeneratedMesh>() ?? thing.Add(new GeneratedMesh { Name = name });
    }

    protected Thing EnsureGeneratedContainer(string name) => FindGenerated(name) ?? GeneratedRoot.Add(new Thing(name));

    /// Takes an object away that it made.
    protected void Clear(string name) => FindGenerated(name)?.DestroyNow();

    Thing? FindGenerated(string name)
    {
        foreach (var child in GeneratedRoot.Children) if (child.Name == name) return child;
        return null;
    }

    /// Another one of its kind below it, if wished with copies of these points.
    protected Thing CreateBelow(string name, IEnumerable<Component> points)
    {
        var sub = Templates.New(GetType().Name, name);
        Thing.Add(sub);
        foreach (var point in points)
        {
            var copy = Templates.New(point.GetType().Name, point.Thing.Name);
            sub.Add(copy);
            copy.WorldPosition = point.Thing.WorldPosition;
            Settings.Copy(point, Templates.Subject(copy)!);
        }
        return sub;
    }

    // ---- On the ground ----

    /// Drops its points onto what lies below them. Answers how many found something.
    protected int SnapPointsToSurface(IEnumerable<Component> points, float rayStartHeight, float rayDistance, float yOffset, string[] surfaceMask)
    {
        int moved = 0;
        foreach (var point in points)
            if (TryFindSurfaceHit(point.Thing.WorldPosition + Vector3.UnitY * Math.Max(.01f, rayStartHeight), Math.Max(.01f, rayDistance), surfaceMask, out var hit, out _))
            {
                point.Thing.WorldPosition = hit + Vector3.UnitY * yOffset;
                moved++;
            }
        RequestRegenerate();
        return moved;
    }

    /// Straight down. Its own objects never count.
    protected bool TryFindSurfaceHit(Vector3 from, float distance, string[] surfaceMask, out Vector3 point, out Vector3 normal)
    {
        (point, normal) = (from, Vector3.UnitY);
        return Land?.Find(from, distance, surfaceMask, Thing, out point, out normal) == true;
    }
}
