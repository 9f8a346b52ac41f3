using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Monetization;

/// A film on the stage: a small game of its own beside the player's, with its own sky and clock. His world stands still
/// meanwhile, and nothing of it is seen or moved.
sealed class FilmSet : IDisposable
{
    readonly GameHost player, game;
    readonly Film film;
    readonly FilmRig rig;
    readonly Camera eye = new() { Rank = 1 };
    readonly Thing place;
    float time;

    public Film Film => film;

    /// What takes long, on any thread.
    public static Scenery Prepare(Film film)
    {
        FilmRig.Prepare(film);
        _ = film.Layout;
        return SceneryFile.Read(film.Land)();
    }

    public FilmSet(GameHost player, Film film, Scenery land)
    {
        (this.player, this.film) = (player, film);
        game = player.Beside();
        game.Log.Written = player.Log.Written;
        using var here = game.Enter();
        game.Add(SkyController.Standing(film.Hour));
        game.Add(new Thing("Land", land) { Position = film.Middle });
        rig = new(film);
        game.Add(rig.Truck);
        if (rig.Trailer != null) game.Add(rig.Trailer);
        foreach (var thing in film.Adds(film)) game.Add(thing);
        game.Add(place = new("Eye", eye));
        Show();
        player.Stage.Film = game.Stage;
    }

    public void Begin()
    {
        // a garage's picture is drawn with other shaders than the road's: a film takes those that are there
        using (game.Enter()) if (player.Stage.Hall != null) game.Add(new Thing("Hall", new Hall(1, 1, 1)) { Position = new(0, -900, 0) });
        Advance(0);
        player.Stage.FilmOrder = Order.Advert;
    }

    public void Advance(float seconds)
    {
        time += seconds;
        Show();
        (game.Stage.Settings, game.Stage.Window) = (player.Stage.Settings, player.Stage.Window);
        game.Frame(seconds);
    }

    void Show()
    {
        float passed = 0;
        var shot = film.Shots[^1];
        foreach (var next in film.Shots)
        {
            if (time < passed + next.Seconds) { shot = next; break; }
            passed += next.Seconds;
        }
        rig.Put(shot.TruckAt(time - passed));
        (place.Position, place.Rotation, eye.FieldOfView) = shot.EyeAt(film, time - passed);
    }

    public void Dispose()
    {
        if (player.Stage.Film == game.Stage) (player.Stage.Film, player.Stage.FilmOrder) = (null, null);
        game.Dispose();
    }
}
