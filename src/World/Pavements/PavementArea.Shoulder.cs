/*
 * Lays the shoulder strip around the pavement and, on yards, a bank of soil sloping down from its
 * outer edge. Build calls GenerateShoulderMesh after the kerb, because the kerb's outer line is
 * where the strip starts. Two Bands are made, one from that line and one from the bare pavement
 * outline, and each segment takes one of them by its removed-kerb flag. Both lists are read with
 * the same index, so they must match corner for corner.
 */
using static Roadmirth.World.Outlines;

namespace Roadmirth.World;

/// A strip of gravel or the like outside the kerb, and along the pavement itself where that has none.
public sealed partial class PavementArea
{
    [Setting(Group = "Shoulder")] public bool generateShoulder { get; set; }
    [Setting(0)] public float shoulderWidth { get; set; } = .75f;
    [Setting(0)] public float shoulderHeightOffset { get; set; } = .005f;
    [Setting(.01)] public float shoulderLengthMetersPerTile { get; set; } = 3;
    [Setting(.01)] public float shoulderWidthMetersPerTile { get; set; } = 1;
    [Setting] public bool generateShoulderCollider { get; set; }
    [Setting(Of = typeof(Material))] public string shoulderMaterial { get; set; } = "";
    [Setting(IsHidden = true)] public string generatedShoulderObjectName { get; set; } = DefaultGeneratedShoulderObjectName;

    const string generatedBankObjectName = "Generated Pavement Bank";

    void GenerateShoulderMesh(List<Vector3> innerOutline, List<Vector3> removedCurbInnerOutline, bool[] removedCurbSegments)
    {
        // Zero width stands for no shoulder; the bank then starts right at the inner line.
        float width = generateShoulder ? shoulderWidth : 0, wide = width / shoulderWidthMetersPerTile;
        var (beside, without) = (new Band(innerOutline, width), new Band(removedCurbInnerOutline, width));
        GenerateBank(i => IsSegmentRemoved(removedCurbSegments, i) ? without : beside, innerOutline.Count);
        var draft = new Draft();
        var lift = Vector3.UnitY * shoulderHeightOffset;
        // The width and perimeter tests do not change during the loop. If they fail, the draft
        // stays empty and Show removes an old shoulder.
        for (int i = 0; i < innerOutline.Count && width > 0 && beside.Middle.Perimeter > MinimumPointDistance; i++)
        {
            var band = IsSegmentRemoved(removedCurbSegments, i) ? without : beside;
            int j = (i + 1) % innerOutline.Count;
            // Measured along the strip's middle line, so the texture runs on from segment to
            // segment. With 3 metres per tile, a segment from 6 to 9 gets u from 2 to 3.
            float u0 = band.Middle.GetSegmentDistance(i, 0) / shoulderLengthMetersPerTile, u1 = band.Middle.GetNextDistance(i) / shoulderLengthMetersPerTile;
            draft.AppendQuad(band.Inner[i] + lift, band.Inner[j] + lift, band.Outer[i] + lift, band.Outer[j] + lift, Vector3.UnitY, new(u0, 0), new(u1, 0), new(u0, wide), new(u1, wide));
        }
        Show(generatedShoulderObjectName, draft, Engine.Ground.Road, generateShoulderCollider, (shoulderMaterial, [.. draft.Triangles]));
    }

    /// Yards lie a little above the ground, which slopes up to them.
    void GenerateBank(Func<int, Band> along, int segments)
    {
        const float steep = .35f;
        var draft = new Draft();
        // A bank is made just for an area on a yard with no other pavement area above it in the
        // hierarchy; otherwise the draft stays empty and an old bank is cleared.
        for (int i = 0; i < segments && Yard != null && Thing.Parent?.Up<PavementArea>() == null; i++)
        {
            int j = (i + 1) % segments;
            var band = along(i);
            // The foot keeps its place in plan, but its height is set from the outer edge: .35 *
            // 2.6 = .91 lower.
            Vector3 a = band.Outer[i], b = band.Outer[j], c = band.Foot[i], d = band.Foot[j];
            (c.Y, d.Y) = (a.Y - steep * Band.Bank, b.Y - steep * Band.Bank);
            // Here u starts at zero on each segment, and one tile is as long as the bank is wide:
            // 5.2 along gives u up to 2.
            float length = PlaneMaths.XZDistance(a, b) / Band.Bank;
            draft.AppendQuad(a, b, c, d, Draft.CalculateQuadNormal(a, b, c), Vector2.Zero, new(length, 0), Vector2.UnitY, new(length, 1));
        }
        Show(generatedBankObjectName, draft, Engine.Ground.Road, false, ("soil", [.. draft.Triangles]));
    }

    /// <summary>
    /// The lines that one strip needs: its inner and outer edge, the bank's foot 2.6 beyond the
    /// outer edge, and a measured middle for the texture.
    /// </summary>
    readonly struct Band(List<Vector3> inner, float width)
    {
        public const float Bank = 2.6f;
        public readonly List<Vector3> Inner = inner, Outer = BuildOffsetOutline(inner, width), Foot = BuildOffsetOutline(inner, width + Bank);
        public readonly MeasuredOutline Middle = new(BuildCenterOutline(inner, BuildOffsetOutline(inner, width)));
    }
}
