using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// The next turn, or the goal, with a bar that shortens on the way there. Nobody could brake by a number: the world is
/// smaller than its miles. Who is beside the road reads where it lies.
public sealed class TurnAhead : Layer
{
    const float far = 250, steps = 50; // metres; how fine the bar is
    static readonly Font says = new(14, 18, 700);
    static readonly Words turnLeft = Words.Of("route.left"), turnRight = Words.Of("route.right");
    public static readonly Words Back = Words.Of("route.back");

    static RoadNavigator? Map => RoadNavigator.Instance;

    /// In words, too, where there is room for them.
    public TurnAhead(float icon, float bar, Color ink, Color goal, bool speaks = false)
    {
        var (left, right, flag, length) = (new Sign("turn-left", icon).In(ink), new Sign("turn-right", icon).In(ink), new Sign("flag", icon).In(goal), new Bar(ink));
        var (road, text, onFirst) = (new Needle { Ink = goal }, new Text("", says).In(ink).Whole(), new Needle { Ink = ink });
        Add(new Row(10, onFirst.Size(icon * .7f, icon), left, right, flag, road.Size(icon, icon), speaks ? new Column(5, text, length.Width(bar)).Packed(Align.Center) : length.Width(bar)));
        this.Unmirrored().Poll(static () => Map is { HasRoute: true, IsAtTrailer: false } map ? (map.Next.Way, map.Next.IsTarget, map.Next.IsBeyond, IsBeside: map.WayBack != null, Left: (int)MathF.Ceiling(Math.Min(1, map.Next.Metres / far) * steps)) : default((TurnWay Way, bool IsTarget, bool IsBeyond, bool IsBeside, int Left)?), (part, next) =>
        {
            bool isBeside = next is { IsBeside: true }, isTarget = !isBeside && next is { IsTarget: true }, turns = !isBeside && !isTarget;
            part.Visible = isBeside || isTarget || next is { Way: TurnWay.Left or TurnWay.Right } && (!speaks || next?.Left < steps); // one that is miles away isn't his next
            (road.Visible, flag.Visible, left.Visible, right.Visible) = (isBeside, isTarget, turns && next is { Way: TurnWay.Left }, turns && next is { Way: TurnWay.Right });
            onFirst.Visible = turns && next is { IsBeyond: true }; // not at the first junction
            (text.Visible, text.Words) = (!isTarget, isBeside ? Back : next is { Way: TurnWay.Left } ? turnLeft : turnRight);
            (length.Visible, length.Value) = (!isBeside, (next?.Left ?? 0) / steps);
        });
        road.Poll(static () => Map is { WayBack: { } way } map && map.FindPlayer(out var here, out float heading) ? MathF.Round((Bearing.Of(way - here) - heading) * 20) / 20 : 0, static (needle, turn) => needle.Turn = turn);
    }

    /// An arrow that points anywhere: up is ahead.
    sealed class Needle : Drawn
    {
        public Color Ink { get; init; }
        public float Turn { get; set => Change(ref field, value, Spoils.Picture); }

        protected override void Draw(Pen pen)
        {
            var (middle, (sin, cos), size) = (new Vector2(Place.Width, Place.Height) / 2, MathF.SinCos(Turn), Place.Height * .42f);
            Vector2 At(float right, float up) => middle + size * new Vector2(right * cos + up * sin, right * sin - up * cos);
            pen.Path([At(0, -1), At(0, 1)], 3, Ink);
            pen.Path([At(-.75f, .25f), At(0, 1), At(.75f, .25f)], 3, Ink);
        }
    }
}

/// The round sign with the speed that is allowed here, in the player's units.
public sealed class LimitSign : Layer
{
    const float every = .5f; // seconds

    double asked = double.MinValue;
    int limit;

    public LimitSign(float size, Font digits)
    {
        Add(new Text("", digits).In(new(0x1B1A1E)).Aligned(Align.Center).Whole().Show(Limit, static limit => limit.ToString(GameHost.Current.Texts.Culture)).Pin());
        this.Size(size, size).Looks(new Ui.Skin(new Paint { Fill = new(0xFFFFFF), Radius = size / 2, Line = new(0xD8301F), LineWidth = size / 9 })).Untouchable()
            .Poll(Limit, static (sign, limit) => sign.Visible = limit > 0);
    }

    /// Finding the road takes a while: not in each frame.
    int Limit()
    {
        double now = GameHost.Current.Clock.RealNow;
        if (now - asked < every) return limit;
        (asked, limit) = (now, RoadNavigator.Instance?.Signs().Limit ?? 0);
        if (UnitFormatter.UseMph) limit = LimitSigns.InMiles(limit);
        return limit;
    }
}
