/*
 * Holds what can be set on a roadside cliff, with defaults, as properties that the rest of the
 * class and CliffPath read while they build. The groups run from the points over shape, top band,
 * face, strip, modules and details to terrain and guides. Tile sizes, segment length, module
 * spacing and row counts are used as divisors, so their attributes carry a lower bound above zero,
 * which has to stay there. Points, module sets and scatter profiles can replace some of the
 * values.
 */
namespace Roadmirth.World;

/// <summary>
/// Right is the default, being first. For Left, CliffPath turns the side round and CliffNet winds
/// its triangles the other way, so that the surfaces still face the road.
/// </summary>
public enum RoadsideCliffSide { Right, Left }

public sealed partial class RoadsideCliffGenerator
{
    public const string DefaultGeneratedCliffObjectName = "Generated Cliff Backing", DefaultGeneratedTopBlendObjectName = "Generated Cliff Top Blend",
        DefaultGeneratedScreeObjectName = "Generated Cliff Scree", DefaultGeneratedModulesObjectName = "Generated Cliff Modules",
        DefaultGeneratedDetailsObjectName = "Generated Cliff Details", DefaultTerrainBackupFolder = "Assets/_TerrainBackups";

    [Setting] public bool includeInactivePoints { get; set; } = true;
    /// <summary>
    /// Feeds the noise of the meshes and, with a different offset each, the dice for modules and
    /// details: another number gives another cliff along the same points.
    /// </summary>
    [Setting(0)] public int randomSeed { get; set; } = 27421;
    [Setting(IsHidden = true)] public string generatedObjectsParent { get; set; } = "";
    /// <summary>
    /// This and the four names below are how a part is filled or cleared again, so they must differ
    /// from each other.
    /// </summary>
    [Setting(IsHidden = true)] public string generatedCliffObjectName { get; set; } = DefaultGeneratedCliffObjectName;
    [Setting(IsHidden = true)] public string generatedTopBlendObjectName { get; set; } = DefaultGeneratedTopBlendObjectName;
    [Setting(IsHidden = true)] public string generatedScreeObjectName { get; set; } = DefaultGeneratedScreeObjectName;
    [Setting(IsHidden = true)] public string generatedModulesObjectName { get; set; } = DefaultGeneratedModulesObjectName;
    [Setting(IsHidden = true)] public string generatedDetailsObjectName { get; set; } = DefaultGeneratedDetailsObjectName;
    [Setting] public string profile { get; set; } = "";

    [Setting(Group = "Scene Point Placement")] public bool scenePlacementEnabled { get; set; } = true;
    [Setting(Of = typeof(Masks))] public string[] pointPlacementMask { get; set; } = Masks.Every;
    [Setting(0)] public float pointPlacementYOffset { get; set; } = .02f;
    [Setting] public bool fallbackToGeneratorPlane { get; set; } = true;
    [Setting(Group = "Sub Roadside Cliff Creation")] public string subRoadsideCliffName { get; set; } = "Sub Roadside Cliff";
    [Setting] public bool copyPointsToSubRoadsideCliff { get; set; }

    [Setting(Group = "Cliff Shape")] public RoadsideCliffSide cliffSide { get; set; }
    [Setting(0)] public float roadClearance { get; set; } = .2f;
    /// <summary>
    /// Like height and depth, this holds for points that don't override it. Between two points the
    /// values run straight: 1 and 3 give 2 half way.
    /// </summary>
    [Setting(0)] public float screeWidth { get; set; } = 1.25f;
    [Setting(.1)] public float cliffHeight { get; set; } = 5;
    /// <summary>
    /// How far the edge lies behind the foot: 1.75 on a height of 5 leans the face back by about 19
    /// degrees.
    /// </summary>
    [Setting(.05)] public float cliffDepth { get; set; } = 1.75f;
    /// <summary>
    /// With 1 there is no row between foot and edge, and surfaceNoise has nothing to move.
    /// </summary>
    [Setting(1, 16)] public int verticalSegments { get; set; } = 5;
    /// <summary>
    /// The longest step between columns, not the exact one. Face, band and strip share it, so their
    /// columns stand at the same places.
    /// </summary>
    [Setting(.25)] public float meshSegmentLength { get; set; } = 2;
    /// <summary>
    /// Metres by which the face is pushed in or out at most, reached half way up.
    /// </summary>
    [Setting(0)] public float surfaceNoise { get; set; } = .35f;

    /// <summary>
    /// Changes the face as well: without it neither the inward bend nor the edge noise is applied
    /// there.
    /// </summary>
    [Setting(Group = "Top Blend Section")] public bool generateTopBlendSection { get; set; } = true;
    /// <summary>
    /// At 0 the band is cleared, though the face keeps its bent edge.
    /// </summary>
    [Setting(0)] public float topBlendWidth { get; set; } = 3;
    [Setting(1, 12)] public int topBlendRows { get; set; } = 4;
    [Setting(0)] public float topBlendInwardBend { get; set; } = .5f;
    [Setting] public float topBlendEndHeightOffset { get; set; } = -.2f;
    [Setting(0)] public float topBlendHeightNoise { get; set; } = .45f;
    /// <summary>
    /// Metres are multiplied by this, so a smaller number makes longer waves: at .18 one cell of
    /// the noise spans about 5.6 m.
    /// </summary>
    [Setting(.01)] public float topBlendNoiseScale { get; set; } = .18f;
    [Setting(0, 8)] public int topBlendSmoothingIterations { get; set; } = 2;
    /// <summary>
    /// The share of the average of nine neighbours that each pass takes over. At 0 the passes are
    /// skipped, however many are set.
    /// </summary>
    [Setting(0, 1)] public float topBlendSmoothingStrength { get; set; } = .55f;
    [Setting] public bool topBlendSnapOuterEdgeToTerrain { get; set; } = true;
    [Setting(0, 1)] public float topBlendTerrainSnapStrength { get; set; } = .75f;
    [Setting] public float topBlendTerrainHeightOffset { get; set; }
    [Setting] public bool generateTopBlendCollider { get; set; }
    /// <summary>
    /// If empty, the band takes cliffMaterial.
    /// </summary>
    [Setting(Of = typeof(Material))] public string topBlendMaterial { get; set; } = "";
    /// <summary>
    /// 10 m along the path at 4 m per tile make 2.5 repeats. Distance counts gaps too and runs on
    /// across points, so the texture doesn't start afresh there.
    /// </summary>
    [Setting(.01)] public float topBlendLengthMetersPerTile { get; set; } = 4;
    [Setting(.01)] public float topBlendWidthMetersPerTile { get; set; } = 3;

    [Setting(Group = "Cliff Rendering")] public bool generateCliffBackingMesh { get; set; } = true;
    /// <summary>
    /// Also decides whether the boxes behind the foot are kept.
    /// </summary>
    [Setting] public bool generateCliffCollider { get; set; } = true;
    [Setting(Of = typeof(Material))] public string cliffMaterial { get; set; } = "";
    [Setting(.01)] public float cliffLengthMetersPerTile { get; set; } = 4;
    [Setting(.01)] public float cliffHeightMetersPerTile { get; set; } = 4;
    [Setting(IsHidden = true)] public bool cliffReceiveShadows { get; set; } = true;
    /// <summary>
    /// Holds for band and strip as well. Each mode but Off counts as casting.
    /// </summary>
    [Setting] public ShadowCastingMode cliffShadowCastingMode { get; set; } = ShadowCastingMode.On;

    /// <summary>
    /// Takes effect only if the cliff or one of its points has a scree width above 0.
    /// </summary>
    [Setting(Group = "Scree Strip")] public bool generateScreeStrip { get; set; } = true;
    /// <summary>
    /// Lifts the scattered details too, not just the strip.
    /// </summary>
    [Setting(0)] public float screeHeightOffset { get; set; } = .015f;
    [Setting] public bool generateScreeCollider { get; set; }
    [Setting(Of = typeof(Material))] public string screeMaterial { get; set; } = "";
    [Setting(.01)] public float screeLengthMetersPerTile { get; set; } = 3;
    [Setting(.01)] public float screeWidthMetersPerTile { get; set; } = 1;

    [Setting(Group = "Cliff Modules")] public bool spawnCliffModules { get; set; } = true;
    [Setting] public string cliffModuleSet { get; set; } = "";
    [Setting(Of = typeof(SingleThings))] public string[] cliffModuleTemplates { get; set; } = [];
    [Setting(.25)] public float moduleSpacing { get; set; } = 3;
    [Setting(1, 5)] public int moduleRows { get; set; } = 2;
    /// <summary>
    /// A share of the way from foot to edge, not metres. NormalizeSettings raises the maximum to
    /// this if it is lower.
    /// </summary>
    [Setting(0, 1)] public float minModuleHeight { get; set; } = .08f;
    [Setting(0, 1)] public float maxModuleHeight { get; set; } = .95f;
    [Setting(0)] public float moduleFaceOffset { get; set; } = .15f;
    /// <summary>
    /// This range and the three turns below serve plain templates; an entry from a module set picks
    /// its own.
    /// </summary>
    [Setting] public Vector2 moduleUniformScaleRange { get; set; } = new(.9f, 1.25f);
    [Setting] public Vector2 moduleYawRange { get; set; } = new(0, 360);
    [Setting] public Vector2 modulePitchRange { get; set; } = new(-8, 8);
    [Setting] public Vector2 moduleRollRange { get; set; } = new(-8, 8);

    [Setting(Group = "Details")] public bool spawnDetails { get; set; } = true;
    [Setting] public string scatterProfile { get; set; } = "";
    [Setting(Of = typeof(SingleThings))] public string[] detailTemplates { get; set; } = [];
    [Setting(0)] public int detailCountPerTenMeters { get; set; } = 4;
    [Setting] public Vector2 detailNormalizedWidthRange { get; set; } = new(.15f, .95f);
    [Setting] public bool snapDetailsToSurface { get; set; } = true;
    /// <summary>
    /// Together with height and distance of the ray, it has a say only when details are snapped to
    /// the surface.
    /// </summary>
    [Setting(Of = typeof(Masks))] public string[] detailSurfaceMask { get; set; } = Masks.Every;
    [Setting(.01)] public float detailSnapRayHeight { get; set; } = 4;
    [Setting(.01)] public float detailSnapRayDistance { get; set; } = 12;
    [Setting] public Vector2 detailUniformScaleRange { get; set; } = new(.8f, 1.2f);
    [Setting] public Vector2 detailYawRange { get; set; } = new(0, 360);

    [Setting(IsHidden = true)] public string terrainCutTarget { get; set; } = "";
    [Setting(IsHidden = true)] public bool terrainCutAutoFindTerrain { get; set; } = true;
    [Setting(IsHidden = true)] public bool confirmTerrainCut { get; set; } = true;
    [Setting(IsHidden = true)] public bool backupTerrainDataBeforeCut { get; set; } = true;
    [Setting(IsHidden = true)] public string terrainCutBackupFolder { get; set; } = DefaultTerrainBackupFolder;
    [Setting(0, 1, IsHidden = true)] public float terrainCutStrength { get; set; } = .85f;
    [Setting(0, IsHidden = true)] public float terrainRoadBlendWidth { get; set; } = .8f;
    [Setting(0, Group = "Terrain Cut")] public float terrainTopBlendWidth { get; set; } = 3;
    [Setting] public float terrainBaseHeightOffset { get; set; } = -.05f;
    [Setting] public float terrainTopHeightOffset { get; set; }

    [Setting(Group = "Gizmos")] public bool drawGizmos { get; set; } = true;
    [Setting] public Color pathColor { get; set; } = new(0x33BFFF);
    [Setting] public Color cliffBaseColor { get; set; } = new(0xF2991F);
    [Setting] public Color cliffTopColor { get; set; } = new(0xD9D9D9);
}
