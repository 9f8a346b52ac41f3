using System.Runtime.InteropServices;

namespace Roadmirth.Game.Navigation;

/// Finds the shortest way over road nodes, from one to whichever of several is nearest by road. Its notes are kept between
/// searches, so that a search leaves no garbage but its answer.
public static class RoadPathfinder
{
    sealed class Notes
    {
        public readonly Roster<RoadNode, int> SlotOf = new();
        public readonly Roster<int, RoadNode> Nodes = new();
        public readonly List<Slot> Slots = [];
        public readonly List<Vector3> Targets = [];
        /// By cost; of equal ones the one that was met first.
        public readonly PriorityQueue<int, (float Cost, int Order)> Open = new(256);

        public ref Slot this[int slot] => ref CollectionsMarshal.AsSpan(Slots)[slot];
    }

    struct Slot
    {
        public Vector3 Position;
        public float CostSoFar;
        public int CameFrom, JoinedOpen;
        public bool IsClosed;
    }

    public static List<RoadNode>? FindPath(RoadNode? start, RoadNode? target) => FindPathToAny(start, [target], out _);

    /// From the start to the reached one, both included; null when there is no way.
    public static List<RoadNode>? FindPathToAny(RoadNode? start, ReadOnlySpan<RoadNode?> targets, out RoadNode? reached)
    {
        reached = null;
        if (start == null) return null;
        var notes = GameHost.State<Notes>();
        try
        {
            foreach (var target in targets) if (target != null) notes.Targets.Add(target.Thing.WorldPosition);
            if (notes.Targets.Count == 0) return null;
            int order = 0;
            Reach(notes, SlotOf(notes, start), 0, -1, ref order);
            while (notes.Open.TryDequeue(out int at, out _))
            {
                if (notes[at].IsClosed) continue;
                var node = notes.Nodes[at]!;
                if (targets.Contains(node))
                {
                    reached = node;
                    return Path(notes, at);
                }
                notes[at].IsClosed = true;
                foreach (var next in node.connectedNodes)
                {
                    int there = SlotOf(notes, next);
                    Reach(notes, there, notes[at].CostSoFar + Vector3.Distance(notes[at].Position, notes[there].Position), at, ref order);
                }
            }
            return null;
        }
        finally
        {
            notes.SlotOf.Clear();
            notes.Nodes.Clear();
            notes.Slots.Clear();
            notes.Targets.Clear();
            notes.Open.Clear();
        }
    }

    static int SlotOf(Notes notes, RoadNode node)
    {
        if (notes.SlotOf.TryGet(node, out int known)) return known;
        int slot = notes.Slots.Count;
        notes.Slots.Add(new() { Position = node.Thing.WorldPosition, CostSoFar = float.MaxValue, CameFrom = -1, JoinedOpen = -1 });
        (notes.SlotOf[node], notes.Nodes[slot]) = (slot, node);
        return slot;
    }

    static void Reach(Notes notes, int slot, float cost, int from, ref int order)
    {
        ref var one = ref notes[slot];
        if (one.IsClosed || one.JoinedOpen >= 0 && cost >= one.CostSoFar) return;
        if (one.JoinedOpen < 0) one.JoinedOpen = order++;
        (one.CostSoFar, one.CameFrom) = (cost, from);
        float least = float.MaxValue;
        foreach (var target in notes.Targets) least = Math.Min(least, Vector3.Distance(one.Position, target));
        notes.Open.Enqueue(slot, (cost + least, one.JoinedOpen));
    }

    static List<RoadNode> Path(Notes notes, int end)
    {
        var path = new List<RoadNode>();
        for (int at = end; at >= 0; at = notes[at].CameFrom) path.Add(notes.Nodes[at]!);
        path.Reverse();
        return path;
    }
}
