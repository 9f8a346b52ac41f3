/*
 * Checks the settings record on its way through GameSettingsService: the defaults, saving and
 * loading, the repair of bad values and the filling in of old records. The constructor starts each
 * test on an empty in-memory folder, so a record exists only after the test has saved or written
 * one under GAME_SETTINGS. The last tests go on from the record to the picture that
 * SettingsManager derives from it, and to the switches that belong to one game.
 */
namespace Roadmirth.Tests;

public sealed class SettingsTests : GameTest
{
    public SettingsTests() => Restart(new MemoryFolder());

    [Fact]
    public void A_new_machine_gets_what_its_first_start_measured()
    {
        var fresh = GameSettingsService.Load();
        // Two loads give two objects, so a caller that changes its record does not change
        // another's. The comparison below is by value.
        Assert.NotSame(fresh, GameSettingsService.Load());
        Assert.Equal(GameSettingsService.GetAndroidDefaults() with { maxFPS = 2 }, fresh);
        // With a stored measurement of 0 the next load gives the low preset, since no saved record
        // stands in the way.
        Game.Preferences.SetInt(GraphicsPresets.MeasuredKey, 0);
        Assert.Equal((0, .55f, 500, 0), GameSettingsService.Load() is var low ? (low.graphicsQuality, low.renderScale, low.drawDistance, low.bloom) : default);
        // Loading must not write: a record stored here would fix the defaults before the player
        // had chosen anything.
        Assert.False(SaveSystem.HasKey("GAME_SETTINGS"));
    }

    [Fact]
    public void Settings_come_back_as_they_were_saved()
    {
        foreach (var settings in (SettingsData[])[GameSettingsService.GetAndroidDefaults(), GameSettingsService.GetIosStandardDefaults(), GameSettingsService.GetIosHigherDefaults()])
        {
            GameSettingsService.Save(settings);
            Assert.Equal(settings, GameSettingsService.Load());
        }
    }

    /// <summary>
    /// Traffic goes to .6, .85 or 1, but not simply to the nearest: .65 becomes .85 although .7
    /// goes down to .6. Shadow qualities outside the range return to 2 instead of the nearest end.
    /// A distance of 0 counts as missing and gives 800, while 100 is raised to the floor of 400.
    /// </summary>
    [Theory]
    [InlineData("trafficIntensity", .65, .85), InlineData("trafficIntensity", .7, .6), InlineData("trafficIntensity", .9, .85)]
    [InlineData("trafficIntensity", .95, 1), InlineData("trafficIntensity", 5, 1), InlineData("trafficIntensity", -1, .6)]
    [InlineData("shadowQuality", 7, 2), InlineData("shadowQuality", -1, 2), InlineData("shadowQuality", 4, 4)]
    [InlineData("drawDistance", 0, 800), InlineData("drawDistance", 100, 400), InlineData("drawDistance", 1250, 1200)]
    [InlineData("renderScale", 0, .7), InlineData("renderScale", 1.5, 1), InlineData("rainChance", .5, 1), InlineData("rainChance", 4, 3)]
    public void Values_out_of_range_are_repaired(string member, double stored, double expected)
    {
        var field = typeof(SettingsData).GetField(member)!;
        var settings = GameSettingsService.GetDefault();
        // The table holds doubles while the fields are of other number types, and SetValue takes
        // no double for an int field, so the value is converted first.
        field.SetValue(settings, Convert.ChangeType(stored, field.FieldType, null));
        GameSettingsService.Save(settings);
        Assert.Equal(expected, Convert.ToDouble(field.GetValue(GameSettingsService.Load()), null), 1e-6);
    }

    [Fact]
    public void An_old_record_gets_what_it_lacks()
    {
        // One old sensitivity feeds both new ones, and the speed unit also decides the unit system
        // and the distance unit. The blank language becomes English, and the members that are
        // missing get 1.
        SaveSystem.SetString("GAME_SETTINGS", """{"controlSensitivity":0.4,"speedUnit":1,"language":" "}""");
        var settings = GameSettingsService.Load();
        Assert.Equal((.4f, .4f, 1), (settings.steeringControlSensitivity, settings.buttonControlSensitivity, settings.unitSystem));
        Assert.Equal((1, 1, 1, "English"), (settings.enableTopViewCamera, settings.cabinHands, settings.distanceUnit, settings.language));
        // Valid JSON of the wrong shape: the defaults take over, and the text is kept under a
        // second key instead of being lost.
        SaveSystem.SetString("GAME_SETTINGS", "[]");
        Assert.Equal(800, GameSettingsService.Load().drawDistance);
        Assert.Equal("[]", SaveSystem.GetString("GAME_SETTINGS_unreadable"));
    }

    /// What the first versions wrote for a new player. A member that it lacks reads the default beside it in SettingsData.
    [Fact]
    public void A_new_setting_begins_at_its_default_in_old_saves_too()
    {
        SaveSystem.SetString("GAME_SETTINGS", """
            {"controlSensitivity":0.7692308,"steeringControlSensitivity":0.7692308,"buttonControlSensitivity":0.275,"controlSensitivitySettingsVersion":1,"controlOpacity":0.25,"graphicsQuality":1,
            "maxFPS":1,"vegetationDetails":1,"textureQuality":1,"postProcessing":1,"shadowQuality":2,"drawDistance":800,"renderScale":0.8,"driverHands":1,"autoAttachTrailer":1,
            "dynamicLights":1,"minimap":1,"trafficIntensity":0.6,"cabinCameraSensitivity":1.3,"unitSystem":1,"speedUnit":1,"distanceUnit":1,"cameraModeSettingsInitialized":1,
            "cabinHands":1,"cabinHandsSettingsInitialized":1,"rainChance":1,"musicVolume":0.25,"sfxVolume":0.8,"vehicleVolume":0.85,"language":"English"}
            """);
        var (old, fresh) = (GameSettingsService.Load(), GameSettingsService.GetDefault());
        // Going through the fields by reflection includes new members without a change here, and a
        // failure names those that differ. A changed default of a member written above shows up as
        // well.
        Assert.Empty(typeof(SettingsData).GetFields().Where(field => !Equals(field.GetValue(old), field.GetValue(fresh))).Select(static field => field.Name));
    }

    [Fact]
    public void The_picture_follows_the_record()
    {
        var record = GameSettingsService.GetDefault();
        Assert.Equal((40, 75f), (SettingsManager.GetFrameRate(record), SettingsManager.GetSteeringRateFromControlSensitivity(SettingsManager.GetControlSensitivityForType(record))));
        GraphicsPresets.Apply(record, SettingsManager.GraphicsQualityHigh);
        var picture = SettingsManager.GetPicture(record);
        // Shadow quality 3 of this preset is what gives the 125 metres, the fourth number in the
        // row below.
        Assert.Equal((PicturePreset.High, .85f, 125f, 3, 0, true, true), (picture.Preset, picture.Scale, picture.ShadowDistance, picture.ShadowMaps, picture.MipLimit, picture.Bloom, picture.Occlusion));
        // Quality 0 has no shadows, and 5, one past the highest, gives 0 too instead of failing.
        Assert.Equal([0, 60, 120, 125, 160, 0], Enumerable.Range(0, 6).Select(SettingsManager.GetShadowDistance));
    }

    [Fact]
    public void Each_game_has_its_own_switches()
    {
        GlobalSettings.Instance.globalSpeedUnit = SpeedUnit.MPH;
        Assert.Equal(SpeedUnit.MPH, GlobalSettings.Instance.globalSpeedUnit);
        // The restart must bring a new instance: if the switches outlived their game, MPH would
        // still be set.
        Restart(new MemoryFolder());
        Assert.Equal((SpeedUnit.KPH, true), (GlobalSettings.Instance.globalSpeedUnit, GlobalSettings.Instance.adsEnabled));
    }
}
