using System.Globalization;
using Roadmirth.Game.Cab;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.TestDrive;

/// What the outside camera makes of a region's narrow places, its yards, tunnels and posts: where it is inside something, sits on the
/// cab, or loses truck or road.
public sealed class Outlook : IDisposable
{
    const float apart = 15, leaves = 150, roof = 10;    // metres; so near a border he would leave the region
    const float waits = 2, settles = .8f, drives = 4;   // seconds
    const float nearest = 6, ahead = 25, eye = .15f;    // metres
    const float steepest = 45, mostLean = 20;           // degrees

    readonly GameHost game = new(1);
    readonly Layout layout;
    readonly VehicleController truck;
    readonly Thing land;
    readonly List<Hit> found = [];

    public Outlook(string region, string trailer)
    {
        layout = Layout.Whole.First(one => one.Record.Id == region);
        game.Log.Written = Console.Error.WriteLine;
        DriveShowcases.Begin(game, region, 100, trailer == "" ? null : trailer, 10);
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(.04);
        game.Find<RoadPilot>()?.Thing.Destroy();
        (truck, land) = (VehicleManager.Instance!.ActiveVehicle!.vc!, game.Find<RegionLanes>()!.Thing);
        truck.Input.ReadsPlayer = true;
    }

    public void Dispose() => game.Dispose();

    /// The rig is set down everywhere, waits, looks back, and drives on with W alone. How many places there were, and what is wrong.
    public (int All, List<string> Faults) Look(string where)
    {
        var faults = new List<string>();
        int all = 0;
        foreach (var (name, at, turn) in Places().Where(place => place.Name.Contains(where)))
        {
            VehicleRecoveryManager.Instance!.ResetPositionToPose(land.ToWorld(at), turn);
            game.Run(.1, 60);
            if (Stands(truck) || truck.Hitch?.Trailer is { } pin && Stands(pin.Vehicle)) continue;
            if (game.Clock.Scale <= 0) return (all, [.. faults, $"{name}: {GameUiManager.Instance?.Front.Top?.GetType().Name ?? "something"} halts the game"]);
            all++;
            truck.Brakes.Handbrake = 0;
            if (Watch(waits, settles) is { } waiting) faults.Add($"{name}, waiting: {waiting}");
            game.Input.Press(Scan.B);
            if (Watch(waits, settles) is { } looking) faults.Add($"{name}, looking back: {looking}");
            game.Input.Release(Scan.B);
            game.Run(settles, 30);
            game.Input.Press(Scan.W);
            if (Watch(drives) is { } driving) faults.Add($"{name}, driving: {driving}");
            game.Input.Release(Scan.W);
        }
        return (all, faults);
    }

    /// By GPS from yard to yard.
    public List<string> Ride(int minutes)
    {
        const float often = 30; // seconds
        var faults = new List<string>();
        game.Add(new Thing("Driver", new GuidedDriver(truck, land, [.. layout.Record.Sites, .. layout.Record.Stops], new(1))));
        for (double end = game.Clock.Now + minutes * 60; game.Clock.Now < end;)
            if (Watch(often) is { } fault && land.ToLocal(truck.Thing.WorldPosition) is var at) faults.Add(string.Create(CultureInfo.InvariantCulture, $"under way at {at.X:0}, {at.Z:0}: {fault}"));
        return faults;
    }

    /// Bays, lanes of yards and posts, and whatever has a roof.
    IEnumerable<(string Name, Vector3 At, Quaternion Turn)> Places()
    {
        const float kingpin = 6.2f; // metres before the middle of a bay
        foreach (var place in layout.Record.Sites.Concat(layout.Record.Stops))
        {
            foreach (var pose in (place.Services ?? []).Concat(place.Slots ?? []).Append(place.TruckSpot).OfType<Pose>()) yield return ($"{place.Id} {pose.Kind}", pose.At, Turns.Of(0, (float)pose.Heading));
            foreach (var spot in place.TrailerSpots ?? [])
                if (Turns.Of(0, (float)spot.Heading) is var turn) yield return (spot.Id, spot.Middle + Vector3.Transform(new(0, 0, kingpin - truck.Hitch!.At.Z), turn), turn);
        }
        foreach (var link in LaneGraphBuilder.Build(layout, withYards: true).Links.Where(static link => link.Kind != LinkKind.Scenery))
            for (float along = apart / 2; along < link.Length; along += apart)
            {
                var plan = link.PointAt(along);
                var at = new Vector3(plan.X, link.HeightAt(along), plan.Y);
                if (layout.Record.Borders.Any(border => Vector2.Distance(plan, new((float)border.X, (float)border.Z)) < leaves)) continue;
                if (link.Kind is LinkKind.Yard or LinkKind.TruckPost || game.Physics.Ray(land.ToWorld(at) + Vector3.UnitY * 2, Vector3.UnitY, roof, out _, Layers.Ground))
                    yield return (string.Create(CultureInfo.InvariantCulture, $"{link.Road} at {plan.X:0}, {plan.Y:0}"), at, Turns.Of(0, link.HeadingAt(along) * 180 / MathF.PI));
            }
    }

    /// In a wall: there no rig has room.
    bool Stands(VehicleController part)
    {
        var (min, max) = part.Bounds;
        game.Physics.Overlaps(part.Thing.ToWorld((min + max) / 2 + Vector3.UnitY * .5f), (max - min) * .9f, part.Thing.WorldRotation, found, Layers.Ground);
        return found.Exists(static hit => hit.Tag == Tags.Wall);
    }

    /// The first thing that is wrong for longer than a moment.
    string? Watch(float seconds, float from = 0)
    {
        const float step = .1f, moment = .35f;
        float wrong = 0;
        for (float now = 0; now < seconds; now += step)
        {
            game.Run(step, 30);
            string? fault = now < from ? null : Fault();
            wrong = fault == null ? 0 : wrong + step;
            if (wrong > moment) return fault;
        }
        return null;
    }

    string? Fault()
    {
        var camera = VehicleManager.Instance!.ActiveVehicle!.ve!.cameraFollow!.Camera;
        var (min, max) = truck.Bounds;
        var here = truck.Thing.ToLocal(camera.Thing.WorldPosition);
        if (Vector3.Transform(Vector3.UnitY, truck.Thing.WorldRotation).Y < MathF.Cos(mostLean * MathF.PI / 180)) return null; // he fell over
        float away = Vector3.Distance(here, Vector3.Clamp(here, min, max)), down = Turns.Angles(camera.Thing.WorldRotation).X;
        game.Physics.Overlaps(camera.Thing.WorldPosition, eye, found, Layers.Seen);
        string? fault = found.Count > 0 ? $"inside {found[0].Thing.Path} of {found[0].Collider.LocalBounds.Max - found[0].Collider.LocalBounds.Min:0.0}" : away < nearest ? "on the cab" : down > steepest ? "steep" : game.Input[Controls.LookBack].IsHeld ? null
            : !Sees(new(0, 0, max.Z + ahead)) ? "without the road" : !Sees(new(0, max.Y / 2, max.Z / 2)) ? "without the cab" : null;
        return fault == null ? null : string.Create(CultureInfo.InvariantCulture, $"{fault}, from {here:0.0}, {down:0} degrees down");

        bool Sees(Vector3 at)
        {
            var seen = camera.Thing.ToLocal(truck.Thing.ToWorld(at));
            return seen.Z > 0 && Math.Abs(seen.Y / seen.Z) < MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        }
    }
}
