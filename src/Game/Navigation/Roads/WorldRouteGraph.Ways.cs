using System.Threading;

namespace Roadmirth.Game.Navigation;

/// What the network answers: which of its points is near, and the shortest way between two.
public sealed partial class WorldRouteGraph
{
    /// Parts in which every point leads to every other; the main one is the largest.
    sealed record Network(int[] Component, int Count, int Main, int MainSize);

    readonly Lazy<Network> network;
    readonly Lock searching = new();
    readonly PriorityQueue<int, float> heap = new();
    float[] distance = [];
    int[] previous = [];

    public int ComponentCount => network.Value.Count;
    public int MainNetworkSize => network.Value.MainSize;
    public bool IsInMainNetwork(int node) => node >= 0 && network.Value.Component[node] == network.Value.Main;

    /// -1 when there is none.
    public int Nearest(Vector2 place, out float metres, bool mainNetworkOnly)
    {
        var (nearest, least) = (-1, float.PositiveInfinity);
        for (int i = 0; i < position.Count; i++)
            if (Vector2.DistanceSquared(position[i], place) is var away && away < least && (!mainNetworkOnly || IsInMainNetwork(i))) (nearest, least) = (i, away);
        metres = nearest < 0 ? 0 : MathF.Sqrt(least);
        return nearest;
    }

    /// Fills the list with the places on the way, both ends included. The notes of a search are kept for the next one.
    public bool TryFindRoute(int from, int to, List<Vector2> route, out float length)
    {
        route.Clear();
        length = 0;
        if (from < 0 || to < 0 || from >= NodeCount || to >= NodeCount) return false;
        lock (searching)
        {
            if (distance.Length == 0) (distance, previous) = (new float[NodeCount], new int[NodeCount]);
            Array.Fill(distance, float.PositiveInfinity);
            Array.Fill(previous, -1);
            heap.Clear();
            distance[from] = 0;
            heap.Enqueue(from, 0);
            while (heap.TryDequeue(out int node, out float cost) && node != to)
            {
                if (distance[node] < cost) continue;
                foreach (var (next, metres) in edges[node])
                {
                    if (cost + metres >= distance[next]) continue;
                    (distance[next], previous[next]) = (cost + metres, node);
                    heap.Enqueue(next, cost + metres);
                }
            }
            if (float.IsPositiveInfinity(distance[to])) return false;
            for (int at = to; at >= 0; at = previous[at]) route.Add(position[at]);
            route.Reverse();
            length = distance[to];
            return true;
        }
    }

    /// Kosaraju's method: the order in which a first search leaves the points, then a second search against the arrows.
    Network FindComponents()
    {
        int count = NodeCount;
        var (component, finished, back) = (new int[count], new List<int>(count), new List<int>[count]);
        for (int i = 0; i < count; i++) back[i] = [];
        for (int i = 0; i < count; i++) foreach (var edge in edges[i]) back[edge.to].Add(i);

        var (isVisited, path) = (new bool[count], new Stack<(int Node, int Edge)>());
        for (int root = 0; root < count; root++)
        {
            if (isVisited[root]) continue;
            isVisited[root] = true;
            path.Push((root, 0));
            while (path.TryPop(out var at))
            {
                if (at.Edge == edges[at.Node].Count) { finished.Add(at.Node); continue; }
                path.Push((at.Node, at.Edge + 1));
                int next = edges[at.Node][at.Edge].to;
                if (isVisited[next]) continue;
                isVisited[next] = true;
                path.Push((next, 0));
            }
        }

        Array.Fill(component, -1);
        var (open, found, main, mainSize) = (new Stack<int>(), 0, -1, 0);
        for (int i = count - 1; i >= 0; i--)
        {
            if (component[finished[i]] >= 0) continue;
            int size = 0;
            component[finished[i]] = found;
            open.Push(finished[i]);
            while (open.TryPop(out int node))
            {
                size++;
                foreach (int before in back[node])
                {
                    if (component[before] >= 0) continue;
                    component[before] = found;
                    open.Push(before);
                }
            }
            if (size > mainSize) (main, mainSize) = (found, size);
            found++;
        }
        return new(component, found, main, mainSize);
    }
}
