namespace Roadmirth.World;

/// What has dripped and broken. Stains have their pavement's colour at the rim, so that they have no edge; cracks are ragged.
static class Stains
{
    const float seen = 80;

    public static void Add(Pieces pieces, GeneratedMesh mesh, Material material, Vector3[] corners, int[] triangles, Paved paved)
    {
        var patch = pieces.Mesh();
        var colour = Blend.Hex(material.Colour);
        for (int i = 0; i < triangles.Length; i += 3) patch.Shade(Corner(triangles[i]), Corner(triangles[i + 1]), Corner(triangles[i + 2]));
        pieces.Add(mesh.Lies, patch, seen);

        (Vector3, Vector3) Corner(int k) => material.Grain == Grain.Crack ? Crack(k) : Stain(k);

        (Vector3, Vector3) Stain(int k)
        {
            var at = paved.Bend(corners[k]);
            float away = Vector2.Distance(mesh.Uvs[k], new(.5f)) * 2, ragged = .35f * (Noise.Dice((int)(at.X * 50), (int)(at.Z * 50), 31) - .5f);
            return (at, Blend.Mix(paved.Colour(at), colour, .8 * Blend.Smooth(1, .3, away + ragged * Blend.Smooth(1, .7, away))));
        }

        /// Its two sides wander together, and meet at its ends.
        (Vector3, Vector3) Crack(int k)
        {
            bool isLeft = mesh.Uvs[k].X < .5f;
            Vector3 here = corners[k], there = corners[isLeft ? k + 1 : k - 1], middle = (here + there) / 2, across = (isLeft ? there - here : here - there) / 2;
            float v = mesh.Uvs[k].Y, wander = 4 * (Noise.Dice((int)(middle.X * 50), (int)(middle.Z * 50), 32) - .5f), wide = .6f * Blend.Smooth(0, .2, v) * Blend.Smooth(1, .8, v);
            return (paved.Bend(middle + across * (wander + (isLeft ? -wide : wide))), colour);
        }
    }
}
