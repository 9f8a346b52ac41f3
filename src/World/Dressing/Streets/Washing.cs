namespace Roadmirth.World;

/// Washing on a line beside some houses.
static class Washing
{
    const float half = 2.2f, high = 1.95f;
    static readonly uint[][] loads = [[0xF4EEE0, 0xF4EEE0, 0x4E7F8C, 0xD8A23A, 0xF4EEE0], [0xC8503A, 0xF1ECE0, 0x6B8A5A, 0xE9C9A8, 0x3E5F8A, 0xF1ECE0], [0xF4EEE0, 0xE7B7B0, 0xF4EEE0, 0x7C6FA0]];
    static readonly Prop[] lines = [.. loads.Select(Line)];

    static Prop Line(uint[] cloths, int number)
    {
        var b = new MeshBuilder { Unevenness = .02f };
        foreach (int end in (ReadOnlySpan<int>)[-1, 1])
        {
            b.Tube(new(end * half, -.4f, 0), new(end * half, high + .08f, 0), .045f, .04f, 5, Hex(0x8A6A48));
            b.Box(new(end * half, high, 0), new(.05f, .05f, .5f), Hex(0x8A6A48));
        }
        b.Tube(new(-half, high, 0), new(half, high, 0), .012f, .012f, 3, Hex(0xD8D2C4), false);
        float step = (2 * half - .5f) / cloths.Length;
        for (int i = 0; i < cloths.Length; i++)
        {
            float from = -half + .25f + i * step, wide = step * (.62f + .08f * ((i + number) % 3)), deep = .5f + .21f * ((i * 2 + number) % 4), hangs = .05f * ((i + number) % 3 - 1);
            Vector3 a = new(from, high, 0), c = new(from + wide, high, 0), down = new(0, -deep, hangs);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) b.Face(Vector3.UnitZ * side, Hex(cloths[i]), a, a + down, c + down, c);
        }
        return new($"washing {number}", [b.ToMesh()], [130], Shadow: true, Thin: true);
    }

    /// Beside the house rather than behind it, and broadside on to the road: so one sees it.
    public static void Build(Pieces pieces, Layout region, GroundShape ground, Clearings clearings)
    {
        const float fromWall = half + .9f, room = 2;
        foreach (var town in region.Record.Towns)
            for (int i = (town.Id.Length + 2) % 4; i < town.Houses.Length; i += 4)
            {
                var corners = town.Houses[i].Area.Select(static p => new Vector3((float)p.X, 0, (float)p.Z)).ToArray();
                var middle = corners.Aggregate(static (sum, p) => sum + p) / corners.Length;
                var road = region.RoadBy(middle).At.Position;
                var away = Vector3.Normalize((middle - road) with { Y = 0 });
                var aside = Vector3.Cross(Vector3.UnitY, away);
                foreach (var way in (ReadOnlySpan<Vector3>)[aside, -aside, away])
                {
                    var at = middle + way * (corners.Max(p => Vector3.Dot(p - middle, way)) + fromWall);
                    if (!clearings.IsFree(at.X, at.Z, room) || ground.FromPavement(at.X, at.Z) < 1.5 || ground.Normal(at.X, at.Z).Y < .97f) continue;
                    var foot = ground.Surface(at.X, at.Z);
                    pieces.Pitches.Add(new(PitchKind.Washing, [new(foot.X, foot.Z, foot.Y, Math.Atan2(away.X, away.Z) * 180 / Math.PI)], default, lines[i % lines.Length]));
                    break;
                }
            }
    }
}
