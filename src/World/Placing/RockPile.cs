namespace Roadmirth.World;

/// Single rocks that lie at any slant. What stands around many times can only turn about the upright, so these are cut into meshes
/// of their own, square by square.
sealed class RockPile(Pieces pieces)
{
    const float square = 48, near = 70, seen = 260, solid = 1.1f, buried = .25f;
    static readonly Dictionary<string, (Vector3 Above, Vector3 Below, float Flat)> kinds = new()
    {
        ["granite rock"] = (Blend.Hex(0xB2ADA2), Blend.Hex(0x85827C), .8f),
        ["granite slab"] = (Blend.Hex(0xBAB5AA), Blend.Hex(0x8A877F), .38f),
        ["limestone rock"] = (Blend.Hex(0xE4DAC2), Blend.Hex(0xB4A98F), .72f),
        ["limestone slab"] = (Blend.Hex(0xE9E0CA), Blend.Hex(0xBBB096), .36f),
        ["clod"] = (Blend.Hex(0x9A7A52), Blend.Hex(0x745838), .6f),
        ["red boulder"] = (Blend.Hex(0xC8734A), Blend.Hex(0x92482E), .7f),
        ["red slab"] = (Blend.Hex(0xCC7A50), Blend.Hex(0x984C30), .3f),
    };
    readonly Dictionary<(int, int), (MeshBuilder Fine, MeshBuilder Coarse)> squares = [];
    /// Beds have many corners: only strong computers draw them.
    bool hasBeds;

    public static ICollection<string> Names => kinds.Keys;

    public void Add(string kind, Matrix4x4 place)
    {
        var at = place.Translation;
        var key = ((int)MathF.Floor(at.X / square), (int)MathF.Floor(at.Z / square));
        if (!squares.TryGetValue(key, out var both)) squares[key] = both = (pieces.Mesh(.06f), pieces.Mesh(.06f));
        var (above, below, flat) = kinds[kind];
        int seed = (int)(at.X * 13 + at.Z * 7) & 1023;
        both.Fine.Pose = both.Coarse.Pose = place;
        if (kind.StartsWith("red"))
        {
            hasBeds = true;
            var red = Vector3.Lerp(above, below, .5f);
            RedStones.Build(both.Fine, seed, flat, above, red, isFine: true, buried);
            RedStones.Build(both.Coarse, seed, flat, above, red, isFine: false, buried);
        }
        else
        {
            Boulders.Rock(both.Fine, seed, true, flat, above, below);
            Boulders.Rock(both.Coarse, seed, false, flat, above, below);
        }
        float size = new Vector3(place.M11, place.M12, place.M13).Length();
        if (size > solid) pieces.Block(at - Vector3.UnitY * size, new Vector3(2, 1 + flat, 2) * size, 0);
    }

    public void Finish()
    {
        foreach (var (fine, coarse) in squares.Values) pieces.Add(Engine.Ground.Solid, [fine, coarse], [near, seen], shadow: true)?.LushLevels = hasBeds ? 1 : 0;
    }
}
