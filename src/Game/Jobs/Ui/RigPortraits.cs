using Roadmirth.Models;

namespace Roadmirth.Game.Jobs;

/// Trailers and lent trucks as they come along a road in the evening. All are seen from one place beside their lane, so that
/// every truck fits before every trailer, and both onto every road.
public static class RigPortraits
{
    public const float Hour = 17.5f;
    /// From where the trailer's pin is, ahead of a truck that looks along z.
    public static readonly Vector3 Eye = new(15, 3.1f, 19), ToSun = Vector3.Normalize(new(.7f, .5f, .6f));
    public static Quaternion Turn => Turns.Of(8, 219);
    public static Camera Camera => new() { FieldOfView = 40, Rank = 2000 };

    public static bool IsTruck(string name) => Trucks.Any(truck => truck.truckID == name);
    static CompanyTruckDataSO[] Trucks => Content.Only<CompanyTruckList>().Trucks;

    public static Dictionary<string, Action<GameHost>> All
    {
        get
        {
            var all = JobPortraits.Each(static (game, trailerID, cargoID, skin) => JobPortraits.Put(game, trailerID, cargoID, skin));
            foreach (var truck in Trucks) all[truck.truckID] = game => PutTruck(game, truck.truckID);
            return all;
        }
    }

    static void PutTruck(GameHost game, string truckID)
    {
        var view = new ModelView(Fleet.Get(truckID));
        game.Add(new Thing(truckID, view) { Position = new(0, 0, -view.Model.Socket("fifth wheel")!.Value.At.Z) });
    }

    /// Any, where a truck's shadow falls on one.
    public static void PutTrailer(GameHost game) => game.Add(new Thing("Trailer", new ModelView(Fleet.Get("box"))));
}
