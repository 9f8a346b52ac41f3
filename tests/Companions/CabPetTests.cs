using Roadmirth.Game.Companions;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Tests;

/// Pets on their places in a cab.
public sealed class CabPetTests : GameTest
{
    /// Its windscreen leans back the most.
    const string truck = "juniper";

    [Fact]
    public void A_cat_walks_to_her_place_in_the_sun_and_back_without_reaching_through_the_glass()
    {
        FoundationObjects.AddTo(Game);
        Game.Frame(.01);
        CompanionManager.UnlockAll(BondSource.Debug);
        CompanionManager.Equip("cat_tuxedo");
        Figures.Prepare(["tuxedo cat"]);
        var thing = new Thing(truck);
        var seat = CompanionSeat.AddTo(thing, truck);
        Game.Add(thing);
        Game.Run(.5);
        var (cat, front) = (seat.Cat!, Cabins.FrontOf(truck));
        var (home, body) = (cat.Thing.Parent!.Get<CompanionCatSpot>()!, cat.Thing.Get<BodyView>()!);
        foreach (var spot in home.trips) if (spot.Thing.Name != "cat sun") home.trips.Remove(spot);
        for (int i = 0; i < 100 && !cat.GoOnTrip(); i++) Game.Run(.5);

        bool wasThere = false;
        for (int i = 0; i < 9000 && cat.TripLeg != CompanionDog.Leg.Home; i++)
        {
            body.Shown = 0; // somebody looks
            Game.Run(.1);
            if (cat.TripLeg == CompanionDog.Leg.There)
            {
                wasThere = true;
                cat.Bark(); // who is disturbed too often goes home
            }
            foreach (var corner in CreatureTests.Corners(body))
            {
                var at = Vector3.Transform(corner, cat.Thing.World);
                Assert.True(at.Z < front(at.X, at.Y) + .012f, $"{cat.TripLeg} {cat.Current}: {at}");
            }
        }
        Assert.True(wasThere && cat.TripLeg == CompanionDog.Leg.Home);
    }
}
