/*
 * Sets up three still scenes with pets, from which the slides of the promo card are taken. All
 * maps each scene's number to an action, and each action gives Stage a region, a place, a point to
 * look at, an hour and the actors. Stage puts the player there first, then measures from his eyes
 * where the pets and the camera go, and at last switches off the canvases so that they don't cover
 * the picture.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Monetization;

/// Scenes of the maker's other game, in which dogs and cats run a farm. Their pictures are the slides of its card:
/// `./play --picture pelliwag-1 FILE.png --size 960x540`, each kept as pictures/store/pelliwag-1.webp.
static class SiblingScenes
{
    /// <summary>
    /// Side and Ahead are distances from the player's eyes across and along the view. Turned is
    /// added to the heading of the view, so 180 turns a pet right round.
    /// </summary>
    readonly record struct Actor(string Kind, string State, float Moment, float Side, float Ahead, float Turned);

    [Showcase("pelliwag")]
    static Dictionary<string, Action<GameHost>> All => new()
    {
        ["1"] = static game => Stage(game, "WorldRegion3", new(-517, 0, -269.5f), new(-528, .2f, -242), 8,
            new("shepherd", CompanionStates.Run, .1f, -1.1f, 4.2f, 60), new("husky", CompanionStates.Run, .45f, .7f, 5.2f, 70), new("house cat", CompanionStates.Sit, .2f, 1.6f, 3.4f, 200)),
        ["2"] = static game => Stage(game, "WorldRegion3", new(297, 0, -19), new(330, 8, 0), 19,
            new("tuxedo cat", CompanionStates.Sit, .2f, -.8f, 2.6f, 170), new("shepherd", CompanionStates.Stand, .2f, .6f, 3.2f, 205)),
        ["3"] = static game =>
        {
            var town = Layout.Whole[0].Record.Towns[0]; // at its fountain
            Stage(game, "WorldRegion1", new((float)town.X, 0, (float)town.Z - 9), new((float)town.X, 1.6f, (float)town.Z), 10,
                new("husky", CompanionStates.Bark, .3f, -1, 2.9f, 160), new("house cat", CompanionStates.Walk, .3f, .1f, 2.5f, 110), new("shepherd", CompanionStates.Sit, .9f, 1.2f, 3, 205));
        },
    };

    static void Stage(GameHost game, string region, Vector3 at, Vector3 to, float hour, params Actor[] actors)
    {
        // Has to come first, since the places below are measured from the walker's eyes.
        LifeShowcases.StandAt(game, region, at, to, hour);
        var eyes = game.Find<Walker>()!.Eyes.Thing;
        // Height is taken out before normalising, so Ahead measures level distance even when the
        // eyes look up or down.
        var ahead = Vector3.Normalize(Vector3.Transform(Vector3.UnitZ, eyes.WorldRotation) with { Y = 0 });
        // The side is the view turned by a quarter: (0, 0, 1) gives (1, 0, 0). Despite its name,
        // ground is the position of the eyes, and the ray below finds the real ground for each
        // pet.
        Vector3 side = new(ahead.Z, 0, -ahead.X), ground = eyes.WorldPosition;
        float facing = Turns.Angles(Turns.Looking(ahead)).Y;
        foreach (var actor in actors)
        {
            var (body, animator, life) = Figures.Pet(actor.Kind);
            var place = ground + side * actor.Side + ahead * actor.Ahead;
            // Begins 3 above eye height, so that ground rising a little above the eyes is found
            // too. Without a hit the pet stays at eye height.
            if (game.Physics.Ray(place + Vector3.UnitY * 3, -Vector3.UnitY, 20, out var hit, Layers.Ground)) place = hit.Point;
            game.Add(new Thing(actor.Kind, body, animator, life) { Position = place, Angles = new(0, facing + actor.Turned, 0), Scale = new(1.5f) });
            animator.Play(actor.State, actor.Moment);
            // Holds the pose at the actor's moment, so the picture doesn't depend on when it is
            // taken.
            animator.Speed = 0;
        }
        game.Add(new Thing("Eye", new Camera { FieldOfView = 46, Rank = 200 }) { Position = ground - Vector3.UnitY * .75f, Rotation = Turns.Looking(ahead - Vector3.UnitY * .06f) });
        // Goes through a copy, so switching views off can't disturb the loop.
        foreach (var view in game.Stage.Canvases.ToArray()) view.Enabled = false;
    }
}
