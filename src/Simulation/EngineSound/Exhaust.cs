namespace Roadmirth.Simulation;

/// Every cylinder blows into one of two manifolds; both meet in a pipe that echoes, behind a silencer.
sealed class Exhaust
{
    const int steps = 2048;
    const float valveOpens = .19f, speedOfHotSound = 500; // of a cycle after the ignition; m/s
    static readonly float[] blow = Pulse(13, .30f), brakeBlow = Pulse(5, .05f);

    readonly float[] lasting, strength;
    readonly float wayBack, echoes;
    readonly Echo pipe = new(4096);
    LowPass even = new(900), odd = new(700), end = new(1600);
    HighPass radiates = new(55);
    Biquad deep, bright;
    float level, brakes, flow, opened;

    public Exhaust(EngineTone tone, ref Hiss random)
    {
        lasting = new float[tone.Cylinders];
        strength = new float[tone.Cylinders];
        for (int i = 0; i < lasting.Length; i++) strength[i] = lasting[i] = 1 + tone.Uneven * random.Scatter();
        wayBack = Math.Min(4000, tone.PipeMetres * 2 / speedOfHotSound * Wave.Rate);
        echoes = tone.PipeEcho;
        (deep, bright) = (Biquad.Low(tone.Silencer, .8f), Biquad.Low(tone.Silencer * 3.2f, .6f));
    }

    /// How much gas moves at this moment.
    public float Flowing { get; private set; }

    /// Pressure after the valve opens, over a cycle of 720 degrees: a sharp blow, then the piston's push.
    static float[] Pulse(float riseDegrees, float push)
    {
        var pressure = new float[steps + 1];
        for (int i = 0; i < steps; i++)
        {
            float angle = i * 720f / steps, rise = angle / riseDegrees;
            pressure[i] = rise * MathF.Exp(1 - rise);
            if (angle is > 30 and < 230) pressure[i] += push * MathF.Pow(MathF.Sin((angle - 30) / 200 * MathF.PI), 2);
        }
        return pressure;
    }

    public void Prepare(in Running now)
    {
        level = (.30f + .85f * now.Load) * now.Burning + .05f * now.Turning;
        brakes = now.Blows;
        flow = now.Pace * (.02f + .20f * now.Load * now.Burning + .12f * now.Braking);
        opened = .25f + .8f * brakes;
    }

    /// While one cylinder ignites, another opens. No two strokes are alike.
    public void Ignite(int cylinder, in Running now, ref Hiss random)
    {
        int opens = (cylinder + lasting.Length / 3) % lasting.Length;
        strength[opens] = lasting[opens] * (1 + (.10f - .05f * now.Load) * random.Scatter());
    }

    public float Next(float phase, float white)
    {
        float first = 0, second = 0;
        for (int i = 0; i < strength.Length; i++)
        {
            float since = phase - valveOpens - i / (float)strength.Length;
            since -= MathF.Floor(since);
            if (since > .4f) continue;
            int at = (int)(since * steps);
            float pulse = (blow[at] * level + brakeBlow[at] * brakes * 1.5f) * strength[i];
            if (i % 2 == 0) first += pulse;
            else second += pulse;
        }
        Flowing = first + second;
        float gas = even.Next(first) * .56f + odd.Next(second) * .42f;
        gas += white * flow * (.3f + Flowing) + .35f * brakes * Flowing; // it whirls where it flows

        float back = end.Next(pipe.Read(wayBack));
        pipe.Write(gas - back * echoes);
        float open = gas - .3f * back, silenced = deep.Next(open);
        return 1.6f * Wave.Soft(radiates.Next(silenced + bright.Next(open - silenced) * opened));
    }
}
