using Roadmirth.Game.Environment;

namespace Roadmirth.Tests;

/// Songs of the player's own, in a folder that is gone afterwards.
public sealed class OwnMusicTests : GameTest
{
    readonly string folder = Directory.CreateTempSubdirectory("songs").FullName;
    readonly MusicPlayer player = new();
    readonly BackgroundMusicManager music = new()
    {
        playlists = [new() { context = BackgroundMusicContext.Menu, clips = [new SoundClip("game", new float[Wave.Rate * 60])] }],
    };

    public OwnMusicTests()
    {
        Game.Preferences.SetText(MusicPlayer.FolderPref, folder);
        Game.Add(music);
        Game.Add(player);
        music.PlayContext(BackgroundMusicContext.Menu, false);
    }

    public override void Dispose()
    {
        base.Dispose();
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    void PlayAll()
    {
        _ = new Recording(Game);
        player.Refresh();
        player.Play();
    }

    void Song(string name, float seconds) => WaveWriter.Write(Path.Combine(folder, name), [.. Enumerable.Repeat(.4f, (int)(seconds * Wave.Rate))]);
    void Broken(string name) => File.WriteAllText(Path.Combine(folder, name), "no song");

    [Fact]
    public void Songs_follow_each_other_by_name_while_the_games_music_waits()
    {
        Song("b.WAV", 2);
        Song("A.wav", 3);
        Broken("c.txt");
        PlayAll();
        Assert.Equal(["A.wav", "b.WAV"], player.Songs.Select(Path.GetFileName));
        Game.Run(1.2);
        Assert.Equal(("A", true, true), (player.CurrentName, player.IsPlaying, music.paused));
        Game.Run(2.5);
        Assert.Equal("b", player.CurrentName);
        player.Next();
        Assert.Equal("A", player.CurrentName);
        player.Previous();
        Game.Run(.2);
        player.Toggle();
        Game.Run(5);
        Assert.Equal(("b", true, false), (player.CurrentName, player.IsPaused, music.paused));
        player.Toggle();
        music.PlayContext(BackgroundMusicContext.Menu, true); // someone else asks for music
        Game.Run(1);
        Assert.Equal(("b", true), (player.CurrentName, music.paused));
        player.Stop();
        Assert.False(music.paused);
    }

    [Fact]
    public void Songs_that_cant_be_played_are_passed_over_until_none_is_left()
    {
        Broken("a.mp3");
        Song("b.wav", 1); // ends at once
        Broken("c.ogg");
        Song("d.wav", 9);
        PlayAll();
        Game.Run(2);
        Assert.Equal("d", player.CurrentName);

        File.Delete(Path.Combine(folder, "d.wav"));
        player.Refresh();
        player.Play();
        Game.Run(6);
        Assert.Equal((false, false), (player.IsPlaying, music.paused));
        Assert.StartsWith($"Can't play the songs in {MusicPlayer.ShortPath(folder)} (", player.Status);
        Assert.Empty(Game.Log.Errors);
    }

    [Fact]
    public void When_the_folder_vanishes_he_reads_why_it_is_quiet()
    {
        Song("a.wav", 2);
        Song("b.wav", 2);
        PlayAll();
        Game.Run(1);
        Directory.Delete(folder, recursive: true);
        Game.Run(5);
        Assert.Equal((false, false), (player.IsPlaying, music.paused));
        Assert.Contains("the folder is gone", player.Status);
    }

    /// He has paused it, taken the disk out, looked at his songs, and lets it go on.
    [Fact]
    public void The_last_song_of_a_folder_that_was_emptied_ends_in_peace()
    {
        Song("a.wav", 3);
        PlayAll();
        Game.Run(1);
        player.Toggle();
        File.Delete(Path.Combine(folder, "a.wav"));
        player.Refresh();
        player.Toggle();
        Game.Run(4);
        Assert.Equal((false, false), (player.IsPlaying, music.paused));
    }

    [Fact]
    public void A_song_waits_while_there_is_no_loudspeaker()
    {
        Song("a.wav", 3);
        Song("b.wav", 3);
        player.Refresh();
        player.Play();
        Game.Run(20);
        Assert.Equal(("a", true), (player.CurrentName, player.IsPlaying));
    }

    [Theory]
    [InlineData("", "Home")]
    [InlineData("/Music/Haulvenna/", "Music/Haulvenna")]
    [InlineData("/../elsewhere", null)]
    public void Folders_are_shown_as_seen_from_home(string below, string? shown)
    {
        string path = MusicPlayer.StorageRoot + below;
        Assert.Equal(shown ?? Path.GetFullPath(path), MusicPlayer.ShortPath(shown == null ? Path.GetFullPath(path) : path));
    }
}

/// The same on the road, with keys alone.
public sealed class MusicOnTheRoadTests : DriveTest
{
    readonly string folder = Directory.CreateTempSubdirectory("songs").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory, InlineData(Scan.P), InlineData(Scan.None)]
    public void He_opens_the_tool_and_skips_two_songs(Scan key)
    {
        foreach (var name in (ReadOnlySpan<string>)["a", "b", "c"]) WaveWriter.Write(Path.Combine(folder, name + ".wav"), new float[Wave.Rate * 9]);
        Game.Preferences.SetText(MusicPlayer.FolderPref, folder);
        Drive();
        if (key != Scan.None) Press(key);
        else
        {
            Game.Input.Press(Pad.Up);
            Game.Run(.6); // shortly it wipes
            Game.Input.Release(Pad.Up);
        }
        var player = MusicPlayer.Instance!;
        Assert.Equal(3, player.Songs.Count);
        Press(Scan.Backslash);
        Press(Scan.RightBracket);
        Press(Scan.RightBracket);
        Assert.Equal(("c", true), (player.CurrentName, player.IsPlaying));
        Press(Scan.LeftBracket);
        Assert.Equal("b", player.CurrentName);
        BackToMenu();
        Assert.False(MusicPlayer.Instance!.IsPlaying);
    }

    [Fact]
    public void A_gamepad_goes_through_the_switches_while_the_truck_rolls_on()
    {
        Drive();
        BeginAt(8);
        Game.Input.Press(Pad.Right);
        Game.Run(.1);
        Game.Input.Release(Pad.Right);
        Game.Run(.3);
        bool lit = Truck.Lights.LowBeam;
        for (int i = 0; i < 3; i++) { Tap(Pad.Down); }
        var screen = Game.Stage.Canvases.Select(view => view.Canvas).First(canvas => canvas.Focus != null);
        Assert.NotNull(screen.Focus);
        Assert.Equal((0f, lit), (Truck.Brakes.Handbrake, Truck.Lights.LowBeam));
        Game.Input.Press(Pad.RightTrigger);
        Game.Run(.5); // before it changes up
        Assert.True(Truck.Powertrain!.Engine.Load > .2f);
        var chosen = screen.Focus;
        Game.Input.Press(Pad.StickRight);
        Game.Run(.6);
        Game.Input.Release(Pad.StickRight);
        Assert.Same(chosen, screen.Focus);
        Assert.True(Truck.Steering.Angle > 1);
        Tap(Pad.East);
        Game.Run(.5);
        Tap(Pad.South);
        Assert.Equal(1, Truck.Brakes.Handbrake);
    }

    void Tap(Pad button)
    {
        Game.Input.Press(button);
        Game.Run(.1);
        Game.Input.Release(button);
    }
}
