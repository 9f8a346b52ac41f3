namespace Roadmirth.World;

/// What piles up along the rim of a yard, out of every truck's way, and the cars of those who work there.
static class YardClutter
{
    static readonly Vector3 wood = Hex(0xD9BA84), dark = Hex(0x8C6242);
    static readonly uint[] coats = [0xC8503A, 0x4E7F8C, 0xE6E0D2, 0xD9A441, 0x6B8A5A, 0x4A4F5C];

    static readonly Prop
        planks = Make("planks", b =>
        {
            for (int level = 0; level < 3; level++)
            {
                b.Box(new(0, .14f + level * .82f, 0), new(1.9f, .10f, 3.6f), dark);
                b.Box(new(0, .54f + level * .82f, 0), new(1.9f, .66f, 4.0f), wood);
            }
        }),
        pallets = Heap("pallets", 5, (b, i) => b.Box(new(.04f * (i % 2), .08f + i * .17f, .05f * (i % 3)), new(1.2f, .12f, 1.0f), wood * (.85f + .05f * i)),
            static afar =>
            {
                afar.Box(new(.02f, .36f, .05f), new(1.22f, .68f, 1.08f), wood * .72f);
                afar.Box(new(0, .76f, .05f), new(1.2f, .12f, 1.0f), wood * 1.05f);
            }),
        barrels = Heap("barrels", 3, (b, i) =>
        {
            var (x, z, c) = ((ReadOnlySpan<(float, float, uint)>)[(0, 0, 0x3F7F7C), (.7f, .1f, 0xC9543A), (.35f, .62f, 0x4F6F86)])[i];
            b.Tube(new(x, 0, z), new(x, .9f, z), .3f, .3f, 9, Hex(c));
            b.Tube(new(x, .42f, z), new(x, .48f, z), .32f, .32f, 9, Hex(c) * .8f, false);
        }),
        bark = Make("bark", b => b.Blob(new(0, 0, 0), new(2.6f, 1.7f, 2.2f), Hex(0x9A7350), Hex(0x7A583F), .12f, 4, true)),
        crates = Heap("crates", 3, (b, i) =>
        {
            var (at, size, light) = ((ReadOnlySpan<(Vector3, Vector3, float)>)[(new(0, .55f, 0), new(1.1f), 1), (new(1.25f, .45f, .1f), new(.95f, .9f, .9f), .9f), (new(.3f, 1.45f, 0), new(.8f, .7f, .8f), .95f)])[i];
            b.Box(at, size, wood * light);
        }),
        skip = Make("skip", b =>
        {
            b.Face(new(0, 0, 1), Hex(0xD9902F), new(-1.7f, .1f, .9f), new(1.7f, .1f, .9f), new(2.2f, 1.4f, 1.0f), new(-2.2f, 1.4f, 1.0f));
            b.Face(new(0, 0, -1), Hex(0xD9902F), new(-1.7f, .1f, -.9f), new(1.7f, .1f, -.9f), new(2.2f, 1.4f, -1.0f), new(-2.2f, 1.4f, -1.0f));
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, 0, 0), Hex(0xC27F28), new(s * 1.7f, .1f, -.9f), new(s * 1.7f, .1f, .9f), new(s * 2.2f, 1.4f, 1.0f), new(s * 2.2f, 1.4f, -1.0f));
            b.Face(Vector3.UnitY, Hex(0x6A5A4A), new(-2.0f, 1.15f, -.95f), new(2.0f, 1.15f, -.95f), new(2.0f, 1.15f, .95f), new(-2.0f, 1.15f, .95f));
        }),
        tyres = Heap("tyres", 3, (b, pile) => { for (int i = pile; i < 9; i += 3) b.Tube(new(i % 3 * 1.02f, i / 3 * .3f, i % 2 * .12f), new(i % 3 * 1.02f, i / 3 * .3f + .28f, i % 2 * .12f), .5f, .5f, 10, Hex(0x34353A), true, 0, Hex(0x4A4B50)); }),
        bins = Heap("bins", 3, (b, i) =>
        {
            b.Box(new(i * .8f, .55f, 0), new(.62f, .95f, .7f), Hex(i == 1 ? 0x4F7A4Au : 0x4A5560u));
            b.Box(new(i * .8f, 1.06f, .02f), new(.68f, .08f, .78f), Hex(0x2F353A));
        }),
        pipes = Make("pipes", b => { for (int i = 0; i < 7; i++) b.Tube(new((i < 4 ? i - 1.5f : i - 5) * .62f, i < 4 ? .3f : .82f, -2.4f), new((i < 4 ? i - 1.5f : i - 5) * .62f, i < 4 ? .3f : .82f, 2.4f), .3f, .3f, 9, Hex(0xA5ABA8), true, 0, Hex(0x55585A)); }),
        nets = Make("nets", b =>
        {
            b.Blob(new(0, .1f, 0), new(1.5f, .6f, 1.2f), Hex(0x5F8A7A), Hex(0x3F5F58), .2f, 5, true);
            for (int i = 0; i < 6; i++) b.Blob(new(MathF.Cos(i) * 1.2f, .5f, MathF.Sin(i) * 1.0f), new(.16f), Hex(0xE58B35), Hex(0xC9702A), 0, i);
        });

    /// Larger stacks, as long as a container. Some are painted when they are put down.
    static readonly Prop
        lumber = Make("lumber", b =>
        {
            for (int level = 0; level < 4; level++)
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    b.Box(new(s * .62f, .5f + level * .86f, 0), new(1.16f, .74f, 5.8f), wood * (.92f + .05f * level));
                    foreach (float z in (ReadOnlySpan<float>)[-2, 0, 2]) b.Box(new(s * .62f, .08f + level * .86f, z), new(1.2f, .1f, .14f), dark);
                }
        }, 420),
        container = Make("container", b =>
        {
            b.Box(new(0, 1.34f, 0), new(2.44f, 2.56f, 6.06f), Vector3.One * .82f);
            for (float z = -2.7f; z < 2.8f; z += .6f) foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * 1.23f, 1.34f, z), new(.06f, 2.3f, .2f), Vector3.One * .7f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * .6f, 1.34f, 3.05f), new(1.1f, 2.3f, .06f), Vector3.One * .74f);
        }, 420, isPainted: true),
        straw = Make("straw", b =>
        {
            for (int level = 0; level < 4; level++) for (int i = 0; i < 4; i++) b.Box(new(.06f * (level % 2), .5f + level * .98f, -2.25f + i * 1.5f + .04f * level), new(2.2f, .94f, 1.44f), Hex(0xD9BC6C) * (.9f + .05f * ((i + level) % 4)));
        }, 420),
        scrap = Make("scrap", b =>
        {
            uint[] coats = [0x9A4A3A, 0x4F6F86, 0xB58A3A, 0x5F7A5A, 0x8A8E90];
            for (int level = 0; level < 3; level++) for (int i = 0; i < 3; i++) b.Box(new(.12f * (i % 2), .45f + level * .86f, -2 + i * 2), new(1.9f - .1f * level, .8f, 1.86f), Hex(coats[(i + level * 2) % 5]) * .9f);
        }, 420),
        beams = Make("beams", b =>
        {
            for (int level = 0; level < 3; level++) for (int i = 0; i < 3 - level; i++) b.Box(new((i - (2 - level) / 2f) * .8f, .35f + level * .66f, 0), new(.62f, .6f, 6.0f), Hex(0xB3AA9C) * (.95f + .05f * i));
        }, 420);

    /// What a truck pushes over, and how heavy it is.
    static readonly Dictionary<Prop, float> light = new() { [pallets] = 120, [barrels] = 90, [crates] = 250, [tyres] = 200, [bins] = 90, [nets] = 120, [Plants.Bale] = 300 };

    static Prop Large(string type) => type switch
    {
        "Sawmill" or "Forest" => lumber, "Farm" => straw, "JunkYard" => scrap, "ConstructionSite" => beams, _ => container,
    };

    static Prop[] Choice(string type) => type switch
    {
        "Supermarket" or "Warehouse" => [pallets, crates, pallets, bins, crates], "Forest" => [bark, planks, barrels, tyres], "Sawmill" => [planks, planks, pallets, bark, planks],
        "Port" => [nets, crates, pallets, barrels, tyres], "Farm" => [Plants.Bale, Plants.Bale, pallets, tyres, barrels], "FuelDepot" or "Refinery" => [barrels, pipes, barrels, skip],
        "Factory" => [pallets, barrels, skip, pallets], "ConstructionSite" => [pipes, skip, pallets, Statues.Get("gravel heap")], "JunkYard" => [tyres, skip, barrels, tyres],
        _ => [bins, tyres, pallets, barrels],
    };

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

    /// Of so many parts. Afar: as one sees it where each of them is thinner than a pixel.
    static Prop Heap(string name, int parts, Action<MeshBuilder, int> build, Action<MeshBuilder>? afar = null) =>
        Statues.Heap(Make(name, b => { for (int i = 0; i < parts; i++) build(b, i); }, afar: afar), Enumerable.Range(0, parts).Select(i => Make(name, b => build(b, i))));

    static Prop Make(string name, Action<MeshBuilder> build, float until = 150, bool isPainted = false, Action<MeshBuilder>? afar = null)
    {
        const float blurred = 50;
        return afar == null ? new(name, [Mesh(build)], [until], Shadow: true) : new(name, [Mesh(build), Mesh(afar)], [blurred, until], Shadow: true);

        Mesh Mesh(Action<MeshBuilder> build)
        {
            var mesh = new MeshBuilder { Unevenness = .05f, Share = isPainted ? 1 : 0 };
            build(mesh);
            return mesh.ToMesh();
        }
    }
}
