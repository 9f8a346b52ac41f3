namespace Roadmirth.Simulation;

/// Beside the truck: the stack stands on one side, and the ground gives back what falls on it.
sealed class EngineOutside
{
    readonly Echo ground = new(512);
    LowPass hood = new(2600);

    public void Next(float exhaust, float strikes, float air, float turbo, out float left, out float right)
    {
        float body = hood.Next(strikes * .08f + air * .7f) + turbo;
        ground.Write(body + exhaust);
        float bounce = ground.Read(88) * .35f;
        left = exhaust * .86f + body * .9f + bounce;
        right = exhaust + ground.Read(19) * .25f + body * .62f + bounce * .8f;
    }
}

/// In the cab: walls keep the treble out, and the room booms at its own pitches.
sealed class EngineInside
{
    const float loudness = 1.6f;
    readonly Echo walls = new(1024);
    LowPass first = new(520), second = new(900);
    Biquad deep = Biquad.Low(210, .7f), air = Biquad.Low(1100, .6f);
    Biquad boom1 = Biquad.Band(46, 1.6f), boom2 = Biquad.Band(88, 2.5f), boom3 = Biquad.Band(141, 3);

    public void Next(float exhaust, float strikes, float breath, float turbo, out float left, out float right)
    {
        float low = deep.Next(exhaust), shakes = boom1.Next(exhaust) * .9f + boom2.Next(exhaust) * 1.1f + boom3.Next(exhaust) * .6f;
        float muffled = second.Next(first.Next(strikes)) * .038f + air.Next(breath + turbo) * .25f + turbo * .03f;
        walls.Write(muffled + low * .3f);
        float middle = low * .35f + shakes * .55f + muffled;
        left = (middle + walls.Read(167) * .4f) * loudness;
        right = (middle + walls.Read(241) * .4f) * loudness;
    }
}
