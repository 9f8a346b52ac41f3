using static Roadmirth.World.Draft;
using static Roadmirth.World.Outlines;

namespace Roadmirth.World;

/// A kerb just outside the pavement. Beside a gap it comes down to the ground.
public sealed partial class PavementArea
{
    [Setting(Group = "Curb")] public bool generateCurb { get; set; }
    [Setting] public bool generateCurbTransition { get; set; } = true;
    [Setting(0)] public float curbTransitionWidth { get; set; } = .08f;
    [Setting(0)] public float curbWidth { get; set; } = .18f;
    [Setting] public bool generateCurbEndTransition { get; set; } = true;
    [Setting(0)] public float curbEndTransitionLength { get; set; } = .6f;
    [Setting(0)] public float curbHeight { get; set; } = .16f;
    [Setting(0)] public float curbBaseHeightOffset { get; set; }
    [Setting(.01)] public float curbLengthMetersPerTile { get; set; } = 2;
    [Setting(.01)] public float curbWidthMetersPerTile { get; set; } = .5f;
    [Setting(.01)] public float curbHeightMetersPerTile { get; set; } = .25f;
    [Setting] public bool generateCurbCollider { get; set; } = true;
    [Setting(Of = typeof(Material))] public string curbMaterial { get; set; } = "";
    [Setting(IsHidden = true)] public string generatedCurbObjectName { get; set; } = DefaultGeneratedCurbObjectName;

    /// Answers where a shoulder begins: at the kerb's outer foot, or at the pavement when there is no kerb.
    List<Vector3> GenerateCurbMesh(List<Vector3> innerOutline, bool[] removeOutlineSegments)
    {
        if (!generateCurb || curbWidth <= 0 || curbHeight <= 0 || innerOutline.Count < 3) return None();
        float slope = generateCurbTransition ? curbTransitionWidth : 0;
        bool isSloped = slope > MinimumPointDistance;
        MeasuredOutline pavement = new(innerOutline), inner = new(isSloped ? BuildOffsetOutline(innerOutline, slope) : innerOutline), outer = new(BuildOffsetOutline(innerOutline, slope + curbWidth)),
            middle = new(BuildCenterOutline(inner.Points, outer.Points)), strip = new(BuildCenterOutline(pavement.Points, inner.Points));
        if (middle.Perimeter <= MinimumPointDistance) return None();

        var draft = new Draft();
        var foot = Vector3.UnitY * curbBaseHeightOffset;
        float heightUv = curbHeight / curbHeightMetersPerTile, topUv = curbWidth / curbWidthMetersPerTile, stripUv = slope / curbWidthMetersPerTile;
        int n = innerOutline.Count;
        for (int i = 0; i < n; i++)
        {
            if (IsSegmentRemoved(removeOutlineSegments, i)) continue;
            int j = (i + 1) % n;
            bool fromStart = generateCurbEndTransition && IsSegmentRemoved(removeOutlineSegments, (i + n - 1) % n), toEnd = generateCurbEndTransition && IsSegmentRemoved(removeOutlineSegments, j);
            float length = middle.Length(i);
            var samples = BuildCurbSegmentSamples(length, fromStart, toEnd);
            var outwards = GetSegmentOutwardNormal(innerOutline[i], innerOutline[j]);
            for (int k = 0; k + 1 < samples.Count; k++)
            {
                float t0 = samples[k], t1 = samples[k + 1], s0 = GetCurbEndHeightScale(t0, length, fromStart, toEnd), s1 = GetCurbEndHeightScale(t1, length, fromStart, toEnd);
                Vector3 top0 = foot + Vector3.UnitY * (s0 * curbHeight), top1 = foot + Vector3.UnitY * (s1 * curbHeight);
                Vector3 pb0 = pavement.At(i, t0) + foot, pb1 = pavement.At(i, t1) + foot, ob0 = outer.At(i, t0) + foot, ob1 = outer.At(i, t1) + foot;
                Vector3 ct0 = inner.At(i, t0) + top0, ct1 = inner.At(i, t1) + top1, ot0 = outer.At(i, t0) + top0, ot1 = outer.At(i, t1) + top1;
                Vector2 Uv(MeasuredOutline line, float t, float v) => new(line.GetSegmentDistance(i, t) / curbLengthMetersPerTile, v);
                if (isSloped) draft.AppendQuad(pb0, pb1, ct0, ct1, CalculateQuadNormal(pb0, pb1, ct0), Uv(strip, t0, 0), Uv(strip, t1, 0), Uv(strip, t0, stripUv), Uv(strip, t1, stripUv));
                draft.AppendQuad(ct0, ct1, ot0, ot1, CalculateQuadNormal(ct0, ct1, ot0), Uv(middle, t0, 0), Uv(middle, t1, 0), Uv(middle, t0, topUv), Uv(middle, t1, topUv));
                draft.AppendQuad(ot0, ot1, ob0, ob1, outwards, Uv(outer, t0, heightUv * s0), Uv(outer, t1, heightUv * s1), Uv(outer, t0, 0), Uv(outer, t1, 0));
                if (!isSloped) draft.AppendQuad(pb0, pb1, ct0, ct1, -outwards, Uv(pavement, t0, 0), Uv(pavement, t1, 0), Uv(pavement, t0, heightUv * s0), Uv(pavement, t1, heightUv * s1));
            }
        }
        AppendRemovedCurbEndCaps(draft, innerOutline, inner.Points, outer.Points, removeOutlineSegments, foot, (slope + curbWidth) / curbWidthMetersPerTile, heightUv);
        if (draft.Vertices.Count == 0) return None();
        Show(generatedCurbObjectName, draft, Engine.Ground.Solid, generateCurbCollider, (curbMaterial, [.. draft.Triangles]));
        return [.. outer.Points];

        List<Vector3> None()
        {
            Clear(generatedCurbObjectName);
            return innerOutline;
        }
    }

    bool RampsDown(float segmentLength) => generateCurbEndTransition && segmentLength > MinimumPointDistance && curbEndTransitionLength > MinimumPointDistance;

    /// Where a segment is cut, so that it can come down at its ends.
    public List<float> BuildCurbSegmentSamples(float segmentLength, bool transitionFromStart, bool transitionToEnd)
    {
        List<float> samples = [0];
        if (RampsDown(segmentLength))
        {
            float ramp = Math.Clamp(curbEndTransitionLength / segmentLength, 0, 1);
            if (transitionFromStart) AddCurbSegmentSample(samples, ramp);
            if (transitionToEnd) AddCurbSegmentSample(samples, 1 - ramp);
            if (transitionFromStart && transitionToEnd) AddCurbSegmentSample(samples, .5f);
        }
        AddCurbSegmentSample(samples, 1);
        samples.Sort();
        return samples;
    }

    static void AddCurbSegmentSample(List<float> samples, float sample)
    {
        sample = Math.Clamp(sample, 0, 1);
        if (samples.TrueForAll(known => MathF.Abs(known - sample) > .0001f)) samples.Add(sample);
    }

    /// From 0 on the ground to 1.
    public float GetCurbEndHeightScale(float t, float segmentLength, bool transitionFromStart, bool transitionToEnd)
    {
        if (!RampsDown(segmentLength)) return 1;
        float from = Math.Clamp(t, 0, 1) * segmentLength, scale = transitionFromStart ? Math.Min(from / curbEndTransitionLength, 1) : 1;
        if (transitionToEnd) scale = Math.Min(scale, (segmentLength - from) / curbEndTransitionLength);
        return Math.Clamp(scale, 0, 1);
    }

    /// Closes the kerb where a gap begins, as high as it is there: one that comes down needs none.
    void AppendRemovedCurbEndCaps(Draft draft, IReadOnlyList<Vector3> pavement, IReadOnlyList<Vector3> inner, IReadOnlyList<Vector3> outer, bool[] removed, Vector3 foot, float widthUv, float heightUv)
    {
        int n = pavement.Count;
        for (int i = 0; i < n; i++)
        {
            if (!removed[i]) continue;
            int j = (i + 1) % n;
            var way = PlaneMaths.XZDirection(pavement[j] - pavement[i]);
            if (way == Vector3.Zero) continue;
            if (!removed[(i + n - 1) % n]) AppendCurbEndCapAtVertex(i, middle(i, (i + n - 1) % n), way);
            if (!removed[j]) AppendCurbEndCapAtVertex(j, middle(j, (j + 1) % n), -way);
        }

        float middle(int a, int b) => PlaneMaths.XZDistance((inner[a] + outer[a]) / 2, (inner[b] + outer[b]) / 2);

        void AppendCurbEndCapAtVertex(int at, float length, Vector3 normal)
        {
            float scale = GetCurbEndHeightScale(0, length, true, false);
            if (scale <= 0) return;
            var top = foot + Vector3.UnitY * (scale * curbHeight);
            draft.AppendOrientedQuad(pavement[at] + foot, inner[at] + top, outer[at] + foot, outer[at] + top, normal, Vector2.Zero, new(0, heightUv * scale), new(widthUv, 0), new(widthUv, heightUv * scale));
        }
    }
}
