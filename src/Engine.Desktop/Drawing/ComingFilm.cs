using System.Diagnostics;

namespace Roadmirth.Engine.Desktop;

/// Brings what a film shows to the card before it begins, a little in each frame, and frees it as soon as it is over: the
/// pieces of its land belong to nobody else.
sealed class ComingFilm(Meshes meshes, Pictures pictures)
{
    const double Milliseconds = 1;
    Stage? film;
    IEnumerator<Mesh>? rest;
    readonly List<Mesh> land = [];
    readonly List<Picture> maps = [];

    public void GoOn(Stage stage)
    {
        if (film != stage.Film) Change(stage.Film);
        stage.IsFilmReady = film != null && rest == null;
        if (rest == null) return;
        long start = Stopwatch.GetTimestamp();
        while (rest.MoveNext())
        {
            meshes.Get(rest.Current);
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > Milliseconds) return;
        }
        rest = null;
    }

    void Change(Stage? next)
    {
        foreach (var mesh in land) meshes.Free(mesh);
        foreach (var map in maps) pictures.Free(map);
        land.Clear();
        maps.Clear();
        film = next;
        rest = next == null ? null : All(next).GetEnumerator();
    }

    IEnumerable<Mesh> All(Stage film)
    {
        foreach (var scenery in film.Sceneries.ToArray())
        {
            foreach (var mesh in scenery.Chunks.SelectMany(static chunk => chunk.Levels).OfType<Mesh>().Concat(scenery.Grid.Props.SelectMany(static prop => prop.Levels)))
            {
                land.Add(mesh);
                yield return mesh;
            }
            if (scenery.Map is not { } map) continue;
            maps.Add(map);
            pictures.Get(map, film.Settings.MipLimit);
        }
        foreach (var view in film.Models.ToArray())
            foreach (var level in view.Model.Levels)
                foreach (var piece in level.Pieces) yield return piece.Mesh;
    }
}
