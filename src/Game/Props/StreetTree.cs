using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A young tree beside a street. A truck fells it: it goes down around its foot, the way it was pushed. It stands again when its
/// region is next loaded.
public sealed class StreetTree(Breakable tree, Scenery scenery) : Component
{
    const float tall = 2, gravity = 9.81f; // metres of trunk

    static readonly SoundClip crack = SoundClip.Get("sounds/tree");

    readonly SoundSource sound = new() { Spatial = 1, Near = 9, Far = 140, Group = SoundGroup.World };
    bool falls;

    public static Thing New(Breakable tree, Scenery scenery) =>
        new(tree.Prop.Name, new Box(tree.Trunk, tall, tree.Trunk) { Centre = new(0, tall / 2, 0), IsTrigger = true }, new StreetTree(tree, scenery))
        { Position = tree.At, Angles = new(0, tree.Heading, 0), Layer = Layers.Triggers };

    protected override void OnEnter(Collider other)
    {
        if (falls || other.Tag != VehicleFactory.Player && other.Tag != VehicleFactory.Trailer || other.Body is not { } truck) return;
        falls = true;
        scenery.Grid.Remove(tree.Prop, tree.At);
        Thing.Scale = new(tree.Scale);
        Thing.Add(new ModelView(Model.Of(tree.Prop)));
        Thing.Add(sound);
        sound.PlayOnce(crack);
        Fall(truck.Velocity with { Y = 0 });
    }

    /// Until its crown lies on the ground.
    async Routine Fall(Vector3 push)
    {
        var (stood, crown) = (Thing.WorldRotation, tree.Prop.Levels[0]);
        var axis = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, push.LengthSquared() > .01f ? push : Thing.Forward));
        float high = crown.Max.Y * tree.Scale, lies = MathF.Atan2(crown.Max.Y, crown.Max.X * .6f), turned = 0, speed = Math.Min(push.Length() / high, 2.5f);
        while (turned < lies)
        {
            await NextFrame;
            speed += 1.5f * gravity / high * MathF.Sin(turned) * Clock.Delta;
            turned = Math.Min(lies, turned + speed * Clock.Delta);
            Thing.WorldRotation = Quaternion.CreateFromAxisAngle(axis, turned) * stood;
        }
    }
}
