namespace Roadmirth.Simulation;

/// A pole with traffic lights. It shows what traffic obeys on the lane that it stands beside, seen by those who arrive.
public sealed class SignalPole(ModelView view) : Component, IHalt
{
    static readonly (string Lamp, Slot Slot)[] lamps = [("GreenLightOn", Slot.Reverse), ("YellowLightOn", Slot.Marker), ("RedLightOn", Slot.Tail)];
    const float reach = 12;

    const float lane = 3; // metres beside it

    Light? shown;

    bool IHalt.IsShut => shown is Light.Red or Light.Yellow;
    (Vector3, Vector3) IHalt.Lane => (Thing.ToWorld(new(-lane, 0, 0)), Thing.Forward);

    /// Said by who leads these lights.
    public Light? Told { get; set; }

    protected override void OnEnabled() => Game.Of<Halts>().All.Add(this);
    protected override void OnDisabled() => Game.Of<Halts>().All.Remove(this);

    /// The junction or one-lane stretch, and the group there.
    public string? Area { get; private set; }
    public int Group { get; private set; }

    protected override void OnStart()
    {
        foreach (var (_, slot) in lamps) view[slot].Glow = 1;
        if (Thing.Up<RegionLanes>() is not { } region) return;
        var (lanes, at) = (region.Lanes, Thing.WorldPosition - region.Thing.WorldPosition);
        if (!lanes.Nearest(at.Plan(), Thing.Forward.Plan(), out var place, true, at.Y, reach)) return;
        var link = lanes.Links[place.Link];
        if (link.Area < 0 && link.Next.Length > 0) link = lanes.Links[link.Next[0]];
        if (link.Area >= 0) (Area, Group) = (lanes.Areas[link.Area].Name, lanes.Areas[link.Area].Group[link.Slot]);
    }

    protected override void OnUpdate()
    {
        var light = Told ?? (Area == null ? null : TrafficSimulation.Instance?.LightOf(Area, Group));
        if (light == shown) return;
        shown = light;
        for (int i = 0; i < lamps.Length; i++) view.Show(lamps[i].Lamp, (int?)light == i);
    }
}
