namespace Roadmirth.Simulation;

/// Booms of tolls, checkposts and borders: they rise for a traffic vehicle in their zone, free of charge.
sealed class Booms(LaneGraph graph, Occupancy occupancy)
{
    const float halfZone = 12, opening = 2;
    readonly int[] links = [.. graph.Links.Where(link => link.Boom >= 0).Select(link => link.Id)];
    readonly float[] raised = new float[graph.Links.Length];
    /// Booms that stand there for everybody to see, and whether they are shut.
    readonly Dictionary<int, bool> real = [];

    public bool IsOpen(int link) => real.TryGetValue(link, out bool isShut) ? !isShut : raised[link] >= opening;
    public void Tell(int link, bool isShut) => real[link] = isShut;

    public void Advance(float seconds)
    {
        foreach (int link in links)
        {
            float at = graph.Links[link].Boom;
            bool inside = false;
            foreach (ref readonly var one in occupancy.On(link)) inside |= one.Front > at - halfZone && one.Rear < at + halfZone;
            raised[link] = Math.Clamp(raised[link] + (inside ? seconds : -seconds), 0, opening);
        }
    }
}
