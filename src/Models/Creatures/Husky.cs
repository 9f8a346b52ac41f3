namespace Roadmirth.Models.Creatures;

/// The husky: a white mask under a dark cap, pale eyes, small ears, thick fur, and a tail that curls over the back.
static class Husky
{
    const uint White = 0xEDEAE4, Grey = 0x686D7A, Dark = 0x3A3E48, Silver = 0x9CA0AA;

    public static BodyRig MakeRig() => Dog.MakeRig(new(0, .460f, -.300f), new(0, .580f, -.325f), new(0, .655f, -.235f));

    public static readonly Dog.Breed Breed = new(
        Coat: static (p, n) => p.Z > .18f && n.Z > .2f || n.Y < -.45f ? White : n.Y > .45f ? Dark : n.Y > -.2f ? Grey : Silver,
        Ruff: static (p, n) => n.Z > .15f ? White : n.Z < -.5f ? Dark : p.Y > .50f ? Grey : Silver,
        Face: Face,
        Leg: static p => p.Y < .22f ? White : p.Y < .30f ? Silver : Grey,
        Paw: White, Claw: 0x6B6A70, Chin: White, Cheek: White, EarInside: 0xE6C3B8, EarOutside: Dark, EarTip: 0x35363F, Iris: 0x6FB4DC, Pupil: .60f, Fur: 1.07f, Ears: (1.02f, .74f),
        Tail: Tail);

    /// The cap comes down to a point between the eyes and around them; brows, cheeks and muzzle are white.
    static uint Face(Vector3 p, Vector3 n)
    {
        float x = MathF.Abs(p.X);
        if (p.Z > .130f) return x < .022f && p.Y > .080f ? Dark : White;
        if (p.Z > .100f) return x < .062f && p.Y > .085f ? Dark : White;
        return p.Y > .070f ? Dark : x > .095f && p.Y > .030f && p.Z < .09f ? Grey : White;
    }

    static void Tail(BodyBuilder b) => b.Loft("tail1 tail2 tail3", Vector3.UnitX, 9, .05f, static (p, n) => new(p.Z > -.20f || n.Y < -.2f && p.Z > -.33f ? White : p.Y > .62f ? Grey : Dark),
        new Ring(.440f, -.285f, .036f, .036f, .036f), new Ring(.500f, -.318f, .050f, .044f, .044f), new Ring(.580f, -.325f, .066f, .056f, .054f),
        new Ring(.642f, -.288f, .076f, .064f, .062f), new Ring(.655f, -.235f, .076f, .064f, .064f), new Ring(.620f, -.170f, .064f, .054f, .054f),
        new Ring(.568f, -.150f, .042f, .036f, .036f), new Ring(.535f, -.160f, .010f, .010f, .010f));
}
