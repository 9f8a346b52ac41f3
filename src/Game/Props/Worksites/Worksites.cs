using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Brings the machines to a region's worksites.
static class Worksites
{
    static readonly Vector3 stone = new(.66f, .60f, .53f), sand = new(.80f, .73f, .62f);

    /// Away from the main thread: each machine takes a tenth of a second.
    public static void Prepare(RegionRecord region)
    {
        foreach (var (_, plan) in WorksiteRecord.In(region)) foreach (string machine in plan.Machines) Works.Get(machine);
    }

    public static void AddTo(Thing region, RegionRecord record)
    {
        foreach (var (piece, plan) in WorksiteRecord.In(record))
        {
            var site = region.Add(new Thing($"{piece.Id}_Work") { Position = new((float)piece.X, (float)piece.Y, (float)piece.Z), Angles = new(0, (float)piece.Heading, 0) });
            var heaps = new Group<Heap>();
            foreach (var one in plan.Heaps ?? []) heaps.Add(site.Add(Heap(one)).Get<Heap>()!);
            foreach (var one in plan.Excavators ?? []) site.Add(Digger(one, heaps));
            foreach (var one in plan.Loaders ?? []) site.Add(Loader(one, plan, heaps));
            foreach (var one in plan.Rollers ?? []) site.Add(Roller(one));
            foreach (var one in plan.Foresters ?? []) site.Add(one.Head == "grapple" ? Foresters.Grapple(one) : Foresters.Processor(one));
            foreach (var one in plan.Ploughs ?? []) site.Add(Ploughs.Field(one));
            foreach (var one in plan.Lamps ?? []) site.Add(Lamp(one));
            foreach (var at in plan.Crushers ?? []) site.Add(Belt(at));
        }
    }

    static Thing Digger(WorksiteRecord.Excavator plan, Group<Heap> heaps)
    {
        var view = Look("excavator");
        var rig = new ExcavatorRig(view);
        var (load, things) = Bucket(rig, new(0, -.3f, -.75f), 240, heaps);
        var (sounds, heard) = Sounds("digger", "hydraulics", null);
        return Standing(new Thing("Excavator", [view, new StandsOnGround(), rig, new ExcavatorWorkCycle { rig = rig, load = load, sounds = sounds, dumpSwing = plan.DumpSwing, steps = plan.Steps }, .. things, .. heard]), plan.At);
    }

    static Thing Loader(WorksiteRecord.Loader plan, WorksiteRecord site, Group<Heap> heaps)
    {
        var view = Look("wheel loader");
        var rig = new WheelLoaderRig(view);
        var (load, things) = Bucket(rig, new(0, -.2f, .9f), 240, heaps);
        var (sounds, heard) = Sounds("loader", "lugs", "beeper");
        var wheels = new[] { "Wheel_FL", "Wheel_FR", "Wheel_RL", "Wheel_RR" }.Select(name => Puffs(view.Model.Joints[view.Model.Joint(name)].Pivot with { Y = .1f }, sand)).ToArray();
        var cycle = new WheelLoaderWorkCycle
        {
            rig = rig, load = load, sounds = sounds, tyreDust = new() { emitters = Dust(wheels), dustAlpha = .22f }, steps = plan.Steps,
            markers = (site.Markers ?? []).ToDictionary(pair => pair.Key, pair => new WheelLoaderWorkCycle.Marker(At(pair.Value), Vector3.Transform(Vector3.UnitZ, Turns.Of(0, pair.Value.Z)))),
            busyZone = plan.BusyZone is { } zone ? At(site.Markers![zone]) : null, busyRadius = plan.BusyRadius,
        };
        return Driving(new Thing("Wheel loader", [view, rig, cycle, .. things, .. heard, .. wheels]), new(2.6f, 3, 7));
    }

    static Thing Roller(WorksiteRecord.Roller plan)
    {
        var view = Look("road roller");
        var (sounds, heard) = Sounds("roller", "drum", "beeper");
        var drum = Puffs(new(0, .1f, Models.Roller.DrumAhead + .5f), sand);
        return Driving(new Thing("Road roller", [view, new RoadRollerShuttle(view)
        {
            pointA = At(plan.From), pointB = At(plan.To), lanes = plan.Lanes, groundLift = 0, sounds = sounds, dust = new() { emitters = Dust(drum), dustFullSpeed = 1.6f, dustPerMetre = 7, dustAlpha = .16f },
        }, .. heard, drum]), new(2.4f, 2.9f, 5.6f));
    }

    static Thing Lamp(WorksiteRecord.Lamp plan)
    {
        var view = new ModelView(Works.Get(plan.What));
        var lamp = new Thing(plan.What, view, new StandsOnGround(), new Box(1, 1.5f, 1) { Centre = new(0, .75f, 0) }, new RoadWorkFlasher { materialSlot = Slot.Marker, period = plan.Period }) { Tag = Tags.Wall };
        (lamp.Position, lamp.Angles) = (At(plan.At), new(0, plan.At.Z, 0));
        return lamp;
    }

    /// Stones ride up a crusher's belt and drop off its end.
    static Thing Belt(Vector3 at)
    {
        const float speed = 1.3f, fall = .56f, gravity = 9.81f;
        var way = WorksiteGear.BeltTo - WorksiteGear.BeltFrom;
        float life = way.Length() / speed + fall;
        var stones = new Particles
        {
            Rate = 8, Life = life, Size = (.09f, .19f), Speed = speed, Opening = 0, Radius = .12f, Colour = stone, OtherColour = stone * .78f, Density = .95f, Drag = 0,
            Force = age => age * life > life - fall ? -gravity * Vector3.UnitY : Vector3.Zero,
        };
        var dust = Puffs(WorksiteGear.BeltTo + new Vector3(0, -1.1f, -.5f), sand);
        dust.Get<Particles>()!.Rate = 4;
        return new Thing("Belt", new StandsOnGround(), dust, new Thing("Stones", stones) { Position = WorksiteGear.BeltFrom, Rotation = Turns.Looking(way) }, new Thing("Rubble", new Rubble { falls = stones })) { Position = At(at), Angles = new(0, at.Z, 0) };
    }

    /// On a trailer it fills the bed: more than half of it is in already.
    static Thing Heap(WorksiteRecord.Pile plan)
    {
        var view = new ModelView(plan.On == null ? Works.Get(plan.What) : Fleet.Get(plan.What)) { Reach = 900, IsCarried = plan.On != null };
        var turn = Turns.Of(0, plan.At.Z);
        var bed = plan.On == null ? default : Fleet.Get(plan.On).Sockets.First(static one => one.Name == "load").At;
        var thing = new Thing(plan.What, view, plan.On == null ? new Heap(view) : new Heap(view) { lift = bed.Y, first = .65f, least = .3f, most = 1.3f }) { Position = At(plan.At) + Vector3.Transform(bed with { Y = 0 }, turn), Rotation = turn, Scale = new(plan.Size) };
        if (plan.On != null) return thing;
        // it is steep: two thirds of its foot stop a truck
        var size = (view.Model.Max - view.Model.Min) * new Vector3(.66f, 1, .66f);
        thing.Tag = Tags.Wall;
        thing.Add(new Box(size.X, size.Y, size.Z) { Centre = new(0, size.Y / 2, 0) });
        return thing;
    }

    // ---- What they share ----

    public static Vector3 At(Vector3 place) => new(place.X, 0, place.Y);

    /// Its arm reaches far beyond the model at rest. Nobody washes it.
    public static ModelView Look(string model)
    {
        var view = new ModelView(Works.Get(model)) { Reach = 700, Spread = 6 };
        foreach (var slot in (ReadOnlySpan<Slot>)[Slot.Paint, Slot.Paint2, Slot.Paint3, Slot.Rim, Slot.Steel, Slot.Rubber]) view[slot].Dirt = .45f;
        return view;
    }

    /// One that stays where it is: a wall to whoever drives into it.
    public static Thing Standing(Thing machine, Vector3 at)
    {
        (machine.Tag, machine.Position, machine.Angles) = (Tags.Wall, At(at), new(0, at.Z, 0));
        machine.Add(new Box(3, 3.1f, 4.4f) { Centre = new(0, 1.55f, -.4f) });
        machine.Add(new WorkLights(machine.Get<ModelView>()!));
        return machine;
    }

    /// One that drives: as hard as a wall, and nothing pushes it away.
    public static Thing Driving(Thing machine, Vector3 size)
    {
        machine.Tag = Tags.Wall;
        machine.Add(new Body { IsKinematic = true, HasGravity = false, Mass = 20_000 });
        machine.Add(new Box(size.X, size.Y, size.Z) { Centre = new(0, size.Y / 2 + .1f, 0) });
        machine.Add(new WorkLights(machine.Get<ModelView>()!));
        return machine;
    }

    public static (MachineSounds Sounds, Living[] Parts) Sounds(string engine, string? work, string? beeper)
    {
        SoundSource? Source(string? name, float near) => name == null ? null : new() { Clip = SoundClip.Get($"sounds/{name}"), Spatial = 1, Near = near, Far = 260, Doppler = .5f };
        var (idle, load, beep) = (Source(engine, 9), Source(work, 8), Source(beeper, 7));
        return (new() { idleSound = idle, workSound = load, reverseBeep = beep }, [.. new Living?[] { idle, load, beep }.OfType<Living>()]);
    }

    public static Thing Puffs(Vector3 at, Vector3 colour) => new("Dust", new Particles
    {
        Rate = 0, Life = 3, Size = .8f, Growth = .55f, Speed = (.2f, .7f), Opening = 70, Radius = .4f, Colour = colour, OtherColour = colour * .9f, Density = .3f, Rise = .12f, Drag = .8f, Reach = 180,
    }) { Position = at, Angles = new(-90, 0, 0) };

    public static Group<Particles> Dust(params ReadOnlySpan<Thing> things)
    {
        var all = new Group<Particles>();
        foreach (var thing in things) all.Add(thing.Get<Particles>()!);
        return all;
    }

    /// Mouth: where the load leaves, seen from the bucket's hinge.
    static (BucketLoad Load, Thing[] Things) Bucket(MachineRig rig, Vector3 mouth, float rate, Group<Heap> heaps)
    {
        var pour = new Particles
        {
            Rate = 0, Life = (.55f, .9f), Size = (.06f, .20f), Speed = (.2f, .9f), Opening = 35, Radius = .42f, Colour = stone, OtherColour = stone * .78f, Density = .95f, Rise = -9.8f, Drag = .05f, Reach = 160,
        };
        Particles Cloud(int many) => new() { IsPlaying = false, Life = (1.6f, 3), Size = (.4f, .9f), Growth = .7f, Speed = (.3f, 1.4f), Opening = 90, Radius = .9f, Colour = sand, Density = .26f, Rise = .1f, Most = many, Reach = 180 };
        var (dump, dig) = (Cloud(60), Cloud(60));
        var bucket = rig.Skeleton["Bucket"];
        SoundSource Heard(string name) => new() { Clip = SoundClip.Get($"sounds/{name}"), Spatial = 1, Near = 12, Far = 260 };
        var load = new BucketLoad { rig = rig, heaps = heaps, gravelFall = pour, dumpDust = dump, digDust = dig, gravelRate = rate, pourSound = Heard("pour"), digSound = Heard("dig") };
        return (load, [
            new Thing("Pouring", pour, new OnBone(bucket, mouth)) { Angles = new(90, 0, 0) }, new Thing("Rubble", new Rubble { falls = pour }),
            new Thing("Cloud", dump, load.pourSound!, new OnBone(bucket, mouth) { Below = 1.6f }) { Angles = new(-90, 0, 0) },
            new Thing("Dug", dig, load.digSound!, new OnBone(bucket, mouth)) { Angles = new(-90, 0, 0) },
        ]);
    }
}
