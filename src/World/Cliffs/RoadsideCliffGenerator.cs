/*
 * Ties the points, settings and builders of a roadside cliff together. Build orders the points,
 * makes a CliffPath of them and hands it to the builders of face, band, strip, modules and
 * details. A mesh that is switched off or comes out empty has its old object cleared, and modules
 * and details are cleared when switched off. Groundwork and guides make a path of their own from
 * the same points, so they don't depend on an earlier build.
 */
namespace Roadmirth.World;

/// A cliff on one side of a path along a road: a face of rock, what leads from its edge into the hill, rubble at its foot, rocks that
/// stand out of it, and stones and plants before it.
[Template("Cliff along a road")]
public sealed partial class RoadsideCliffGenerator : Generator, IMakesRoom, IPlacesPoints, IGuided
{
    public bool ScenePlacementEnabled => scenePlacementEnabled;
    public string[] PointPlacementMask => pointPlacementMask;
    /// <summary>
    /// Negative offsets count as 0, so placed points aren't pushed below the surface.
    /// </summary>
    public float PointPlacementYOffset => Math.Max(0, pointPlacementYOffset);
    public bool FallbackToGeneratorPlane => fallbackToGeneratorPlane;
    bool IPlacesPoints.FallsBackToPlane => fallbackToGeneratorPlane;
    public string SubRoadsideCliffName => string.IsNullOrWhiteSpace(subRoadsideCliffName) ? "Sub Roadside Cliff" : subRoadsideCliffName.Trim();
    public bool CopyPointsToSubRoadsideCliff => copyPointsToSubRoadsideCliff;

    /// <summary>
    /// Generated things go below the cliff itself unless another parent is placed.
    /// </summary>
    protected override Thing GeneratedRoot => Placed(generatedObjectsParent) ?? Thing;

    [Command(Label = "Generate Roadside Cliff")]
    public void GenerateCliff() => Generate();

    [Command(Label = "Clear Generated Roadside Cliff")]
    public void ClearGeneratedCliff()
    {
        foreach (var name in (ReadOnlySpan<string>)[generatedCliffObjectName, generatedTopBlendObjectName, generatedScreeObjectName, generatedModulesObjectName, generatedDetailsObjectName]) Clear(name);
        RequestRegenerate();
    }

    /// Afterwards the cliff has its own copy: the profile may change.
    [Command(Label = "Apply Profile Settings")]
    public void ApplyProfileSettings()
    {
        if (Placed(profile)?.Get<RoadsideCliffProfile>() is not { } look) return;
        // The copy must come first, as it would overwrite the two heights that are then put in
        // order. A profile with .9 and .2 becomes .2 and .9; NormalizeSettings alone would raise
        // the maximum and leave .9 twice.
        Settings.Copy(look, this);
        (minModuleHeight, maxModuleHeight) = (Math.Min(look.minModuleHeight, look.maxModuleHeight), Math.Max(look.minModuleHeight, look.maxModuleHeight));
        RequestRegenerate();
    }

    [Command(Label = "Snap Points To Surface")]
    public string SnapPoints() => $"{SnapPointsToSurface(4, 12, PointPlacementYOffset, pointPlacementMask)} points found ground";

    public int SnapPointsToSurface(float rayStartHeight, float rayDistance, float yOffset, string[] surfaceMask) =>
        SnapPointsToSurface(GetRoadsideCliffPoints(), rayStartHeight, rayDistance, yOffset, surfaceMask);

    [Command(Label = "Create Sub Roadside Cliff")]
    public void CreateSubCliff() => CreateBelow(SubRoadsideCliffName, copyPointsToSubRoadsideCliff ? GetRoadsideCliffPoints() : []);

    public override void NormalizeSettings()
    {
        // The base goes first, so that the comparison sees the values it leaves.
        base.NormalizeSettings();
        maxModuleHeight = Math.Max(minModuleHeight, maxModuleHeight);
    }

    /// The rocks that it chooses from count, too.
    protected override int CalculateGenerationHash()
    {
        int sum = base.CalculateGenerationHash();
        // Points are things of their own, so their settings and places are added here.
        // HashCode.Combine is seeded anew in each process: the sum can be compared within one run,
        // but not with a stored one.
        foreach (var point in GetRoadsideCliffPoints()) sum = HashCode.Combine(sum, Settings.Hash(point), point.Thing.Position);
        foreach (var set in (ReadOnlySpan<Thing?>)[Placed(cliffModuleSet), Placed(scatterProfile)])
            foreach (var part in set?.All<Component>() ?? []) sum = sum * 31 + Settings.Hash(part);
        return sum;
    }

    protected override void Build()
    {
        var points = GetOrderedPointComponents();
        // Counted after points too close together have been dropped, so two points in one spot
        // clear the cliff as well: without two there is no segment.
        if (points.Count < 2) { ClearGeneratedCliff(); return; }
        var path = new CliffPath(this, points);
        // A part that is switched off passes null, which makes Show clear what an earlier build
        // left.
        Show(generatedCliffObjectName, generateCliffBackingMesh ? GenerateCliffBackingMesh(path) : null, cliffMaterial, generateCliffCollider);
        Show(generatedTopBlendObjectName, generateTopBlendSection && topBlendWidth > 0 ? GenerateTopBlendMesh(path) : null, topBlendMaterial != "" ? topBlendMaterial : cliffMaterial, generateTopBlendCollider);
        // One point with a scree width is enough, even if the cliff's own is 0.
        Show(generatedScreeObjectName, generateScreeStrip && path.HasAnyScreeWidth ? GenerateScreeMesh(path) : null, screeMaterial, generateScreeCollider);
        if (spawnCliffModules) GenerateCliffModules(path); else Clear(generatedModulesObjectName);
        if (spawnDetails) GenerateDetails(path); else Clear(generatedDetailsObjectName);
    }

    IGroundwork? IMakesRoom.Groundwork
    {
        get
        {
            // Must come before the path is made, which copies heights, depths and widths at once.
            // With fewer than two points there is no groundwork.
            NormalizeSettings();
            return GetOrderedPointComponents() is { Count: > 1 } points ? new CliffGround(this, new(this, points)) : null;
        }
    }

    void Show(string name, CliffNet? net, string material, bool hasCollider)
    {
        // A path whose segments are all gaps gives a net without triangles, which is treated like
        // a part switched off.
        if (net == null || net.Draft.Triangles.Count == 0) { Clear(name); return; }
        var mesh = EnsureGeneratedObject(name);
        (mesh.HasCollider, mesh.CastsShadow) = (hasCollider, cliffShadowCastingMode != ShadowCastingMode.Off);
        mesh.Fill(net.Draft, material);
        (mesh.Nets, mesh.Lies) = ([.. net.Strips], net.Lies);
        // The object may be kept from an earlier build; without this its boxes would pile up, or
        // stay after the collider is switched off.
        mesh.Walls.Clear();
        if (hasCollider) mesh.Walls.AddRange(net.Walls);
    }

    void IGuided.DrawGuides(GuidePen pen)
    {
        if (!drawGizmos) return;
        var points = GetOrderedPointComponents();
        // Drawn across gaps too, so that the order of the points can be seen; the lines of the
        // cliff below leave gaps out.
        for (int k = 0; k + 1 < points.Count; k++) pen.Line(points[k].Thing.WorldPosition, points[k + 1].Thing.WorldPosition, pathColor);
        if (points.Count < 2) return;
        var path = new CliffPath(this, points);
        for (int k = 0; k + 1 < points.Count; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            // The distance can be 0, since foot and edge don't depend on it. These are plain
            // samples, without the bend and noise of the meshes.
            CliffSample start = path.BuildSample(k, 0, 0), end = path.BuildSample(k, 1, 0);
            pen.Line(start.CliffBase, end.CliffBase, cliffBaseColor);
            pen.Line(start.CliffTop, end.CliffTop, cliffTopColor);
            pen.Line(start.CliffBase, start.CliffTop, cliffTopColor);
            pen.Line(end.CliffBase, end.CliffTop, cliffTopColor);
        }
    }
}
