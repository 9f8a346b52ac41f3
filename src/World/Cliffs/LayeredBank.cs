namespace Roadmirth.World;

/// A bank of sand along a road in dry land. Here and there rock comes out of it, in level layers that are broken into slabs.
/// Stone: its colour, by place.
sealed class LayeredBank(Func<Vector3, Vector3> stone)
{
    /// Metres from one layer to the next, the gap between them, how far their upper edges are rounded, and how deep they reach into the sand.
    const float apart = .95f, gap = .12f, round = .16f, deep = .9f;
    /// How far a slab stands out at most, and by which share less at the top of a bank.
    const float stands = 1.15f, recedes = .45f;

    /// How far before the smooth face its sand lies, from its foot to its edge: steeper on the way up.
    static readonly (float Up, float Before)[] slope = [(-.1f, .75f), (.3f, .4f), (.75f, .1f), (1, -.1f)];

    public static IEnumerable<Vector3> Sand(RockFace.Crack crack) => slope.Select(row => crack.Point(crack.Foot + row.Up * High(crack), row.Before * Swell(crack)));

    static float High(RockFace.Crack crack) => crack.Edge - crack.Foot;
    static float Swell(RockFace.Crack crack) => Math.Min(High(crack), 1);

    /// The sand's surface at a height, or so far before it.
    static Vector3 On(RockFace.Crack crack, float y, float before)
    {
        float up = (y - crack.Foot) / Math.Max(High(crack), .01f);
        int i = 1;
        while (i < slope.Length - 1 && slope[i].Up < up) i++;
        var (a, b) = (slope[i - 1], slope[i]);
        return crack.Point(y, before + Swell(crack) * float.Lerp(a.Before, b.Before, Math.Clamp((up - a.Up) / (b.Up - a.Up), 0, 1)));
    }

    /// Every: a slab for so many cracks. Grow: told where a ledge has room, with a chance.
    public void Build(MeshBuilder mesh, RockFace.Crack[] cracks, int every, Action<Vector3, float>? grow = null)
    {
        int low = (int)MathF.Floor(cracks.Min(static crack => crack.Foot) / apart), high = (int)MathF.Ceiling(cracks.Max(static crack => crack.Edge) / apart);
        for (int layer = low; layer <= high; layer++)
            for (int k = 0, next; k < cracks.Length - 1; k = next)
            {
                next = Math.Min(k + every, cracks.Length - 1);
                Slab(mesh, cracks[k], cracks[next], layer, grow);
            }
    }

    void Slab(MeshBuilder mesh, RockFace.Crack a, RockFace.Crack b, int layer, Action<Vector3, float>? grow)
    {
        Vector3 at = a.Point(a.Foot, 0), outwards = a.Point(a.Foot, 1) - at;
        float Dice(int of) => Noise.Dice((int)(at.X * 3) * 31 + (int)(at.Z * 3), layer, of);
        float Level(int layer) => (layer + .45f * Noise.Dice(layer, 1, 73)) * apart;
        float foot = Level(layer), top = Math.Min(Level(layer + 1) - gap, Math.Min(a.Edge, b.Edge));
        float comes = Smooth(.44f, .54f, Noise.At(at.X / 15, at.Z / 15, 74) + .06f * Dice(76));
        if (comes < .1f || top < Math.Max(a.Foot, b.Foot) + .1f || top < foot + .25f) return;
        float before = stands * comes * (.40f + .60f * Dice(75)) * (1 - recedes * Math.Clamp((foot - a.Foot) / Math.Max(High(a), 1), 0, 1)) - .1f;
        End left = new(a, foot, top, before), right = new(b, foot, top, before + .3f * (Dice(78) - .5f));
        var colour = stone(left.Rim) * (.88f + .16f * Noise.Dice(layer, 2, 72) + .10f * Dice(79));
        mesh.Wall(outwards, colour * .74f, colour, left.Lip, right.Lip, right.Edge, left.Edge);
        mesh.Wall(outwards + Vector3.UnitY, colour * 1.16f, colour * 1.16f, left.Edge, right.Edge, right.Rim, left.Rim);
        mesh.Face(Vector3.UnitY, colour * 1.10f, left.Rim, right.Rim, right.Back, left.Back);
        mesh.Face(-Vector3.UnitY, colour * .5f, left.Lip, right.Lip, right.Below, left.Below);
        foreach (var (end, towards) in (ReadOnlySpan<(End, Vector3)>)[(left, left.Rim - right.Rim), (right, right.Rim - left.Rim)])
            mesh.Face(towards, colour * .8f, end.Lip, end.Edge, end.Rim, end.Back, end.Below);
        if (before > .2f) grow?.Invoke(Vector3.Lerp(left.Back, right.Back, Dice(80)), Dice(71));
    }

    /// Where a slab ends at a crack.
    readonly struct End
    {
        public Vector3 Lip { get; }
        public Vector3 Edge { get; }
        public Vector3 Rim { get; }
        public Vector3 Back { get; }
        public Vector3 Below { get; }

        public End(RockFace.Crack crack, float foot, float top, float before)
        {
            var into = crack.Point(top, 0) - crack.Point(top, 1);
            Rim = On(crack, top, before - round);
            Edge = (Rim - into * round) with { Y = top - round };
            Lip = (Edge + into * .06f) with { Y = foot };
            Back = On(crack, top, -deep) with { Y = top - .05f };
            Below = (Lip + into * deep) with { Y = foot };
        }
    }
}
