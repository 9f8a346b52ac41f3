using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// The workshop around the truck, with the truck's own region behind its door. The door opens when there is something to see.
public sealed class GarageHall : Component
{
    const float opensIn = 2.6f;

    readonly Hall hall = new(Workshop.Width, Workshop.Height, Workshop.Depth) { DoorWidth = Workshop.DoorWidth, LampsApart = Workshop.LampsApart };
    readonly Group<ModelView> lamps = new();
    ModelView? Door { get => field.IfAlive; set; }
    float open;

    /// 0 closed, 1 open.
    public float Open { get => open; set => Slide(value); }

    protected override void OnCreated() => Thing.Add(hall);

    /// Built already: only put in place.
    public void Furnish(WorkshopPlan plan)
    {
        Thing.Add(plan.Hall);
        foreach (var thing in plan.Things()) Thing.Add(thing);
        foreach (var at in Workshop.Lamps)
        {
            var lamp = new ModelView(plan.Lamp) { CastsShadow = false };
            Thing.Add(new Thing("Lamp", lamp) { Position = at });
            lamps.Add(lamp);
        }
        var door = Door = new ModelView(plan.Door);
        Thing.Add(new Thing("Door", door));
        Slide(open);
        Shine();
    }

    /// The land as it is seen from a place in it, where the hall is supposed to stand.
    public void Face(Scenery land, Vector3 at, float heading)
    {
        Thing.Angles = new(0, heading, 0);
        Game.Scenes.Active.Add(new Thing("Land", land) { Position = -at });
    }

    public async Routine OpenDoor()
    {
        for (float time = 0; time < opensIn; time += Clock.RealDelta)
        {
            float share = time / opensIn;
            Slide(share * share * (3 - 2 * share));
            await NextFrame;
        }
        Slide(1);
    }

    void Slide(float share)
    {
        open = share;
        hall.DoorOpen = share * Workshop.DoorHeight;
        if (Door is { } door) door.Thing.Position = new(0, hall.DoorOpen, Workshop.Depth / 2 + .06f);
    }

    protected override void OnUpdate() => Shine();

    /// The eye gets used to the dark: lamps look the same at all hours.
    void Shine()
    {
        var air = Game.Stage.Air;
        hall.Light = new Vector3(.56f, .485f, .39f) / air.Exposure * float.Lerp(1, .86f, air.Dark);
        foreach (var lamp in lamps) lamp[Slot.Work].Glow = float.Lerp(1.5f, .42f, air.Dark) / air.Exposure;
    }
}
