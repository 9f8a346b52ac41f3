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
    public void Somebody_sits_at_every_wheel_and_a_weak_computer_draws_nothing_more()
    {
        foreach (var name in VehicleKind.All.Select(kind => kind.Value.Model ?? kind.Key).Distinct())
            foreach (bool isPlain in (bool[])[false, true])
            {
                var view = new ModelView(Fleet.Get(name));
                for (ulong use = 0; use < 20; use++) Variety.Choose(view, new(use), isPlain);
                string[] Shown(int level) => [.. view.Model.Levels[level].Pieces.Where(piece => view.Model.Joints[piece.Joint].StartsHidden && view.IsShown(piece.Joint)).Select(piece => view.Model.Joints[piece.Joint].Name).Distinct()];
                Assert.Single(Shown(0), Riders.Drivers.Contains);
                if (isPlain) Assert.Empty(Shown(1));
            }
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
