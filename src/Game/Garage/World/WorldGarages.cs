using System.Globalization;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// Brings the halls of a region to life: shutters and a price while they are for sale, light and open gates once they are the
/// player's, and the two pictures that he then sees.
static class WorldGarages
{
    const float high = 5, sign = 7;

    /// For the region's object.
    public static IEnumerable<Thing> Of(RegionRecord region)
    {
        foreach (var place in region.Stops)
            if (GarageCatalogue.All.FirstOrDefault(garage => garage.garageId == place.Id) is { } garage) yield return New(region, place, garage);
    }

    static Thing New(RegionRecord region, Place place, GarageDefinitionSO garage)
    {
        var hall = GarageHalls.Of(place);
        var (shut, open, trigger) = (Shut(hall, garage), Open(hall), Trigger(place));
        var moves = new Thing("Cinematic");
        var cinematic = new CinematicCameraSequencePlayer { steps = Steps(moves, region, hall, GarageCatalogue.LandmarkOf(garage)) };
        moves.Add(cinematic);
        return new(garage.garageId, new WorldGarage { garageDefinition = garage, showWhenOwned = { open }, showWhenNotOwned = { shut }, purchaseTrigger = trigger, purchaseCinematic = cinematic },
            shut, open, trigger, moves);
    }

    internal static Thing Shut((Vector3 At, float Heading, float Wide, float Deep) hall, GarageDefinitionSO garage)
    {
        var all = new Thing("For sale") { Position = hall.At, Angles = new(0, hall.Heading, 0) };
        float front = hall.Deep / 2;
        foreach (float x in GarageHalls.Gates(hall.Wide))
            all.Add(new Thing("Shutter", new ModelView(SaleModels.Shutter()), new Box(GarageHalls.GateWide, GarageHalls.GateHigh, .2f) { Centre = new(0, GarageHalls.GateHigh / 2, 0) }) { Position = new(x, 0, front - .09f), Tag = World.Tags.Wall });
        all.Add(new Thing("Board", new ModelView(SaleModels.Board(string.Create(CultureInfo.InvariantCulture, $"${garage.purchaseCost:N0}")))) { Position = new(0, 3.3f, front + .45f) });
        return all;
    }

    /// What lights a truck between its lamps. The hall's own walls have their light baked in.
    static Thing Open((Vector3 At, float Heading, float Wide, float Deep) hall)
    {
        var all = new Thing("Open") { Position = hall.At, Angles = new(0, hall.Heading, 0) };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var light = new Beam { Enabled = false, Strength = .8f, Reach = 19, Angle = 180, Colour = new(1, .84f, .62f) };
            var pool = new Decal(22, 16) { IsLight = true, Enabled = false };
            all.Add(new Thing("Lamp", light, new Environment.FakeLightDecal { realLight = light, fakeDecalRenderer = pool, showFakeWhileRealLightIsOn = true, fakeFadeInStartDistance = 0, fakeFullStartDistance = 0, fakeIntensity = .6f },
                new Thing("Light on the yard", pool) { Position = new(0, -4.6f, hall.Deep / 2 + 5) }) { Position = new(side * hall.Wide / 4, 4.6f, 0) });
        }
        return all;
    }

    static Thing Trigger(Place place)
    {
        var mark = place.Services!.First(static service => service.Kind == "GarageBuy");
        var markers = SaleModels.Sign(sign);
        return new("Sale", new GaragePurchaseTrigger { markers = markers }, new Box((float)mark.Width, high, (float)mark.Length) { Centre = new(0, high / 2, 0), IsTrigger = true }, markers)
            { Position = mark.At, Angles = new(0, (float)mark.Heading, 0) };
    }

    /// Over the yard towards what the region is known for; then the whole front with its name, and in through a gate.
    static CinematicCameraStep[] Steps(Thing moves, RegionRecord region, (Vector3 At, float Heading, float Wide, float Deep) hall, string landmark)
    {
        const float far = 31; // before the front: behind the truck, and above it
        var turn = Turns.Of(0, hall.Heading);
        Vector3 Before(float x, float high, float away) => hall.At + Vector3.Transform(new(x, high, hall.Deep / 2 + away), turn);
        var yard = Before(0, 0, 17);
        var mark = region.Landmarks.First(one => one.Id == landmark);
        Vector3 top = new((float)mark.X, (float)(mark.Y + Math.Min(mark.Height * .55, 14)), (float)mark.Z), way = Vector3.Normalize((top - yard) with { Y = 0 }), aside = Vector3.Cross(Vector3.UnitY, way);
        // from across the road, with the hall in the picture; or from its eaves over the truck
        var (back, lift, beside, rolls, sinks, below) = Vector3.Dot(way, hall.At - yard) > 0 ? (30, 9, 4, 13, 5, 0) : (15, 9, 6, 7, 1, .08f);
        top.Y -= Vector3.Distance(top, yard) * below;
        return
        [
            Step(moves, "Yard", 4.2f, yard - way * back + aside * beside + Vector3.UnitY * lift, yard - way * (back - rolls) + aside * (beside - 3) + Vector3.UnitY * (lift - sinks), top, top),
            Step(moves, "Gate", 5.4f, Before(-9, 8.5f, far), Before(-5, 2.5f, 2 - hall.Deep / 2), Before(-2, 4.5f, 0), Before(-5, 2.4f, -hall.Deep)),
        ];
    }

    /// From a place to another, looking at the first target and then at the last.
    internal static CinematicCameraStep Step(Thing moves, string name, float seconds, Vector3 from, Vector3 to, Vector3 first, Vector3 last)
    {
        return new() { stepName = name, duration = seconds, useStartTransform = true, startTransform = Eye(name + " from", from, first), useEndTransform = true, endTransform = Eye(name + " to", to, last) };

        Thing Eye(string name, Vector3 at, Vector3 target)
        {
            var eye = new Thing(name) { Position = at, Rotation = Turns.Looking(target - at) };
            moves.Add(eye);
            return eye;
        }
    }
}
