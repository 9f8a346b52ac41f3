/*
 * Offers one showcase for each tractor and each of three trailer angles, to judge how the cables
 * hang when a rig folds. Show builds a Fold, turns its trailer and sets a camera close to the gap
 * behind the cab. Fold couples a truck and a trailer from the game's own factories and cable
 * fitting, so what it shows follows their data and models.
 */
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Lines between a truck and a trailer that turns beneath them, as far as it can.
static class CableShowcases
{
    [Showcase("lines")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> All =>
        Fleet.Tractors.Keys.SelectMany(truck => new[] { 0, 50, 85 }.Select(yaw => KeyValuePair.Create<string, Action<GameHost>>($"{truck} {yaw}", game => Show(game, truck, yaw))));

    static void Show(GameHost game, string truck, float yaw)
    {
        game.Add(new Thing("Floor", Floor.Road(60)));
        var rig = new Fold(game, truck, "box");
        rig.Turn(yaw);
        // The camera's target moves with the truck's fifth wheel, so tractors of different length
        // are framed alike.
        var middle = rig.Truck.ToWorld(rig.Pin with { Y = 1.6f } + new Vector3(0, 0, 1.5f));
        var eye = middle + new Vector3(-3.6f, 1.5f, -1.2f);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 50, Near = .05f }) { Position = eye, Rotation = Turns.Looking(middle - eye) });
    }

    /// Both stand on air, and the trailer turns about its kingpin.
    internal sealed class Fold
    {
        public Thing Truck { get; }
        public Thing Trailer { get; }
        public TrailerCables Cables { get; }
        public Vector3 Pin { get; }

        public Fold(GameHost game, string truck, string trailer)
        {
            var (data, towed) = (Content.Get<TruckData>(truck)!, Content.Get<TrailerData>(trailer)!);
            (Truck, Trailer, Pin) = (VehicleFactory.BuildTruck(data), VehicleFactory.BuildTrailer(towed), data.FifthWheel);
            var view = new ModelView(Fleet.Get(truck));
            Truck.Add(view);
            Trailer.Add(new ModelView(Fleet.Get(TrailerTemplate.ModelOf(trailer))));
            Trailer.Add(TrailerCableFit.OnTrailer(towed, Fleet.Get(TrailerTemplate.ModelOf(trailer))));
            Truck.Add(Cables = TrailerCableFit.OnTruck(Truck.Get<VehicleController>()!, data, view));
            // Kinematic bodies don't fall or get pushed, so both stay where Turn puts them.
            foreach (var one in new[] { Truck, Trailer }) one.Get<Body>()!.IsKinematic = true;
            // The trailer has to stand at the pin before Attach couples the two.
            Turn(0);
            game.Add(Truck);
            game.Add(Trailer);
            Truck.Get<Hitch>()!.Attach();
        }

        /// <summary>
        /// The pivot is the point 1.2 above the trailer's origin, held over the fifth wheel. Yaw
        /// alone doesn't move that point, so the origin stays right below it at height 0. A pitch
        /// of 10 degrees swings it by about .21 along the trailer, and the subtraction shifts the
        /// origin back by as much.
        /// </summary>
        public void Turn(float yaw, float pitch = 0) => (Trailer.Position, Trailer.Rotation) = (Pin with { Y = 0 } + new Vector3(0, 1.2f, 0) - Vector3.Transform(new(0, 1.2f, 0), Turns.Of(pitch, yaw)), Turns.Of(pitch, yaw));
    }
}
