/*
 * Makes one draw for the whole group and switches all its objects on or off together, when enabled
 * or on command.
 */
namespace Roadmirth.Game.Props;

/// All of several objects are there, or none; without any, its own.
public sealed class WeightObjectEnabler : Component
{
    public Group<Thing> objects { get; init; } = new();
    public bool applyToSelfIfNoObjects { get; init; } = true;
    public float enableProbability { get; init; } = .5f;
    public bool rollOnEnable { get; init; } = true;

    protected override void OnEnabled() { if (rollOnEnable) RollAndApply(); }

    [Command(Label = "Roll And Apply")]
    public void RollAndApply() => SetTargetsActive(Game.Random.Between(0, 1) <= enableProbability);

    void SetTargetsActive(bool isActive)
    {
        foreach (var one in objects) one.Active = isActive;
        // Only an empty group lets the draw reach the component's own object. Once that is off, it
        // takes somebody else to enable it before OnEnabled can draw again.
        if (objects.IsEmpty && applyToSelfIfNoObjects) Thing.Active = isActive;
    }
}
