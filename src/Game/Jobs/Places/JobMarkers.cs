using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// The marks of a job on the ground: where to couple, where to back in. Origins are those of the spots; nothing of it is solid.
static class JobMarkers
{
    const float line = .4f, thick = .03f, above = .045f, half = 1.95f, rear = -6.8f, front = 6.8f, noseOut = 5.5f;
    /// The yard's lane lies on its ground like a carpet.
    const float overLane = .08f;
    /// One of so many points of the way in gets a mark.
    const int dashes = 5;
    static readonly Color waiting = new(0xFFBE2E);

    /// A bay with its sign and the way in. It judges the trailer by itself.
    public static Thing Delivery(IReadOnlyList<Vector3>? wayIn = null)
    {
        var marks = new ModelView(Casting.Once("parking bay", Bay)) { CastsShadow = false };
        var sign = new Thing("Sign", Glowing("parking sign", ParkingSign), new SlowTurn());
        var way = new Thing("Way");
        for (int i = 0; i + dashes < (wayIn?.Count ?? 0); i += dashes)
            if (wayIn![i].Z > front + noseOut || Math.Abs(wayIn[i].X) > half) way.Add(Along(wayIn[i], wayIn[i + 1] - wayIn[i]));
        var zone = new TrailerParkingZone { markerRenderers = { marks }, angleTolerance = 12 };
        var bay = new Thing("Bay", marks, zone, new Box(3.4f, 3, 13) { Centre = new(0, 1.6f, 0), IsTrigger = true });
        return new("Delivery", new MapMarker { Icon = "parking", Ink = Look.Road, Enabled = false }, new ParkingZoneResizer { parkingZone = bay }, way, bay,
            new Thing("Beacon", new DeliveryParkingBeaconFade { Bay = zone, Sign = sign }, sign) { Position = new(0, 5.6f, -3) });
    }

    /// One mark of a way, on the ground.
    public static Thing Along(Vector3 at, Vector3 ahead) => new("Dash", Glowing("way in", Dash)) { Position = at + Vector3.UnitY * overLane, Rotation = Turns.Looking(ahead) };

    /// Up to where he drives past his bay. The arrow shows it to who comes from afar, the posts to who sits in the cab.
    public static Thing Halt() =>
        new("Halt", Glowing("halt line", HaltLine), new Thing("Sign", Glowing("pickup arrow", Arrow), new SlowTurn(), new Vehicle.StepsAside()) { Position = new(0, 5.4f, 0) });

    /// A piece of the line along which a tail's corner will go.
    public static Thing Tail()
    {
        var view = Glowing("tail", Piece);
        view[Slot.Paint] = new(Look.Good.AsVector(), .1f, Glow: .5f);
        return new("Piece", view);
    }

    /// Over a junction where somebody turns off, it points to his side.
    public static Thing TurnOff(Vector3 at, bool isRight)
    {
        const float high = 8; // metres: over the cab for who sees his truck from behind
        return new("Turn off", isRight ? Glowing("turn right", static f => Arrows(f, 1), isSign: true) : Glowing("turn left", static f => Arrows(f, -1), isSign: true), new FacesEye(at, high)) { Position = at + Vector3.UnitY * high };
    }

    /// In front of a waiting trailer's kingpin, and an arrow above it that is seen from far.
    public static Thing Pickup()
    {
        var arrow = new Thing("Sign", Glowing("pickup arrow", Arrow), new SlowTurn(), new Vehicle.StepsAside()) { Position = new(0, 5.4f, -4) };
        return new("Pickup", new Thing("Lane", Glowing("coupling lane", Lane)), arrow);
    }

    static ModelView Glowing(string name, Action<Forge> recipe, bool isSign = false)
    {
        var view = new ModelView(Casting.Once(name, recipe)) { CastsShadow = false, IsSign = isSign };
        view[Slot.Paint] = new(waiting.AsVector(), .1f, Glow: .3f);
        return view;
    }

    // ---- Shapes ----

    /// Where the trailer's wheels go.
    static void Dash(Forge f)
    {
        Begin(f);
        Chevron(f, 0, 1, 1.4f);
    }

    static void Piece(Forge f)
    {
        Begin(f);
        f.Box(Vector3.Zero, new(.22f, thick, 1.2f));
    }

    /// His nose belongs between its ends. It lies on the yard's lane.
    static void HaltLine(Forge f)
    {
        const float half = 2.1f, end = 1.3f, high = 1.1f;
        Begin(f);
        f.Box(new(0, above, line), new(2 * half + line, thick, 2 * line));
        f.Pair(() =>
        {
            f.Box(new(half, above, -end / 2), new(line, thick, end));
            f.Rod(new(half + line, 0, line), new(half + line, high, line), .1f, 10);
        });
    }

    /// Open towards the truck, with posts that mirrors show. Where the cab will stand its picture says which way round.
    static void Bay(Forge f)
    {
        Begin(f);
        f.Pair(() =>
        {
            f.Box(new(half, above, (rear + front) / 2), new(line, thick, front - rear));
            foreach (float z in (ReadOnlySpan<float>)[rear, front]) f.Rod(new(half + .25f, 0, z), new(half + .25f, z < 0 ? 2 : 1.3f, z), .08f, 10);
        });
        f.Box(new(0, above, rear), new(2 * half + line, thick, line * 2));
        Cab(f);
    }

    /// From above, its nose away from the bay. It may reach over the yard's lane.
    static void Cab(Forge f)
    {
        const float y = above + overLane, width = 2.5f, back = front + 1.2f, wall = 1.3f, glass = .7f, hood = 1.5f, middle = back + wall + glass / 2;
        f.Box(new(0, y, back + wall / 2), new(width, thick, wall));
        f.Box(new(0, y, back + wall + glass + hood / 2), new(width, thick, hood));
        f.Pair(() =>
        {
            f.Box(new(width / 2 - .1f, y, middle), new(.2f, thick, glass));
            f.Box(new(width / 2 + .3f, y, middle), new(.35f, thick, .25f)); // a mirror
        });
    }

    /// The way under the trailer's nose, backwards. It may reach over the yard's lane.
    static void Lane(Forge f)
    {
        Begin(f);
        f.Pair(() => f.Box(new(1.55f, above + overLane, 7.2f), new(line * .8f, thick, 7)));
        for (int i = 0; i < 3; i++) Chevron(f, 5.2f + i * 2, -1, raised: overLane);
    }

    static void Chevron(Forge f, float z, int way, float large = 1, float raised = 0)
    {
        f.Pair(() => f.At(Matrix4x4.CreateRotationY(way * -.9f) * Matrix4x4.CreateTranslation(.42f * large, above + raised, z), () => f.Box(Vector3.Zero, new(.2f * large * large, thick, 1.15f * large))));
    }

    static void ParkingSign(Forge f)
    {
        Begin(f);
        f.Box(Vector3.Zero, new(1.5f, 1.5f, .12f), .05f);
        f.With(Slot.Dark);
        f.Text("P", new(0, 0, .065f), -Vector3.UnitX, Vector3.UnitY, 1, .2f);
        f.Text("P", new(0, 0, -.065f), Vector3.UnitX, Vector3.UnitY, 1, .2f);
        f.With(Slot.Paint);
        f.Lathe(new(0, -1.75f, 0), Vector3.UnitY, 4, (0, 0), (.5f, .7f), (0, .72f));
    }

    static void Arrow(Forge f)
    {
        Begin(f);
        f.Lathe(new(0, -1, 0), Vector3.UnitY, 4, (0, 0), (.85f, 1.1f), (.3f, 1.12f), (.3f, 1.9f), (0, 1.92f));
    }

    static void Arrows(Forge f, int side)
    {
        const float arm = 2.7f, broad = .75f, deep = .2f, apart = 2.1f;
        Begin(f);
        for (int i = -1; i <= 1; i++)
            foreach (int half in (ReadOnlySpan<int>)[-1, 1])
                f.At(Matrix4x4.CreateRotationZ(-side * half * MathF.PI / 4) * Matrix4x4.CreateTranslation(side * i * apart, half * (arm - broad) * .3536f, 0), () => f.Box(Vector3.Zero, new(arm, broad, deep)));
    }

    static void Begin(Forge f)
    {
        f.Keep = true;
        f.Smooth = 1;
        f.With(Slot.Paint);
    }

    [Showcase("parking-bay")]
    static void ShowBay(GameHost game) => Show(game, Delivery());
    [Showcase("pickup-marker")]
    static void ShowPickup(GameHost game) => Show(game, Pickup());
    [Showcase("halt-marker")]
    static void ShowHalt(GameHost game) => Show(game, Halt());
    [Showcase("turn-marker")]
    static void ShowTurn(GameHost game) => Show(game, new Thing("Turn", TurnOff(Vector3.Zero, isRight: true), Along(Vector3.UnitZ * 6, -Vector3.UnitZ)));

    static void Show(GameHost game, Thing marker)
    {
        game.Add(new Thing("Floor", Floor.Round(40)));
        foreach (var beacon in marker.All<DeliveryParkingBeaconFade>()) beacon.Enabled = false;
        game.Add(marker);
        game.Add(new Thing("Trailer", new ModelView(Fleet.Get("box"))) { Position = marker.Name == "Pickup" ? default : new(6, 0, 14) });
        game.Add(new Thing("Eye", new Camera { FieldOfView = 46 }) { Position = new(-9, 5, 19), Angles = new(12, 155, 0) });
    }
}
