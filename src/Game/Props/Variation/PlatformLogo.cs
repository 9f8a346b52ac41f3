namespace Roadmirth.Game.Props;

/// Shows the logos of the platform that the game runs on, and paints others in its colours.
public sealed class PlatformLogo : Component
{
    public enum Platform { Auto, Android, iOS }

    /// Without a material they keep their own.
    public sealed record PlatformSettings(bool visible = true, Finish? material = null);
    /// Which slot takes the platform's material: none for all of them. Its own materials come first.
    public sealed record MaterialTarget(ModelView renderer, Slot? slot = null, Finish? androidMaterial = null, Finish? iosMaterial = null);

    public Group<Thing> objects { get; init; } = new();
    public IReadOnlyList<MaterialTarget> materialTargets { get; init; } = [];
    public PlatformSettings android { get; init; } = new();
    public PlatformSettings ios { get; init; } = new();

    protected override void OnCreated() => Apply(CurrentPlatform());

    /// What isn't an iPhone counts as the other.
    static Platform CurrentPlatform() => Platform.Android;

    internal void Apply(Platform platform)
    {
        var settings = platform == Platform.iOS ? ios : android;
        foreach (var one in objects) one.Active = settings.visible;
        foreach (var target in materialTargets)
        {
            if (target.renderer.Gone || ((platform == Platform.iOS ? target.iosMaterial : target.androidMaterial) ?? settings.material) is not { } material) continue;
            foreach (var slot in Enum.GetValues<Slot>()) if (target.slot is not { } only || only == slot) target.renderer[slot] = material;
        }
    }
}
