using System.Runtime.InteropServices;

namespace Roadmirth.Models.Creatures;

/// Turns a built body into a mesh that bends. A flat face takes its look from its last corner alone, so the other two can
/// be shared with any neighbour: about one corner a triangle instead of three.
static class SoftBody
{
    public static SoftMesh Cast(IReadOnlyList<Corner> corners)
    {
        var (vertices, holds, hasFace) = (new List<Vertex>(), new List<Hold>(), new List<bool>());
        var at = new Dictionary<(Vector3, Skin), List<int>>();
        var indices = new uint[corners.Count];
        for (int i = 0; i < corners.Count; i += 3)
        {
            var normal = Vector3.Normalize(Vector3.Cross(corners[i + 1].At - corners[i].At, corners[i + 2].At - corners[i].At));
            int last = Enumerable.Range(i, 3).FirstOrDefault(k => Free(corners[k]) >= 0, i + 2);
            int own = Free(corners[last]);
            if (own < 0) own = Add(corners[last]);
            (vertices[own], holds[own], hasFace[own]) = (Look(corners[last], normal), HoldOf(corners[last]), true);
            for (int k = 1; k < 3; k++) // the same way round
            {
                var corner = corners[i + (last - i + k) % 3];
                indices[i + k - 1] = (uint)(Copies(corner) is { Count: > 0 } copies ? copies[0] : Add(corner));
            }
            indices[i + 2] = (uint)own;
        }
        return new(new(CollectionsMarshal.AsSpan(vertices), indices, Welding.File, isWhole: true), [.. holds]);

        List<int> Copies(in Corner corner)
        {
            if (!at.TryGetValue((corner.At, corner.Skin), out var copies)) at[(corner.At, corner.Skin)] = copies = [];
            return copies;
        }

        int Free(in Corner corner)
        {
            foreach (int copy in Copies(corner)) if (!hasFace[copy]) return copy;
            return -1;
        }

        int Add(in Corner corner)
        {
            vertices.Add(Look(corner, Vector3.UnitY));
            holds.Add(HoldOf(corner));
            hasFace.Add(false);
            Copies(corner).Add(vertices.Count - 1);
            return vertices.Count - 1;
        }
    }

    public static Vertex Look(in Corner corner, Vector3 normal) => new(corner.At, normal, corner.Light, corner.Colour, 0);
    public static Hold HoldOf(in Corner corner) => new((byte)corner.Skin.A, (byte)corner.Skin.B, (byte)(corner.Skin.Weight * 255 + .5f), (byte)corner.Slot);
}
