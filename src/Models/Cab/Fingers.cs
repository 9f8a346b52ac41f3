namespace Roadmirth.Models;

/// The driver's fingers and thumbs: where they grow, and how they close around what lies in a hand. Places are seen from the
/// wrist of a right hand: x along the knuckles, y out of its back, z to the tips.
static class Fingers
{
    public const int Count = 4, Joints = 3;

    /// Metres; one length from each joint on.
    public readonly record struct Digit(Vector3 Root, float Thick, float First, float Second, float Third)
    {
        public float Length(int joint) => joint == 0 ? First : joint == 1 ? Second : Third;
        /// Joint 3 is the tip.
        public Vector3 Joint(int joint) => Root + new Vector3(0, 0, (joint > 0 ? First : 0) + (joint > 1 ? Second : 0) + (joint > 2 ? Third : 0));
    }

    /// From the one beside the thumb on.
    public static readonly Digit[] All =
        [new(new(-.0312f, .0002f, .0850f), .0102f, .039f, .024f, .021f), new(new(-.0104f, .0022f, .0885f), .0105f, .042f, .027f, .022f),
         new(new(.0104f, .0012f, .0855f), .0101f, .039f, .025f, .021f), new(new(.0302f, -.0020f, .0785f), .0090f, .031f, .019f, .019f)];

    // ---- The thumb: its second joint, and which way it points, with the nail on its upper side ----

    public static readonly Vector3 ThumbRoot = new(-.0375f, -.0150f, .0450f);
    public const float ThumbFirst = .033f, ThumbSecond = .0275f;
    public static readonly Quaternion ThumbDrawn = Turns.Looking(new(-.62f, -.25f, .74f), new(-.60f, .62f, -.30f));
    static readonly Quaternion[] alongRim = [Turns.Looking(new(-.98f, -.04f, .20f), new(0, .46f, -.89f)), Turns.Looking(new(-.93f, -.04f, .36f), new(0, .46f, -.89f))],
        alongAskew = [Turns.Looking(new(-.373f, -.16f, .915f), new(-.59f, .31f, -.754f)), Turns.Looking(new(-.716f, -.033f, .695f), new(-.59f, .31f, -.754f))],
        besideKnob = [Turns.Looking(new(-.16f, -.52f, .84f), new(-.95f, .20f, -.10f)), Turns.Looking(new(.22f, -.50f, .84f), new(-.95f, .10f, .25f))],
        free = [Turns.Looking(new(-.62f, -.34f, .71f), new(-.50f, .72f, -.35f)), Turns.Looking(new(-.30f, -.46f, .84f), new(-.60f, .66f, .10f))];

    /// Radians by which each joint is bent.
    static readonly float[,] onRim = Around(DriverRig.RimInHand, .0163f, 0), onAskew = Around(DriverRig.RimInHand, .0163f, MathF.Tan(DriverRig.Askew * Deg)), onKnob = Around(DriverRig.KnobInHand, .026f, 0);
    static readonly float[] relaxed = [.46f, .68f, .40f];

    /// Bends them until they lie on something round. Slope: how much further ahead it is at the thumb.
    static float[,] Around(Vector3 held, float radius, float slope)
    {
        ReadOnlySpan<float> most = [1.35f, 1.75f, .95f];
        var bends = new float[Count, Joints];
        for (int i = 0; i < Count; i++)
        {
            var digit = All[i];
            var at = digit.Root;
            float bent = 0;
            for (int joint = 0; joint < Joints; joint++)
            {
                var to = held - at - new Vector3(0, 0, at.X * slope);
                float toward = MathF.Atan2(-to.Y, to.Z), far = MathF.Sqrt(to.Y * to.Y + to.Z * to.Z);
                if (toward < 0) toward += MathF.Tau;
                bends[i, joint] = Math.Clamp(toward - MathF.Asin(Math.Min(1, (radius + digit.Thick) / far)) - bent, .05f, most[joint]);
                bent += bends[i, joint];
                var (sin, cos) = MathF.SinCos(bent);
                at += new Vector3(0, -sin, cos) * digit.Length(joint);
            }
        }
        return bends;
    }

    /// From the arm's drawing to where its hand is.
    public static void Pose(Span<Matrix4x4> bones, bool isRight, in Reach reach)
    {
        var hand = bones[(int)SoftArms.Bone.Hand];
        for (int i = 0; i < Count; i++)
        {
            var bone = hand;
            for (int joint = 0; joint < Joints; joint++)
            {
                var pivot = Own(All[i].Joint(joint));
                float closed = float.Lerp(float.Lerp(onRim[i, joint], onAskew[i, joint], reach.Askew), onKnob[i, joint], reach.OnKnob), loose = relaxed[joint] * (.8f + .17f * i); // the smallest curls most
                bone = Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateRotationX(float.Lerp(closed, loose, reach.Open)) * Matrix4x4.CreateTranslation(pivot) * bone;
                bones[(int)SoftArms.Bone.Fingers + i * Joints + joint] = bone;
            }
        }
        Vector3 root = ThumbRoot, drawn = ThumbRoot;
        for (int joint = 0; joint < 2; joint++)
        {
            var turn = Quaternion.Slerp(Quaternion.Slerp(Quaternion.Slerp(alongRim[joint], alongAskew[joint], reach.Askew), besideKnob[joint], reach.OnKnob), free[joint], reach.Open * reach.Open);
            var moved = Quaternion.Concatenate(Quaternion.Conjugate(ThumbDrawn), turn);
            if (!isRight) moved = new(moved.X, -moved.Y, -moved.Z, moved.W);
            bones[(int)SoftArms.Bone.Thumb + joint] = Matrix4x4.CreateTranslation(-Own(drawn)) * Matrix4x4.CreateFromQuaternion(moved) * Matrix4x4.CreateTranslation(Own(root)) * hand;
            root += Vector3.Transform(Vector3.UnitZ, turn) * ThumbFirst;
            drawn += Vector3.Transform(Vector3.UnitZ, ThumbDrawn) * ThumbFirst;
        }

        // on this arm's drawing
        Vector3 Own(Vector3 place) => new(isRight ? place.X : -place.X, place.Y, place.Z + Driver.Upper + Driver.Lower);
    }
}
