/*
 * Builds two extras that a film can put on its stage: a truck wash whose gantry turns round
 * whenever it reaches its goal, and a pet placed by metres along the way and metres beside it.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Monetization;

/// A wash at work: its gantry rolls over the truck, there and back.
sealed class FilmWash : Component
{
    const float travel = 8;
    WashGantry gantry = null!;
    float goal = travel;

    public static Thing New(Pose bay)
    {
        var view = new ModelView(Works.Get("truck wash"));
        var wash = new FilmWash { gantry = new(-travel) { View = view } };
        return new("Wash", view, wash.gantry, wash) { Position = bay.At, Angles = new(0, (float)bay.Heading, 0) };
    }

    protected override void OnUpdate()
    {
        // True from RollTo flips the sign: after 8 the goal is -8, and the next update rolls back.
        if (gantry.RollTo(goal, Clock.Delta)) goal = -goal;
        gantry.Work(1, isWashing: true, Clock.Delta);
    }
}

/// Somebody who waits beside the road.
static class FilmPet
{
    public static Thing New(Film film, double metres, float aside)
    {
        // The offset runs along the way's own X axis, so a negative one puts the pet on the other
        // side, and on a banked stretch its height follows the tilt.
        var (at, turn) = film.Place(metres);
        var (body, animator, life) = Figures.Pet("shepherd");
        return new("Pet", body, animator, life) { Position = at + Vector3.Transform(Vector3.UnitX, turn) * aside, Rotation = turn * Turns.Of(0, -130) };
    }
}
