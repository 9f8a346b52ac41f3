using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// Who backs in from the cab doesn't see the bay: his trailer hides it. A camera at its tail does.
sealed class RearView : Drawn
{
    const int wide = 376, high = 200;
    /// From where a parked trailer is measured to its tail, and up to where a camera is out of the way.
    static readonly Vector3 tail = new(0, 3.1f, -6.3f);
    /// Down to the ground below it: the bay's end and its posts are seen until the trailer stands there.
    const float lens = 84, down = 42, sight = 120;

    readonly Picture picture = new(wide, high);
    Thing? eye { get => field.IfAlive; set; }

    public RearView()
    {
        this.Size(wide, high).Untouchable();
        this.Poll(static () => VehicleManager.Instance?.ActiveVehicle?.ve?.IsPlayerInside == true, static (view, isInside) => view.Show(isInside));
    }

    public void Show(bool isShown)
    {
        eye?.Destroy();
        Visible = isShown;
        if (!isShown || GameHost.Current.Find<TrailerSpawner>()?.CurrentTrailer?.Get<Trailer>() is not { } trailer) return;
        eye = new("Rear view", new Camera { Into = picture, Every = 2, Rank = -10, FieldOfView = lens, ThingsUntil = sight }) { Position = tail, Angles = new(down, 180, 0) };
        trailer.parkingPivot.Add(eye);
    }

    protected override void Draw(Pen pen) => pen.Window(picture, new(0, 0, Place.Width, Place.Height), new Vector2(wide, high) / 2, 1, radius: Look.Hud.Rest.Radius, isMirrored: true);
}
