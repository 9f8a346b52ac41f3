using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// The properties of a region: where they are found, and the marks where they are bought.
static class WorldProperties
{
    const float high = 5, sign = 6;

    /// For the region's object.
    public static IEnumerable<Thing> Of(RegionRecord region) => region.Properties.Select(property => New(region, property, region.Sites.Concat(region.Stops).First(place => place.Id == property.At)));

    static Thing New(RegionRecord region, Property property, Place place)
    {
        var (mark, tag) = (place.Services!.First(static service => service.Kind == "PropertyBuy"), SaleModels.Sign(sign));
        var moves = new Thing("Film");
        var film = new CinematicCameraSequencePlayer { steps = [Glide(moves, GarageHalls.Of(place, property.Building(place)!.Id), isStation: property.Kind == "FuelStation")] };
        moves.Add(film);
        var buys = new Thing("Buy", new PropertyInteractable { propertyId = property.Id, saleSign = tag, film = film }, new Box((float)mark.Width, high, (float)mark.Length) { Centre = new(0, high / 2, 0), IsTrigger = true }, tag)
            { Position = mark.At, Angles = new(0, (float)mark.Heading, 0), Active = false };
        var lane = new Curve(region.Roads.First(road => road.Place == place.Id).Points, 0);
        var turn = Turns.Of(0, -(float)mark.Heading);
        buys.Add(new Thing("Lane", new BesideTag { mark = buys.Get<PropertyInteractable>()! }, new Box((float)mark.Width, high, (float)mark.Length) { Centre = new(0, high / 2, 0), IsTrigger = true })
            { Position = Vector3.Transform(lane.At(lane.Nearest(mark.X, mark.Z).S).Position - mark.At, turn) });
        var (found, reach) = (property.DiscoverAt.At, (float)property.DiscoverRadius);
        Box Around(Vector3 at) => new(reach * 2, high, reach * 2) { Centre = at - found + new Vector3(0, high / 2, 0), IsTrigger = true };
        // the GPS leads to the mark itself, and that may lie beyond the pumps
        return new(property.Id, buys, new Thing("Zone", new PropertyWorldTrigger { propertyId = property.Id, purchaseTrigger = buys }, Around(found), Around(mark.At)) { Position = found }, moves);
    }

    /// Along its whole front, and down to it. Before a station trees stand beyond the road, and before a store his truck does.
    static CinematicCameraStep Glide(Thing moves, (Vector3 At, float Heading, float Wide, float Deep) front, bool isStation)
    {
        float far = isStation ? 20 : MathF.Max(27, 14 + front.Wide / 2);
        Vector3 Before(float x, float high, float away) => front.At + Vector3.Transform(new(x, high, front.Deep / 2 + away), Turns.Of(0, front.Heading));
        return WorldGarages.Step(moves, "Front", 5, Before(far * .7f, 11, far), Before(0, 5, far * .8f), Before(0, 3, 0), Before(0, 3, 0));
    }
}
