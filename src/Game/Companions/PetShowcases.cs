/*
 * Builds scenes for looking at the pets: a group on real ground beside the road, and sheets of up
 * to eight frozen poses. States takes the repertoire in slices of eight, Motions takes one needed
 * state at eight moments from 0 to .875, and both hand their poses to Show. Look adds the camera
 * for sheets and group alike.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// The pets by themselves, in each of their states.
static class PetShowcases
{
    /// All four in a meadow, looking up at the photographer.
    [Showcase("pets-together")]
    static void Together(GameHost game)
    {
        const double place = 3700; // metres along the main loop
        // Moves the whole group sideways from the road's point; the husky at .60 stands 8.10 m
        // from it.
        const float aside = 7.5f;
        var layout = Layout.Whole[0];
        var built = new Region(layout.Record, RegionUse.Seen);
        game.Add(built.NewThing());
        var (road, turn) = RoadPilot.Place(layout, place);
        (string Kind, string State, float X, float Z, float Turn, float Size)[] all =
            [("tuxedo cat", "Portrait", -.62f, -.75f, 200, 1.35f), ("shepherd", "Portrait", -.12f, .1f, 160, 1.3f), ("husky", CompanionStates.Stand, .60f, .50f, 196, 1.3f), ("house cat", CompanionStates.Stand, .86f, -.65f, 205, 1.35f)];
        foreach (var one in all)
        {
            var (body, animator, life) = Figures.Pet(one.Kind);
            game.Add(new Thing(one.Kind, body, animator, life) { Position = On(one.X, one.Z), Rotation = Turns.Of(0, one.Turn) * turn, Scale = new(one.Size) });
            // The speed is left alone here, so these pets move on from this moment, unlike those
            // in Show.
            animator.Play(one.State, .2f);
        }
        Look(game, On(.12f, -3.3f) + Vector3.UnitY * .75f, On(.12f, 0) + Vector3.UnitY * .56f, 34);

        // Turns the offset into the road's direction and takes only x and z from the result; the
        // height comes from the built ground, so every paw and the camera follow the slope.
        Vector3 On(float x, float z)
        {
            var at = road + Vector3.Transform(new(aside + x, 0, z), turn);
            return built.Ground.On(at.X, at.Z);
        }
    }

    /// Each state in the middle of its motion.
    [Showcase("pet-state")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> States =>
        from kind in Figures.Pets
        from set in new[] { ("sitting", 0), ("lying", 8), ("walking", 16), ("more", 24) }
        select KeyValuePair.Create<string, Action<GameHost>>($"{kind} {set.Item1}", game =>
            Show(game, kind, Figures.Pet(kind).Animator.Repertoire.States.Skip(set.Item2).Take(8).Select(static (state, i) => (state, .45f, i % 2 == 0 ? 215f : 120f))));

    /// One motion from its beginning to its end.
    [Showcase("pet-motion")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Motions =>
        from kind in Figures.Pets
        from state in CompanionStates.Needed
        select KeyValuePair.Create<string, Action<GameHost>>($"{kind} {state}", game => Show(game, kind, Enumerable.Range(0, 8).Select(i => (state, i / 8f, 215f))));

    static void Show(GameHost game, string kind, IEnumerable<(string State, float Moment, float Turn)> poses)
    {
        // Scales places and camera together, so cats stand closer to each other and still fill the
        // picture as dogs do.
        float wide = kind.EndsWith("cat", StringComparison.Ordinal) ? .62f : 1.25f;
        game.Add(new Thing("Floor", Floor.Round(40)));
        foreach (var (i, (state, moment, turn)) in poses.Index())
        {
            var (body, animator, life) = Figures.Pet(kind);
            // Four to a row, the first row farther from the camera. i / 4 is a whole number: pose
            // 5 of a cat gets x = (1 - 1.5) * .62 = -.31 and z = (1.3 - 1.3) * .62 = 0.
            game.Add(new Thing(state, body, animator, life) { Position = new Vector3(i % 4 - 1.5f, 0, 1.3f - i / 4 * 1.3f) * wide, Angles = new(0, turn, 0) });
            animator.Play(state, moment);
            // Has to follow Play, so that the pose stays at the moment asked for.
            animator.Speed = 0;
        }
        Look(game, new Vector3(0, 2.6f, -5) * wide, new Vector3(0, .2f, .62f) * wide, 21);
    }

    static void Look(GameHost game, Vector3 from, Vector3 what, float field) =>
        game.Add(new Thing("Eye", new Camera { FieldOfView = field, Near = .05f }) { Position = from, Rotation = Turns.Looking(what - from) });
}
