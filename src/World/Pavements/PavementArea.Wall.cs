/*
 * Builds the wall with its coping, rails and posts in one draft, so they share a mesh and a
 * material. GenerateWallMesh derives an inner and an outer line from the outline, then stacks the
 * parts upwards, each starting at the height where the one below ends. AppendWallPrismSegments
 * does the work for wall, coping and rails alike. Segments keep the outline's index throughout,
 * which is how the removal flags and the stops find them.
 */
using static Roadmirth.World.Outlines;

namespace Roadmirth.World;

/// <summary>
/// Outward is the first value and so the default; BuildWallOutlines also falls back to it for an
/// unknown value.
/// </summary>
public enum PavementWallSide { Outward, Inward, Centered }

/// A low wall along the outline, if wished with a coping, rails and posts on it.
public sealed partial class PavementArea
{
    [Setting(Group = "Wall")] public bool generateWall { get; set; }
    [Setting] public PavementWallSide wallSide { get; set; }
    [Setting(0)] public float wallHeight { get; set; } = 1.2f;
    [Setting(0)] public float wallThickness { get; set; } = .18f;
    [Setting(0)] public float wallBaseHeightOffset { get; set; }
    [Setting] public bool generateWallEndCaps { get; set; } = true;
    [Setting] public bool generateWallTopCoping { get; set; }
    [Setting(0)] public float wallTopCopingHeight { get; set; } = .12f;
    [Setting(0)] public float wallTopCopingOverhang { get; set; } = .06f;
    [Setting] public bool generateWallPosts { get; set; }
    [Setting] public bool generateWallPostsAtEndsOnly { get; set; }
    [Setting(.05)] public float wallPostSpacing { get; set; } = 3;
    [Setting(.01)] public float wallPostSize { get; set; } = .32f;
    [Setting(0)] public float wallPostExtraHeight { get; set; } = .2f;
    [Setting] public bool generateWallFenceRails { get; set; }
    [Setting(1, 4)] public int wallFenceRailCount { get; set; } = 2;
    [Setting(.05)] public float wallFenceHeight { get; set; } = .7f;
    [Setting(.01)] public float wallFenceRailThickness { get; set; } = .06f;
    [Setting(.01)] public float wallFenceRailDepth { get; set; } = .08f;
    [Setting(.01)] public float wallLengthMetersPerTile { get; set; } = 2;
    [Setting(.01)] public float wallHeightMetersPerTile { get; set; } = 1;
    [Setting(.01)] public float wallThicknessMetersPerTile { get; set; } = .5f;
    [Setting] public bool generateWallCollider { get; set; } = true;
    [Setting(Of = typeof(Material))] public string wallMaterial { get; set; } = "";
    [Setting(IsHidden = true)] public string generatedWallObjectName { get; set; } = DefaultGeneratedWallObjectName;

    /// <summary>
    /// Zero without a coping, so the heights of rails, posts and stops can add it without asking.
    /// </summary>
    float CopingHeight => generateWallTopCoping ? wallTopCopingHeight : 0;

    void GenerateWallMesh(List<Vector3> outline, bool[] removeOutlineSegments)
    {
        var draft = new Draft();
        // Stays null unless a wall was really built, and so guards the stops at the end.
        MeasuredOutline? stops = null;
        if (generateWall && wallHeight > 0 && wallThickness > 0 && outline.Count >= 3)
        {
            BuildWallOutlines(outline, wallSide, wallThickness, out var inner, out var outer);
            var centre = new MeasuredOutline(BuildCenterOutline(inner, outer));
            if (centre.Perimeter > MinimumPointDistance)
            {
                float top = wallBaseHeightOffset + wallHeight;
                AppendWallPrismSegments(draft, inner, outer, removeOutlineSegments, wallBaseHeightOffset, top, wallThickness, false);
                AppendWallTopCoping(draft, inner, outer, removeOutlineSegments, top);
                // Rails start on top of the coping: 1.2 without one, 1.32 with the default one.
                AppendWallFenceRails(draft, centre.Points, removeOutlineSegments, top + CopingHeight);
                AppendWallPosts(draft, centre, removeOutlineSegments);
                stops = centre;
            }
        }
        // Must follow the appending, since it copies the triangles. With no wall the empty draft
        // clears the old object.
        var mesh = Show(generatedWallObjectName, draft, Engine.Ground.Solid, generateWallCollider, (wallMaterial, [.. draft.Triangles]));
        if (mesh == null || stops == null || !generateWallCollider) return;
        // One stop for each segment that is kept, along the centre line and as wide as the wall.
        // It reaches to the top of the coping; rails and posts do not raise it.
        for (int i = 0; i < outline.Count; i++) if (!IsSegmentRemoved(removeOutlineSegments, i)) mesh.Stop(stops.Points[i], stops.Points[(i + 1) % outline.Count], wallThickness, wallBaseHeightOffset + wallHeight + CopingHeight);
    }

    /// <summary>
    /// A negative thickness offsets inwards. Centered puts half on each side, .09 of .18. The
    /// unshifted line is copied, so the results do not share the caller's list.
    /// </summary>
    public static void BuildWallOutlines(IReadOnlyList<Vector3> outline, PavementWallSide side, float thickness, out List<Vector3> innerOutline, out List<Vector3> outerOutline) => (innerOutline, outerOutline) = side switch
    {
        PavementWallSide.Inward => (BuildOffsetOutline(outline, -thickness), [.. outline]),
        PavementWallSide.Centered => (BuildOffsetOutline(outline, -thickness / 2), BuildOffsetOutline(outline, thickness / 2)),
        _ => ([.. outline], BuildOffsetOutline(outline, thickness)),
    };

    /// A level band between two outlines, from one height to another, with gaps where segments are removed.
    void AppendWallPrismSegments(Draft draft, IReadOnlyList<Vector3> inner, IReadOnlyList<Vector3> outer, bool[] removed, float from, float to, float wide, bool includeBottom)
    {
        // Measured anew on each call, because coping and rails come with lines of their own.
        var centre = new MeasuredOutline(BuildCenterOutline(inner, outer));
        if (centre.Perimeter <= MinimumPointDistance) return;
        // With the defaults a wall 1.2 high and .18 thick gets 1.2 tiles up and .36 across. This
        // is the one use of the width passed in; the shape comes from the two lines.
        float widthUv = wide / wallThicknessMetersPerTile, heightUv = (to - from) / wallHeightMetersPerTile;
        // Added to each corner's own height, so the band follows an outline that rises and falls.
        Vector3 foot = Vector3.UnitY * from, top = Vector3.UnitY * to;
        int n = inner.Count;
        for (int i = 0; i < n; i++)
        {
            if (IsSegmentRemoved(removed, i) || centre.Length(i) <= MinimumPointDistance) continue;
            int j = (i + 1) % n;
            float u0 = centre.GetSegmentDistance(i, 0) / wallLengthMetersPerTile, u1 = centre.GetNextDistance(i) / wallLengthMetersPerTile;
            var outwards = GetSegmentOutwardNormal(centre.Points[i], centre.Points[j]);
            draft.AppendQuad(inner[i] + foot, inner[j] + foot, inner[i] + top, inner[j] + top, -outwards, new(u0, 0), new(u1, 0), new(u0, heightUv), new(u1, heightUv));
            // Lists the top before the foot, the reverse of the inner face, so that the two wind
            // opposite ways and face away from each other.
            draft.AppendQuad(outer[i] + top, outer[j] + top, outer[i] + foot, outer[j] + foot, outwards, new(u0, heightUv), new(u1, heightUv), new(u0, 0), new(u1, 0));
            draft.AppendOrientedQuad(inner[i] + top, inner[j] + top, outer[i] + top, outer[j] + top, Vector3.UnitY, new(u0, 0), new(u1, 0), new(u0, widthUv), new(u1, widthUv));
            // Asked for by the rails, which can be seen from below.
            if (includeBottom) draft.AppendOrientedQuad(inner[i] + foot, outer[i] + foot, inner[j] + foot, outer[j] + foot, -Vector3.UnitY, new(u0, 0), new(u0, widthUv), new(u1, 0), new(u1, widthUv));
            // The caps must stay the last step, as this leaves the rest of the pass.
            if (!generateWallEndCaps) continue;
            var way = PlaneMaths.XZDirection(centre.Points[j] - centre.Points[i]);
            // Ends are closed where a neighbour is removed, so an unbroken wall has no caps. With
            // segment 1 of 4 removed, segment 0 is capped at corner 1 and segment 2 at corner 2.
            if (IsSegmentRemoved(removed, (i + n - 1) % n)) Cap(i, -way);
            if (IsSegmentRemoved(removed, j)) Cap(j, way);
        }

        void Cap(int at, Vector3 normal) => draft.AppendOrientedQuad(inner[at] + foot, outer[at] + foot, inner[at] + top, outer[at] + top, normal, Vector2.Zero, new(widthUv, 0), new(0, heightUv), new(widthUv, heightUv));
    }

    void AppendWallTopCoping(Draft draft, List<Vector3> inner, List<Vector3> outer, bool[] removed, float top)
    {
        if (CopingHeight <= 0) return;
        // Widens both sides: .18 + 2 * .06 = .3. A tiny overhang keeps the wall's own lines.
        if (wallTopCopingOverhang > MinimumPointDistance) (inner, outer) = (BuildOffsetOutline(inner, -wallTopCopingOverhang), BuildOffsetOutline(outer, wallTopCopingOverhang));
        AppendWallPrismSegments(draft, inner, outer, removed, top, top + CopingHeight, wallThickness + 2 * wallTopCopingOverhang, false);
    }

    /// The lowest lies on the wall, the highest as high as the fence; a single one is the highest.
    void AppendWallFenceRails(Draft draft, IReadOnlyList<Vector3> centre, bool[] removed, float top)
    {
        if (!generateWallFenceRails) return;
        BuildWallOutlines(centre, PavementWallSide.Centered, wallFenceRailDepth, out var inner, out var outer);
        // Positions are rail centres, so half a rail is kept free at both ends: .7 high and .06
        // thick leaves .67 - .03 = .64. A fence lower than one rail gives zero, and the rails then
        // lie on the wall.
        float half = wallFenceRailThickness / 2, span = Math.Max(half, wallFenceHeight - half) - half;
        for (int k = 0; k < wallFenceRailCount; k++)
        {
            // Three rails get centres .03, .35 and .67 above the top. A single rail is handled
            // apart, as it would divide by zero.
            float at = top + half + span * (wallFenceRailCount == 1 ? 1 : k / (wallFenceRailCount - 1f));
            AppendWallPrismSegments(draft, inner, outer, removed, at - half, at + half, wallFenceRailDepth, true);
        }
    }
}
