/*
 * Steps a simulated game forward and checks what pets do in a cab and beside a road. The
 * constructor brings up the game's foundation objects and unlocks the pets, so that a test can
 * equip one straight away. Most cab tests then call Drive, which builds a truck with a seat and
 * hands back both; the seat gives access to the dog or cat that rides. CompanionManager and
 * SaveSystem are reached statically, so what is equipped there shows up in seats that already
 * exist. Time passes only when a test calls Game.Run or Game.Frame.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Environment;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Pets in the cab, and what trucks, journeys and saves do to them.
public sealed class CabPetTests : GameTest
{
    /// Its windscreen leans back the most.
    const string juniper = "juniper", dog = "dog_shepherd", husky = "dog_husky", cat = "cat_tuxedo";

    public CabPetTests()
    {
        FoundationObjects.AddTo(Game);
        Game.Frame(.01);
        CompanionManager.FollowSaves(Game);
        CompanionManager.UnlockAll(BondSource.Debug);
        Figures.Prepare(["tuxedo cat", "shepherd", "husky"]);
    }

    (Thing Truck, CompanionSeat Seat) Drive(string vehicle)
    {
        // The half second lets the seat take in what is equipped, since callers read seat.Cat or
        // seat.Dog right after this. Equip first, then call Drive.
        var truck = new Thing(vehicle);
        var seat = CompanionSeat.AddTo(truck, vehicle);
        Game.Add(truck);
        Game.Run(.5);
        return (truck, seat);
    }

    [Fact]
    public void A_cat_keeps_within_the_glass_on_her_way_whatever_happens_to_the_truck()
    {
        CompanionManager.Equip(cat);
        var (truck, seat) = Drive(juniper);
        var (walker, front) = (seat.Cat!, Cabins.FrontOf(juniper));
        var (home, body) = (walker.Thing.Parent!.Get<CompanionCatSpot>()!, walker.Thing.Get<BodyView>()!);
        foreach (var spot in home.trips) if (spot.Thing.Name != "cat sun") home.trips.Remove(spot);
        // A trip may be refused, so it is asked for up to 100 times, half a second apart.
        for (int i = 0; i < 100 && !walker.GoOnTrip(); i++) Game.Run(.5);

        var seen = new HashSet<CompanionDog.Leg>();
        // Ends when she is home, or after 9000 steps of a tenth of a second, which is 15 minutes
        // of game time. Add is true once per leg, so the truck is thrown about once per leg, with
        // a last angle of 90, 180 and then 270 degrees.
        for (int i = 0; i < 9000 && walker.TripLeg != CompanionDog.Leg.Home; i++)
        {
            // towed across a border, and tipped over
            if (seen.Add(walker.TripLeg)) (truck.Position, truck.Rotation) = (truck.Position + new Vector3(0, 3, 2400), Turns.Of(0, 50, 90 * seen.Count));
            body.Shown = 0; // somebody looks
            Game.Run(.1);
            if (walker.TripLeg == CompanionDog.Leg.There) walker.Bark(); // who is disturbed too often goes home
            foreach (var corner in CreatureTests.Corners(body))
            {
                // From her own space to the world and from there into the truck's, so that neither
                // the jump nor the tilt of the truck counts.
                var at = truck.ToLocal(Vector3.Transform(corner, walker.Thing.World));
                Assert.True(at.Z < front(at.X, at.Y) + .015f, $"{walker.TripLeg} {walker.Current}: {at}");
            }
        }
        // Three legs, because the loop stops before Home could be added. A position of zero means
        // that she sits exactly on her parent again.
        Assert.Equal((3, CompanionDog.Leg.Home, Vector3.Zero), (seen.Count, walker.TripLeg, walker.Thing.Position));
    }

    [Fact]
    public void A_cat_under_a_leaning_windscreen_sits_still()
    {
        CompanionManager.Equip(cat);
        var walker = Drive(juniper).Seat.Cat!;
        walker.Enabled = false; // nothing but sitting
        var (body, life) = (walker.Thing.Get<BodyView>()!, walker.Thing.Get<Life>()!);
        float most = 0;
        // Four seconds at 60 frames a second. The first 61 frames are not measured, so that she
        // can settle.
        for (int i = 0; i < 240; i++)
        {
            var before = life.Head;
            body.Shown = 0; // somebody looks
            Game.Frame(1 / 60d);
            if (i > 60) most = Math.Max(most, Vector3.Distance(life.Head, before));
        }
        Assert.True(most < .002f, $"her head jumps by {most * 1000:0} mm from picture to picture");
    }

    [Fact]
    public void Pets_change_trucks_with_their_driver_and_follow_a_restored_save_at_once()
    {
        CompanionManager.Equip(dog);
        CompanionManager.Equip(cat);
        SaveSystem.SaveToDisk();
        var copy = SaveSystem.ExportSaveFileBytes();
        Drive(juniper).Truck.Destroy();
        var seat = Drive("tern").Seat;
        Assert.Equal((dog, cat), (seat.DogId, seat.CatId));

        // There is one place for a dog, so the husky pushes the shepherd out. No frame runs
        // between these calls and the checks: the seat must follow at once.
        CompanionManager.Equip(husky);
        CompanionManager.Unequip(cat);
        Assert.Equal((husky, ""), (seat.DogId, seat.CatId));
        Assert.True(SaveSystem.ImportSaveFileBytes(copy, backupExisting: false));
        Assert.Equal((dog, cat), (seat.DogId, seat.CatId));
    }

    [Theory, InlineData(0, false), InlineData(1, true)]
    public void A_pet_barks_as_loudly_as_the_player_wants_effects_to_be(float volume, bool isHeard)
    {
        Game.Add(new Thing("Effects", new SoundSource(), new GameSfxManager()));
        Game.Add(new Thing("Eye", new Camera()));
        GameSfxManager.Instance!.SetSfxVolume(volume);
        // The function passed in runs the read on the spot, so the clips are ready before the
        // bark.
        foreach (var bark in CompanionManager.Get(dog)!.barks) SoundClip.Get("sounds/" + bark).Prepare(static read => read());
        CompanionManager.Equip(dog);
        var (ear, pet) = (new Recording(Game), Drive(juniper).Seat.Dog!);
        pet.Bark();
        Game.Run(1);
        Assert.Equal(isHeard, ear.Loudness(1).Left > .001f);
    }

    [Fact]
    public void A_pet_leaps_out_of_a_trucks_way_and_comes_back()
    {
        var model = CompanionModel.New("Max", CompanionManager.Get(dog)!, isSeat: false);
        Game.Add(new Thing("Region")).Add(model);
        model.Add(new WorldPet());
        var body = new Body { Mass = 15_000, HasGravity = false, Velocity = new(0, 0, 12) };
        // The truck starts 30 m away at 12 m/s and is level with the pet after 2.5 of the 10
        // seconds. Its feared box reaches 1.25 m to either side.
        Game.Add(new Thing("Truck", body, new Feared(body, new(-1.25f, 0, -4), new(1.25f, 3, 4))) { Position = new(.3f, 0, -30) });
        float aside = 0, nearest = float.MaxValue;
        for (int i = 0; i < 300; i++)
        {
            Game.Run(1 / 30d);
            var from = model.WorldPosition - body.Position;
            // Sideways distance counts only while the pet is beside the truck's length, 4 m either
            // way from its middle.
            if (Math.Abs(from.Z) < 4) nearest = Math.Min(nearest, Math.Abs(from.X));
            aside = Math.Max(aside, Math.Abs(model.WorldPosition.X));
        }
        Assert.True(nearest > 1.25f && aside > 1, $"{nearest:0.00} m from the truck's middle, {aside:0.00} m aside");
        Assert.True(model.WorldPosition.Length() < .01f, $"still at {model.WorldPosition}");
    }

    [Fact]
    public void The_content_check_names_what_a_pet_lacks()
    {
        var good = CompanionManager.Get(dog)!;
        Assert.Empty(CompanionManager.Database.Faults());
        // Each copy of a sound pet has one thing spoiled, and some fault must contain the text
        // beside it. The last pet is whole, but a database without the husky lacks one that is
        // asked for elsewhere.
        foreach (var (told, pet) in new[]
        {
            ("no body 'dragon'", good with { seatPrefab = "dragon" }), ("knows no", good with { seatPrefab = "cow" }), ("has no voice", good with { barks = [] }),
            ("no sound 'roar'", good with { barks = ["roar"] }), ("no picture 'nobody'", good with { portrait = "nobody" }), ("no words for 'dragon'", good with { breed = "dragon" }),
            ("no pet 'dog_husky'", good), // somewhere beside a road
        }) Assert.Contains(new CompanionDatabase([pet]).Faults(), fault => fault.Contains(told, StringComparison.Ordinal));
    }
}
