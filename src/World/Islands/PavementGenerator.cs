namespace Roadmirth.World;

/// A raised traffic island: its top, a kerb that falls outwards from it, and if wished a strip along the road's edge. Its corners
/// are objects below it, and run clockwise.
[Template("Traffic island")]
public sealed class PavementGenerator : Generator, IMakesRoom, IGuided
{
    const string top = "PavementTop", islandCurb = "IslandCurb", roadEdgeCurb = "RoadEdgeCurb";
    const int arcSubdivisions = 8;

    [Setting(0, Group = "Dimensions")] public float curbHeight { get; set; } = .2f;
    [Setting(0)] public float curbWidth { get; set; } = .3f;
    [Setting(Group = "Materials", Of = typeof(Material))] public string topMaterial { get; set; } = "";
    [Setting(Of = typeof(Material))] public string curbMaterial { get; set; } = "";
    [Setting(0, Group = "Curb Shape")] public float bevelHeight { get; set; } = .05f;
    [Setting(0)] public float bevelWidth { get; set; } = .05f;
    [Setting(IsHidden = true)] public bool generateInnerCurb { get; set; } = true;
    [Setting(IsHidden = true)] public float innerCurbHeight { get; set; } = .15f;
    [Setting(IsHidden = true)] public float innerCurbWidth { get; set; } = .2f;
    [Setting(Group = "Road Edge Curb")] public bool generateRoadEdgeCurb { get; set; } = true;
    [Setting(0)] public float roadCurbWidth { get; set; } = .35f;
    [Setting(0)] public float roadCurbHeight { get; set; } = .18f;
    [Setting(Of = typeof(Material))] public string roadCurbMaterial { get; set; } = "";
    [Setting(IsHidden = true)] public bool snapToSurface { get; set; } = true;
    [Setting(IsHidden = true, Of = typeof(Masks))] public string[] snapLayers { get; set; } = [];
    [Setting(IsHidden = true)] public float snapRayHeight { get; set; } = 50;
    [Setting(IsHidden = true)] public float surfaceOffset { get; set; } = .05f;
    [Setting(0, 1, IsHidden = true)] public float curveStrength { get; set; } = .5f;
    [Setting(2, 20, IsHidden = true)] public int curveSubdivisions { get; set; } = 8;

    public List<PavementPoints> points => Own<PavementPoints>(inactiveToo: true);
    public override bool LiesOnYards => true;

    [Command(Label = "Generate Pavement")]
    public void GeneratePavement()
    {
        if (points.Count < 3) Game.Log.Error("Need at least 3 points");
        else Generate();
    }

    [Command(Label = "Clear Pavement")]
    public void ClearChildren()
    {
        foreach (var name in (ReadOnlySpan<string>)[top, islandCurb, roadEdgeCurb]) Clear(name);
    }

    List<Vector3> Loop() => MeshUtils.GenerateFilletedLoop([.. points.Select(point => (Thing.ToLocal(point.Thing.WorldPosition), point.cornerRadius))], arcSubdivisions);

    protected override void Build()
    {
        var loop = Loop();
        if (loop.Count < 3) { ClearChildren(); return; }
        if (PlaneMaths.SignedAreaXZ(loop) > 0) loop.Reverse(); // kerbs lie outside, whichever way the corners run
        Show(top, MeshUtils.CreatePolygon(loop), topMaterial);
        Show(islandCurb, MeshUtils.CreateBeveledCurb(loop, curbHeight, curbWidth, bevelHeight, bevelWidth), curbMaterial);
        if (generateRoadEdgeCurb) Show(roadEdgeCurb, MeshUtils.CreateCurbStrip(loop, roadCurbWidth, roadCurbHeight), roadCurbMaterial);
        else Clear(roadEdgeCurb);
    }

    protected override int CalculateGenerationHash()
    {
        int sum = base.CalculateGenerationHash();
        foreach (var point in points) sum = HashCode.Combine(sum, point.cornerRadius, point.Thing.Position);
        return sum;
    }

    void Show(string name, Draft draft, string material)
    {
        var mesh = EnsureGeneratedObject(name);
        (mesh.HasCollider, mesh.CastsShadow) = (true, true);
        mesh.Fill(draft, material);
    }

    /// Only plants give way.
    IGroundwork? IMakesRoom.Groundwork => Loop() is { Count: > 2 } loop ? new PavedGround([.. loop.Select(Thing.ToWorld)], isYard: true, 0, curbWidth, 0) : null;

    void IGuided.DrawGuides(GuidePen pen)
    {
        var corners = points;
        for (int i = 0; i < corners.Count; i++) pen.Line(corners[i].Thing.WorldPosition, corners[(i + 1) % corners.Count].Thing.WorldPosition, Look.Road);
    }
}
