using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Companions;

/// The pets as they are photographed for their cards: whole, and the face alone.
public static class PetPortraits
{
    const float lens = 16;
    static readonly Vector3 wall = Figures.Hex(0x506A74), floor = Figures.Hex(0x3C5059);

    [Showcase("pet-portrait")]
    public static IEnumerable<KeyValuePair<string, Action<GameHost>>> All =>
        from body in Figures.Pets
        from isFace in new[] { false, true }
        select KeyValuePair.Create<string, Action<GameHost>>(isFace ? body + " face" : body, game => Show(game, body, isFace));

    static void Show(GameHost game, string kind, bool isFace)
    {
        bool isCat = kind.EndsWith("cat", StringComparison.Ordinal);
        game.Stage.Air.ToSun = Vector3.Normalize(new(-.5f, .75f, -.8f));
        var (body, animator, life) = Figures.Pet(kind);
        game.Add(new Thing(kind, body, animator, life) { Angles = new(0, isCat ? 200 : 158, 0) });
        animator.Play("Portrait");
        animator.Speed = 0;

        float high = isCat ? .42f : .95f, middle = isFace ? high * (isCat ? .66f : .70f) : high * .47f, seen = isFace ? high * .62f : high * 1.12f;
        Vector3 from = new(0, middle + high * .16f, -seen / 2 / MathF.Tan(lens * MathF.PI / 360)), what = new(0, middle, 0);
        game.Add(new Thing("Wall", Plain(wall, new(20, 20, .1f), .06f)) { Position = new(0, 0, high * 4) });
        game.Add(new Thing("Ground", Plain(floor, new(20, .1f, 20), 0)) { Position = new(0, -.05f, 0) });
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 60, Near = .05f }) { Position = from, Rotation = Turns.Looking(what - from) });
    }

    static ModelView Plain(Vector3 colour, Vector3 size, float glow)
    {
        var view = new ModelView(Casting.Once($"plain {size}", form => { form.Keep = true; form.With(Slot.Paint); form.Box(Vector3.Zero, size); })) { CastsShadow = false };
        view[Slot.Paint] = new(colour, 0, Glow: glow);
        return view;
    }
}
