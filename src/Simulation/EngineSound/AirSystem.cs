namespace Roadmirth.Simulation;

/// Brakes use up compressed air. It hisses where it leaves: when the pedal is left, when the parking brake changes, and
/// when the compressor has filled the tanks again.
sealed class AirSystem
{
    const float worthHearing = .25f, fullTank = 3;
    readonly List<(SoundClip Clip, float Volume)> releases = [];
    float highest, used, before;
    bool wasParked, isKnown;

    public List<(SoundClip Clip, float Volume)> Releases(VehicleController vehicle)
    {
        releases.Clear();
        var brakes = vehicle.Brakes;
        bool isParked = brakes.Handbrake > .5f;
        if (isKnown && isParked != wasParked)
        {
            releases.Add((SoundClip.Get("sounds/air-brake"), isParked ? 1 : .6f));
            used += .5f;
        }
        (wasParked, isKnown) = (isParked, true);

        used += Math.Max(0, brakes.Pressure - before);
        before = brakes.Pressure;
        highest = Math.Max(highest, brakes.Pressure);
        if (highest > worthHearing && brakes.Pressure < highest * .4f)
        {
            releases.Add((SoundClip.Get("sounds/air-brake"), highest * .6f));
            highest = 0;
        }
        else if (brakes.Pressure < .02f) highest = 0;

        if (used < fullTank || vehicle.Powertrain is not { Engine.IsRunning: true }) return releases;
        used = 0;
        releases.Add((SoundClip.Get("sounds/purge"), .8f));
        return releases;
    }
}
