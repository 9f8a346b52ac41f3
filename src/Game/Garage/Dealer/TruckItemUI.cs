using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// One truck in the dealer's list.
public sealed class TruckItemUI : Layer
{
    readonly Layer thumbnail = new();
    readonly Text title = new Text("", Font.Strong).Fits(), state = new Text("", Font.Small.Figures).Dim().Fits();
    Photo? photo;
    Action<string>? onClick;

    public string TruckId { get; private set; } = "";

    public TruckItemUI()
    {
        Add(new Row(14, thumbnail.Size(112, 74), new Column(0, title, state).Grow()));
        this.Pad(10, 0, 14, 0).Height(98).Looks(Look.Card);
        (Clicked, Focused) = (OnClick, OnClick);
    }

    public void Setup(TruckData truck, Action<string> onClick)
    {
        (TruckId, title.Words, this.onClick) = (truck.truckId, truck.ShownName, onClick);
        thumbnail.Clear();
        thumbnail.Add(TruckPictures.Of(truck) is { } picture ? photo = new Photo(picture) : new Sign("truck", 32).In(Look.Cream3).Pin());
        SetSelected(false);
    }

    public void SetSelected(bool isSelected) => Chosen = isSelected;

    /// What the player reads first: whether it is his, or what it costs.
    public void Tell(TruckData truck, bool isOwned, bool isActive)
    {
        if ((isOwned ? TruckPictures.OfHis(truck) : TruckPictures.Of(truck)) is { } picture) photo?.Picture = picture;
        (state.Words, state.Ink) = isActive ? (G.DrivingNow, Look.Good) : isOwned ? (G.Owned, Look.Cream2) : (MoneyFormatter.Format(truck.price), Look.Cream2);
    }

    void OnClick() => onClick?.Invoke(TruckId);
}
