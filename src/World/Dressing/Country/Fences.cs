using System.Collections.Concurrent;

namespace Roadmirth.World;

/// Fences along open land, some way beside a road and then none: boards, rails or wire, as each region builds them.
sealed class Fences(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings)
{
    /// Posts every so many metres; a run ends after so many.
    const double apart = 3.2, longest = 64;
    const float near = 70, far = 230;
    /// Kilograms that a truck feels of one piece, of any fence.
    public const float Mass = 40;

    /// How far from the pavement, how high the posts stand, the rails' heights and their own height.
    readonly record struct Kind(double Away, float High, float[] Rails, float Wide, Vector3 Colour, float Lean);

    readonly Kind? kind = Of(region);

    static Kind? Of(Layout region) => region.Record.Id switch
    {
        "WorldRegion1" => new(8.6, 1.2f, [.5f, .95f], .12f, Hex(0x9A7A58), .05f),
        "WorldRegion3" => new(8.4, 1.3f, [.35f, .72f, 1.09f], .15f, Hex(0xEDE7DA), 0),
        "WorldRegion4" => new(11.5, 1.25f, [.5f, .85f, 1.15f], .03f, Hex(0x8A6A4E), .16f),
        _ => null,
    };

    /// Whether what reaches so far around would lie in a fence.
    public static bool RunThrough(Layout region, double fromPavement, float around) => Of(region) is { } kind && Math.Abs(fromPavement - kind.Away) < around;

    public void Build(Pieces pieces)
    {
        if (kind is not { } own) return;
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard))
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Along(pieces, road, side, own);
    }

    void Along(Pieces pieces, Road road, int side, Kind own)
    {
        var posts = new List<Vector3>();
        for (double s = 20; s < region.Roads[road.Id].Length - 20; s += apart)
        {
            var foot = region.Roads[road.Id].At(s).Beside(side * (region.WidthAt(road, s) / 2 + own.Away));
            bool isOpen = Noise.At(s / 130, road.Id.Sum(letter => letter) + side * 5, 46) > .47f && IsOpen(road, s, side, foot, own) && !HasFence(road, s, side);
            if (isOpen) posts.Add(ground.Surface(foot.X, foot.Z));
            if (isOpen && posts.Count * apart < longest) continue;
            Put(pieces, posts, own);
            posts = isOpen ? [posts[^1]] : [];
        }
        Put(pieces, posts, own);
    }

    bool IsOpen(Road road, double s, int side, Vector3 foot, Kind own) =>
        region.PavementAt(road, s) == null && !region.Has(road, SectionKind.Tunnel, s, 30) && !region.Has(road, SectionKind.Bridge, s, 14) && !region.Has(road, SectionKind.Toll, s, 60) && Streets.IsOpen(region, mouths, road, s, side, 18)
        && clearings.IsFree(foot.X, foot.Z, 3) && !Patchwork.IsTrack(foot.X, foot.Z, 4) && ground.FromPavement(foot.X, foot.Z) > own.Away - 1 && ground.FromWater(foot.X, foot.Z) > 5 && ground.Normal(foot.X, foot.Z).Y > .93f
        && Math.Abs(ground.Height(foot.X, foot.Z) - region.Roads[road.Id].Height(s)) < 2.4f
        && cover.WoodAt(foot.X, foot.Z) is not { Density: Density.Closed } && cover.FieldAt(foot.X, foot.Z) is null or { Crop: "hay" };

    /// Pastures have their own.
    bool HasFence(Road road, double s, int side) => Array.Exists((double[])[4, 10, 16, 22], away =>
    {
        var p = region.Roads[road.Id].At(s).Beside(side * (region.WidthAt(road, s) / 2 + away));
        return cover.FieldAt(p.X, p.Z) is { Crop: "meadow" };
    });

    /// A post each, and what spans from it to the next one: a truck breaks them one by one.
    void Put(Pieces pieces, List<Vector3> posts, Kind own)
    {
        if (posts.Count < 5) return;
        for (int i = 0; i < posts.Count; i++)
        {
            var way = i + 1 < posts.Count ? posts[i + 1] - posts[i] : posts[i] - posts[i - 1];
            float length = way.Plan().Length();
            int rise = i + 1 < posts.Count ? (int)MathF.Round(way.Y / length / steep) : last;
            var panel = panels.GetOrAdd((own, rise, (int)(Noise.Dice(i, (int)posts[i].X, 1) * leans)), static key => new(() => Panel(key.Own, key.Rise, key.Lean))).Value;
            pieces.PutLoose(panel, posts[i], Math.Atan2(way.X, way.Z) * 180 / Math.PI, length / (float)apart, mass: Mass);
        }
    }

    /// The last post of a run has nothing to hold.
    const int last = int.MinValue, leans = 3;
    /// Panels come in as many slopes as it takes to hide the step from one to the next.
    const float steep = .025f;
    static readonly ConcurrentDictionary<(Kind Own, int Rise, int Lean), Lazy<Prop>> panels = new();

    /// Until there all boards are drawn. From afar there are two, then one.
    const float thin = 110, board = .17f;
    static readonly (float[] Boards, float Wide, float Until)[] afar = [([.45f, .98f], .28f, 150), ([.72f], .6f, far)];
    /// Up to here a weak computer's pixels are smaller than boards, or wires. Beyond, it draws them as lines, and wires so thick that one sees them.
    const float fine = 30, wiry = 8, seen = .09f;

    static Prop Panel(Kind own, int rise, int lean)
    {
        var top = Vector3.Transform(new(0, own.High, lean == 0 ? 0 : own.Lean * .5f), Turns.Of(0, lean * 150));
        var to = new Vector3(0, rise * steep * (float)apart, (float)apart);
        bool isWire = own.Wide < .05f;
        Mesh whole = Level(own.Wide, isFine: true), posts = Build(0, [], new() { Hair = .14f }, isFine: false);
        return new("field fence", [whole, Level(isWire ? 0 : Math.Max(own.Wide, board), isFine: false), Shade(own, to, hasRails: rise != last), .. afar.Select(one => isWire ? posts : Build(one.Wide, one.Boards, new() { Hair = .14f }, isFine: false)), whole, Level(0, isFine: false), posts],
            [near, thin, thin, .. afar.Select(static one => one.Until), isWire ? wiry : fine, thin, far], Shadow: true, Thin: true)
        {
            LushLevels = 3 + afar.Length, Rails = rise == last ? [] : [.. own.Rails.Select(high => new Wire(Vector3.UnitY * high, to + Vector3.UnitY * high, 0, own.Colour * 1.06f, MathF.Max(own.Wide, seen) / 2))],
        };

        Mesh Level(float wide, bool isFine) => Build(wide, own.Rails, new() { Unevenness = isFine ? .08f : .05f }, isFine);

        Mesh Build(float wide, float[] rails, MeshBuilder mesh, bool isFine)
        {
            if (!isFine) mesh.LitAs = MeshBuilder.AsSeen;
            mesh.Tube(-Vector3.UnitY * .3f, top, .08f, .065f, isFine ? 4 : 3, own.Colour, isFine);
            mesh.LitAs = null;
            if (rise == last || wide == 0) return mesh.ToMesh();
            foreach (float high in rails)
                foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                {
                    Vector3 low = Vector3.UnitY * (high - wide / 2), up = Vector3.UnitY * (high + wide / 2);
                    mesh.Face(Vector3.UnitX * face, own.Colour * 1.06f, low, to + low, to + up, up);
                }
            return mesh.ToMesh();
        }
    }

    /// What weak computers' shadows are thrown by: rails as thick as it takes to leave a line, not a row of dots.
    static Mesh Shade(Kind own, Vector3 next, bool hasRails)
    {
        const float thick = .1f;
        var mesh = new MeshBuilder();
        mesh.Tube(-Vector3.UnitY * .3f, new(0, own.High, 0), .08f, .065f, 3, own.Colour, false);
        if (hasRails && own.Wide >= .05f)
            foreach (float high in own.Rails)
                foreach (var aside in (ReadOnlySpan<Vector3>)[Vector3.UnitX * thick, Vector3.UnitY * thick])
                {
                    var from = Vector3.UnitY * high;
                    mesh.Face(Vector3.Cross(aside, next), own.Colour, from - aside, next + from - aside, next + from + aside, from + aside);
                }
        return mesh.ToMesh();
    }
}
