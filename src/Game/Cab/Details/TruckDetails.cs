using Roadmirth.Models;

namespace Roadmirth.Game.Cab;

/// Lets everything on a truck sway that its model has loose.
static class TruckDetails
{
    const int whipJoints = 5, shortJoints = 4;
    const float whip = .8f;

    /// Cab: what the driver sees of it from his seat.
    public static IEnumerable<Component> Outside(ModelView exterior, CabinView cab)
    {
        yield return Vehicle.TruckMudflapSway.On(exterior);
        foreach (var socket in exterior.Model.Sockets)
        {
            if (!socket.Name.StartsWith(Aerials.Prefix, StringComparison.Ordinal)) continue;
            bool isWhip = socket.Span.X > whip;
            var rod = BendingRod.On(socket.Name, isWhip ? whipJoints : shortJoints, exterior, cab.Own)!;
            yield return isWhip ? new TruckWhipAntenna { Rod = rod } : new TruckAntennaWobble { Rod = rod };
        }
        foreach (var side in (string[])["left", "right"])
            if (new Hinged("corner rod " + side, exterior, cab.Own) is { Exists: true } rod) yield return new TruckSpringWireSway { visualRoot = rod };
    }
}
