namespace Roadmirth.Game.Drive;

/// The speed that is held, beside the gear; its lamp says what it is. Red for a moment when he asks for it too early.
static class CruiseChip
{
    static readonly Font words = new(16, 20, 800, 0, true);

    public static Node For(TruckCruiseControlController cruise)
    {
        var (sign, text) = (new Sign("cruise", 20), new Text("", words).Whole());
        return new Row(6, sign, text).Pad(8, 0).Height(28).Looks(Look.Gear).Poll(() => (cruise.ShownSpeed, cruise.IsRefused), (chip, now) =>
        {
            chip.Visible = now.ShownSpeed > 0 || now.IsRefused;
            text.Words = now.ShownSpeed > 0 ? SpeedGauage.Speed(now.ShownSpeed, SpeedGauage.IsInMiles).ToString(System.Globalization.CultureInfo.InvariantCulture) : "";
            (sign.Visible, text.Visible) = (now.ShownSpeed <= 0, now.ShownSpeed > 0);
            sign.Ink = text.Ink = now.IsRefused ? Look.Bad : Look.Good;
        });
    }
}
