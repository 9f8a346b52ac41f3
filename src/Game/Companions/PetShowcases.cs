using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Companions;

/// The pets by themselves, in each of their states.
static class PetShowcases
{
    const float lens = 24;

    /// All four beside each other.
    [Showcase("pets-together")]
    static void Together(GameHost game)
    {
        game.Add(new Thing("Floor", Floor.Round(40)));
        (string Kind, string State, float Moment, float X, float Z, float Turn, float Size)[] all =
            [("tuxedo cat", CompanionStates.Sit, .2f, .95f, .1f, 190, 1.2f), ("shepherd", CompanionStates.Petted, .30f, .28f, .1f, 176, 1.3f), ("husky", CompanionStates.Stand, .2f, -.55f, 0, 150, 1.3f), ("house cat", CompanionStates.Stand, .1f, -1.15f, .5f, 215, 1.2f)];
        foreach (var one in all)
        {
            var (body, animator, life) = Figures.Pet(one.Kind);
            game.Add(new Thing(one.Kind, body, animator, life) { Position = new(-one.X, 0, one.Z), Angles = new(0, one.Turn, 0), Scale = new(one.Size) });
            animator.Play(one.State, one.Moment);
        }
        Look(game, new(0, .75f, -4.6f), new(0, .42f, 0));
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
        float wide = kind.EndsWith("cat", StringComparison.Ordinal) ? .62f : 1.25f;
        game.Add(new Thing("Floor", Floor.Round(40)));
        foreach (var (i, (state, moment, turn)) in poses.Index())
        {
            var (body, animator, life) = Figures.Pet(kind);
            game.Add(new Thing(state, body, animator, life) { Position = new Vector3(i % 4 - 1.5f, 0, 1.3f - i / 4 * 1.3f) * wide, Angles = new(0, turn, 0) });
            animator.Play(state, moment);
            animator.Speed = 0;
        }
        Look(game, new Vector3(0, 2.6f, -5) * wide, new Vector3(0, .2f, .62f) * wide, 21);
    }

    static void Look(GameHost game, Vector3 from, Vector3 what, float field = lens) =>
        game.Add(new Thing("Eye", new Camera { FieldOfView = field, Near = .05f }) { Position = from, Rotation = Turns.Looking(what - from) });
}
