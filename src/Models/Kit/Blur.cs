using System.Runtime.InteropServices;

namespace Roadmirth.Models;

/// Meshes as they look from so far away that a pixel covers several of their corners.
public static class Blur
{
    /// Corners a pixel apart meet in one place. What is no larger than that is gone, and faces that then lie in one another are one.
    /// Spots: see Mesh. Meeting: where corners of meshes beside it met. Nothing when nothing is left.
    public static Mesh? Of(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<uint> indices, float pixel, MeshFile? file, ReadOnlySpan<Vector2> spots = default, Dictionary<(int, int, int), Vector3>? meeting = null)
    {
        var numbers = new Dictionary<(int, int, int), int>();
        var places = new List<Vector3>();
        var met = new int[vertices.Length];
        for (int i = 0; i < met.Length; i++)
        {
            var at = vertices[i].Position / pixel;
            var key = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y), (int)MathF.Floor(at.Z));
            if (!numbers.TryGetValue(key, out met[i]))
            {
                numbers[key] = met[i] = places.Count;
                var place = vertices[i].Position;
                if (meeting?.TryAdd(key, place) == false) place = meeting[key];
                places.Add(place);
            }
        }
        var (kept, keptSpots, order) = (new List<Vertex>(), new List<Vector2>(), new List<uint>());
        var (faces, moved) = (new HashSet<(int, int, int)>(), new Dictionary<(int, ulong, Vector2), uint>());
        for (int i = 0; i < indices.Length; i += 3)
        {
            int a = met[indices[i]], b = met[indices[i + 1]], c = met[indices[i + 2]];
            if (a == b || b == c || c == a || !faces.Add(a < b && a < c ? (a, b, c) : b < c ? (b, c, a) : (c, a, b))) continue;
            foreach (uint old in indices.Slice(i, 3))
            {
                var corner = (met[old], vertices[(int)old].Looks, spots.IsEmpty ? default : spots[(int)old]); // those that are alike now are one
                if (!moved.TryGetValue(corner, out uint number))
                {
                    moved[corner] = number = (uint)kept.Count;
                    kept.Add(vertices[(int)old].At(places[met[old]]));
                    if (!spots.IsEmpty) keptSpots.Add(spots[(int)old]);
                }
                order.Add(number);
            }
        }
        return order.Count > 0 ? new(CollectionsMarshal.AsSpan(kept), CollectionsMarshal.AsSpan(order), file) { Spots = [.. keptSpots] } : null;
    }
}
