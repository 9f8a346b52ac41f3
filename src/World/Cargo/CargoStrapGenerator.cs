namespace Roadmirth.World;

/// Ties a load down: a belt for each pair of anchors, over the points that mark the cargo's edges.
[Template("Belts over a load")]
public sealed class CargoStrapGenerator : Generator, IGuided
{
    [Setting] public string cargoRenderer { get; set; } = "";
    [Setting(IsHidden = true, Of = typeof(Masks))] public string[] cargoLayer { get; set; } = [];
    [Setting] public string[] leftAnchors { get; set; } = [];
    [Setting] public string[] rightAnchors { get; set; } = [];
    [Setting] public string[] cargoEdgeLeft { get; set; } = [];
    [Setting] public string[] cargoEdgeRight { get; set; } = [];
    [Setting(0, 40)] public int curveResolution { get; set; } = 6;
    [Setting(0, 80)] public int topCurveResolution { get; set; } = 18;
    [Setting(.01)] public float strapWidth { get; set; } = .06f;
    [Setting] public float cargoClearance { get; set; } = .03f;
    [Setting(IsHidden = true)] public int sampleCount { get; set; } = 8;
    [Setting] public float sag { get; set; } = .05f;
    [Setting(0)] public float cornerOffset { get; set; } = .15f;
    [Setting] public bool passThroughCargoEdgePoints { get; set; } = true;
    [Setting(Of = typeof(Material))] public string strapMaterial { get; set; } = "belt";
    [Setting(IsHidden = true)] public string strapParent { get; set; } = "GeneratedStraps";

    string[][] Ends => [leftAnchors, cargoEdgeLeft, cargoEdgeRight, rightAnchors];
    /// As many as all four lists have.
    int Count => Ends.Min(static list => list.Length);
    static string Strap(int index) => $"Strap_{index}";

    protected override Thing GeneratedRoot => Thing.Child(strapParent) ?? Thing.Add(new Thing(strapParent));

    [Command]
    public void ClearStraps() => Keep(0);

    [Command]
    public void GenerateStraps()
    {
        if (Missing is { } why) Game.Log.Error(why);
        else Generate();
    }

    /// What keeps it from tying anything down.
    string? Missing => Find(cargoRenderer) == null ? "Cargo Renderer missing"
        : Ends.SelectMany(list => list.Take(Count)).FirstOrDefault(name => Find(name) == null) is { } name ? $"There is no '{name}' for a belt to run over" : null;

    /// Where something of this name is: in the whole that the belts belong to, else among all that was placed. Others may be working
    /// on that, so it isn't asked itself.
    Vector3? Find(string name)
    {
        var whole = Thing;
        while (whole.Parent is { } parent && parent.Get<OnLand>() == null) whole = parent;
        return whole.Named(name)?.WorldPosition ?? (Placed(name) is { Parent: { } land } other ? land.ToWorld(other.Position) : null);
    }

    protected override int CalculateGenerationHash()
    {
        int sum = HashCode.Combine(base.CalculateGenerationHash(), Find(cargoRenderer) != null);
        foreach (var name in Ends.SelectMany(static list => list)) sum = HashCode.Combine(sum, Find(name));
        return sum;
    }

    protected override void Build()
    {
        int count = Missing == null ? Count : 0;
        var path = new StrapPath { CurveResolution = curveResolution, TopCurveResolution = topCurveResolution, Clearance = cargoClearance, Sag = sag, CornerOffset = cornerOffset, PassesThroughEdges = passThroughCargoEdgePoints };
        for (int i = 0; i < count; i++)
        {
            Vector3[] ends = [.. Ends.Select(list => Find(list[i])!.Value)];
            CreateStrapMesh(path.GenerateManualStrapPoints(ends[0], ends[1], ends[2], ends[3]), i);
        }
        Keep(count);
    }

    void Keep(int count)
    {
        for (int i = count; GeneratedRoot.Child(Strap(i)) is { } strap; i++) strap.DestroyNow();
    }

    void CreateStrapMesh(List<Vector3> points, int index)
    {
        var mesh = EnsureGeneratedObject(Strap(index));
        var strap = mesh.Thing;
        var draft = new Draft();
        var offset = StrapPath.SideOf(points) * (strapWidth / 2);
        int n = points.Count - 1;
        for (int s = 0; s < n; s++)
        {
            Vector3 p = points[s], q = points[s + 1], a = strap.ToLocal(p + offset), b = strap.ToLocal(p - offset), c = strap.ToLocal(q + offset), d = strap.ToLocal(q - offset);
            float v = s / (float)n, next = (s + 1f) / n;
            draft.AppendQuad(a, b, c, d, Draft.CalculateQuadNormal(a, b, c), new(0, v), new(1, v), new(0, next), new(1, next));
            draft.AppendQuad(b, a, d, c, Draft.CalculateQuadNormal(b, a, d), new(1, v), new(0, v), new(1, next), new(0, next)); // seen from the load, too
        }
        mesh.Fill(draft, strapMaterial);
    }

    void IGuided.DrawGuides(GuidePen pen)
    {
        foreach (var name in Ends.SelectMany(static list => list)) if (Find(name) is { } point) pen.Ball(point, .05f, Look.Road);
    }
}
