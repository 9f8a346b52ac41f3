/*
 * Moves a stream of drops to the can's spout in each late update and turns it on or off by the
 * state of the holder's animation. Of makes the stream and its component together, for
 * RegionPeople to hang on the person.
 */
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Props;

/// Water runs out of the can in somebody's hand while he holds it aslant.
[Order(110)]
sealed class WateringCan(string kind, BodyView body, Animator animator, Particles water) : Component
{
    const float begins = .15f, ends = .8f; // of the motion

    public static Thing Of(string kind, BodyView body, Animator animator)
    {
        var water = new Particles
        {
            Rate = 0, Life = (.34f, .4f), Size = (.03f, .055f), Speed = (.5f, .8f), Opening = 9, Radius = .02f, Colour = new(.72f, .87f, .95f), OtherColour = new(.90f, .96f, 1), Density = .95f, Rise = -9.8f, Drag = .05f, Reach = 45,
        };
        return new Thing("Water", water, new WateringCan(kind, body, animator, water)) { Angles = new(20, 0, 0) };
    }

    protected override void OnLateUpdate()
    {
        Thing.Position = Figures.Spout(kind, body);
        // Both bounds are excluded: at moment .5 it runs, at .15 not yet. A coming next state,
        // too, stops it at once.
        water.Rate = body.Shown >= 0 && animator is { Enabled: true, Next: null, Current: { State: "Water", Moment: > begins and < ends } } ? 130 : 0;
    }
}
