namespace Roadmirth.World;

/// Closes the seam between two tiles: each pair of corners that face each other meets half way.
[Template("Closes the seam between two tiles")]
public sealed class MeshEdgeStitcher : Component
{
    public enum Edge { Left, Right, Top, Bottom }

    [Setting] public string meshA { get; set; } = "";
    [Setting] public string meshB { get; set; } = "";
    [Setting] public Edge edgeA { get; set; } = Edge.Right;
    [Setting] public Edge edgeB { get; set; } = Edge.Left;
    [Setting(0)] public float tolerance { get; set; } = .01f;

    [Command(Label = "Stitch")]
    public void StitchSeams()
    {
        GeneratedMesh? a = Thing.Root.Named(meshA)?.Get<GeneratedMesh>(), b = Thing.Root.Named(meshB)?.Get<GeneratedMesh>();
        if (a == null || b == null) Game.Log.Warn("A seam needs two meshes.");
        else Stitch(a, b, edgeA, edgeB);
    }

    /// They are paired by their order on their edges.
    public void Stitch(GeneratedMesh a, GeneratedMesh b, Edge aEdge, Edge bEdge)
    {
        Vector3[] one = [.. a.Vertices], other = [.. b.Vertices];
        List<int> first = GetEdgeVertices(one, aEdge), second = GetEdgeVertices(other, bEdge);
        if (first.Count != second.Count)
        {
            Game.Log.Warn("Edge vertex count mismatch. Cannot stitch cleanly.");
            Game.Log.Info($"Edge A count: {first.Count}, Edge B count: {second.Count}");
            return;
        }
        for (int k = 0; k < first.Count; k++)
        {
            var middle = (a.Thing.ToWorld(one[first[k]]) + b.Thing.ToWorld(other[second[k]])) / 2;
            (one[first[k]], other[second[k]]) = (a.Thing.ToLocal(middle), b.Thing.ToLocal(middle));
        }
        a.Move(one);
        b.Move(other);
    }

    public List<int> GetEdgeVertices(Vector3[] vertices, Edge edge)
    {
        if (vertices.Length == 0) return [];
        Vector3 min = vertices.Aggregate(Vector3.Min), max = vertices.Aggregate(Vector3.Max);
        return [.. Enumerable.Range(0, vertices.Length).Where(i => MathF.Abs(edge switch
        {
            Edge.Left => vertices[i].X - min.X, Edge.Right => vertices[i].X - max.X, Edge.Top => vertices[i].Z - max.Z, _ => vertices[i].Z - min.Z,
        }) < tolerance)];
    }
}
