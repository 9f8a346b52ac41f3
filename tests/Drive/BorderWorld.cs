using Roadmirth.Game.Drive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Regions that have ground only where a truck is put down: at garages, workshops, job sites, and on either side of the
/// border posts.
static class BorderWorld
{
    public static void Register(GameHost game)
    {
        DriveAssets.RegisterVehicles(game);
        game.Layers.Ignore(Layers.Traffic, Layers.BoundaryStopper);
        foreach (var region in RegionRecord.All) game.Assets.Register(region.Id, () => Build(region));
    }

    static Thing Build(RegionRecord region)
    {
        var thing = new Thing(region.Id, RegionMarks.Of(region));
        foreach (var border in region.Borders) Ground(border.StopBox.At);
        foreach (var point in region.SpawnPoints) Ground(new((float)point.X, (float)point.Y, (float)point.Z));
        foreach (var site in region.Sites) Ground(new((float)site.X, (float)site.Y, (float)site.Z), 200);
        foreach (var stop in region.Stops)
            if (stop.Kind is "OwnedGarage" or "ServiceGarage") Ground((stop.Slots ?? stop.Services)![0].At);
        return thing;

        void Ground(Vector3 at, float wide = 90) => thing.Add(new Thing("Ground", new Box(wide, 2, wide)) { Position = at - Vector3.UnitY, Tag = Surfaces.Road });
    }
}
