namespace Roadmirth.Game.Cab;

/// A part of one object's model as a mesh of its own, which bends in place of the stiff one: cloth. Its origin is the body's.
public sealed class SoftPart
{
    readonly Vertex[] rest, now;
    readonly uint[] indices;
    readonly Vector3[] sums;
    readonly LiveMesh shown;

    /// Null for a model without it.
    public static SoftPart? Of(ModelView view, string joint)
    {
        int at = view.Model.Joint(joint);
        foreach (var piece in view.Model.Levels[0].Pieces) if (piece.Joint == at) return new(view, joint, piece);
        return null;
    }

    SoftPart(ModelView view, string joint, in Piece piece)
    {
        (rest, indices) = piece.Mesh.Load();
        var hinge = view.Model.Joints[piece.Joint].Pivot;
        rest = [.. rest.Select(corner => corner.At(corner.Position + hinge))];
        (now, sums) = ([.. rest], new Vector3[rest.Length]);
        (Min, Max) = (piece.Mesh.Min + hinge, piece.Mesh.Max + hinge);
        shown = view.Add(new LiveMesh(piece.Slot, new(now, indices)) { CastsShadow = true });
        view.Show(joint, false);
    }

    public int Count => rest.Length;
    /// Of the stiff one.
    public Vector3 Min { get; }
    public Vector3 Max { get; }
    /// Metres by which it may reach beyond that.
    public float Spread { get; init; } = .1f;

    public Vector3 At(int corner) => rest[corner].Position;
    public Vector3 Normal(int corner) => rest[corner].Normal;
    public void Move(int corner, Vector3 to) => now[corner] = now[corner].At(to);

    /// Since somebody last asked.
    public bool IsSeen => shown.WasSeen();

    public void Rest()
    {
        rest.CopyTo(now, 0);
        Done();
    }

    /// The mesh is new.
    public void Done() => shown.Mesh.Change(now, indices, (Min - new Vector3(Spread), Max + new Vector3(Spread)));

    /// Lets the light see its folds. Corners of a crease have one each, and stay apart.
    public void Smooth()
    {
        Array.Clear(sums);
        for (int i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            var face = Vector3.Cross(now[b].Position - now[a].Position, now[c].Position - now[a].Position);
            sums[a] += face;
            sums[b] += face;
            sums[c] += face;
        }
        for (int i = 0; i < now.Length; i++) if (sums[i].LengthSquared() > 1e-12f) now[i] = now[i].At(now[i].Position, Vector3.Normalize(sums[i]));
    }
}
