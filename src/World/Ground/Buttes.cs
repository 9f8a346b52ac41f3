namespace Roadmirth.World;

/// Table mountains along the horizon of dry land: each a wall with clefts and a notched rim over slopes of rubble, and towers that stand before it.
sealed class Buttes(Skyline[] sides, double half)
{
    const int count = 42, perMesh = 7, corners = 15;
    /// Two colours of rock, and how its two flanks differ in any light.
    static readonly Vector3 red = Hex(0x8E3C26), pale = Hex(0xCC8752), warm = new(1.18f, 1.08f, .98f), cool = new(.74f, .74f, .84f);

    public void Build(Pieces pieces)
    {
        for (int from = 0; from < count; from += perMesh)
        {
            MeshBuilder fine = pieces.DarkMesh(), plain = pieces.DarkMesh();
            for (int k = from; k < from + perMesh; k++)
            {
                float Dice(int of) => Noise.Dice(k, of, 61);
                float angle = (k + .5f + .8f * (Dice(1) - .5f)) * MathF.Tau / count, away = 700 + 2400 * (k % 3 + Dice(2)) / 3;
                if (sides[(int)MathF.Round(angle / (MathF.PI / 2)) % 4] != Skyline.Mesas) continue;
                var at = new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * ((float)half + away);
                float high = (130 + away * .07f + 110 * Dice(3)) * RunsOut(angle), wide = Dice(4) < .3f ? .34f * high : high * (.8f + 1.3f * Dice(5));
                Put(at, wide, high, k);
                if (Dice(6) < .6f) Put(at * (1 - wide * .9f / at.Length()) + new Vector2(at.Y, -at.X) / at.Length() * wide * (Dice(7) < .5f ? 1.5f : -1.5f), high * .17f, high * (.62f + .3f * Dice(8)), k + count);
            }
            pieces.Add(Engine.Ground.Soil, [fine, plain], [Mountain.Clear, float.MaxValue]);

            void Put(Vector2 at, float wide, float high, int seed)
            {
                Stand(fine, at, wide, high, seed, 1);
                Stand(plain, at, wide, high, seed, 2);
            }
        }
    }

    /// The range ends in lower ones.
    float RunsOut(float angle)
    {
        float quarter = angle / (MathF.PI / 2), side = MathF.Round(quarter), aside = quarter - side;
        return sides[((int)side + Math.Sign(aside) + 4) % 4] == Skyline.Mesas ? 1 : 1 - .6f * Smooth(.25, .5, Math.Abs(aside));
    }

    /// Rings from the foot of its rubble to its rim: how far out, and by which share of its height more; how high, and how pale the rock below is.
    static readonly (float Out, float More, float High, float Pale)[] rings =
        [(1, 1.05f, -.12f, 0), (1.04f, .34f, .20f, .42f), (1.04f, 0, .44f, .62f), (1.01f, 0, .68f, .05f), (.95f, 0, .71f, 1), (.93f, 0, .88f, .15f), (.87f, 0, 1, .70f)];

    /// All rings, or each second one.
    void Stand(MeshBuilder mesh, Vector2 middle, float wide, float high, int seed, int each)
    {
        var towards = -Vector2.Normalize(middle);
        var ruddy = Vector3.Lerp(Vector3.One, new(1.30f, 1.14f, .36f), Smooth(1500, 3000, middle.Length())); // haze takes red first
        float Dice(int corner, int of) => Noise.Dice(corner, of + seed * 9, 62);
        Vector3 At(int corner, int ring)
        {
            corner %= corners;
            var (sin, cos) = MathF.SinCos((corner + .7f * (Dice(corner, 1) - .5f)) * MathF.Tau / corners);
            bool isCleft = ring > 0 && corner % 3 == 0 && Dice(corner, 2) < .7f;
            float reach = wide * (.86f + .28f * Dice(corner, 3)) * (isCleft ? .70f : corner % 3 == 1 ? 1.08f : 1), top = ring < 4 ? 1 : 1 - .12f * Dice(corner / 3, 4) - .16f * Dice(corner / 5, 7) * Smooth(.35, .9, Math.Abs(sin)) - (isCleft ? .03f : 0); // it has worn down from both ends
            float slope = ring is 1 or 2 ? .8f + .4f * Dice(corner, 5) : 1, out1 = reach * rings[ring].Out + high * rings[ring].More;
            var at = middle + (towards * cos * .7f + new Vector2(towards.Y, -towards.X) * sin) * out1; // broader than deep
            return new(at.X, high * rings[ring].High * top * slope, at.Y);
        }
        for (int k = 0; k < corners; k++)
            for (int r = 0; r + each < rings.Length; r += each)
            {
                Vector3 a = At(k, r), b = At(k + 1, r), c = At(k + 1, r + each), d = At(k, r + each), outwards = (a + b) / 2 - new Vector3(middle.X, a.Y, middle.Y);
                if (outwards.X * towards.X + outwards.Z * towards.Y < -.3f * outwards.Length()) continue; // nobody gets behind it
                float aside = (outwards.X * towards.Y - outwards.Z * towards.X) / outwards.Length();
                var colour = Mix(red, pale, rings[r + each].Pale + .2 * (Dice(k, 6) - .5f)) * ruddy * Vector3.Lerp(cool, warm, .5f + .5f * aside);
                mesh.Face(outwards, colour, a, b, c);
                mesh.Face(outwards, colour, a, c, d);
            }
    }
}
