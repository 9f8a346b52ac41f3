/*
 * Strews stains and cracks over the finished pavement and gathers them in one mesh.
 * GenerateSurfaceDetailsMesh is the last step of Build and takes the outline and triangulation
 * that the surface was made from. Its SurfaceDetails holds the dice, the sampling and the draft,
 * and both loops draw from those dice in turn, stains first. A change to the stain settings can
 * therefore move the cracks too, though the seed is the same.
 */
namespace Roadmirth.World;

/// Stains anywhere, and cracks that like the rim. The same seed strews them the same way.
public sealed partial class PavementArea
{
    [Setting(Group = "Surface Details")] public bool generateSurfaceDetails { get; set; }
    [Setting] public int detailRandomSeed { get; set; } = 12345;
    [Setting(0)] public float detailHeightOffset { get; set; } = .008f;
    [Setting] public bool generateStains { get; set; } = true;
    [Setting(0)] public int minStains { get; set; } = 2;
    [Setting(0)] public int maxStains { get; set; } = 6;
    [Setting(Of = typeof(Material))] public string[] stainMaterials { get; set; } = [];
    [Setting(.05)] public float minStainSize { get; set; } = .5f;
    [Setting(.05)] public float maxStainSize { get; set; } = 2;
    [Setting(1, 8)] public int stainSurfaceSubdivisions { get; set; } = 4;
    [Setting] public bool generateCracks { get; set; } = true;
    [Setting(0)] public int minCracks { get; set; } = 2;
    [Setting(0)] public int maxCracks { get; set; } = 5;
    [Setting(Of = typeof(Material))] public string[] crackMaterials { get; set; } = [];
    [Setting(.05)] public float minCrackLength { get; set; } = .8f;
    [Setting(.05)] public float maxCrackLength { get; set; } = 3;
    [Setting(.01)] public float crackWidth { get; set; } = .08f;
    [Setting(.05)] public float crackSurfaceSegmentLength { get; set; } = .35f;
    [Setting(0, 1)] public float crackEdgeBias { get; set; } = .35f;
    [Setting(IsHidden = true)] public string generatedDetailsObjectName { get; set; } = DefaultGeneratedDetailsObjectName;

    void GenerateSurfaceDetailsMesh(List<Vector3> outline, List<int> triangulation)
    {
        var details = new SurfaceDetails(outline, triangulation, detailRandomSeed, detailHeightOffset);
        // A list with nothing but empty names skips the whole pass, and then no dice are drawn for
        // it.
        if (generateSurfaceDetails && generateStains && stainMaterials.Any(IsMaterial))
            for (int left = details.Dice.Between(minStains, maxStains); left > 0; left--)
            {
                // A miss still uses up one of the count, so fewer stains than minStains can
                // appear.
                if (details.Dice.Pick(stainMaterials) is not { } material || !details.TrySamplePointInPolygon(out var at)) continue;
                float width = details.Dice.Between(minStainSize, maxStainSize), aspect = details.Dice.Between(.65f, 1.45f), angle = details.Dice.Between(0, MathF.Tau);
                // The second side may exceed maxStainSize: a width of 2 with an aspect of 1.45
                // gives 2.9.
                details.AppendDetailSurfaceGrid(material, at, width, width * aspect, angle, stainSurfaceSubdivisions, stainSurfaceSubdivisions);
            }
        if (generateSurfaceDetails && generateCracks && crackMaterials.Any(IsMaterial))
            for (int left = details.Dice.Between(minCracks, maxCracks); left > 0; left--)
            {
                if (details.Dice.Pick(crackMaterials) is not { } material || !TrySampleCrackPoint(details, out var at, out float angle)) continue;
                float length = details.Dice.Between(minCrackLength, maxCrackLength), width = crackWidth * details.Dice.Between(.75f, 1.35f);
                // One strip wide, and cut along its length: 3 / .35 = 8.6 gives 9 pieces, and a
                // very short crack still gets one.
                details.AppendDetailSurfaceGrid(material, at, width, length, angle, 1, Math.Max(1, (int)MathF.Ceiling(length / crackSurfaceSegmentLength)));
            }
        // Called even when details are off, since an empty draft makes Show clear the old object.
        Show(generatedDetailsObjectName, details.Draft, Engine.Ground.Repairs, false, details.Parts);
    }

    static bool IsMaterial(string name) => name != "";

    /// Near the rim it runs along that.
    bool TrySampleCrackPoint(SurfaceDetails details, out Vector3 point, out float angleRadians)
    {
        // With the defaults it asks for a place within .35 * 3 = 1.05 of the rim. If none is
        // found, the crack falls through to a random place and direction.
        if (crackEdgeBias > details.Dice.Share() && details.TrySamplePointNearOutline(Math.Max(.35f * maxCrackLength, crackWidth), out point, out var way))
        {
            // Up to .45 radians, about 26 degrees, off the rim's direction to either side.
            angleRadians = MathF.Atan2(way.Z, way.X) + details.Dice.Between(-.45f, .45f);
            return true;
        }
        bool isFound = details.TrySamplePointInPolygon(out point);
        angleRadians = isFound ? details.Dice.Between(0, MathF.Tau) : 0;
        return isFound;
    }
}
