using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

public class GameSoundTests : GameTest
{
    static readonly SoundClip one = Silence("one", 3), two = Silence("two", 3);
    static SoundClip Silence(string name, float seconds) => new(name, new float[(int)(seconds * Wave.Rate)]);

    // ---- Effects ----

    [Fact]
    public void Effects_are_played_by_their_type_and_as_loud_as_the_player_wants()
    {
        var (source, recording) = (new SoundSource(), new Recording(Game));
        var constant = new SoundClip("constant", [.. Enumerable.Repeat(.5f, Wave.Rate)]);
        var effects = new GameSfxManager { sfxClips = [new(SFXType.Alert, constant), new(SFXType.Alert, one), new(SFXType.None, constant)] };
        Game.Add(new Thing("Effects", source, effects));
        effects.SetSfxVolume(.5f);
        Game.Of<Listener>().IsPaused = true;

        effects.PlaySFX(SFXType.None);
        Assert.Equal(0, Game.Sound.Voices);
        effects.PlaySFX(SFXType.Alert, .4f);
        effects.PlaySFX(SFXType.Alert, 1.5f);
        Game.Run(.2);
        Assert.Equal(.5f * .5f * 1.4f, recording.Loudness(.1).Left, .01f);
        effects.PlaySFX(SFXType.Yawn);
        Assert.Equal("SFX 'Yawn' not found!", Assert.Single(Game.Log.Warnings));
    }

    [Fact]
    public void Horns_are_tried_out_one_at_a_time()
    {
        var source = new SoundSource();
        var preview = new SoundManager { audioSource = source };
        Game.Add(new Thing("Preview", source, preview));
        Game.Run(.6);
        preview.PlayClip(one);
        preview.PlayClip(two);
        Assert.Equal(1, Game.Sound.Voices);
        Game.Clock.Scale = 0;
        Game.Run(1);
        preview.PlayClip(two);
        Assert.Equal(1, Game.Sound.Voices);
        Game.Clock.Scale = 1;
        Game.Run(.6);
        preview.PlayClip(two);
        Assert.Equal(2, Game.Sound.Voices);
    }

    [Fact]
    public void Every_scene_sound_can_be_read()
    {
        _ = new Recording(Game);
        var source = new SoundSource();
        Game.Add(source);
        foreach (var file in Directory.GetFiles(Path.Combine(Content.Folder, "sounds"))) source.PlayOnce(SoundClip.Open(file));
        Game.Run(.1);
        Assert.True(Game.Sound.Voices > 30);
    }

    // ---- Music ----

    BackgroundMusicManager Music(params BackgroundMusicPlaylist[] lists) => Game.Add(new BackgroundMusicManager { playlists = lists });
    SoundSource Heard => Game.Sources().MaxBy(source => source.Volume)!;

    [Fact]
    public void Music_follows_the_moment_and_fades_over()
    {
        var music = Music(
            new() { context = BackgroundMusicContext.Menu, clips = [one, null], fadeInSeconds = 2, fadeOutSeconds = .5f },
            new() { context = BackgroundMusicContext.WinScreen, clips = [two], fadeInSeconds = 2, fadeOutSeconds = .5f, volumeMultiplier = 1.5f });
        music.SetMusicVolume(.5f);
        music.PlayContext(BackgroundMusicContext.Menu, false);
        Game.Run(2.1);
        Assert.Equal((one, .5f), (Heard.Clip, Heard.Volume));
        double place = Heard.Position;
        music.PlayContext(BackgroundMusicContext.Menu, false);
        music.PlayContext(BackgroundMusicContext.Unlock, false);
        Assert.Equal(place, Heard.Position);

        Game.Clock.Scale = 0; // music doesn't care
        music.PlayContext(BackgroundMusicContext.WinScreen, false);
        Game.Run(1);
        Assert.Same(two, Heard.Clip);
        Assert.Equal(.375f, Heard.Volume, .01f);
        Game.Run(1.1);
        music.SetMusicVolume(.8f);
        Assert.Equal((1f, .8f), (Heard.Volume, music.MusicVolume));
        Assert.Single(Game.Sources(), source => source.IsPlaying);

        music.PlayContext(BackgroundMusicContext.None, false);
        Game.Run(1.1);
        Assert.DoesNotContain(Game.Sources(), source => source.IsPlaying);
    }

    [Fact]
    public void Paused_music_goes_on_where_it_was()
    {
        var music = Music(new BackgroundMusicPlaylist { context = BackgroundMusicContext.Menu, clips = [one], fadeInSeconds = 0 });
        music.PlayContext(BackgroundMusicContext.Menu, false);
        Game.Run(.5);
        music.Pause(.5f);
        music.Pause(9);
        Game.Run(.6);
        double place = Game.Sources().Max(source => source.Position);
        Game.Run(1);
        Assert.DoesNotContain(Game.Sources(), source => source.IsPlaying);
        music.Resume(-1);
        Game.Run(1.1);
        Assert.Equal(music.MusicVolume, Heard.Volume);
        Assert.Equal(place + 1.1, Heard.Position, .05);
    }

    [Fact]
    public void The_road_has_its_music_only_now_and_then()
    {
        var music = Music(new() { context = BackgroundMusicContext.Menu, clips = [two] }, new() { context = BackgroundMusicContext.Gameplay, clips = [one] });
        music.PlayContext(BackgroundMusicContext.Gameplay, false);
        music.PlayContext(BackgroundMusicContext.Menu, false);
        Game.Run(100, 4);
        music.PlayContext(BackgroundMusicContext.Gameplay, true);
        Assert.Equal(BackgroundMusicContext.Menu, music.currentContext);
        Game.Run(201, 4);
        music.PlayContext(BackgroundMusicContext.Gameplay, false);
        Assert.Equal(BackgroundMusicContext.Gameplay, music.currentContext);
    }

    [Fact]
    public void A_place_brings_music_once_and_keeps_its_neighbours_silent()
    {
        var music = Music(new() { context = BackgroundMusicContext.Menu, clips = [one] }, new() { context = BackgroundMusicContext.WinScreen, clips = [two] });
        BackgroundMusicTrigger Place(BackgroundMusicContext context)
        {
            var trigger = new BackgroundMusicTrigger { context = context };
            Game.Add(new Thing("Place", trigger));
            return trigger;
        }
        var (here, there) = (Place(BackgroundMusicContext.Menu), Place(BackgroundMusicContext.WinScreen));
        here.linkedTriggers.Add(there);
        here.TryPlayFrom(new Thing("A passing car"));
        Assert.False(here.hasTriggered);
        here.TryPlayFrom(new Thing("Truck") { Tag = new("Player") });
        there.TryPlay();
        Assert.Equal((BackgroundMusicContext.Menu, true, false), (music.currentContext, here.hasTriggered, there.hasTriggered));
        Game.Run(121, 4);
        there.TryPlay();
        here.TryPlay();
        Assert.Equal(BackgroundMusicContext.WinScreen, music.currentContext);
    }
}

static class SourceList
{
    public static List<SoundSource> Sources(this GameHost game)
    {
        var all = new List<SoundSource>();
        game.All(all);
        return all;
    }
}
