using System.Threading.Tasks;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;

namespace Roadmirth.TestDrive;

/// The whole game on the road, without a window: for faults that show only where everything is together. Whoever moves only
/// while somebody looks moves here, too.
sealed class Outing : IDisposable
{
    const double step = 1 / 60d;
    /// As in the picture: whoever is about to come into it is posed already.
    const float soon = 1.05f;

    readonly float detail;

    public Outing(Layout layout, PicturePreset preset, float hour, double? metres = null, string? trailer = null, Action? before = null)
    {
        (Layout, Preset, detail) = (layout, preset, preset switch { PicturePreset.Low => .7f, PicturePreset.Medium => 1, _ => 1.6f });
        Game.Log.Written = Console.Error.WriteLine;
        Game.Assets.Background = work => Task.Run(work);
        Game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)preset);
        DriveShowcases.Begin(Game, layout.Record.Id, metres, trailer, hour, before: before);
        while (Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) Game.Frame(step);
        SkyControllerDataTemplate.Wish = SkyControllerDataTemplate.Clear;
    }

    public GameHost Game { get; } = new();
    public Layout Layout { get; }
    public PicturePreset Preset { get; }
    /// The region's object: places of the plan count from it.
    public Thing Region => Game.Find<RegionLanes>()!.Thing;

    public void Frame(double seconds = step)
    {
        Game.Frame(seconds);
        if (Game.Stage.Eye is not { } eye) return;
        foreach (var body in Game.Stage.Bodies) body.Shown = Level(eye, body);
        foreach (var view in Game.Stage.Models)
        {
            var middle = Vector3.Transform((view.Model.Min + view.Model.Max) / 2, view.Thing.World);
            float radius = Vector3.Distance(view.Model.Min, view.Model.Max) * .6f + .5f + view.Spread;
            view.IsSeen = (view.Views & eye.Sees) != 0 && Vector3.Distance(middle, eye.Thing.WorldPosition) < view.Reach + radius && IsBefore(eye, middle, radius);
        }
    }

    int Level(Camera eye, BodyView body)
    {
        var middle = body.Thing.WorldPosition + Vector3.UnitY;
        float distance = Vector3.Distance(middle, eye.Thing.WorldPosition);
        if ((body.Views & eye.Sees) == 0 || distance >= body.Reaches[^1] * detail * soon || !IsBefore(eye, middle, 3)) return -1;
        int level = 0;
        while (level < body.Reaches.Length - 1 && distance >= body.Reaches[level] * detail) level++;
        return level;
    }

    public bool IsDrawn(Camera eye, BodyView body) => body.Shown >= 0 && Vector3.Distance(body.Thing.WorldPosition + Vector3.UnitY, eye.Thing.WorldPosition) < body.Reaches[^1] * detail;

    /// On the screen, as far as its edges go.
    public static bool IsBefore(Camera eye, Vector3 place, float radius)
    {
        const float wide = 16 / 9f;
        var at = Vector3.Transform(place - eye.Thing.WorldPosition, Quaternion.Conjugate(eye.Thing.WorldRotation));
        float high = MathF.Tan(eye.FieldOfView * MathF.PI / 360);
        return at.Z > -radius && Math.Abs(at.Y) < at.Z * high + radius * MathF.Sqrt(1 + high * high) && Math.Abs(at.X) < at.Z * high * wide + radius * MathF.Sqrt(1 + high * high * wide * wide);
    }

    public void Dispose() => Game.Dispose();
}
