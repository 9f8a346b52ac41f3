using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A region's flat figures: the water of its fountains, and butterflies where animals graze.
static class RegionSprites
{
    const int apart = 3; // one of so many pastures has butterflies

    public static SpriteAnimationManager AddTo(Thing region, Region built)
    {
        var (all, animators) = (new Thing("Sprites"), new Group<SpriteAnimator>());
        foreach (var at in built.Fountains) Add(new Vector3(0, 1.85f, 0) + at, new(5.6f, 3.4f), FlipBooks.Water, 14);
        for (int i = 0; i < built.Herds.Count; i += apart)
        {
            var figure = Add(built.Herds[i].Spots[0].At + new Vector3(1.2f, .9f, .7f), new(.13f, .13f), FlipBooks.Butterflies[i % 2], 18);
            figure.Add(new HoverObject { startPosition = figure.Position, hoverHeight = .3f, hoverSpeed = 1.3f + i % 5 * .2f });
        }
        region.Add(all);
        return all.Add(new SpriteAnimationManager { animators = animators });

        Thing Add(Vector3 at, Vector2 size, Sprite[] frames, float rate)
        {
            // a pane is read along its z axis, and the figure's own points at who reads
            var pane = new Pane(size.X, size.Y);
            var figure = all.Add(new Thing("Figure", new Thing("Pane", pane) { Angles = new(0, 180, 0) }) { Position = at });
            animators.Add(figure.Add(new SpriteAnimator { data = new() { renderer = pane, transform = figure, frames = frames, baseFrameRate = rate } }));
            return figure;
        }
    }
}
