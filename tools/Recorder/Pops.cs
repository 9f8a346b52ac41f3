namespace Roadmirth.Recorder;

/// Lists the pictures of a film in which something jumps: places that no motion explains, though it does before and after, there and all around.
static class Pops
{
    /// Pictures before and after that one is compared with; how much worse than they it must be, and by how much at least.
    const int around = 3;
    const float worse = 1.5f, least = 1.3f;
    const int most = 40;

    /// Picture, counted from 0; how much jumps in it, in how many places, and in which of them most.
    public readonly record struct Jump(int Picture, float Sum, int Places, int Worst);

    public static void Print(string file)
    {
        var changes = Motion.Of(Notes.Read(file));
        var found = Find(changes, Notes.Moving(file));
        foreach (var (picture, sum, places, worst) in found.OrderByDescending(one => one.Sum).Take(most))
        {
            var (x, y) = Motion.Middle(worst);
            Console.WriteLine($"picture {picture}: {sum:0.0} in {places} places, most at {x:0%} from the left, {y:0%} from above");
        }
        Console.WriteLine($"{found.Count} pictures with jumps, {found.Sum(one => one.Sum):0.0} in all; unrest {changes.Average(one => one.Average()):0.00}");
    }

    /// `movers`: for each picture the boxes in which something moves by itself, as far as that is known.
    public static List<Jump> Find(List<float[]> changes, Vector4[][] movers)
    {
        var nearby = changes.ConvertAll(Motion.Nearby);
        var found = new List<Jump>();
        for (int i = around; i < changes.Count - around; i++)
        {
            var (sum, places, worst, top) = (0f, 0, 0, 0f);
            for (int place = 0; place < Motion.Places; place++)
            {
                float usual = 0;
                for (int k = 1; k <= around; k++) usual = Math.Max(usual, Math.Max(nearby[i - k][place], nearby[i + k][place]));
                float over = changes[i][place] - worse * usual - least;
                if (over <= 0 || i + 1 < movers.Length && (IsIn(movers[i], place) || IsIn(movers[i + 1], place))) continue;         // covered or left behind
                (sum, places) = (sum + over, places + 1);
                if (over > top) (top, worst) = (over, place);
            }
            if (places > 0) found.Add(new(i + 1, sum, places, worst));
        }
        return found;
    }

    static bool IsIn(Vector4[] boxes, int place)
    {
        var (x, y) = Motion.Middle(place);
        return Array.Exists(boxes, box => x > box.X && x < box.Z && y > box.Y && y < box.W);
    }
}
