namespace Roadmirth.Models;

/// Machines at work, the railway, and everything that stands at the roadside, by name.
public static class Works
{
    /// Their parts are moved by a DiggerRig or a LoaderRig.
    public static readonly IReadOnlyDictionary<string, Action<Forge>> Machines = new Dictionary<string, Action<Forge>>
    {
        ["excavator"] = Excavator.Build, ["wheel loader"] = WheelLoader.Build, ["road roller"] = Roller.Build,
        ["ploughing tractor"] = PloughTractor.Build, ["grapple"] = Forester.WithGrapple, ["processor"] = Forester.WithProcessor,
    };

    public static readonly IReadOnlyDictionary<string, Action<Forge>> Rails = new Dictionary<string, Action<Forge>>
    {
        ["locomotive"] = Locomotive.Build, ["box wagon"] = Wagons.Box, ["tank wagon"] = Wagons.Tank, ["hopper wagon"] = Wagons.Hopper,
        ["timber wagon"] = Wagons.Logs, ["track"] = Railway.Track, ["crossing barrier"] = Crossing.Barrier, ["crossing deck"] = Crossing.Deck,
    };

    public static readonly IReadOnlyDictionary<string, Action<Forge>> Stops = new Dictionary<string, Action<Forge>>
    {
        ["checkpost"] = Models.Stops.Checkpost, ["checkpost flag"] = Models.Stops.CheckpostFlag, ["toll island"] = Models.Stops.TollIsland, ["toll roof"] = f => Models.Stops.TollRoof(f, 120), ["toll house"] = Models.Stops.TollHouse, ["gate post"] = Models.Stops.GatePost, ["sliding gate"] = Models.Stops.SlidingGate,
        ["weighbridge"] = Models.Stops.Weighbridge, ["border post"] = Models.Stops.Border, ["border flags"] = Models.Stops.BorderFlags, ["fuel pump"] = Services.Pump,
        ["price board"] = Services.PriceBoard, ["truck wash"] = Services.Wash, ["wind turbine"] = Services.Turbine, ["fair wheel"] = Fair.Wheel, ["windmill"] = Windmill.Build,
        ["traffic light"] = Signals.TrafficLight, ["neon tip"] = Signals.NeonTip,
        ["touch bell"] = Handy.Bell, ["touch radio"] = Handy.Radio, ["touch pump"] = Handy.Pump,
        ["job board timber"] = JobBoards.Timber, ["job board steel"] = JobBoards.Steel, ["job board barn"] = JobBoards.Barn, ["job board iron"] = JobBoards.Iron,
    };

    public static readonly IReadOnlyDictionary<string, Action<Forge>> Furniture = new Dictionary<string, Action<Forge>>
    {
        ["cone"] = Worksite.Cone, ["work barrier"] = Worksite.Barrier, ["arrow board"] = Worksite.ArrowBoard, ["light tower"] = Worksite.LightTower,
        ["worker"] = Worksite.Worker, ["logger"] = Worksite.Logger, ["log pile"] = f => Worksite.LogPile(f, 5), ["low log pile"] = f => Worksite.LogPile(f, 3), ["first logs"] = f => Timber.Logs(f, 2), ["log"] = Worksite.OneLog, ["rubble"] = Worksite.Rubble,
        ["slash"] = Worksite.Slash, ["stump"] = Worksite.Stump, ["furrows"] = Worksite.Furrows,
        ["tent"] = Outings.Tent, ["pavilion"] = Outings.Pavilion, ["balloon"] = Outings.Balloon, ["bunting"] = Outings.Bunting, ["easel"] = Outings.Easel,
        ["carousel"] = Festivity.Carousel, ["big top"] = Festivity.BigTop, ["finish arch"] = Festivity.FinishArch, ["bicycle"] = Festivity.Bicycle,
        ["blimp"] = Festivity.Blimp, ["pyre"] = Festivity.Pyre, ["stage"] = Festivity.Stage,
        ["crane"] = Helpers.Crane, ["loading crane"] = Helpers.LoadingCrane, ["cow sling"] = f => Helpers.Sling(f, .42f, .95f, .38f), ["boat sling"] = f => Helpers.Sling(f, .9f, .8f, 1),
        ["helicopter"] = Helpers.Helicopter, ["rotor"] = Helpers.Rotor, ["ladder"] = Helpers.Ladder, ["camera crane"] = Helpers.CameraCrane, ["hive"] = Helpers.Hive,
        ["boat"] = Outings.Boat, ["hull"] = Outings.Hull, ["melons"] = Outings.Melons, ["ice cone"] = Outings.IceCone,
        ["crusher"] = WorksiteGear.Crusher, ["log feed"] = WorksiteGear.Feed,
        ["forwarder"] = Forwarder.Build, ["site hut"] = WorksiteHuts.Hut, ["wall blocks"] = WorksiteHuts.Blocks, ["trough"] = Pasture.Trough, ["bale"] = Hay.One,
        ["gravel heap"] = f => Worksite.Heap(f, 0x9C8C78, 3.2f, 1.9f), ["earth heap"] = f => Worksite.Heap(f, 0x665A4C, 2.6f, 1.4f),
        ["sign stop"] = f => Signs.Stop(f), ["sign yield"] = f => Signs.Yield(f), ["sign limit"] = f => Signs.Limit(f, 60),
        ["sign bend left"] = f => Signs.Bend(f, true), ["sign bend right"] = f => Signs.Bend(f, false), ["sign town"] = f => Signs.Town(f, "PINE BAY >"),
        ["sign service"] = f => Signs.Service(f, "FUEL"), ["broken sign stop"] = f => Signs.Stop(f, true), ["broken sign limit"] = f => Signs.Limit(f, 60, true),
        ["broken sign bend"] = f => Signs.Bend(f, true, true), ["broken sign town"] = f => Signs.Town(f, "PINE BAY >", true),
    };

    static readonly Dictionary<string, Action<Forge>> all = Machines.Concat(Rails).Concat(Stops).Concat(Furniture).ToDictionary();

    public static IEnumerable<string> Names => all.Keys;

    public static bool Knows(string name) => all.ContainsKey(name);

    public static Model Get(string name) => Casting.Once(name, all[name]);

    /// A sign with its own words: `Works.Sign("Saltmere", f => Signs.Town(f, "SALTMERE BAY"))`.
    public static Model Sign(string key, Action<Forge> recipe) => Casting.Once("sign: " + key, () => Casting.Cast("sign: " + key, recipe, isLean: true));
}
