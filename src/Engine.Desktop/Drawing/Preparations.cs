using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Does ahead of time what would make the first pictures of a drive stutter. While loading it takes its time, later
/// only a little of each frame, for regions that come into reach.
sealed class Preparations(Gpu gpu, Painter painter, Meshes meshes, Programs programs)
{
    const double WhileLoading = 25, WhilePlaying = .6;
    Rehearsal? rehearsal = new();
    PictureSettings? rehearsed;
    int scenery, chunk, known;
    bool knowsHall;

    public void GoOn(Stage stage, int width, int height, uint target)
    {
        stage.CanSample = !gpu.IsSoftware;
        if (stage.IsLoading && rehearsed != stage.Settings)
        {
            rehearsal ??= new();
            rehearsal.Play(painter, stage.Settings, stage.Log, width, height, target);
            if (rehearsal.IsOver) (rehearsed, rehearsal) = (stage.Settings, null);
            if (rehearsal == null) stage.Suggested ??= Judge(width, height, target);
        }
        else if (!knowsHall && stage is { Eye: null, Canvases.Count: > 0 })
        {
            // nothing is seen yet but the game's name: time for what the menu needs
            knowsHall = true;
            new Rehearsal(new Hall(20, 6, 20) { DoorOpen = 4 }).Play(painter, stage.Settings, stage.Log, width, height, target);
        }
        float copied = Copy(stage, stage.IsLoading ? WhileLoading : WhilePlaying);
        if (stage.MustTidy) Settle(stage);
        stage.Prepared = !stage.IsLoading ? 1 : rehearsal == null ? .5f + copied / 2 : rehearsal.Done / 2;
    }

    void Settle(Stage stage)
    {
        stage.MustTidy = false;
        if (stage.Hall == null)
        {
            programs.LeaveHall();
            knowsHall = false;
        }
        meshes.Tidy();
        gpu.Tidy();
        DriverMemory.Return();
    }

    /// Sends meshes to the card until the time is up. Gives the share that is there.
    float Copy(Stage stage, double milliseconds)
    {
        if (known != stage.Sceneries.Count) (known, scenery, chunk) = (stage.Sceneries.Count, 0, 0);
        long start = Stopwatch.GetTimestamp();
        for (; scenery < stage.Sceneries.Count; scenery++, chunk = 0)
        {
            var all = stage.Sceneries[scenery];
            for (; chunk < all.Chunks.Count; chunk++)
            {
                if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > milliseconds) return (scenery + chunk / (float)all.Chunks.Count) / known;
                foreach (var mesh in all.Chunks[chunk].Levels) if (mesh != null) meshes.Send(mesh);
            }
            foreach (var prop in all.Props.Keys) foreach (var mesh in prop.Levels) meshes.Send(mesh);
        }
        return 1;
    }

    /// Draws the finest picture a few times.
    PicturePreset Judge(int width, int height, uint target)
    {
        double Time(PictureSettings settings)
        {
            var trial = new Rehearsal();
            double best = double.MaxValue;
            while (!trial.IsOver)
            {
                long start = Stopwatch.GetTimestamp();
                trial.Play(painter, settings, null, width, height, target);
                gpu.Gl.Finish();
                best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            return best;
        }
        // an empty scene takes about a third of a full one
        return Time(PictureSettings.High) < 5 ? PicturePreset.High : Time(PictureSettings.Medium) < 5 ? PicturePreset.Medium : PicturePreset.Low;
    }
}
