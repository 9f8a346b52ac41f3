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
        select KeyValuePair.Create<string, Action<GameHost>>($"{kind} {set.Item1}", game => Show(game, kind, set.Item2));

    static void Show(GameHost game, string kind, int first)
    {
        float wide = kind.EndsWith("cat", StringComparison.Ordinal) ? .62f : 1.25f;
        game.Add(new Thing("Floor", Floor.Round(40)));
        string[] states = [.. Figures.Pet(kind).Animator.Repertoire.States.Skip(first).Take(8)];
        for (int i = 0; i < states.Length; i++)
        {
            var (body, animator, life) = Figures.Pet(kind);
            game.Add(new Thing(states[i], body, animator, life) { Position = new Vector3(i % 4 - 1.5f, 0, 1.3f - i / 4 * 1.3f) * wide, Angles = new(0, i % 2 == 0 ? 215 : 120, 0) });
            animator.Play(states[i], .45f);
            animator.Speed = 0;
        }
        Look(game, new Vector3(0, 2.6f, -5) * wide, new Vector3(0, .2f, .5f) * wide, 30);
    }

    static void Look(GameHost game, Vector3 from, Vector3 what, float field = lens) =>
        game.Add(new Thing("Eye", new Camera { FieldOfView = field, Near = .05f }) { Position = from, Rotation = Turns.Looking(what - from) });
}
