namespace Roadmirth.Models.Creatures;

/// What others need to know of how four legs move.
public static class Quadrupeds
{
    /// Degrees a second at which the turning clips put their paws down.
    public const float TurningSpeed = 116;
}

/// What all four-legged bodies share.
static class Quadruped
{
    public static readonly (string Name, float Sign)[] Sides = [("L", -1), ("R", 1)];

    public static BodyRig Group(BodyRig rig)
    {
        rig.Group("ears", "earL", "earR");
        rig.Group("front", "FL", "FR");
        rig.Group("hind", "HL", "HR");
        rig.Group("paws", "FL", "FR", "HL", "HR");
        rig.Group("tail", "tail1", "tail2", "tail3");
        return rig;
    }

    /// Baked light: darker below and where a leg faces the other one.
    public static Func<Vector3, Vector3, float> Shade(float withers) => (at, normal) =>
    {
        float low = 1 - .14f * Math.Clamp(-normal.Y, 0, 1);
        float between = at.Y < withers * .55f && normal.X * Math.Sign(at.X) < -.3f ? .86f : 1;
        return low * between * (.94f + .10f * Math.Clamp(at.Y / withers, 0, 1));
    };

    /// A chunky paw with two toe lines, flat on the ground.
    public static void Paw(BodyBuilder b, string bone, float x, float z, float width, float length, float height, uint colour, uint line)
    {
        b.Loft(bone, Vector3.UnitY, 8, .02f, (_, _) => new(colour),
            new Ring(height * .46f, z - length * .72f, width * .62f, height * .42f, height * .46f, x, .4f),
            new Ring(height * .52f, z - length * .1f, width * .95f, height * .50f, height * .52f, x, .4f),
            new Ring(height * .44f, z + length * .55f, width, height * .40f, height * .44f, x, .4f),
            new Ring(height * .34f, z + length * .95f, width * .66f, height * .22f, height * .34f, x, .4f));
        if (b.Far) return;
        foreach (float share in (ReadOnlySpan<float>)[-.36f, .36f])
        {
            float at = x + share * width, half = width * .06f, top = height * .50f, front = z + length * .84f;
            b.Face(new(at - half, top, front), new(at + half, top, front), new(at, height * .12f, z + length * 1.03f), bone, new(at, 0, z), new(line));
        }
    }

    /// A lock of fur that stands off.
    public static void Tuft(BodyBuilder b, string bone, Vector3 root, Vector3 tip, float width, uint colour)
    {
        var (middle, half) = (Vector3.Lerp(root, tip, .45f), width / 2);
        b.Small = true;
        b.Loft(bone, Vector3.UnitX, 5, .02f, (_, _) => new(colour), At(root, half), At(middle, half * .8f), At(tip, half * .04f));
        b.Small = false;

        static Ring At(Vector3 at, float half) => new(at.Y, at.Z, half, half, half, at.X);
    }

    /// How one kind walks: metres a second, seconds a stride, how high it lifts its paws, how much it bobs, and by how many
    /// degrees it carries its tail up.
    public readonly record struct Pace(float Speed, float Stride, float Lift, float Bob, float TailUp = 0);

    /// Walking and turning follow a rule: hind left, front left, hind right, front right, a quarter apart. A run puts down two at a time.
    public static void AddWalks(BodyRig rig, Dictionary<string, AnimationClip> clips, Pace pace)
    {
        clips["Walk_loop"] = Walk(pace.Speed, pace.Stride, .66f, .25f);
        clips["Run_loop"] = Walk(pace.Speed * 3, pace.Stride * .46f, .42f, .5f);
        foreach (var (name, side) in (ReadOnlySpan<(string, int)>)[("Turn_left", -1), ("Turn_right", 1), ("Turn_around_left", -1), ("Turn_around_right", 1)])
            clips[name] = new Gait(0, .30f, .6f, Steps(.25f)) { Turning = side * Quadrupeds.TurningSpeed }.Bake(rig, (phase, add) => Body(phase, add, side));

        AnimationClip Walk(float speed, float stride, float duty, float apart) => new Gait(speed, stride, duty, Steps(apart)).Bake(rig, (phase, add) => Body(phase, add, 0));

        Footfall[] Steps(float apart) =>
            [new("HL", 0, pace.Lift * .8f, 34, 34), new("FL", apart, pace.Lift, 48, 60), new("HR", .5f, pace.Lift * .8f, 34, 34), new("FR", (.5f + apart) % 1, pace.Lift, 48, 60)];

        void Body(float phase, Action<string, float> add, int turns)
        {
            add("body.y", pace.Bob * Wave(2, .1f) - pace.Bob);
            add("chest.roll", 2.2f * Wave(1, .35f));
            add("hips.roll", -3.2f * Wave(1, .1f));
            add("spine.yaw", 2.5f * Wave(1, .1f) - turns * 10);
            add("hips.yaw", 2 * Wave(1, .1f) - turns * 9);
            add("chest.yaw", turns * 5);
            add("neck.pitch", 2.5f * Wave(2, .2f) + 6);
            add("look.pitch", 1.2f * Wave(2, .3f));
            add("look.yaw", turns * 26);
            if (turns != 0) add("front.x", pace.Lift / 2); // or its forepaws would meet
            add("tail1.yaw", 7 * Wave(1, .2f));
            add("tail2.yaw", 13 * Wave(1, .28f));
            add("tail3.yaw", 18 * Wave(1, .36f));
            add("tail.yaw", -turns * 8);
            if (pace.TailUp == 0) return;
            // a cat carries it up like a flag
            add("tail1.pitch", pace.TailUp + 20);
            add("tail2.pitch", pace.TailUp + 42);
            add("tail3.pitch", pace.TailUp + 66);
            add("tail4.pitch", pace.TailUp + 62);
            add("tail4.yaw", 20 * Wave(1, .45f));

            float Wave(float times, float delay) => MathF.Sin((phase * times - delay) * MathF.Tau);
        }
    }
}
