/*
 * Builds three nets along a path: the rock face, the band from its edge into the hill, and the
 * strip at its foot. Each builder walks the usable segments, samples them, adds one column of
 * vertices per sample and weaves the columns into triangles. The top row of the face and the first
 * row of the band take the same edge noise, which depends on settings and sample alone, so the two
 * meet. The samples of the face also yield the boxes that stop cars and cameras.
 */
namespace Roadmirth.World;

/// The face, the way from its edge into the hill, and the strip at its foot.
public sealed partial class RoadsideCliffGenerator
{
    /// Up to where a face runs straight before it bends back.
    const float straight = .62f, still = .0001f;

    static float GetSignedPerlinNoise(float x, float y) => 2 * Perlin.At(x, y) - 1;

    float GetTopEdgeHeightNoise(in CliffSample sample) => topBlendHeightNoise <= still ? 0 : topBlendHeightNoise
        * GetSignedPerlinNoise(sample.CliffTop.X * topBlendNoiseScale + randomSeed * .031f, sample.Distance * topBlendNoiseScale + sample.CliffTop.Z * .07f + randomSeed * .047f);

    float GetTopBlendHeightNoise(Vector3 at, float distance, float row) => topBlendHeightNoise <= still ? 0 : topBlendHeightNoise
        * GetSignedPerlinNoise(row * 11.37f + at.X * topBlendNoiseScale + randomSeed * .029f, distance * .13f + at.Z * topBlendNoiseScale + randomSeed * .041f);

    Vector3 GetTopEdgePosition(in CliffSample sample) =>
        generateTopBlendSection ? sample.CliffTop + sample.Side * topBlendInwardBend + Vector3.UnitY * GetTopEdgeHeightNoise(sample) : sample.CliffTop;

    Vector3 BuildCliffFacePosition(in CliffSample sample, float height)
    {
        var at = Vector3.Lerp(sample.CliffBase, sample.CliffTop, Math.Clamp(height, 0, 1));
        if (!generateTopBlendSection) return at;
        // Up to .62 of the height this is 0 and the face stays straight. At .81 it is (.81 - .62)
        // / .38 = .5 before easing, and at the top the result equals GetTopEdgePosition, where the
        // band begins.
        float bend = Ease.Smooth(Math.Clamp((height - straight) / (1 - straight), 0, 1));
        return at + sample.Side * (bend * topBlendInwardBend) + Vector3.UnitY * (bend * GetTopEdgeHeightNoise(sample));
    }

    CliffNet GenerateCliffBackingMesh(CliffPath path)
    {
        var net = new CliffNet(Thing, cliffSide == RoadsideCliffSide.Left, Engine.Ground.Solid);
        for (int k = 0; k < path.Segments; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            var samples = path.Samples(k, meshSegmentLength);
            int first = net.Draft.Vertices.Count;
            foreach (var sample in samples)
                for (int j = 0; j <= verticalSegments; j++)
                {
                    // The sine is 0 at the foot, 1 half way up and 0 again at the edge, so surface
                    // noise can't tear the face from the strip below or the band above. In floats
                    // the sine of pi isn't quite 0, hence the threshold below.
                    float h = j / (float)verticalSegments, bulge = MathF.Sin(MathF.PI * h);
                    var at = BuildCliffFacePosition(sample, h);
                    if (bulge > still && surfaceNoise > still)
                        at += sample.Side * (bulge * surfaceNoise * GetSignedPerlinNoise(at.X * .11f + randomSeed * .013f, h * 3.17f + at.Z * .11f + randomSeed * .019f));
                    net.Add(at, -sample.Side, new(sample.Distance / cliffLengthMetersPerTile, sample.Height * h / cliffHeightMetersPerTile));
                }
            // Weave reaches the next column by adding the row count, so it must equal the vertices
            // added per sample: 5 vertical segments make 6 rows.
            net.Weave(first, samples.Length, verticalSegments + 1);
            Stop(net, samples);
        }
        return net;
    }

    /// Boxes just behind the foot, up to the edge: nobody drives into the rock, and no camera looks over them into the hollow behind.
    void Stop(CliffNet net, CliffSample[] samples)
    {
        const float thick = 1.2f, low = .3f;
        for (int i = 0; i + 1 < samples.Length; i++)
        {
            var (a, b) = (samples[i], samples[i + 1]);
            if (Math.Max(a.Height, b.Height) < low) continue;
            // Moved half a thickness inwards, so that the front stands on the foot line. The .3
            // taken off here is added to the height again below.
            Vector3 foot = Thing.ToLocal((a.CliffBase + b.CliffBase) / 2 + a.Side * (thick / 2) - Vector3.UnitY * .3f), way = b.CliffBase - a.CliffBase;
            // The extra .1 lets boxes overlap where they meet. A stretch towards +X has an angle
            // of 90 degrees, from which the owner's own turn is taken, as the box is kept in the
            // owner's space.
            net.Walls.Add(new(foot, new(thick, Math.Max(a.Height, b.Height) + .3f, PlaneMaths.XZLength(way) + .1f), MathF.Atan2(way.X, way.Z) * 180 / MathF.PI - Turns.Angles(Thing.WorldRotation).Y));
        }
    }

    CliffNet GenerateTopBlendMesh(CliffPath path)
    {
        var net = new CliffNet(Thing, cliffSide == RoadsideCliffSide.Left, Engine.Ground.Soil);
        for (int k = 0; k < path.Segments; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            var samples = path.Samples(k, meshSegmentLength);
            // Needed for the whole segment before any vertex is added, because smoothing reads the
            // columns on both sides.
            var offsets = BuildTopBlendHeightOffsets(samples);
            int first = net.Draft.Vertices.Count;
            for (int i = 0; i < samples.Length; i++)
                for (int j = 0; j <= topBlendRows; j++)
                {
                    float a = j / (float)topBlendRows, b = Ease.Smooth(a);
                    var at = GetTopEdgePosition(samples[i]) + samples[i].Side * (b * topBlendWidth) + Vector3.UnitY * (b * topBlendEndHeightOffset + offsets[i, j]);
                    // The pull towards the land grows outwards: at a strength of .75 the outer row
                    // closes three quarters of the distance. Row 0 is left out, or the band would
                    // part from the face. Where no hill height is found, the row keeps its own.
                    if (j > 0 && topBlendSnapOuterEdgeToTerrain && Land?.Hill(at.X, at.Z) is { } hill) at.Y += (hill + topBlendTerrainHeightOffset - at.Y) * Math.Clamp(b * topBlendTerrainSnapStrength, 0, 1);
                    net.Add(at, Vector3.UnitY, new(samples[i].Distance / topBlendLengthMetersPerTile, a * topBlendWidth / topBlendWidthMetersPerTile));
                }
            net.Weave(first, samples.Length, topBlendRows + 1);
        }
        return net;
    }

    /// It begins as the edge does, and eases into a noise of its own.
    float[,] BuildTopBlendHeightOffsets(CliffSample[] samples)
    {
        // Row 0 keeps the zeros of a new array, here and in the smoothing, so the band starts
        // exactly on the edge.
        var offsets = new float[samples.Length, topBlendRows + 1];
        for (int i = 0; i < samples.Length; i++)
            for (int j = 1; j <= topBlendRows; j++)
            {
                float v = j / (float)topBlendRows;
                // The edge position already holds the edge noise. Taking it off again by degrees
                // leaves just the band's own noise at the outer row.
                offsets[i, j] = Ease.Smooth(v) * (GetTopBlendHeightNoise(GetTopEdgePosition(samples[i]) + samples[i].Side * (v * topBlendWidth), samples[i].Distance, v) - GetTopEdgeHeightNoise(samples[i]));
            }
        SmoothTopBlendOffsets(offsets);
        return offsets;
    }

    /// The first and last column stay, so that neighbouring segments still meet.
    void SmoothTopBlendOffsets(float[,] offsets)
    {
        if (topBlendSmoothingStrength <= still) return;
        int columns = offsets.GetLength(0), rows = offsets.GetLength(1);
        for (int left = topBlendSmoothingIterations; left > 0; left--)
        {
            // Each pass reads a copy, so that the result doesn't depend on the order in which
            // cells are visited.
            var before = (float[,])offsets.Clone();
            for (int i = 1; i + 1 < columns; i++)
                for (int j = 1; j < rows; j++)
                {
                    float sum = 0;
                    // Rows past the border repeat the border row, which keeps the count at nine.
                    // Columns need no such clamp, since the loop leaves out the first and the
                    // last.
                    for (int a = -1; a <= 1; a++) for (int b = -1; b <= 1; b++) sum += before[i + a, Math.Clamp(j + b, 0, rows - 1)];
                    offsets[i, j] = float.Lerp(before[i, j], sum / 9, topBlendSmoothingStrength);
                }
        }
    }

    CliffNet GenerateScreeMesh(CliffPath path)
    {
        var net = new CliffNet(Thing, cliffSide == RoadsideCliffSide.Left, Engine.Ground.Road);
        var lift = Vector3.UnitY * screeHeightOffset;
        for (int k = 0; k < path.Segments; k++)
        {
            if (!path.CanGenerateSegment(k)) continue;
            var samples = path.Samples(k, meshSegmentLength);
            int first = net.Draft.Vertices.Count;
            foreach (var sample in samples)
            {
                float u = sample.Distance / screeLengthMetersPerTile;
                // The two rows lie a scree width apart; where that is 0 they coincide and the
                // strip narrows to a line.
                net.Add(sample.PathPosition + sample.Side * roadClearance + lift, Vector3.UnitY, new(u, 0));
                net.Add(sample.CliffBase + lift, Vector3.UnitY, new(u, sample.ScreeWidth / screeWidthMetersPerTile));
            }
            net.Weave(first, samples.Length, 2);
        }
        return net;
    }
}
