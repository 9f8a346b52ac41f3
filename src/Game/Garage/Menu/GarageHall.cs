using Roadmirth.Game.Environment;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// The workshop around the truck, with the truck's own region behind its door. The door opens when there is something to see.
public sealed class GarageHall(WorkshopPlan plan) : Component
{
    const float opensIn = 2.6f;

    readonly Hall hall = new(Workshop.Width, Workshop.Height, Workshop.Depth) { Windows = Workshop.Windows, DoorWidth = Workshop.DoorWidth, LampsApart = Workshop.LampsApart };
    readonly Group<ModelView> lamps = new();
    ModelView? Door { get => field.IfAlive; set; }
    float open;
    Quaternion turn = Quaternion.Identity;
    Vector3 middle;

    /// 0 closed, 1 open.
    public float Open { get => open; set => Slide(value); }

    /// Where it is in the world. The hall stays in its place: land and sun turn around it.
    public required GarageDefinitionSO Garage { get; set { field = value; if (IsRunning) StandThere(); } }

    protected override void OnCreated()
    {
        StandThere();
        Thing.Add(hall);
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

    void StandThere()
    {
        const float yard = 8; // metres that the hall reaches back from the slot
        var stop = RegionRecord.Get(Garage.worldRegionId)!.Stops.First(stop => stop.Id == Garage.garageId);
        var slot = stop.Slots![stop.Slots.Length / 2];
        var before = turn;
        turn = Turns.Of(0, -(float)slot.Heading);
        middle = Vector3.Transform(slot.At, turn) - new Vector3(0, 0, yard);
        SkyController.Instance?.Turn(turn * Quaternion.Inverse(before));
    }

    /// Puts the land of the garage's region behind the door.
    public void Face(Scenery land)
    {
        ClearSite(land);
        Thing.Add(new Thing("Land", land) { Position = -middle, Rotation = turn });
    }

    /// What glows or is written there would be seen through the walls.
    void ClearSite(Scenery land)
    {
        bool IsBuiltOver(Vector3 at)
        {
            at = Vector3.Transform(at, turn) - middle;
            return MathF.Abs(at.X) < Workshop.Width / 2 + 1 && at.Z < Workshop.Depth / 2 && at.Z > -60;
        }
        land.Halos.RemoveAll(halo => IsBuiltOver(halo.Position));
        land.Mist.RemoveAll(mist => IsBuiltOver(mist.Position));
        land.Plates.RemoveAll(plate => IsBuiltOver(plate.UpperLeft));
        land.Wires.RemoveAll(wire => IsBuiltOver(wire.From) || IsBuiltOver(wire.To));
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
        hall.Light = Vector3.Lerp(new(.86f, .75f, .60f), new(.88f, .70f, .48f), air.Dark) / air.Exposure;
        foreach (var lamp in lamps) lamp[Slot.Work].Glow = float.Lerp(1.5f, .42f, air.Dark) / air.Exposure;
    }
}
