namespace Roadmirth.Models;

/// What a driver sees of his own truck through the windows: bonnet, wings, wipers, the backs of his mirrors.
public static class OwnTruck
{
    static readonly Recent<(string Truck, Outfit Outfit), Model> fitted = new(8);

    public static Model Get(string truck, Outfit outfit = default) => outfit == default ? Casting.Once("own " + truck, () => Ahead(Fleet.Get(truck), Cabins.Get(truck)))
        : fitted.Get((truck, outfit), static one => Ahead(Fleet.Get(one.Truck, one.Outfit), Cabins.Get(one.Truck)));

    /// The truck's finest level without everything that lies behind the windscreen or turns its back on the driver.
    static Model Ahead(Model truck, Model cabin)
    {
        var eye = cabin.Socket("eye")!.Value.At;
        // the cab's own walls end at the windscreen and at its widest place; mirrors stand beside them
        float glass = cabin.Socket("windscreen")!.Value.At.Z + .07f, wall = cabin.Max.X + .05f;
        var pieces = new List<Piece>();
        foreach (var piece in truck.Levels[0].Pieces)
        {
            var joint = truck.Joints[piece.Joint];
            if (joint.Name.StartsWith("wiper") || joint.Name.StartsWith("corner rod")) pieces.Add(piece);
            else if (piece.Joint == 0 && piece.Slot != Slot.Glass && Seen(piece.Mesh, eye, glass, wall) is { } mesh) pieces.Add(piece with { Mesh = mesh });
        }
        return new()
        {
            Name = truck.Name, Joints = truck.Joints, Finishes = truck.Finishes, Min = truck.Min, Max = truck.Max, Sockets = truck.Sockets,
            Levels = [new(60, [.. pieces])],
        };
    }

    static Mesh? Seen(Mesh mesh, Vector3 eye, float glass, float wall)
    {
        var (corners, triangles) = mesh.Load();
        var used = new Dictionary<uint, uint>();
        var vertices = new List<Vertex>();
        var indices = new List<uint>();
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = corners[triangles[i]].Position, b = corners[triangles[i + 1]].Position, c = corners[triangles[i + 2]].Position;
            var middle = (a + b + c) / 3;
            float aside = MathF.Max(MathF.Abs(a.X), MathF.Max(MathF.Abs(b.X), MathF.Abs(c.X))); // arms of mirrors reach in to the wall
            // the head moves: what nearly faces the eye counts too
            bool isAhead = (middle.Z > glass || (MathF.Abs(middle.X) > wall || aside > wall + .04f) && middle.Z > eye.Z + .5f) && middle.Y > eye.Y - 1.3f;
            if (!isAhead || Vector3.Dot(Vector3.Normalize(Vector3.Cross(b - a, c - a)), Vector3.Normalize(eye - middle)) < -.12f) continue;
            for (int k = i; k < i + 3; k++)
            {
                uint corner = triangles[k];
                if (!used.TryGetValue(corner, out uint at))
                {
                    used[corner] = at = (uint)vertices.Count;
                    vertices.Add(corners[corner]);
                }
                indices.Add(at);
            }
        }
        return indices.Count == 0 ? null : new([.. vertices], [.. indices]);
    }
}
