using Roadmirth.Game.Environment;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// The workshop around the truck, with the truck's own region behind its open door.
public sealed class GarageHall(WorkshopPlan plan) : Component
{
    readonly Hall hall = new(Workshop.Width, Workshop.Height, Workshop.Depth)
    {
        Windows = Workshop.Windows, DoorWidth = Workshop.DoorWidth, DoorOpen = Workshop.DoorHeight, LampsApart = Workshop.LampsApart,
    };
    readonly Group<ModelView> lamps = new();

    public required GarageDefinitionSO Garage { get; init; }

    protected override void OnCreated()
    {
        // the hall stays in its place: land and sun turn around it
        var site = GarageSite.Of(Garage);
        SkyController.Instance?.Turn(site.Turn);
        if (GarageView.Of(Garage) is { } land) Thing.Add(new Thing("Land", land) { Position = -site.Middle, Rotation = site.Turn });
        Thing.Add(hall);
        Thing.Add(plan.Hall);
        foreach (var thing in plan.Things())
            if (Thing.Add(thing).Get<ModelView>() is { } view && view[Slot.Work].Glow > 0) lamps.Add(view);
        foreach (var at in Workshop.Lamps)
        {
            var lamp = new ModelView(plan.Lamp) { CastsShadow = false };
            Thing.Add(new Thing("Lamp", lamp) { Position = at });
            lamps.Add(lamp);
        }
        Shine();
    }

    protected override void OnUpdate() => Shine();

    /// The eye gets used to the dark: lamps look the same at all hours.
    void Shine()
    {
        var air = Game.Stage.Air;
        hall.Light = Vector3.Lerp(new(.86f, .75f, .60f), new(.88f, .70f, .48f), air.Dark) / air.Exposure;
        foreach (var lamp in lamps) lamp[Slot.Work].Glow = float.Lerp(1.5f, .42f, air.Dark) / air.Exposure;
    }
}
