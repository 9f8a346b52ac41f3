namespace Roadmirth.Models.Creatures;

/// Keeps an animal inside a narrow room: its body leans away from a wall, and its tail bends along it. Its paws stay where
/// they are, but none steps beyond the edge of what it stands on.
sealed class Confines
{
    const float thick = .013f, bar = .031f, upwards = .4f; // metres; what stands out in the middle of some windscreens; a tail that points straight at a wall goes up rather than to one side

    readonly (int Bone, Vector3 At)[] corners;
    readonly (int Bone, Vector3 From, Vector3 To)[] tail;
    readonly IReadOnlyList<Limb> limbs;

    public Confines(BodyRig rig)
    {
        float size = rig.Bones[0].Rest.Y;
        limbs = rig.Limbs;
        // ears belong to the head here: if their swinging moved the body, which swings them, it would never come to rest
        corners = [At("head", Tip("earL")), At("head", Tip("earR")), At("head", new(0, 0, size * .48f)), At("tail1", default), At("HL2", default), At("HR2", default)];
        int first = rig["tail1"], count = rig.Bones.Count(static bone => bone.Name.StartsWith("tail", StringComparison.Ordinal));
        tail = [.. Enumerable.Range(first, count).Select(i => (i, rig.Bones[i].Rest, i < first + count - 1 ? rig.Bones[i + 1].Rest : 2 * rig.Bones[i].Rest - rig.Bones[i - 1].Rest))];

        Vector3 Tip(string ear) => rig.Bones[rig[ear]].Rest - rig.Bones[rig["head"]].Rest + new Vector3(0, size * .3f, 0);
        (int, Vector3) At(string bone, Vector3 more) => (rig[bone], rig.Bones[rig[bone]].Rest + more);
    }

    /// Walls and edge look outwards, and are seen from the room.
    public void Keep(Span<float> pose, Span<Matrix4x4> bones, Solver solver, in Matrix4x4 toRoom, ReadOnlySpan<Plane> walls, Plane? edge)
    {
        if (edge is { } end && StepBack(pose, toRoom, end)) solver.Solve(pose, bones);
        var push = Vector3.Zero;
        foreach (var (bone, at) in corners)
        {
            var place = Vector3.Transform(Vector3.Transform(at, bones[bone]), toRoom);
            foreach (var wall in walls)
                if (Plane.DotCoordinate(wall, place + push) + thick is > 0 and var deep && wall.Normal with { Y = 0 } is var flat) push -= flat * (deep / flat.LengthSquared());
        }
        if (push != Vector3.Zero)
        {
            var lean = Back(push, toRoom);
            (pose[BodyRig.MoveX], pose[BodyRig.MoveY], pose[BodyRig.MoveZ]) = (pose[BodyRig.MoveX] + lean.X, pose[BodyRig.MoveY] + lean.Y, pose[BodyRig.MoveZ] + lean.Z);
            solver.Solve(pose, bones);
        }
        for (int i = 0; i < tail.Length; i++) Bend(bones, i, toRoom, walls);
    }

    /// Its body comes along half of the way.
    bool StepBack(Span<float> pose, in Matrix4x4 toRoom, Plane edge)
    {
        float farthest = 0;
        foreach (var limb in limbs)
        {
            int c = limb.Channel;
            float beyond = Plane.DotCoordinate(edge, Vector3.Transform(limb.RestToe + new Vector3(pose[c] * limb.Side, pose[c + 1], pose[c + 2]), toRoom));
            if (beyond <= 0) continue;
            var back = Back(edge.Normal * -beyond, toRoom);
            (pose[c], pose[c + 2]) = (pose[c] + back.X * limb.Side, pose[c + 2] + back.Z);
            farthest = Math.Max(farthest, beyond);
        }
        var body = Back(edge.Normal * (-farthest / 2), toRoom);
        (pose[BodyRig.MoveX], pose[BodyRig.MoveZ]) = (pose[BodyRig.MoveX] + body.X, pose[BodyRig.MoveZ] + body.Z);
        return farthest > 0;
    }

    void Bend(Span<Matrix4x4> bones, int joint, in Matrix4x4 toRoom, ReadOnlySpan<Plane> walls)
    {
        var (bone, rest, end) = tail[joint];
        var from = Vector3.Transform(rest, bones[bone]);
        Vector3 root = Vector3.Transform(from, toRoom), way = Vector3.Transform(Vector3.Transform(end, bones[bone]), toRoom) - root, wanted = way;
        float length = way.Length();
        foreach (var wall in walls)
        {
            if (Plane.DotCoordinate(wall, root + wanted) + bar <= 0) continue;
            float room = Math.Clamp(-(Plane.DotCoordinate(wall, root) + bar) / length, -.9f, .9f);
            var along = wanted / length + Vector3.UnitY * upwards;
            along -= wall.Normal * Vector3.Dot(along, wall.Normal);
            wanted = length * (wall.Normal * room + Vector3.Normalize(along) * MathF.Sqrt(1 - room * room));
        }
        if (wanted == way) return;
        var turn = Matrix4x4.CreateTranslation(-from) * Matrix4x4.CreateFromQuaternion(Solver.Arc(Vector3.Normalize(Back(way, toRoom)), Vector3.Normalize(Back(wanted, toRoom)))) * Matrix4x4.CreateTranslation(from);
        for (int i = joint; i < tail.Length; i++) bones[tail[i].Bone] *= turn;
    }

    static Vector3 Back(Vector3 way, in Matrix4x4 toRoom) => Vector3.TransformNormal(way, Matrix4x4.Transpose(toRoom)) / new Vector3(toRoom.M21, toRoom.M22, toRoom.M23).LengthSquared();
}
