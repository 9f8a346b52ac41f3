namespace Roadmirth.Game.Shell;

/// Shows the game's name for a moment, while the next scene is being built behind it.
public sealed class SplashScreenManager : Component
{
    readonly CanvasView view = new() { Order = Order.Menu };

    public string? NextSceneName { get; init; } = GameScenes.Menu;
    public int FallbackSceneIndex { get; init; } = 1;
    public float MinimumSplashTime { get; init; } = 2;
    public bool UseLoadingManager { get; init; } = true;

    /// Long work for the next scene, begun at once; says whether it is done.
    public Func<GameHost, Func<bool>>? Preparation { get; init; }

    protected override void OnCreated()
    {
        Thing.Add(view);
        view.Canvas.Open(new Page(GraphicsPresets.IsMeasured(Game) ? new MinimalLogoIntro() : new StudioLogoIntro())); // the first start takes longer
    }

    protected override void OnStart()
    {
        Go();
        ChoosePicture();
    }

    /// Only the first start takes the time, and only where one look at the graphics card doesn't tell.
    async Routine ChoosePicture()
    {
        await NextFrame;
        GraphicsPresets.KeepSuggested(Game);
        Game.Stage.Settings = SettingsManager.GetPicture(GameSettingsService.Load());
        Game.Stage.IsLoading |= !GraphicsPresets.IsMeasured(Game);
    }

    async Routine Go()
    {
        double end = Clock.RealNow + MinimumSplashTime;
        var loader = UseLoadingManager ? LoadingManager.Instance : null;
        bool hasNext = !string.IsNullOrWhiteSpace(NextSceneName);
        if (Preparation?.Invoke(Game) is { } isDone)
        {
            ShaderWarmup.RunAsync(); // there is time now
            while (!isDone()) await NextFrame;
        }
        if (hasNext) loader.IfAlive?.Prepare(NextSceneName!);
        while (Clock.RealNow < end) await NextFrame;

        if (hasNext && loader.IfAlive is { } manager) await manager.LoadSceneAsync(NextSceneName!);
        else if (hasNext) Game.Scenes.Load(NextSceneName!);
        else if (FallbackSceneIndex >= 0 && FallbackSceneIndex < Game.Scenes.Names.Count) Game.Scenes.Load(Game.Scenes.Names[FallbackSceneIndex]);
        else Game.Log.Error("[SplashScreenManager] No valid next scene configured.");
    }

    [Showcase("studio-logo")]
    static void Lively(GameHost game) => Show(game, new StudioLogoIntro());
    [Showcase("studio-logo-calm")]
    static void Calm(GameHost game) => Show(game, new MinimalLogoIntro());

    static void Show(GameHost game, LogoIntro maker)
    {
        Environment.SceneSounds.AddTo(game.Scenes.Active);
        game.Add(new CanvasView()).Canvas.Open(new Page(maker));
    }

    sealed class Page : Screen
    {
        static readonly Font name = new(88, 96, 800, -.035f);

        public Page(LogoIntro maker)
        {
            Behind = new Shade(new(0x2A2523), new(0x151416));
            Content = new Layer(
                new Column(18, new Text("Roadmirth", name).Whole(), new LaneBar { Value = 1 }.Size(120, 8)).Aligned(Align.Center).Pin(),
                maker.Pin(bottom: 56));
        }

        public override bool HidesWorld => true;
        public override bool Press(Key key) => true;
    }
}
