using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// People who stand around: they talk, look at their phones, wait beside a shop, or watch the trucks from a yard's edge.
static class Folk
{
    static readonly (string Motion, float Moment)[] poses = [("Talk", .17f), ("Phone", .1f), ("Talk", .58f), ("LookAround", .3f), ("Idle", .2f), ("LookAround", .62f)];

    /// One of a few dozen people who share their pictures.
    static void PutSomebody(Pieces pieces, int number, Vector3 at, double heading)
    {
        var (motion, moment) = poses[number % poses.Length];
        Put(pieces, Figures.People[number % 7 % 3], motion, moment, number % 18, at, heading);
    }

    static void Put(Pieces pieces, string kind, string motion, float moment, int dress, Vector3 at, double heading) =>
        pieces.PutPerson(Figures.Still(kind, motion, moment, dress), at, heading, (kind, dress));

    public static Prop Sitting(int number) => Figures.Still(Figures.People[number % 3], "Sit", number % 2 * .5f + .1f, number % 6 + 20);

    public static void Build(Pieces pieces, Layout region)
    {
        int number = 0;
        foreach (var town in region.Record.Towns)
            foreach (var spot in town.IdleSpots) Stand(pieces, region, town, spot, number++);
        foreach (var place in region.Places) Wait(pieces, region, place, number += 3);
    }

    /// Alone or in twos at the back of the pavement.
    static void Stand(Pieces pieces, Layout region, Town town, Pose spot, int number)
    {
        var (road, at) = town.Pavements.Select(pavement => (region.RoadRecords[pavement.Road], region.Roads[pavement.Road].Nearest(spot.X, spot.Z))).MinBy(near => near.Item2.Distance);
        var station = region.Roads[road.Id].At(at.S);
        int side = Vector3.Dot(spot.At - station.Position, station.Right) > 0 ? 1 : -1;
        double back = region.WidthAt(road, at.S) / 2 + 2.45;
        bool isPair = number % 3 != 1;
        if (!isPair)
        {
            PutSomebody(pieces, number * 6 + 1, station.Beside(side * back, .16), station.Heading - 90 * side);
            return;
        }
        Put(pieces, Figures.People[number % 3], "Talk", .17f, number % 9, station.Beside(side * back, .16), station.Heading);
        Put(pieces, Figures.People[(number + 1) % 3], "Talk", .62f, number % 9 + 9, station.Beside(side * (back - .1), .16) + station.Ahead * 1.05f, station.Heading + 180);
    }

    /// Beside the door of the shop, the office or the hall.
    static void Wait(Pieces pieces, Layout region, Place place, int number)
    {
        var house = place.Buildings.FirstOrDefault(building => building.Id is "Shop" or "Cafe" or "Office" or "Booth") ?? place.Buildings.FirstOrDefault(building => building.Id is "Hall" or "Garage" or "Barn");
        if (house == null) return;
        var yard = new Vector3((float)place.Yard.Average(p => p.X), (float)place.Y, (float)place.Yard.Average(p => p.Z));
        var mason = new Mason(new(), new(), house, yard);
        double front = Math.Atan2(mason.Front.X, mason.Front.Z) * 180 / Math.PI;
        var lane = region.Roads[region.Record.Roads.First(road => road.Place == place.Id).Id];
        bool isSite = place.Type is not ("" or "Supermarket");
        for (int i = 0; i < 3; i++)
        {
            var at = Vector3.Transform(new(mason.Wide * (.36f - .3f * i) + i % 2 * .4f, 0, mason.Deep / 2 + 1.5f + .5f * (i % 2)), mason.Pose);
            if (lane.Nearest(at.X, at.Z).Distance < 4.6) continue;
            double heading = front + (i == 0 ? 60 : i == 1 ? -50 : 10);
            if (isSite && i != 1) pieces.PutPerson(Statues.Get("worker"), at, heading);
            else PutSomebody(pieces, number + i, at, heading);
        }
    }
}
