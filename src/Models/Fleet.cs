namespace Roadmirth.Models;

/// Every vehicle, trailer and load by name.
public static class Fleet
{
    public static readonly IReadOnlyDictionary<string, Action<Forge>> Tractors = new Dictionary<string, Action<Forge>>
    {
        ["juniper"] = Juniper.Build, ["heron"] = Heron.Build, ["tern"] = Tern.Build, ["dumpling"] = Dumpling.Build, ["anvil"] = Anvil.Build,
    };

    public static readonly IReadOnlyDictionary<string, Action<Forge>> Trailers = new Dictionary<string, Action<Forge>>
    {
        ["log carrier"] = LogCarrier.Build, ["flatbed"] = Flatbed.Build, ["tanker"] = Tanker.Build, ["reefer"] = Boxes.Cold,
        ["box"] = Boxes.Dry, ["dump"] = Dump.Build, ["lowbed"] = Lowbed.Build, ["car carrier"] = CarCarrier.Build, ["drop deck"] = DropDeck.Build,
    };

    public static readonly IReadOnlyDictionary<string, Action<Forge>> Cargo = new Dictionary<string, Action<Forge>>
    {
        ["logs"] = Timber.Logs, ["planks"] = Timber.Planks, ["pipes"] = Timber.Pipes, ["hay"] = Hay.Build, ["gravel"] = f => Hay.Gravel(f), ["wheat"] = f => Tarps.Grain(f, 0xDDB45C, 0x4A7A94), ["maize"] = f => Tarps.Grain(f, 0xE79E2B, 0xB8623A),
        ["ore"] = f => Hay.Gravel(f, 0x8A4A36), ["scrap"] = f => Hay.Gravel(f, 0x6F7680),
        ["container"] = f => Container.Build(f), ["digger"] = MachineLoads.Digger, ["farm tractor"] = MachineLoads.FarmTractor,
        ["combine"] = FieldLoads.Combine, ["seed drill"] = FieldLoads.SeedDrill, ["turbine hub"] = WindLoads.Hub, ["turbine blades"] = WindLoads.Blades,
    };

    public static readonly IReadOnlyDictionary<string, Action<Forge>> Traffic = new Dictionary<string, Action<Forge>>
    {
        ["mini"] = SmallCars.Mini, ["saloon"] = SmallCars.Saloon, ["estate"] = SmallCars.Estate, ["coupe"] = SmallCars.Coupe,
        ["pickup"] = WorkCars.Pickup, ["off-roader"] = WorkCars.OffRoader, ["van"] = Vans.Van, ["camper"] = Vans.Camper,
        ["rigid"] = Rigid.Build, ["coach"] = Buses.Coach, ["country bus"] = Buses.Country, ["tractor"] = MachineLoads.TractorOnRoad,
    };

    static readonly Dictionary<string, Action<Forge>> all = Tractors.Concat(Trailers).Concat(Cargo).Concat(Traffic).ToDictionary();

    public static IEnumerable<string> Names => all.Keys;

    public static bool Knows(string name) => all.ContainsKey(name);

    public static Model Get(string name) => Casting.Once(name, () => Casting.Cast(name, all[name], isCompact: true));

    // ---- Tractors as their owners fitted them out ----

    /// As many as stand in the menu, and some that somebody tries on.
    static readonly Recent<(string Name, Outfit Outfit), Model> fitted = new(8);

    public static Model Get(string name, Outfit outfit) => outfit == default ? Get(name) : fitted.Get((name, outfit), static one => Casting.Cast(one.Name, f =>
    {
        f.Outfit = one.Outfit;
        Tractors[one.Name](f);
    }, isCompact: true));

    /// Asking for it takes no time.
    public static bool Has(string name, Outfit outfit) => outfit == default || fitted.Has((name, outfit));
}
