using Roadmirth.Game.Environment;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Weather and lamps as the player meets them: each a running drive.
static class WeatherShowcases
{
    [Showcase("weather")]
    static Dictionary<string, Action<GameHost>> All => new()
    {
        ["storm cab"] = game =>
        {
            Drive(game, "storm", "WorldRegion2", 3330, 18.6f, inCab: true);
            Meet("tern with box", 94);
            game.Run(2);
            game.Add(new Strikes());
        },
        ["storm road"] = game => Drive(game, "storm", "WorldRegion1", 1130, 21),
        ["after rain"] = game =>
        {
            Drive(game, "showers", "WorldRegion1", 1130, 14.9f);
            (game.Stage.Air.Wet, game.Stage.Air.Sheen, game.Stage.Air.Puddles) = (.6f, .5f, 1);
            Look(game, new(-3.2f, .8f, 16), new(.6f, 1.7f, 0));
        },
        ["fog dawn"] = game => Drive(game, "ground-fog", "WorldRegion3", 330, 6.4f, inCab: true),
        ["lamp cab"] = game => Drive(game, "clear", "WorldRegion1", 1137, 22, inCab: true),
        ["neon cab"] = game =>
        {
            Drive(game, "clear", "WorldRegion4", 4464, 21.5f, inCab: true);
            Meet("juniper with reefer", 118);
            game.Run(2);
        },
    };

    /// Without sun vehicles still stand on the road.
    [Showcase("overcast")]
    static void Overcast(GameHost game) => Drive(game, "overcast", "WorldRegion1", 560, 12);

    static void Drive(GameHost game, string sky, string region, double metres, float hour, bool inCab = false)
    {
        SkyControllerDataTemplate.Wish ??= Content.Get<SkyControllerDataTemplate>(sky);
        DriveShowcases.Roll(game, metres, "box", hour, inCab, region);
        var truck = VehicleManager.Instance?.ActiveVehicle;
        truck?.vc?.Lights.LowBeam = true;
        if (WeatherProfileResolver.IsRain(WeatherManager.Instance!.currentWeather)) truck?.ToggleWiper();
        game.Run(2);
    }

    /// From beside the truck, which it goes along with; without the instruments.
    static void Look(GameHost game, Vector3 from, Vector3 to)
    {
        foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = false;
        VehicleManager.Instance?.ActiveVehicle?.vehicle?.Add(new Thing("Eye", new Camera { FieldOfView = 48, Rank = 1000 }) { Position = from, Rotation = Turns.Looking(to - from) });
    }

    /// A vehicle comes towards the player, so many metres ahead.
    static void Meet(string kind, float away)
    {
        if (VehicleManager.Instance?.ActiveVehicle?.vehicle is not { } truck || TrafficSimulation.Instance is not { } traffic) return;
        var at = truck.WorldPosition + truck.Forward * away;
        traffic.RemoveWithin(at, away * .9f);
        if (traffic.ClosestWaypoint(at, -truck.Forward) is { } lane) traffic.Send(kind, lane);
    }

    /// A bolt ahead, again and again.
    sealed class Strikes : Component
    {
        const float first = 1.2f, every = 4, away = 420, aside = 40, high = 150;
        float next = first;

        protected override void OnUpdate()
        {
            if ((next -= Clock.Delta) > 0 || VehicleManager.Instance?.ActiveVehicle?.vehicle is not { } truck) return;
            next = every;
            WeatherManager.Instance?.Strike(truck.WorldPosition, truck.ToWorld(new(aside, high, away)));
        }
    }
}
