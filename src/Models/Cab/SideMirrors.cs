using Roadmirth.Ui;

namespace Roadmirth.Models;

/// The mirrors on one side of a truck, a tall one and on most bonnets a small round one, and the camera that draws what both show.
sealed class SideMirrors
{
    /// Degrees; the share of the tall mirror, at its inner edge, that shows his own trailer; lines.
    const float lens = 44, own = .3f;
    const int lines = 256;
    /// Pictures from one to the next while he has but the small one in view: it is hardly larger than a dial.
    const int few = 9;
    /// What a pane without a picture of its own shows: a little sky over a little land.
    static readonly Lazy<Picture> dull = new(static () => CabinView.Shades([new(0xFF7C9BB4), new(0xFFB4C2C8), new(0xFF6F7A70), new(0xFF59645A)], [0, .52f, .6f, 1]));

    readonly Camera camera;
    readonly Picture picture;
    readonly Pane tall;
    Pane? round { get => field.IfAlive; }
    bool isLive;

    /// "left" or "right".
    public string Side { get; }

    public SideMirrors(string side, in Socket place, in Socket? bonnet, Thing cab)
    {
        Side = side;
        float share = place.Span.X / place.Span.Y, outwards = MathF.Atan(share * (1 - 2 * own) * MathF.Tan(lens / 2 * Deg)) / Deg;
        picture = new((int)(lines * share), lines);
        camera = new() { Into = picture, Rank = -10, Sees = 1 | CabinView.InMirrors, FieldOfView = lens, ThingsUntil = 300 };
        cab.Add(new Thing("Mirror camera " + side, camera) { Position = place.At - new Vector3(0, 0, .2f), Angles = new(5, 180 + (side == "left" ? 1 : -1) * outwards, 0) });
        tall = Hang(place, 1, isRound: false);
        if (bonnet is { } small) round = Hang(small, share, isRound: true);

        Pane Hang(in Socket socket, float high, bool isRound)
        {
            var pane = new Pane(socket.Span.X, socket.Span.Y) { Part = new(1, (1 - high) / 2, 0, (1 + high) / 2), IsRound = isRound, IsInside = true };
            cab.Add(new Thing(socket.Name, pane) { Position = socket.At, Rotation = Turns.Looking(-socket.Forward) });
            return pane;
        }
    }

    /// See CabinView.ShowMirror.
    public void Show(int every)
    {
        (camera.Thing.Active, camera.Every, isLive) = (every > 0, every, every == CabinView.Live);
        camera.Shoot(); // else it stays black until its turn comes
        Paint(tall);
        if (round != null) Paint(round);

        void Paint(Pane pane) => (pane.Picture, pane.Shines) = every > 0 ? (picture, 1) : (dull.Value, 0);
    }

    /// Call it once a frame: what he looks at moves as smoothly as the road ahead, and nothing is drawn behind his back.
    public void Watch(Stage stage)
    {
        if (isLive && stage.Eye is { } eye) camera.Every = IsInView(tall) ? CabinView.Live : round != null && IsInView(round) ? few : CabinView.Rarely;

        bool IsInView(Pane pane)
        {
            var at = eye.Thing.ToLocal(pane.Thing.WorldPosition);
            return MathF.Abs(at.X) < at.Z * MathF.Tan(eye.FieldOfView / 2 * Deg) * stage.Window.Width / stage.Window.Height + pane.Width;
        }
    }
}
