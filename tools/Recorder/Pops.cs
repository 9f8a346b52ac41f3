namespace Roadmirth.Recorder;

/// Lists the pictures of a film in which something jumps: places that no motion explains, though it does before and after, there and all around.
static class Pops
{
    /// Pictures before and after that one is compared with; how much worse than they it must be, and by how much at least.
    const int around = 3;
    const float worse = 1.5f, least = 1.3f;
    const int most = 40;

    public static void Print(string file)
    {
        var changes = Motion.Of(file);
        var nearby = changes.ConvertAll(Motion.Nearby);
        var found = new List<(float Sum, int Picture, int Places, int Worst)>();
        for (int i = around; i < changes.Count - around; i++)
        {
            var (sum, places, worst, top) = (0f, 0, 0, 0f);
            for (int place = 0; place < Motion.Places; place++)
            {
                float usual = 0;
                for (int k = 1; k <= around; k++) usual = Math.Max(usual, Math.Max(nearby[i - k][place], nearby[i + k][place]));
                float over = changes[i][place] - worse * usual - least;
                if (over <= 0) continue;
                (sum, places) = (sum + over, places + 1);
                if (over > top) (top, worst) = (over, place);
            }
            if (places > 0) found.Add((sum, i + 1, places, worst));
        }
        foreach (var (sum, picture, places, worst) in found.OrderByDescending(one => one.Sum).Take(most))
        {
            var (x, y) = Motion.Middle(worst);
            Console.WriteLine($"picture {picture}: {sum:0.0} in {places} places, most at {x:0%} from the left, {y:0%} from above");
        }
        Console.WriteLine($"{found.Count} pictures with jumps, {found.Sum(one => one.Sum):0.0} in all; unrest {changes.Average(one => one.Average()):0.00}");
    }
}
