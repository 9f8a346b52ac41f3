using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What rolls, sprays and sounds in a truck wash. Each jet ends where it meets something.
public sealed class WashGantry(float parkedAt) : Component
{
    const float speed = 3, acceleration = 2.5f, dries = 45, waterSpeed = 24;
    static readonly (float Spread, float Reach) side = (.445f, 2.2f), top = (.364f, 4.6f);
    static readonly Vector3 water = new(.93f, .97f, 1);

    readonly record struct Nozzle(Vector3 At, Vector3 Way, Vector3 Across, float Spread, float Reach);

    readonly List<Nozzle> nozzles = [];
    readonly Particles jets = new() { IsPlaying = false, Shape = ParticleShape.Streak, Most = 1200, Size = (.006f, .014f), Growth = .15f, Colour = water, Density = .5f, Drag = 0 },
        splash = new() { IsPlaying = false, Shape = ParticleShape.Streak, Most = 700, Life = (.25f, .5f), Size = (.006f, .014f), Colour = water, Density = .6f, Rise = -8, Drag = .5f },
        mist = new() { IsPlaying = false, Most = 260, Life = (.7f, 1.6f), Size = (.22f, .45f), Growth = .5f, Colour = water, Density = .22f, Rise = -.3f };
    readonly Beam lamp = new() { Strength = 0, Reach = 13, Angle = 180, Colour = new(.86f, .94f, 1) };
    readonly SoundSource spray = Loop("wash-jets", .8f), pump = Loop("wash-pump", .6f), rail = Loop("wash-rails", .5f);
    readonly Chance chance = new(11);

    readonly Thing rolling = new("Gantry");
    float velocity, lastZ = parkedAt, spraySound, pumpSpin, railSpeed, wetness;

    public ModelView? View { get => field.IfAlive; set; }
    public float Z { get; private set; } = parkedAt;

    static SoundSource Loop(string name, float volume) => new() { Clip = SoundClip.Get("sounds/" + name), Loops = true, Spatial = 1, Near = 8, Far = 120, Volume = volume };

    protected override void OnCreated()
    {
        foreach (var part in (ReadOnlySpan<Component>)[jets, splash, mist]) Thing.Add(new Thing("Water", part));
        foreach (var part in (ReadOnlySpan<Component>)[spray, pump, rail]) Thing.Add(new Thing("Sound", part));
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) rolling.Add(new Thing("Leg", new Box(.5f, 5, 2.2f)) { Position = new(s * 2.75f, 2.5f, 0), Layer = Layers.BoundaryStopper }); // the camera looks past them
        rolling.Add(new Thing("Lamp", lamp) { Position = new(0, 4.7f, -2) });
        Thing.Add(rolling);
        View!.IsFrame = true;
        foreach (var socket in View.Model.Sockets)
        {
            if (socket.Name != "jet") continue;
            bool isAbove = socket.Forward.Y < -.5f;
            var (spread, reach) = isAbove ? top : side;
            nozzles.Add(new(socket.At, socket.Forward, isAbove ? Vector3.UnitX : Vector3.UnitY, spread, reach));
        }
        Place(Z);
    }

    public void Place(float z)
    {
        Z = z;
        rolling.Position = new(0, 0, z);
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
        if (pressure > .01f) foreach (var nozzle in nozzles) Spray(nozzle, pressure, seconds);
        wetness = Math.Clamp(wetness + (pressure > 0 ? .5f * seconds : -seconds / dries), 0, 1);
        View?[Slot.Glass].Alpha = .75f * wetness;
        View?[Slot.Paint3].Glow = .12f * Game.Stage.Air.Dark;
        Sound(pressure, isWashing, seconds);
        lamp.Strength = .5f * pumpSpin;
    }

    void Spray(in Nozzle nozzle, float pressure, float seconds)
    {
        Vector3 from = rolling.ToWorld(nozzle.At), way = Vector3.TransformNormal(nozzle.Way, rolling.World), across = Vector3.TransformNormal(nozzle.Across, rolling.World);
        float reach = nozzle.Reach * (.3f + .7f * pressure), amount = pressure * seconds * (Game.Stage.Settings.Preset == PicturePreset.Low ? .5f : 1);
        bool hits = Game.Physics.Ray(from, way, reach, out var hit);
        if (hits) reach = hit.Distance;
        float wide = nozzle.Spread * reach;
        for (int i = Many(420); i > 0; i--)
        {
            // born anywhere within the last frame, or slow machines would show rings
            var along = (way + across * chance.Between(-nozzle.Spread, nozzle.Spread)) * waterSpeed;
            float late = chance.Between(0, Math.Min(seconds, reach / waterSpeed));
            jets.Emit(from + along * late, along, reach / waterSpeed - late + .02f);
        }
        for (int i = Many(2); i > 0; i--) mist.Emit(from + way * (reach * chance.Between(.35f, .85f)) + across * chance.Between(-wide, wide) * .5f, way * chance.Between(.5f, 1.5f) + Ball() * .3f);
        if (!hits) return;
        var back = way - 2 * Vector3.Dot(way, hit.Normal) * hit.Normal;
        for (int i = Many(45); i > 0; i--)
            splash.Emit(hit.Point + hit.Normal * .03f + across * chance.Between(-wide, wide) * .8f, Vector3.Normalize(hit.Normal * .4f + back * chance.Between(.3f, 1) + Ball() + new Vector3(1e-4f)) * chance.Between(2, 4.5f));
        for (int i = Many(5); i > 0; i--) mist.Emit(hit.Point + hit.Normal * .25f + Ball() * .3f, hit.Normal * chance.Between(.3f, .9f) + Ball() * .6f);

        int Many(float rate) => (int)(rate * amount + chance.Between(0, 1));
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
        Play(pump, .6f * Ease.Smooth(pumpSpin));
        Play(rail, .5f * railSpeed);
    }

    static void Play(SoundSource source, float volume)
    {
        source.Volume = volume;
        if (volume > .001f != source.IsPlaying) { if (volume > .001f) source.Play(); else source.Stop(); }
    }
}
