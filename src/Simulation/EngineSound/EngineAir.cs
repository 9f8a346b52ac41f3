/*
 * Makes the engine's lesser noises sample by sample: breath and ticking, the turbo, the starter.
 * EngineVoice calls Prepare on each of them once per 32 samples, which turns the running state
 * into levels and pitches, and then Next for every sample. Each class keeps its own phases and
 * filters, and all are fed the same white noise.
 */
namespace Roadmirth.Simulation;

/// What hisses and ticks: intake, valves, injectors, gears.
sealed class EngineAir(EngineTone tone)
{
    Hiss random = new(17);
    Biquad intake = Biquad.Band(420, .8f), works = Biquad.Band(2100, .5f);
    float flow, level, perSample, due, loudness, tick;

    public void Prepare(in Running now)
    {
        flow = now.Pace * (.02f + .20f * now.Load * now.Burning + .12f * now.Braking) * 1.6f;
        level = (.03f + .26f * now.Pace * (.6f + .4f * now.Load)) * now.Turning;
        perSample = now.Rpm * tone.Cylinders / 60 / Wave.Rate; // twice for each ignition
        loudness = now.Turning * tone.Clatter * (.5f + .5f * now.Pace);
    }

    public float Next(float white, float flowing, float struck)
    {
        due += perSample;
        if (due >= 1)
        {
            // Takes off roughly one period and carries the rest over, so the ticks come unevenly
            // but keep up with the engine.
            due -= 1 + .1f * random.Next();
            tick = (.25f + .35f * random.Share()) * loudness;
        }
        // Applied per sample, so a tick is down to half after 69 samples.
        tick *= .990f;
        return intake.Next(white * (.3f + flowing)) * flow + works.Next(white) * (level * (.8f + .5f * struck) + .3f * tick);
    }
}

/// It needs a moment to come up to speed and longer to slow down, and whistles accordingly.
sealed class Turbo(EngineTone tone)
{
    const float flutter = 23f / Wave.Rate;
    static readonly float speedsUp = Wave.Step(.9f), slowsDown = Wave.Step(1.5f);
    Biquad whine = Biquad.Band(2000, 12), rush = Biquad.Band(1700, .7f);
    float speed, hertz, level, phase, surge, surgePhase;
    /// <summary>
    /// Set by Lift on the game's thread and cleared in Prepare, so several lifts between two calls
    /// give one surge.
    /// </summary>
    volatile bool isLifted;

    public float Volume { get; set; } = 1;
    public void Lift() => isLifted = true;

    public void Prepare(in Running now, ref Hiss random, int samples)
    {
        // The lower bound matters because speed follows this goal, and Pow of a negative speed
        // would give NaN.
        float goal = Math.Clamp(now.Pace * (.08f + .62f * now.Load * now.Burning) + now.Braking * now.Pace * .25f, 0, 1);
        // One step stands for all samples until the next call, so samples must match the caller's
        // stride.
        speed += samples * (goal > speed ? speedsUp : slowsDown) * (goal - speed);
        hertz = 1100 + 4700 * MathF.Pow(speed, .6f);
        whine.SetBand(hertz * (1 + .01f * random.Next()), 14);
        level = tone.Turbo * Volume * speed * (.25f + .75f * now.Load) * .32f;
        surge *= .9982f;
        if (!isLifted) return;
        (isLifted, surge) = (false, speed * speed * Volume);
    }

    public float Next(float white)
    {
        phase += hertz / Wave.Rate;
        if (phase >= 1) phase -= 1;
        float rushes = rush.Next(white);
        float heard = (whine.Next(white) * .5f + MathF.Sin(phase * MathF.Tau) * .09f) * level + rushes * speed * speed * .10f * Volume;
        if (surge < .001f) return heard;
        // Chops the surge 23 times a second: each round starts at full strength and falls to e^-5,
        // below 1 percent.
        surgePhase = (surgePhase + flutter) % 1;
        return heard + surge * rushes * .5f * MathF.Exp(-5 * surgePhase);
    }
}

/// Its pinion turns the flywheel's 152 teeth.
sealed class Starter
{
    Biquad whine = Biquad.Band(500, 3);
    float perSample, phase;

    public void Prepare(in Running now)
    {
        // At 200 rpm the teeth pass about 507 times a second; the upper limit takes over at about
        // 355 rpm.
        float hertz = Math.Clamp(now.Rpm / 60 * 152, 60, 900);
        perSample = hertz / Wave.Rate;
        if (now.Cranking > .001f) whine.SetBand(hertz, 3);
    }

    public float Next(float cranking, float ripple, float white)
    {
        if (cranking < .001f) return 0;
        phase = (phase + perSample * (1 + ripple)) % 1;
        float teeth = .55f * (MathF.Abs(phase * 2 - 1) - .5f) + .2f * MathF.Sin(phase * 2 * MathF.Tau);
        return cranking * (1 + 4 * ripple) * (whine.Next(white) * 1.3f + teeth);
    }
}
