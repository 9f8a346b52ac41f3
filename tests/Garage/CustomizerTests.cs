/*
 * Follows one truck from its saved record to its look and its engine. Show puts a truck with a
 * VehicleCustomizer into the game and runs a frame, in which the customizer reads or creates the
 * record; Save writes one beforehand. Tests then compare the model, colours, pipe ends and engine
 * with CustomizationRecords. The later ones check the catalogue itself: the photo sheets, the
 * prices, and what the engines do in the simulation.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// One truck and the record of how its owner changed it.
public sealed class CustomizerTests : GameTest
{
    const string juniper = "vehicle_truck01";

    public CustomizerTests() => SaveSystem.Initialize("Profile.bin");

    /// <summary>
    /// The model is the juniper whatever the id is; the id decides which record belongs to it, or
    /// whether there is one.
    /// </summary>
    VehicleCustomizer Show(string id = juniper)
    {
        var exterior = new ModelView(Fleet.Get("juniper"));
        var truck = new Thing(id, exterior);
        var customizer = new VehicleCustomizer { vehicleID = id, vehicle = "juniper", exterior = exterior };
        HoodFlags.AddTo(truck, customizer);
        truck.Add(customizer);
        Game.Add(truck);
        Game.Frame(1 / 60d);
        return customizer;
    }

    static void Save(params CustomizationEntry[] entries) => CustomizationRecords.Write(new() { vehicleId = juniper, appliedItems = [.. entries] });

    [Fact]
    public void A_new_truck_gets_its_record_once_and_owns_what_it_came_with()
    {
        Show();
        var record = CustomizationRecords.Read(juniper)!;
        var categories = CustomizationCatalogue.Of("juniper");
        // Both sides are sorted because the order of the entries does not matter, only that no
        // category is missing or doubled.
        Assert.Equal(categories.Select(one => one.categoryId).Order(), record.appliedItems.Select(entry => entry.categoryId).Order());
        Assert.All(record.appliedItems, entry => Assert.Equal(0, entry.selectedIndex));
        Assert.Contains("BullBar0", record.ownedItemIds);
        Assert.Contains("signal-red", record.ownedItemIds);
        // With the record gone, a second showing does not write a new one, so something besides
        // the record must remember that the truck had its first.
        SaveSystem.DeleteKey(VehicleCustomizer.PPSAVEKEY + juniper);
        Show();
        Assert.Null(CustomizationRecords.Read(juniper));
    }

    /// <summary>
    /// Neither id may create a key, and both read as the factory outfit with engine 0.
    /// </summary>
    [Theory, InlineData("heron_7"), InlineData("")]
    public void Lent_trucks_and_those_without_a_name_leave_no_record(string id)
    {
        var customizer = Show(id);
        Assert.False(SaveSystem.HasKey(VehicleCustomizer.PPSAVEKEY + id));
        Assert.Equal(default, CustomizationRecords.OutfitOf(id));
        Assert.Equal(0, customizer.EngineIndex);
    }

    [Fact]
    public void He_finds_it_as_he_left_it_and_a_lent_one_as_the_factory_made_it()
    {
        Save(new() { categoryId = "Paint", selectedIndex = 1, hasCustomColor = true, colorHtml = "#204060FF" }, new() { categoryId = "Exhaust", selectedIndex = 2 }, new() { categoryId = "Engine", selectedIndex = 2 });
        var customizer = Show();
        Assert.Equal(new Color(0x204060).AsVector(), customizer.exterior[Slot.Paint].Colour);
        Assert.Equal(4, customizer.PipeEnds.Count()); // two on each side
        Assert.Equal(2, customizer.EngineIndex);
        // A blank id is ignored and the truck keeps its own. The next id is a lent truck's, so
        // paint, pipes and engine must all go back, or the owner's parts would show on it.
        customizer.SetVehicleID(" ", true);
        Assert.Equal(juniper, customizer.vehicleID);
        customizer.SetVehicleID("juniper_3", true);
        Assert.Equal(new Color(0xD0432C).AsVector(), customizer.exterior[Slot.Paint].Colour);
        Assert.Equal(2, customizer.PipeEnds.Count());
        Assert.Equal(0, customizer.EngineIndex);
    }

    [Fact]
    public void A_record_that_cannot_be_read_costs_the_look_and_not_the_text()
    {
        SaveSystem.SetString(VehicleCustomizer.PPSAVEKEY + juniper, "{ not a record");
        var customizer = Show();
        Assert.Equal(default, CustomizationRecords.OutfitOf(juniper));
        // The spoiled text is kept under a second key before a new record can take its place.
        Assert.Equal("{ not a record", SaveSystem.GetString(VehicleCustomizer.PPSAVEKEY + juniper + "_unreadable"));
        Assert.Equal(new Color(0xD0432C).AsVector(), customizer.exterior[Slot.Paint].Colour);
    }

    [Fact]
    public void Holes_in_a_record_do_no_harm()
    {
        // The nulls and the entry without a category are passed over, and the exhaust after them
        // still counts. The null among the owned items is gone once the record is read.
        SaveSystem.SetString(VehicleCustomizer.PPSAVEKEY + juniper, """{"appliedItems":[null,{"categoryId":null},{"categoryId":"Exhaust","selectedIndex":2}],"ownedItemIds":[null,"twin-stacks"]}""");
        Assert.Equal(4, Show().PipeEnds.Count());
        Assert.NotEqual(default, CustomizationRecords.OutfitOf(juniper));
        Assert.Equal(["twin-stacks"], CustomizationRecords.Read(juniper)!.ownedItemIds);
    }

    [Fact]
    public void Paint_takes_a_skin_off_and_a_skin_the_paint()
    {
        var customizer = Show();
        var paints = customizer.supportedCategories.First(one => one.categoryId == "Paint").items;
        int flames = Array.FindIndex([.. paints], item => item.itemId == "flames"), forest = Array.FindIndex([.. paints], item => item.itemId == "forest");
        customizer.ApplyCustomization("Paint", flames, paints[flames]);
        // A skin is part of the model, which is exchanged in a later frame, so time must pass
        // before it is compared.
        Game.Run(.1);
        // Fleet hands out the same object for the same outfit, so identity is enough to know the
        // skin.
        Assert.Same(Fleet.Get("juniper", default(Outfit).With(Fit.Skin, 3)), customizer.exterior.Model);
        // The colour laid over the model must give way to the skin's own, or it would tint the
        // picture.
        Assert.Equal(customizer.exterior.Model.Finishes[Slot.Paint].Colour, customizer.exterior[Slot.Paint].Colour);
        customizer.ApplyCustomization("Paint", forest, paints[forest]);
        // Paint is a colour laid over the model and shows at once; the model without the skin
        // follows later.
        Assert.Equal(paints[forest].paintColor.AsVector(), customizer.exterior[Slot.Paint].Colour); // at once
        Game.Run(.1);
        Assert.Same(Fleet.Get("juniper"), customizer.exterior.Model);
    }

    [Fact]
    public void Flags_move_onto_the_bull_bar_and_back()
    {
        var customizer = Show();
        customizer.ApplySlot("HoodFlag", 3);
        var flag = customizer.Thing.Child("Hood flag left")!;
        // The design is one less than the selection: 3 shows design 2.
        Assert.Equal(2, flag.Child("Flag")!.Get<TruckFlagWave>()!.design);
        var wing = flag.WorldPosition;
        customizer.ApplySlot("BullBar", 2);
        Game.Run(.1);
        // Z points forward: on the bar the flag stands more than 20 cm further ahead. Without the
        // bar it must return to exactly the place it had.
        Assert.True(flag.WorldPosition.Z > wing.Z + .2f);
        customizer.ApplySlot("BullBar", 0);
        Game.Run(.1);
        Assert.Equal(wing, flag.WorldPosition);
        Assert.True(flag.Active);
    }

    /// <summary>
    /// The limit is the shown speed divided by the share: 95 / .75 is 126.67. A share of 0 counts
    /// as .01, so 1 gives 100 instead of a division by zero, and less than nothing gives 0.
    /// </summary>
    [Theory, InlineData(95, .75f, true, 126.67f), InlineData(-5, .75f, true, 0), InlineData(1, 0, true, 100), InlineData(95, .75f, false, 95)]
    public void The_limiter_counts_true_speed(float shown, float share, bool compensates, float limit) =>
        Assert.Equal(limit, new TruckPerformanceModifier { visualSpeedMultiplier = share, compensateVisualSpeedMultiplier = compensates }.GetSpeedLimiterKmh(shown), .01f);

    /// Whoever adds things photographs them: `tools/JobContent parts`.
    [Fact]
    public void Each_part_has_its_picture_on_each_truck()
    {
        foreach (var truck in TruckCatalogue.All)
        {
            var sheet = new Picture(ItemPhotos.FileOf(truck.vehicle));
            // The rows are rounded up: one picture more than fits across needs a second row, so
            // the height follows the number of parts.
            Assert.Equal((ItemPhotos.Across * ItemPhotos.Wide, (ItemPhotos.On(truck.vehicle).Count + ItemPhotos.Across - 1) / ItemPhotos.Across * ItemPhotos.High), (sheet.Width, sheet.Height));
        }
    }

    /// Forty tonnes up six percent, after a run-up: what the money buys.
    [Theory, InlineData("juniper"), InlineData("heron")]
    public void The_strongest_engine_climbs_a_quarter_faster_than_the_first(string vehicle)
    {
        var engines = CustomizationCatalogue.Of(vehicle).First(one => one.categoryId == "Engine").items;
        // Compares the speeds at the end of the climb: the strongest must be 1.24 to 1.5 times as
        // fast.
        Assert.InRange(Climb(engines[2]) / Climb(engines[0]), 1.24f, 1.5f);

        float Climb(CustomizationItemData engine)
        {
            // Flat for the first 60 metres, then rising 6 in 100. The track has a game of its own,
            // and the modifier must be added to that one.
            using var hill = new Track((_, z) => Math.Max(0, z - 60) * .06f, 40, 200);
            var rig = new Rig(hill, vehicle, "box", 40);
            var fitting = hill.Game.Add(new TruckPerformanceModifier { vehicle = rig.Truck });
            fitting.ApplyEngineUpgrade(engine.engineUpgrade);
            rig.Launch(50);
            // Cruise control would hold a speed of its own; without it full throttle decides, and
            // a minute is left for the speed to settle.
            rig.Truck.Cruise!.IsActive = false;
            rig.Truck.Input.Throttle = 1;
            hill.Run(60);
            return rig.Kmh;
        }
    }

    /// The stock engine drives as it did before anybody could choose one; stronger ones promise no more than the gears reach.
    [Fact]
    public void Engines_do_what_their_cards_say()
    {
        foreach (var truck in TruckCatalogue.All)
        {
            var engines = CustomizationCatalogue.Of(truck.vehicle).First(one => one.categoryId == "Engine").items;
            var data = Content.Get<Roadmirth.Simulation.TruckData>(truck.vehicle)!;
            // The card holds the shown speed. Rounded down to a whole number it can lose up to 1 /
            // .75 = 1.33 km/h of true speed, which the 1.4 allows for.
            Assert.InRange(new TruckPerformanceModifier().GetSpeedLimiterKmh(engines[0].engineUpgrade!.topSpeedKmh), data.TopSpeed - 1.4f, data.TopSpeed);
            // The top speed in the highest gear: turns per second at the limiter, divided by both
            // ratios, times the wheel's circumference, and by 3.6 from metres per second to km/h.
            float reach = data.Engine.LimiterRpm / 60 / data.Gearbox.Forward[^1] / data.Gearbox.Final * MathF.Tau * data.Chassis.Axles[^1].Radius * 3.6f;
            for (int i = 1; i < engines.Count; i++)
            {
                // Each step adds a fifth of the stock kilowatts, so engine 2 has 1.4 times as
                // many, and a tenth of the truck's price.
                Assert.Equal(data.Engine.Kilowatts * (1 + .2f * i), engines[i].engineUpgrade!.directPowerHP, .5f);
                // Where the gears reach less than the truck's stated top speed, that speed is the
                // upper bound instead.
                Assert.InRange(engines[i].engineUpgrade!.topSpeedKmh / .75f, data.TopSpeed - 1.4f, Math.Max(reach, data.TopSpeed));
                Assert.Equal(truck.price * .1f * i, engines[i].price, 1f);
                Assert.NotNull(Content.Get<EngineTone>(engines[i].engineUpgrade!.engineSoundTemplate));
            }
        }
    }
}
