namespace Roadmirth.Engine;

/// Turns a pose (a row of numbers) into a transform for each bone, from the model at rest.
public sealed class Solver(BodyRig rig)
{
    readonly RigBone[] bones = [.. rig.Bones];
    readonly Limb[] limbs = [.. rig.Limbs];
    readonly bool[] isEye = [.. rig.Bones.Select(bone => bone.Name.StartsWith("eye", StringComparison.Ordinal))];
    readonly Quaternion[] turn = new Quaternion[rig.Bones.Count];
    readonly Vector3[] at = new Vector3[rig.Bones.Count];
    readonly int neck = rig.Find("neck"), head = rig.Find("head"), ribs = rig.Find("chest"), tongue = rig.Find("tongue");
    readonly bool hasLids = rig.Find("lidL") >= 0;
    readonly int belly = rig.Bones.ToList().FindIndex(bone => bone.Name == "spine" && bone.Parent == rig.Find("chest")); // on four legs

    public void Solve(ReadOnlySpan<float> pose, Span<Matrix4x4> into)
    {
        // looking counts from the model, not from the neck: "look.yaw 40" is the same for a sitting and a standing dog
        var look = Euler(pose[BodyRig.LookPitch], pose[BodyRig.LookYaw], pose[BodyRig.LookRoll]);
        var neckLook = Euler(pose[BodyRig.LookPitch] * .3f, pose[BodyRig.LookYaw] * .35f, pose[BodyRig.LookRoll] * .3f);
        for (int i = 0; i < turn.Length; i++)
        {
            var bone = bones[i];
            (turn[i], at[i]) = (Quaternion.Identity, bone.Rest);
            if (bone.Parent >= 0)
            {
                at[i] = at[bone.Parent] + Vector3.Transform(bone.Rest - bones[bone.Parent].Rest, turn[bone.Parent]);
                turn[i] = bone.Follow == 1 ? turn[bone.Parent] : Quaternion.Slerp(Quaternion.Identity, turn[bone.Parent], bone.Follow);
            }
            else at[i] += new Vector3(pose[BodyRig.MoveX], pose[BodyRig.MoveY], pose[BodyRig.MoveZ]);
            if (bone.Channel < 0) continue; // a limb overwrites it below
            int side = bone.Side < 0 ? -1 : 1;
            turn[i] = Quaternion.Concatenate(Euler(pose[bone.Channel], pose[bone.Channel + 1] * side, pose[bone.Channel + 2] * side), turn[i]);
            if (i == neck) turn[i] = Quaternion.Concatenate(turn[i], neckLook);
            if (i == head) turn[i] = Quaternion.Concatenate(turn[i], look);
        }
        foreach (var limb in limbs) Bend(limb, pose);

        for (int i = 0; i < turn.Length; i++)
        {
            // sized and turned around where the joint rests, then moved to where it is now
            var size = Size(i, pose);
            var moved = Matrix4x4.CreateFromQuaternion(turn[i]);
            if (size != Vector3.One) moved = Matrix4x4.CreateScale(size) * moved;
            moved.Translation = at[i] - Vector3.TransformNormal(bones[i].Rest, moved);
            into[i] = moved;
        }
    }

    Vector3 Size(int bone, ReadOnlySpan<float> pose) =>
        bone == tongue ? new(Math.Max(.001f, pose[BodyRig.Extra]))
        : bones[bone].Size is >= 0 and var size ? new(Math.Max(.001f, bones[bone].Folds ? 1 - pose[size] : pose[size]))
        : bone == ribs || bone == belly ? new(1 + .03f * pose[BodyRig.Breath], 1 + .02f * pose[BodyRig.Breath], 1)
        : isEye[bone] ? Eye(1 - pose[BodyRig.Blink] - .55f * pose[BodyRig.Squint], pose[BodyRig.Blink])
        : Vector3.One;

    /// A closed eye is a flat eye: a friendly dark line. Behind lashes it sinks into the head, but not before they are there: who squints blinks, too.
    Vector3 Eye(float open, float blink) => new(1, Math.Max(.08f, open), hasLids ? Math.Clamp((1 - blink) * 4, .01f, 1) : 1);

    /// The toes stay where the pose puts them, whatever the body does.
    void Bend(Limb limb, ReadOnlySpan<float> pose)
    {
        int c = limb.Channel;
        float side = limb.Side;
        var toe = limb.RestToe + new Vector3(pose[c] * side, pose[c + 1], pose[c + 2]);
        var foot = Euler(pose[c + 3], pose[c + 4] * side, 0);
        var heel = Vector3.Transform(limb.ToeToAnkle, foot);
        var hip = at[limb.Upper];

        var reach = toe + heel - hip;
        float far = reach.Length(), a = limb.UpperLength, b = limb.LowerLength;
        // a leg never quite straightens: the last three hundredths are eased into, or the knee would snap
        float full = (a + b) * .9995f, soft = full * .97f;
        float d = far < soft ? Math.Max(far, MathF.Abs(a - b) * 1.02f + .001f) : soft + (full - soft) * (1 - MathF.Exp((soft - far) / (full - soft)));
        var way = reach / Math.Max(far, 1e-5f);
        var ankle = hip + way * d;

        // the knee's direction turns with the leg, so it stays clear of the leg's own line
        var pole = Vector3.Transform(limb.Pole, Arc(limb.Ahead, way));
        if (pose[c + 5] != 0) pole = Vector3.Transform(pole, Quaternion.CreateFromAxisAngle(way, -pose[c + 5] * side * Deg * limb.Bends));
        var across = Across(way, pole);
        var knee = TwoBones.Joint(hip, way, d, Vector3.Cross(across, way), a, b);

        turn[limb.Upper] = Quaternion.CreateFromRotationMatrix(limb.UpperRest * Axes(knee - hip, across));
        turn[limb.Lower] = Quaternion.CreateFromRotationMatrix(limb.LowerRest * Axes(ankle - knee, across));
        turn[limb.Foot] = foot;
        turn[limb.Toes] = Euler(pose[c + 6], pose[c + 4] * side, 0);
        (at[limb.Lower], at[limb.Foot], at[limb.Toes]) = (knee, ankle, ankle - heel);
    }

    static Quaternion Euler(float pitch, float yaw, float roll) => Turns.InRadians(pitch * Deg, yaw * Deg, roll * Deg);

    /// The shortest turn from one direction to another.
    public static Quaternion Arc(Vector3 a, Vector3 b)
    {
        float d = Vector3.Dot(a, b);
        return d < -.999f ? new(1, 0, 0, 0) : Quaternion.Normalize(new(Vector3.Cross(a, b), 1 + d));
    }

    /// The axis of the knee: at right angles to the leg and to where the knee points.
    public static Vector3 Across(Vector3 way, Vector3 pole)
    {
        var across = Vector3.Cross(way, pole);
        float length = across.Length();
        return length > 1e-6f ? across / length : Vector3.UnitX;
    }

    public static Matrix4x4 Axes(Vector3 along, Vector3 across)
    {
        along = Vector3.Normalize(along);
        var third = Vector3.Cross(along, across);
        return new(along.X, along.Y, along.Z, 0, across.X, across.Y, across.Z, 0, third.X, third.Y, third.Z, 0, 0, 0, 0, 1);
    }
}
