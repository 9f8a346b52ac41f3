using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// How the cars around him are painted.
public sealed class PaintTests : GameTest
{
    [Fact]
    public void Every_kind_and_its_trailer_has_paints_of_its_own()
    {
        foreach (var (name, kind) in VehicleKind.All)
            foreach (var model in (string[])[kind.Model ?? name, .. kind.Towed is { } towed ? [towed.Model] : Array.Empty<string>()])
                Assert.True(ModelPaints.Of(model).Length > 0, model);
        Assert.All(Content.All<ModelPaints>().Keys, model => Assert.True(Fleet.Knows(model), model));
    }

    [Fact]
    public void In_a_jam_hardly_ever_three_look_alike()
    {
        int dull = 0;
        for (ulong jam = 0; jam < 100; jam++)
        {
            var chance = new Chance(jam);
            var cars = new VehiclePool(SpawnProfile.Of("everyday"), 60, chance).Cars.OrderBy(_ => chance.Share()).Take(20);
            if (cars.GroupBy(car => (car.Template, chance.Pick(ModelPaints.Of(car.Kind.Model ?? car.Template)))).Any(alike => alike.Count() > 2)) dull++;
        }
        Assert.InRange(dull, 0, 15);
    }

    [Fact]
    public void A_car_that_is_used_again_gets_another_paint_on_all_its_parts()
    {
        var (body, door) = (new ModelView(Fleet.Get("mini")), new ModelView(Fleet.Get("mini")));
        var customizer = new AiVehicleCustomizer { targetRenderers = { body, door }, vehicleMaterials = ModelPaints.Of("mini") };
        var car = Game.Add(new Thing("Car", customizer));
        var seen = new HashSet<Vector3>();
        for (int i = 0; i < 20; i++)
        {
            car.Active = false;
            car.Active = true;
            Assert.Equal(body[Slot.Paint].Colour, door[Slot.Paint].Colour);
            seen.Add(body[Slot.Paint].Colour);
        }
        Assert.True(seen.Count > 4);
    }
}
