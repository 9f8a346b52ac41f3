namespace Roadmirth.Models.Creatures;

/// How somebody's walk differs from the usual one: how far his arms swing, his hips sway, and he bobs; how many degrees he
/// leans ahead, and where his hands are.
public sealed record Manner(float Swing = 1, float Sway = 1, float Bounce = 1, float Leans = 3, string Hands = "");

/// People's steps. All are as long; the rest of the body tells who comes there.
static class Walks
{
    /// Seconds from step to step of the same foot, and metres a second.
    public const float Stride = 1.06f, Speed = 1.4f;
    /// The share of a stride after which one foot passes the other: there he begins, since he stood with both below him.
    const float begins = .275f;

    /// Arms that don't swing: at the straps of a load, in pockets, behind the back, with thumbs in the braces.
    static readonly Dictionary<string, (string Channel, float Degrees)[]> held = new()
    {
        ["load"] = [("arms.pitch", -14), ("arms.roll", 12), ("fores.pitch", -118), ("fores.yaw", -12)],
        ["pockets"] = [("arms.pitch", 22), ("arms.yaw", -12), ("arms.roll", 14), ("fores.pitch", -66), ("fores.yaw", -19)],
        ["back"] = [("arms.pitch", 24), ("arms.yaw", -40), ("arms.roll", -8), ("fores.pitch", -50), ("fores.yaw", -41)],
        ["braces"] = [("arms.pitch", 5), ("arms.yaw", -20), ("arms.roll", 16), ("fores.pitch", -118), ("fores.yaw", -20)],
    };

    public static AnimationClip Of(BodyRig rig, Person.Shape who) => new Gait(Speed, Stride, .55f, [new("FL", 1 - begins, .083f, 42, 10, 20, .15f), new("FR", .5f - begins, .083f, 42, 10, 20, .15f)]).Bake(rig, (phase, add) =>
    {
        phase += begins;
        float Wave(float times, float delay) => MathF.Sin((phase * times - delay) * MathF.Tau);
        var (swing, sway, bounce, leans, hands) = who.Walks;
        float step = Wave(1, .04f), side = Wave(1, .05f) * sway;
        add("body.y", -.033f + .03f * bounce * Wave(2, .31f)); // highest over the standing leg
        add("body.x", .016f * side);
        add("hips.yaw", -8 * step);
        add("hips.roll", 5 * side);
        add("spine.yaw", 5 * step);
        add("spine.roll", -4 * side);
        add("chest.yaw", 11 * swing * step);
        add("chest.roll", -3 * side);
        add("chest.pitch", leans);
        add("look.pitch", 2 * bounce * Wave(2, .45f));
        add("look.roll", 2 * side);
        if (held.TryGetValue(who.Carries is "backpack" or "child" ? "load" : hands, out var still))
        {
            foreach (var (channel, degrees) in still) add(channel, degrees);
            return;
        }
        bool hasBag = who.Carries == "satchel";
        if (hasBag)
        {
            add("bag", 1);
            add("handL.roll", -8);
        }
        float far = 29 * swing * step;
        Swing("L", far, hasBag ? .3f : 1);
        Swing("R", -far, 1);

        // the elbow bends as the hand comes forward, and the hand comes in a little
        void Swing(string arm, float degrees, float share)
        {
            float ahead = Math.Max(0, -degrees);
            add($"arm{arm}.pitch", degrees * share - 2);
            add($"arm{arm}.roll", 8);
            add($"fore{arm}.pitch", share < 1 ? -degrees * share : -20 - .9f * ahead); // what hangs from a hand hangs
            if (share == 1) add($"fore{arm}.yaw", -10 - .5f * ahead);
        }
    });
}
