using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Where lines leave a truck, where they go on a trailer, and what is in their way: all from their models and shapes.
static class TrailerCableFit
{
    /// As long as a folded trailer needs, and no longer, or they would lie on the frame.
    const float closed = .58f, coil = .032f;

    public static TrailerCables OnTruck(VehicleController truck, TruckData data, ModelView view)
    {
        var lines = new List<TrailerCables.Cable>();
        for (int i = 0; i < Chassis.Lines.Length; i++)
            if (view.Model.Socket(Chassis.Lines[i]) is { } socket) lines.Add(new((TrailerCables.CableKind)i, socket, socket.At + Chassis.Stow));
        return new()
        {
            cables = lines, View = view, hitch = truck.Hitch!, truckBody = truck.Body, closedLength = closed, coilRadius = coil, wireRadius = .0095f, turns = 30, points = 12, keepOut = [.. Walls(data.Chassis), .. Stacks(view.Model)],
        };
    }

    public static TrailerCableSockets OnTrailer(TrailerData data, Model model) => new()
    {
        emergency = model.Socket(Chassis.Lines[0]), service = model.Socket(Chassis.Lines[1]), electrical = model.Socket(Chassis.Lines[2]), keepOut = [.. Walls(data.Chassis)],
    };

    /// A headboard counts with the load behind it.
    static IEnumerable<CableKeepOutBox> Walls(ChassisData chassis)
    {
        const float least = 1.5f;
        foreach (var box in chassis.Boxes)
        {
            float more = Math.Max(0, least - box.Size.Z);
            yield return new(box.At - new Vector3(0, 0, more / 2), box.Size + new Vector3(0, 0, more));
        }
    }

    /// Hot pipes behind the cab.
    static IEnumerable<CableKeepOutBox> Stacks(Model truck)
    {
        const float frame = 1, thick = .22f;
        foreach (var pipe in truck.Sockets)
            if (pipe.Name.StartsWith("exhaust", StringComparison.Ordinal) && pipe.Forward.Y > .5f)
                yield return new(pipe.At with { Y = (pipe.At.Y + frame) / 2 }, new(thick, pipe.At.Y - frame, thick));
    }
}
