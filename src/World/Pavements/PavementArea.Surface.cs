/*
 * Sets the height of the pavement, writes its drivable mesh and tells the ground how to make room
 * for it. BuildLocalSurfacePoints feeds Plan, so its heights carry on into the kerb, wall and
 * shoulder as well. WriteSurface then takes the planned outline and its triangulation. The
 * groundwork is read separately from Build and works from the same outline in world space.
 */
using static Roadmirth.World.PlaneMaths;

namespace Roadmirth.World;

/// What one drives on.
public sealed partial class PavementArea
{
    [Setting(Group = "Surface")] public PavementSurfaceMode surfaceMode { get; set; }
    [Setting(0)] public float heightOffset { get; set; } = .02f;
    [Setting(.01)] public float textureMetersPerTile { get; set; } = 4;
    [Setting] public bool generateCollider { get; set; } = true;
    [Setting(IsHidden = true)] public string generatedObjectName { get; set; } = DefaultGeneratedObjectName;
    [Setting(Group = "Rendering", Of = typeof(Material))] public string pavementMaterial { get; set; } = "";
    [Setting(IsHidden = true)] public bool receiveShadows { get; set; } = true;
    [Setting] public ShadowCastingMode shadowCastingMode { get; set; }

    /// <summary>
    /// Setting it here asks for a rebuild, which the plain setting of the same value does not do.
    /// </summary>
    public string PavementMaterial { get => pavementMaterial; set { pavementMaterial = value; RequestRegenerate(); } }

    /// On a yard all of it lies as high as that.
    public List<Vector3> BuildLocalSurfacePoints(IReadOnlyList<Vector3> worldPoints)
    {
        // Max keeps an empty list from dividing by zero.
        float average = worldPoints.Sum(point => point.Y) / Math.Max(1, worldPoints.Count);
        // A yard's level wins over both surface modes. Otherwise points at 1, 2 and 3 all go to
        // their average, 2.02 with the offset, or keep their own heights under UsePointHeights.
        // The height is set in world space, before the change to local.
        return [.. worldPoints.Select(point => Thing.ToLocal(point with { Y = (Yard?.Level ?? (surfaceMode == PavementSurfaceMode.UsePointHeights ? point.Y : average)) + heightOffset }))];
    }

    /// <summary>
    /// Looked up once at the area's own position, not under each point; null where there is no land
    /// or no yard.
    /// </summary>
    YardLevel? Yard => Land?.YardAt(Thing.WorldPosition.X, Thing.WorldPosition.Z);

    void WriteSurface(List<Vector3> outline, List<int> triangulation)
    {
        var draft = new Draft();
        // One vertex per corner in outline order, because the triangulation's indices count on
        // that. Texture follows the local position: a corner at (8, 2) with 4 metres per tile gets
        // (2, .5).
        foreach (var corner in outline) draft.Add(corner, Vector3.UnitY, ToXZ(corner) / textureMetersPerTile);
        Show(generatedObjectName, draft, Engine.Ground.Yard, generateCollider, (pavementMaterial, [.. triangulation]));
    }

    [Command(Label = "Snap Points To Surface")]
    public string SnapPoints() => $"{SnapPointsToSurface(4, 12, PointPlacementYOffset, pointPlacementMask)} points found ground";

    public int SnapPointsToSurface(float rayStartHeight, float rayDistance, float yOffset, string[] surfaceMask) =>
        SnapPointsToSurface(GetPavementPoints(), rayStartHeight, rayDistance, yOffset, surfaceMask);

    /// The ground lies just below the pavement, and deeper under its middle, where its large triangles could come through.
    IGroundwork? IMakesRoom.Groundwork
    {
        get
        {
            var points = GetOrderedPointComponents();
            if (points.Count < 3) return null;
            // This getter can be read outside a build, so the settings are put in order before
            // they are used.
            NormalizeSettings();
            // The outline already contains heightOffset, so it is taken off again: -.03 - .02 =
            // -.05 from the surface, which is .03 below the height before the offset. The padding
            // grows by the widths of kerb and shoulder, so that the ground is levelled under them
            // too.
            return new PavedGround([.. BuildRoundedWorldOutline(points)], Yard != null, terrainFlattenHeightOffset - heightOffset, terrainFlattenPadding + (generateCurb ? curbTransitionWidth + curbWidth : 0) + (generateShoulder ? shoulderWidth : 0), terrainFlattenFalloff);
        }
    }
}
