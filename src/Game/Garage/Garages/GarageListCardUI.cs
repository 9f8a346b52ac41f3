using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// One garage: how full it is and the way there, or how many trucks it would hold and for how much.
public sealed class GarageListCardUI : Layer
{
    readonly Layer picture = new();
    readonly Node ownedBadge = new Chip(Words.Fixed("Owned"), Look.ChipGood, "check"), lockedBadge = new Chip(G.ForSaleShort, icon: "tag");

    readonly WayThere way = new();

    public Text garageNameText { get; } = new Text("", Font.Head).Fits();
    public Text regionText { get; } = new Text("").Dim().Fits();
    public Text capacityText { get; } = new Text("", Font.Strong).Fits();
    public Text priceText { get; } = new Text("", new Font(28, 34, 800, -.01f, true)).Fits();
    public Button fastTravelButton { get; }

    public Words Does => !fastTravelButton.Visible ? way.Does : fastTravelButton.Enabled ? G.KeyTravel : default;

    /// Keys speak to the card, which knows what its buttons do.
    public override bool InnerFocus => false;

    public GarageListCardUI()
    {
        fastTravelButton = new Button(G.Travel, null, "route");
        Add(new Row(18, picture.Size(250, 200).Clip().Looks(Look.Shelf), new Column(10, new Row(ownedBadge, lockedBadge, new Spacer()), new Column(0, garageNameText, regionText), capacityText, priceText, way, fastTravelButton).Grow()));
        this.Pad(18, 0).Height(236).Looks(Look.Card);
        (Focused, Accepted) = (static () => { }, () => { if (fastTravelButton.Visible) fastTravelButton.Clicked?.Invoke(); else way.Press(); });
        this.Poll(() => Canvas?.Focus == this, static (card, isFocused) => card.fastTravelButton.Looks((isFocused ? Look.Go : Look.Plain).Round(12)));
    }

    static string GetLocationText(GarageDefinitionSO garage) => garage.regionName != "" ? garage.regionName : garage.worldRegionId != "" ? garage.worldRegionId : garage.regionId;

    public void Bind(GarageDefinitionSO garage, bool isOwned, int used, Action<GarageDefinitionSO> travels, bool canTravel)
    {
        (garageNameText.Words, regionText.Words) = (garage.displayName, GetLocationText(garage));
        capacityText.Words = isOwned ? Words.Fixed("Capacity - {0}/{1} Truck").With(used, garage.Capacity) : Words.Fixed("Capacity - {0} Truck").With(garage.Capacity);
        priceText.Words = MoneyFormatter.Format(garage.purchaseCost);
        (ownedBadge.Visible, fastTravelButton.Visible) = (isOwned, isOwned);
        (lockedBadge.Visible, priceText.Visible, way.Visible) = (!isOwned, !isOwned, !isOwned);
        way.Bind(garage.garageId, garage.purchaseCost);
        fastTravelButton.Enabled = isOwned && canTravel;
        fastTravelButton.Clicked = fastTravelButton.Enabled ? () => travels(garage) : null;
        picture.Clear();
        picture.Add(PropertyPictures.Of(garage.garageId) is { } photo ? new Backdrop(photo) : new Sign("garage", 56).In(Look.Cream3).Pin());
        picture.Alpha = isOwned ? 1 : .6f;
    }
}
