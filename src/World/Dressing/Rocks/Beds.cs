namespace Roadmirth.World;

/// The beds that a region's rock was laid down in, from below sea level to above its highest top. In dry land they lie level and run
/// on from wall to wall, hard ones over soft ones that wear back; elsewhere rock breaks into blocks: see MassiveRock.
sealed class Beds
{
    const float lowest = -2 * Strata.All, highest = 330;
    /// Of hard beds from below.
    static readonly Vector3[] hard = [Hex(0xBE6A46), Hex(0xDBA076), Hex(0xA84E37), Hex(0xD08758), Hex(0xA05642)];
    static readonly Vector3 cream = Hex(0xE6B184), plum = Hex(0x9E5240);

    /// No wall has quite the colour of the next one.
    static readonly Vector3 ruddy = new(1.03f, .99f, 1.00f), golden = new(1.03f, 1.06f, 1.00f);

    public readonly record struct Bed(float Foot, float Top, bool IsSoft, Vector3 Colour)
    {
        public float Thick => Top - Foot;
    }

    public Bed[] All { get; }
    /// What grows on ledges.
    public string Tree { get; }
    public bool IsLevel { get; }
    /// How thick beds of massive rock are, and its colours.
    public float Step { get; }
    public Vector3 Dark { get; }
    public Vector3 Pale { get; }
    /// Metres from one crack to the next, and how far plates stand before each other.
    public float Wide { get; }
    public float Uneven { get; }
    /// By how much more broad buttresses do.
    public float Buttress { get; }
    /// Where water runs down.
    public Vector3[] Falls { get; init; } = [];
    /// How much iron it holds.
    public float Rust { get; }

    public Beds(GroundLook look)
    {
        (IsLevel, Tree) = (look.IsDesert, look.Stone == "granite" ? "spruce" : "umbrella pine");
        (Wide, Uneven, Buttress, Step, Rust) = IsLevel ? (8.5f, 2f, 7.5f, 0f, 0f) : look.Stone == "granite" ? (3.2f, 3.6f, 2.4f, 10f, .1f) : (3f, 3.4f, 4.6f, 10f, .12f);
        Vector3 rock = Hex(look.Rock), pale = Hex(look.PaleRock);
        (Dark, Pale) = (rock, pale);
        if (!IsLevel) { All = []; return; }
        var all = new List<Bed>();
        for (float y = lowest; y < highest;)
        {
            int k = all.Count;
            bool isSoft = k % 2 == 1;
            float tone = Noise.Dice(k, 2, 81);
            float thick = Strata.Thick[k % Strata.Thick.Length];
            var colour = isSoft ? (tone < .3f ? cream : plum) : hard[k / 2 % hard.Length];
            all.Add(new(y, y + thick, isSoft, colour));
            y += thick;
        }
        All = [.. all];
    }

    /// What shows there where weather has opened the rock.
    public Vector3 ColourAt(Vector3 at)
    {
        return Array.Find(All, bed => at.Y < bed.Top).Colour;
    }

    /// The top of a wall, back to the hill behind it. Dust lies there, whichever bed that is: by moonlight some would be white sheets and others black gashes.
    /// Over a lower wall beside it one sees it from below.
    public void Top(MeshBuilder mesh, Vector3 left, Vector3 right, Vector3 behind, Vector3 beside)
    {
        const float under = .9f;
        (mesh.Fabric, mesh.LitAs) = (Fabric.Turf, Vector3.UnitY);
        mesh.Face(Vector3.UnitY, Vector3.Lerp(ColourAt((left + right) / 2), Pale * .86f, .8f), left, right, behind, beside);
        (mesh.Fabric, mesh.LitAs) = (Fabric.Rock, null);
        mesh.Face(-Vector3.UnitY, Dark * under, left, right, behind, beside);
    }

    /// It changes slowly along a wall, as its colour does; less of it gets between buttresses.
    public Vector3 LightAt(List<RockPost> face, int k)
    {
        float stands = RockPost.Around(face, k, 2).Average(post => Math.Min(post.Before, Buttress));
        var own = Vector3.Lerp(ruddy, golden, Smooth(.3, .7, Noise.At(face[k].At.X / 130, face[k].At.Z / 130, 86)));
        return own * ((.86f + .18f * Noise.At(face[k].At.X / 40, face[k].At.Z / 40, 85)) * (.78f + .38f * Smooth(0, .7f * Buttress, stands - .3f)) * (1 - .40f * Wet(face[k].At, 24)));
    }

    /// How dark spray keeps a rock, so many metres around a fall.
    public float Wet(Vector3 at, float reach) => Falls.Length == 0 ? 0 : Falls.Max(fall => Smooth(reach, reach * .4f, PlaneMaths.XZDistance(fall, at)));
}
