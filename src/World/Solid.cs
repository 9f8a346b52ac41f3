namespace Roadmirth.World;

/// What wheels can roll on. The names are the tags that the game asks for.
public enum Surface { Road, DirtRoad, Terrain, Water }

/// A box that stops a truck: its middle, its size before it was turned, its heading in degrees.
public readonly record struct Obstacle(Vector3 Middle, Vector3 Size, float Heading);

/// All triangles that wheels can touch, exactly as they are seen: three corners each, facing up, and one surface each.
public sealed record SolidGround(Vector3[] Corners, uint[] Triangles, Surface[] Surfaces)
{
    internal static SolidGround From(IReadOnlyList<(Mesh Mesh, Surface Surface)> driven, GroundShape ground)
    {
        var corners = new Vector3[driven.Sum(one => one.Mesh.Vertices.Length)];
        var triangles = new List<uint>(driven.Sum(one => one.Mesh.Indices.Length));
        var surfaces = new List<Surface>(triangles.Capacity / 3);
        uint first = 0;
        foreach (var (mesh, surface) in driven)
        {
            for (int i = 0; i < mesh.Vertices.Length; i++) corners[first + i] = mesh.Vertices[i].Position;
            for (int i = 0; i < mesh.Indices.Length; i += 3)
            {
                uint a = first + mesh.Indices[i], b = first + mesh.Indices[i + 1], c = first + mesh.Indices[i + 2];
                if (Vector3.Cross(corners[b] - corners[a], corners[c] - corners[a]).Y < 1e-4f) continue; // upright: it only hides a slit
                triangles.AddRange([a, b, c]);
                surfaces.Add(surface == Surface.Terrain && IsFlooded(corners[a]) ? Surface.Water : surface);
            }
            first += (uint)mesh.Vertices.Length;
        }
        return new(corners, [.. triangles], [.. surfaces]);

        bool IsFlooded(Vector3 p) => ground.FromWater(p.X, p.Z) < 0 && p.Y < ground.WaterLevel(p.X, p.Z);
    }
}
