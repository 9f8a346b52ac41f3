using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;
using Control = Roadmirth.World.Control;

namespace Roadmirth.Game.Props;

/// Brings a region's checks, tolls and scales to life: every lane has a bar of its own, and a truck that strays into the
/// cars' lane is asked all the same.
static class RegionPosts
{
    public const string TollPopup = "TollPopup";

    /// Metres along the lane, from the bar: where one is asked, pays, and has left. Who comes half as fast again as the signs allow finds the bar up.
    const float asks = -80, pays = -60, opens = -34, stands = -9, there = 2, gone = 7, reads = -70;
    const float wide = 5.4f, high = 5;
    /// From the middle of a post to its bars.
    const float bar = 4.2f, carsAtToll = -4.4f;

    /// Before a toll's house.
    static readonly SceneItem[] crew = [new("stout", -3.2f, 3.9f, 225, .12f, Motion: "DrinkingTea", Dress: 9), new("medium", -4.6f, 2.5f, 45, .12f, Dress: 14), new("slim", -3.1f, -1.6f, 250, .12f, Motion: "Sweeping", Dress: 3)];

    public static void AddTo(Thing region, RegionRecord record)
    {
        var posts = region.Add(new Thing("Posts"));
        foreach (var control in record.Controls)
            foreach (var way in (control.Lanes ?? []).GroupBy(static lane => lane.Way))
            {
                CheckpostSystem? beside = null;
                foreach (var lane in way)
                {
                    if (Bar(region, control, lane) is not { } system) continue;
                    posts.Add(Lane(control, lane, system, Lamps(region, control, lane, system)));
                    if ((control.WaitsForDocuments || control.Kind == ControlKind.Toll) && beside != null) (system.beside, beside.beside) = (beside, system);
                    beside = system;
                }
            }
        foreach (var toll in record.Controls.Where(static control => control.Kind == ControlKind.Toll))
            foreach (string side in (ReadOnlySpan<string>)["", "Back"])
                foreach (var one in crew) region.Child($"{toll.Id}_House{side}")?.Add(SceneThings.New(one));
        foreach (var stop in record.Stops)
            foreach (var service in stop.Services ?? [])
                if (service.Kind == "Weigh" && region.Child($"{stop.Id}_Weigh")?.Get<ModelView>() is { } scales) posts.Add(Scales(service, scales));
    }

    /// On the lane's own island. That of a check has one pair for both lanes, and trucks matter more.
    static LaneLamps Lamps(Thing region, Control control, PostLane lane, CheckpostSystem bar)
    {
        var all = new Group<ModelView>();
        if ((control.Kind == ControlKind.Toll || lane.For == "truck") && region.Child(Island(control, lane))?.Get<ModelView>() is { } own) all.Add(own);
        int aside = (lane.For == "truck" ? 9 : 3) * (lane.Way == "forward" ? 1 : -1);
        return new() { bar = bar, lamps = all, roof = region.Child($"{control.Id}_Roof")?.Get<ModelView>(), metresAside = aside };
    }

    static string Island(Control control, PostLane lane) => $"{control.Id}_{(lane.Way == "forward" ? "Forward" : "Back")}{(control.Kind == ControlKind.Toll && lane.For != "truck" ? "Cars" : "")}";

    /// The lane's own bar, on whichever island it stands.
    static CheckpostSystem? Bar(Thing region, Control control, PostLane lane)
    {
        bool isTruck = lane.For == "truck", isToll = control.Kind == ControlKind.Toll;
        string arm = isToll ? "BarrierArm" : isTruck ? "BarrierArm_R" : "BarrierArm_L";
        bool isWaitingAllowed = isToll || control.WaitsForDocuments;
        if (region.Child(Island(control, lane)) is not { } post) return null;
        if (isTruck && control.IsGated) return new() { isBoomBarrier = false, barrierSlide = Gate(post), isWaitingAllowed = isWaitingAllowed };
        foreach (var own in post.All<BarrierArm>())
            if (own.Name == arm) return new() { barrierLeft = post.Add(new Barrier { barrierArm = own }), isWaitingAllowed = isWaitingAllowed };
        return null;
    }

    /// Solid, but for traffic, which never drives against it.
    static BarrierSlide Gate(Thing post)
    {
        var gate = new Thing("Gate", new ModelView(Works.Get("sliding gate")), new Body { IsKinematic = true, HasGravity = false }, new Box(4.6f, 1.8f, .2f) { Centre = new(0, .9f, 0), Ignores = Layers.Traffic.Mask });
        return post.Add(new Thing("Gate way", gate) { Position = new(Stops.GateAside, 0, Stops.GateAhead) }).Add(new BarrierSlide { gate = gate, openPos = Stops.GateSlides });
    }

    static Thing Lane(Control control, PostLane lane, CheckpostSystem system, LaneLamps lamps)
    {
        bool isTruck = lane.For == "truck", isToll = control.Kind == ControlKind.Toll;
        var line = new Thing("Stop line", StopLine.New(new(0xFFBE2E))) { Position = new(0, 0, -1.6f) };
        var all = new Thing($"{control.Id} {lane.Way} {lane.For}", Zone("Bar", isToll || control.WaitsForDocuments ? stands : opens, gone, system), line);
        if (isToll)
        {
            all.Add(Zone("Price", reads, there, new DialogOpener { popupKey = TollPopup }));
            all.Add(Zone("Toll", pays, gone, new RoadToll { areaID = control.PriceArea ?? "", checkpointSystem = system, markers = line }));
        }
        else if (control.WaitsForDocuments) all.Add(Zone("Papers", asks, there, new CheckpostTrigger { checkpointSystem = system, markers = line }));
        all.Add(lamps);
        if (!isTruck) all.Add(new Thing("Traffic", new RoadTollTraffic { checkpointSystem = system, size = new(wide - 1.4f, 3, (float)lane.ZoneLength) }));
        float ahead = isToll && !isTruck ? carsAtToll : bar;
        var turn = Turns.Of(0, (float)lane.Heading);
        (all.Position, all.Rotation) = (new Vector3((float)lane.X, (float)lane.Y, (float)lane.Z) + Vector3.Transform(new(0, 0, ahead), turn), turn);
        return all;
    }

    static Thing Zone(string name, float from, float to, Component mind) =>
        new(name, mind, new Box(wide, high, to - from) { Centre = new(0, high / 2, (from + to) / 2), IsTrigger = true });

    static Thing Scales(Pose service, ModelView view)
    {
        const float deck = 18.2f, before = 45;
        // once the load is weighed, nobody is asked onto the deck any more
        var way = new Thing("Way", new DialogOpener { popupKey = WeighStation.WeightPopupKey }, new Box(8, high, before) { Centre = new(0, high / 2, -(before + deck) / 2), IsTrigger = true });
        return new("Scales", way, new Thing("Deck", new WeighStation { markers = way }, new WeightDisplay { view = view }, new Box((float)service.Width, high, deck) { Centre = new(0, high / 2, 0), IsTrigger = true }))
        { Position = service.At, Rotation = Turns.Of(0, (float)service.Heading) };
    }
}
