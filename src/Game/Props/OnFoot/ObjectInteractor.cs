using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Something that a driver on foot can touch. What happens then is up to whoever listens.
public sealed class ObjectInteractor : Component
{
    const int most = 999999;
    /// Vehicles roll through what only hands are meant for.
    public static readonly uint Rolling = Layers.Player.Mask | Layers.Trailer.Mask | Layers.Traffic.Mask | Layers.Cargo.Mask;

    Offer? hint;

    public Signal onInteract { get; } = new();
    public string interactIcon { get; init; } = "hand";
    public int ObjectID { get; private set; }
    /// What it is, and what his hand does to it.
    public required Words Name { get; init; }
    public required Words Does { get; init; }

    /// One line with the key, shown while it is in reach.
    internal Offer Hint(FppInteractor hand) => hint ??= new(interactIcon, Name, answer: new Button(Does, () => hand.Touch(this))) { IsInReach = true };

    /// An object with the room that hands find it in.
    public static Thing Around(ObjectInteractor touched, Vector3 size, Vector3 middle = default) =>
        new(touched.Name.Text, new Box(size.X, size.Y, size.Z) { Centre = middle, Ignores = Rolling }, touched) { Layer = Layers.Interactable };

    protected override void OnStart() => ObjectID = Game.Random.Index(most);
}
