namespace Roadmirth.Simulation;

/// Brakes use up compressed air. It hisses where it leaves: when the pedal is left, and when the parking brake changes.
sealed class AirSystem
{
    const float worthHearing = .25f;
    readonly List<(SoundClip Clip, float Volume)> releases = [];
    float highest;
    bool wasParked, isKnown;

    public List<(SoundClip Clip, float Volume)> Releases(VehicleController vehicle)
    {
        releases.Clear();
        var brakes = vehicle.Brakes;
        bool isParked = brakes.Handbrake > .5f;
        if (isKnown && isParked != wasParked) releases.Add((SoundClip.Get("sounds/air-brake"), isParked ? 1 : .6f));
        (wasParked, isKnown) = (isParked, true);

        highest = Math.Max(highest, brakes.Pressure);
        if (highest > worthHearing && brakes.Pressure < highest * .4f)
        {
            releases.Add((SoundClip.Get("sounds/air-brake"), highest * .6f));
            highest = 0;
        }
        else if (brakes.Pressure < .02f) highest = 0;

        return releases;
    }
}
