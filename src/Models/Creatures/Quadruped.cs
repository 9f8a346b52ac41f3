namespace Roadmirth.Models.Creatures;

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
}
