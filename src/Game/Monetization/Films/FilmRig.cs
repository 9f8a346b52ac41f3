/*
 * Builds the truck of a film with its driver, trailer and load, and poses them for each place on
 * the way. Prepare fetches the models beforehand, the constructor joins them at their sockets, and
 * Put derives both poses and the turn of the wheels from the metres alone. Put keeps nothing from
 * one call to the next, so a cut may jump ahead or back.
 */
using Roadmirth.Models;
using Roadmirth.Models.Creatures;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Monetization;

/// A truck of a film with what it pulls. It keeps to its lane like a train to its rails.
sealed class FilmRig
{
    const float toBogie = 8.2f, wheel = .51f;
    const string face = "red-cap";
    static readonly string[] wheels = ["wheel", "steer"];

    readonly Film film;
    readonly ModelView truck;
    readonly Vector3 saddle;

    public Thing Truck { get; }
    public Thing? Trailer { get => field.IfAlive; }

    public static void Prepare(Film film)
    {
        foreach (var model in new[] { film.Truck, film.Trailer, film.Load }) if (model != null) Fleet.Get(model);
        Sitters.Prepare(face);
    }

    public FilmRig(Film film)
    {
        this.film = film;
        Truck = new("Truck", truck = new(Fleet.Get(film.Truck)));
        // The truck's model needs this socket even in a film without a trailer: a missing one
        // throws here.
        saddle = truck.Model.Socket("fifth wheel")!.Value.At;
        if (truck.Model.Socket("driver") is { } seat)
        {
            var driver = Sitters.AtTheWheel(face);
            Truck.Add(new Thing("Driver", driver.Body) { Position = seat.At - driver.Origin });
            _ = new SeenDriver(driver, film.Truck); // he only keeps his hands on the wheel
        }
        if (film.Trailer == null) return;
        var trailer = new ModelView(Fleet.Get(film.Trailer));
        Trailer = new("Trailer", trailer);
        if (film.Load != null && trailer.Model.Socket("load") is { } floor) Trailer.Add(new Thing("Load", new ModelView(Fleet.Get(film.Load)) { IsCarried = true }) { Position = floor.At });
    }

    /// Its front axle at a place on the loop.
    public void Put(double metres)
    {
        const double wheelbase = 4;
        var (front, _) = film.Place(metres);
        var (rear, _) = film.Place(metres - wheelbase);
        (Truck.Position, Truck.Rotation) = (front, Turns.Looking(front - rear));
        Roll(truck, metres);
        if (Trailer is not { } trailer) return;
        var pin = front + Vector3.Transform(saddle, Truck.Rotation);
        // The bogie follows the way itself, 8.2 metres behind the pin. With the axle at 100 and a
        // saddle at Z -3 it is sought at 88.8.
        var (bogie, _) = film.Place(metres + saddle.Z - toBogie);
        // The pin is lowered by the saddle's height before the two are compared, or the trailer
        // would tilt up towards the saddle.
        trailer.Rotation = Turns.Looking(pin - Vector3.UnitY * saddle.Y - bogie);
        trailer.Position = pin - Vector3.Transform(new(0, saddle.Y, 0), trailer.Rotation);
        Roll(trailer.Get<ModelView>()!, metres);
    }

    /// <summary>
    /// Distance over radius is the angle: 10 metres give 19.6 radians, which leaves .76 after three
    /// whole turns. The remainder is taken in double, before the cast, so that a long way costs no
    /// precision.
    /// </summary>
    static void Roll(ModelView view, double metres)
    {
        for (int i = 0; i < view.Model.Joints.Length; i++)
            if (Array.Exists(wheels, view.Model.Joints[i].Name.StartsWith) && view.Model.Joints[i].Name.Contains(' '))
                view.Poses[i] = Matrix4x4.CreateRotationX((float)(metres / wheel % MathF.Tau)) * Matrix4x4.CreateTranslation(view.Model.Joints[i].Pivot);
    }
}
