using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Until one can cross the borders, their booms stay down: the player's rig doesn't get past, traffic does.
public static class ClosedBorders
{
    const float wide = 26, high = 5, thick = .6f, beyond = 2;

    /// For the region's object.
    public static Thing Of(RegionRecord region)
    {
        var all = new Thing("Closed borders");
        foreach (var border in region.Borders.Where(border => border.Closed == null))
        {
            var turn = Turns.Of(0, (float)border.StopBox.Heading);
            all.Add(new Thing(border.Id, new Box(wide, high, thick))
            {
                Position = border.StopBox.At + Vector3.Transform(new(0, high / 2, (float)border.StopBox.Length / 2 + beyond), turn), Rotation = turn, Layer = Layers.BoundaryStopper,
            });
        }
        return all;
    }
}
