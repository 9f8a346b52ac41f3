using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// A town on the menu's map: opens its board. It has a star if a special job waits there.
public sealed class WorldJobLocationPin : Layer
{
    static readonly Font font = new(14, 18, 700);
    static readonly Skin look = new(new Paint { Fill = new(0x1C1B1F, .94f), Radius = 10, Line = Look.Line, LineWidth = 1 })
    {
        Hover = new Paint { Fill = Look.Asphalt3, Radius = 10, Line = Look.Line, LineWidth = 1 },
        Chosen = new Paint { Fill = Look.Road, Radius = 10, Ink = Look.OnRoad },
    };
    readonly JobPanelUI jobPanel;

    /// Where the town lies on the plan.
    public Vector2 At { get; }
    public string regionID { get; }

    public WorldJobLocationPin(JobPanelUI jobPanel, string regionID, Vector2 at)
    {
        (this.jobPanel, this.regionID, At, Clicked) = (jobPanel, regionID, at, OnPinPressed);
        var sign = new Sign("pin", 16);
        Add(new Row(6, sign, new Text(regionID, font).Whole()));
        this.Pad(10, 0, 12, 0).Height(30).Looks(look).Follow(jobPanel.currentRegionID, static (pin, open) => pin.Chosen = open == pin.regionID);
        sign.Poll(() => jobPanel.Special.Contains(regionID), static (sign, has) => sign.Icon = Icon.Named(has ? "star" : "pin"));
    }

    public void OnPinPressed() => jobPanel.OpenForRegion(regionID);
}
