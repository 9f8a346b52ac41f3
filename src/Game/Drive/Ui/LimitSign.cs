using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// The round sign with the speed that is allowed here, in the player's units. Beside a turn that he steers round himself it says what that bears.
public sealed class LimitSign : Layer
{
    const float every = .5f; // seconds
    const int steps = 5; // kilometres an hour

    readonly bool isOfTurn;
    double asked = double.MinValue;
    int limit;

    public LimitSign(float size, Font digits, bool isOfTurn = false)
    {
        this.isOfTurn = isOfTurn;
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
        if (isOfTurn && RoadNavigator.Instance is { } map) limit = (int)Math.Min(limit, MathF.Ceiling(map.TurnLimit / steps) * steps);
        if (UnitFormatter.UseMph) limit = LimitSigns.InMiles(limit);
        return limit;
    }
}
