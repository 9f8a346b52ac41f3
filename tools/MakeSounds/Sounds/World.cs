namespace Roadmirth.MakeSounds;

/// Every sound of the game that is made ahead, by the name of its file.
static class World
{
    public static readonly SortedDictionary<string, Func<Clip>> Sounds = new(StringComparer.Ordinal)
    {
        // weather
        ["wind"] = Weather.Wind,
        ["rain-light"] = () => Weather.Rain(700, 3),
        ["rain-heavy"] = () => Weather.Rain(3500, 4),
        ["rain-roof-heavy"] = () => Weather.RainOnRoof(380, 6),
        ["thunder-near"] = () => Thunder.Make(260, 11, 5),
        ["thunder-crack"] = () => Thunder.Make(160, 9, 8),
        ["thunder-long"] = () => Thunder.Make(420, 13, 12),

        // animals
        ["birds"] = Animals.Birds,
        ["crickets"] = Animals.Crickets,
        ["woodpecker"] = Animals.Woodpecker,
        ["gulls"] = Animals.Gulls,
        ["bark"] = Animals.Bark,
        ["meow"] = Animals.Meow,
        ["purr"] = () => Throat.Purr(4).Finish(-8),

        // places
        ["harbour"] = Water.Harbour,
        ["lapping"] = Water.Shore,
        ["river"] = Water.River,
        ["fuel-pump"] = Water.FuelPump,
        ["sawmill"] = Places.Sawmill,
        ["town"] = Places.Town,
        ["workshop"] = Places.Workshop,
        ["refinery"] = Industry.Refinery,
        ["building-site"] = Industry.BuildingSite,
        ["turbines"] = Industry.Turbines,
        ["crossing-bell"] = Bells.Crossing,
        ["church-bell"] = Bells.Church,
        ["cow-bells"] = Bells.Cows,

        // vehicles
        ["traffic-car"] = TruckParts.Car,
        ["traffic-truck"] = TruckParts.Truck,
        ["air-brake"] = TruckParts.AirBrake,
        ["purge"] = TruckParts.Purge,
        ["gear-change"] = TruckParts.GearChange,
        ["beeper"] = TruckParts.Beeper,
        ["wiper"] = TruckParts.Wiper,
        ["window"] = TruckParts.Window,
        ["indicator"] = TruckParts.Indicator,
        ["crash"] = Impacts.Crash,
        ["scrape"] = Impacts.Scrape,
        ["door-open"] = Impacts.DoorOpens,
        ["door-shut"] = Impacts.DoorShuts,
        ["coupling"] = Impacts.Coupling,
        ["cargo-drop"] = Impacts.CargoDrop,
        ["repair"] = Impacts.Repair,

        // interface
        ["click"] = Interface.Click,
        ["popup"] = Interface.Popup,
        ["success"] = Interface.Success,
        ["level-up"] = Interface.LevelUp,
        ["alert"] = Interface.Alert,
        ["error"] = Interface.Error,
        ["money-add"] = Interface.MoneyComes,
        ["money-spent"] = Interface.MoneyGoes,
        ["yawn"] = Animals.Yawn,
    };
}
