using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Props;

public enum PedestrianAreaNPCLOD { Animated, VisibleNoAnimation, Disabled }

/// A place where people are: it fills before the player sees it, and empties behind him. He may come in his truck or on foot.
public sealed class PedestrianArea : Component
{
    /// One person who is there on this visit.
    public sealed class PedestrianAreaNPCEntry(Thing npc)
    {
        public Thing? NpcObject { get => field.IfAlive; } = npc;
        public NPCBehaviorController? Behavior { get => field.IfAlive; } = npc.Down<NPCBehaviorController>();
        public Animator? Animator { get => field.IfAlive; } = npc.Down<Animator>();
        /// None before the first.
        public PedestrianAreaNPCLOD? Mode { get; set; }
        public bool IsAtHome { get; set; }
    }

    const float fastest = .05f; // seconds between two looks
    /// Of those who would be here, on a weak computer.
    const float few = .78f;

    readonly Visitors visitors = new(static one => one.Tag == Simulation.VehicleFactory.Player || one.Thing.Get<Walker>() != null);
    readonly List<PedestrianAreaNPCEntry> activeNpcSet = [];
    double nextNpcLodUpdateTime;
    bool wasNight;
    Routine come;

    public Group<PedestrianRoute> routes { get; init; } = new();
    public PedestrianManager? manager { get => field.IfAlive; init; }
    public Group<Thing> npcs { get; init; } = new();
    public bool active { get; private set; }
    public bool randomizeActiveNPCs { get; init; } = true;
    public float activeRatio { get; init; } = .6f;
    public bool useNpcLOD { get; init; } = true;
    /// Without one everybody moves. As with walkers, the camera counts that shows the picture.
    public Thing? lodCamera { get => field.IfAlive; set; }
    public float npcAnimatedDistance { get; init; } = 25;
    public float npcVisibleDistance { get; init; } = 55;
    public float npcLodUpdateInterval { get; init; } = .35f;

    protected override void OnCreated()
    {
        if (manager is not { } walks) { Game.Log.Error("[PedestrianArea] PedestrianManager Not assigned"); return; }
        foreach (var route in routes) walks.RegisterRoutes(route);
    }

    protected override void OnEnter(Collider other) { if (visitors.CameFirst(other)) Fill(); }
    protected override void OnExit(Collider other) { if (visitors.LeftLast(other)) Empty(); }

    void Fill()
    {
        active = true;
        if (manager is not { } walks) return;
        wasNight = walks.IsNightTime();
        come = Come();
    }

    /// A few in each picture: he is still far away.
    async Routine Come()
    {
        const int together = 3;
        activeNpcSet.Clear();
        foreach (var npc in npcs.ToArray())
        {
            var entry = new PedestrianAreaNPCEntry(npc);
            if (randomizeActiveNPCs && !IsHere(entry)) { npc.Active = false; continue; }
            activeNpcSet.Add(entry);
            SetNPCMode(entry, ModeOf(entry, npc, Eye));
            if (activeNpcSet.Count % together == 0) await NextFrame;
        }
        foreach (var route in routes.ToArray())
        {
            if (route.IsValidRoute()) manager?.SpawnMore(route, route.spawnCount);
            await NextFrame;
        }
    }

    void Empty()
    {
        active = false;
        come.Stop();
        if (manager is not { } walks) return;
        foreach (var route in routes) walks.DespawnRoute(route);
        activeNpcSet.Clear();
        foreach (var npc in npcs) SetNPCMode(new(npc), PedestrianAreaNPCLOD.Disabled);
    }

    protected override void OnUpdate()
    {
        if (!active || manager is not { } walks) return;
        if (wasNight && !walks.IsNightTime()) Wake(walks);
        wasNight = walks.IsNightTime();
        if (!useNpcLOD || Clock.Now < nextNpcLodUpdateTime) return;
        nextNpcLodUpdateTime = Clock.Now + Math.Max(npcLodUpdateInterval, fastest);
        ApplyNPCLOD();
    }

    /// Who slept here finds a town that got up, too. Nobody appears before his eyes.
    void Wake(PedestrianManager walks)
    {
        foreach (var route in routes) if (route.IsValidRoute()) walks.SpawnMore(route, route.spawnCount - walks.CountOn(route), IsHidden);
    }

    bool IsHidden(Vector3 place)
    {
        const float near = 12;
        if (Game.Stage.Eye?.Thing is not { } eye || Thing.Parent is not { } region) return true;
        var way = region.ToWorld(place) - eye.WorldPosition;
        return way.Length() > npcVisibleDistance || way.Length() > near && Vector3.Dot(way, eye.Forward) < 0;
    }

    // ---- Those who stay where they are ----

    /// Nobody talks to himself: the second of two does as the first.
    bool IsHere(PedestrianAreaNPCEntry entry)
    {
        if (entry.Behavior?.companion is { } other)
            foreach (var npc in npcs)
            {
                if (npc == entry.NpcObject) break;
                if (npc == other) return activeNpcSet.Exists(one => one.NpcObject == npc);
            }
        return Game.Random.Between(0, 1) <= activeRatio * (Game.Stage.Settings.Preset == PicturePreset.Low ? few : 1);
    }

    void ApplyNPCLOD()
    {
        var eye = Eye;
        foreach (var entry in activeNpcSet) if (entry.NpcObject is { } npc) SetNPCMode(entry, ModeOf(entry, npc, eye));
    }

    /// None: nobody is too far away.
    Thing? Eye => !useNpcLOD || lodCamera == null ? null : Game.Stage.Eye?.Thing ?? lodCamera;

    /// Whom rain drives home goes while nobody looks, and so he comes back.
    PedestrianAreaNPCLOD ModeOf(PedestrianAreaNPCEntry entry, Thing npc, Thing? eye)
    {
        bool isRainedOff = entry.Behavior is { IsRainedOff: true };
        if (isRainedOff != entry.IsAtHome && (entry.Mode == null || IsHidden(npc.Position))) entry.IsAtHome = isRainedOff;
        return entry.IsAtHome ? PedestrianAreaNPCLOD.Disabled : eye == null ? PedestrianAreaNPCLOD.Animated : ModeAt(Vector3.DistanceSquared(eye.WorldPosition, npc.WorldPosition));
    }

    internal PedestrianAreaNPCLOD ModeAt(float sqrDistance) =>
        npcAnimatedDistance > 0 && sqrDistance <= npcAnimatedDistance * npcAnimatedDistance ? PedestrianAreaNPCLOD.Animated
        : npcVisibleDistance > 0 && sqrDistance <= npcVisibleDistance * npcVisibleDistance ? PedestrianAreaNPCLOD.VisibleNoAnimation
        : PedestrianAreaNPCLOD.Disabled;

    static void SetNPCMode(PedestrianAreaNPCEntry entry, PedestrianAreaNPCLOD mode)
    {
        if (entry.NpcObject is not { } npc || entry.Mode == mode) return;
        entry.Mode = mode;
        entry.Behavior?.SetAnimationActive(mode == PedestrianAreaNPCLOD.Animated);
        entry.Animator?.Enabled = mode == PedestrianAreaNPCLOD.Animated;
        npc.Active = mode != PedestrianAreaNPCLOD.Disabled;
    }
}
