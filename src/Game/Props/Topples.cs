using Roadmirth.Game.Environment;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Something upright that a truck fells: it goes down around its foot, the way it was pushed. It stands again when its region is
/// next loaded.
public sealed class Topples(SoundClip sound, float mass, float high, float wide, Func<Thing, Thing> begin) : Component
{
    const float gravity = 9.81f;

    static readonly SoundClip crack = SoundClip.Get("sounds/tree"), bang = SoundClip.Get("sounds/crash");
    static readonly uint vehicles = Layers.Player.Mask | Layers.Trailer.Mask | Layers.Traffic.Mask;

    readonly SoundSource source = new() { Spatial = 1, Near = 9, Far = 140, Group = SoundGroup.World };
    bool falls;

    /// A young tree beside a street, or a lamp, which goes out: only its trunk is in the way.
    public static Thing Tree(Breakable tree, Scenery scenery)
    {
        const float tall = 2; // metres of trunk
        var crown = tree.Prop.Levels[0].Max;
        bool isLamp = tree.Mass > 0;
        return new(tree.Prop.Name, new Box(tree.Trunk, tall, tree.Trunk) { Centre = new(0, tall / 2, 0), IsTrigger = true },
            new Topples(isLamp ? bang : crack, tree.Mass, crown.Y * tree.Scale, crown.X * tree.Scale, Show)) { Position = tree.At, Angles = new(0, tree.Heading, 0), Layer = Layers.Triggers, Tag = Tags.Breaks };

        Thing Show(Thing stands)
        {
            scenery.Grid.Remove(tree.Prop, tree.At);
            if (isLamp) RegionLamps.PutOut(scenery, tree.At + Vector3.UnitY * crown.Y);
            stands.Scale = new(tree.Scale);
            stands.Add(new ModelView(Model.Of(tree.Prop)));
            return stands;
        }
    }

    /// A notice board, which stops who walks but no truck.
    public static Thing Board(Thing board)
    {
        const float high = 3.4f, thick = .4f, mass = 300;
        var size = new Vector3(3.6f, high, thick);
        var solid = board.Add(new Thing("Solid", new Box(size.X, size.Y, size.Z) { Centre = new(0, high / 2, 0), Ignores = vehicles }));
        return new(board.Name + "Falls", new Box(size.X, size.Y, size.Z) { Centre = new(0, high / 2, 0), IsTrigger = true }, new Topples(bang, mass, high, thick, _ =>
        {
            solid.Destroy();
            return board;
        })) { Position = board.Position, Rotation = board.Rotation, Layer = Layers.Triggers };
    }

    protected override void OnCreated() => Thing.Add(source);

    protected override void OnEnter(Collider other)
    {
        if (falls || other.Tag != VehicleFactory.Player && other.Tag != VehicleFactory.Trailer || other.Body is not { } truck) return;
        falls = true;
        source.PlayOnce(sound);
        var push = truck.Velocity with { Y = 0 };
        if (mass > 0) truck.Thing.Get<VehicleController>()?.PushOver(mass);
        Fall(begin(Thing), push);
    }

    /// Until it lies on the ground, a tree on its crown.
    async Routine Fall(Thing what, Vector3 push)
    {
        var stood = what.WorldRotation;
        var axis = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, push.LengthSquared() > .01f ? push : Thing.Forward));
        float lies = MathF.Atan2(high, wide * .6f), turned = 0, speed = Math.Min(push.Length() / high, 2.5f);
        while (turned < lies)
        {
            await NextFrame;
            speed += 1.5f * gravity / high * MathF.Sin(turned) * Clock.Delta;
            turned = Math.Min(lies, turned + speed * Clock.Delta);
            what.IfAlive?.WorldRotation = Quaternion.CreateFromAxisAngle(axis, turned) * stood;
        }
    }
}
