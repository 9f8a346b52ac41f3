using Roadmirth.Models;

namespace Roadmirth.Game.Cab;

/// A truck's aerial that bends, in place of the straight one of its model, from outside and from the seat.
public sealed class BendingRod
{
    readonly LiveTubes tube;
    readonly LiveMesh shown;
    readonly Vector3[] line;

    /// Null for a truck without it.
    public static BendingRod? On(string name, int joints, params ReadOnlySpan<ModelView> views) =>
        views[0].Model.Socket(name) is { } socket ? new(name, socket, joints, views) : null;

    BendingRod(string name, in Socket socket, int joints, ReadOnlySpan<ModelView> views)
    {
        (Foot, tube, line) = (socket, Aerials.Bending(socket, joints + 1), new Vector3[joints + 1]);
        shown = new(Slot.Trim, tube.Mesh);
        foreach (var view in views)
        {
            view.Show(name, false);
            view.Add(shown);
        }
        for (int i = 0; i <= joints; i++) line[i] = socket.At + socket.Forward * (Length * i / joints);
        Lay();
    }

    /// On the truck: where it stands, and which way.
    public Socket Foot { get; }
    public float Length => Foot.Span.X;
    /// From its foot to its tip, on the truck. Write, then call Lay.
    public Span<Vector3> Points => line;

    public bool IsSeen => shown.WasSeen();

    public void Lay()
    {
        tube.Lay(0, line, Vector3.UnitX);
        tube.Done();
    }
}
