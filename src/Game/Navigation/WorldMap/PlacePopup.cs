namespace Roadmirth.Game.Navigation;

/// What can be done with a place on the map.
public sealed class PlacePopup : Layer
{
    const float wide = 296, above = 44, rim = 12; // above the place's middle; from the map's edge
    readonly Text title = new Text("", Font.Strong).Lines(2), kind = new Text("", Font.Small).Dim().Lines(2), hint = new Text(M.Busy, Font.Small).Dim().Lines(2),
        sale = new Text("", Font.Small).Lines(2), terms = new Text("", Font.Small).Lines(2);
    readonly Node close;

    public Button SetGpsButton { get; }

    public PlacePopup(Action lead, Action leave)
    {
        close = new Layer(new Sign("close", 16).In(Look.Cream2).Pin()) { Clicked = leave }.Size(28, 28).Looks(Look.Row.Round(8));
        Add(new Column(12, new Column(2, new Row(8, title.Grow(), close), kind, sale, terms, hint), SetGpsButton = new Button(M.SetGps, lead, "locate").Small()).Pad(16, 14, 16, 16));
        this.Width(wide).Looks(Look.Tray).Pin(start: 0, top: 0).Unmirrored();
        Visible = false;
    }

    public void Open(Words place, Words? what, PlaceForSale? offer, bool mayLead)
    {
        (sale.Visible, terms.Visible) = (offer != null, offer != null);
        if (offer != null) (sale.Words, (terms.Words, terms.Ink)) = (offer.Offer, offer.Terms);
        (title.Words, kind.Words, hint.Visible, SetGpsButton.Enabled, Visible) = (place, what ?? "", !mayLead, mayLead, true);
        kind.Visible = what != null && kind.Said != title.Said; // many a place is named after what it is
        Canvas?.Layout();
        Canvas?.Focus = mayLead ? SetGpsButton : close;
        this.Appear();
    }

    public void Refuse() => hint.Visible = true;

    /// Above a point of the map, as far as it fits.
    public void Stand(Vector2 at, Vector2 map)
    {
        var size = new Vector2(Place.Width, Place.Height);
        float top = at.Y - above - size.Y;
        if (top < rim) top = at.Y + above;
        this.Pin(start: Math.Clamp(at.X - size.X / 2, rim, Math.Max(rim, map.X - size.X - rim)), top: Math.Clamp(top, rim, Math.Max(rim, map.Y - size.Y - rim)));
    }
}
