namespace Roadmirth.Game.Monetization;

/// Something to remind a player of, once he has been away for so long.
public sealed record Reminder(LocalNotificationCategory Category, TimeSpan Delay, string Title, string Body, params (string Name, string Value)[] Tokens)
{
    static readonly (int Id, string Tag)[] names =
        [(1000, "active_job"), (2000, "property_income"), (3000, "daily_reward"), (4000, "store_offer"), (6000, "quest"), (5001, "comeback_1"), (5002, "comeback_2"), (5003, "comeback_3")];

    /// As the analytics know it.
    public int Id => names[(int)Category].Id;
    public string Tag => names[(int)Category].Tag;

    /// In the player's language, whichever of its texts is drawn.
    public (string Title, string Text) Says(LocalNotificationSettings settings, GameHost game)
    {
        var (title, body) = settings.GetRandomMessage(Category, new(Title, Body), game.Random);
        return (Fill(title), Fill(body));

        string Fill(string text)
        {
            text = game.Texts.Get(text);
            foreach (var (name, value) in Tokens) text = text.Replace($"{{{name}}}", value);
            return text;
        }
    }
}
