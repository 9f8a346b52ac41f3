namespace Roadmirth.Simulation;

/// Lets vehicles into junctions, one-lane stretches and level crossings. A vehicle takes its way through as a whole,
/// before it has to brake, and only when the road behind has room for it. So nobody meets inside, and nobody is locked in.
sealed partial class RightOfWay
{
    struct Holder { public int Vehicle, Slot; public bool Entered; }
    readonly record struct Comer(int Vehicle, int Slot, float Distance);

    /// Who has waited longer is next, whatever the priority.
    const float patience = 10;
    static readonly (int, int) nobody = (-1, 0);

    readonly Occupancy occupancy;
    readonly TrafficVehicle[] vehicles;
    readonly ConflictArea[] areas;
    readonly Link[] links;
    readonly List<Holder>[] holders;
    /// Who was coming a moment ago, and those who have said so since: else nobody would give way to whoever decides after him.
    readonly List<Comer>[] comers, announced;
    readonly ulong[] shut;
    readonly (int Vehicle, int Slot)[] urgent;
    readonly Func<int, bool> isEmpty;

    // What the player's rig and wrecks block where they are, and the ways that he is let into.
    readonly ulong[] blocked, littered;
    int playerArea = -1;
    ulong playerWay;
    (int Link, float Rear, float Speed) player = (-1, 0, 0);
    /// The junctions to which he comes, and from which lane; the metres that he has left, and his speed until then.
    readonly List<(int Area, int From, float Metres, float Speed)> playerComes = [];
    bool isPlayerResting, isPlayerLong;

    public Signals Signals { get; }

    public RightOfWay(LaneGraph graph, Occupancy occupancy, TrafficVehicle[] vehicles)
    {
        (areas, links, this.occupancy, this.vehicles) = (graph.Areas, graph.Links, occupancy, vehicles);
        holders = [.. areas.Select(_ => new List<Holder>(16))];
        (comers, announced) = ([.. areas.Select(_ => new List<Comer>(32))], [.. areas.Select(_ => new List<Comer>(32))]);
        (shut, blocked, littered) = (new ulong[areas.Length], new ulong[areas.Length], new ulong[areas.Length]);
        urgent = new (int, int)[areas.Length];
        Signals = new(areas);
        // Empty means: nobody inside, and nobody outside who can't stop any more. Both hold their way.
        // A player who stands there keeps nobody's light red: he may be waiting for his own, his nose over the line.
        isEmpty = area => holders[area].Count == 0 && (blocked[area] == 0 || isPlayerResting);
    }

    /// Of traffic.
    public bool IsEmpty(int area) => holders[area].Count == 0;

    public void Advance(float seconds) => Signals.Advance(seconds, isEmpty);

    /// Shuts ways into a level crossing or any other area, one bit for each slot.
    public void Shut(int area, ulong slots) => shut[area] = slots;
    public bool IsShut(int area, int slot) => Has(shut[area], slot);

    // ---- The player ----

    public void BlockByPlayer(int area, ulong slots) => blocked[area] = slots;
    public void BlockByWrecks(int area, ulong slots) => littered[area] = slots;
    /// The lane that he drives or stands on, and where his rig ends on it.
    public void SeePlayer(int link, float rear, float speed) => player = (link, rear, speed);
    public void ExpectPlayer(int area, int from, float metres, float speed) => playerComes.Add((area, from, metres, speed));
    public void ExpectNobody() => playerComes.Clear();
    /// He stands where he is; he needs a junction for himself when somebody long turns there.
    public void SeePlayerRest(bool rests, bool isLong) => (isPlayerResting, isPlayerLong) = (rests, isLong);
    public ulong BlockedByPlayer(int area) => blocked[area] | (area == playerArea ? playerWay : 0);
    static bool Has(ulong slots, int slot) => (slots >> slot & 1) != 0;

    /// Whether the way from a lane into a junction has priority or a green light.
    public bool IsFirst(int area, int fromLink)
    {
        var here = areas[area];
        for (int slot = 0; slot < here.Links.Length; slot++)
            if (Leads(here, slot, fromLink)) return here.HasLights ? Signals[here, here.Group[slot]] == Light.Green : here.Rank[slot] < 3;
        return false;
    }

    bool Leads(ConflictArea area, int slot, int fromLink) => Array.IndexOf(links[area.Links[slot]].Previous, fromLink) >= 0;

    /// He is about to enter a junction, or has waited long enough: nobody who can stop crosses his ways. −1 ends it.
    public void LetPlayerIn(int area, int fromLink)
    {
        (playerArea, playerWay) = (area, 0);
        if (area < 0) return;
        var here = areas[area];
        for (int mine = 0; mine < here.Links.Length; mine++)
        {
            if (!Leads(here, mine, fromLink)) continue;
            for (int other = 0; other < here.Links.Length; other++)
                if (here.Conflicts(other, mine)) playerWay |= 1ul << other;
        }
    }

    // ---- Who is inside, who comes ----

    /// Forgets who has left, and starts a new list of who is coming.
    public void Refresh()
    {
        for (int area = 0; area < areas.Length; area++)
        {
            (comers[area], announced[area]) = (announced[area], comers[area]);
            announced[area].Clear();
            FindUrgent(area);
            var list = holders[area];
            for (int i = list.Count - 1; i >= 0; i--)
            {
                var holder = list[i];
                var car = vehicles[holder.Vehicle];
                int link = areas[area].Links[holder.Slot];
                float tail = occupancy.Tail(car, link);
                if (!car.Active || tail >= links[link].Length || tail == Occupancy.Ahead && holder.Entered) list.RemoveAt(i);
                else if (tail != Occupancy.Ahead) list[i] = holder with { Entered = true };
            }
        }
    }

    void FindUrgent(int area)
    {
        urgent[area] = nobody;
        float longest = patience;
        foreach (var comer in comers[area])
        {
            var car = vehicles[comer.Vehicle];
            if (!car.Active || car.Waited <= longest || car.Refused is not (Refusal.Crossing or Refusal.GiveWay or Refusal.Courtesy)) continue;
            (longest, urgent[area]) = (car.Waited, (comer.Vehicle, comer.Slot));
        }
    }

    public void Announce(TrafficVehicle car, int area, int slot, float distance) => announced[area].Add(new(car.Index, slot, distance));

    public bool Holds(int vehicle, int area)
    {
        foreach (var holder in holders[area]) if (holder.Vehicle == vehicle) return true;
        return false;
    }

    /// Whether it may drive into the area ahead. A hold from being inside doesn't count: a loop may lead back here.
    public bool HasWay(int vehicle, int area)
    {
        foreach (var holder in holders[area]) if (holder.Vehicle == vehicle && !holder.Entered) return true;
        return false;
    }

    /// Whether somebody is inside or about to enter whose way crosses a slot, and hasn't cleared it by a margin.
    public bool IsCrossed(int area, int slot, float margin = 0, int except = -1)
    {
        var here = areas[area];
        foreach (var holder in holders[area])
            if (holder.Vehicle != except && here.Conflicts(holder.Slot, slot)
                && occupancy.Tail(vehicles[holder.Vehicle], here.Links[holder.Slot]) <= here.Overlap[holder.Slot, slot].To + margin) return true;
        return false;
    }

    public void Forget(int vehicle)
    {
        for (int area = 0; area < holders.Length; area++) Drop(area, vehicle, enteredToo: true);
    }

    void Drop(int area, int vehicle, bool enteredToo)
    {
        var list = holders[area];
        for (int i = list.Count - 1; i >= 0; i--)
            if (list[i].Vehicle == vehicle && (enteredToo || !list[i].Entered)) list.RemoveAt(i);
    }
}
