/*
 * Lays a patch of grass on uneven ground by way of the plane that best matches sampled heights.
 * FitToGround measures the footprint around the children, then lets Lay place and tilt the patch
 * at ever smaller scales until the largest gap and the slope are within their limits. Lay moves
 * the object itself, so each try starts from where the last one left it. Footprint and last result
 * are kept in hidden settings, from which DrawGuides takes its outline and colour.
 */
namespace Roadmirth.World;

/// A patch of grass, made of what lies below it. Its command lays it onto the ground, and shrinks it until it fits.
[Template("A patch of grass that fits itself to the ground")]
public sealed class TerrainGrassPatch : Component, IGuided
{
    const float rim = .6f, least = .001f;
    static readonly Color fits = new(0x33E64D, .8f), gapes = new(0xFF5926, .8f);

    /// <summary>
    /// At least 2, since Lay divides by one less than this. Each try casts its square in rays: 9
    /// for 3, 81 for 9.
    /// </summary>
    [Setting(2, 9, Group = "Terrain Fit")] public int sampleGridSize { get; set; } = 3;
    [Setting(0)] public float surfaceOffset { get; set; } = .01f;
    [Setting(.01)] public float maxTerrainMismatch { get; set; } = .15f;
    [Setting(0, 89)] public float maxSlopeAngle { get; set; } = 35;
    [Setting(Group = "Ground Sampling", Of = typeof(Masks))] public string[] groundLayers { get; set; } = Masks.Every;
    [Setting(1)] public float groundRayHeight { get; set; } = 500;
    [Setting(.2, 1, Group = "Optional Width Fitting")] public float minimumFootprintScale { get; set; } = .7f;
    /// <summary>
    /// Must stay above 0, or the loop in FitToGround would never reach its last try.
    /// </summary>
    [Setting(.01, .25)] public float footprintScaleStep { get; set; } = .05f;
    [Setting(IsHidden = true)] public Vector3 localFootprintMin { get; set; }
    [Setting(IsHidden = true)] public Vector3 localFootprintMax { get; set; }
    [Setting(IsHidden = true)] public bool hasFootprint { get; set; }
    [Setting(IsHidden = true)] public bool hasAlignmentResult { get; set; }
    [Setting(IsHidden = true)] public bool lastFitIsAcceptable { get; set; }
    [Setting(IsHidden = true)] public float lastMaximumGap { get; set; }
    [Setting(IsHidden = true)] public float lastAverageGap { get; set; }
    [Setting(IsHidden = true)] public float lastSlopeAngle { get; set; }

    /// In its own space.
    public void SetFootprint(Vector3 centre, Vector3 halfExtents)
    {
        (localFootprintMin, localFootprintMax, hasAlignmentResult) = (centre - halfExtents, centre + halfExtents, false);
        // Height doesn't count: a flat footprint will do, but one without width or depth gets no
        // outline.
        hasFootprint = 2 * halfExtents.X > least && 2 * halfExtents.Z > least;
    }

    public void SetAlignmentResult(bool isAcceptable, float maximumGap, float averageGap, float slopeAngle) =>
        (lastFitIsAcceptable, lastMaximumGap, lastAverageGap, lastSlopeAngle, hasAlignmentResult) = (isAcceptable, maximumGap, averageGap, slopeAngle, true);

    /// <summary>
    /// Only the flag goes; the figures stay until the next result overwrites them.
    /// </summary>
    public void ClearAlignmentResult() => hasAlignmentResult = false;

    [Command(Label = "Fit To Ground")]
    public string FitToGround()
    {
        if (Thing.Up<OnLand>()?.Land is not { } land) return "There is no ground here";
        MeasureFootprint();
        var size = Thing.Scale;
        for (float share = 1; ; share -= footprintScaleStep)
        {
            // With .7 and .05 the shares from 1 to .7 make seven tries; .65 is then the last, laid
            // at full size again. Taking off least keeps rounding in the repeated subtraction from
            // skipping .7 itself.
            bool isLast = share < minimumFootprintScale - least; // shrinking didn't help
            Thing.Scale = isLast ? size : size * share;
            if (Lay(land) is not { } fit) { Thing.Scale = size; return "There is no ground below all of it"; }
            bool isGood = fit.Most <= maxTerrainMismatch && fit.Slope <= maxSlopeAngle;
            SetAlignmentResult(isGood, fit.Most, fit.Mean, fit.Slope);
            if (isGood || isLast) return isGood ? "It fits" : $"It gapes by {fit.Most:0.00} m at most";
        }
    }

    /// Around all that lies below it.
    void MeasureFootprint()
    {
        Vector3[] parts = [.. Thing.Children.Select(static child => child.Position)];
        if (parts.Length == 0) parts = [new(-1, 0, -1), new(1, 0, 1)];
        Vector3 min = parts.Aggregate(Vector3.Min), max = parts.Aggregate(Vector3.Max);
        // Children count by position, not by how far they reach, so rim adds .6 on each side: a
        // lone child gets 1.2 by 1.2, and a patch without children 3.2 by 3.2.
        SetFootprint((min + max) / 2, (max - min) / 2 + new Vector3(rim, 0, rim));
    }

    /// Puts it onto the plane that comes closest to the ground, and measures how far that is off.
    (float Most, float Mean, float Slope)? Lay(ILand land)
    {
        // Drops the tilt of an earlier try and keeps the turn about the upright axis; otherwise
        // the new tilt would come on top of the old one.
        Thing.WorldRotation = Turns.Of(0, Turns.Angles(Thing.WorldRotation).Y);
        int n = sampleGridSize;
        var hits = new Vector3[n * n];
        for (int i = 0; i < hits.Length; i++)
        {
            // The remainder runs along X and the whole division along Z: for n = 3, i = 5 is the
            // far edge in X, halfway along Z.
            var at = Thing.ToWorld(new(float.Lerp(localFootprintMin.X, localFootprintMax.X, i % n / (n - 1f)), 0, float.Lerp(localFootprintMin.Z, localFootprintMax.Z, i / n / (n - 1f))));
            if (!land.Find(at + Vector3.UnitY * groundRayHeight, 2 * groundRayHeight, groundLayers, Thing, out hits[i], out _)) return null;
        }
        var middle = hits.Aggregate((a, b) => a + b) / hits.Length;
        float xx = 0, xz = 0, zz = 0, xy = 0, zy = 0;
        foreach (var hit in hits)
        {
            var d = hit - middle;
            (xx, xz, zz, xy, zy) = (xx + d.X * d.X, xz + d.X * d.Z, zz + d.Z * d.Z, xy + d.X * d.Y, zy + d.Z * d.Y);
        }
        // Least squares over X and Z: ground that rises 1 m in 10 along X gives slopeX .1, a slope
        // of 5.7 degrees. Hits nearly in one line leave size near 0, and the plane then counts as
        // level.
        float size = xx * zz - xz * xz, slopeX = size > least ? (xy * zz - zy * xz) / size : 0, slopeZ = size > least ? (zy * xx - xy * xz) / size : 0;
        var normal = Vector3.Normalize(new(-slopeX, 1, -slopeZ));
        // Measured at right angles to the plane, not straight down, and without surfaceOffset.
        float[] gaps = [.. hits.Select(hit => MathF.Abs(Vector3.Dot(hit - middle, normal)))];
        var centre = Thing.ToWorld((localFootprintMin + localFootprintMax) / 2) - Thing.WorldPosition;
        // What moves is the object's origin, which needn't be the footprint's centre, so its
        // height is followed along the plane: with the centre 2 m along X and slopeX .1, the
        // origin goes .2 m below middle.
        Thing.WorldPosition = middle - centre with { Y = 0 } + normal * surfaceOffset - Vector3.UnitY * (centre.X * slopeX + centre.Z * slopeZ);
        Thing.WorldRotation = Turns.Between(Vector3.UnitY, normal) * Thing.WorldRotation;
        return (gaps.Max(), gaps.Average(), MathF.Acos(Math.Clamp(normal.Y, -1, 1)) * 180 / MathF.PI);
    }

    void IGuided.DrawGuides(GuidePen pen)
    {
        if (!hasFootprint) return;
        var (min, max) = (localFootprintMin, localFootprintMax);
        Vector3[] corners = [min, min with { X = max.X }, max with { Y = min.Y }, min with { Z = max.Z }];
        // A patch without a result is shown as fitting.
        var colour = hasAlignmentResult && !lastFitIsAcceptable ? gapes : fits;
        for (int i = 0; i < 4; i++) pen.Line(Thing.ToWorld(corners[i]), Thing.ToWorld(corners[(i + 1) % 4]), colour);
    }
}
