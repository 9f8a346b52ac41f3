using System.Threading.Tasks;

namespace Roadmirth.World;

/// For looking around while somebody edits a region: its lanes on demand, and the region anew when its file changes.
sealed class RegionWatch(string id) : Component
{
    static readonly Engine.Control lanes = new("Lanes", [Scan.L]);
    readonly string file = Content.File($"regions/{id}.json");
    DateTime seen;

    Thing? Shown { get => field.IfAlive; set; }
    Thing? Overlay { get => field.IfAlive; set; }
    Layout? layout;

    public void Show(Region region)
    {
        Shown?.Destroy();
        Overlay?.Destroy();
        Thing.Add(Shown = region.NewThing());
        layout = region.Layout;
    }

    protected override void OnStart()
    {
        seen = File.GetLastWriteTimeUtc(file);
        Game.Input[lanes].Pressed.Listen(this, ShowLanes);
        Follow();
    }

    void ShowLanes()
    {
        if (Overlay is { } old) old.Destroy();
        else if (layout != null) Thing.Add(Overlay = new Thing("Lanes", LaneRibbons.Of(layout)));
    }

    async Routine Follow()
    {
        while (true)
        {
            await RealSeconds(1);
            var now = File.GetLastWriteTimeUtc(file);
            if (now == seen) continue;
            seen = now;
            var errors = new List<ContentError>();
            var record = new ContentReader(Content.Folder).All<RegionRecord>(errors).GetValueOrDefault(id);
            foreach (var error in errors) Game.Log.Warn(error.ToString());
            if (record == null || errors.Count > 0) continue;
            var building = Task.Run(() => new Region(record, RegionUse.Seen));
            await Until(() => building.IsCompleted);
            if (building.IsCompletedSuccessfully) Show(building.Result);
            else Game.Log.Warn($"The region can't be built: {building.Exception?.InnerException?.Message}");
        }
    }
}

/// All lanes as bright ribbons over the road: green where one drives on, orange through junctions.
static class LaneRibbons
{
    public static Scenery Of(Layout layout)
    {
        var scenery = new Scenery();
        foreach (var part in LaneGraphBuilder.Build(layout, withYards: true).Links.Chunk(40))
        {
            var mesh = new MeshBuilder { Shine = 1 };
            foreach (var link in part)
            {
                var colour = Hex(link.Kind switch { LinkKind.Lane or LinkKind.Yard => 0x48D070u, LinkKind.Turn => 0xFF9A30u, _ => 0x40B0F0u });
                for (int i = 0; i + 1 < link.Points.Length; i += 2)
                {
                    int j = Math.Min(i + 2, link.Points.Length - 1);
                    Vector3 a = new(link.Points[i].X, link.Heights[i] + .3f, link.Points[i].Y), b = new(link.Points[j].X, link.Heights[j] + .3f, link.Points[j].Y);
                    if (Vector3.DistanceSquared(a, b) < .01f) continue;
                    var side = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X)) * .3f;
                    mesh.Face(Vector3.UnitY, colour, a - side, a + side, b);
                }
            }
            scenery.Chunks.Add(new(Engine.Ground.Solid, [mesh.ToMesh()], [2000]));
        }
        return scenery;
    }
}
