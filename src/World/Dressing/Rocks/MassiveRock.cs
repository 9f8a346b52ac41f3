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
    /// How much brighter rounded edges are.
    const float worn = 1.14f;
    static readonly Vector3 shade = new(.62f, .65f, .74f), flank = new(.76f, .79f, .88f), joint = new(.34f, .37f, .46f), honey = new(1.07f, .97f, .84f), ash = new(.93f, .96f, 1);

    /// Detail: 0 from afar, 2 from close by. Grow: told where a ledge has room, with a chance.
    public void Hew(MeshBuilder mesh, List<RockPost> posts, int from, int to, int detail, Action<Vector3, float>? grow = null)
    {
        float reach = detail switch { 2 => 2.5f, 1 => 9, _ => 22 }; // the ground behind is coarser, too
        for (int k = from, next; k < to; k = next)
        {
            int end = Math.Min(k / piece * piece + piece, to);
            next = k + 3 + (int)(5 * Noise.Dice(k, (int)posts[k].At.X, 62));
            if (end - next < 2) next = end;
            new Column(this, mesh, posts, k, next, detail, reach, grow).Hew();
        }
    }

    /// Its blocks from the foot to the rim.
    sealed class Column(MassiveRock rock, MeshBuilder mesh, List<RockPost> posts, int from, int to, int detail, float reach, Action<Vector3, float>? grow)
    {
        readonly Vector3 inward = Vector3.Normalize(posts[from].In + posts[to].In);
        readonly int number = (int)(posts[from].At.X * 3) * 31 + (int)(posts[from].At.Z * 3);
        readonly float low = posts[from..(to + 1)].Min(static post => post.Foot), high = posts[from..(to + 1)].Max(static post => post.Rim);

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
        }

        /// With what has split off it and leans at its foot.
        void Bed(int bed, float foot, float top)
        {
            float wide = to - from, tall = top - foot;
            stands = Math.Min(stands, (.5f + .5f * Dice(bed, 3)) * (1 - .45f * (foot - low) / Math.Max(high - low, 1)));
            float left = from - .35f * Dice(bed, 5), right = to + .35f * Dice(bed, 6);
            Block(bed, foot, top, left, right, stands);
            float chance = Dice(bed, 20);
            if (detail > 1 && chance < .6f) Block(bed + split, foot, foot + tall * (.25f + .6f * Dice(bed, 22)), left, left + wide * (.3f + .3f * chance), stands + .25f + .2f * chance);
        }

        /// Two flanks that come out of the joints beside it, and a front with a prow.
        void Block(int bed, float foot, float top, float left, float right, float stands)
        {
            const int corners = 5, prow = 2;
            float tall = top - foot, wide = right - left, lean = .04f + .20f * Dice(bed, 4), edge = Math.Min(.13f * tall, 1.1f);
            ReadOnlySpan<(float Along, float Out)> plan = [(left, 0), (left + wide * (.10f + .20f * Dice(bed, 7)), .45f + .45f * Dice(bed, 8)), (left + wide * (.38f + .24f * Dice(bed, 18)), .8f + .3f * Dice(bed, 19)), (right - wide * (.10f + .20f * Dice(bed, 9)), .45f + .45f * Dice(bed, 10)), (right, 0)];
            Vector3[] feet = new Vector3[corners], shoulders = new Vector3[corners], rims = new Vector3[corners];
            for (int i = 0; i < corners; i++)
            {
                var (along, out1) = plan[i];
                var post = posts[Math.Clamp((int)MathF.Round(along), 0, posts.Count - 1)];
                float before = out1 == 0 ? .5f : post.Before * Math.Min(stands * out1, 1);
                Vector3 hill = Front(along, top, out1 == 0 ? .5f : -1.2f);
                feet[i] = Front(along, foot - 1.5f, before);
                rims[i] = shoulders[i] = hill;
                if (out1 == 0) continue;
                var rim = Vector3.Lerp(Front(along, foot, before), hill, lean);
                rim.Y = Math.Max(hill.Y - tall * .12f * Dice(bed, 11 + i) - .15f * PlaneMaths.XZDistance(rim, hill), feet[i].Y);
                (shoulders[i], rims[i]) = (Vector3.Lerp(feet[i], rim, 1 - edge / Math.Max(rim.Y - feet[i].Y, edge)), rim + inward * edge * .9f);
            }
            var bulge = -inward * Bulge(plan[prow].Along, foot, top, (feet[1] + feet[^2]) / 2, (rims[1] + rims[^2]) / 2);
            for (int i = 1; i < corners - 1; i++) (feet[i], shoulders[i], rims[i]) = (feet[i] + bulge, shoulders[i] + bulge, rims[i] + bulge);
            bool isRound = detail > 1 && bed < split;
            Func<Vector3[], Vector3[]> shaped = isRound ? Rounded : detail == 0 ? Plain : static plan => plan;
            var ring = shaped(rims);
            Skin(bed, shaped(feet), shaped(shoulders), ring);
            Cap(bed, rims, ring, top >= high, bed < split);
        }

        /// From afar nobody sees its prow.
        static Vector3[] Plain(Vector3[] plan) => [plan[0], plan[1], plan[3], plan[4]];

        /// Weather takes the corners between flanks and front.
        static Vector3[] Rounded(Vector3[] plan)
        {
            const float taken = 1.3f; // metres
            return [plan[0], Cut(plan[1], plan[0]), Cut(plan[1], plan[2]), plan[2], Cut(plan[3], plan[2]), Cut(plan[3], plan[4]), plan[4]];

            static Vector3 Cut(Vector3 corner, Vector3 next) => Vector3.Lerp(corner, next, Math.Min(taken / Math.Max(Vector3.Distance(corner, next), .01f), .3f));
        }

        /// Dark in the joints beside it and at its foot.
        void Skin(int bed, Vector3[] feet, Vector3[] shoulders, Vector3[] rims)
        {
            var colour = rock.Stone((feet[1] + rims[^2]) / 2) * Vector3.Lerp(ash, honey, Noise.Dice(bed % split, 2, 65)) * (.74f + .22f * Dice(bed, 15));
            var dark = colour * Vector3.Lerp(joint, Vector3.One, detail == 0 ? .4f : 0); // from afar they would be lines
            var tones = new Vector3[feet.Length];
            Array.Fill(tones, colour);
            (tones[0], tones[1], tones[^2], tones[^1]) = (dark, colour * flank, colour * flank, dark);
            if (feet.Length > 5) tones[2] = tones[^3] = colour * worn;
            bool isGrown = Dice(bed, 17) < .55f, hasEdge = detail > 0 || isGrown;
            var sides = new RockSides(inward, feet, hasEdge ? shoulders : rims);
            sides.Build(mesh, tones, shade);
            if (isGrown) mesh.Fabric = Fabric.Turf;
            if (hasEdge) sides.Edge(mesh, rims, isGrown ? rock.Cap(rims[1]) * 1.15f : colour * 1.16f);
            mesh.Fabric = Fabric.Rock;
        }

        /// How far the hill would come out of a face.
        float Bulge(float along, float foot, float top, Vector3 feet, Vector3 rim)
        {
            float most = 0;
            for (float up = 0; up <= 1; up += .25f)
                most = Math.Max(most, Vector3.Dot((Vector3.Lerp(feet, rim, up) - Front(along, float.Lerp(foot, top, up), .5f)) with { Y = 0 }, inward));
            return most;
        }

        void Cap(int bed, Vector3[] rims, Vector3[] ring, bool isLast, bool isWhole)
        {
            Vector3 middle = (rims[0] + rims[1] + rims[^2] + rims[^1]) / 4, back = (rims[0] + rims[^1] - rims[1] - rims[^2]) / 2;
            mesh.Fabric = Fabric.Turf;
            mesh.Face(Vector3.UnitY, rock.Cap(middle), ring);
            if (isLast) mesh.Face(Vector3.UnitY, rock.Cap(middle), rims[0], rims[^1], posts[to].Back(reach), posts[from].Back(reach));
            mesh.Fabric = Fabric.Rock;
            if (grow == null || !isWhole) return;
            Fringe(bed, rims, back);
            if (isLast || Math.Abs(rims[0].Y - rims[^1].Y) > 1.5f || back.Length() < 1.5f) return;
            int room = Math.Clamp((int)(Vector3.Distance(rims[1], rims[^2]) / 3.5f), 2, 5);
            for (int i = 0; i < room; i++) grow(Edge(rims, (i + Dice(bed, 30 + i)) / room) + back * .3f, Dice(bed, 40 + i));
        }

        /// Grass stands along the edge of a ledge, as far behind it as its roots need.
        void Fringe(int bed, Vector3[] rims, Vector3 back)
        {
            const float apart = .9f, roots = .6f;
            float deep = back.Length();
            int tufts = deep < 2 * roots ? 0 : (int)(Vector3.Distance(rims[1], rims[^2]) / apart);
            for (int i = 0; i < tufts; i++)
                grow!(Edge(rims, (i + Dice(bed, 50 + i)) / tufts) + back * ((roots + Dice(bed, 70 + i) * Math.Min(deep - 2 * roots, 1)) / deep), Grassy + (1 - Grassy) * Dice(bed, 90 + i));
        }

        /// A place on the edge of its front, from 0 to 1.
        static Vector3 Edge(Vector3[] rims, float share) => share < .5f ? Vector3.Lerp(rims[1], rims[2], 2 * share) : Vector3.Lerp(rims[2], rims[3], 2 * share - 1);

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
