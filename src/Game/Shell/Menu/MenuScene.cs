using Roadmirth.Game.Environment;
using Roadmirth.Models;

namespace Roadmirth.Game.Shell;

/// Between two drives: a truck stop in the morning, until the garage is built.
static class MenuScene
{
    static readonly Action[] models =
        [() => Fleet.Get("juniper"), () => Fleet.Get("box"), () => Fleet.Get("heron"), () => Works.Get("fuel pump"), () => Works.Get("price board"), () => Works.Get("wind turbine")];

    /// Builds all models in the background, and tells when they are there: on the main thread they would stop the picture.
    public static Func<bool> Prepare(GameHost game)
    {
        int missing = models.Length;
        foreach (var model in models)
            game.Assets.Background(() =>
            {
                try { model(); }
                finally { System.Threading.Interlocked.Decrement(ref missing); }
            });
        return () => System.Threading.Volatile.Read(ref missing) == 0;
    }

    public static void Stage(Scene scene)
    {
        scene.Add(SkyController.Standing(TimeManager.SavedHour));
        scene.Add(new Thing("Ground", Floor.Round(46)) { Position = new(0, 0, -8) });
        scene.Add(new Thing("Hills", Hills.Around(seed: 5)));
        Put(scene, Fleet.Get("juniper"), default, 0);
        Put(scene, Fleet.Get("box"), new(0, 0, -4.26f), 0);
        scene.Add(new Thing("Eye", new MenuEye()));
    }

    public static void Surroundings(Scene scene)
    {
        Put(scene, Fleet.Get("heron"), new(-12, 0, -20), 24);
        Put(scene, Works.Get("fuel pump"), new(11, 0, -13), 90);
        Put(scene, Works.Get("fuel pump"), new(11, 0, -21), 90);
        Put(scene, Works.Get("price board"), new(19, 0, -8), -28);
        foreach (var (x, z, heading) in new[] { (-74f, -165f, 12f), (-18, -205, 4), (48, -190, -9) }) Put(scene, Works.Get("wind turbine"), new(x, 0, z), heading);
    }

    static void Put(Scene scene, Model model, Vector3 at, float heading) =>
        scene.Add(new Thing(model.Name, new ModelView(model)) { Position = at, Angles = new(0, heading, 0) });

    public static void Interface(Scene scene)
    {
        Environment.SceneSounds.AddTo(scene);
        scene.Add(new Thing("Menu", new MenuUIManager(), new Drive.NextDrive()));
    }

    public static void Build(Scene scene)
    {
        Stage(scene);
        Surroundings(scene);
        Interface(scene);
    }

    [Showcase("truck-stop")]
    static void ShowPlace(GameHost game)
    {
        Stage(game.Scenes.Active);
        Surroundings(game.Scenes.Active);
    }

    [Showcase("menu")]
    static void Show(GameHost game) => Build(game.Scenes.Active);
}

/// Looks at the truck and sways a little, like somebody who stands there.
sealed class MenuEye : Component
{
    protected override void OnCreated() => Thing.Add(new Camera { FieldOfView = 32 });

    protected override void OnLateUpdate()
    {
        float time = (float)Clock.RealNow;
        var at = new Vector3(-6.4f + MathF.Sin(time * .21f) * .35f, 1.75f + MathF.Sin(time * .34f) * .05f, 14.5f);
        var way = new Vector3(.9f, 1.75f, -1) - at;
        Thing.Position = at;
        Thing.Angles = new(-MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) * 180 / MathF.PI, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0);
    }
}
