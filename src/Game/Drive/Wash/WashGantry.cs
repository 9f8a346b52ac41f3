using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What rolls, sprays and sounds in a truck wash. Each jet ends where it meets something.
public sealed class WashGantry(float parkedAt) : Component
{
    const float speed = 3, acceleration = 2.5f, dries = 45, halfWidth = 2.45f, ceiling = 5.9f;
    static readonly (float Spread, float Reach) side = (.445f, 2.2f), top = (.364f, 4.6f);

    sealed record Nozzle(Thing Thing, ModelView View, float Reach);

    readonly List<Nozzle> nozzles = [];
    readonly Thing arms = new("Jets") { Active = false };
    readonly Particles splash = new() { IsPlaying = false, Most = 700, Life = (.25f, .5f), Size = (.02f, .05f), Growth = .1f, Colour = new(.86f, .92f, .95f), Density = .5f, Rise = -7, Reach = 90 },
        mist = new() { IsPlaying = false, Most = 260, Life = (.8f, 1.8f), Size = (.2f, .4f), Growth = .5f, Colour = new(.86f, .9f, .93f), Density = .09f, Rise = -.3f, Reach = 90 };
    readonly SoundSource spray = Loop("wash-jets", .8f), pump = Loop("wash-pump", .6f), rail = Loop("wash-rails", .5f);
    readonly Chance chance = new(11);

    float velocity, lastZ = parkedAt, spraySound, pumpSpin, railSpeed, wetness;

    public ModelView? View { get => field.IfAlive; set; }
    public float Z { get; private set; } = parkedAt;

    static SoundSource Loop(string name, float volume) => new() { Clip = SoundClip.Get("sounds/" + name), Loops = true, Spatial = 1, Near = 8, Far = 120, Volume = volume };

    protected override void OnCreated()
    {
        foreach (var part in (ReadOnlySpan<Component>)[splash, mist]) Thing.Add(new Thing("Water", part));
        foreach (var part in (ReadOnlySpan<Component>)[spray, pump, rail]) Thing.Add(new Thing("Sound", part));
        Thing.Add(arms);
        View!.IsFrame = true;
        foreach (var socket in View.Model.Sockets)
        {
            if (socket.Name != "jet") continue;
            var (spread, reach) = socket.Forward.Y < -.5f ? top : side;
            var view = new ModelView(Casting.Once($"jet {spread}", f => Services.Jet(f, spread))) { CastsShadow = false, IsFrame = true, Reach = 90 };
            bool isAbove = socket.Forward.Y < -.5f;
            nozzles.Add(new(arms.Add(new Thing("Jet", view) { Position = socket.At, Rotation = Turns.Looking(socket.Forward, isAbove ? Vector3.UnitX : Vector3.UnitY) }), view, reach));
        }
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) arms.Parent!.Add(new Thing("Leg", new Box(.5f, 5, 2.2f)) { Position = new(s * 2.75f, 2.5f, Z), Layer = Layers.BoundaryStopper }); // the camera looks past them
        Place(Z);
    }

    public void Place(float z)
    {
        Z = z;
        arms.Position = new(0, 0, z);
        foreach (var part in Thing.Children) if (part.Name == "Leg") part.Position = part.Position with { Z = z };
        if (View is not { } view) return;
        for (int i = 0; i < view.Model.Joints.Length; i++)
            if (view.Model.Joints[i].Name is not ("Body" or "Pad") && view.IsShown(i)) view.Poses[i] = view.Model.Joints[i].Pose(0) * Matrix4x4.CreateTranslation(0, 0, z);
    }

    /// True once it is there.
    public bool RollTo(float z, float seconds)
    {
        float left = Math.Abs(z - Z), wanted = Math.Min(speed, MathF.Sqrt(2 * acceleration * left)) * (z >= Z ? 1 : -1);
        velocity += Math.Clamp(wanted - velocity, -acceleration * seconds, acceleration * seconds);
        float step = velocity * seconds;
        bool isThere = left < .002f || step * (z - Z) > 0 && Math.Abs(step) >= left;
        if (isThere) velocity = 0;
        Place(isThere ? z : Z + step);
        return isThere;
    }

    public void Work(float pressure, bool isWashing, float seconds)
    {
        arms.Active = pressure > .01f;
        if (arms.Active) foreach (var nozzle in nozzles) Spray(nozzle, pressure, seconds);
        wetness = Math.Clamp(wetness + (pressure > 0 ? .5f * seconds : -seconds / dries), 0, 1);
        View?[Slot.Glass].Alpha = .75f * wetness;
        Sound(pressure, isWashing, seconds);
    }

    void Spray(Nozzle nozzle, float pressure, float seconds)
    {
        var (from, way) = (nozzle.Thing.WorldPosition, nozzle.Thing.Forward);
        float reach = nozzle.Reach * (.3f + .7f * pressure);
        bool hits = Game.Physics.Ray(from, way, reach, out var hit);
        if (hits) reach = hit.Distance;
        nozzle.Thing.Scale = new(reach);
        nozzle.View[Slot.Glass].Alpha = (hits ? .3f : .16f) * pressure;
        if (Many(.8f)) mist.Emit(from + way * (reach * chance.Between(.35f, .85f)), way * chance.Between(.5f, 1.5f) + Ball() * .3f);
        if (!hits) return;
        var back = way - 2 * Vector3.Dot(way, hit.Normal) * hit.Normal;
        if (Many(18)) splash.Emit(hit.Point + hit.Normal * .03f + Vector3.UnitY * chance.Between(-.3f, .3f), Vector3.Normalize(hit.Normal * .4f + back * chance.Between(.3f, 1) + Ball() * .6f + new Vector3(1e-4f)) * chance.Between(2, 4.5f));
        if (Many(2.4f)) mist.Emit(hit.Point + hit.Normal * .25f + Ball() * .2f, hit.Normal * chance.Between(.3f, .9f) + Ball() * .4f);

        bool Many(float rate) => chance.Between(0, 1) < rate * pressure * seconds * (Game.Stage.Settings.Preset == PicturePreset.Low ? .5f : 1);
    }

    Vector3 Ball() => new(chance.Between(-.6f, .6f), chance.Between(-.6f, .6f), chance.Between(-.6f, .6f));

    void Sound(float pressure, bool isWashing, float seconds)
    {
        spraySound = Approach.Steadily(spraySound, pressure, 2 * seconds);
        pumpSpin = Approach.Steadily(pumpSpin, isWashing ? 1 : 0, seconds / 1.5f);
        railSpeed = Approach.Steadily(railSpeed, seconds > 0 ? Math.Clamp(Math.Abs(Z - lastZ) / seconds / speed, 0, 1) : 0, 4 * seconds);
        lastZ = Z;
        (pump.Pitch, rail.Pitch) = (.55f + .45f * pumpSpin, .7f + .4f * railSpeed);
        Play(spray, .8f * spraySound);
        Play(pump, .6f * pumpSpin * pumpSpin * (3 - 2 * pumpSpin));
        Play(rail, .5f * railSpeed);
    }

    static void Play(SoundSource source, float volume)
    {
        source.Volume = volume;
        if (volume > .001f != source.IsPlaying) { if (volume > .001f) source.Play(); else source.Stop(); }
    }
}
