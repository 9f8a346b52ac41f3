namespace Roadmirth.Models;

/// Leaves out of a room whatever turns its back on all who can be in there, at the wheel or on the way to bed: from there nobody
/// sees it, and each picture would work on it.
static class Unseen
{
    const float leans = .4f; // metres that a head moves around each place
    static readonly string[] still = ["Room", "Seals", "Dashboard", "Column", "Gaiter", "Ceiling", "Left door", "Right door", "Sleeper"];

    public static void Drop(Forge forge)
    {
        Vector3[] heads = [.. forge.Sockets.Where(static place => place.Name == "eye" || place.Name.StartsWith("to bed")).Select(static place => place.At)];
        foreach (var node in forge.Nodes.Where(static node => still.Contains(node.Name)))
            foreach (var corners in node.Skins.Values)
            {
                int kept = 0;
                for (int i = 0; i < corners.Count; i += 3)
                {
                    Vector3 a = corners[i].At + node.Pivot, out_ = Turns.Unit(Vector3.Cross(corners[i + 1].At - corners[i].At, corners[i + 2].At - corners[i].At));
                    if (!Array.Exists(heads, head => Vector3.Dot(head - a, out_) > -leans)) continue;
                    for (int k = 0; k < 3; k++) corners[kept++] = corners[i + k];
                }
                corners.RemoveRange(kept, corners.Count - kept);
            }
    }
}
