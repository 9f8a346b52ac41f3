namespace Roadmirth.Simulation;

/// What makes one engine sound different from the next. `uneven`: lasting differences between its cylinders, the growl
/// below the firing. The pipe is as long as from the engine to the open end; `pipeEcho` comes back from there. `silencer`:
/// the hertz that it lets through. `horn`: the trumpets, in hertz. "juniper-2" and "juniper-3" are the stronger engines that
/// can be built into a "juniper"; its horn stays.
[Content("vehicles/tones.json")]
public sealed record EngineTone(
    [Within(1, 16)] int Cylinders = 6,
    [Within(0, .5)] float Uneven = .14f,
    [Within(.5, 10)] float PipeMetres = 3.4f,
    [Within(0, .8)] float PipeEcho = .42f,
    [Within(80, 3000)] float Silencer = 330,
    [Within(0, 3)] float Clatter = 1,
    [Within(0, 3)] float Turbo = 1,
    [Within(0, 99)] int Seed = 3,
    [Within(80, 1500)] float LowHorn = 318,
    [Within(80, 1500)] float HighHorn = 386)
{
    /// By the truck's id; a usual six-cylinder for what nobody has tuned.
    public static EngineTone Of(string truck) => Content.Get<EngineTone>(truck) ?? new();
}

/// An engine at one moment, as its parts hear it. Every value glides.
struct Running
{
    public float Rpm, Load, Burning, Braking, Cranking;
    public readonly float Pace => Rpm / 1500;
    /// 0 to 1 at the first turns.
    public readonly float Turning => Math.Clamp(Rpm / 350, 0, 1);
    /// How strong the blows of the engine brake are.
    public readonly float Blows => Braking * (.26f + .49f * Pace) * (1 - Burning * .9f);
}
