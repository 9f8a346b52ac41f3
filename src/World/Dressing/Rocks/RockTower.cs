namespace Roadmirth.World;

/// A tower that weather left standing: one body that tapers and leans a little. Hard layers of it stand out as ledges, soft ones have
/// worn back, and here and there it has cracked. Colour: by place and chance.
sealed record RockTower(int Seed, Func<Vector3, float, Vector3> Colour)
{
    /// How softly light goes around it.
    const float worn = .15f;
    /// How dark it is below a ledge, and how bright where it lies open to the sky.
    const float under = .62f, open = 1.18f;
    /// How much of its radius soft layers have lost, and what has broken off hard ones.
    const float lost = .10f, broken = .14f;

    /// A corner of its outline, seen from its middle. A crack is one that lies back.
    readonly record struct Corner(Vector3 Way, int Number, bool IsCrack);

    float Dice(int of) => Noise.Dice(Seed, of, 107);

    /// Layers: hard ones. Wide: the radius above its foot. Fine: one sees soft layers, and cracks.
    public void Build(MeshBuilder mesh, Vector3 foot, float tall, float wide, int layers, int sides, bool isFine)
    {
        const float skirt = .09f, buried = 1.2f;
        bool isBalanced = Dice(1) < .3f;
        Corner[] corners = [.. Outline(sides, isFine)];
        Vector3 lean = new Vector3(Dice(2) - .5f, 0, Dice(3) - .5f) * (.8f * wide), dip = new Vector3(Dice(4) - .5f, 0, Dice(5) - .5f) * .5f;
        var before = mesh.Fabric;
        mesh.Fabric = Fabric.Rock;
        var (last, lastLight) = Ring(0, 1.9f, 0, -buried * wide);
        var colour = Colour(foot, .5f) * .96f;
        To(Ring(skirt, 1.12f, 0), colour, colour); // what has fallen lies around it
        float all = Enumerable.Range(0, layers).Sum(Thick), up = skirt;
        for (int k = 0; k < layers; k++)
        {
            bool isCap = isBalanced && k == layers - 1;
            float top = up + (1 - skirt) * Thick(k) / all, stands = (isCap ? 1.22f : 1) * Taper(up), next = k == layers - 1 ? .80f : .98f;
            float seam = isFine && k < layers - 1 && (Dice(k + 40) < .6f || isBalanced && k == layers - 2) ? (top - up) * (.10f + .16f * Dice(k + 30)) : 0;
            colour = Colour(At((up + top) / 2), Dice(k + 90));
            if (isFine || isCap) To(Ring(up, stands, k + 1), colour * (k == 0 ? open : under), colour * (k == 0 ? open : under));
            To(Ring(top - seam, stands * next, k + 1), colour * .90f, colour * 1.05f);
            if (seam > 0)
            {
                float neck = Taper(top) * (isBalanced && k == layers - 2 ? .70f : 1 - lost * (.5f + Dice(k + 70)));
                To(Ring(top - seam, neck, 0), colour * open, colour * .9f);
                To(Ring(top, neck, 0), colour * .9f, colour * .75f);
            }
            up = top;
        }
        mesh.Face(Vector3.UnitY, colour * open, last);
        mesh.Fabric = before;

        float Thick(int k) => .25f + 1.9f * Dice(k + 10) * Dice(k + 11);
        float Taper(float up) => 1.04f - .48f * up;
        Vector3 At(float up) => foot + Vector3.UnitY * (up * tall) + lean * (up * up);

        void To((Vector3[] At, float[] Light) ring, Vector3 below, Vector3 above)
        {
            mesh.Band(last, ring.At, Array.ConvertAll(lastLight, light => below * light), Array.ConvertAll(ring.Light, light => above * light), worn);
            (last, lastLight) = ring;
        }

        /// Layer: which hard one, parts of which have broken off; 0 for what is soft.
        (Vector3[], float[]) Ring(float up, float share, int layer, float lower = 0)
        {
            const float split = .20f, dark = .45f;
            var middle = At(up) + Vector3.UnitY * lower;
            var (ring, light) = (new Vector3[corners.Length], new float[corners.Length]);
            for (int i = 0; i < ring.Length; i++)
            {
                var (way, number, isCrack) = corners[i];
                float chance = Noise.Dice(Seed + layer, number, 109), open = isCrack && layer > 0 ? Smooth(.35f, .75f, Noise.Dice(Seed + layer, number, 110)) : 0;
                var aside = way * (wide * share * (layer > 0 ? 1.03f - broken * chance * chance : 1) * (1 - split * open));
                (ring[i], light[i]) = (middle + aside + Vector3.UnitY * Vector3.Dot(aside, dip), 1 - dark * open);
            }
            return (ring, light);
        }
    }

    /// Uneven as a broken pillar is. It is the same all the way up, so that its edges run through.
    IEnumerable<Corner> Outline(int sides, bool isFine)
    {
        const float gap = .10f;
        for (int i = 0; i < sides; i++)
        {
            float angle = (i + .6f * Dice(i + 200)) * MathF.Tau / sides, reach = .82f + .34f * Dice(i + 220);
            bool isCracked = isFine && i % 3 == Seed % 3;
            if (isCracked) yield return new(Way(angle - gap) * reach, i, false);
            yield return new(Way(angle) * reach, i, isCracked);
            if (isCracked) yield return new(Way(angle + gap) * reach, i, false);
        }

        static Vector3 Way(float angle) => new(MathF.Cos(angle), 0, MathF.Sin(angle));
    }
}
