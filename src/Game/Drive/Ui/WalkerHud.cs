using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// On foot there is nothing to read but the way back, and how one looks around until he has.
public sealed class WalkerHud : Layer
{
    const float line = 48;
    public const float High = 2 * line;
    static readonly Font words = new(17, 24, 700);

    public WalkerHud()
    {
        Visible = false;
        var look = new Row(12, new Sign("hand").In(Look.Cream2), new Text(Words.Of("foot.look"), words).Fits().Grow()).Height(line)
            .Poll(static () => GameHost.Current.Input.Device.Now == Device.Keyboard && !PointerWatch.IsTouched && Walker is { HasLookedAround: false }, static (row, isNew) => row.Visible = isNew);
        Add(new Column(0, look, new Row(12, new Sign("truck").In(Look.Cream2), new Text(Words.Of("control.cab.back"), words).Fits().Grow(), KeyHint.Cap(Controls.Cab)).Height(line))
            .Pad(20, 0, 14, 0).Looks(Look.SmallHud).Pin(0, 0, 0));
        this.Size(376, High).Untouchable();
    }

    static Walker? Walker => VehicleManager.Instance?.ActiveVehicle?.firstPersonController?.Get<Walker>();
}
