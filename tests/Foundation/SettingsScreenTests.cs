/*
 * Drives the settings through SettingsUIManager and through real key presses, and compares the
 * manager's live record, the stage and display, and what GameSettingsService loads again. The
 * constructor adds the foundation objects and a SettingsManager and loads its record, so each test
 * starts with Data filled. Changes reach Data at once and the disk later, which is why several
 * tests let time pass before they count writes. Two tests restart the game or reload the bindings
 * to see that a choice outlives the session.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// What the player changes in the settings, and what it does.
public sealed class SettingsScreenTests : GameTest
{
    readonly SettingsManager manager;
    SettingsUIManager Screen => manager.SettingsUI;
    /// <summary>
    /// The live record; it is there once LoadGameSettings has run, and it can be ahead of what is
    /// on disk.
    /// </summary>
    SettingsData Data => manager.Data!;

    public SettingsScreenTests()
    {
        FoundationObjects.AddTo(Game);
        manager = Game.Add(new SettingsManager());
        manager.LoadGameSettings();
    }

    [Fact]
    public void A_preset_sets_the_picture_and_any_change_makes_it_the_player_s_own()
    {
        // The frame rate is set before the preset to show that a preset leaves it alone: the
        // display still runs at 50 afterwards.
        Screen.SetMaxFps50();
        Screen.SetGraphicsQuality(2);
        Assert.Equal((.85f, 1000, 3, 1, 0, 2, 1, 1), (Data.renderScale, Data.drawDistance, Data.shadowQuality, Data.bloom, Data.ambientOcclusion, Data.textureQuality, Data.antiAliasing, Data.postProcessing));
        Assert.Equal((PicturePreset.High, .85f, 50), (Game.Stage.Settings.Preset, Game.Stage.Settings.Scale, Game.Display.FrameRate));
        // Antialiasing goes down with post-processing, from 1 to 0, and the preset turns into the
        // custom one.
        Screen.SetPostProcessing(0);
        Assert.Equal((SettingsManager.GraphicsQualityCustom, 0), (Data.graphicsQuality, Data.antiAliasing));
        // Back to a named preset first, so that the custom mark below can come from the shadows
        // alone; 9 is cut to the highest quality, 4.
        Screen.SetGraphicsQuality(1);
        Screen.SetShadowQuality(9);
        Assert.Equal((SettingsManager.GraphicsQualityCustom, 4), (Data.graphicsQuality, Data.shadowQuality));
    }

    /// <summary>
    /// Rounded down, 980 to 900 and 455 to 400. 1375 gives 1200 and not 1300 because 1200 is also
    /// the ceiling.
    /// </summary>
    [Theory]
    [InlineData(1375, 1200)]
    [InlineData(980, 900)]
    [InlineData(455, 400)]
    public void Distances_go_in_whole_hundreds(float metres, int kept)
    {
        Screen.SetCameraDrawDistance(metres);
        Assert.Equal(kept, Data.drawDistance);
    }

    /// <summary>
    /// Halves go to the even tenth: 1.25 is 12.5 tenths and becomes 12, 1.35 is 13.5 tenths and
    /// becomes 14. 7 stops at the ceiling of 3.
    /// </summary>
    [Theory]
    [InlineData(1.25f, 1.2f)]
    [InlineData(1.35f, 1.4f)]
    [InlineData(7, 3)]
    public void Rain_goes_in_tenths(float times, float kept)
    {
        Screen.SetRainChance(times);
        Assert.Equal(kept, Data.rainChance, .0001f);
    }

    [Fact]
    public void A_dragged_knob_counts_at_once_and_is_saved_once_when_the_hand_rests()
    {
        // Lets writes left over from the start finish, so that the count below stands still.
        Game.Run(2);
        int writes = SaveSystem.DiskWriteCount;
        // Sixty frames of 16 ms are nearly a second of dragging. Each change must put the save off
        // again, and the last value is 59 / 100.
        for (int i = 0; i < 60; i++) { Screen.SetSfxVolume(i / 100f); Game.Frame(.016); }
        Assert.Equal((writes, .59f), (SaveSystem.DiskWriteCount, Data.sfxVolume));
        Game.Run(1);
        Assert.Equal(writes + 1, SaveSystem.DiskWriteCount);
        Assert.Equal(.59f, GameSettingsService.Load().sfxVolume);
    }

    [Fact]
    public void A_knob_that_was_moved_last_of_all_is_kept()
    {
        var disk = new MemoryFolder();
        Restart(disk);
        FoundationObjects.AddTo(Game);
        var settings = Game.Add(new SettingsManager());
        settings.LoadGameSettings();
        settings.SettingsUI.SetMusicVolume(.9f);
        // No frame runs between the change and the restart, so ending the game has to write what
        // was still waiting. Both games share the disk.
        Restart(disk);
        FoundationObjects.AddTo(Game);
        Assert.Equal(.9f, GameSettingsService.Load().musicVolume);
    }

    [Fact]
    public void The_language_follows_and_an_unknown_one_becomes_English()
    {
        Screen.SetLanguageByIndex(5);
        Assert.Equal(("Arabic", "Arabic"), (Game.Texts.Language.Key, PlayerDataManager.Instance!.GetLanguage()));
        // An unknown name changes the language to English and warns, while the index 11 below is
        // refused with a warning of its own; both texts are compared in order.
        Screen.SetLanguage("Klingon");
        Assert.Equal(("English", "English"), (Game.Texts.Language.Key, Data.language));
        Screen.SetLanguageByIndex(11);
        Assert.Equal(["[SettingsManager] Language 'Klingon' not found. Falling back to English.", "[SettingsUIManager] Invalid language index: 11"], Game.Log.Warnings);
    }

    [Fact]
    public void The_picture_is_seen_as_it_is_set()
    {
        var menu = new States();
        // The menu must be open on a canvas first: the settings hide it so that the stage shows
        // through, and closing brings it back.
        Game.Add(new CanvasView()).Canvas.Open(menu);
        Screen.OpenSettingsMenu(menu);
        Assert.Equal((false, true), (menu.Visible, Game.Stage.ShowsSettings));
        Screen.CloseSettingsMenu();
        Assert.Equal((true, false), (menu.Visible, Game.Stage.ShowsSettings));
    }

    [Fact]
    public void Keys_and_pointer_change_what_the_row_says()
    {
        Screen.OpenSettingsMenu();
        Game.Run(.5);
        var page = (SettingsScreen)Screen.Canvas.Top!;
        // The first row moves the preset from 1 to 2, and another row must then show the new
        // preset's value as well.
        Game.Input.Press(Scan.Right);
        Assert.Equal(2, Data.graphicsQuality);
        Assert.Contains("100", new Hands(Screen.Canvas).Read(page.Rows.Children[4]));
        // E turns to the next tab, where the focused row is the gear type.
        Game.Input.Press(Scan.E);
        Game.Input.Press(Scan.Right);
        Assert.Equal(1, Data.gearType);
        page.Tab.Now = 4;
        Game.Input.Press(Scan.Right); // nothing lies beside the languages
        Assert.Same(page.First, Screen.Canvas.Focus);
        Game.Input.Press(Scan.Escape);
        Assert.False(Screen.IsSettingsOpen);
        // No time has passed since Escape, so closing the screen must save without the usual wait.
        Assert.Equal(1, GameSettingsService.Load().gearType);
    }

    /// Who wants the horn on the lights' key finds the lights on the horn's; on a gamepad, a held button stays a held one.
    [Fact]
    public void A_chosen_key_is_kept_and_whoever_had_it_takes_the_old_one()
    {
        Levers();
        Screen.OpenSettingsMenu();
        ((SettingsScreen)Screen.Canvas.Top!).Tab.Now = 2;
        // L belongs to the lights, so the horn takes it and the lights get the horn's H. The high
        // beam keeps LeftShift+L, as a press with a second key counts as a different one.
        Choose(Controls.Horn, static input => input.Press(Scan.L));
        // Couple keeps its long press, so it can share Up with the wipers: held for one, tapped
        // for the other.
        Choose(Controls.Couple, static input => input.Press(Pad.Up));
        Choose(Controls.Music, static input => input.Press(Scan.Escape)); // thought better of it
        Assert.True(Screen.IsSettingsOpen);
        Screen.CloseSettingsMenu();
        Game.Run(.5);
        // The first round checks the bindings in use. Then Levers puts the built-in ones back and
        // Load has to restore the player's choice from what was saved, which the second round
        // checks.
        foreach (var _ in (ReadOnlySpan<bool>)[false, true])
        {
            Assert.Equal(["H", "L", "LeftShift+L", "P", "Up held", "Up"], [Key(Controls.Lights), Key(Controls.Horn), Key(Controls.HighBeam), Key(Controls.Music), Button(Controls.Couple), Button(Controls.Wipers)]);
            Levers();
            OwnControls.Load();
        }
        Game.Input.Press(Scan.L);
        Assert.Equal((true, false), (Game.Input[Controls.Horn].IsHeld, Game.Input[Controls.Lights].IsHeld));
        OwnControls.Forget();
        Assert.Equal("L", Key(Controls.Lights));

        void Levers() { foreach (var control in Controls.All) (Game.Input[control].Keys, Game.Input[control].Buttons) = (control.Keys, control.Buttons); }
        string Key(Control control) => Game.Input[control].Keys[0] is var press && press.With == Scan.None ? $"{press.Key}" : $"{press.With}+{press.Key}";
        string Button(Control control) => Game.Input[control].Buttons[0] is var press && press.IsLong ? $"{press.Button} held" : $"{press.Button}";
        // The row is found by the control's place in Controls.All, so the page must list the
        // controls in that order. The click starts the wait for a key, and the pause lets it end
        // before the next choice.
        void Choose(Control control, Action<Input> press)
        {
            ((SettingsScreen)Screen.Canvas.Top!).Rows.Children[Controls.All.ToList().IndexOf(control)].Clicked!();
            press(Game.Input);
            Game.Run(.3);
        }
    }
}
