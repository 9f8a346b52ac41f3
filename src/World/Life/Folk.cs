using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// People who stay where they are: on pavements, at tables, beside shops and yards.
sealed partial class Folk(Layout region, Mouth[] mouths, GroundShape ground)
{
    /// What one does alone on a pavement, where a town meets, and beside the door of a place.
    static readonly string[] alone = ["Calling", "Hailing", "Sweeping", "WalkingDog", "Looking", "Watering", "EatingIce", "Resting", "DrinkingTea", "Reading", "Photographing"],
        busy = ["Hailing", "Sweeping", "WalkingDog", "EatingIce", "Calling", "Watering", "DrinkingTea", "Photographing", "Reading"], children = ["HoldingBalloon", "Cheering", "EatingIce"], working = ["Noting", "Guiding", "Stacking", "DrinkingTea", "Hammering", "Looking", "Noting", "Resting"];
    /// What people are at who may as well lean somewhere.
    static readonly string[] leaners = ["Calling", "Looking", "Resting", "DrinkingTea", "Reading", "Photographing"];
    /// Metres from one thing on the pavement to the next: people stand between them.
    const double beat = 7.5;

    /// Who looks at the street has his broom beside him, and flowers grow before the houses: nobody has to walk round them.
    public static void Put(Pieces pieces, string does, Vector3 at, double heading, int pair = 0) =>
        pieces.PutPerson(at, heading + does switch { "Watering" => 180, "Sweeping" => 90, _ => 0 }, new("", 0, does), pair);

    /// Nobody faces the street as his neighbour does, unless his work wants it so.
    static void PutAside(Pieces pieces, string does, Vector3 at, double heading, int number) =>
        Put(pieces, does, at, heading + (does is "Sweeping" or "Watering" ? 0 : number * 73 % 140 - 70));

    public static void PutWorker(Pieces pieces, int number, Vector3 at, double heading, string? does = null, int pair = 0) =>
        pieces.PutPerson(at, heading, new(Figures.Workers[Math.Abs(number) % Figures.Workers.Length], Math.Abs(number), does ?? working[Math.Abs(number) % working.Length]), pair);

    /// On a bench or at a table, where there is something to drink.
    public static void Sit(Pieces pieces, int number, Vector3 at, double heading, bool isTable) =>
        Put(pieces, isTable ? number % 3 == 0 ? "SittingTalk" : "AtTable" : number % 2 == 0 ? "ReadingSeated" : "Sitting", at, heading);

    public void Build(Pieces pieces)
    {
        int number = 0;
        foreach (var town in region.Record.Towns)
        {
            foreach (var spot in town.IdleSpots) Stand(pieces, town, spot, number++);
            Village(pieces, town);
            if (town.Pavements.Length == 0) continue;
            var (heart, middle) = ShopFronts.Heart(region, town);
            Heart(pieces, town, heart, middle);
            foreach (var street in town.Pavements) if (street.Road != heart.Road && Array.Exists(region.Record.MainLoop.Legs, leg => leg.Road == street.Road)) Heart(pieces, town, street, (street.From + street.To) / 2);
        }
        foreach (var (house, sells) in ShopFronts.All(region)) Shop(pieces, house, sells, number++);
        foreach (var mark in region.Record.Landmarks.Where(mark => mark.Id == "Wheel")) Fair(pieces, mark);
        foreach (var place in region.Places) Wait(pieces, place, number += 3);
        foreach (var site in region.Record.Sites) if (site.JobBoardAt is { } board) Choose(pieces, board, site.LaneSide);
    }

    /// Drivers before a notice board: one notes what is offered, others talk it over. They keep off the lane.
    static void Choose(Pieces pieces, Pose board, int away)
    {
        Put(pieces, "Noting", board.Beside(.6 * away, 1.2).At, board.Heading + 180);
        Gather(pieces, board.Beside(3.2 * away, 1).At, board.Heading);
    }

    /// Alone or in twos at the back of the pavement.
    void Stand(Pieces pieces, Town town, Pose spot, int number)
    {
        var (street, at) = town.Pavements.Select(pavement => (pavement, region.Roads[pavement.Road].Nearest(spot.X, spot.Z))).MinBy(near => near.Item2.Distance);
        var road = region.RoadRecords[street.Road];
        double first = street.From + 10 + beat / 2, s = first + Math.Round((at.S - first) / beat) * beat;
        var station = region.Roads[road.Id].At(s);
        int side = Vector3.Dot(spot.At - station.Position, station.Right) > 0 ? 1 : -1;
        double back = region.WidthAt(road, s) / 2 + Streets.Stays;
        var (here, there) = (station.Beside(side * back, .16), station.Beside(side * (back + .1), .16) + station.Ahead * 1.3f);
        if (number % 3 == 1) PutAside(pieces, alone[number / 3 % alone.Length], here, station.Heading - 90 * side, number);
        else Talk(pieces, here, there, station.Heading);
        // some metres on, somebody is busy
        var next = region.Roads[road.Id].At(s + beat);
        PutAside(pieces, alone[(number + 4) % alone.Length], next.Beside(side * (back + .1), .16), next.Heading - 90 * side, number + 1);
    }

    /// Where a town meets, and where most drive through it: around the middle of a street two or three are at something every few steps, now on this side, now on that.
    void Heart(Pieces pieces, Town town, Pavement street, double middle)
    {
        const double around = 32, apart = 1.55;
        var (road, curve) = (region.RoadRecords[street.Road], region.Roads[street.Road]);
        double centre = Math.Clamp(middle, street.From + around, street.To - around);
        int number = town.Id.Length, side = 1;
        for (double s = street.From + 10 + beat / 2; s < street.To - 8; s += beat)
        {
            side = -side;
            if (Math.Abs(s - centre) > around || !Streets.IsOpen(region, mouths, road, s, side, 3)) continue;
            double back = region.WidthAt(road, s) / 2 + Streets.Stays;
            var (here, half) = (curve.At(s).Beside(side * back, 0), curve.At(s).Ahead * (float)(beat / 2));
            if (town.IdleSpots.Any(spot => Vector3.Distance(spot.At + half, here) < beat + .5)) continue; // somebody stands there already
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                var at = curve.At(s + way * apart);
                if (way < 0 && number % 2 == 0) Befriend(pieces, at.Beside(side * back, .16), at.Heading - 90 * side);
                else if (way < 0) Talk(pieces, at.Beside(side * back, .16) - at.Ahead * .62f, at.Beside(side * (back + .1), .16) + at.Ahead * .68f, at.Heading);
                else if (busy[++number % busy.Length] is "WalkingDog")
                {
                    var (owner, along) = (at.Beside(side * back, .16), at.Heading + (side > 0 ? 180 : 0)); // the dog is off the street
                    Put(pieces, "WalkingDog", owner, along);
                    Stroke(pieces, owner, along, number);
                }
                else if (busy[number % busy.Length] is var does)
                {
                    PutAside(pieces, does, at.Beside(side * back, .16), at.Heading - 90 * side, number);
                    if (does is not ("Sweeping" or "Watering")) pieces.PutPerson(at.Beside(side * (back - .1), .16) + at.Ahead * .85f, at.Heading - 90 * side, new(Figures.Children[number % Figures.Children.Length], number, children[number % children.Length]));
                }
            }
        }
    }

    /// Somebody looks at its window, sweeps before it or brings its wares. Where there is tea or cake, one sits outside.
    void Shop(Pieces pieces, House house, string sells, int number)
    {
        const float earshot = 70; // metres: of another musician
        var middle = ShopFronts.Middle(house) with { Y = 0 };
        var way = Turns.Unit((ShopFronts.Street(region, house) - middle) with { Y = 0 });
        float wall = house.Area.Max(p => Vector3.Dot(p.At with { Y = 0 } - middle, way)), half = house.Area.Max(p => Vector3.Dot(p.At with { Y = 0 } - middle, new(way.Z, 0, -way.X)));
        double heading = Math.Atan2(way.X, way.Z) * 180 / Math.PI;
        var yard = new ShopYard(ground, middle + way * wall, way);
        if (sells is "Bakery" or "Tea" or "Coffee" or "Wine" or "Diner")
            foreach (var (aside, away) in (ReadOnlySpan<(float, float)>)[(-2.9f, 3.2f), (2.9f, 3.2f), (-5.4f, 4.4f), (5.4f, 4.4f)])
            {
                if (Math.Abs(aside) + 1 > half || yard.Deep(aside) < away + 1.2f) continue;
                Streets.PutTable(pieces, ++number, Before(aside, away), heading);
                if (aside == 2.9f) pieces.PutPerson(Before(1.3f, 3.5f), heading + 70, new(Figures.Hosts[1], number, "Serving"));
            }
        else
        {
            string does = (number % 4) switch { 0 => "Sweeping", 1 => "Stacking", 2 => "Calling", _ => "Looking" };
            Put(pieces, does, Before(1.9f, 1.7f), heading + (does == "Looking" ? 180 : number * 37 % 80 - 40)); // at what is in the window
            var others = Before(-1.7f, 2.6f);
            if (ground.FromPavement(others.X, others.Z) > .9f) // out of others' way
            {
                if (number % 3 == 0 && !pieces.People.Exists(one => one.Who.Does == "Playing" && Vector3.Distance(one.At, others) < earshot)) Perform(pieces, others, heading + 45, number);
                else Gather(pieces, others, heading + 180);
            }
            if (yard.Deep(1.5f) > 4.8f) // a mother or a father has come along for ice cream
            {
                Put(pieces, number % 2 == 0 ? "EatingIce" : "Hailing", Before(1.6f, 4.1f), heading + 15);
                pieces.PutPerson(Before(.8f, 4.2f), heading - 10, new(Figures.Children[number % Figures.Children.Length], number, children[number % children.Length]));
            }
        }

        Vector3 Before(float aside, float away) => yard.On(aside, away);
    }

    /// Before doors where no pavement runs.
    void Village(Pieces pieces, Town town)
    {
        const int most = 10;
        int count = 0;
        foreach (var house in town.Houses)
        {
            var middle = ShopFronts.Middle(house);
            var (road, street, away) = region.RoadBy(middle);
            if (region.PavementAt(road, street.S) != null) continue;
            var way = Vector3.Normalize((street.Position - middle) with { Y = 0 });
            float wall = house.Area.Max(p => Vector3.Dot(new Vector3((float)p.X, 0, (float)p.Z) - middle with { Y = 0 }, way));
            var at = middle + way * (wall + 1.4f);
            if (away < wall + 6 || ground.FromPavement(at.X, at.Z) < 1) continue;
            double heading = Math.Atan2(way.X, way.Z) * 180 / Math.PI;
            var beside = new Vector3(way.Z, 0, -way.X);
            at = ground.Surface(at.X, at.Z);
            if (count % 3 == 0)
            {
                var other = at + beside * 1.05f;
                Talk(pieces, at, ground.Surface(other.X, other.Z), heading + 90);
                count++;
            }
            else Put(pieces, alone[(count + town.Id.Length) % alone.Length], at, heading);
            if (++count >= most) break;
        }
    }

    /// Around the wheel: stalls in a half circle, and people between them and the wheel, day and night.
    void Fair(Pieces pieces, Landmark mark)
    {
        const int stalls = 7, guests = 22;
        for (int i = 0; i < stalls; i++)
        {
            var at = Around(150 + i * 34, 23);
            double heading = Math.Atan2(mark.X - at.X, mark.Z - at.Z) * 180 / Math.PI;
            Prop[] wares = [.. Stalls.All[(i % Stalls.All.Length)..], .. Stalls.All[..(i % Stalls.All.Length)]];
            pieces.Pitches.Add(new(PitchKind.Stall, [new(at.X, at.Z, at.Y, heading)], new(3, 2.4f, 2.9f), wares));
            pieces.Halos.Add(new(at + new Vector3(0, 2.3f, 0), 1.3f, 1.3f, new(1, .78f, .45f), .9f, true) { Lamp = LampGroup.Wall });
            var keeper = at - Vector3.Transform(Vector3.UnitZ * 1.1f, Actor.Facing(heading));
            Put(pieces, i % 2 == 0 ? "Idling" : "DrinkingTea", ground.Surface(keeper.X, keeper.Z), heading);
        }
        for (int i = 0; i < guests; i++)
        {
            float angle = 140 + i * 11.3f;
            var at = Around(angle, 17.5f + i * 7 % 4);
            if (i % 3 == 0) { var other = Around(angle + 3.6f, 17.5f + i * 7 % 4); Talk(pieces, at, other, Math.Atan2(other.X - at.X, other.Z - at.Z) * 180 / Math.PI); }
            else Put(pieces, (i % 4) switch { 0 => "DrinkingTea", 1 => "Looking", 2 => "Phoning", _ => "Idling" }, at, angle + (i % 2 == 0 ? 0 : 180));
        }

        Vector3 Around(float angle, float away)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            return ground.Surface(mark.X + sin * away, mark.Z + cos * away);
        }
    }

    /// Beside the door of the shop, the office or the hall.
    void Wait(Pieces pieces, Place place, int number)
    {
        var house = place.Buildings.FirstOrDefault(building => building.Id is "Shop" or "Cafe" or "Office" or "Booth") ?? place.Buildings.FirstOrDefault(building => building.Id is "Hall" or "Garage" or "Barn");
        if (house == null) return;
        var yard = new Vector3((float)place.Yard.Average(p => p.X), (float)place.Y, (float)place.Yard.Average(p => p.Z));
        var mason = new Mason(new(), new(), house, yard);
        double front = Math.Atan2(mason.Front.X, mason.Front.Z) * 180 / Math.PI;
        var lane = region.Roads[region.LaneOf(place).Id];
        bool isSite = place.Type is not ("" or "Supermarket");
        for (int i = 0; i < 3; i++)
        {
            var at = Vector3.Transform(new(mason.Wide * (.36f - .3f * i) + i % 2 * .4f, 0, mason.Deep / 2 + 1.5f + .5f * (i % 2)), mason.Pose);
            if (lane.Nearest(at.X, at.Z).Distance < 4.6) continue;
            double heading = front + (i == 0 ? 60 : i == 1 ? -50 : 10);
            if (isSite && i != 1) PutWorker(pieces, number + i, at, heading);
            else Put(pieces, alone[(number + i * 2) % alone.Length], at, heading);
        }
    }
}
