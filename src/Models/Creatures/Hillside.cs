namespace Roadmirth.Models.Creatures;

/// Who stands on a slope keeps upright: each leg reaches down to the ground below it, or bends, and the back follows the slope a little.
sealed class Hillside(BodyRig rig)
{
    const float leans = .5f;              // share of the slope ahead that the back takes over
    const float slack = .02f, lies = .3f; // m: by which a leg can still stretch; by which a body sinks that lies down
    static readonly Vector3 level = Vector3.UnitY;

    readonly Limb[] limbs = [.. rig.Limbs];
    readonly int pitch = rig.Bones[0].Channel;
    readonly float middle = rig.Bones[0].Rest.Z;
    readonly float[] own = new float[rig.ChannelCount];

    public ReadOnlySpan<float> Over(ReadOnlySpan<float> pose, BodyView view)
    {
        if (view.Ground == level) return pose;
        var up = Vector3.Transform(view.Ground, Quaternion.Conjugate(view.Thing.Rotation));
        float aside = -up.X / up.Y, ahead = -up.Z / up.Y, back = leans * ahead, lowest = 0;
        pose.CopyTo(own);
        foreach (var limb in limbs)
        {
            float x = limb.RestToe.X + pose[limb.Channel] * limb.Side, z = limb.RestToe.Z + pose[limb.Channel + 2], rise = aside * x + ahead * z;
            own[limb.Channel + 1] += rise;
            lowest = Math.Min(lowest, rise - back * z);
        }
        own[pitch] -= MathF.Atan(back) / Deg;
        own[BodyRig.MoveY] += back * middle + Math.Min(0, lowest + slack) * Math.Clamp(1 + pose[BodyRig.MoveY] / lies, 0, 1);
        return own;
    }
}
