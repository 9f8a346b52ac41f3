namespace Roadmirth.World;

/// The sides of planned rocks and of designers' cliffs. Planned, a rock rises evenly over its edge. Built, it has bays and buttresses:
/// rubble at the foot, a wall, a shoulder, and here and there a shelf before the last step to the top.
sealed class RockFaces
{
    /// How far before the outline of a rock what has fallen from it may lie.
    const double apron = 40;
    /// Over which a designer's cliff rises, as far as large triangles care.
    const double cut = 4;

    readonly Layout region;
    readonly GroundField field;
    readonly (double Top, double Edge)[] rocks;
    readonly List<TunnelMouth> tunnels;
    readonly bool isDesert;
    /// How far behind the outline of the nearest rock, and which one that is.
    readonly float[] inwards;
    readonly byte[] nearest;

    public RockFaces(Layout region, GroundField field, Lattice grid)
    {
        (this.region, this.field, tunnels, isDesert) = (region, field, TunnelMouth.All(region), region.Record.Ground.IsDesert);
        (inwards, nearest) = ([.. grid.NothingNear().Select(far => -far)], new byte[grid.Size]);
        var features = region.Record.Terrain.Features.Where(f => f.Edge != null).ToArray();
        rocks = [.. features.Select(f => (f.Y, f.Edge!.Value)), (0, cut)];
        for (int k = 0; k < features.Length; k++)
        {
            byte rock = (byte)k;
            grid.Across(new(region.Beyond(features[k].Area!)), apron, (at, distance) => Reach(at, (float)-distance, rock));
        }
    }

    /// A designer's cliff reaches that far.
    public void Cut(int at, float into) => Reach(at, into, (byte)(rocks.Length - 1));

    void Reach(int at, float into, byte rock)
    {
        if (into > inwards[at]) (inwards[at], nearest[at]) = (into, rock);
    }

    /// Whether a rock's side rises there, or shortly behind.
    public bool IsSide(int at) => inwards[at] > -9 && inwards[at] < rocks[nearest[at]].Edge;
    /// Whether a table mountain's wall may stand before the ground there.
    public bool IsBehindWall(int at) => isDesert && inwards[at] > 0 && inwards[at] < rocks[nearest[at]].Edge * RockPost.Deepest;
    /// Whether a triangle of this size could stick out of the side.
    public bool CouldStickOut(int at, double size) => inwards[at] > 0 && inwards[at] <= rocks[nearest[at]].Edge + size * 1.5;

    public float Shape(float y, double x, double z, int at, float fromRoad)
    {
        var (top, edge) = rocks[nearest[at]];
        double into = inwards[at], foot = field.Foot(x, z), planned = top, cleft = 0;
        if (into < -apron || into > 3 * edge && !isDesert) return y;
        double worn = isDesert ? Worn(x, z) : 1;
        if (isDesert && top > foot)
        {
            cleft = worn * Smooth(.20, .07, Math.Abs(Noise.At(x / 70, z / 70, 78) - .5f));
            float place = Noise.Layers(x / 150, z / 150, 2, 77);
            top -= (top - foot) * (.16 * cleft + worn * (.20 * Smooth(.47, .41, place) + .20 * Smooth(.39, .33, place)));
        }
        double shelf = edge * (1 + .8 * Noise.At(x / 29, z / 29, 19)), step = Math.Min((top - foot) * .3, 17) * worn * Smooth(.42, .56, Noise.At(x / 83, z / 83, 18));
        double rim = top - step * (1 - Smooth(shelf, shelf + 6, into));
        if (into > edge) return (float)Math.Min(y, rim + Math.Max(y - planned, 0));
        double bay = edge * Math.Min(.46 * Smooth(.26, .74, Noise.At(x / 43, z / 43, 16)) + .16 * Noise.At(x / 17, z / 17, 15) + .26 * cleft, .8);
        double loose = isDesert ? .14 + .22 * Smooth(14, 48, fromRoad) : .14, least = isDesert ? .45 : .2;
        double wall = into - bay, heap = Math.Clamp((top - foot) * loose, .4, Math.Min(50 * loose, (apron + bay) / 2.1)) * (least + (1 - least) * Smooth(.3, .8, Noise.At(x / 21, z / 21, 17)));
        foreach (var mouth in tunnels) // it begins with the portal, not before it
        {
            var d = new Vector3((float)x, 0, (float)z) - mouth.At with { Y = 0 };
            double away = d.Length() - mouth.Half, behind = Vector3.Dot(d, mouth.Ahead);
            if (away < 24) (wall, heap) = (double.Lerp(Math.Min(into, behind), wall, Smooth(8, 24, away)), heap * Smooth(4, 20, away) + .01);
        }
        foot += heap * Math.Pow(Math.Clamp(1 + wall / (heap * 2.1), 0, 1), 1.5);
        if (wall <= 0 || foot >= rim) return (float)foot;
        return (float)(foot + (rim - foot) * (1 - Math.Pow(1 - Math.Min(wall / (edge * .92 - bay), 1), isDesert ? 2.6 : 4)));
    }

    /// Whether weather has worn a table mountain there, from 0 to 1: landmarks and portals keep their ground.
    double Worn(double x, double z)
    {
        double worn = 1;
        var at = new Vector2((float)x, (float)z);
        foreach (var mark in region.Record.Landmarks) worn *= Smooth(35, 65, Vector2.Distance(at, new((float)mark.X, (float)mark.Z)));
        foreach (var mouth in tunnels) worn *= Smooth(35, 65, Vector2.Distance(at, mouth.At.Plan()));
        return worn;
    }
}
