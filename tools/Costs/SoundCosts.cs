using Roadmirth.Simulation;

namespace Roadmirth.Costs;

/// Forty sounds at once, as on a busy street, with a truck that works and music.
static class SoundCosts
{
    public static void Print()
    {
        using var game = new GameHost();
        game.Add(new Thing("Player", new Camera()));
        var hum = new SoundClip("hum", [.. Enumerable.Range(0, Wave.Rate * 2).Select(i => .02f * MathF.Sin(i * .05f))]);
        for (int i = 0; i < 40; i++)
        {
            var source = new SoundSource { Clip = hum, Loops = true, Spatial = 1, Pitch = .8f + i * .01f, Doppler = 1 };
            game.Add(new Thing("Source", source) { Position = new(i - 20, 0, 15) });
            source.Play();
        }
        var music = new StreamedSound(Content.File("music/open-road.ogg"));
        music.Feed();
        foreach (var live in (ReadOnlySpan<ILiveSound>)[new EngineVoice(new()) { Rpm = 1500, Load = .8f, Burns = true }, new RoadVoice { Speed = 20 }, music])
        {
            var source = game.Add(new SoundSource { Live = live });
            source.Play();
        }
        game.Sound.HasDevice = true;
        game.Frame(.02);
        var block = new float[Sound.Block * 2];
        Measure.Print("10 ms of 40 sounds, engine, road and music (3 % of a core are 300 µs)", 1000, () => game.Sound.Mix(block));
    }
}
