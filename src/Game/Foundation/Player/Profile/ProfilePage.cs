/*
 * Builds the player's profile card once, in the constructor, and refills it later from a
 * PlayerData. RefreshHeader writes the face, name, title, level pair and animated XP bar;
 * RefreshStats writes the distance and job rows and rebuilds the rows of expandedSection.
 * ToggleExpanded shows or hides that section, called by the row beneath it or from outside. The
 * texts start empty, so both refresh methods have to run before the card shows real figures.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// The player himself: face, name, level, and what he has done so far.
public sealed class ProfilePage : Screen
{
    static readonly Font level = new(22, 28, 800);

    readonly Face avatarImage = new("", 96);
    readonly Text playerNameText = new Text("", Dialog.Title).Cuts(), titleText = new Text("", Font.Body).Dim().Fits();
    readonly Text levelText = new Text("", level).Aligned(Align.Center).Whole(), levelTextNext = new Text("", level).Aligned(Align.Center).Whole(), xpText = new Text("", Font.Small).Dim().Aligned(Align.Center);
    readonly Text distanceDrivenText, jobsCompletedText;
    readonly Sign titleIcon = new("truck", 20), expandArrow = new("down", 18);
    readonly Bar xpFillImage = new(Look.Road, 10);
    readonly Column expandedSection = new();

    public Button EditProfileButton { get; }
    public Node ExpandButton { get; }
    public bool IsExpanded { get; private set; }
    public override Node First => EditProfileButton;

    public ProfilePage(Action edits)
    {
        // Starts hidden to match IsExpanded, which starts false; ToggleExpanded keeps the two in
        // step from here on.
        expandedSection.Visible = false;
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(new Column(16,
            new Row(20, avatarImage, new Column(4, playerNameText, new Row(8, titleIcon.In(Look.Cream2), titleText.Grow())).Grow(),
                EditProfileButton = new Button(F.Edit, edits).Small()),
            new Row(12, new Layer(levelText).Pad(0, 10).Size(48, 48).Looks(Look.Level), new Column(6, xpFillImage, xpText).Grow(), new Layer(levelTextNext).Pad(0, 10).Size(48, 48).Looks(Look.NextLevel)),
            new Column(0, Line(F.Distance, distanceDrivenText = Value()), Line(F.Jobs, jobsCompletedText = Value()), expandedSection,
                ExpandButton = new Row(8, new Text(F.More, Font.Strong).Fits().Grow(), expandArrow) { Clicked = ToggleExpanded, RingOnEdge = true }.Pad(16, 0).Height(44).Looks(Look.Row.Round(12))),
            new Row(12, Bars.Hints(null, (Key.Accept, T.KeySelect), (Key.Back, T.KeyBack))))
            .Pad(28, 28, 28, 20).Width(560).Looks(Look.Panel).Pin());
    }

    static Text Value() => new Text("", new(16, 22, 700, 0, true)).Aligned(Align.End).Whole();
    static Node Line(Words says, Text value) => new Row(16, new Text(says, Font.Body).Dim().Fits().Grow(), value).Pad(16, 0).Height(38);

    public void RefreshHeader(PlayerData data, string face, string badge, int xpToNext, float seconds)
    {
        var profile = data.profile;
        avatarImage.Name = face;
        playerNameText.Words = data.playerName;
        (levelText.Words, levelTextNext.Words) = (Number(profile.currentLevel), Number(profile.currentLevel + 1));
        titleText.Words = Words.Fixed(profile.currentTitle);
        // An empty badge hides the icon and skips the lookup, so Icon.Named is not asked for an
        // empty name.
        titleIcon.Visible = badge != "";
        if (badge != "") titleIcon.Icon = Icon.Named(badge);
        float target = ProfileFormats.Share(profile.currentXP, xpToNext);
        // One eased t drives both bar and text, so they rise from zero together. The ease is 3t² -
        // 2t³: a quarter of the way through it gives 0.15625, so 640 XP reads as 100 at that
        // moment.
        xpFillImage.Still().Animate(seconds, t =>
        {
            xpFillImage.Value = target * t;
            xpText.Words = $"{ProfileFormats.FormatNumber((int)Math.Round((double)t * profile.currentXP))} / {ProfileFormats.FormatNumber(xpToNext)} XP";
        }, ease: static t => 3 * t * t - 2 * t * t * t);
    }

    public void RefreshStats(PlayerData data)
    {
        // A thousandth of the stored distance is passed as kilometres, so it is kept in metres:
        // 3,482,000 becomes 3,482 km.
        distanceDrivenText.Words = UnitFormatter.FormatDistanceFromKm(data.profile.totalDistanceDriven / 1000f, "0.#");
        jobsCompletedText.Words = Number(data.missionsCompleted);
        // Add only appends, so without clearing first each refresh would repeat the rows.
        expandedSection.Clear();
        // TotalMinutes comes from JobTrip and not from the data passed in; times 60 it is handed
        // over in seconds.
        Add(F.OnJobs, ProfileFormats.FormatTime(60 * Jobs.JobTrip.TotalMinutes));
        // Without garage data these two rows are left out, not shown as zero.
        if (GarageDatabase.Instance?.GetData() is { } owned)
        {
            Add(F.Trucks, Number(owned.ownedTrucks.Count));
            Add(F.Garages, Number(owned.ownedGarages.Count));
        }
        Add(F.Earned, "$" + ProfileFormats.FormatMoney(data.coinsEarned));
        Add(F.Spent, "$" + ProfileFormats.FormatMoney(data.coinsSpent));
    }

    void Add(Words says, string value)
    {
        var text = Value();
        text.Words = value;
        expandedSection.Add(Line(says, text));
    }

    static string Number(int number) => number.ToString(GameHost.Current.Texts.Culture);

    /// <summary>
    /// Tuple elements are evaluated left to right, so IsExpanded has already flipped when the
    /// arrow's angle is chosen. Opening gives pi, half a turn.
    /// </summary>
    public void ToggleExpanded() => (expandedSection.Visible, expandArrow.Rotation) = (IsExpanded = !IsExpanded, IsExpanded ? MathF.PI : 0);
}
