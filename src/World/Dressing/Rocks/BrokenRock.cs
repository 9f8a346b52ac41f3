namespace Roadmirth.World;

/// The rock of low banks breaks off in blocks, large and small, tall and long, between cracks that run from ledge to ledge.
/// Step: how high the smallest are.
sealed class BrokenRock(float step, Func<Vector3, Vector3> stone, Func<Vector3, Vector3> cap)
{
    /// Elsewhere turf covers it.
    public Func<RockFace.Crack, bool> IsBare { get; init; } = static _ => true;
    /// Ice has rounded its blocks, and moss grows on them.
    public bool IsSoft { get; init; }

    /// Grow: told where a ledge lies open, with a chance.
    public void Hew(MeshBuilder mesh, RockFace.Crack[] cracks, int from, int to, bool isFine, Action<Vector3, float>? grow = null)
    {
        const int each = 2; // the largest blocks span so many cracks and steps
        float tall = each * step;
        for (int k = from; k < to; k += each)
        {
            int last = Math.Min(k + each, to), middle = (k + last) / 2;
            if (!IsBare(cracks[middle])) continue;
            float low = float.MaxValue, high = float.MinValue, shift = tall * Noise.Dice(k, (int)cracks[k].Rim, 81);
            for (int i = k; i <= last; i++) (low, high) = (Math.Min(low, cracks[i].Foot), Math.Max(high, cracks[i].Rim));
            for (int row = (int)MathF.Floor((low - shift) / tall); row * tall + shift < high; row++)
            {
                float chance = Noise.Dice(k, row, 83), foot = row * tall + shift, top = foot + (chance < .08f ? 2 : 1) * tall, ledge = foot + tall * (.35f + .3f * Noise.Dice(k, row, 82));
                for (int i = k, next; i < last; i = next)
                {
                    next = chance > .3f && i < middle ? middle : last;
                    bool isLow = chance is > .15f and < .3f || chance > .75f;
                    if (isLow) Put(i, next, foot, ledge);
                    Put(i, next, isLow ? ledge : foot, top);
                }
            }
        }

        void Put(int i, int next, float low, float high)
        {
            var (a, b) = (cracks[i], cracks[next]);
            int seed = i * 31 + (int)(low * 7);
            float up = (low - a.Foot) / Math.Max(step, a.Rim - a.Foot), stands = Noise.Dice(seed, 1, 85), before = Math.Min(a.Room, b.Room) * (.4f + .6f * stands) * (1 - .45f * Math.Clamp(up, 0, 1)), uneven = step * .5f;
            BlockEnd left = End(a, 2), right = End(b, 3);
            if (Math.Max(left.Back.Y - left.Front.Y, right.Back.Y - right.Front.Y) < .2f) return;
            Vector3 at = (left.Front + right.Front) / 2, back = (left.Back + right.Back) / 2;
            RockBlock.Hew(mesh, left, right, stone(at) * (.93f + .14f * Noise.Dice(seed, 4, 85)), cap(back), seed, isFine, IsSoft);
            if (stands > .4f) grow?.Invoke(Vector3.Lerp(at, back, .3f) with { Y = back.Y }, Noise.Dice(seed, 5, 85));

            // its foot is buried in the block below, its top never quite level
            BlockEnd End(RockFace.Crack crack, int side)
            {
                float foot = Math.Clamp(low, crack.Foot, crack.Rim), top = Math.Clamp(high + uneven * (Noise.Dice(seed, side, 85) - .5f), foot, crack.Rim);
                return new(crack.Point(foot, before) with { Y = Math.Max(foot - uneven, crack.Foot) }, crack.Back(top));
            }
        }
    }
}
