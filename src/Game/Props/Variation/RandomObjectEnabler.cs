/*
 * Switches on one object drawn at random, when enabled or on command. The others stay as they are,
 * so a second draw may add another unless DisableObject is called between them.
 */
namespace Roadmirth.Game.Props;

/// Shows one of several objects.
public sealed class RandomObjectEnabler : Component
{
    public Group<Thing> objects { get; init; } = new();
    public bool isOnEnable { get; init; } = true;

    protected override void OnEnabled() { if (isOnEnable) EnableRandomObject(); }

    [Command(Label = "Enable Random Object")]
    public void EnableRandomObject()
    {
        if (!objects.IsEmpty) objects.ElementAt(Game.Random.Index(objects.Count)).Active = true;
    }

    [Command(Label = "Disable Objects")]
    public void DisableObject() { foreach (var one in objects) one.Active = false; }
}
