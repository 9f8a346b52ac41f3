using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Who steers to the left behind somebody wants to overtake: he is led to the other side, unless somebody will be there before he is back.
/// Once his whole rig is past, he is led back; before that, if somebody comes all the same, and behind the other if that takes less time.
/// Who holds the key stays there for as long as nobody comes.
public sealed class OwnSide(RoadNetwork roads)
{
    const float across = 3.5f, other = .8f, inside = .8f, overtakes = 2, clear = 2.5f; // metres to the left: the other lane, from where on he means to be there, and is beside others
    const float ahead = 12, perSpeed = 2, near = 6; // metres, seconds
    const float waits = .5f, takes = 2.5f, takesBack = 4; // seconds
    const float drives = 8, follows = 3, begins = 1.2f; // m/s, m/s behind somebody, metres to the left: slower or nearer, his key steers
    const float turnsIn = 6; // m/s: who stands doesn't get back
    const float surely = 1, reads = 2.5f; // seconds to spare: else he'd turn back at once, or before he has read that he may
    const float middle = 1.75f; // metres to the left: between both lanes
    const float goesOver = 1.75f; // m/s to the left: faster, he swings out onto the far verge
    readonly Passing passing = new(roads), outlook = new(roads);
    internal const float Often = .1f; // seconds: to look as far as he has to takes a quarter of what a step of physics may
    float free, over, looked = Often;
    bool passes, returns, hasGone;

    /// The key to the left says that he wants to be on the other side, not that he leaves the road there.
    public bool TakesKey { get; private set; }

    /// Metres until his route leaves the road after a place: he has to be back by then.
    public required Func<LanePlace, float> TurnsOff { private get; init; }

    /// Leads from the plan into the world.
    public Vector3 Shift { private get; set; }

    /// On the other side he stays until he steers back or somebody comes. Who lets go before he is there goes back at once.
    public bool Stays { private get; set; }

    public bool IsPassing => passes;

    /// He is on his way back.
    public bool Returns => returns;

    /// He doesn't get past in time, and is led back behind the other.
    public bool FallsBack => IsOut && returns && passing is { IsMet: true, FallsBack: true };

    /// Somebody is beside him on his own side, or close before him.
    public bool IsBeside => passing.IsBeside;

    /// He overtakes, or is on his way back.
    public bool IsOut { get; private set; }

    /// He has gone there by himself, and his own lane still leads him, or somebody is on it beside him: he needs nobody else to lead him back.
    public bool GetsBack(bool isLed) => IsOut && hasGone && (isLed || passing.IsBeside);

    /// He wants past somebody, and can't yet.
    public bool IsKeptIn => TakesKey && !IsOut && passing is { IsBehind: true, IsMet: true };

    /// Somebody comes on the other side, as far as he has looked.
    public bool IsMet => passing.IsMet;

    /// Nobody needs to come: his road, or his way on it, is too short.
    public bool IsShort => passing.IsShort;

    /// Metres a second at which he gets back to his own side in time.
    public float Pace { get; private set; }

    /// Metres to the left of his lane where he wants to drive; `left` is where he does. `wish` is what he steers.
    public float Aside(VehicleController truck, LanePlace? lane, float left, float wish, float seconds)
    {
        Pace = float.MaxValue;
        if (lane is not { } his || !passes && wish >= 0 && left < other)
        {
            Forget();
            return Beside(left);
        }
        if ((looked += seconds) > Often)
        {
            looked = 0;
            float room = returns ? near : passes || wish < 0 ? ahead + perSpeed * truck.Speed : near + truck.Speed; // else the next one would keep him between both lanes
            passing.Look(truck, his, Shift, left, room, TurnsOff(his), passes || left > other ? 0 : surely);
        }
        bool isMeant = truck.Speed > (passing.IsBehind || Stays ? follows : drives) && (TakesKey || left > begins || passing.IsBeside && !Stays || passing is { IsBehind: true, IsMet: true });
        TakesKey = wish == -1 && (isMeant || TakesKey && returns);
        if (TakesKey) wish = 0;
        returns = wish > 0 || (returns || passing.IsMet) && left > other && wish == 0;
        passes = !returns && !passing.IsMet && (passes || TakesKey || wish < 0 && passing.IsBeside);
        free = left < other || wish != 0 || TakesKey && !returns || passing.IsBeside ? 0 : free + seconds;
        if (Stays ? !TakesKey && left < middle : free > waits) passes = false;
        IsOut = passes || left > overtakes;
        hasGone = passes || hasGone && left > other;
        if (!returns && left < clear) Pace = MathF.Max(RollGuard.Walk, passing.Behind);
        if (returns && left > other) Pace = passing.IsBeside ? passing.Pace : MathF.Max(turnsIn, passing.Pace);
        over = passes ? MathF.Min(across, MathF.Max(over, left) + goesOver * seconds) : MathF.Max(0, left);
        return passes ? Stays ? across : over : Beside(left) * (1 - Math.Clamp((free - (returns ? 0 : waits)) / takes, 0, 1));
    }

    /// He has left the road, or turns off.
    public void Forget() => (TakesKey, passes, returns, hasGone, free, looked, IsOut) = (false, false, false, false, 0, Often, false);

    static float Beside(float left) => MathF.Min(left, across) * Math.Clamp((left - inside) / (overtakes - inside), 0, 1);

    /// Somebody drives before him on his own side, and nobody comes on the other before he is past, even if he takes a moment to read of it. `inGap`, that he only needs to wait for that.
    /// In towns and over a solid line his own key takes him past, but nobody asks him to.
    public bool CanPass(VehicleController truck, LanePlace lane, float left, bool inGap)
    {
        if (left > other) return false;
        outlook.Look(truck, lane, Shift, left, ahead + perSpeed * truck.Speed, TurnsOff(lane), reads);
        return outlook is { IsBeside: true, IsQueue: false, CatchesUp: true } && !(inGap ? outlook.IsShort : outlook.IsMet) && roads.DashedFor(lane, outlook.Way) >= outlook.Way;
    }

    /// Somebody is on the other side before he could be back in his lane.
    public bool Meets(VehicleController truck, LanePlace lane) => outlook.Meets(truck, lane, Shift, takesBack);
}
