/*
 * Keeps one model for each kind of pet in step with who is equipped. AddTo builds the places from
 * the cab's sockets and hangs them in the truck, under one thing that carries this component.
 * Refresh compares each ride with CompanionManager and swaps models; it runs on enabling, on
 * OnEquippedChanged and, while a body is awaited, in each late update. OnLateUpdate also moves the
 * shared thing along with the interior, so that the pets shake with the cab.
 */
using Roadmirth.Models;
using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Companions;

/// Lets the player's pets ride in a truck's cab: the dog on the passenger's seat, the cat on the dashboard. From inside they
/// are drawn with the cab, from outside one sees them through the windows.
[Order(30)]
public sealed class CompanionSeat : Component
{
    sealed class Ride(CompanionDefinition.Kind kind, Thing place)
    {
        public CompanionDefinition.Kind Kind => kind;
        public Thing Place => place.IfAlive!;
        public string Id { get; set; } = "";
        /// <summary>
        /// A model that was destroyed elsewhere reads as null, which makes Refresh build it anew.
        /// </summary>
        public Thing? Model { get => field.IfAlive; set; }
    }

    readonly Ride[] rides;
    readonly Plane[] glass;
    readonly Plane edge;
    /// For a body that is still being made.
    bool isWaiting;

    /// The cab's inside, which shakes with the engine.
    public Thing? interior { get => field.IfAlive; init; }
    /// Whether one kind may ride now. In the garage, who stands beside the truck doesn't sit in it.
    public Func<CompanionDefinition.Kind, bool> MayRide { get; init; } = static _ => true;

    public CompanionDog? Dog => rides[0].Model?.Get<CompanionDog>();
    public CompanionDog? Cat => rides[1].Model?.Get<CompanionDog>();
    public string DogId => rides[0].Id;
    public string CatId => rides[1].Id;

    /// <summary>
    /// The order matters: Dog and DogId read rides[0], Cat and CatId read rides[1].
    /// </summary>
    CompanionSeat(string vehicle, Thing dog, Thing cat) =>
        (rides, glass, edge) = ([new(CompanionDefinition.Kind.Dog, dog), new(CompanionDefinition.Kind.Cat, cat)], Cabins.GlassAround(vehicle), PetPlaces.EdgeIn(vehicle));

    public static CompanionSeat AddTo(Thing truck, string vehicle, Thing? interior = null, ModelView? trinket = null, Func<CompanionDefinition.Kind, bool>? mayRide = null)
    {
        var cab = Cabins.Get(vehicle);
        // The cat lives at home and makes trips to the other two, where it may only lie. The way
        // to the sun leads over the point "cat way".
        var (home, near, sun) = (new CompanionCatSpot(), new CompanionCatSpot { lieOnly = true }, new CompanionCatSpot { lieOnly = true });
        Thing dog = Place("dog", new CompanionCatSpot()), cat = Place("cat", home), way = Place("cat way");
        dog.Scale = new(PetPlaces.DogSize);
        cat.Scale = new(PetPlaces.CatSize);
        sun.path.Add(way);
        foreach (var spot in (ReadOnlySpan<CompanionCatSpot>)[near, sun])
        {
            home.trips.Add(spot);
            if (trinket != null) spot.keepClearOf.Add(trinket);
        }
        var seat = new CompanionSeat(vehicle, dog, cat) { interior = interior, MayRide = mayRide ?? (static _ => true) };
        truck.Add(new Thing("Pets", seat, dog, cat, way, Place("cat near", near), Place("cat sun", sun)));
        return seat;

        Thing Place(string socket, params ReadOnlySpan<Living> parts)
        {
            // The cab must have a socket for each name asked for here. The thing takes the
            // socket's name, by which the showcase finds "cat sun".
            var at = cab.Socket(socket)!.Value;
            return new(socket, parts) { Position = at.At, Rotation = Turns.Looking(at.Forward) };
        }
    }

    protected override void OnEnabled()
    {
        CompanionManager.OnEquippedChanged.Listen(this, _ => Refresh());
        Refresh();
    }

    public void Refresh()
    {
        isWaiting = false;
        foreach (var ride in rides)
        {
            var pet = SaveSystem.loaded && MayRide(ride.Kind) ? CompanionManager.GetEquipped(ride.Kind) : null;
            // Nothing to do if the id is unchanged and the model still lives, or if nobody is
            // wanted and nobody sits here.
            if ((pet?.id ?? "") == ride.Id && (ride.Model != null || pet == null)) continue;
            ride.Model?.Destroy();
            (ride.Id, ride.Model) = ("", null);
            if (pet == null) continue;
            // Id stays empty while the body is awaited, so the next Refresh sees a difference and
            // tries again.
            if (!CompanionModel.IsReady(pet))
            {
                CompanionModel.Prepare(Game, pet);
                isWaiting = true;
                continue;
            }
            ride.Id = pet.id;
            var model = CompanionModel.New("Companion " + pet.id, pet, isSeat: true);
            model.Add(new CompanionDog());
            // Only the cat is held in by the windows and the edge, both given in the space of this
            // component's thing.
            if (ride.Kind == CompanionDefinition.Kind.Cat && model.Get<Life>() is { } life) (life.Within, life.Edge) = ((Thing, glass), edge);
            ride.Model = ride.Place.Add(model);
        }
    }

    /// After the cab has shaken.
    protected override void OnLateUpdate()
    {
        if (isWaiting) Refresh();
        // Without an active interior the thing rests at the truck's own origin. Models are told in
        // each late update, as Refresh may just have made a new one.
        bool isInside = interior is { ActiveInScene: true };
        (Thing.Position, Thing.Rotation) = isInside ? (interior!.Position, interior.Rotation) : (Vector3.Zero, Quaternion.Identity);
        foreach (var ride in rides) ride.Model?.Get<BodyView>()?.IsInside = isInside;
    }
}
