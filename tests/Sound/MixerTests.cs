namespace Roadmirth.Tests;

/// Ears made of numbers: what would be heard, measured.
public class MixerTests : GameTest
{
    const float hertz = 500;
    static readonly SoundClip tone = new("tone", [.. Enumerable.Range(0, Wave.Rate).Select(i => .3f * MathF.Sin(i * hertz * MathF.Tau / Wave.Rate))]);
    readonly Recording recording;

    public MixerTests()
    {
        recording = new(Game);
        Game.Add(new Thing("Player", new Camera()));
    }

    SoundSource Hear(SoundSource source, Vector3 place = default)
    {
        Game.Add(new Thing("Source", source) { Position = place });
        source.Play();
        return source;
    }

    (float Left, float Right) Level(double seconds = .2)
    {
        Game.Run(.1);
        Game.Run(seconds);
        return recording.Loudness(seconds);
    }

    [Fact]
    public void Sounds_come_from_their_place()
    {
        var source = Hear(new() { Clip = tone, Loops = true, Spatial = 1, Near = 5, Far = 200 }, new(10, 0, 0));
        var (left, right) = Level();
        Assert.True(right > left * 2, "what stands on the right is louder there");

        source.Thing.Position = new(20, 0, 0);
        Assert.Equal(2, right / Level().Right, .15);
        source.Thing.Position = new(250, 0, 0);
        Assert.Equal(0, Level().Right, 1e-4);
    }

    [Fact]
    public void A_pause_holds_all_but_those_who_ignore_it()
    {
        var world = Hear(new() { Clip = tone, Loops = true });
        var menu = Hear(new() { Clip = tone, Loops = true, IgnoresPause = true, Volume = .5f });
        Game.Run(.1);
        menu.Play();
        Game.Of<Listener>().IsPaused = true;
        Game.Run(.05);
        double place = world.Position;
        Assert.Equal(.5 * .3 / Math.Sqrt(2), Level().Left, .01);
        Assert.Equal((place, true), (world.Position, world.IsPlaying));
        Game.Of<Listener>().IsPaused = false;
        Game.Run(.5);
        Assert.Equal(place + .5, world.Position, .03);
    }

    [Fact]
    public void Nothing_clicks()
    {
        var source = Hear(new() { Clip = tone, Loops = true });
        Game.Run(1.2); // across the seam
        source.Volume = .2f;
        Game.Run(.2);
        source.Volume = 1;
        source.Pitch = 1.3f;
        Game.Run(.2);
        source.Pause();
        Game.Run(.1);
        source.Resume();
        Game.Run(.1);
        source.Thing.Destroy();
        Game.Run(.1);

        Assert.InRange(Steepest(), 0, .3f * hertz * 1.3f * MathF.Tau / Wave.Rate * 1.1f);
        Assert.Equal(0, Game.Sound.Voices);
    }

    float Steepest()
    {
        float jump = 0;
        for (int i = 1; i < recording.Left.Count; i++) jump = Math.Max(jump, Math.Abs(recording.Left[i] - recording.Left[i - 1]));
        return jump;
    }

    [Fact]
    public void What_is_too_loud_is_turned_down_without_a_click()
    {
        var crowd = Enumerable.Range(0, 6).Select(_ => Hear(new() { Clip = tone, Loops = true, Volume = 0 })).ToArray();
        for (int i = 0; i < 20; i++)
        {
            foreach (var one in crowd) one.Volume = i % 2 == 0 ? 1 : .1f;
            Game.Run(.1 + i * .003);
        }
        Assert.InRange(recording.Left.Max(), .8f, .901f);
        Assert.InRange(Steepest(), 0, .9f * hertz * MathF.Tau / Wave.Rate * 1.3f);
    }

    [Fact]
    public void Short_sounds_overlap_and_end_also_in_silence()
    {
        using var silent = new GameHost();
        var source = new SoundSource();
        silent.Add(new Thing("Source", source));
        source.PlayOnce(tone);
        source.PlayOnce(tone, pitch: 2);
        Assert.Equal(2, silent.Sound.Voices);
        silent.Run(.6);
        Assert.Equal(1, silent.Sound.Voices);
        silent.Run(.6);
        Assert.Equal(0, silent.Sound.Voices);
    }

    [Fact]
    public void Music_steps_back_for_a_signal_and_returns()
    {
        Hear(new() { Clip = tone, Loops = true, Group = SoundGroup.Music });
        float full = Level().Left;
        var signal = Hear(new() { Clip = new("quiet", new float[Wave.Rate]), IsSignal = true });
        Game.Run(.5);
        Assert.Equal(.5, Level().Left / full, .06);
        Game.Run(3);
        Assert.Equal(1, Level().Left / full, .05);
        Assert.False(signal.IsPlaying);
    }

    [Fact]
    public void Too_many_sounds_leave_out_the_least_important()
    {
        var vital = Hear(new() { Clip = tone, Loops = true, Priority = 0, Volume = .01f });
        for (int i = 0; i < 100; i++) Hear(new() { Clip = new("quiet", new float[Wave.Rate]), Loops = true });
        Assert.True(Level().Left > 0 && vital.IsPlaying);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Music_is_read_as_it_plays_waits_in_a_pause_and_may_begin_again(bool loops)
    {
        const int seconds = 41;
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.wav");
        WaveWriter.Write(file, [.. Enumerable.Range(0, seconds * Wave.Rate).Select(static i => i < Wave.Rate ? .5f : .2f)]);
        try
        {
            var music = Hear(new() { Clip = SoundClip.Open(file), Loops = loops });
            float loud = Level().Left;
            Game.Run(9.7);
            Assert.Equal(.4, Level().Left / loud, .01);
            music.Pause();
            Game.Run(20);
            Assert.Equal(10.3, music.Position, .05);
            music.Resume();
            Game.Run(seconds - 10);
            Assert.Equal(loops, music.IsPlaying);
            Assert.Equal(loops ? 1 : 0, Level().Left / loud, .01);
        }
        finally { File.Delete(file); }
    }

    [Fact]
    public void A_broken_file_is_silent_and_said_once()
    {
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.ogg");
        File.WriteAllText(file, "no sound at all");
        try
        {
            for (int i = 0; i < 3; i++) Hear(new() { Clip = SoundClip.Open(file) });
            Hear(new() { Clip = tone, Loops = true });
            Assert.True(Level().Left > .1f);
            Assert.Contains("can't be played", TakeError());
        }
        finally { File.Delete(file); }
    }
}
