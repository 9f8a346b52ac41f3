/*
 * Gives things in a staged scene their behaviour by name: Add looks up each deed of an item, and
 * its entry attaches a component or, for the sirens, a child with two lamps. Hazards then drives
 * the model's lamp glows, while Turning and Swaying write Angles on each update. Turning changes
 * only Y, but Swaying sets all three, so the two don't mix on one thing.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// What things in a staged scene do.
static class SceneDeeds
{
    static readonly Dictionary<string, Action<Thing, ModelView>> all = new()
    {
        ["blinks"] = static (thing, view) => thing.Add(new Hazards { view = view }),
        ["shines"] = static (thing, view) => thing.Add(new Hazards { view = view, IsSteady = true }),
        ["warns"] = static (thing, view) => thing.Add(Sirens(view.Model)),
        ["glows"] = static (thing, view) => thing.Add(new LitAtNight { view = view }),
        ["turns"] = static (thing, _) => thing.Add(new Turning { Speed = 80 }),
        ["strolls"] = static (thing, _) => thing.Add(new Turning { Speed = 24 }),
        ["whirls"] = static (thing, _) => thing.Add(new Turning { Speed = 700 }),
        ["pans"] = static (thing, _) => thing.Add(new Swaying { Turn = 32, Pace = .35f }),
        ["bobs"] = static (thing, _) => thing.Add(new Swaying { Pitch = 1.8f, Roll = 2.4f, Pace = .8f }),
    };

    /// <summary>
    /// Lets a caller check first, since Add throws on a name that isn't in the table.
    /// </summary>
    public static bool Knows(string deed) => all.ContainsKey(deed);

    public static void Add(Thing thing, SceneItem item)
    {
        // A thing without a ModelView gets none of its deeds, not even those that ignore the view.
        if (thing.Get<ModelView>() is { } view) foreach (string deed in item.Deeds) all[deed](thing, view);
    }

    /// Red and blue on a patrol car's roof.
    static Thing Sirens(Model car)
    {
        Thing Lamp(int side, uint colour)
        {
            // Both lamps pass the same name and shape; the colour stays out of it and is set on
            // each view's own Beacon slot.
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
        // Out of sight the time stands still, so the blinking goes on where it stopped.
        if (view is not { IsSeen: true } car) return;
        since += Clock.Delta;
        // Lit for .37 s, dark for .37 s: at 1.0 the remainder by .74 is .26, so on; at 1.2 it is
        // .46, so off.
        float on = since % (2 * flash) < flash ? 1 : 0;
        (car[Slot.Left].Glow, car[Slot.Right].Glow) = (IsSteady ? 0 : on, IsSteady ? 0 : on);
        (car[Slot.Marker].Glow, car[Slot.Tail].Glow, car[Slot.Head].Glow) = (1, Game.Stage.Air.Lamps * .4f, IsSteady ? Game.Stage.Air.Lamps : 0);
    }
}

/// Goes round.
sealed class Turning : Component
{
    float now;
    /// Degrees a second.
    public required float Speed { get; init; }

    protected override void OnStart() => now = Thing.Angles.Y;

    protected override void OnUpdate()
    {
        // 350 degrees and a quarter second at 80 make 370, kept as 10, so the number stays small
        // however long it turns.
        now = (now + Clock.Delta * Speed) % 360;
        Thing.Angles = Thing.Angles with { Y = now };
    }
}

/// Tugs at its ropes, or looks from side to side: by so many degrees.
sealed class Swaying : Component
{
    float now;
    Vector3 rest;
    public float Pitch { get; init; }
    public float Turn { get; init; }
    public float Roll { get; init; }
    public required float Pace { get; init; }

    protected override void OnStart() => rest = Thing.Angles;

    protected override void OnUpdate()
    {
        now += Clock.Delta * Pace;
        // Every sine is 0 at the start, so it begins from its rest pose without a jump. Roll runs
        // at .7 of the pace, so it drifts out of step with the pitch.
        Thing.Angles = rest + new Vector3(Pitch * MathF.Sin(now), Turn * MathF.Sin(now), Roll * MathF.Sin(now * .7f));
    }
}
