namespace Roadmirth.Models.Creatures;

/// A foot that has come down stays where it is, while the body goes on or turns over it. Who has turned too far for his
/// feet steps round: when he stands, one foot after the other.
sealed class Foothold(BodyRig rig)
{
    const float sole = .15f, touches = .003f, gap = .12f, leap = .5f; // m, m, s, m
    const float slow = .15f, farthest = .3f; // m/s, m
    const float left = .15f, turned = 50; // m, degrees
    const float apart = .045f, twisted = 16, lift = .045f, takes = .28f; // m, degrees, m, s

    struct Foot
    {
        /// Where it stands, relative to what its body stands in; degrees.
        public Vector3 At;
        public float Heading;
        /// How far that is from where the motion wants it, and was when the foot left the ground.
        public (Vector3 Way, float Turn) Off, From;
        /// Of its way back to the motion. 1: there.
        public float Back;
        public bool IsUp, StepsRound;
    }

    readonly Limb[] limbs = [.. rig.Limbs];
    readonly Foot[] feet = new Foot[rig.Limbs.Count];
    readonly float[] own = new float[rig.ChannelCount];
    Vector3 was;
    double last = double.MinValue;

    public ReadOnlySpan<float> Over(ReadOnlySpan<float> pose, BodyView view)
    {
        var (body, now) = (view.Thing, view.Clock.Now);
        float seconds = (float)(now - last), moved = Vector3.Distance(body.Position, was);
        if (seconds > gap || moved > leap) Array.Clear(feet); // nobody has seen where he stood
        bool stays = moved < slow * seconds;
        float swings = stays ? seconds : Math.Min(seconds, moved / Walks.Speed); // who walks slowly lifts his feet slowly, too
        (last, was) = (now, body.Position);
        pose.CopyTo(own);
        var (turn, ahead) = (body.Rotation, Vector3.Transform(Vector3.UnitZ, body.Rotation));
        float heading = MathF.Atan2(ahead.X, ahead.Z) / Deg;
        for (int i = 0; i < limbs.Length; i++)
        {
            var (limb, c) = (limbs[i], limbs[i].Channel);
            var (sin, cos) = MathF.SinCos(Math.Min(0, pose[c + 3]) * Deg); // he lands on his heel, and rolls over it
            var wanted = was + Vector3.Transform(limb.RestToe with { Y = 0 } + new Vector3(pose[c] * limb.Side, 0, pose[c + 2] + sole * (1 - cos)), turn);
            bool isDown = pose[c + 1] + sole * sin < touches;
            Follow(ref feet[i], wanted, heading + pose[c + 4] * limb.Side, isDown, feet[i].StepsRound ? seconds : swings);
            if (!feet[i].IsUp && (stays ? IsFar(feet[i]) && !Array.Exists(feet, static foot => foot.IsUp) : IsLeft(feet[i]))) Raise(ref feet[i], stepsRound: true);
            var off = Vector3.Transform(feet[i].Off.Way, Quaternion.Conjugate(turn));
            own[c] += off.X * limb.Side;
            own[c + 2] += off.Z;
            own[c + 4] += feet[i].Off.Turn * limb.Side;
            own[c + 5] += feet[i].Off.Turn * limb.Side / 2; // the knee turns half as far
            if (feet[i].StepsRound) own[c + 1] += lift * MathF.Sin(MathF.PI * Math.Min(1, feet[i].Back));
        }
        return own;
    }

    static void Follow(ref Foot foot, Vector3 wanted, float heading, bool isDown, float seconds)
    {
        if (foot.IsUp)
        {
            foot.Back = Math.Min(1, foot.Back + seconds / takes);
            float share = 1 - Ease.Smooth(foot.Back * foot.Back); // up first, then back
            foot.Off = (foot.From.Way * share, foot.From.Turn * share);
            if (!isDown || foot.StepsRound && foot.Back < 1) return;
            (foot.IsUp, foot.StepsRound) = (false, false);
        }
        else if (foot.At == default) foot.IsUp = !isDown; // he was in the middle of a step
        else
        {
            var way = (foot.At - wanted) with { Y = 0 };
            foot.Off = (way.Length() is > farthest and var far ? way * (farthest / far) : way, MathF.IEEERemainder(foot.Heading - heading, 360));
            if (!isDown) Raise(ref foot, stepsRound: false);
        }
        (foot.At, foot.Heading) = (wanted + foot.Off.Way, heading + foot.Off.Turn);
    }

    static bool IsFar(in Foot foot) => foot.Off.Way.LengthSquared() > apart * apart || Math.Abs(foot.Off.Turn) > twisted;
    /// He has turned about while he walked: his leg wouldn't reach.
    static bool IsLeft(in Foot foot) => foot.Off.Way.LengthSquared() > left * left || Math.Abs(foot.Off.Turn) > turned;
    static void Raise(ref Foot foot, bool stepsRound) => (foot.From, foot.Back, foot.IsUp, foot.StepsRound) = (foot.Off, 0, true, stepsRound);
}
