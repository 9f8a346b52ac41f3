namespace Roadmirth.World;

/// What piles up along the rim of a yard, out of every truck's way, and the cars of those who work there.
static partial class YardClutter
{
    public static void Build(Pieces pieces, Layout region)
    {
        foreach (var place in region.Places)
        {
            var dice = new Random(place.Id.Length * 17 + place.Name[0]);
            var choice = Choice(place.Type);
            var middle = new Vector3((float)place.Yard.Average(p => p.X), (float)place.Y, (float)place.Yard.Average(p => p.Z));
            for (int i = 0; i < 4; i++)
            {
                Vector3 a = place.Yard[i].At with { Y = (float)place.Y }, b = place.Yard[(i + 1) % 4].At with { Y = (float)place.Y };
                if (region.Roads[place.Road].Nearest((a.X + b.X) / 2, (a.Z + b.Z) / 2).Distance < 17) continue;
                float length = Vector3.Distance(a, b);
                double heading = Math.Atan2(b.X - a.X, b.Z - a.Z) * 180 / Math.PI;
                var inwards = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X));
                if (Vector3.Dot(inwards, middle - a) < 0) inwards = -inwards;
                for (float s = 3; s < length - 3; s += place.Type == "" ? 9 : 4.6f)
                {
                    var p = Vector3.Lerp(a, b, s / length);
                    p += inwards * 2.4f; // clear of the wall or fence
                    int roll = dice.Next(12), turn = dice.Next(-4, 5);
                    if (place.Type != "" && roll > 6 && s > 6 && s < length - 8 && !IsTaken(region, place, p + Vector3.Normalize(b - a) * 3, 3) && !IsTaken(region, place, p - Vector3.Normalize(b - a) * 3, 3))
                    {
                        var large = Large(place.Type);
                        int levels = large == container ? 1 + dice.Next(2) : 1;
                        for (int k = 0; k < levels; k++) pieces.Put(large, p + Vector3.UnitY * (2.58f * k), heading + turn * .4, tint: large == container ? Hex(coats[dice.Next(coats.Length)]) * 1.2f : null);
                        pieces.Stand(p, new(2.5f, 3, 6.1f), heading);
                        s += 4.2f;
                        continue;
                    }
                    if (roll < 2 || IsTaken(region, place, p, 2.5)) continue;
                    var (thing, room) = (choice[dice.Next(choice.Length)], new Vector3(1.9f, 1.6f, 2.6f));
                    if (light.TryGetValue(thing, out float mass))
                    {
                        pieces.PutLoose(thing, p, heading + turn, mass: mass);
                        pieces.Darken(p, room, heading);
                        continue;
                    }
                    pieces.Put(thing, p, heading + turn);
                    pieces.Stand(p, room, heading);
                }
            }
            StaffCars(pieces, region, place, dice);
            if (place.Kind is "FuelStation" or "RestArea" or "TruckWash" or "ServiceGarage") Guests(pieces, region, place, middle, dice);
        }
    }

    /// Two or three cars beside the office, the shop or the hall.
    static void StaffCars(Pieces pieces, Layout region, Place place, Random dice)
    {
        string[] kinds = ["saloon", "estate", "pickup", "mini", "van"];
        var house = place.Buildings.FirstOrDefault(b => b.Id is "Office" or "Shop" or "Hall" or "Garage" or "Cafe" or "Booth");
        if (house == null) return;
        var yard = new Vector3((float)place.Yard.Average(p => p.X), (float)place.Y, (float)place.Yard.Average(p => p.Z));
        var mason = new Mason(new(), new(), house, yard);
        double heading = Math.Atan2(mason.Front.X, mason.Front.Z) * 180 / Math.PI;
        float before = house.Id == "Booth" ? .8f : 2.1f; // trucks roll onto the scales right beside it
        for (int i = 0; i < 2; i++) Folk.PutWorker(pieces, i + (int)place.X, Vector3.Transform(new(.8f + i * 1.3f, 0, mason.Deep / 2 + before + .4f * i), mason.Pose), heading + 70 + i * 200);
        var (spots, parked) = (new List<Pose>(), new List<Prop>());
        for (int i = 0; i < 4; i++)
        {
            float x = mason.Wide / 2 + 2.2f + i * 2.9f;
            if (i > 1) x = -mason.Wide / 2 - 2.2f - (i - 2) * 2.9f;
            var at = Vector3.Transform(new(x, 0, 0), mason.Pose);
            int kind = dice.Next(kinds.Length), coat = dice.Next(coats.Length), turn = dice.Next(2) * 180;
            if (!new Area(place.Yard).Contains(at.X, at.Z) || IsTaken(region, place, at, 2.2)) continue;
            spots.Add(new(at.X, at.Z, at.Y, heading + turn));
            parked.Add(Statues.Get(kinds[kind], coats[coat]));
            Bay(pieces, region, place, at, heading, 1.4f, 2.7f);
        }
        if (spots.Count > 0) pieces.Pitches.Add(new(PitchKind.Parked, [.. spots], new(1.8f, 1.5f, 4.4f), [.. parked]));
    }

    /// Others take a break too: along the far side of the yard. Who has been to a workshop waits beside the way out.
    static void Guests(Pieces pieces, Layout region, Place place, Vector3 middle, Random dice)
    {
        string[] kinds = ["rigid", "coach", "camper", "country bus", "van", "rigid"];
        var road = region.Roads[place.Road];
        var lane = region.Roads[region.LaneOf(place).Id];
        var wayOut = lane.At(lane.Length).Position;
        int edge = place.Kind == "ServiceGarage" ? Enumerable.Range(0, 4).MinBy(i => PlaneMaths.XZDistance(Middle(i), wayOut)) : Enumerable.Range(0, 4).MaxBy(i => road.Nearest(Middle(i).X, Middle(i).Z).Distance);
        Vector3 a = Corner(edge), b = Corner(edge + 1);
        if (place.Kind == "ServiceGarage" && PlaneMaths.XZDistance(b, wayOut) < PlaneMaths.XZDistance(a, wayOut)) (a, b) = (b, a);
        var along = Vector3.Normalize(b - a);
        var inwards = Vector3.Normalize(new Vector3(-along.Z, 0, along.X));
        if (Vector3.Dot(inwards, middle - a) < 0) inwards = -inwards;
        double heading = Math.Atan2(along.X, along.Z) * 180 / Math.PI;
        var (spots, parked) = (new List<Pose>(), new List<Prop>());
        for (float s = 12; s < Vector3.Distance(a, b) - 12 && spots.Count < 3; s += 5)
        {
            var at = a + along * s + inwards * 6.4f;
            if (dice.Next(3) == 0 || IsTaken(region, place, at - along * 5, 2.5) || IsTaken(region, place, at, 2.5) || IsTaken(region, place, at + along * 5, 2.5)) continue;
            spots.Add(new(at.X, at.Z, at.Y, heading));
            Bay(pieces, region, place, at, heading, 1.9f, 7);
            parked.Add(Statues.Get(kinds[dice.Next(kinds.Length)], new uint[] { 0x3F7F7C, 0xC8503A, 0xE6E0D2, 0xD9A441 }[dice.Next(4)]));
            if (spots.Count == 1) Folk.Gather(pieces, at + along * 2 + inwards * 2.6f, heading);
            s += 14;
        }
        if (spots.Count > 0) pieces.Pitches.Add(new(PitchKind.Parked, [.. spots], new(2.5f, 3, 10), [.. parked]));

        Vector3 Corner(int i) => place.Yard[i % 4].At with { Y = (float)place.Y };
        Vector3 Middle(int i) => (Corner(i) + Corner(i + 1)) / 2;
    }

    /// Lines on both sides of who parks, where there is something to paint on.
    static void Bay(Pieces pieces, Layout region, Place place, Vector3 at, double heading, float half, float reach)
    {
        if (region.LaneOf(place).IsDirt) return;
        var marks = pieces.Mesh();
        marks.Pose = Matrix4x4.CreateRotationY((float)(heading * Math.PI / 180)) * Matrix4x4.CreateTranslation(at + Vector3.UnitY * .03f);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            marks.Face(Vector3.UnitY, Strokes.White, new(side * half - .06f, 0, -reach), new(side * half - .06f, 0, reach), new(side * half + .06f, 0, reach), new(side * half + .06f, 0, -reach));
        pieces.Add(Engine.Ground.Marks, marks, 200);
    }

    /// Lanes, trailers, services, walls and the truck that a job lends keep clear.
    static bool IsTaken(Layout region, Place place, Vector3 p, double margin)
    {
        bool Near(double x, double z, double reach) => (x - p.X) * (x - p.X) + (z - p.Z) * (z - p.Z) < reach * reach;
        return place.TruckSpot is { } truck && IsBeforeTruck(truck, p) || (place.Services ?? []).Any(q => q.Kind == "FuelSecondLane" && IsOnLane(q, p)) || (place.TrailerSpots ?? []).Any(q => Near(q.X, q.Z, 10) || (q.WayOut ?? []).Any(w => Near(w.X, w.Z, 8))) || (place.AlwaysParked ?? []).Any(q => Near(q.X, q.Z, 9))
            || (place.Slots ?? []).Any(q => Near(q.X, q.Z, 9)) || (place.Services ?? []).Any(q => Near(q.X, q.Z, Math.Max(q.Length, q.Width) / 2 + 2))
            || place.JobBoardAt is { } board && Near(board.X, board.Z, 6)
            || place.Buildings.Any(q => new Area(q.Area).Within(p.X, p.Z, margin)) || region.IsOnYardLane(place, p, 6.5);
    }

    /// Rigs come straight to the second pumps from the gate, and leave as straight.
    static bool IsOnLane(Pose pump, Vector3 p) => Math.Abs(Vector3.Transform(p - pump.At, Turns.Of(0, -(float)pump.Heading)).X) < 10;

    /// Around the truck, and where it drives off.
    static bool IsBeforeTruck(Pose truck, Vector3 p)
    {
        const float aside = 6, behind = 12, ahead = 36;
        var from = Vector3.Transform(p - truck.At, Turns.Of(0, -(float)truck.Heading));
        return Math.Abs(from.X) < aside && from.Z is > -behind and < ahead;
    }
}
