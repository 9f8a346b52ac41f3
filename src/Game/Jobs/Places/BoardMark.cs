using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// What offers the jobs of a location: the ground before its board, and a sheet of paper that turns above it.
static class BoardMark
{
    const float high = 5, above = 5.3f, lane = 3.5f, toLane = 6, around = 4, beyond = 8, far = 85;

    /// To the location's object. The ground reaches over the yard's lane and all round the board: whoever halts there can read, too.
    public static Thing? AddTo(Thing location, Place site, Vector3 region)
    {
        if (site.JobBoard is not { } halt || site.JobBoardAt is not { } board) return null;
        float half = (float)halt.Width / 2, wide = half + toLane + lane + around;
        var sign = new Thing("Markers", new MapMarker { Icon = "cargo", Ink = Look.Cream, FromZoom = 1.5f, Title = Words.Of("place.JobBoard").With(site.Name) }, new Thing("Sheet", Sheet(), new SlowTurn(), new Vehicle.StepsAside { Reach = far }));
        var jobs = new JobsTrigger { areaId = site.Id, markers = sign };
        var trigger = new Thing("Jobs", jobs,
            new Box(wide, high, (float)halt.Length + beyond) { Centre = new(site.LaneSide * (wide / 2 - half - around), high / 2, beyond / 2), IsTrigger = true }, sign);
        location.Add(trigger);
        (trigger.WorldPosition, trigger.WorldRotation) = (region + halt.At, Turns.Of(0, (float)halt.Heading));
        sign.WorldPosition = region + board.At + Vector3.UnitY * above;
        var sheets = new ObjectInteractor { Name = J.Board, Does = J.Read, interactIcon = "cargo" };
        sheets.onInteract.Listen(jobs, jobs.Read);
        var touched = ObjectInteractor.Around(sheets, new(3.4f, 3.4f, .5f), new(0, 1.7f, 0));
        location.Add(touched);
        (touched.WorldPosition, touched.WorldRotation) = (region + board.At, Turns.Of(0, (float)board.Heading));
        return trigger;
    }

    static ModelView Sheet()
    {
        var view = new ModelView(Casting.Once("job sheet", Sheet)) { CastsShadow = false, Reach = far };
        view[Slot.Paint] = new(Look.Road.AsVector(), .1f, Glow: .3f);
        return view;
    }

    /// On a clipboard, with three lines on either side.
    static void Sheet(Forge f)
    {
        f.Keep = true;
        f.Smooth = 1;
        f.With(Slot.Paint);
        f.Box(Vector3.Zero, new(1.15f, 1.5f, .12f), .05f);
        f.With(Slot.Dark);
        f.Box(new(0, .74f, 0), new(.5f, .2f, .24f), .05f);
        for (int i = 0; i < 3; i++) f.Box(new(i == 2 ? -.14f : 0, .3f - i * .32f, 0), new(i == 2 ? .5f : .78f, .1f, .15f), .01f);
    }
}
