using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Foundation;

/// A list beside the bright world, so that every change shows at once.
public sealed class SettingsScreen : Screen
{
    readonly SettingsUIManager settings;
    readonly Layer page = new(), keys = new();

    public Tabs Tabs { get; }
    /// Only in the garage: on the road the game is not between two moments.
    public Button CloudButton { get; }
    public Live<int> Tab { get; } = new(0);
    public override Node? First => Rows.Children.FirstOrDefault(row => row.TakesFocus);
    public Node Rows { get; private set; } = new Column();

    public SettingsScreen(SettingsUIManager settings)
    {
        this.settings = settings;
        Behind = new Layer(
            new Shade(new(0x121114, .62f), new(0x121114, 0)).Height(150).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .62f)).Height(120).Pin(start: 0, end: 0, bottom: 0));
        Content = new Layer(
            Bars.Top(this, S.Title, null, Tabs = new Tabs(Tab, S.Graphics, S.Driving, S.Controls, S.Sound, S.Language).Solid()),
            page.Width(560).Pin(start: 48, top: 92, bottom: 64),
            keys,
            CloudButton = new Button(C.Title, () => Canvas!.Open(new CloudSaveUI()), "cloud") { Visible = Garage.GarageOpenings.Instance != null }.Ghost().Pin(end: 48, bottom: 64),
            new Text($"v{typeof(SettingsScreen).Assembly.GetName().Version?.ToString(3)}", new(14, 20, 600)).OnWorld().Pin(end: 48, bottom: 24));
        Tab.Watch(this, Turn);
    }

    void Turn(int tab)
    {
        Rows = tab switch { 0 => Graphics(), 1 => Driving(), 2 => KeysAndButtons.List(), 3 => Sound(), _ => Languages() };
        keys.Clear();
        keys.Add(Bars.Keys((IsList ? Key.Accept : Key.Left, T.KeyChange), (Key.Up, T.KeySelect), (Key.TabLeft, T.KeyPage), (Key.Back, T.KeySave)));
        page.Clear();
        page.Add(new Scroll(Rows).Pad(10).AtLeast(560).Looks(Look.Panel).Pin(start: 0, top: 0));
        if (Canvas != null) Canvas.Focus = First;
    }

    /// Keys and languages: one chooses a row there, and nothing lies beside it.
    bool IsList => Tab.Now is 2 or 4;
    public override bool Press(Key key) => Tabs.Turn(key) || IsList && key is Key.Left or Key.Right && Canvas!.Focus?.IsInside(Rows) == true || base.Press(key);

    // ---- Pages ----

    Column Graphics() => new(
        Choose(S.Quality, data => data.graphicsQuality, settings.SetGraphicsQuality, S.Low, S.Medium, S.High, S.Custom),
        new Rule().Pad(16, 6),
        Choose(S.Shadows, data => data.shadowQuality, settings.SetShadowQuality, S.Off, S.Low, S.Medium, S.High, S.Ultra),
        Choose(S.Textures, data => data.textureQuality, settings.SetTextureQuality, S.Low, S.Medium, S.High),
        Slide(S.Distance, data => data.drawDistance, settings.SetCameraDrawDistance, 400, 1200, metres => $"{metres:0} m", step: 100),
        Slide(S.Scale, data => data.renderScale, settings.SetRenderScale, .4f, 1, part => $"{part * 100:0}%"),
        OnOff(S.Processing, data => data.postProcessing, settings.SetPostProcessing),
        NeedsProcessing(OnOff(S.Occlusion, data => data.ambientOcclusion, settings.SetAO)),
        NeedsProcessing(OnOff(S.Bloom, data => data.bloom, settings.SetBloom)),
        NeedsCard(OnOff(S.Smoothing, data => data.antiAliasing, settings.SetAntiAliasingQuality)),
        // In the order of their speeds, not of their numbers.
        Choose(S.Frames, data => shownRates.IndexOf(data.maxFPS), rate => settings.SetMaxFps(shownRates[rate]), "30", "40", "50", "60"),
        FullScreen());

    /// Remembered with the window's place and not with the record; a key changes it too.
    Setting FullScreen()
    {
        var display = GameHost.Current.Display;
        return OnOff(S.FullScreen, _ => display.IsFullScreen ? 1 : 0, id => display.IsFullScreen = id == 1)
            .Poll(() => display.IsFullScreen, (_, _) => settings.Refreshed.Send());
    }

    Setting NeedsProcessing(Setting row)
    {
        Follow(row, data => row.IsOffered = data.postProcessing == 1);
        return row;
    }

    Setting NeedsCard(Setting row)
    {
        Follow(row, _ => row.IsOffered = GameHost.Current.Stage.CanSample);
        return row;
    }

    static readonly List<int> shownRates = [0, 1, 3, 2];

    Column Driving() => new(
        Choose(S.Gears, data => data.gearType, settings.SetGearType, S.Automatic, S.Manual),
        Slide(S.Steering, SettingsManager.GetControlSensitivityForType, settings.SetControlSensitivity, 0, 1, part => $"{part * 100:0}%"),
        Choose(S.Help, HelpSteps.Of, id => settings.SetDrivingHelp(HelpSteps.All[id].Help), [.. HelpSteps.All.Select(static step => step.Name)]),
        WhyHelp(),
        Choose(S.Units, data => data.unitSystem, settings.SetUnitSystemByIndex, [.. SettingsUIManager.UnitSystemDisplayNames]),
        Choose(S.Traffic, data => data.trafficIntensity switch { < .7f => 0, < .9f => 1, _ => 2 }, id => settings.SetTrafficIntensity(id), S.Low, S.Medium, S.High),
        Slide(S.Rain, data => data.rainChance, settings.SetRainChance, 1, 3, times => string.Create(GameHost.Current.Texts.Culture, $"x{times:0.0}"), step: .1f),
        OnOff(S.Headlights, data => data.dynamicLights, settings.SetDynamicLights),
        new Rule().Pad(16, 6),
        Slide(S.Look, data => data.cabinCameraSensitivity, settings.SetCabinCameraSensitivity, .8f, 2, times => string.Create(GameHost.Current.Texts.Culture, $"x{times:0.0}"), step: .1f),
        OnOff(S.Invert, data => data.invertCabinCameraInput, settings.SetCabinCameraInvert),
        OnOff(S.Turns, data => data.cabinSteeringLook, settings.SetCabinSteeringLook),
        OnOff(S.Hands, data => data.cabinHands, settings.SetCabinHands),
        SeatButton(),
        OnOff(S.TopView, data => data.enableTopViewCamera, _ => settings.ToggleTopViewCameraMode()),
        OnOff(S.HoodView, data => data.enableHoodViewCamera, _ => settings.ToggleHoodViewCameraMode()),
        OnOff(S.WheelView, data => data.enableTireViewCamera, _ => settings.ToggleTireViewCameraMode()));

    /// What the chosen help means.
    Text WhyHelp()
    {
        var why = new Text("", Font.Small).Dim().Fits();
        Follow(why, data => why.Words = HelpSteps.All[HelpSteps.Of(data)].Why);
        why.Pad(16, 0, 12, 8);
        return why;
    }

    /// Only on the road: in the garage nobody sits behind a wheel.
    static Node? SeatButton() => Shell.GameUiManager.Instance == null ? null
        : new Row(16, new Text(S.Seat, new(16, 22, 600)).Fits().Grow(), new Button(S.AdjustSeat, Cab.CabinAdjustPanel.OpenFromSettings, "seat").Small()).Pad(16, 0, 12, 0).Height(48);

    Column Sound() => new(
        Slide(S.Music, data => data.musicVolume, settings.SetMusicVolume, 0, 1, part => $"{part * 100:0}%"),
        Slide(S.Effects, data => data.sfxVolume, settings.SetSfxVolume, 0, 1, part => $"{part * 100:0}%"),
        Slide(S.Truck, data => data.vehicleVolume, settings.SetVehicleVolume, 0, 1, part => $"{part * 100:0}%"),
        new Rule().Pad(16, 6),
        new Environment.MusicFolderSettings());

    Column Languages()
    {
        var rows = new Column();
        for (int i = 0; i < SettingsUIManager.LanguageKeys.Count; i++)
        {
            int own = i;
            var mark = new Sign("check", 20).In(Look.Road);
            var row = new Row(16, new Text(SettingsUIManager.LanguageDisplayNames[i], Font.Strong).Grow(), mark) { Clicked = () => settings.SetLanguageByIndex(own), RingOnEdge = true };
            rows.Add(row.Pad(16, 0).Height(44).Looks(Look.Row.Round(12)));
            Follow(mark, data => mark.Visible = string.Equals(data.language, SettingsUIManager.LanguageKeys[own], StringComparison.OrdinalIgnoreCase));
        }
        return rows;
    }

    // ---- Rows ----

    Setting OnOff(Words name, Func<SettingsData, int> now, Action<int> set) => Choose(name, now, set, S.Off, S.On);

    Setting Choose(Words name, Func<SettingsData, int> now, Action<int> set, params ReadOnlySpan<Words> options)
    {
        var shown = new Live<int>(now(settings.Data!));
        var row = new Setting(name, shown, options);
        shown.Watch(row, chosen => { if (chosen != now(settings.Data!)) set(chosen); });
        Follow(row, data => shown.Now = now(data));
        return row;
    }

    Setting Slide(Words name, Func<SettingsData, float> now, Action<float> set, float from, float to, Func<float, Words> say, float step = 0)
    {
        var number = new Text("");
        var slider = new Slider(0, part => set(from + (to - from) * part)) { Step = step > 0 ? step / (to - from) : .05f };
        var row = new Setting(name, slider, number);
        Follow(row, data =>
        {
            slider.Value = (now(data) - from) / (to - from);
            number.Words = say(now(data));
        });
        return row;
    }

    /// For as long as the part is on the screen.
    void Follow(Node part, Action<SettingsData> show) => part.Arriving(_ =>
    {
        settings.Refreshed.Listen(part, () => show(settings.Data!));
        show(settings.Data!);
    });
}
