using System.Diagnostics;
using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// Does ahead of time what would make the first pictures of a drive stutter. While loading it takes its time, later
/// only a little of each frame, for regions that come into reach.
sealed class Preparations(Gpu gpu, Painter painter, Meshes meshes, Programs programs)
{
    const double WhileLoading = 25, WhilePlaying = .6;
    /// While playing, so many pieces of scenery are looked at in each frame: all of them within three seconds.
    const int Few = 60;
    /// And so many models.
    const int Some = 6;
    Rehearsal? rehearsal = new();
    PictureSettings? rehearsed;
    int scenery, chunk, known, model;
    bool knowsHall, isReady;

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
            for (var hall = Rehearsal.InHall(); !hall.IsOver;) hall.Play(painter, stage.Settings, stage.Log, width, height, target);
        }
        float copied = Copy(stage, height, stage.IsLoading ? WhileLoading : WhilePlaying);
        Meet(stage, stage.IsLoading ? WhileLoading : WhilePlaying);
        if (stage.MustTidy) Settle(stage);
        stage.Prepared = !stage.IsLoading ? 1 : rehearsal == null ? .5f + copied / 2 : rehearsal.Done / 2;
    }

    void Settle(Stage stage)
    {
        stage.MustTidy = false;
        knowsHall &= stage.Hall != null;
        programs.Leave((stage.Hall == null ? Look.Hall : 0) | (Quality.Of(stage.Settings.Preset).IsFine ? 0 : Look.Fine) | (stage.Settings.Effects ? 0 : Look.Hdr));
        meshes.Tidy();
        gpu.Tidy();
        SKGraphics.PurgeResourceCache();
        DriverMemory.Return();
    }

    /// Goes round all scenery, a step a frame: sends to the card what is near the eye, and takes back what lies far behind.
    /// Gives the share that has been looked at once.
    float Copy(Stage stage, int height, double milliseconds)
    {
        if (known != stage.Sceneries.Count) (known, scenery, chunk, isReady) = (stage.Sceneries.Count, 0, 0, false);
        if (stage.Eye is not { } eye) return 0;
        var quality = Quality.Of(stage.Settings.Preset).For(height);
        long start = Stopwatch.GetTimestamp();
        for (int looked = 0; scenery < stage.Sceneries.Count; scenery++, chunk = 0)
        {
            var all = stage.Sceneries[scenery];
            Matrix4x4.Invert(all.Thing.World, out var inward);
            var from = Vector3.Transform(eye.Thing.WorldPosition, inward);
            for (; chunk < all.Chunks.Count; chunk++)
            {
                if (isReady && looked++ > Few || Stopwatch.GetElapsedTime(start).TotalMilliseconds > milliseconds) return isReady ? 1 : (scenery + chunk / (float)all.Chunks.Count) / known;
                var piece = all.Chunks[chunk];
                for (int level = 0; level < piece.Levels.Length; level++)
                    if (piece.Levels[level] is not { } mesh) continue;
                    else if (SceneryGatherer.IsNear(piece, level, from, quality)) meshes.Send(mesh);
                    else meshes.Leave(mesh);
            }
            foreach (var prop in all.Props.Keys) foreach (var mesh in prop.Levels) meshes.Send(mesh);
        }
        (scenery, isReady) = (0, true);
        return 1;
    }

    /// Goes round all models, a few a frame: a cab, a train or a digger has a hundred meshes, which one glance would ask for at once.
    void Meet(Stage stage, double milliseconds)
    {
        int finest = Quality.Of(stage.Settings.Preset).Finest;
        long start = Stopwatch.GetTimestamp();
        for (int looked = stage.IsLoading ? 0 : Math.Max(0, stage.Models.Count - Some); looked < stage.Models.Count; looked++, model++)
        {
            model %= stage.Models.Count;
            var view = stage.Models[model];
            var levels = view.Model.Levels;
            for (int level = view.IsInside || view.IsOwn ? 0 : Math.Min(finest, levels.Length - 1); level < levels.Length; level++)
                foreach (var piece in levels[level].Pieces)
                {
                    if (piece.Mesh.Copy != null) continue;
                    if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > milliseconds) return;
                    meshes.Get(piece.Mesh);
                }
        }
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
