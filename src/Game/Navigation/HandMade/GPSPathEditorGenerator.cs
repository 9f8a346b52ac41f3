using System.Globalization;

namespace Roadmirth.Game.Navigation;

/// Stands on the parent of a few points that a designer has set along a road, and fills the way between them with road nodes.
public sealed class GPSPathEditorGenerator : Component
{
    const string name = "Point_";

    /// At most so far from one to the next.
    [Setting(1, 500)] public float spacing { get; set; } = 40;
    /// The number of the next one.
    [Reading] public int pointIndex { get; private set; }

    [Command(Label = "Fill the path")]
    public void Generate()
    {
        Thing[] points = [.. Thing.Children];
        pointIndex = 1 + points.Select(static point => Number(point.Name)).DefaultIfEmpty().Max();
        RoadNode? before = null;
        for (int k = 1; k < points.Length; k++)
        {
            var (a, b) = (points[k - 1].Position, points[k].Position);
            int parts = Math.Max(1, (int)MathF.Ceiling(Vector3.Distance(a, b) / spacing));
            for (int i = k == 1 ? 0 : 1; i <= parts; i++) before = Add(Vector3.Lerp(a, b, (float)i / parts), before);
        }
        Game.Log.Info("GPS path generated.");
    }

    RoadNode Add(Vector3 place, RoadNode? before)
    {
        var node = new RoadNode();
        Thing.Add(new Thing(name + pointIndex++.ToString("00", CultureInfo.InvariantCulture), node) { Position = place });
        before?.connectedNodes.Add(node);
        if (before != null) node.connectedNodes.Add(before);
        return node;
    }

    static int Number(string point) => point.StartsWith(name, StringComparison.Ordinal) && int.TryParse(point.AsSpan(name.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;
}
