namespace Roadmirth.World;

static class StrapShowcase
{
    /// Planks and a digger from close by.
    [Showcase("straps")]
    static void Show(GameHost game)
    {
        game.Add(new Thing("Planks", new ModelView(Fleet.Get("planks"))) { Position = new(-1.9f, .1f, 0) });
        game.Add(new Thing("Digger", new ModelView(Fleet.Get("digger"))) { Position = new(1.9f, .1f, 3.2f), Angles = new(0, -14, 0) });
        game.Add(new Thing("Eye", new Camera { FieldOfView = 42 }) { Position = new(1.2f, 2.9f, 10.6f), Angles = new(13, 192, 0) });
    }
}
