using Roadmirth.Ui;

namespace Roadmirth.Models;

/// A truck's cab around its driver, on an object at the truck's own origin.
public sealed class CabinView(string truck) : Component
{
    /// For what only mirrors see while the player sits inside.
    public const uint InMirrors = 2;

    public ModelView Room { get; } = new(Cabins.Get(truck)) { IsInside = true };
    public ModelView Driver { get; } = new(Models.Driver.Inside) { IsInside = true };
    public Vector3 Eye => Room.Model.Socket("eye")!.Value.At;
    public float Wheel { get; set { field = value; Room.Pose("steering", value * Deg); } }
    public void Show(Dial dial, float value) => Room.Pose("needle " + dial.Name, dial.Pose(value));
    public void Light(string telltale, bool isLit) => Room.Show("telltale " + telltale, isLit);
    public void ShowGear(string name) { }
    public void HoldWheel() { }
    protected override void OnCreated() => Thing.Add(Room);
}
