/*
 * Draws one pet's portrait, names, bond or explanation, and two buttons. It decides nothing about
 * the pet: CompanionMenuUI works out status, bond and level and passes them to Show, which sets
 * every changing part anew and may be called as often as wished. Clicks go back through the two
 * actions given at construction.
 */
namespace Roadmirth.Game.Companions;

/// One pet on the pets screen: whose it is, how close the player has come to it, and what he can do.
public sealed class CompanionCardUI : Layer
{
    /// <summary>
    /// The order counts: the number picks the badge of the same place in badges, and everything
    /// from Yours on has the left button, which renames.
    /// </summary>
    public enum Status { Soon, Locked, Yours, Riding }

    const float high = 430, photo = 196;
    static readonly Font name = new(22, 28, 800, -.01f);

    readonly Layer picture = new();
    readonly Text nameText = new Text("", name).Cuts(), breedText = new Text("", Font.Small).Dim().Fits(), soonText = new Text("", Font.Body).Dim().Lines(2);
    readonly Node[] badges;
    readonly Row buttons;
    /// <summary>
    /// Null until the first Show, so that a card doesn't celebrate the status it starts with.
    /// </summary>
    Status? shown;

    public CompanionDefinition Pet { get; }
    public CompanionBondBar Bar { get; } = new();
    public Button Left { get; }
    public Button Right { get; }

    /// Keys speak to the card: Enter for the right button, the extra key for the left one.
    public override bool InnerFocus => false;

    public CompanionCardUI(CompanionDefinition pet, Action left, Action right)
    {
        Pet = pet;
        badges = [new Chip(CompanionText.Soon, Look.Ghost), new Chip("", Look.Ghost, "lock"), new Chip(CompanionText.Yours, Look.ChipGood, "heart"), new Chip(CompanionText.Riding, Look.ChipRoad, "truck")];
        (Left, Right) = (new(left, "edit"), new("", right));
        // Stays the first child: Show dims the portrait as Children[0].
        picture.Add(PetPicture.Whole(pet).Pin(0, 0, 0, 0));
        foreach (var badge in badges) picture.Add(badge.Pin(start: 10, top: 10));
        Add(new Column(0,
            picture.Height(photo).Clip().Looks(Look.Shelf.Round(12)), nameText.Pad(0, 14, 0, 0), breedText,
            new Layer(Bar.Pin(start: 0, end: 0, bottom: 0), soonText.Pin(start: 0, end: 0, top: 26)).Height(66),
            buttons = new Row(8, Left, Right.Grow()).Pad(0, 18, 0, 0)));
        this.Pad(18).Height(high).Looks(Look.Card);
        (Focused, Accepted) = (static () => { }, () => { if (Right.Visible) Right.Clicked?.Invoke(); });
    }

    /// He may have left while something moved.
    protected override void OnAttached()
    {
        base.OnAttached();
        Right.Shift = default;
        foreach (var badge in badges) badge.Scale = 1;
    }

    /// NeedLevel: the one from which it can be found; 0 when he has it.
    public void Show(Status status, int bond, int needLevel)
    {
        string called = CompanionManager.GetName(Pet.id);
        (nameText.Words, breedText.Words, Chosen) = (called, Pet.Breed, status == Status.Riding);
        for (int i = 0; i < badges.Length; i++) badges[i].Visible = i == (int)status;
        picture.Children[0].Alpha = status == Status.Soon ? .25f : 1;
        // The bond matters only while the pet is locked and its level is reached; otherwise the
        // explaining text takes the room.
        Bar.Visible = status == Status.Locked && needLevel <= 0;
        // Set even while hidden, so the bar is right when it appears. An unchanged bond does
        // nothing there.
        Bar.Set(bond, animate: true);
        soonText.Visible = !Bar.Visible;
        soonText.Words = status switch
        {
            Status.Soon => CompanionText.ComingSoon, Status.Riding => CompanionText.Rides, Status.Yours => CompanionText.Waits,
            _ => CompanionText.ReachLevel.With(CompanionText.InGold(needLevel), called),
        };
        (buttons.Visible, Left.Visible) = (status != Status.Soon, status >= Status.Yours);
        // A missing level goes before the status: a locked pet with needLevel 7 shows the level,
        // not Unlock, and looks like a chip. The button can still be pressed, and the screen then
        // says why not.
        Right.Words = needLevel > 0 ? CompanionText.Level.With(needLevel) : status switch { Status.Locked => CompanionText.Unlock, Status.Riding => CompanionText.Unequip, _ => CompanionText.Equip };
        Right.Looks((needLevel > 0 ? Look.Chip : status == Status.Locked ? Look.Go : Look.Plain).Round(12));
        // Only a change seen by this card makes the new badge jump, not the repeated calls of each
        // second.
        if (shown is { } before && before != status) badges[(int)status].Punch();
        shown = status;
    }
}
