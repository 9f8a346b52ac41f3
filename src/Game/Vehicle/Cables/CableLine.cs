using Roadmirth.Game.Cab;
using Roadmirth.Models;

namespace Roadmirth.Game.Vehicle;

/// One coiled line between truck and trailer, in the truck's own space. Its first and last two points are straight wire that
/// leaves a plug; while its end is on the way, only the plug itself is held there.
sealed class CableLine
{
    readonly TrailerCables owner;
    readonly Rope rope;
    readonly Coil coil;
    readonly Vector3[] head = new Vector3[2];

    public TrailerCables.Cable Cable { get; }
    /// How far its end has come, from where it hangs to the trailer, and the seconds before it sets off.
    public float Connect { get; set; }
    public float Delay { get; set; }
    /// The trailer's socket, and the way out of it.
    public Vector3 Plug { get; set; }
    public Vector3 Out { get; set; } = Vector3.UnitZ;
    public Vector3 EndBefore { get; private set; }
    public Vector3 End { get; private set; }
    public bool IsIn => Connect >= 1;

    int Last => rope.Count - 1;

    public CableLine(TrailerCables owner, TrailerCables.Cable cable)
    {
        (this.owner, Cable) = (owner, cable);
        int points = Math.Max(8, owner.points);
        float apart = owner.closedLength / (points - 3);
        rope = new(points, part => part == 0 || part == points - 2 ? new(owner.leadLength, owner.leadLength, owner.leadLength)
            : new(apart * .9f, apart * owner.restStretch, apart * owner.maxStretch));
        coil = new(points, 1, points - 2, owner.turns, owner.segmentsPerTurn, owner.coilRadius);
    }

    public int Rings => coil.Count;
    /// Of the coil alone, against its closed length.
    public float Stretch
    {
        get
        {
            float length = 0;
            for (int i = 1; i < Last - 1; i++) length += Vector3.Distance(rope[i], rope[i + 1]);
            return length / owner.closedLength;
        }
    }

    public ReadOnlySpan<Vector3> Points => rope.Points;

    /// Where its end is now: it goes over in a low bow. A broken one only falls.
    public void ReadEnd(bool isBroken)
    {
        EndBefore = End;
        if (IsIn) { End = Plug; return; }
        float way = Ease.Smooth(Math.Clamp(Connect, 0, 1)), lift = isBroken ? 0 : MathF.Sin(way * MathF.PI) * owner.connectLift;
        End = Vector3.Lerp(Cable.stowPoint ?? Cable.truckSocket.At - new Vector3(0, .5f, 0), Plug, way) + new Vector3(0, lift, 0);
    }

    /// Hangs without moving.
    public void Reset()
    {
        Hold(End);
        Vector3 from = rope[1], to = IsIn ? rope[Last - 1] : End;
        float apart = Vector3.Distance(from, to);
        for (int i = 2; i < Last; i++)
        {
            if (rope.IsHeld(i)) continue;
            float share = Math.Min(1, (i - 1f) / (Last - 2));
            rope.Put(i, Vector3.Lerp(from, to, share) - new Vector3(0, .48f * apart * share * (1 - share), 0), isHeld: false);
        }
        EndBefore = End;
    }

    void Hold(Vector3 end)
    {
        var socket = Cable.truckSocket;
        rope.Put(0, socket.At, isHeld: true);
        rope.Put(1, socket.At + socket.Forward * owner.leadLength, isHeld: true);
        rope.Put(Last, end, isHeld: true);
        rope.Put(Last - 1, IsIn ? end + Out * owner.leadLength : rope[Last - 1], IsIn);
    }

    /// Gives the way of its fastest point.
    public float Step(float share, Vector3 push, float kept, in CableWalls walls)
    {
        rope.Move(push, kept);
        Hold(Vector3.Lerp(EndBefore, End, share));
        rope.Tighten(owner.iterations, owner.springiness);
        for (int i = 2; i < Last; i++) if (!rope.IsHeld(i)) walls.PushOut(ref rope[i]);
        for (int i = 1; i < Last - 1; i++) PushMiddle(i, walls);
        return rope.Moved();
    }

    /// Or a trailer's corner would stand between two points.
    void PushMiddle(int from, in CableWalls walls)
    {
        var before = (rope[from] + rope[from + 1]) / 2;
        var middle = before;
        walls.PushOut(ref middle);
        if (middle == before) return;
        for (int i = from; i <= from + 1; i++) if (!rope.IsHeld(i)) rope[i] += middle - before;
    }

    public void Arrive() => Hold(End);
    public void Stop() => rope.Stop();

    /// Wire, then plug.
    public void Lay(LiveTubes tubes, int first)
    {
        const float plug = .05f;
        var right = Turns.Unit(Vector3.Cross(Vector3.UnitY, Cable.truckSocket.Forward));
        tubes.Lay(first, coil.Wind(rope.Points, right), right);
        (head[0], head[1]) = (rope[Last] + Turns.Unit(rope[Last - 1] - rope[Last]) * plug, rope[Last]);
        tubes.Lay(first + 1, head, Vector3.UnitY);
    }
}

/// What the cables keep out of: blocks of the truck, and those of the trailer, which has a space of its own.
readonly struct CableWalls(IReadOnlyList<CableKeepOutBox> own, IReadOnlyList<CableKeepOutBox> trailers, Matrix4x4 fromTrailer, float margin)
{
    readonly Matrix4x4 toTrailer = Matrix4x4.Invert(fromTrailer, out var back) ? back : Matrix4x4.Identity;

    public void PushOut(ref Vector3 point)
    {
        for (int i = 0; i < own.Count; i++) own[i].PushOut(ref point, margin);
        if (trailers.Count == 0) return;
        var there = Vector3.Transform(point, toTrailer);
        bool isIn = false;
        for (int i = 0; i < trailers.Count; i++) isIn |= trailers[i].PushOut(ref there, margin);
        if (isIn) point = Vector3.Transform(there, fromTrailer);
    }
}
