namespace Roadmirth.World;

/// The country as maps paint it: the land of all regions, and what lies around them. It is one land: regions run into each
/// other, and pictures of any part fit together.
sealed class MapLand
{
    readonly MapPart[] parts = [.. Layout.Whole.OrderBy(static layout => layout.Record.Placement.WorldPosition.X).AsParallel().AsOrdered().Select(static layout => new MapPart(layout))];

    public IReadOnlyList<MapPart> Parts => parts;

    public float Height(Vector2 at)
    {
        var (one, other, share) = At(at);
        return share <= 0 ? one.Height(at) : share >= 1 ? other.Height(at) : float.Lerp(one.Height(at), other.Height(at), share);
    }

    public bool IsWater(Vector2 at) => Of(at).IsWater(at);

    /// What grows or lies there, also where water covers it.
    public Vector3 Colour(Vector2 at, Vector3 normal)
    {
        var (one, other, share) = At(at);
        return share <= 0 ? one.Colour(at, normal) : share >= 1 ? other.Colour(at, normal) : Mix(one.Colour(at, normal), other.Colour(at, normal), share);
    }

    /// Where two regions meet, what stands there belongs to the one or the other.
    public MapPart Of(Vector2 at, float chance = .5f) => At(at) is var (one, other, share) && chance < share ? other : one;

    /// Two neighbours, and the share of the eastern one. Their border winds, the more the farther from the roads, and a sea
    /// opens wider and wider.
    (MapPart One, MapPart Other, float Share) At(Vector2 at)
    {
        for (int k = 1; k < parts.Length; k++)
        {
            var (west, east) = (parts[k - 1], parts[k]);
            double border = (west.Middle.X + east.Middle.X) / 2, beyond = Math.Max(0, Math.Abs(at.Y - west.Middle.Y) - west.Half);
            border += (Noise.Layers(at.X / 420, at.Y / 420, 3, 80 + k) - .5) * (500 + .5 * beyond);
            border += ((west.IsSea(at.Y) ? 1 : 0) - (east.IsSea(at.Y) ? 1 : 0)) * .4 * beyond;
            double soft = 90 + .15 * beyond;
            if (at.X < border + soft || k == parts.Length - 1) return (west, east, Smooth(border - soft, border + soft, at.X));
        }
        return (parts[0], parts[0], 0);
    }
}
