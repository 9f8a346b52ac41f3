namespace Roadmirth.Models;

/// Canvas over loads. It lies in a part of its own, close-meshed near by, so that wind can fill it.
public static class Tarps
{
    public const string Part = "tarp";

    /// Grain in a tipping body: over the heap, and a hand down its walls on both sides.
    public static void Grain(Forge f, uint grain, uint canvas)
    {
        Hay.Gravel(f, grain);
        const float rim = 1.225f, wall = 1.325f, length = 5.26f;
        int rows = f.Fine ? 40 : 8;
        float[] across = f.Fine ? [-1, -.8f, -.6f, -.4f, -.2f, 0, .2f, .4f, .6f, .8f, 1] : [-1, -.5f, 0, .5f, 1];
        f.Hanging(Part, Vector3.Zero, () =>
        {
            f.Fixed(Slot.Load, canvas);
            f.Keep = true;
            f.Smooth = 70;
            Vector3 Top(float x, float z) => new(x * wall, rim + (.56f + .03f * MathF.Cos(z * 14)) * (1 - x * x) * (1 - MathF.Pow(z, 10)), z * length);
            f.Net(rows, across.Length - 1, (i, j) => Top(across[j], i * 2f / rows - 1), _ => Vector3.UnitY);
            f.Pair(() => f.Net(rows, 1, (i, j) => Top(1, i * 2f / rows - 1) - new Vector3(0, j * (.24f + .03f * MathF.Cos(i * 2.4f)), 0), _ => Vector3.UnitX));
            foreach (int end in new[] { -1, 1 }) f.Net(1, across.Length - 1, (i, j) => Top(across[j], end) - new Vector3(0, i * .2f, 0), _ => new(0, 0, end));
            f.Keep = false;
            f.Smooth = 50;
        });
        // cords around it
        f.Fixed(Slot.Load, 0xEDE6D6);
        if (f.Fine) f.Pair(() => { for (int i = 0; i < 9; i++) f.Rod(new(wall + .012f, rim - .20f, (i - 4) * 1.15f), new(wall - .03f, rim - .62f, (i - 4) * 1.15f), .008f, 4); });
    }

    /// Over a stack of planks, whose ends show: top and sides, from one end to the other.
    public static void Stack(Forge f, float half, float top, float low, float from, float to, uint canvas)
    {
        int rows = f.Fine ? (int)((to - from) / .2f) : 4;
        f.Fixed(Slot.Load, canvas);
        f.Keep = true;
        f.Smooth = 60;
        float[] across = f.Fine ? [-1, -.75f, -.5f, -.25f, 0, .25f, .5f, .75f, 1] : [-1, 1];
        Vector3 Top(int i, float x) => new(x * half, top - .025f * MathF.Pow(Math.Abs(x), 6), float.Lerp(from, to, i / (float)rows));
        f.Net(rows, across.Length - 1, (i, j) => Top(i, across[j]), _ => Vector3.UnitY);
        float[] down = f.Fine ? [0, .08f, .36f, .68f, 1] : [0, 1];
        f.Pair(() => f.Net(rows, down.Length - 1, (i, j) => Top(i, 1) + new Vector3(j == 0 ? 0 : .012f, (low - top + .04f * MathF.Cos(i * 1.9f)) * down[j], 0), _ => Vector3.UnitX));
        f.Keep = false;
        f.Smooth = 50;
    }
}
