/*
 * Chooses which registered street lamp shines. OnUpdate fades the lamps each frame, but chooses
 * anew in Check only after checkInterval or when a refresh was asked for. Lamps come and go
 * through Register and Unregister, and the outdoor lights' signals switch the whole on and off.
 */
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Environment;

/// Lets one street lamp at a time light the player's truck and his cab: the nearest.
[Single(Second.RemovesItsObject)]
public sealed class StreetLightManager : Component
{
    /// <summary>
    /// Held by the host's state and not by the manager, so lamps can register while there is no
    /// manager.
    /// </summary>
    sealed class Posts { public Group<StreetLightActivator> All { get; } = new(); }

    float timer;
    bool isLightsTurnedOn, isAsked;

    public static StreetLightManager? Instance => GameHost.Single<StreetLightManager>();
    static Group<StreetLightActivator> streetLights => GameHost.State<Posts>().All;

    public VehicleHandler? vehicleHandler { get => field.IfAlive; init; }
    public float checkInterval { get; init; } = .2f;
    public StreetLightActivator? activeLight { get => field.IfAlive; private set; }
    Vector3? Player => (vehicleHandler?.vehicle ?? Game.Stage.Eye?.Thing)?.WorldPosition;

    public static void Register(StreetLightActivator light)
    {
        if (!streetLights.Contains(light)) streetLights.Add(light);
        Instance?.RequestImmediateRefresh();
    }

    public static void Unregister(StreetLightActivator light)
    {
        streetLights.Remove(light);
        if (Instance is not { } manager) return;
        if (manager.activeLight == light) manager.activeLight = null;
        manager.RequestImmediateRefresh();
    }

    protected override void OnStart()
    {
        if (OutdoorLightsManager.Instance is not { } all) return;
        all.OnOutdoorLightsOn.Listen(this, TurnOnLights);
        all.OnOutdoorLightsOff.Listen(this, TurnOffLights);
        // The signals tell of changes, so the state at the start has to be taken over by hand.
        if (all.AreLightsOn) TurnOnLights(); else TurnOffLights();
    }

    public void RequestImmediateRefresh() => isAsked = true;

    public void TurnOnLights() => (isLightsTurnedOn, isAsked) = (true, true);

    /// <summary>
    /// The lamps go dark at once, without a fade: OnUpdate returns early from now on and would not
    /// finish one.
    /// </summary>
    public void TurnOffLights()
    {
        isLightsTurnedOn = false;
        foreach (var light in streetLights) light.DisableLight();
        activeLight = null;
    }

    /// Before truck and trailer go.
    public void Shutdown() => TurnOffLights();

    protected override void OnUpdate()
    {
        if (!isLightsTurnedOn) return;
        foreach (var light in streetLights) light.UpdateFade(Clock.Delta);
        // A request skips the wait, and either way the count begins again from 0.
        if ((timer += Clock.Delta) < checkInterval && !isAsked) return;
        (timer, isAsked) = (0, false);
        Check();
    }

    void Check()
    {
        if (Player is not { } player || Game.Stage.Air.StreetLamps == 0) { TurnAllOff(); return; } // the sun may still shine
        StreetLightActivator? picked = null;
        float nearest = float.MaxValue;
        foreach (var light in streetLights)
            if (light.GetSqrDistance(player) is var away && away < nearest && light.IsInsideEnableDistance(player)) (picked, nearest) = (light, away);
        // The gap between the two radii stops flicker at the edge. With 40 and 50 metres, a lit
        // lamp 45 metres away stays lit, though an unlit one there would not be picked. Any lamp
        // inside its own enable distance takes over at once.
        if (picked == null && activeLight is { } kept && kept.IsInsideDisableDistance(player)) picked = kept;
        // When none is picked, this sends every lamp into its fade.
        foreach (var light in streetLights) light.SetLightActiveFromManager(light == picked);
        activeLight = picked;
    }

    /// <summary>
    /// Unlike TurnOffLights this leaves isLightsTurnedOn as it is, so a later Check can light a
    /// lamp again.
    /// </summary>
    void TurnAllOff()
    {
        foreach (var light in streetLights) light.DisableLight();
        activeLight = null;
    }
}
