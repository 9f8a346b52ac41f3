namespace Roadmirth.World;

/// The rock of low banks breaks off in blocks, large and small, between ledges that run on along the road.
/// Step: how high they are on the whole.
sealed class BrokenRock(float step, Func<Vector3, Vector3> stone, Func<Vector3, Vector3> cap)
{
    /// Of great blocks, of slabs, and of what lies between them.
    static readonly float[] courses = [1.15f, .34f, .75f];

    /// Metres: drivers pass close by.
    const float whole = 3.2f;
    /// Metres between plants.
    const float apart = 1.2f;

    /// Elsewhere turf covers it.
    public Func<RockFace.Crack, bool> IsBare { get; init; } = static _ => true;

    /// Detail: 0 from afar, 2 from close by. Grow: told where a ledge lies open, with a chance.
    public void Hew(MeshBuilder mesh, RockFace.Crack[] cracks, int from, int to, int detail, Action<Vector3, float>? grow = null)
    {
        var chisel = new Chisel();
        var filled = new float[to - from];
        var places = new List<(Vector3 At, float Chance)>();
        float high = cracks[from..(to + 1)].Max(static crack => crack.Rim - crack.Foot), foot = 0;
        for (int course = 0; foot < high; course++)
        {
            float top = foot + Tall(course);
            for (int k = from, next; k < to; k = next)
            {
                next = k + 1;
                if (filled[k - from] > foot) continue;
                float chance = Noise.Dice(k, course, 83);
                for (float wide = .55f; chance < wide && next < to && filled[next - from] <= foot && IsRock(next) == IsRock(k); wide -= .35f) next++; // none hangs over turf
                float end = chance is > .4f and < .65f ? top + Tall(course + 1) : top; // it stands through the next ledge
                filled.AsSpan(k - from, next - k).Fill(end);
                if (IsRock(k)) Put(k, next, course, foot, end);
            }
            foot = top;
        }
        foreach (var (at, chance) in places) grow!(at, chance);

        bool IsRock(int k) => IsBare(cracks[k]) && IsBare(cracks[k + 1]);

        float Tall(int course) => step * courses[course % 3] * (.85f + .3f * Noise.Dice(course, 1, 82));

        void Put(int i, int next, int course, float low, float high)
        {
            var (a, b) = (cracks[i], cracks[next]);
            int seed = i * 31 + course * 7;
            float up = low / Math.Max(step, a.Rim - a.Foot), stands = Noise.Dice(seed, 1, 85), before = Math.Min(a.Room, b.Room) * (.6f + .4f * stands) * (1 - .85f * Math.Clamp(up, 0, 1));
            BlockEnd left = End(a), right = End(b);
            if (Math.Max(left.Back.Y - left.Front.Y, right.Back.Y - right.Front.Y) < .3f) return;
            Vector3 at = (left.Front + right.Front) / 2, back = (left.Back + right.Back) / 2;
            var block = new RockBlock(chisel, left, right, seed, whole, apart);
            block.Hew(mesh, stone(at) * (.87f + .20f * Noise.Dice(seed, 4, 85)), cap(back), detail);
            if (grow == null) return;
            places.RemoveAll(place => chisel.Holds(place.At + Vector3.UnitY * .3f));
            foreach (var place in block.Ledge) places.Add((place, Noise.Dice(seed, 100 + places.Count, 85)));

            // its foot is buried in the block below; no thin slice is left above it
            BlockEnd End(RockFace.Crack crack)
            {
                float foot = Math.Min(crack.Foot + low, crack.Rim), top = crack.Foot + high;
                if (top > crack.Rim - .3f * step) top = crack.Rim;
                return new(crack.Point(foot, before) with { Y = Math.Max(foot - .3f * step, crack.Foot) }, crack.Point(top, before), crack.Back(top));
            }
        }
    }
}
