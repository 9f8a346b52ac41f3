/*
 * Draws a count between two limits and switches on that many different objects, when enabled or on
 * command, by default after hiding them all.
 */
namespace Roadmirth.Game.Props;

/// Shows some of several objects: as many as chance wills between two numbers.
public sealed class RandomObjectsEnabler : Component
{
    readonly List<int> availableIndexes = [];

    public Group<Thing> objects { get; init; } = new();
    public int minimumObjectsToEnable { get; init; } = 1;
    public int maximumObjectsToEnable { get; init; } = 1;
    public bool disableObjectsBeforeEnable { get; init; } = true;
    public bool isOnEnable { get; init; } = true;

    protected override void OnEnabled() { if (isOnEnable) EnableRandomObjects(); }

    [Command(Label = "Enable Random Objects")]
    public void EnableRandomObjects()
    {
        if (disableObjectsBeforeEnable) DisableObjects();
        BuildAvailableIndexes();
        // The limits are fitted to the group, and a maximum below the minimum is raised to it.
        // With 3 objects and limits of 2 and 9, least is 2 and most is 3, so Index(2) adds 0 or 1.
        int all = availableIndexes.Count, least = Math.Clamp(minimumObjectsToEnable, 0, all), most = Math.Clamp(maximumObjectsToEnable, least, all);
        for (int left = least + Game.Random.Index(most - least + 1); left > 0; left--)
        {
            int at = Game.Random.Index(availableIndexes.Count);
            objects.ElementAt(availableIndexes[at]).Active = true;
            // An index that has been drawn leaves the list, so no object is counted twice.
            availableIndexes.RemoveAt(at);
        }
    }

    [Command(Label = "Disable Objects")]
    public void DisableObjects() { foreach (var one in objects) one.Active = false; }

    void BuildAvailableIndexes()
    {
        availableIndexes.Clear();
        availableIndexes.AddRange(Enumerable.Range(0, objects.Count));
    }
}
