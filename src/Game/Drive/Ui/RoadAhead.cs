using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// The next turn, or the goal, with a bar that shortens on the way there. Nobody could brake by a number: the world is
/// smaller than its miles.
public sealed class TurnAhead : Layer
{
    const float far = 250, steps = 50; // metres; how fine the bar is

    static RoadNavigator? Map => RoadNavigator.Instance;

    public TurnAhead(float icon, float bar, Color ink, Color goal)
    {
        var (left, right, flag, length) = (new Sign("turn-left", icon).In(ink), new Sign("turn-right", icon).In(ink), new Sign("flag", icon).In(goal), new Bar(ink));
        Add(new Row(10, left, right, flag, length.Width(bar)));
        this.Unmirrored().Poll(static () => Map is { HasRoute: true, IsAtTrailer: false } map ? (map.Next.Way, map.Next.IsTarget, Left: (int)MathF.Ceiling(Math.Min(1, map.Next.Metres / far) * steps)) : default((TurnWay Way, bool IsTarget, int Left)?), (part, next) =>
        {
            part.Visible = next is { IsTarget: true } or { Way: TurnWay.Left or TurnWay.Right };
            (flag.Visible, left.Visible, right.Visible) = (next?.IsTarget == true, next is { IsTarget: false, Way: TurnWay.Left }, next is { IsTarget: false, Way: TurnWay.Right });
            length.Value = (next?.Left ?? 0) / steps;
        });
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
