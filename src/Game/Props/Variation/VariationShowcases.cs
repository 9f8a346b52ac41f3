/*
 * Builds two equal boards side by side, each with two PlatformLogo components, to compare what
 * these do on either platform. Board adds the finished board to the game and returns both
 * components, so that the caller can apply another platform to them.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

static class VariationShowcases
{
    /// A board that advertises the game for phones: on the left as players see it here, on the right as on the other kind.
    [Showcase("phone-logos")]
    static void Phones(GameHost game)
    {
        game.Add(new Thing("Floor", Floor.Round(12)));
        Board(game, 1.1f);
        // PlatformLogo takes Android by itself when created, so only the second board has to be
        // told, and only after it was built.
        foreach (var logo in Board(game, -1.1f)) logo.Apply(PlatformLogo.Platform.iOS);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 34 }) { Position = new(0, 1.7f, 6.4f), Angles = new(4, 180, 0) });
    }

    static PlatformLogo[] Board(GameHost game, float right)
    {
        var board = new ModelView(Casting.Once("phone board", static f =>
        {
            f.Look(Slot.Paint, 0x8C8F94, .5f);
            f.With(Slot.Paint);
            f.Box(new(0, 1.15f, 0), new(1.5f, 2.1f, .08f), .04f);
            f.Fixed(Slot.Dark, 0x3A3D42);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.Box(new(side * .6f, .1f, 0), new(.1f, .2f, .5f), .02f);
            f.Fixed(Slot.Dark, 0x1E2126);
            f.Box(new(0, 1.2f, .06f), new(.82f, 1.6f, .06f), .03f);
            // Each entry gives a colour, a lower and an upper edge, and a width. The box below
            // takes its middle and height from the edges: .62 and 1.2 give .91 and .58.
            foreach (var (colour, low, high, wide) in (ReadOnlySpan<(uint, float, float, float)>)[(0xF2B872, 1.22f, 1.88f, .72f), (0x6E8C4E, .62f, 1.22f, .72f), (0x55585E, .62f, 1.2f, .2f), (0xF4E9D2, .7f, .84f, .03f), (0xF4E9D2, .94f, 1.08f, .03f), (0xFBE3A6, 1.4f, 1.58f, .18f)])
            {
                f.Fixed(Slot.Trim, colour);
                // Narrower boxes lie farther forward, so those that overlap don't share a plane: a
                // width of .72 gives a depth of about .098, one of .2 gives .105.
                f.Box(new(0, (low + high) / 2, .095f + .002f / wide), new(wide, high - low, .01f));
            }
        }));
        Thing three = Mark("three keys", static f => { for (int i = -1; i < 2; i++) f.Box(new(i * .18f, .5f, .1f), new(.1f, .07f, .02f), .01f); }), one = Mark("one key", static f => f.Box(new(0, .5f, .1f), new(.13f, .13f, .03f), .05f));
        // The two components complement each other: on Android the three keys show and the paint
        // is green, on iOS the single key shows and the paint is blue.
        PlatformLogo paint = new() { objects = new() { three }, materialTargets = [new(board, Slot.Paint)], android = new(material: new(new(.36f, .62f, .38f), .5f)), ios = new(visible: false, new(new(.30f, .46f, .72f), .5f)) },
            other = new() { objects = new() { one }, android = new(visible: false) };
        game.Add(new Thing("Board", board, three, one, paint, new Thing("Other", other)) { Position = new(right, 0, 0) });
        return [paint, other];
    }

    /// <summary>
    /// The colour is set before the given shape is built, so both marks get the same one.
    /// </summary>
    static Thing Mark(string name, Action<Forge> build) => new(name, new ModelView(Casting.Once(name, f =>
    {
        f.Fixed(Slot.Trim, 0xF4E9D2);
        build(f);
    })));
}
