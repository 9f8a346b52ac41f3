namespace Roadmirth.Game.Environment;

/// Lights the lamps that are part of the land, group by group, as nobody switches a whole town on at once.
public sealed class OutdoorLights : Component
{
    const float mostPause = 2, warmsUp = .8f;
    const float low = .17f;

    /// In the order in which they come on.
    static readonly (Func<Atmosphere, float> Get, Action<Atmosphere, float> Set)[] groups =
    [
        (air => air.StreetLamps, (air, lit) => air.StreetLamps = lit), (air => air.WallLamps, (air, lit) => air.WallLamps = lit),
        (air => air.Windows, (air, lit) => air.Windows = lit), (air => air.Signs, (air, lit) => air.Signs = lit),
    ];

    Routine turnOnRoutine;

    protected override void OnStart()
    {
        if (OutdoorLightsManager.Instance is not { } all) { TurnOffLights(); return; }
        all.OnOutdoorLightsOn.Listen(this, TurnOnLights);
        all.OnOutdoorLightsOff.Listen(this, TurnOffLights);
        if (all.AreLightsOn) TurnOnLights(); else TurnOffLights();
    }

    public void TurnOnLights()
    {
        turnOnRoutine.Stop();
        turnOnRoutine = TurnOn(atOnce: Game.Stage.IsLoading); // who arrives at night finds them lit
    }

    public void TurnOffLights()
    {
        turnOnRoutine.Stop();
        Game.Stage.Air.Lamps = 0;
    }

    /// Nobody needs them, and nobody has asked for them. A town lights up while the evening sun still shines on it.
    bool IsSunny => Game.Stage.Air.SunAt is { Y: > low } && OutdoorLightsManager.Instance is not { IsAsked: true };

    async Routine TurnOn(bool atOnce)
    {
        while (IsSunny) await NextFrame;
        if (atOnce) Game.Stage.Air.Lamps = 1;
        else await WarmUp();
        while (!IsSunny) await NextFrame;
        Game.Stage.Air.Lamps = 0;
    }

    async Routine WarmUp()
    {
        for (int i = 0; i < groups.Length; i++)
        {
            if (i > 0) await Seconds(Game.Random.Between(0, mostPause));
            for (float lit = groups[i].Get(Game.Stage.Air); lit < 1; await NextFrame) groups[i].Set(Game.Stage.Air, lit = Math.Min(1, lit + Clock.Delta / warmsUp));
        }
    }
}
