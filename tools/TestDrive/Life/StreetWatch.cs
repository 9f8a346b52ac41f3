using Roadmirth.Game.Props;
using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.TestDrive;

/// Nobody has to be on a carriageway: who walks stays on his side of it. Says how each got there.
sealed class StreetWatch(Outing outing)
{
    const float grass = .3f; // metres from its edge

    readonly Group<Thing> there = [];

    public List<string> Faults { get; } = [];

    public void Look()
    {
        var layout = outing.Layout;
        foreach (var body in outing.Game.Stage.Bodies)
        {
            if (body.IsInside || body.IsCarried || !(body.Thing.Get<PedestrianController>() is { active: true } || body.Thing.Get<Bystander>() != null)) continue;
            var at = outing.Region.ToLocal(body.Thing.WorldPosition);
            var (road, street, away) = layout.RoadBy(at, static road => !road.IsYard);
            if (away > layout.WidthAt(road, street.S) / 2 - grass || Math.Abs(at.Y - street.Position.Y) > 2) there.Remove(body.Thing);
            else if (there.Add(body.Thing)) Faults.Add($"{layout.Record.Name}, {outing.Game.Clock.Now:0.0} s: {body.Thing.Name} is on {road.Id} at {at.X:0} {at.Z:0}, {away:0.0} m from its middle{Truck(body.Thing)}");
        }
    }

    string Truck(Thing person)
    {
        if (VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck) return "";
        var at = truck.Thing.ToLocal(person.WorldPosition);
        return $"; from the truck {at.Z:0.0} m ahead, {at.X:0.0} m right, at {truck.Speed:0.0} m/s";
    }
}
