namespace Roadmirth.World;

/// The beds that a region's rock was laid down in, from below sea level to above its highest top. In dry land they lie level and run
/// on from wall to wall, hard ones over soft ones that wear back; elsewhere they are tilted, and broken into plates.
sealed class Beds
{
    const float lowest = -60, highest = 330;
    static readonly Vector3 cream = Hex(0xDFA274), plum = Hex(0x8F4A3C), lichen = Hex(0x8C8A62);

    public readonly record struct Bed(float Foot, float Top, bool IsSoft, Vector3 Colour)
    {
        public float Thick => Top - Foot;
    }

    public Bed[] All { get; }
    /// What grows on the ledges between plates.
    public string Tree { get; }
    public bool IsLevel { get; }
    /// Metres from one crack to the next, and how far plates stand before each other.
    public float Wide { get; }
    public float Uneven { get; }

    /// Loam crumbles; other rock leaves boulders below, of this tint.
    public bool HasRubble { get; }
    public Vector3 Rubble { get; }

    public Beds(GroundLook look)
    {
        bool isLoam = look.Stone == "loam", isSandstone = look.Stone == "sandstone";
        (IsLevel, HasRubble, Tree) = (isLoam || isSandstone, !isLoam, look.Stone == "granite" ? "spruce" : "pine");
        Rubble = isSandstone ? new(1.08f, .70f, .52f) : Vector3.One;
        (Wide, Uneven) = isLoam ? (3.6f, .45f) : IsLevel ? (8.5f, 1.1f) : (6.4f, 1.7f);
        Vector3 rock = Hex(look.Rock), pale = Hex(look.PaleRock);
        var all = new List<Bed>();
        for (float y = lowest; y < highest;)
        {
            int k = all.Count;
            bool isSoft = k % 2 == 1;
            float chance = Noise.Dice(k, 1, 81), tone = Noise.Dice(k, 2, 81);
            float thick = isLoam ? .5f + 1.2f * chance : isSoft ? 1.1f + 1.5f * chance : isSandstone ? 4.2f + 6 * chance : 4.5f + 10 * chance;
            var colour = !isSandstone ? Mix(Mix(rock, pale, .1 + .8 * tone), lichen, look.Stone == "granite" ? .3 * Noise.Dice(k, 3, 81) : 0)
                : isSoft ? (tone < .3f ? cream : plum)
                : Mix(rock, pale, tone < .4f ? .15 : tone < .75f ? .48 : .9) * 1.06f;
            all.Add(new(y, y + thick, isSoft, colour));
            y += thick;
        }
        All = [.. all];
    }

    /// By how much they lie higher at a place. Plates have slipped along the cracks between them, and lean to one side.
    public float Lift(Vector3 at, int plate = 0, int side = 0) => IsLevel ? 1.6f * (Noise.At(at.X / 210, at.Z / 210, 82) - .5f)
        : 34 * Noise.At(at.X / 80, at.Z / 80, 82) + (side == 0 ? 0 : 6 * (Noise.Dice(plate, 3, 81) - .5f) + side * (1 + 2 * Noise.Dice(plate, 4, 81)));

    /// Cracks run straight down through level beds, and slanting through tilted ones.
    public float Aside(float high, int post, float y) => high * Slant + (IsLevel ? .9f : 1.5f) * (Noise.Dice(post, (int)(y * .2f), 80) - .5f);
    public float Slant => IsLevel ? 0 : .24f;
}
