namespace Roadmirth.World;

/// Breaks a smooth face into what one expects of rock: columns between cracks, ledges, blocks that stand before each other. Near,
/// every crack shows; farther away every third; from afar the face alone.
sealed class RockFace(Pieces pieces, GeneratedMesh mesh, Material material, Vector3[] corners, GroundCover? cover)
{
    const float near = 75, middle = 260;
    const int part = 12;
    static readonly Vector3 moss = Blend.Hex(0x78824E);
    readonly Rock rock = material.Rock;

    public void Hew()
    {
        foreach (var (first, columns, rows) in mesh.Nets)
        {
            var sheet = new Sheet(corners, first, columns, rows);
            if (sheet.Length < .1f) continue;
            int cracks = Math.Max(1, (int)MathF.Round(sheet.Length / rock.Wide));
            Post[] posts = [.. Enumerable.Range(0, cracks + 1).Select(k => new Post(this, sheet, cracks, k))];
            for (int from = 0; from < cracks; from += part)
            {
                int to = Math.Min(cracks, from + part);
                MeshBuilder fine = pieces.Rock(.05f), coarse = pieces.Rock(.05f), plain = pieces.Rock(.03f);
                Action<MeshBuilder, Post[], int, int, int> cut = rock.IsEarth ? Slip : Hew;
                cut(fine, posts, from, to, 1);
                cut(coarse, posts, from, to, 3);
                cut(plain, posts, from, to, 6);
                pieces.Add(mesh.Lies, [fine, coarse, plain], [near, middle, float.MaxValue], shadow: mesh.CastsShadow)?.CastsAsSeen = true;
            }
        }
    }

    void Hew(MeshBuilder into, Post[] posts, int from, int to, int each)
    {
        for (int k = from; k < to; k += each)
        {
            int next = Math.Min(to, k + each);
            Post a = posts[k], b = posts[next];
            float before = k > 0 ? posts[k - 1].Stands : -1, after = next + 1 < posts.Length ? b.Stands : -1;
            (Vector3 A, Vector3 B)? last = null;
            int first = (int)MathF.Floor((Math.Min(a.Foot.Y, b.Foot.Y) - Lift(a.Foot)) / rock.Step) - 2;
            for (int bed = first - (first % each + each) % each; ; bed += each)
            {
                float lowA = a.Height(bed), lowB = b.Height(bed), highA = a.Height(bed + each), highB = b.Height(bed + each);
                if (highA > lowA + .01f || highB > lowB + .01f)
                {
                    float stands = Before(a, bed, lowA);
                    Vector3 p = a.At(lowA, stands), q = b.At(lowB, rock.IsLevel ? stands : Before(b, bed, lowB)), r = Rise(b, q, highB), s = Rise(a, p, highA);
                    if (last is { } below) Ledge(into, a, below.A, below.B, q, p);
                    var colour = Colour(a, bed);
                    var rim = rock.IsLevel ? colour * 1.05f : Blend.Mix(colour * 1.08f, moss, .45 * Blend.Smooth(.52, .64, Noise.At(a.Foot.X / 7 + bed * .4f, a.Foot.Z / 7, 70)));
                    into.Wall(a.Out, colour * .70f, rim, p, q, r, s);
                    if (rock.IsLevel && stands > before) Side(into, a, a.Foot - b.Foot, colour, p, s);
                    if (rock.IsLevel && stands > after) Side(into, b, b.Foot - a.Foot, colour, q, r);
                    last = (s, r);
                }
                if (highA >= a.Top && highB >= b.Top) break;
            }
            if (last is { } top) Ledge(into, a, top.A, top.B, b.At(b.Top, -.3f), a.At(a.Top, -.3f), .9f);
        }
    }

    /// Each bed steps back from the one below it, mostly.
    float Before(Post post, int bed, float low)
    {
        float left = 1 - Math.Clamp((low - post.Foot.Y) / Math.Max(.1f, post.Top - post.Foot.Y), 0, 1);
        return post.Stands + rock.Uneven * (.3f * left + (rock.IsLevel ? .3f : .5f) * Noise.Dice(post.Number, bed, 62));
    }

    /// A bank of earth: bare where it broke off last, grown over where turf has slipped down, dark below the roots that hold its edge.
    void Slip(MeshBuilder into, Post[] posts, int from, int to, int each)
    {
        for (int k = from; k < to; k += each)
        {
            Post a = posts[k], b = posts[Math.Min(to, k + each)];
            Vector3[] left = Rows(a), right = Rows(b);
            float bare = Blend.Smooth(.38, .56, Noise.At(a.Foot.X / 6, a.Foot.Z / 6, 71)), tone = .97f + .06f * Noise.Dice(a.Number, 1, 72);
            Vector3 loam = Blend.Mix(Blend.Hex(material.Colour), Blend.Hex(material.Other), .2 + .6 * Noise.At(a.Foot.X / 11, a.Foot.Z / 11, 72)), turf = cover?.Colour(a.At(a.Top, 0), Vector3.UnitY) ?? Blend.Hex(material.Other);
            Vector3[] colours = [Blend.Mix(turf * .92f, loam, .3 * bare), Blend.Mix(turf * .86f, loam, bare), Blend.Mix(turf * .8f, loam * .74f, bare), turf * 1.03f];
            for (int row = 0; row < colours.Length; row++)
            {
                var way = a.Out + Vector3.UnitY * (row == 3 ? 2 : .6f);
                var (p, q, r, s) = (left[row], right[row], right[row + 1], left[row + 1]);
                bool isFalling = Noise.Dice(a.Number, row, 73) < .5f;
                into.Face(way, colours[row] * tone, isFalling ? [p, q, r] : [p, q, s]);
                into.Face(way, colours[row] * (2 - tone), isFalling ? [p, r, s] : [q, r, s]);
            }
        }

        // slipped earth at the foot, the bare face, the hollow below the turf, its edge
        Vector3[] Rows(Post post)
        {
            float high = post.Top - post.Foot.Y, worn = rock.Uneven * Noise.Dice(post.Number, 2, 74);
            return [post.At(post.Foot.Y - .3f, .5f), post.At(post.Foot.Y + high * (.18f + .2f * worn), .25f + worn), post.At(post.Foot.Y + high * .62f, worn - .1f), post.At(post.Foot.Y + high * .9f, .12f), post.At(post.Top, -.5f)];
        }
    }

    /// Nearly upright, though the face behind leans back.
    Vector3 Rise(Post post, Vector3 foot, float height) => (foot - post.Out * (rock.Lean * (height - foot.Y))) with { Y = height };

    float Lift(Vector3 at) => rock.IsLevel ? .8f * Noise.At(at.X / 70, at.Z / 70, 63) : rock.Step * (2 * Noise.At(at.X / 23, at.Z / 23, 63) + 1.6f * Noise.At(at.X / 9, at.Z / 9, 71));

    Vector3 Colour(Post post, int bed)
    {
        float tone = rock.IsLevel ? Noise.Dice(bed, 1, 67) : .25f + .6f * Noise.At(post.Foot.X / 17 + bed * .3f, post.Foot.Z / 17, 67);
        return Blend.Mix(Blend.Hex(material.Colour), Blend.Hex(material.Other), tone) * (.86f + .24f * Noise.Dice(post.Number, bed, 68));
    }

    void Ledge(MeshBuilder into, Post post, Vector3 a, Vector3 b, Vector3 c, Vector3 d, float grown = .3f)
    {
        bool isOpen = Vector3.Dot(c + d - a - b, post.Out) < 0;
        var stone = Blend.Hex(material.Other) * 1.05f;
        into.Face((isOpen ? Vector3.UnitY : -Vector3.UnitY) + post.Out * .5f, !isOpen ? Blend.Hex(material.Colour) * .75f : cover == null ? stone : Blend.Mix(stone, cover.Colour((a + c) / 2, Vector3.UnitY), rock.IsLevel ? .55 : grown), a, b, c, d);
    }

    /// As far back as its neighbour may stand.
    void Side(MeshBuilder into, Post post, Vector3 towards, Vector3 colour, Vector3 foot, Vector3 top)
    {
        var back = post.Out * -rock.Uneven;
        into.Face(towards, colour * .78f, foot, top, top + back, foot + back);
    }

    /// A crack from the foot to the top.
    readonly struct Post
    {
        readonly RockFace face;
        readonly Sheet sheet;
        readonly float along;
        public readonly Vector3 Foot, Out;
        public readonly float Top;
        public readonly int Number;
        /// How far the column that begins here stands before the face: broad buttresses, and here and there one that has fallen out.
        public readonly float Stands;

        public Post(RockFace face, Sheet sheet, int cracks, int k)
        {
            (this.face, this.sheet) = (face, sheet);
            float shift = k == 0 || k == cracks ? 0 : .6f * (Noise.Dice(k, (int)sheet.At(k / (float)cracks, 0).X, 61) - .5f);
            along = (k + shift) / cracks;
            (Foot, Top, Out) = (sheet.At(along, 0), sheet.At(along, 1).Y, sheet.Out(along));
            Number = (int)MathF.Round(Foot.X * 3) * 31 + (int)MathF.Round(Foot.Z * 3);
            Stands = face.rock.Uneven * (.45f * Noise.At(Foot.X / 9, Foot.Z / 9, 64) + .25f * Noise.Dice(Number, 3, 65) - (Noise.Dice(Number, 5, 66) < .15f ? .3f : 0));
        }

        public float Height(int bed) => Math.Clamp((bed + (face.rock.IsLevel ? 0 : .5f * (Noise.Dice(Number, bed, 69) - .5f))) * face.rock.Step + face.Lift(Foot), Foot.Y - .4f, Math.Max(Foot.Y - .4f, Top));

        public Vector3 At(float height, float before)
        {
            float rise = Math.Max(.01f, Top - Foot.Y), share = Math.Clamp((height - Foot.Y) / rise, 0, 1);
            return (sheet.At(along, share) + Out * before) with { Y = height };
        }
    }

    /// The smooth face, by shares of its length and height.
    sealed class Sheet(Vector3[] corners, int first, int columns, int rows)
    {
        public float Length { get; } = Enumerable.Range(0, columns - 1).Sum(i => PlaneMaths.XZDistance(corners[first + i * rows], corners[first + (i + 1) * rows]));

        public Vector3 At(float along, float up)
        {
            float u = Math.Clamp(along, 0, 1) * (columns - 1), v = Math.Clamp(up, 0, 1) * (rows - 1);
            int i = Math.Min((int)u, columns - 2), j = Math.Min((int)v, rows - 2), at = first + i * rows + j;
            return Vector3.Lerp(Vector3.Lerp(corners[at], corners[at + 1], v - j), Vector3.Lerp(corners[at + rows], corners[at + rows + 1], v - j), u - i);
        }

        /// Away from the rock.
        public Vector3 Out(float along)
        {
            var back = At(along, 1) - At(along, 0);
            Vector3 way = At(along + .01f, 0) - At(along - .01f, 0), aside = PlaneMaths.XZDirection(new(way.Z, 0, -way.X));
            return PlaneMaths.XZDot(aside, back) > 0 ? -aside : aside;
        }
    }
}
