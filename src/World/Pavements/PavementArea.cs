/*
 * Builds a paved area from the points below it and holds what its features share. Build plans the
 * outline once, then writes surface, kerb, wall, shoulder and details from it, each as a generated
 * object known by its name. The features end in Show, which fills that object or clears it when
 * there is nothing to draw. NormalizeSettings keeps ranges in order and the names apart.
 */
namespace Roadmirth.World;

/// <summary>
/// AroundCenter sorts the points by angle around their mean, whatever their order. Hierarchy keeps
/// the order in which they are found, which suits hollow outlines that such sorting would tangle.
/// </summary>
public enum PavementPointOrdering { AroundCenter, Hierarchy }
public enum PavementSurfaceMode { FlattenToAverageHeight, UsePointHeights }

/// A car park, a forecourt, a meadow that becomes one: paved between its points, with a kerb, a wall, a shoulder, stains and
/// cracks. Each of these has its settings in a file of its own.
[Template("Pavement with kerb, wall and shoulder")]
public sealed partial class PavementArea : Generator, IMakesRoom, IPlacesPoints, IGuided
{
    public const string DefaultGeneratedObjectName = "Generated Pavement", DefaultGeneratedCurbObjectName = "Generated Pavement Curb",
        DefaultGeneratedWallObjectName = "Generated Pavement Wall", DefaultGeneratedShoulderObjectName = "Generated Pavement Shoulder",
        DefaultGeneratedDetailsObjectName = "Generated Pavement Details", DefaultTerrainBackupFolder = "Assets/_TerrainBackups";

    // ---- For the ground ----

    [Setting(Group = "Terrain Flatten", IsHidden = true)] public string terrainFlattenTarget { get; set; } = "";
    [Setting(IsHidden = true)] public bool terrainFlattenAutoFindTerrain { get; set; } = true;
    [Setting(IsHidden = true)] public bool confirmTerrainFlatten { get; set; } = true;
    [Setting(IsHidden = true)] public bool backupTerrainDataBeforeFlatten { get; set; } = true;
    [Setting(IsHidden = true)] public string terrainFlattenBackupFolder { get; set; } = DefaultTerrainBackupFolder;
    [Setting] public float terrainFlattenHeightOffset { get; set; } = -.03f;
    [Setting(0)] public float terrainFlattenPadding { get; set; } = .25f;
    [Setting(0)] public float terrainFlattenFalloff { get; set; } = 1.5f;

    // ---- For whoever sets points ----

    [Setting(Group = "Scene Point Placement")] public bool scenePlacementEnabled { get; set; } = true;
    [Setting(Of = typeof(Masks))] public string[] pointPlacementMask { get; set; } = Masks.Every;
    [Setting(0)] public float pointPlacementYOffset { get; set; } = .02f;
    [Setting] public bool fallbackToAreaPlane { get; set; } = true;
    [Setting(Group = "Sub Pavement Creation")] public string subPavementAreaName { get; set; } = "Sub Pavement Area";
    [Setting] public bool copyPointsToSubPavement { get; set; }

    public bool ScenePlacementEnabled => scenePlacementEnabled;
    public string[] PointPlacementMask => pointPlacementMask;
    /// <summary>
    /// Never negative, so snapped points are not asked to lie below the ground.
    /// </summary>
    public float PointPlacementYOffset => Math.Max(0, pointPlacementYOffset);
    public bool FallbackToAreaPlane => fallbackToAreaPlane;
    bool IPlacesPoints.FallsBackToPlane => fallbackToAreaPlane;
    public float CornerRadius => Math.Max(0, cornerRadius);
    /// <summary>
    /// A blank name falls back to the default, and spaces around a name are cut off.
    /// </summary>
    public string SubPavementAreaName => string.IsNullOrWhiteSpace(subPavementAreaName) ? "Sub Pavement Area" : subPavementAreaName.Trim();
    public bool CopyPointsToSubPavement => copyPointsToSubPavement;

    // ---- All of it ----

    public override bool LiesOnYards => true;

    [Command(Label = "Generate Pavement")]
    public void GeneratePavement() => Generate();

    [Command(Label = "Clear Generated Pavement")]
    public void ClearGeneratedPavement()
    {
        // Goes by the names as they are now, and includes the bank, whose name is fixed.
        foreach (var name in (ReadOnlySpan<string>)[generatedObjectName, generatedCurbObjectName, generatedWallObjectName, generatedShoulderObjectName, generatedBankObjectName, generatedDetailsObjectName]) Clear(name);
        RequestRegenerate();
    }

    [Command(Label = "Create Sub Pavement Area")]
    public void CreateSubPavement() => CreateBelow(SubPavementAreaName, copyPointsToSubPavement ? GetPavementPoints() : []);

    /// <summary>
    /// Adds each point's settings and position, so moving, editing or reordering points changes the
    /// result. HashCode is seeded anew in each process, so compare these values within one run and
    /// do not store them.
    /// </summary>
    protected override int CalculateGenerationHash()
    {
        int sum = base.CalculateGenerationHash();
        foreach (var point in Own<PavementPoint>(includeInactivePoints)) sum = HashCode.Combine(sum, Settings.Hash(point), point.Thing.Position);
        return sum;
    }

    protected override void Build()
    {
        var points = GetOrderedPointComponents();
        // Fewer than three points enclose nothing, so what was generated before is removed.
        if (points.Count < 3) { ClearGeneratedPavement(); return; }
        var (corners, outline, removedCurbs, removedWalls) = Plan(points);
        var triangulation = PlaneMaths.TriangulatePolygonXZ(outline);
        // Three indices make one triangle; fewer means that the outline could not be filled.
        if (triangulation.Count < 3) { ClearGeneratedPavement(); return; }
        WriteSurface(outline, triangulation);
        // Must come before the shoulder, which starts at the line returned here. The bare outline
        // is passed along with it for segments without a kerb.
        var shoulderStart = GenerateCurbMesh(outline, removedCurbs);
        GenerateWallMesh(outline, removedWalls);
        GenerateShoulderMesh(shoulderStart, outline, removedCurbs);
        GenerateSurfaceDetailsMesh(outline, triangulation);
    }

    public override void NormalizeSettings()
    {
        // After the base, each maximum below its minimum is raised to it: 8 to 6 stains becomes 8
        // to 8.
        base.NormalizeSettings();
        (maxStains, maxStainSize) = (Math.Max(maxStains, minStains), Math.Max(maxStainSize, minStainSize));
        (maxCracks, maxCrackLength) = (Math.Max(maxCracks, minCracks), Math.Max(maxCrackLength, minCrackLength));
        generatedCurbObjectName = Other(generatedCurbObjectName, " Curb", generatedObjectName);
        // Runs in this order because each name is compared with those already settled. The outer
        // call checks what the inner one made: with surface "A", curb "A Wall" and wall "A", the
        // wall first becomes "A Wall" and then "A Wall Wall".
        generatedWallObjectName = Other(Other(generatedWallObjectName, " Wall", generatedObjectName), " Wall", generatedCurbObjectName);
        generatedShoulderObjectName = Other(Other(generatedShoulderObjectName, " Shoulder", generatedObjectName), " Shoulder", generatedCurbObjectName, generatedWallObjectName);
        generatedDetailsObjectName = Other(Other(generatedDetailsObjectName, " Details", generatedObjectName), " Details", generatedCurbObjectName, generatedWallObjectName, generatedShoulderObjectName);
    }

    /// Two objects of one name would be one.
    static string Other(string name, string more, params ReadOnlySpan<string> taken) => taken.Contains(name) ? name + more : name;

    GeneratedMesh? Show(string name, Draft draft, Ground lies, bool hasCollider, params (string, int[])[] parts)
    {
        // Lets callers pass an empty draft for a feature that is off. The old object goes, and
        // null tells them there is no mesh to work on.
        if (draft.Vertices.Count == 0) { Clear(name); return null; }
        var mesh = EnsureGeneratedObject(name);
        (mesh.Lies, mesh.HasCollider, mesh.CastsShadow) = (lies, hasCollider, shadowCastingMode != ShadowCastingMode.Off);
        // Walls from the last build are dropped here, so a caller adds its stops after Show.
        mesh.Walls.Clear();
        mesh.Fill(draft, parts);
        return mesh;
    }
}
