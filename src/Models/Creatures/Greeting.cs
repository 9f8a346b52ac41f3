namespace Roadmirth.Models.Creatures;

/// Who is at something looks up at somebody who comes to him, nods, and goes on. Who is spoken to raises a hand, if one is free.
public sealed class Greeting : Component
{
    const float looks = 3, nods = .9f, settles = .5f, haste = 1.25f; // seconds; shares a second
    const float aside = 118, alone = 75, up = 28, shoulders = .32f; // degrees, the second for a head alone; of a turn, how much is his chest's
    static readonly (string Channel, float Degrees)[] raised = [("armL.pitch", -14), ("armL.yaw", 0), ("armL.roll", 58), ("foreL.pitch", -12), ("foreL.yaw", 0), ("foreL.roll", 94)];

    readonly float[] own;
    readonly int chest, hips;
    readonly int[] arm, burdens, loads;
    Thing? other { get => field.IfAlive; set; }
    float eyes;
    double since, until, wavesUntil;
    float share, lift;

    internal Greeting(BodyRig rig)
    {
        Enabled = false; // until somebody comes
        (own, chest, hips) = (new float[rig.ChannelCount], rig.Channels["chest.yaw"][0], rig.Channels["hips.yaw"][0]);
        arm = [.. raised.Select(one => rig.Channels[one.Channel][0])];
        burdens = [rig.Channels["clipboard"][0], rig.Channels["paper"][0], rig.Channels["crate"][0], rig.Channels["broom"][0]];
        loads = [rig.Channels["bag"][0], rig.Channels["leash"][0]];
    }

    /// High: metres from where it is to its eyes.
    public void LookAt(Thing who, float high = 0)
    {
        (other, eyes, since, until) = (who, high, Clock.Now, Clock.Now + looks);
        Enabled = true;
    }

    public void Wave(Thing who, float high = 0)
    {
        LookAt(who, high);
        wavesUntil = until - settles;
    }

    protected override void OnUpdate()
    {
        float step = haste * Clock.Delta;
        share = Towards(share, other != null && Clock.Now < until, step);
        lift = Towards(lift, Clock.Now < wavesUntil, step);
        if (share == 0 && lift == 0) Enabled = false;

        static float Towards(float now, bool isOn, float step) => Math.Clamp(now + (isOn ? step : -step), 0, 1);
    }

    /// Over what he is at.
    internal ReadOnlySpan<float> Over(ReadOnlySpan<float> pose)
    {
        if (!Enabled || other is not { } who) return pose;
        pose.CopyTo(own);
        var way = Thing.ToLocal(who.WorldPosition) + new Vector3(0, eyes - pose[BodyRig.MoveY], 0); // who sits looks up
        bool isFree = Array.TrueForAll(burdens, thing => own[thing] < .5f); // else what he holds would turn with him, into somebody's way
        float most = isFree ? aside : alone, turn = Math.Clamp(MathF.Atan2(way.X, way.Z) / Deg, -most, most), soft = Ease.Smooth(share);
        float nod = (float)(Clock.Now - since - nods) is > 0 and < nods and var into ? 11 * MathF.Sin(into / nods * MathF.PI) : 0;
        own[BodyRig.LookYaw] = float.Lerp(own[BodyRig.LookYaw], turn, soft);
        own[BodyRig.LookPitch] = float.Lerp(own[BodyRig.LookPitch], Math.Clamp(-MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) / Deg, -up, up) + nod, soft);
        if (!isFree) return own;
        own[chest] = float.Lerp(own[chest], turn * shoulders * .7f, soft);
        own[hips] = float.Lerp(own[hips], turn * shoulders * .3f, soft);
        if (lift > 0) Raise();
        return own;
    }

    /// First his elbow goes out, then his hand up: never across his belly. What hangs from it stays down.
    void Raise()
    {
        float lift = this.lift * (1 - Math.Max(own[loads[0]], own[loads[1]]));
        float elbow = Ease.Smooth(Math.Min(1, 2 * lift)), hand = Ease.Smooth(Math.Max(0, 2 * lift - 1));
        for (int i = 0; i < arm.Length; i++) own[arm[i]] = float.Lerp(own[arm[i]], raised[i].Degrees, i < arm.Length - 1 ? elbow : hand);
        own[arm[^1]] += hand * 16 * MathF.Sin((float)(Clock.Now - since) * 9);
    }
}
