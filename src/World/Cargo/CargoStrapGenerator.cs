namespace Roadmirth.World;

/// Ties a load down: a belt for each pair of anchors, over the points that mark the cargo's edges.
[Template("Belts over a load")]
public sealed class CargoStrapGenerator : Component, IGuided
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

    Thing Parent => Thing.Root.Named(strapParent) ?? Thing.Add(new Thing(strapParent));

    /// Only belts go: whatever else lies there stays.
    [Command]
    public void ClearStraps()
    {
        foreach (var child in Thing.Root.Named(strapParent)?.Children ?? []) if (child.Name.StartsWith("Strap_", StringComparison.Ordinal) && child.Get<GeneratedMesh>() != null) child.DestroyNow();
    }

    [Command]
    public void GenerateStraps()
    {
        if (cargoRenderer == "" || Thing.Root.Named(cargoRenderer) == null) { Game.Log.Error("Cargo Renderer missing"); return; }
        var path = new StrapPath { CurveResolution = curveResolution, TopCurveResolution = topCurveResolution, Clearance = cargoClearance, Sag = sag, CornerOffset = cornerOffset, PassesThroughEdges = passThroughCargoEdgePoints };
        var ends = Ends();
        if (ends == null) return;
        ClearStraps();
        for (int i = 0; i < ends.Length; i++) CreateStrapMesh(path.GenerateManualStrapPoints(ends[i][0], ends[i][1], ends[i][2], ends[i][3]), i);
    }

    /// As many as all four lists have. Nothing when one names an object that isn't there.
    Vector3[][]? Ends()
    {
        string[][] lists = [leftAnchors, cargoEdgeLeft, cargoEdgeRight, rightAnchors];
        int count = lists.Min(static list => list.Length);
        foreach (var name in lists.SelectMany(list => list.Take(count)))
            if (Thing.Root.Named(name) == null) { Game.Log.Error($"There is no '{name}' for a belt to run over"); return null; }
        return [.. Enumerable.Range(0, count).Select(i => lists.Select(list => Thing.Root.Named(list[i])!.WorldPosition).ToArray())];
    }

    void CreateStrapMesh(List<Vector3> points, int index)
    {
        var strap = Parent.Add(new Thing($"Strap_{index}", new GeneratedMesh()));
        var draft = new Draft();
        var offset = StrapPath.SideOf(points) * (strapWidth / 2);
        int n = points.Count - 1;
        for (int s = 0; s < n; s++)
        {
            Vector3 p = points[s], q = points[s + 1], up = Turns.Unit(Vector3.Cross(q - p, offset));
            draft.AppendOrientedQuad(strap.ToLocal(p + offset), strap.ToLocal(p - offset), strap.ToLocal(q + offset), strap.ToLocal(q - offset), up, new(0, s / (float)n), new(1, s / (float)n), new(0, (s + 1f) / n), new(1, (s + 1f) / n));
        }
        strap.Get<GeneratedMesh>()!.Fill(draft, strapMaterial);
    }

    void IGuided.DrawGuides(GuidePen pen)
    {
        foreach (var name in (string[])[.. leftAnchors, .. rightAnchors, .. cargoEdgeLeft, .. cargoEdgeRight])
            if (Thing.Root.Named(name) is { } point) pen.Ball(point.WorldPosition, .05f, Look.Road);
    }
}
