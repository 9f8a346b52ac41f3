namespace Roadmirth.World;

/// Massive rock as frost leaves it: broad buttresses in steps, with deep joints between them and grass on their ledges.
/// Step: how thick its beds are.
sealed record MassiveRock(float Step, Func<Vector3, Vector3> Stone, Func<Vector3, Vector3> Cap)
{
    /// So many posts make the columns of one piece; no column runs on into the next.
    const int piece = 12;
    /// Where nothing larger than grass is told to grow: the chances from here on.
    public const float Grassy = .65f;
    /// What has split off a block is numbered from here.
    const int split = 50;
    public static readonly Vector3 Honey = new(1.08f, 1.01f, .91f);
    static readonly Vector3 ash = new(.99f, 1, 1.02f);

    /// Detail: 0 from afar, 2 from close by. Grow: told where a ledge has room and where its rock looks, with a chance.
    public void Hew(MeshBuilder mesh, List<RockPost> posts, int from, int to, int detail, Action<Vector3, Vector3, float>? grow = null)
    {
        float reach = detail switch { 2 => 2.5f, 1 => 9, _ => 22 }; // the ground behind is coarser, too
        var chisel = new Chisel();
        for (int k = from, next; k < to; k = next)
        {
            int end = Math.Min(k / piece * piece + piece, to);
            next = k + 3 + (int)(5 * Noise.Dice(k, (int)posts[k].At.X, 62));
            if (end - next < 2) next = end;
            bool isOverhead = IsOverhead(k);
            for (int i = k + 1; i < next; i++) if (IsOverhead(i) != isOverhead) next = i;
            new Column(this, chisel, mesh, posts, k, next, detail, reach, grow).Hew();
        }

        bool IsOverhead(int k) => posts[k].IsOverhead || posts[k + 1].IsOverhead;
    }

    /// Its blocks from the foot to the rim.
    sealed class Column(MassiveRock rock, Chisel chisel, MeshBuilder mesh, List<RockPost> posts, int from, int to, int detail, float reach, Action<Vector3, Vector3, float>? grow)
    {
        readonly Vector3 inward = Vector3.Normalize(posts[from].In + posts[to].In);
        readonly int number = (int)(posts[from].At.X * 3) * 31 + (int)(posts[from].At.Z * 3);
        readonly float low = Low(posts[from..(to + 1)]), high = posts[from..(to + 1)].Max(static post => post.Rim);

        /// Over a tunnel's portal it begins above it.
        static float Low(List<RockPost> posts) => posts.Where(post => post.IsOverhead == posts.Exists(static post => post.IsOverhead)).Min(static post => post.Foot);

        /// Where something may grow.
        readonly List<(Vector3 At, float Chance)> places = [];
        /// How far before the hill: no block hides the ledge below it.
        float stands = 1;

        float Dice(int bed, int of) => Noise.Dice(number + of * 17, bed, 66);

        public void Hew()
        {
            var at = posts[from].At;
            float lift = rock.Step * (2.5f * Noise.At(at.X / 60, at.Z / 60, 63) + .25f * Dice(0, 1));
            int bed = (int)MathF.Floor((low - lift) / rock.Step) - 1;
            for (float foot = low; foot < high - .1f;)
            {
                float top;
                do top = (++bed + .6f * Noise.Dice(bed, 1, 65)) * rock.Step + lift;
                while (top < foot + .45f * rock.Step || Dice(bed, 2) < .55f && top < foot + 2 * rock.Step);
                if (top > high - .4f * rock.Step) top = high;
                Bed(bed, foot, top);
                foot = top;
            }
            foreach (var (place, chance) in places) grow!(place, -inward, chance);
        }

        /// With what has split off it and leans at its foot.
        void Bed(int bed, float foot, float top)
        {
            stands = Math.Max(stands * (.8f + .2f * Dice(bed, 3)), .5f);
            Break(bed, foot, top, from, to, stands);
            float chance = Dice(bed, 20);
            if (detail > 1 && chance < .4f) Block(bed + split, foot, foot + (top - foot) * (.15f + .35f * Dice(bed, 22)), from, from + Math.Max((int)((to - from) * (.3f + chance)), 1), stands + .3f + .3f * chance);
        }

        /// Great blocks stay whole, others part along a joint or a ledge: in the end there are large, middling and small ones, most of these near the foot.
        void Break(int part, float foot, float top, int left, int right, float stands)
        {
            float tall = top - foot, wide = (right - left) * PlaneMaths.XZDistance(posts[left].At, posts[left + 1].At), size = Math.Max(tall, wide), whole = (7 + .4f * (foot - low)) * (detail == 1 ? 1.8f : 1);
            if (detail == 0 || size < whole || size < 2.2f * whole && Dice(part, 24) < .45f) Block(part, foot, top, left, right, stands);
            else if (wide > tall && right - left > 1)
            {
                int joint = Math.Clamp(left + (int)MathF.Round((right - left) * (.25f + .5f * Dice(part, 25))), left + 1, right - 1);
                Break(part + 100, foot, top, left, joint, stands * (.86f + .14f * Dice(part, 26)));
                Break(part + 200, foot, top, joint, right, stands * (.86f + .14f * Dice(part, 27)));
            }
            else
            {
                float ledge = foot + tall * (Dice(part, 28) < .5f ? .25f : .65f);
                Break(part + 300, foot, ledge, left, right, stands);
                Break(part + 400, ledge, top, left, right, stands * (.55f + .2f * Dice(part, 29)));
            }
        }

        void Block(int bed, float foot, float top, int left, int right, float stands)
        {
            float before = Math.Max(stands * Before(left, right), .8f);
            BlockEnd a = End(left), b = End(right);
            if (a.Back.Y < a.Front.Y + .5f && b.Back.Y < b.Front.Y + .5f) return;
            var out1 = -inward * Bulge(left, right, foot, top, a, b);
            (a, b) = (a with { Front = a.Front + out1, Rim = a.Rim + out1 }, b with { Front = b.Front + out1, Rim = b.Rim + out1 });
            Vector3 stone = rock.Stone((a.Front + b.Back) / 2) * Vector3.Lerp(ash, Honey, Noise.Dice(bed, 2, 65)) * (.94f + .16f * Dice(bed, 15)), cap = rock.Cap((a.Back + b.Back) / 2);
            var block = new RockBlock(chisel, a, b, number + bed, 5.5f + .1f * (foot - low), 1.9f, Fall(left, right, foot, top, a, b));
            block.Hew(mesh, stone, cap, detail);
            if (top >= high)
            {
                mesh.Fabric = Fabric.Turf;
                mesh.Face(Vector3.UnitY, cap, a.Back, b.Back, posts[right].Back(reach), posts[left].Back(reach));
                mesh.Fabric = Fabric.Rock;
            }
            if (grow == null) return;
            places.RemoveAll(place => chisel.Holds(place.At + Vector3.UnitY * .3f));
            if (bed % 100 < split) Plant(bed, block);

            // steeper than the hill: its ledges are deep
            BlockEnd End(float along)
            {
                Vector3 front = Front(along, foot - 2, before), rim = Front(along, top, before);
                return new(front, Vector3.Lerp(front with { Y = rim.Y }, rim, .4f), Front(along, top, -1.2f));
            }
        }

        /// Grass stands along the edge of each ledge, and here and there something larger.
        void Plant(int bed, RockBlock block)
        {
            const float rare = .11f;
            int i = 0;
            foreach (var at in block.Ledge)
            {
                float chance = Dice(bed, 40 + i);
                places.Add((at, Dice(bed, 70 + i++) < rare ? chance : Grassy + (1 - Grassy) * chance));
            }
        }

        float Before(int left, int right) => posts[left..(right + 1)].Average(static post => post.Before);

        /// How far the hill would come out of a face.
        float Bulge(float left, float right, float foot, float top, BlockEnd a, BlockEnd b)
        {
            float most = 0;
            for (float along = .25f; along < 1; along += .25f)
                for (float up = 0; up <= 1; up += .5f)
                    most = Math.Max(most, Vector3.Dot((Vector3.Lerp(a.Front, b.Front, along) - Front(float.Lerp(left, right, along), float.Lerp(foot, top, up), .5f)) with { Y = 0 }, inward));
            return most;
        }

        /// How steeply its top may fall forward before the hill comes out of it: at a corner of the outline the hill rises slowly behind the front.
        float Fall(float left, float right, float foot, float top, BlockEnd a, BlockEnd b)
        {
            float most = float.MaxValue;
            for (float along = 0; along <= 1; along += .5f)
                for (float up = .3f; up < 1; up += .3f)
                {
                    Vector3 hill = Front(float.Lerp(left, right, along), float.Lerp(foot, top, up), .3f), back = Vector3.Lerp(a.Back, b.Back, along);
                    most = Math.Min(most, (back.Y - hill.Y) / PlaneMaths.XZDistance(hill, back));
                }
            return Math.Max(most, 0);
        }

        /// A place between two posts, some way before the hill.
        Vector3 Front(float along, float y, float before)
        {
            along = Math.Clamp(along, 0, posts.Count - 1);
            int i = Math.Min((int)along, posts.Count - 2);
            return Vector3.Lerp(At(posts[i]), At(posts[i + 1]), along - i);

            Vector3 At(RockPost post) => post.Point(Math.Clamp(y, post.Foot, post.Rim), before);
        }
    }
}
