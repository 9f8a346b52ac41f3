using System.Threading;

namespace Roadmirth.Game.Monetization;

/// Has the next film ready: read and built in the background, so that it begins at once wherever it is wanted. Never the
/// same one twice in a row.
sealed class FilmReel : Component
{
    const float rest = 2;
    readonly HashSet<Film> broken = [];
    Film? last;
    FilmSet? next;

    /// Where nobody draws, none is needed.
    public bool IsReady => Game.Stage.Shaders == null ? broken.Count < Film.All.Count : next?.Film.IsSold() == false && Game.Stage.IsFilmReady;

    protected override void OnStart() => Work();

    async Routine Work()
    {
        while (broken.Count < Film.All.Count)
        {
            await Until(() => next?.Film.IsSold() != false && Game.Stage is { Shaders: not null, IsLoading: false });
            End();
            await RealSeconds(rest);
            // the last one's pieces go first: a drive makes no garbage, and they would lie there until he leaves it. Before the first
            // there are none, and all that the menu has just built would be looked through while he watches
            if (last != null) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            await Fetch(Choose());
        }
    }

    Film Choose()
    {
        var others = Film.All.Where(film => film != last && !broken.Contains(film) && !film.IsSold()).ToArray();
        return last = others.Length == 0 ? last! : others[Game.Random.Index(others.Length)];
    }

    async Routine Fetch(Film film)
    {
        Scenery? land = null;
        Exception? mistake = null;
        bool isDone = false;
        Game.Assets.Background(() =>
        {
            try { land = FilmSet.Prepare(film); }
            catch (Exception why) when (why is IOException or InvalidDataException or UnauthorizedAccessException) { mistake = why; }
            Volatile.Write(ref isDone, true);
        });
        await Until(() => Volatile.Read(ref isDone));
        if (land != null) next = new(Game, film, land);
        else
        {
            broken.Add(film);
            Game.Log.Warn($"The film '{film.Id}' can't be shown: {mistake?.Message}");
        }
    }

    public Film Begin()
    {
        next?.Begin();
        return next?.Film ?? Choose();
    }

    public void Advance(float seconds) => next?.Advance(seconds);

    public void End()
    {
        next?.Dispose();
        next = null;
    }

    protected override void OnDestroyed() => next?.Dispose();
}
