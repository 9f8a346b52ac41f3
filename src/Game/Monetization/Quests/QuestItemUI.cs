/*
 * Builds the card for one quest, wholly in its constructor. The quest is read just once, so a card
 * doesn't follow later progress: QuestScreen throws its cards away and makes new ones on each
 * refresh. Completion decides the sign, the inks and the bar, while the type decides the icon and
 * how progress is put into words.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// One quest: what it asks, how far he is, and what it pays if it pays by itself.
sealed class QuestItemUI : Layer
{
    static readonly Font title = new(21, 28, 700, -.01f), smallTitle = new(17, 24, 700), count = new(17, 24, 700, 0, true);
    static readonly Skin tick = new(new Paint { Fill = new(0xFFF6E6, .08f), Radius = 22, Ink = Look.Cream2 }), done = new(new Paint { Fill = Look.Good, Radius = 22, Ink = new(0x11230F) });

    public QuestItemUI(QuestProgress quest, bool isSmall = false)
    {
        bool isDone = quest.isCompleted;
        var name = new Text(Q.TitleOf(quest), isSmall ? smallTitle : title).Fits();
        var says = new Text(Progress(quest), count).Whole();
        if (isDone) (name.Ink, says.Ink) = (Look.Cream2, Look.Good);
        // A reward of 0 leaves null in the row instead of a text. The bar divides as float, so 1
        // of 4 fills 0.25, and Math.Max keeps a target of 0 from being a divisor.
        Add(new Row(20,
            new Layer(new Sign(isDone ? "check" : IconOf(quest.questType), 24).Pin()).Size(44, 44).Looks(isDone ? done : tick),
            new Column(isSmall ? 8 : 12,
                new Row(16, name.Grow(), quest.rewardAmount > 0 ? new Text(MoneyFormatter.Format(quest.rewardAmount), count).Dim().Whole() : null, says),
                new Bar(isDone ? Look.Good : null) { Value = quest.currentValue / (float)Math.Max(1, quest.targetValue) }).Grow()));
        (Focused, RingOnEdge) = (static () => { }, true);
        this.Pad(24, 0).Looks(Look.Card);
    }

    /// <summary>
    /// A distance is shown without its target; other types read like "2/3".
    /// </summary>
    static Words Progress(QuestProgress quest) =>
        quest.questType == QuestType.DistanceDriven ? UnitFormatter.FormatDistanceFromKm(quest.currentValue, "0.#") : $"{quest.currentValue}/{quest.targetValue}";

    static string IconOf(QuestType type) => type switch
    {
        QuestType.JobSpecificTruck => "truck", QuestType.JobNoDamage => "wrench", QuestType.JobNightOnly => "rest", QuestType.DistanceDriven => "road", QuestType.FuelEfficientJob => "fuel", _ => "cargo",
    };
}
