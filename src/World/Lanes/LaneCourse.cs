namespace Roadmirth.World;

/// Where a lane runs: beside its road's centre line, or through a junction.
public static class LaneCourse
{
    /// At posts cars keep inside and the player's truck outside.
    const float carsAtPost = 3, trucksAtPost = 9, oneLaneEase = 18;
    const int bendSteps = 40;

    /// How far right of the centre line a lane runs. One-lane stretches lead to the middle.
    public static float Offset(Road road, bool truckPost, float at)
    {
        if (road.OneWay) return 0;
        float half = (float)road.LaneWidth / 2, offset = half;
        foreach (var section in road.Sections)
        {
            float outside = (float)Math.Max(0, Math.Max(section.From - at, at - section.To));
            if (section.Kind == SectionKind.OneLane) offset *= Ease.Smooth(0, 1, outside / oneLaneEase);
            if (RoadCuts.IsPost(section))
                offset += ((truckPost ? trucksAtPost : carsAtPost) - half) * (1 - Ease.Smooth(0, 1, outside / Math.Max((float)section.Taper, 1)));
        }
        return offset;
    }

    /// Along a road, from one distance to another; backwards when from > to.
    public static Vector3[] Beside(Road road, Curve curve, float from, float to, bool truckPost)
    {
        int steps = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(to - from) / Link.Step)), way = to > from ? 1 : -1;
        return [.. Enumerable.Range(0, steps + 1).Select(i => from + (to - from) * i / steps).Select(at => curve.At(at).Beside(Offset(road, truckPost, at) * way))];
    }

    /// A turn close to an arc, from the end of one link to the start of another. It goes straight on at first.
    public static Vector3[] Bend(Link come, Link go, float straight)
    {
        Vector2 start = come.Points[^1] + Bearing.Forward(come.Headings[^1]) * straight, end = go.Points[0], leaves = Bearing.Forward(come.Headings[^1]), arrives = Bearing.Forward(go.Headings[0]);
        float angle = MathF.Abs(Bearing.Turn(come.Headings[^1], go.Headings[0])), gap = Vector2.Distance(start, end);
        float reach = angle > .05f ? gap * (4f / 3 * MathF.Tan(angle / 4)) / (2 * MathF.Sin(angle / 2)) : gap / 3;
        Vector2 first = start + leaves * reach, second = end - arrives * reach;
        var line = new Vector3[bendSteps + 1];
        for (int i = 0; i <= bendSteps; i++)
        {
            float t = i / (float)bendSteps, u = 1 - t;
            var at = u * u * u * start + 3 * u * u * t * first + 3 * u * t * t * second + t * t * t * end;
            line[i] = new(at.X, come.Heights[^1] + (go.Heights[0] - come.Heights[^1]) * t, at.Y);
        }
        if (straight <= 0) return line;
        var line0 = come.Points[^1];
        return [new(line0.X, come.Heights[^1], line0.Y), .. line];
    }

    /// The same line in even steps.
    public static (Vector2[] Points, float[] Heights, float Length) Even(Vector3[] line)
    {
        var along = new float[line.Length];
        for (int i = 1; i < line.Length; i++) along[i] = along[i - 1] + Vector2.Distance(line[i].Plan(), line[i - 1].Plan());
        float length = along[^1];
        int count = Math.Max(2, (int)MathF.Round(length / Link.Step) + 1);
        var points = new Vector2[count];
        var heights = new float[count];
        for (int i = 0, k = 0; i < count; i++)
        {
            float at = length * i / (count - 1);
            while (k < line.Length - 2 && along[k + 1] < at) k++;
            float t = Math.Clamp((at - along[k]) / MathF.Max(along[k + 1] - along[k], 1e-4f), 0, 1);
            var point = Vector3.Lerp(line[k], line[k + 1], t);
            (points[i], heights[i]) = (point.Plan(), point.Y);
        }
        return (points, heights, length);
    }
}
