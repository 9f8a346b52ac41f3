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
    /// In heavy rain.
    const int mostDrops = 30;

    readonly Picture picture = new(wide, high);
    Thing? eye { get => field.IfAlive; set; }
    int drops { get; set => Change(ref field, value, Spoils.Picture); }

    static Atmosphere Air => GameHost.Current.Stage.Air;

    public RearView()
    {
        this.Size(wide, high).Untouchable();
        this.Poll(static () => VehicleManager.Instance?.ActiveVehicle?.ve?.IsPlayerInside == true, static (view, isInside) => view.Show(isInside));
        this.Poll(static () => (int)(mostDrops * Math.Clamp(Air.Rain * Air.Open, 0, 1)), static (view, drops) => view.drops = drops);
    }

    public void Show(bool isShown)
    {
        eye?.Destroy();
        Visible = isShown;
        if (!isShown || GameHost.Current.Find<TrailerSpawner>()?.CurrentTrailer?.Get<Trailer>() is not { } trailer) return;
        eye = new("Rear view", new Camera { Into = picture, Every = 2, Rank = -10, FieldOfView = lens, ThingsUntil = sight }) { Position = tail, Angles = new(down, 180, 0) };
        trailer.parkingPivot.Add(eye);
    }

    protected override void Draw(Pen pen)
    {
        pen.Window(picture, new(0, 0, Place.Width, Place.Height), new Vector2(wide, high) / 2, 1, radius: Look.Hud.Rest.Radius, isMirrored: true);
        for (int i = 0; i < drops; i++) DrawDrop(pen, i);
    }

    /// From right above one hardly sees that the ground is wet, but each drop on the camera's glass shows the yard small and upside down.
    void DrawDrop(Pen pen, int number)
    {
        const float least = 2.5f, more = 9.5f, small = .22f;
        // spread evenly, but in no rows; few are large
        float size = number * .618f % 1, half = least + more * size * size * size;
        var at = new Vector2(.04f + .92f * (number * .7549f % 1), .06f + .88f * (number * .5698f % 1)) * new Vector2(wide, high);
        var drop = new Rect(at.X - half, at.Y - half, 2 * half, 2.2f * half);
        pen.Window(picture, drop, at with { X = wide - at.X }, small, MathF.PI, half, isMirrored: true);
        pen.Box(drop, new Paint { Radius = half, Top = new(0x101418, .25f), Bottom = new(0xE4EEF6, .45f) });
    }
}
