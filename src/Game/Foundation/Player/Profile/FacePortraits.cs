using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Foundation;

/// The twelve faces as they are photographed for the players' profiles, each before a wall of its own.
public static class FacePortraits
{
    const float lens = 16, turned = 24;

    [Showcase("face")]
    public static IEnumerable<KeyValuePair<string, Action<GameHost>>> All => Sitters.Names.Select(static name => KeyValuePair.Create<string, Action<GameHost>>(name, game => Show(game, name)));

    static void Show(GameHost game, string name)
    {
        game.Stage.Air.ToSun = Vector3.Normalize(new(-.55f, .6f, -.8f));
        var (body, animator) = Sitters.Get(name);
        game.Add(new Thing(name, body, animator) { Angles = new(0, 180 + turned, 0) });
        var (low, high) = Sitters.Frame(name);
        float far = (high - low) / 2 / MathF.Tan(lens * MathF.PI / 360);
        var wall = new ModelView(Casting.Once("wall", static f => { f.Keep = true; f.With(Slot.Paint); f.Box(Vector3.Zero, new(20, 20, .1f)); })) { CastsShadow = false };
        wall[Slot.Paint] = new(Sitters.Wall(name), 0, Glow: .35f);
        game.Add(new Thing("Wall", wall) { Position = new(0, 0, 4) });
        game.Add(new Thing("Eye", new Camera { FieldOfView = lens, Far = 60 }) { Position = new(0, (low + high) / 2, -far) });
    }
}
