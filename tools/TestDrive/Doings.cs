namespace Roadmirth.TestDrive;

/// How long a player only holds W: the seconds between two things that he does or decides on the road.
public sealed class Doings(VehicleController truck) : Component
{
    readonly SortedDictionary<string, int> counts = [];
    readonly HashSet<string> now = [];
    readonly List<double> gaps = [];
    double last;

    protected override void OnUpdate()
    {
        if (RoadNavigator.Instance is not { } roads) return;
        Note("bends", roads.Bend != 0);
        Note("turns", roads.Asks != null);
        Note("halts", truck.RollGuard.Waits != WaitFor.None);
        Note("slow ones ahead", roads.CanPass(truck) && GapKeeping.Pace(truck, passes: false) < truck.Speed + 2);
    }

    void Note(string what, bool isNow)
    {
        if (!isNow) { now.Remove(what); return; }
        if (now.Add(what))
        {
            counts[what] = counts.GetValueOrDefault(what) + 1;
            gaps.Add(Clock.Now - last);
        }
        last = Clock.Now;
    }

    public override string ToString()
    {
        gaps.Sort();
        return $"{string.Join(", ", counts.Select(static one => $"{one.Value} {one.Key}"))}; nothing to do for {gaps.ElementAtOrDefault(gaps.Count / 2):0} s in the middle, {gaps.ElementAtOrDefault(gaps.Count * 9 / 10):0} s one time in ten, {gaps.DefaultIfEmpty().Max():0} s at most";
    }
}
