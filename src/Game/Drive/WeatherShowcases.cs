using Roadmirth.Game.Environment;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// Weather and lamps as the player meets them: each a running drive.
static class WeatherShowcases
{
    [Showcase("weather")]
    static Dictionary<string, Action<GameHost>> All => new()
    {
        ["storm cab"] = game =>
        {
            Drive(game, "storm", "WorldRegion2", 3330, 18.3f, inCab: true);
            game.Add(new Strikes());
        },
        ["storm road"] = game => Drive(game, "storm", "WorldRegion1", 1130, 21),
        ["after rain"] = game =>
        {
            Drive(game, "showers", "WorldRegion1", 1130, 14.9f);
            (game.Stage.Air.Wet, game.Stage.Air.Sheen, game.Stage.Air.Puddles) = (.45f, .35f, 1);
        },
        ["fog dawn"] = game => Drive(game, "ground-fog", "WorldRegion3", 330, 6.4f, inCab: true),
        ["lamp cab"] = game => Drive(game, "clear", "WorldRegion1", 1137, 22, inCab: true),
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

    /// A bolt ahead, again and again.
    sealed class Strikes : Component
    {
        const float first = 1.2f, every = 4, away = 260, aside = 70, high = 120;
        float next = first;

        protected override void OnUpdate()
        {
            if ((next -= Clock.Delta) > 0 || VehicleManager.Instance?.ActiveVehicle?.vehicle is not { } truck) return;
            next = every;
            WeatherManager.Instance?.Strike(truck.WorldPosition, truck.ToWorld(new(aside, high, away)));
        }
    }
}
