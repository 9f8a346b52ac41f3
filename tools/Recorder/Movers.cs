using System.Globalization;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Recorder;

/// Where other vehicles, people, animals and mirrors are in a picture. What is new there is their own motion, as long as they were there
/// before and show as many details as then. The player's rig stands still in the picture: it explains nothing.
sealed class Movers(GameHost game)
{
    const float margin = .02f; // of the picture: their shade on the road
    const float still = .01f; // metres from picture to picture
    readonly Roster<Component, (Vector3 At, int Level)> before = new();
    readonly List<Vector4> boxes = [];

    /// Left, top, right and bottom of each, as shares of the picture. Ask after every picture.
    public IReadOnlyList<Vector4> Look()
    {
        const float wide = .5f, tall = 1.9f;
        boxes.Clear();
        foreach (var view in game.Stage.Models)
            if (!view.IsInside && !view.IsOwn) See(view, view.IsSeen ? view.Shown.Level : -1, view.Bounds);
        foreach (var body in game.Stage.Bodies)
            if (!body.IsInside && body.Thing.WorldPosition is var feet) See(body, body.Shown, (feet - new Vector3(wide, 0, wide), feet + new Vector3(wide, tall, wide)));
        // mirrors and screens show a new picture now and then only
        foreach (var pane in game.Stage.Panes)
            if (pane.IsInside && pane.Shines > 0 && Box(Room(pane)) is { } box) boxes.Add(box);
        return boxes;
    }

    static (Vector3, Vector3) Room(Pane pane)
    {
        var (right, up) = (Vector3.Transform(Vector3.UnitX, pane.Thing.WorldRotation) * pane.Width / 2, Vector3.Transform(Vector3.UnitY, pane.Thing.WorldRotation) * pane.Height / 2);
        var (middle, reach) = (pane.Thing.WorldPosition, Vector3.Abs(right) + Vector3.Abs(up));
        return (middle - reach, middle + reach);
    }

    /// What passes behind the eye may still throw its shadow before it.
    void See(Component one, int level, (Vector3 Min, Vector3 Max) room)
    {
        var (at, isKnown) = (one.Thing.WorldPosition, before.TryGet(one, out var last));
        before[one] = (at, level);
        if (!isKnown || Vector3.Distance(last.At, at) <= still || IsOfTheRig(one.Thing)) return;
        bool isSeen = level >= 0 && last.Level >= 0;
        if (isSeen && level != last.Level) return;
        if (isSeen && Box(room) is { } body) boxes.Add(body);
        if (Box(Shadow(room)) is { } shadow) boxes.Add(shadow);
    }

    /// On even ground.
    (Vector3 Min, Vector3 Max) Shadow((Vector3 Min, Vector3 Max) room)
    {
        const float longest = 40;
        var toSun = game.Stage.Air.ToSun;
        var aside = new Vector3(-toSun.X, 0, -toSun.Z) * Math.Min((room.Max.Y - room.Min.Y) / Math.Max(toSun.Y, .01f), longest);
        return (room.Min + Vector3.Min(aside, Vector3.Zero), room.Max with { Y = room.Min.Y } + Vector3.Max(aside, Vector3.Zero));
    }

    static bool IsOfTheRig(Thing thing)
    {
        for (var part = VehicleManager.Instance?.ActiveVehicle?.vc; part != null; part = part.Hitch?.Trailer?.Vehicle) if (part.Thing.Holds(thing)) return true;
        return false;
    }

    Vector4? Box((Vector3 Min, Vector3 Max) room)
    {
        var (eye, window) = (game.Stage.Eye!, new Vector2(game.Stage.Window.Width, game.Stage.Window.Height));
        var (min, max, isAhead) = (new Vector2(float.MaxValue), new Vector2(float.MinValue), false);
        for (int corner = 0; corner < 8; corner++)
        {
            var at = eye.ToWindow(new((corner & 1) == 0 ? room.Min.X : room.Max.X, (corner & 2) == 0 ? room.Min.Y : room.Max.Y, (corner & 4) == 0 ? room.Min.Z : room.Max.Z));
            isAhead |= at.Z > 0;
            (min, max) = (Vector2.Min(min, new(at.X, at.Y)), Vector2.Max(max, new(at.X, at.Y)));
        }
        (min, max) = (Vector2.Max(min / window - new Vector2(margin), Vector2.Zero), Vector2.Min(max / window + new Vector2(margin), Vector2.One));
        return isAhead && min.X < max.X && min.Y < max.Y ? new(min, max.X, max.Y) : null;
    }

    // ---- Beside a film, a line for each picture ----

    public static string Line(IEnumerable<Vector4> boxes) =>
        string.Join(' ', boxes.Select(static box => string.Create(CultureInfo.InvariantCulture, $"{box.X:0.###},{box.Y:0.###},{box.Z:0.###},{box.W:0.###}")));

    public static Vector4[] Boxes(string line) => [.. line.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(static box => box.Split(',').Select(static side => float.Parse(side, CultureInfo.InvariantCulture)).ToArray()).Select(static sides => new Vector4(sides))];
}
