namespace Roadmirth.Models.Creatures;

/// What a body does by itself, on top of any motion: it blinks, looks at what interests it, and its tail and ears come a
/// little late. Only seen from near.
public sealed class Life : Component
{
    /// A weight on a spring at the tip of a bone, which stays behind when its joint moves.
    sealed class Lag(RigBone bone, int index, Vector3 tip, float stiff, float damp, float most)
    {
        Vector3 offset, speed, before;
        bool isStarted;

        public void Swing(Span<float> pose, ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 world, float size, float seconds, float loose)
        {
            var turn = bones[bone.Parent] * world;
            var now = Vector3.Transform(Vector3.Transform(bone.Rest, bones[index]), world) + Vector3.TransformNormal(tip, turn);
            if (!isStarted || Vector3.Distance(now, before) > size)
            {
                (isStarted, before, offset, speed) = (true, now, default, default);
                return;
            }
            offset -= (now - before) * loose;
            before = now;
            speed += (-offset * stiff - speed * damp) * seconds;
            offset += speed * seconds;
            var off = Vector3.TransformNormal(offset, Matrix4x4.Transpose(turn)) / (size * size * tip.Length() * Deg);
            int side = bone.Side < 0 ? -1 : 1;
            if (tip.Y <= 0) // a tail points back
            {
                pose[bone.Channel] += Math.Clamp(off.Y * .35f, -most, most); // held up: a bumpy road doesn't throw it about
                pose[bone.Channel + 1] += Math.Clamp(-off.X, -most, most) * side;
            }
            else // an ear points up
            {
                pose[bone.Channel] += Math.Clamp(off.Z, -most, most);
                pose[bone.Channel + 2] += Math.Clamp(-off.X, -most, most) * side;
            }
        }
    }

    const float sideways = 78, down = 35, up = 40; // degrees that a neck allows

    readonly List<Lag> lags = [];
    readonly int head, neck, chest, spine;
    readonly Vector3 headRest;
    readonly BodyRig rig;
    readonly int[] trunk;
    Confines? confines; // few are ever in a narrow room
    readonly float thick;
    Chance dice = null!;
    float blinkAt, blink, yaw, pitch, roll, yawSpeed, pitchSpeed, rollSpeed, weight, staresUntil, shoulders, shouldersSpeed;
    /// Nobody looks at one spot without moving: yaw, pitch and roll beside it.
    Vector3 beside;
    /// Where its head has wandered while nothing interests it, in the same order.
    Vector3 idle, idleSpeed, idleTo;
    float idlesOn;
    Balance balance;
    readonly Senses senses;

    BodyView? body { get => field.IfAlive; }

    internal Life(BodyRig rig, BodyView body)
    {
        (this.body, this.rig, head, neck, chest, spine) = (body, rig, rig["head"], rig.Channels["neck.yaw"][0], rig.Channels["chest.pitch"][0], rig.Channels["spine.pitch"][0]);
        headRest = rig.Bones[head].Rest;
        float size = rig.Bones[0].Rest.Y;
        (trunk, thick) = ([head, rig["chest"], rig["spine"], rig["hips"]], size * .42f);
        senses = new(rig);
        foreach (string ear in (ReadOnlySpan<string>)["earL", "earR"]) Follow(ear, new(0, size * .3f, 0), 420, 16, 26);
        Follow("tail1", new(0, -size * .1f, -size * .35f), 130, 8, 22);
        Follow("tail2", new(0, -size * .1f, -size * .40f), 80, 6, 34);
        Follow("tail3", new(0, -size * .1f, -size * .45f), 50, 5, 46);

        void Follow(string bone, Vector3 tip, float stiff, float damp, float most) => lags.Add(new(rig.Bones[rig[bone]], rig[bone], tip, stiff, damp, most));
    }

    /// Where its head is, in the world.
    public Vector3 Head => Vector3.Transform(body is { } shown ? Vector3.Transform(headRest, shown.Bones[head]) : headRest, Thing.World);

    /// A line of sight meets its head or trunk, or passes so close.
    public bool IsHit(Vector3 from, Vector3 way, float around)
    {
        if (body is not { } shown) return false;
        var world = Thing.World;
        float size = new Vector3(world.M21, world.M22, world.M23).Length() * thick + around;
        foreach (int bone in trunk)
        {
            var to = Vector3.Transform(Vector3.Transform(rig.Bones[bone].Rest, shown.Bones[bone]), world) - from;
            float along = Vector3.Dot(to, way);
            if (along > 0 && Vector3.Distance(to, way * along) < size) return true;
        }
        return false;
    }

    /// What it looks at, in the world. Null: wherever its motion looks.
    public Vector3? LooksAt { get; set; }

    /// How far ears and tail stay behind, 0 to 1: less where there is no room for it.
    public float Loose { get; set; } = 1;

    protected override void OnCreated()
    {
        dice = new(Game.Random.State);
        blinkAt = dice.Between(1, 5);
    }

    /// What it must not reach through, seen from an object around it.
    public (Thing Room, Plane[] Walls)? Within { get; set; }
    /// Where the ground ends there, for its paws.
    public Plane? Edge { get; set; }

    /// After its bones have followed the pose.
    internal void KeepInside(Span<float> pose, Span<Matrix4x4> bones, Solver solver)
    {
        if (Within is not var (room, walls) || room.IfAlive == null || !Matrix4x4.Invert(room.World, out var into)) return;
        (confines ??= new(rig)).Keep(pose, bones, solver, Thing.World * into, walls, Edge);
    }

    /// Changes the pose of a motion before it is shown. The bones are still those of the last picture.
    internal void Apply(Span<float> pose, ReadOnlySpan<Matrix4x4> bones)
    {
        float seconds = Math.Min(Clock.Delta, 1 / 20f);
        if (seconds <= 0) return;
        float open = Math.Clamp(1 - pose[BodyRig.Blink] - .55f * pose[BodyRig.Squint], 0, 1);
        Blink(pose, seconds);
        var world = Thing.World;
        Idle(pose, open, seconds);
        Look(pose, bones, world, seconds);
        pose[neck] += pose[BodyRig.LookYaw] * .3f; // the collar follows
        Twist(pose, open, balance.Lean(world, seconds), seconds);
        senses.Stir(pose, open, dice, seconds);
        float size = new Vector3(world.M21, world.M22, world.M23).Length();
        if (size > .05f) foreach (var lag in lags) lag.Swing(pose, bones, world, size, seconds, Loose);
    }

    void Blink(Span<float> pose, float seconds)
    {
        blinkAt -= seconds;
        if (blinkAt < 0) (blink, blinkAt) = (1, dice.Share() < .2f ? .36f : dice.Between(1.5f, 4.5f));
        if (blink <= 0) return;
        blink -= seconds / .24f;
        pose[BodyRig.Blink] = Math.Max(pose[BodyRig.Blink], MathF.Sin(Math.Clamp(blink, 0, 1) * MathF.PI));
    }

    /// Shoulders come after a head that looks aside, by a share and a little later, and give way to the road; loins and paws stay
    /// where they are.
    void Twist(Span<float> pose, float open, Vector2 lean, float seconds)
    {
        const float follows = .42f, leans = .35f;
        shoulders = Approach.Softly(shoulders, pose[BodyRig.LookYaw] * follows * open, ref shouldersSpeed, .5f, seconds);
        var (turned, loins) = (Turn(pose, chest), rig.Bones[rig["spine"]].Rest - rig.Bones[rig["chest"]].Rest);
        pose[chest] += lean.X;
        pose[chest + 1] += shoulders;
        pose[chest + 2] += roll * leans + lean.Y;
        var now = Turn(pose, chest);
        var stay = Vector3.Transform(loins, turned) - Vector3.Transform(loins, now);
        (pose[BodyRig.MoveX], pose[BodyRig.MoveY], pose[BodyRig.MoveZ]) = (pose[BodyRig.MoveX] + stay.X, pose[BodyRig.MoveY] + stay.Y, pose[BodyRig.MoveZ] + stay.Z);
        var back = Turns.Angles(Quaternion.Conjugate(now) * turned * Turn(pose, spine));
        (pose[spine], pose[spine + 1], pose[spine + 2]) = (back.X, back.Y, back.Z);
    }

    static Quaternion Turn(ReadOnlySpan<float> pose, int joint) => Turns.Of(pose[joint], pose[joint + 1], pose[joint + 2]);

    void Idle(Span<float> pose, float open, float seconds)
    {
        if ((idlesOn -= seconds) < 0) (idlesOn, idleTo) = (dice.Between(1.1f, 4.5f), new(dice.Between(-19, 19), dice.Between(-5, 6), dice.Between(-7, 7)));
        idle = Approach.Softly(idle, idleTo * open, ref idleSpeed, .32f, seconds);
        (pose[BodyRig.LookYaw], pose[BodyRig.LookPitch], pose[BodyRig.LookRoll]) = (pose[BodyRig.LookYaw] + idle.X, pose[BodyRig.LookPitch] + idle.Y, pose[BodyRig.LookRoll] + idle.Z);
    }

    /// A head takes its time to turn, and never quite rests.
    void Look(Span<float> pose, ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 world, float seconds)
    {
        float wantedYaw = pose[BodyRig.LookYaw], wantedPitch = pose[BodyRig.LookPitch];
        if (LooksAt is { } target)
        {
            if (weight <= 0) blinkAt = Math.Min(blinkAt, .12f); // eyes that go elsewhere close on the way
            var way = Vector3.TransformNormal(target - Vector3.Transform(Vector3.Transform(headRest, bones[head]), world), Matrix4x4.Transpose(world));
            if ((staresUntil -= seconds) < 0) (staresUntil, beside) = (dice.Between(.7f, 2.4f), new(dice.Between(-7, 7), dice.Between(-5, 5), dice.Between(-11, 11)));
            wantedYaw = Math.Clamp(MathF.Atan2(way.X, way.Z) / Deg + beside.X, -sideways, sideways);
            wantedPitch = Math.Clamp(-MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) / Deg + beside.Y, -up, down);
        }
        else if (weight <= 0)
        {
            (yaw, pitch, roll, yawSpeed, pitchSpeed, rollSpeed) = (wantedYaw, wantedPitch, 0, 0, 0, 0);
            return;
        }
        weight = Approach.Steadily(weight, LooksAt == null ? 0 : 1, seconds * .9f);
        yaw = Approach.Softly(yaw, wantedYaw, ref yawSpeed, .4f, seconds);
        pitch = Approach.Softly(pitch, wantedPitch, ref pitchSpeed, .34f, seconds);
        roll = Approach.Softly(roll, LooksAt == null ? 0 : beside.Z, ref rollSpeed, .5f, seconds);
        (pose[BodyRig.LookYaw], pose[BodyRig.LookPitch]) = (yaw, pitch);
        pose[BodyRig.LookRoll] += roll;
    }
}
