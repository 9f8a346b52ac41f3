using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Builds what staged scenes are made of: vehicles, people, smoke, fire and light.
static class SceneThings
{
    static readonly Vector3 grey = new(.78f, .78f, .76f), flame = new(1, .5f, .16f);

    static readonly Dictionary<string, Func<Component[]>> all = new()
    {
        ["steam"] = static () => [Puffs(new(.93f, .95f, .96f), 24, .55f, .34f)],
        ["smoke"] = static () => [Puffs(new(.22f, .21f, .2f), 20, .6f, .34f)],
        ["dust"] = static () => [new Particles { Rate = 2, Life = (1.2f, 2), Size = (.1f, .25f), Growth = .25f, Speed = (.1f, .4f), Opening = 80, Colour = new(.72f, .62f, .46f), Density = .16f, Reach = 90 }],
        ["fire"] = static () => [Puffs(grey, 6, .2f), new Beam { Colour = flame, Strength = .8f, Reach = 14, Angle = 180 }],
        ["flame"] = static () => [new Particles { Shape = ParticleShape.Spark, Rate = 40, Life = (.3f, .6f), Size = (.12f, .25f), Speed = (2, 3.2f), Opening = 6, Radius = .1f, Colour = new(3, 1.5f, .4f), OtherColour = new(3, .8f, .1f), Density = .9f, Reach = 300 }, new Beam { Colour = flame, Strength = 1, Reach = 12, Angle = 180 }],
        ["confetti"] = static () => [new Particles { Shape = ParticleShape.Spark, Rate = 12, Life = (2, 3), Size = .03f, Speed = (.6f, 1.6f), Opening = 60, Colour = new(1, .5f, .6f), OtherColour = new(.5f, .8f, 1), Density = .9f, Rise = -1.2f, Reach = 90 }],
        ["lamp"] = static () => [new Beam { Strength = .7f, Reach = 18, Angle = 180 }],
        ["radar"] = static () => [new ModelView(Casting.Once("radar", Radar))],
    };

    public static bool Knows(string name) => all.ContainsKey(name);

    public static void Prepare(string name)
    {
        if (Fleet.Knows(name)) Fleet.Get(name);
        else if (Works.Knows(name)) Works.Get(name);
    }

    static Particles Puffs(Vector3 colour, float rate, float size, float density = .2f) => new()
    {
        Rate = rate, Life = (2.5f, 4), Size = (size * .5f, size), Growth = .45f, Speed = (.5f, 1.1f), Opening = 16, Colour = colour, Density = density, Rise = .35f, Drag = .5f, Reach = 260,
    };

    public static Thing New(SceneItem item)
    {
        var thing = Figures.People.Contains(item.What) ? RegionPeople.NewPerson(null, new(default, 0, new(item.What, item.Dress, item.Motion))) : new Thing(item.What);
        (thing.Position, thing.Angles, thing.Scale) = (new(item.X, item.Up, item.Z), new(0, item.Turn, item.Lean), new(item.Scale));
        if (Figures.People.Contains(item.What)) thing.Add(new RandomAnimatorStartDelay());
        if (Knows(item.What)) foreach (var part in all[item.What]()) thing.Add(part);
        else if (item.Motion == "Sitting") thing.Add(new Thing("Chair", new ModelView(Casting.Once("camp chair", Chair))));
        else if (!Figures.People.Contains(item.What)) Stand(thing, Fleet.Knows(item.What) ? Fleet.Get(item.What) : Works.Get(item.What), item);
        if (Knows(item.What) && thing.Get<Particles>() != null) thing.Angles = new(-90, 0, 0); // upwards
        if (item.What == "fire") thing.Add(Campfire());
        if (item.Does == "turns") thing.Add(new Turning());
        if (item.Does == "bobs") thing.Add(new Bobbing());
        return thing;
    }

    /// What is large stops a truck.
    static void Stand(Thing thing, Model model, SceneItem item)
    {
        const float large = 1.2f;
        var view = new ModelView(model) { Reach = 420 };
        if (item.Paint != "") view[Slot.Paint].Colour = new Color(Convert.ToUInt32(item.Paint[1..], 16)).AsVector();
        thing.Add(view);
        if (item.Load != "" && model.Socket("load") is { } bed) thing.Add(new Thing(item.Load, new ModelView(Fleet.Get(item.Load)) { Reach = 420, IsCarried = true }) { Position = bed.At });
        var size = model.Max - model.Min;
        if (size.Y > large) thing.Add(new Box(size.X * .9f, size.Y, size.Z * .95f) { Centre = (model.Min + model.Max) / 2 });
        if (item.Does == "warns") thing.Add(Sirens(model));
        if (item.Does is "blinks" or "shines") thing.Add(new Hazards { view = view, IsSteady = item.Does == "shines" });
    }

    /// Red and blue on a patrol car's roof.
    static Thing Sirens(Model car)
    {
        Thing Lamp(int side, uint colour)
        {
            var view = new ModelView(Casting.Once("siren lamp", static f => f.Part("Body", null, Vector3.Zero, () =>
            {
                f.Keep = true;
                f.With(Slot.Beacon);
                f.Box(new(0, .07f, 0), new(.46f, .14f, .24f), .03f);
            }))) { Reach = 420 };
            view[Slot.Beacon] = new(new Color(colour).AsVector(), .3f, Glow: 1.5f);
            return new("Lamp", view) { Position = new(side * .27f, 0, 0), Active = side > 0 };
        }
        const float behindMiddle = .3f;
        Thing red = Lamp(1, 0xFF3424), blue = Lamp(-1, 0x3A6CFF);
        return new("Sirens", red, blue, new VehicleSiren { redLightMesh = red, blueLightMesh = blue }) { Position = new(0, car.Max.Y - .02f, -behindMiddle) };
    }

    static Thing Campfire() => new("Flames", new Particles { Shape = ParticleShape.Spark, Rate = 26, Life = (.4f, .8f), Size = (.05f, .12f), Speed = (.6f, 1.3f), Opening = 14, Radius = .16f, Colour = new(3, 1.3f, .3f), OtherColour = new(3, .7f, .1f), Density = .9f, Reach = 200 });

    static void Chair(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        f.Keep = true;
        f.Fixed(Slot.Trim, 0x2F5E7E);
        f.Box(new(0, .43f, -.02f), new(.46f, .04f, .44f), .01f);
        f.Box(new(0, .72f, -.25f), new(.46f, .42f, .04f), .01f);
        f.With(Slot.Steel);
        foreach (float x in (ReadOnlySpan<float>)[-.2f, .2f])
        foreach (float z in (ReadOnlySpan<float>)[-.22f, .18f]) f.Rod(new(x, 0, z), new(x, z < 0 ? .93f : .43f, z), .014f, 6);
    });

    static void Radar(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        f.Look(Slot.Paint, 0xF0E4CA, .35f);
        f.With(Slot.Steel);
        f.Rod(new(0, 0, 0), new(0, .55f, 0), .05f, 8);
        f.With(Slot.Paint);
        f.Box(new(0, .75f, .1f), new(1.3f, .45f, .12f), .04f);
    });
}

/// Lamps of somebody who stands where he shouldn't.
sealed class Hazards : Component
{
    const float flash = .37f;
    float since;
    public required ModelView view { get => field.IfAlive!; init; }
    public bool IsSteady { get; init; }

    protected override void OnUpdate()
    {
        if (view is not { IsSeen: true } car) return;
        since += Clock.Delta;
        float on = since % (2 * flash) < flash ? 1 : 0;
        (car[Slot.Left].Glow, car[Slot.Right].Glow) = (IsSteady ? 0 : on, IsSteady ? 0 : on);
        (car[Slot.Marker].Glow, car[Slot.Tail].Glow, car[Slot.Head].Glow) = (1, Game.Stage.Air.Lamps * .4f, IsSteady ? Game.Stage.Air.Lamps : 0);
    }
}

/// Goes round.
sealed class Turning : Component
{
    float now;

    protected override void OnUpdate()
    {
        now += Clock.Delta;
        Thing.Angles = new(0, now * 80 % 360, 0);
    }
}

/// Tugs at its ropes.
sealed class Bobbing : Component
{
    float now;

    protected override void OnUpdate()
    {
        now += Clock.Delta;
        Thing.Angles = new(1.8f * MathF.Sin(now * .8f), 0, 2.4f * MathF.Sin(now * .55f));
    }
}
