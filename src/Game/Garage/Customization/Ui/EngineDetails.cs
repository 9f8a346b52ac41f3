/*
 * Shows the figures of the chosen engine in a panel. The constructor lays out the texts once, and
 * Bind only changes their words and what is visible.
 */
namespace Roadmirth.Game.Garage;

/// What the chosen engine can do.
public sealed class EngineDetails : Layer
{
    static readonly Font value = new(18, 24, 700, 0, true);

    public Text engineNameText { get; } = new Text("", Font.Head).Fits();
    public Text enginePowerText { get; } = new Text("", value).Fits();
    public Text engineTorqueText { get; } = new Text("", value).Fits();
    public Text topSpeedText { get; } = new Text("", value).Fits();
    readonly Text uphill = new Text("", value).Fits(), fuel = new Text("", value).Fits();
    /// <summary>
    /// Kept so that Bind can hide climbing and fuel together: both go when climbsMore is zero or
    /// less, even if burnsMore has a value.
    /// </summary>
    readonly Node change;

    public EngineDetails()
    {
        Add(new Column(14, engineNameText, Fact(C.PowerIs, enginePowerText), Fact(C.TorqueIs, engineTorqueText), Fact(C.SpeedIs, topSpeedText),
            change = new Row(16, Fact(C.UphillIs, uphill).Grow(), Fact(C.FuelIs, fuel).Grow())));
        this.Pad(18).Looks(Look.Panel);
    }

    /// <summary>
    /// A small dim caption above its value. The caller keeps the text node, so its words can change
    /// later.
    /// </summary>
    static Node Fact(Words says, Text shows) => new Column(0, new Text(says, Font.Small).Dim().Fits(), shows);

    /// Hidden for whatever isn't an engine.
    public void Bind(CustomizationItemData? itemData)
    {
        // Set before the return below, so that null or another kind of item hides the panel
        // instead of leaving the last engine on show.
        Visible = itemData is { itemType: CustomizationItemType.EngineUpgrade, engineUpgrade: not null };
        if (itemData?.engineUpgrade is not { } engine) return;
        engineNameText.Words = string.IsNullOrWhiteSpace(engine.fullEngineName) ? itemData.displayName : engine.fullEngineName;
        enginePowerText.Words = C.Power.With(engine.powerHP, engine.powerKW);
        engineTorqueText.Words = C.Torque.With(engine.torqueNm);
        topSpeedText.Words = Shell.UnitFormatter.FormatSpeedFromKmh(engine.topSpeedKmh, "0");
        (uphill.Words, fuel.Words, change.Visible) = (C.More.With(engine.climbsMore), C.More.With(engine.burnsMore), engine.climbsMore > 0);
    }
}
