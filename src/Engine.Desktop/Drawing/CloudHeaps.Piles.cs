namespace Roadmirth.Engine.Desktop;

/// Where clouds stand, and of which puffs they are piled up.
static partial class CloudHeaps
{
    /// Lengths are in heights of the clouds' level floor.
    readonly record struct Heap(Vector3 Towards, float Away, float Wide, float Tall, float Rare)
    {
        float Top => (1 + Tall) / Away;
        float Floor => 1 / (Away + .4f * Wide);

        /// The nearer one's level floor would cut off the other's top.
        public bool Cuts(Heap other) => (Away < other.Away ? other.Top > Floor : Top > other.Floor) && Vector3.Distance(Towards, other.Towards) < .5f * (Wide / Away + other.Wide / other.Away);
    }

    /// The farthest first. Those that come only when the sky closes lie behind all others.
    static List<Puff> Fair()
    {
        var (dice, heaps, puffs) = (new Random(11), new List<Heap>(), new List<Puff>());
        Groups(7);
        Ring(7, 5.6f, .9f, .45f, .6f, 0);
        Ring(13, 20, 3f, .45f, .8f, 0);
        Ring(24, 29, 4.6f, .34f, .7f, 0);
        Ring(10, 5.5f, 1.9f, .45f, .6f, .28f);
        Ring(18, 13, 3.4f, .5f, .6f, .28f);
        int clouds = 0;
        foreach (var heap in heaps.OrderByDescending(heap => heap.Rare > 0).ThenByDescending(heap => heap.Away)) Pile(puffs, dice, ++clouds, heap);
        return puffs;

        // a tower with lower ones at its sides, and open sky up to the next
        void Groups(int count)
        {
            for (int i = 0; i < count; i++)
            {
                float turn = (i + .5f * dice.NextSingle()) / count * MathF.Tau, wide = 3.8f + 2.4f * dice.NextSingle(), away = 16 + 3 * dice.NextSingle(), side = dice.Next(2) * 2 - 1;
                heaps.Add(new(Towards(turn), away, wide, wide * (.56f + .3f * dice.NextSingle()), 0));
                heaps.Add(new(Towards(turn + side * .62f * wide / away), away + 2.5f, wide * .8f, wide * (.25f + .14f * dice.NextSingle()), 0));
                heaps.Add(new(Towards(turn - side * .8f * wide / away), away - 2, wide * .45f, wide * .14f, 0));
            }
        }

        void Ring(int count, float away, float wide, float tall, float loose, float rare)
        {
            for (int i = 0; i < count; i++)
            {
                float turn = (i + loose * dice.NextSingle()) / count * MathF.Tau, size = wide * (.55f + .8f * dice.NextSingle());
                var heap = new Heap(Towards(turn), away * (1 + .4f * (dice.NextSingle() - .5f)), size, size * tall * (.7f + .5f * dice.NextSingle()), rare * (.5f + dice.NextSingle()));
                if (rare > 0 || !heaps.Exists(heap.Cuts)) heaps.Add(heap);
            }
        }
    }

    /// Up to overhead, with gaps through which the day comes in.
    static List<Puff> Banks(Random dice)
    {
        var (puffs, clouds) = (new List<Puff>(), 0);
        foreach (var (count, away, wide) in new[] { (7, 7.5f, 5f), (8, 1.3f, 1f), (4, .7f, .7f) })
            for (int i = 0; i < count; i++)
            {
                float turn = (i + .6f * dice.NextSingle()) / count * MathF.Tau, size = wide * (.7f + .6f * dice.NextSingle());
                Pile(puffs, dice, ++clouds, new(Towards(turn), away * (.85f + .3f * dice.NextSingle()), size, size * (.42f + .2f * dice.NextSingle()), 0));
            }
        return puffs;
    }

    static Vector3 Towards(float turn) => new(MathF.Cos(turn), 0, MathF.Sin(turn));

    /// Great puffs in columns, the highest in the middle, with lesser ones on all sides that one sees.
    static void Pile(List<Puff> puffs, Random dice, int owner, Heap heap)
    {
        const int columns = 10, lesser = 14;
        var along = new Vector3(-heap.Towards.Z, 0, heap.Towards.X);
        float peak = .5f * (dice.NextSingle() - .5f);
        for (int i = 0; i < columns; i++)
        {
            float aside = (i + dice.NextSingle()) / columns * 2 - 1, from = aside < peak ? (aside + 1) / (peak + 1) : (1 - aside) / (1 - peak), hump = from * (2 - from);
            float top = heap.Tall * hump * MathF.Sqrt(hump) * (i % 2 == 0 ? .55f + .3f * dice.NextSingle() : .8f + .2f * dice.NextSingle());
            for (float up = 0; ;)
            {
                float radius = heap.Wide * (.07f + .11f * hump * (1 - .6f * up / heap.Tall)) * (.8f + .4f * dice.NextSingle());
                var middle = heap.Towards * (heap.Away + heap.Wide * .24f * (dice.NextSingle() - .5f)) + along * (aside * heap.Wide * .5f + .4f * radius * (dice.NextSingle() - .5f)) + Vector3.UnitY * (1 + up);
                Add(middle, radius);
                if (up + radius >= top) break;
                up = Math.Min(up + radius, top - .8f * radius);
            }
        }

        void Add(Vector3 middle, float radius)
        {
            puffs.Add(new(owner, middle, radius, middle, 0, heap.Tall, heap.Rare));
            for (int k = 0; k < lesser; k++)
            {
                float up = -.25f + 1.25f * dice.NextSingle(), turn = dice.NextSingle() * MathF.Tau, flat = MathF.Sqrt(1 - up * up);
                var way = new Vector3(MathF.Cos(turn) * flat, up, MathF.Sin(turn) * flat);
                if (Vector3.Dot(way, heap.Towards) < .4f) puffs.Add(new(owner, middle + way * radius * .92f, radius * (.22f + .28f * dice.NextSingle()), middle, radius, heap.Tall, heap.Rare));
            }
        }
    }
}
