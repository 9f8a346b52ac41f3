namespace Roadmirth.World;

/// A block that has broken out of a wall of layers, which run through it as it came to lie. Colour: of a layer, by chance.
sealed record LayeredBlock(int Seed, Func<float, Vector3> Colour)
{
    const int sides = 5, beds = 3;
    /// Of its foot, and of the sand that lies on it.
    static readonly Vector3 shade = new(.78f, .68f, .66f), dusty = new(1.10f, .90f, .76f);

    /// How far over it lies, in radians.
    public float Slant { get; init; } = .22f;
    /// How deep it reaches into the ground, as a share of its radius.
    public float Buried { get; init; } = .6f;
    /// By how much its sides lean inwards.
    public float Leans { get; init; } = .12f;
    /// How many of its corners have broken off; from afar one sees half of them.
    public int Broken { get; init; } = 2;

    float Dice(int of) => Noise.Dice(Seed, of, 113);

    /// Fine: its soft layer has worn back, and its edges are broken.
    public void Build(MeshBuilder mesh, Vector3 foot, float wide, float tall, bool isFine)
    {
        var chisel = new Chisel();
        var (sin, cos) = MathF.SinCos(MathF.Tau * Dice(1));
        var up = Vector3.Normalize(new(sin * Slant, 1, cos * Slant));
        var broken = Vector3.Normalize(up + .5f * new Vector3(Dice(11) - .5f, 0, Dice(12) - .5f)); // no bed ends there
        float low = -Buried * wide;
        var before = mesh.Fabric;
        mesh.Fabric = Fabric.Rock;
        if (isFine)
        {
            // hard beds, between them soft ones that have worn back
            float from = low;
            for (int bed = 0; bed < beds; bed++)
            {
                bool isTop = bed == beds - 1;
                float seam = tall * ((bed + .6f + .7f * Dice(bed + 50)) / beds), to = seam + tall * (.04f + .05f * Dice(bed + 60));
                Layer(from, isTop ? tall : seam, .06f * wide * Dice(bed + 70), Colour(Dice(bed + 4)), isTop);
                if (!isTop) Layer(seam, to, .10f * wide, Colour(Dice(bed + 80)) * .80f, false);
                from = to;
            }
        }
        else Layer(low, tall, 0, Colour(.5f), false);
        mesh.Fabric = before;

        void Layer(float from, float to, float back, Vector3 colour, bool isTop)
        {
            chisel.Begin(foot + up * ((from + to) / 2)).Take(isTop || !isFine ? broken : up, foot + up * to).Take(-up, foot + up * from, from > low ? Chisel.Face.Side : Chisel.Face.Hidden);
            for (int i = 0; i < sides; i++)
            {
                var (z, x) = MathF.SinCos((i + .55f * Dice(i + 10)) * MathF.Tau / sides);
                Vector3 outward = new(x, 0, z);
                chisel.Take(outward + up * (Leans * (.3f + 1.4f * Dice(i + 20))), foot + outward * (wide * (.74f + .26f * Dice(i + 30)) - back));
            }
            for (int i = 0; i < (isFine ? Broken : Broken / 2); i++)
            {
                var (aside, ahead) = MathF.SinCos(MathF.Tau * (Dice(7) + .3f * i + .3f * Dice(8)));
                Vector3 corner = new(ahead, 0, aside);
                chisel.Take(corner + up * (.15f + .45f * Dice(i + 40)), foot + up * (tall * (.9f - .4f * i)) + corner * (wide * (.62f + .12f * i) - back));
            }
            if (isFine && isTop && Broken > 0) // half of it has slid off
            {
                var (aside, ahead) = MathF.SinCos(MathF.Tau * Dice(9));
                chisel.Take(new(ahead, .15f, aside), foot + up * to + new Vector3(ahead, 0, aside) * (wide * (.1f + .25f * Dice(14))));
            }
            if (isFine) chisel.Bevel((isTop ? .12f : .07f) * wide, isTop ? .2f : -.2f);
            chisel.Build(mesh, (face, looks, at) =>
            {
                float high = Math.Clamp((at.Y - foot.Y) / tall, 0, 1);
                var lit = colour * (looks.Y < -.3f ? new(.5f) : looks.Y > .6f ? dusty : Vector3.Lerp(shade, Vector3.One, .35f + .65f * high));
                return face == Chisel.Face.Edge ? lit * 1.14f : lit;
            });
        }
    }
}
