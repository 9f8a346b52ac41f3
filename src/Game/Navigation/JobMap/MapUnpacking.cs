using System.Threading;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// Brings the maps' pictures to the graphics card, one after the other and before the player asks for them: all at once they
/// would hold up the first map that opens. Goes when it is done.
public sealed class MapUnpacking : Component
{
    const float every = .25f;
    readonly CanvasView view = new();

    protected override void OnStart() => Unpack();

    async Routine Unpack()
    {
        bool isKnown = false;
        Game.Assets.Background(() =>
        {
            _ = WorldMap.Pages; // all roads of the country are drawn up for them
            Volatile.Write(ref isKnown, true);
        });
        await Until(() => Volatile.Read(ref isKnown) && MapSurroundings.Ground.IsCompletedSuccessfully);
        Thing.Add(view);
        var speck = new Speck();
        view.Canvas.Open(new Corner(speck));
        foreach (var picture in WorldMap.Pages.SelectMany(page => new[] { page.Plain, page.Picture }).Append(MapSurroundings.Ground.Result))
        {
            speck.Shown = picture;
            await RealSeconds(every);
        }
        Thing.Destroy();
    }

    sealed class Corner : Screen
    {
        public Corner(Node speck) => (Modal, Content) = (false, new Layer(speck.Size(1, 1).Pin(start: 0, top: 0)).Opacity(.01f).Untouchable());
        public override void Arrive() { }
        public override bool Press(Key key) => false;
    }

    sealed class Speck : Drawn
    {
        public Picture? Shown { get; set => Change(ref field, value, Spoils.Picture); }
        protected override void Draw(Pen pen) { if (Shown is { } picture) pen.Window(picture, new(0, 0, 1, 1), default, 1); }
    }
}
