using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What to do next, and how soon, in the same miles as what is left of the trip: two measures side by side would contradict each
/// other. Who is beside the road reads where it lies.
public sealed class TurnAhead : Layer
{
    const int far = 500, now = 4; // metres: his next turn; the one that he is in
    static readonly Font says = new(14, 18, 700), counts = new(16, 20, 800, 0, true);
    public static readonly Words Back = Words.Of("route.back"), Around = Words.Of("route.around");

    enum Advice { None, Left, Right, Around, Road, Goal }
    static readonly (Icon? Icon, Words Says)[] all =
        [(null, ""), (Icon.Named("turn-left"), Words.Of("route.left")), (Icon.Named("turn-right"), Words.Of("route.right")), (Icon.Named("turn-around"), Around), (null, Back), (Icon.Named("flag"), "")];

    static RoadNavigator? Map => RoadNavigator.Instance;

    /// Backwards left and right are elsewhere.
    static Advice Next => Map is not { HasRoute: true, IsAtTrailer: false } map || VehicleManager.Instance?.ActiveVehicle?.vc is { Powertrain.Transmission.Direction: < 0 } ? Advice.None
        : map.WayBack != null ? Advice.Road
        : map.Next switch { { IsBehind: true } => Advice.Around, { IsTarget: true } => Advice.Goal, { Way: TurnWay.Left } => Advice.Left, { Way: TurnWay.Right } => Advice.Right, _ => Advice.None };

    /// What is left to where he has to turn off.
    public static Text Left() => new Text("", new(19, 24, 800, 0, true)).In(Look.Road).Whole().Show(static () => Rounded(Map?.AsksIn ?? 0), static metres => metres > 0 ? WorldScale.Distance(metres) : "");

    /// The sign that asks him to turn counts to where he turns the wheel, and so does the map meanwhile.
    static float ToTurn => Map is { Asks: not null } asking ? asking.AsksIn : Map?.Next.Metres ?? 0;

    static int Rounded(float metres) => (int)Math.Min(far, metres) / now * now;

    /// In words, too, where there is room for them.
    public TurnAhead(float icon, Color ink, Color goal, bool speaks = false)
    {
        var (sign, text, metres) = (new Sign("flag", icon), new Text("", says).In(ink).Fits(), new Text("", counts).In(goal).Whole());
        var (road, onFirst) = (new Needle { Ink = goal }, new Needle { Ink = ink });
        Add(new Row(10, onFirst.Size(icon * .7f, icon), sign, road.Size(icon, icon), speaks ? text.Grow() : null, metres));
        this.Unmirrored().Poll(static () => (Does: Next, IsBeyond: Map?.Next.IsBeyond == true, Metres: Rounded(ToTurn), IsTold: WaitSign.Instance is { TellsTurn: true } || Map is { TurnsInto: >= 0, IsTurning: true }, UnitFormatter.UseMiles), (part, next) =>
        {
            bool turns = next.Does is Advice.Left or Advice.Right, isFar = next.Metres >= far;
            part.Visible = speaks ? next.Does is Advice.Road or Advice.Around || turns && !isFar && !next.IsTold : next.Does != Advice.None;
            (road.Visible, sign.Visible, sign.Ink) = (next.Does == Advice.Road, next.Does != Advice.Road, next.Does == Advice.Goal ? goal : ink);
            if (all[(int)next.Does].Icon is { } shown) sign.Icon = shown;
            onFirst.Visible = turns && next.IsBeyond; // not at the first junction
            text.Words = all[(int)next.Does].Says;
            metres.Visible = turns && !isFar && next.Metres >= now;
            if (metres.Visible) metres.Words = WorldScale.Distance(next.Metres);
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
