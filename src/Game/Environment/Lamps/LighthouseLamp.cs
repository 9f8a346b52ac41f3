using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// Two arms of light that sweep over the bay at night.
sealed class LighthouseLamp : Component
{
    const float secondsAround = 16, belowTop = 4, reach = 900, seenFrom = 2500;

    public static Thing On(Landmark tower)
    {
        var lamp = new Thing("Lighthouse lamp", new LighthouseLamp()) { Position = new((float)tower.X, (float)tower.Y, (float)tower.Z) };
        foreach (float heading in (ReadOnlySpan<float>)[0, 180])
            lamp.Add(new Thing("Arm", new Thing("Beam", new Beam { Colour = new(1, .84f, .52f), Strength = .14f, Reach = reach, Angle = 4, ShaftReach = seenFrom, IsHigh = true })
                { Position = new(0, (float)tower.Height - belowTop, 0) }) { Angles = new(0, heading, 0) });
        return lamp;
    }

    protected override void OnUpdate() => Thing.Angles = new(0, (float)(Clock.Now / secondsAround % 1) * 360, 0);
}
