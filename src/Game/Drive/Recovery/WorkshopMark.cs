using Roadmirth.Game.Jobs;
using Roadmirth.Models;

namespace Roadmirth.Game.Drive;

/// Turns above the place where a workshop works, so that it is seen from the road.
static class WorkshopMark
{
    static readonly Color colour = new(0xFFBE2E);

    public static Thing New()
    {
        var view = new ModelView(Casting.Once("workshop wrench", Wrench)) { CastsShadow = false, Reach = 220 };
        view[Slot.Paint] = new(colour.AsVector(), .1f, Glow: .3f);
        return new("Markers", new Thing("Wrench", view, new SlowTurn(), new Aside { sign = view }) { Position = new(0, 6, 0), Scale = new(1.5f) });
    }

    /// Never between the player and his truck.
    sealed class Aside : Component
    {
        const float close = 18;
        public required ModelView sign { get; init; }
        protected override void OnLateUpdate() => sign.Enabled = Game.Stage.Eye is not { } eye || Vector3.Distance(eye.Thing.WorldPosition, Thing.WorldPosition) > close;
    }

    /// Open jaws above, a ring below.
    static void Wrench(Forge f)
    {
        f.Keep = true;
        f.Smooth = 1;
        f.With(Slot.Paint);
        f.Box(new(0, 0, 0), new(.3f, 1.5f, .16f), .05f);
        f.Box(new(0, .8f, 0), new(.95f, .34f, .2f), .06f);
        f.Pair(() => f.Box(new(.34f, 1.12f, 0), new(.27f, .5f, .2f), .06f));
        f.Lathe(new(0, -1.05f, -.1f), Vector3.UnitZ, 12, (.2f, 0), (.46f, 0), (.46f, .2f), (.2f, .2f), (.2f, 0));
    }

    [Showcase("workshop-mark")]
    static void Show(GameHost game)
    {
        game.Add(new Thing("Floor", Floor.Round(40)));
        game.Add(New()).Angles = new(0, 50, 0);
        game.Add(new Thing("Truck", new ModelView(Fleet.Get("heron"))) { Position = new(0, 0, -2) });
        game.Add(new Thing("Eye", new Camera { FieldOfView = 46 }) { Position = new(-11, 5, 12), Angles = new(9, 140, 0) });
    }
}
