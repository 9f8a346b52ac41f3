namespace Roadmirth.Simulation;

/// Booms of tolls, checkposts and borders: they rise for a traffic vehicle in their zone, free of charge. Where an arm stands
/// that somebody can see, cars go by what it does.
sealed class Booms(LaneGraph graph, Occupancy occupancy)
{
    const float halfZone = 12, opening = 2;
    readonly int[] links = [.. graph.Links.Where(link => link.Boom >= 0).Select(link => link.Id)];
    readonly float[] raised = new float[graph.Links.Length], at = [.. graph.Links.Select(link => link.Boom)];
    /// Those that somebody has spoken of: shut or not.
    readonly Dictionary<int, bool> real = [];

    /// Metres along its link; less than none without one.
    public float At(int link) => at[link];
    public bool IsOpen(int link) => real.TryGetValue(link, out bool isShut) ? !isShut : raised[link] >= opening;
    public void Tell(int link, bool isShut) => real[link] = isShut;
    /// Nobody sees it any more.
    public void Forget(int link) => real.Remove(link);
    public void Move(int link, float along) => at[link] = along;

    public void Advance(float seconds)
    {
        foreach (int link in links)
        {
            bool inside = false;
            foreach (ref readonly var one in occupancy.On(link)) inside |= one.Front > at[link] - halfZone && one.Rear < at[link] + halfZone;
            raised[link] = Math.Clamp(raised[link] + (inside ? seconds : -seconds), 0, opening);
        }
    }
}
