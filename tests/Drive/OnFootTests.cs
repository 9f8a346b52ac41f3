/*
 * Checks what the player meets on his feet: walls, pedestrians, things to touch, and the ways out
 * of his truck and back in. A typical test calls Drive, leaves the cab with Enter, lets the game
 * run a moment so that the Walker is there, and then uses keys or the pointer. Before puts a bell
 * in front of his eyes and counts its answers in touched, while Pavement sets up a line of
 * pedestrians beside him. Distances are taken from where he stands after getting out, so the scene
 * has to be built after that.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Tests;

/// What a driver on his feet can touch.
public sealed class OnFootTests : DriveTest
{
    Walker Walker => Game.Find<Walker>()!;
    DriverScreen Screen => GameUiManager.Instance!.DriverScreen;

    /// Somebody stands beside his truck, with a thing so many metres before his eyes.
    int touched;
    Thing Before(float metres, float aside = 0)
    {
        Drive();
        Press(Scan.Enter);
        Game.Run(.2);
        var bell = new ObjectInteractor { Name = Words.Of("touch.bell"), Does = Words.Of("touch.bell.does") };
        bell.onInteract.Listen(Game.Find<GameUiManager>()!, () => touched++);
        var eyes = Walker.Eyes.Thing;
        var thing = Game.Add(ObjectInteractor.Around(bell, new(.4f)));
        // The extra .2 is half of the .4 given to Around, so metres counts to the near side of the
        // thing and not to its middle.
        thing.WorldPosition = eyes.WorldPosition + eyes.Forward * (metres + .2f) + eyes.Right * aside;
        Game.Run(.2);
        return thing;
    }

    [Fact]
    public void Whoever_meets_a_wall_at_an_angle_goes_on_along_it()
    {
        Drive();
        Press(Scan.Enter);
        Game.Run(.2);
        var walker = Walker.Thing;
        // The wall's middle is 2 m ahead and the wall is turned by 40 degrees, so he meets it at a
        // slant and has a way to slide.
        var wall = Game.Add(new Thing("Wall", new Box(30, 4, .4f)) { WorldPosition = walker.WorldPosition + walker.Forward * 2, WorldRotation = walker.WorldRotation * Turns.Of(0, 40) });
        var start = walker.WorldPosition;
        Press(Scan.W, 4);
        // Both are measured in the wall's own directions. He starts about 1.5 m on its negative
        // side (2 m times the cosine of 40 degrees), so a value above -.3 would mean that he has
        // come into the wall, which is .2 thick to each side, or through it. Which way he slides
        // doesn't matter, hence Abs.
        float along = Math.Abs(Vector3.Dot(walker.WorldPosition - start, wall.Right)), through = Vector3.Dot(walker.WorldPosition - wall.WorldPosition, wall.Forward);
        Assert.True(along > 4 && through < -.3f, $"{along:0.0} m along, {through:0.0} m beyond");
    }

    [Fact]
    public void Some_wave_at_a_truck_that_comes_and_others_go_on_with_what_they_do()
    {
        Drive();
        var truck = VehicleManager.Instance!.ActiveVehicle!.vehicle!;
        var street = Game.Add(new Thing("Street") { WorldPosition = truck.WorldPosition + truck.Forward * 6.5f });
        float[] hands = [.. new[] { 0f, 1 }.Select(z => // who he is follows from where he stands
        {
            var person = street.Add(RegionPeople.NewPerson(null, new(new(0, 0, z), 180, new("slim", 1, "Resting"))));
            var body = person.Get<BodyView>()!;
            // Two seconds, so that a raised arm has time to get up.
            for (int i = 0; i < 120; i++)
            {
                body.Shown = 0;
                Game.Frame(1 / 60d);
            }
            // Posed corners and rest vertices are matched by their index, so both have to belong
            // to the same level. Choosing by the rest pose finds the same vertices however high
            // the arm has gone since, and Max takes the highest of them.
            var rest = body.Levels[0].Mesh.Load().Vertices;
            return CreatureTests.Corners(body).Where((_, i) => rest[i].Position is { X: < -.15f, Y: < .8f }).Max(static hand => hand.Y);
        })];
        Assert.True(hands[0] > hands[1] + .3f, $"{hands[0]:0.00} and {hands[1]:0.00} m");
    }

    /// People walk a line beside him, which he looks along.
    (PedestrianManager, PedestrianRoute) Pavement(int street, float aside, params Vector3[] line)
    {
        var start = Walker.Thing;
        var pool = new PedestrianPool
        {
            pedestrianTemplates = [static () =>
            {
                var (body, animator) = Figures.Alive("slim");
                return new("Walker", body, animator, new PedestrianController());
            }],
        };
        var (manager, route) = (new PedestrianManager { pool = pool }, new PedestrianRoute { waypoints = line, routeType = RouteType.PingPong, street = -street, idleChance = 0 });
        // A positive aside lies to his left, and a negative street swaps the side: with .9 and -1
        // the line runs .9 m to his right. Street 0 counts as left.
        Game.Add(new Thing("Town", pool, manager, route) { WorldPosition = start.WorldPosition - start.Right * (aside * (street < 0 ? -1 : 1)), WorldRotation = start.WorldRotation });
        return (manager, route);
    }

    /// Some come, some go his way, and all want to pass.
    [Theory, InlineData(1), InlineData(-1)]
    public void Among_many_on_a_pavement_nobody_walks_into_anybody(int street)
    {
        const float arm = .7f, closest = .38f;
        Drive();
        Press(Scan.Enter);
        Game.Run(.2);
        // Fourteen points, 3 m apart, from 5 m to 44 m ahead of him.
        var (manager, route) = Pavement(street, .9f, [.. Enumerable.Range(0, 14).Select(static i => new Vector3(0, 0, 5 + i * 3))]);
        manager.SpawnMore(route, 14);
        var all = manager.Thing.All<PedestrianController>();
        Game.Input.Press(Scan.W);
        // Distances are checked in each of the 900 frames, since a brush that lasts a moment would
        // not show at the end.
        for (int i = 0; i < 60 * 15; i++)
        {
            Game.Frame(1 / 60d);
            foreach (var one in all)
            {
                Assert.True(Away(one.Thing, Walker.Thing) > arm, $"{i / 60f:0.0} s: {Away(one.Thing, Walker.Thing):0.00} m from him");
                foreach (var other in all) Assert.True(one == other || Away(one.Thing, other.Thing) > closest, $"{i / 60f:0.0} s: {Away(one.Thing, other.Thing):0.00} m from each other");
            }
        }
        Game.Input.Release(Scan.W);

        // Height is dropped, so that a step in the ground can't pass for distance.
        static float Away(Thing one, Thing other) => ((one.WorldPosition - other.WorldPosition) with { Y = 0 }).Length();
    }

    /// Wherever he goes on a pavement, whoever comes has seen him and makes room.
    [Theory]
    [InlineData(1, 0), InlineData(1, .9f), InlineData(1, .45f), InlineData(-1, 0), InlineData(-1, .9f), InlineData(-1, .45f), InlineData(0, 0), InlineData(0, .4f)]
    public void Nobody_who_comes_brushes_against_him(int street, float aside)
    {
        const float arm = .95f;
        Drive();
        Press(Scan.Enter);
        Game.Run(.2);
        var start = Walker.Thing;
        // The line runs from 18 m before him to 18 m behind him, so whoever walks it has to get
        // past.
        var (manager, route) = Pavement(street, aside, new(0, 0, 18), new(0, 0, -18));
        while (manager.Walking == 0) manager.SpawnMore(route, 1);
        // The loop above asks until somebody walks, as one request need not place anybody. Only
        // then is there a first one to take.
        var other = manager.Thing.All<PedestrianController>()[0];
        float closest = float.MaxValue;
        Game.Input.Press(Scan.W);
        for (int i = 0; i < 60 * 7; i++)
        {
            Game.Frame(1 / 60d);
            closest = Math.Min(closest, Vector3.Distance(other.Thing.WorldPosition with { Y = 0 }, start.WorldPosition with { Y = 0 }));
        }
        Game.Input.Release(Scan.W);
        // The upper bound matters too: somebody who never came near would satisfy the lower one
        // without having made room.
        Assert.InRange(closest, arm, 2);
    }

    /// <summary>
    /// Reach ends somewhere between 3.9 m and 5 m.
    /// </summary>
    [Theory]
    [InlineData(3.9f, 1)]
    [InlineData(5, 0)]
    public void The_key_and_a_click_touch_what_is_in_reach(float metres, int answers)
    {
        Before(metres);
        Press(Scan.F);
        Assert.Equal(answers, touched);
        Click(drag: 0);
        // touched is never set back within a test, so key and click together make 2 within reach,
        // and 0 beyond it.
        Assert.Equal(2 * answers, touched);
        Click(drag: 40); // turns his head instead
        Assert.Equal(2 * answers, touched);
    }

    /// <summary>
    /// The thing's middle is 2.7 m ahead. At .9 m aside that is about 18 degrees off his view,
    /// which still counts; at 2.5 m it is about 43 degrees, which doesn't.
    /// </summary>
    [Theory, InlineData(.9f, 1), InlineData(2.5f, 0)]
    public void The_key_touches_what_he_stands_before_though_he_looks_past_it(float aside, int answers)
    {
        Before(2.5f, aside);
        Press(Scan.F);
        Assert.Equal(answers, touched);
    }

    /// <summary>
    /// Time passes after each step, so that press, move and release reach the game one after
    /// another and not within one frame. Without a drag it is a click, with 40 it is a look around.
    /// </summary>
    void Click(float drag)
    {
        var middle = new Vector2(Game.Stage.Window.Width, Game.Stage.Window.Height) / 2;
        Game.Input.PointerDown(middle);
        Game.Run(.1);
        Game.Input.PointerMoved(middle + new Vector2(drag, 0));
        Game.Run(.1);
        Game.Input.PointerUp(middle + new Vector2(drag, 0));
        Game.Run(.1);
    }

    [Fact]
    public void The_hint_goes_with_what_it_speaks_of()
    {
        var thing = Before(2);
        Assert.NotNull(Screen.Here.Top);
        thing.Destroy();
        Game.Run(.2);
        Assert.Null(Screen.Here.Top);
    }

    /// Beside a parked bus, or between two: he never stands inside one.
    [Theory, InlineData(1), InlineData(2)]
    public void Who_gets_out_has_room(int buses)
    {
        Drive();
        // One bus gives only side -1, the left; two give -1 and 1. Each is 2.5 m wide with its
        // middle at 3.1 m, so its near wall is 1.85 m from the truck's middle.
        for (int side = -1; side < 2 * buses - 2; side += 2)
            Game.Add(new Thing("Bus", new Box(2.5f, 3, 14)) { WorldPosition = Truck.Thing.ToWorld(new(side * 3.1f, 1.6f, 0)), WorldRotation = Truck.Thing.WorldRotation });
        Press(Scan.Enter);
        Game.Run(.2);
        var at = Walker.Thing.WorldPosition;
        var found = new List<Hit>();
        // A ball of .3 m radius, one metre above his feet, must touch nothing that is seen. The
        // Npc layer is left out.
        Game.Physics.Overlaps(at + Vector3.UnitY, .3f, found, World.Layers.Seen & ~World.Layers.Npc.Mask);
        Assert.Empty(found);
        // He is out of the truck's middle but still beside it, not moved far off to find room.
        Assert.InRange(Vector3.Distance(at, Truck.Thing.WorldPosition), 1, 8);
    }

    /// A bus stands before his own door, or a pet waits on the other side.
    [Theory, InlineData(true), InlineData(false)]
    public void He_gets_out_on_the_right_if_that_is_better(bool isBlocked)
    {
        Drive();
        // The bus covers 1.5 m to 4.5 m on the left, where he would otherwise step out.
        if (isBlocked) Game.Add(new Thing("Bus", new Box(3, 3, 14)) { WorldPosition = Truck.Thing.ToWorld(new(-3, 1.6f, 0)), WorldRotation = Truck.Thing.WorldRotation });
        else
        {
            CompanionWorldSpawner.AddTestSpot(Truck.Thing.ToWorld(new(14, 0, 6)), 0);
            RunUntil(() => !WorldPet.Active.IsEmpty);
        }
        Press(Scan.Enter);
        Game.Run(.2);
        // In the truck's own space positive X is right, so a way out on the left fails, however
        // near it is.
        Assert.InRange(Truck.Thing.ToLocal(Walker.Thing.WorldPosition).X, 1.5f, 4);
    }

    [Fact]
    public void A_pet_shows_its_face_to_who_comes_to_it()
    {
        Drive();
        CompanionWorldSpawner.AddTestSpot(Truck.Thing.ToWorld(new(-5, 0, 2)), 0);
        RunUntil(() => !WorldPet.Active.IsEmpty);
        var pet = WorldPet.Active.First().Thing;
        pet.WorldRotation = Truck.Thing.WorldRotation * Turns.Of(0, -90); // away from the door
        Press(Scan.Enter);
        Game.Run(2);
        // A dot of .8 allows about 37 degrees between the pet's nose and the way to him. Height is
        // dropped first, or his own would tilt the direction.
        Assert.InRange(Vector3.Dot(pet.Forward, Vector3.Normalize((Walker.Thing.WorldPosition - pet.WorldPosition) with { Y = 0 })), .8f, 1);
    }

    [Fact]
    public void The_truck_s_door_lets_him_in()
    {
        Drive();
        Press(Scan.Enter);
        Press(Scan.D3, .8); // his truck is on the right
        Game.Run(.2);
        Assert.NotNull(Screen.Here.Top);
        // A fresh log is put in before the key, so the line looked for below can only come from
        // this press.
        var lines = Game.Log.Lines = new();
        Press(Scan.F);
        Assert.Contains(Enumerable.Range(0, (int)lines.Next), i => lines[i].Text == "Entervc");
        Assert.False(Handle.IsOnFoot);
        Assert.Null(Screen.Here.Top);
        Assert.Equal(0, Truck.Speed, .05f);
    }

    [Theory]
    [InlineData(TrailerSize.Short, .8f)]
    [InlineData(TrailerSize.Long, 1.25f)]
    [InlineData((TrailerSize)9, 2)]
    public void A_parking_area_is_as_long_as_its_trailer(TrailerSize size, float length)
    {
        // The scale starts at 2 so that the last case shows something: a size that isn't known
        // leaves the length as it was.
        var zone = new Thing("Bay") { Scale = new(2) };
        new ParkingZoneResizer { parkingZone = zone }.SetZoneSize(size);
        Assert.Equal(length, zone.Scale.Z);
    }
}
