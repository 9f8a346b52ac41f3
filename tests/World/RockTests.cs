using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

public class RockTests
{
    /// Seen from the other side a face is a hole in the cliff, and so is a slit between two of them.
    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, .1f)]
    [InlineData(3, .3f)]
    public void A_hewn_block_is_closed(int seed, float bevel)
    {
        var dice = new Random(seed);
        Vector3 middle = new(830.3f, 41.7f, -615.9f);
        var chisel = new Chisel().Begin(middle);
        foreach (var side in (Vector3[])[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ]) chisel.Take(side, middle + side * 3).Take(-side, middle - side * 3);
        for (int i = 0; i < 5; i++)
        {
            var way = Vector3.Normalize(new(dice.NextSingle() - .5f, dice.NextSingle() - .5f, dice.NextSingle() - .5f));
            chisel.Take(way, middle + way * 3.2f);
        }
        if (bevel > 0) chisel.Bevel(bevel);
        var mesh = new MeshBuilder();
        chisel.Build(mesh, static (_, _, _) => Vector3.One);
        var (edges, _) = Edges(mesh.ToMesh(), corner => Assert.True(corner > -.001f, "a face looks into the stone"), middle);
        Assert.True(edges.Count > 30);
        Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
    }

    /// Where no piece were left one would look into the hill, and two in one place would flicker.
    [Theory]
    [InlineData(7, 5)]
    [InlineData(4, 16)]
    [InlineData(13, 3)]
    public void A_block_parts_into_pieces_that_fill_it(float wide, float tall)
    {
        const float deep = 6, worn = 2.5f;
        var dice = new Random(5);
        var block = new Chisel().Begin(Vector3.Zero);
        foreach (var (side, far) in ((Vector3, float)[])[(Vector3.UnitX, wide / 2), (-Vector3.UnitX, wide / 2), (Vector3.UnitY, tall), (-Vector3.UnitY, 0), (-Vector3.UnitZ, 0), (Vector3.UnitZ, deep)]) block.Take(side, side * far);
        Vector3[] places = [.. Enumerable.Range(0, 400).Select(_ => new Vector3((dice.NextSingle() - .5f) * wide, dice.NextSingle() * tall, worn + dice.NextSingle() * (deep - worn)))];
        for (int seed = 0; seed < 30; seed++)
        {
            var held = new int[places.Length];
            int pieces = 0;
            new Joints(block, Vector3.UnitX, -Vector3.UnitZ, 3, seed).Part(Vector3.Zero, wide, tall, (piece, _) =>
            {
                pieces++;
                for (int i = 0; i < places.Length; i++) if (piece.Holds(places[i])) held[i]++;
            });
            Assert.InRange(pieces, 2, 60);
            Assert.All(held, static count => Assert.Equal(1, count));
        }
    }

    [Fact]
    public void Plants_stand_on_level_stone_only()
    {
        var chisel = new Chisel().Begin(Vector3.Zero).Take(Vector3.UnitY + .1f * Vector3.UnitX, Vector3.UnitY * 5, Chisel.Face.Level).Take(new(1, 1, 0), new(2, 4, 0)).Take(-Vector3.UnitX, new(-3, 0, 0));
        Assert.Equal(5.2f, chisel.Stand(new(-2, 9, 0))!.Value.Y, .001f);
        Assert.Null(chisel.Stand(new(3, 0, 0))); // where frost has taken its shoulder
        Assert.Null(chisel.Stand(new(-4, 0, 0)));
    }

    /// It reached back so far that it hung down on the other side of slender towers.
    [Fact]
    public void The_top_of_a_wall_lies_on_its_hill()
    {
        const float reach = 22, most = 26;
        var built = new Region(RegionRecord.All.First(static one => one.Ground.IsDesert), RegionUse.Driven);
        var (region, ground) = (built.Layout, built.Ground);
        int towers = 0;
        foreach (var rock in region.Record.Terrain.Features.Where(static one => one.Edge != null))
        {
            Vector3[] area = [.. region.Beyond(rock.Area!).Select(static corner => corner.At with { Y = 0 })];
            var middle = area.Aggregate(Vector3.Zero, static (sum, at) => sum + at) / area.Length;
            if (area.Max(at => Vector3.Distance(at, middle)) > 60) continue;
            towers++;
            foreach (var at in area)
            {
                var post = new RockPost(ground, at, Vector3.Normalize(middle - at), rock.Edge!.Value, 3, 1, float.MinValue, isTiered: true);
                Assert.True(post.Rim - post.Back(reach).Y < most, $"{rock.Id} at {at}: {post.Rim - post.Back(reach).Y} m");
            }
        }
        Assert.True(towers > 1);
    }

    /// Where a buttress ends, its flank was turned inside out: of the rock behind it only splinters were left, which hung in the air.
    [Fact]
    public void A_wall_of_rock_looks_outwards_all_along()
    {
        const float steep = .5f;
        const int folds = 20; // right in a sharp corner a wall may cross itself
        var region = new Region(RegionRecord.All.First(static one => one.Ground.IsDesert), RegionUse.Driven);
        var pieces = new Pieces(new(region.Layout.Reach), new([]));
        new Crags(region.Layout, region.Ground, new(region.Layout, region.Ground)).Build(pieces);
        int joints = 0, turned = 0;
        foreach (var mesh in pieces.Chunks.Where(static chunk => chunk.CastsAsSeen).SelectMany(static chunk => chunk.Levels).OfType<Mesh>())
        {
            var edges = new Dictionary<(Vector3, Vector3), int>();
            for (int i = 0; i < mesh.Indices.Length; i++)
            {
                if (i % 3 == 0 && Math.Abs(Vector3.Normalize(Vector3.Cross(At(i + 1) - At(i), At(i + 2) - At(i))).Y) > steep) { i += 2; continue; }
                var edge = (At(i), At(i % 3 == 2 ? i - 2 : i + 1));
                edges[edge] = edges.GetValueOrDefault(edge) + 1;
            }
            joints += edges.Count(edge => edge.Value == 1 && edges.GetValueOrDefault((edge.Key.Item2, edge.Key.Item1)) == 1);
            turned += edges.Count(edge => edge.Value == 2 && !edges.ContainsKey((edge.Key.Item2, edge.Key.Item1)));

            Vector3 At(int i) => mesh.Vertices[mesh.Indices[i]].Position;
        }
        Assert.True(joints > 100000 && turned < folds, $"{turned} of {joints} joints are turned");
    }

    /// Between two of its layers one would see through it.
    [Theory]
    [InlineData(1, 3, false)]
    [InlineData(4, 7, true)]
    [InlineData(7, 9, true)]
    public void A_rock_tower_is_open_below_the_ground_only(int layers, int sides, bool isFine)
    {
        for (int seed = 0; seed < 40; seed++)
        {
            var mesh = new MeshBuilder();
            new RockTower(seed, static (_, _) => Vector3.One).Build(mesh, Vector3.Zero, 4 * layers, 2, layers, sides, isFine);
            var (edges, inside) = Edges(mesh.ToMesh());
            Assert.All(edges.Where(edge => !edges.Contains((edge.To, edge.From))), static edge => Assert.True(edge.From.Y < 0 && edge.To.Y < 0));
            Assert.True(inside > 12 * layers, $"{inside} m³");
        }
    }

    /// Each of its faces is lit from where it looks, wherever the block lies.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_layered_block_shows_its_outside(bool isFine)
    {
        var place = Matrix4x4.CreateRotationX(1) * Matrix4x4.CreateScale(1.5f) * Matrix4x4.CreateTranslation(40, 7, -20);
        for (int seed = 0; seed < 40; seed++)
        {
            var mesh = new MeshBuilder { Pose = place };
            new LayeredBlock(seed, static _ => Vector3.One).Build(mesh, Vector3.Zero, 2, 1.5f, isFine);
            var built = mesh.ToMesh();
            for (int i = 0; i < built.Indices.Length; i += 3)
            {
                var (a, b, c) = (built.Vertices[built.Indices[i]], built.Vertices[built.Indices[i + 1]], built.Vertices[built.Indices[i + 2]]);
                Assert.True(Vector3.Dot(Vector3.Cross(b.Position - a.Position, c.Position - a.Position), a.Normal) > -1e-4f);
            }
            Assert.InRange((built.Max - built.Min).Length(), 3, 14);
        }
    }

    /// Check: told how far each face looks away from the middle.
    static (HashSet<(Vector3 From, Vector3 To)> Edges, float Inside) Edges(Mesh mesh, Action<float>? check = null, Vector3 middle = default)
    {
        var edges = new HashSet<(Vector3, Vector3)>();
        float inside = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3[] corners = [.. mesh.Indices[i..(i + 3)].Select(index => mesh.Vertices[index].Position)];
            for (int k = 0; k < 3; k++) edges.Add((corners[k], corners[(k + 1) % 3]));
            float away = Vector3.Dot(Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]), corners[0] - middle);
            check?.Invoke(away);
            inside += away / 6;
        }
        return (edges, inside);
    }

    /// Seen from the road a rock that stood over a bank's edge, or before its foot, would have fallen from the sky.
    [Fact]
    public void Rocks_come_out_of_their_bank()
    {
        const int columns = 61, rows = 2;
        Vector3[] corners = [.. Enumerable.Range(0, columns * rows).Select(static i => new Vector3(i % rows * 2, i % rows * 4, i / rows * 2))];
        var sheet = new RockFace.Sheet(corners, 0, columns, rows);
        RockFace.Crack[] cracks = [.. Enumerable.Range(0, 41).Select(k => new RockFace.Crack(sheet, new(3, 1.1f, .8f, .8f), 40, k))];
        var mesh = new MeshBuilder();
        LayeredBank.Rocks(mesh, cracks, static _ => Vector3.One, isFine: true);
        var built = mesh.ToMesh();
        Assert.InRange(built.Max.Y, 2, 4);
        Assert.InRange(built.Min.X, -2, 0);
    }

    /// Who draws needs to know where rock is: all else is drawn without what it takes.
    [Theory]
    [InlineData(Fabric.Rock, true, true)]
    [InlineData(Fabric.Boards, false, true)]
    [InlineData(Fabric.None, false, false)]
    [InlineData(Fabric.Bark, false, false)]
    [InlineData(Fabric.Crown, false, false)]
    public void Meshes_tell_what_is_in_them(Fabric fabric, bool isRock, bool isHewn)
    {
        Assert.Equal(isRock, With(new() { Fabric = fabric, LampLight = static _ => 0 }).HasRock);
        Assert.Equal(isHewn, With(new() { Fabric = fabric, Share = 1 }).IsHewn);

        static Mesh With(MeshBuilder mesh)
        {
            mesh.Face(Vector3.UnitY, Vector3.One, Vector3.Zero, Vector3.UnitX, Vector3.UnitZ);
            return mesh.ToMesh();
        }
    }
}
