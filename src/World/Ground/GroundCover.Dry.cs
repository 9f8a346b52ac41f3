namespace Roadmirth.World;

/// Dry land: sand, gravel, and what has crumbled from red rock.
sealed partial class GroundCover
{
    /// Where wind has carried the sand away, gravel is left in long drifts.
    public static float Gravel(double x, double z) => Smooth(.53, .57, Noise.Layers(x / 36, z / 21, 2, 55));

    /// Where dry land has plants: above half.
    public static float Drift(double x, double z) => Noise.At(x / 28, z / 28, 33);

    /// Where single tufts stand together between them: above .6.
    public static float Tufts(double x, double z) => Noise.At(x / 9, z / 9, 39);

    /// Pale sand in ridges, tongues of red earth with a darker core, gravel, pans where water has dried, runnels between low banks,
    /// and old straw around what grows. Each goes over into the next within some steps.
    Vector3 Sand(double x, double z)
    {
        float earth = Noise.Layers(x / 120, z / 75, 3, 40), pan = Noise.Layers(x / 58, z / 58, 2, 53);
        var c = Mix(dry, lush, .2 + .7 * Noise.At(x / 90, z / 90, 50));
        c = Mix(c, deep, .32 * Smooth(.53, .585, Noise.Layers(x / 24, z / 15, 2, 61)));
        c = Mix(c, deep * .93f, .80 * Smooth(.475, .52, earth) + .20 * Smooth(.60, .635, earth));
        c = Mix(c, deep * .78f, .55 * Gravel(x, z));
        c = Mix(c, crust, .35 * Smooth(.635, .68, pan));
        float wash = Math.Abs(Noise.Layers(x / 70, z / 70, 2, 59) - .5f);
        c = Mix(Mix(c, deep * .9f, .35 * Smooth(.026, .018, wash)), Mix(crust, dry, .3), .7 * Smooth(.017, .011, wash));
        float ragged = .10f * (Noise.At(x / 5, z / 5, 60) - .5f);
        c = Mix(c, litter, .58 * Math.Max(Smooth(.49, .57, Drift(x, z) + ragged), Smooth(.55, .62, Tufts(x, z) + ragged)));
        return c * (.90f + .17f * Noise.At((.8 * x + .6 * z) / 30, (.8 * z - .6 * x) / 5, 56));
    }

    /// What has crumbled from red rock: dust with tongues of coarse and of pale rubble that run down the slope and out into the sand.
    Vector3 Talus(Vector3 c, Vector3 at, float up, float scree)
    {
        if (up > .995f && scree == 0) return c;
        float coarse = Tongue(at, 9, 94), pale = Tongue(at, 4, 95);
        var rubble = Mix(Mix(Mix(rock, dry, .65), Mix(rock, dry, .25), .85 * Smooth(.48, .58, coarse)), paleRock * .95f, .7 * Smooth(.54, .64, pale));
        if (up < .95f && rocks.At(at.X, at.Z) is >= 0 and var k && rocks[k].Contains(at.X, at.Z)) rubble = Mix(rubble, beds.ColourAt(at), .5 * Smooth(.95, .80, up)); // the rock itself, which has worn down there
        return Mix(c, rubble * (.88f + .24f * pale), Math.Max(scree * .5, Smooth(.98, .91, up + .05 * (.5 - coarse))));
    }

    /// Rain has washed dark earth and pale gravel down a bank of sand.
    Vector3 Rills(Vector3 c, Vector3 at, float up)
    {
        if (up > .992f) return c;
        float steep = Smooth(.992, .96, up);
        c = Mix(c, deep * .74f, .75 * steep * Smooth(.50, .56, Tongue(at, 5, 96)));
        return Mix(c, crust, .6 * steep * Smooth(.56, .62, Tongue(at, 4, 97)));
    }

    /// From 0 to 1, drawn out down the slope.
    float Tongue(Vector3 at, float wide, int seed)
    {
        var normal = ground.HillNormal(at.X, at.Z, 10);
        var down = new Vector2(normal.X, normal.Z) / (new Vector2(normal.X, normal.Z).Length() + .01f);
        float sum = 0;
        for (int k = -2; k <= 2; k++) sum += Noise.At(at.X / wide + .6 * k * down.X, at.Z / wide + .6 * k * down.Y, seed);
        return sum / 5;
    }

    /// How far from a river its water reaches.
    const float watered = 26;

    /// Grass and herbs on both banks, in tongues that end in the sand.
    static Vector3 Watered(Vector3 c, double x, double z, float water)
    {
        float reach = watered * (.45f + .55f * Noise.At(x / 17, z / 17, 63)), patch = Noise.At(x / 8, z / 8, 64);
        return Mix(c, Mix(pasture, meadow, patch), .8 * Smooth(reach, reach * .55, water));
    }

    /// Pebbles between banks of red earth, with tongues of sand among them.
    Vector3 Washed(Vector3 c, double x, double z, float bed)
    {
        c = Mix(c, deep * .84f, .9 * Smooth(3.4, 2.6, bed));
        var stones = Mix(pebbles, dry, .75 * Smooth(.56, .60, Noise.Layers(x / 13, z / 13, 2, 57)) + .15 * Noise.At(x / 2.2, z / 2.2, 58));
        return Mix(c, stones, Smooth(.6, -.2, bed));
    }
}
