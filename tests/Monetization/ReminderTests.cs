using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

/// What the desktop says to a player who has minimised the game.
public sealed class ReminderTests : JobsTest
{
    readonly List<DesktopNote> notes = [];
    int clears;
    TimeSpan later;

    public ReminderTests()
    {
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay + later;
        (Game.Machine.Notify, Game.Machine.ClearNotes) = (notes.Add, () => clears++);
        Game.Add(new Thing("Sales", new SaleManager()));
        Game.Add(new Thing("Reminders", new LocalNotificationManager()));
    }

    List<string> After(double minutes)
    {
        notes.Clear();
        later += TimeSpan.FromMinutes(minutes);
        Game.Run(.5);
        return [.. notes.Select(static note => $"{note.Title} {note.Text}")];
    }

    [Theory, InlineData("Planks", "Bretter"), InlineData("Planks Delivery", "Lieferung: Bretter")]
    public void He_reads_in_his_language_where_his_load_is_awaited(string title, string reads)
    {
        var offer = Offer();
        offer.destinationLocationName = "Northfield Market";
        Assert.True(Jobs.StartQuickJob(offer));
        Jobs.ActiveJobData!.jobTitle = title;
        Game.Texts.Speak("German");
        Game.Minimised.Send(true);
        Assert.Empty(After(44));
        var note = Assert.Single(After(2));
        Assert.Contains("Northfield Market", note);
        Assert.Contains(reads, note);
        Assert.DoesNotContain("{", note);
        notes[0].Clicked();
        Game.Minimised.Send(false);
        Assert.Equal(1, clears);
        Assert.Empty(After(5000));
    }

    [Fact]
    public void A_sale_is_told_of_while_it_runs_and_who_stays_away_hears_three_times()
    {
        SaleManager.Instance!.ActivateSale(Content.Only<SaleDatabase>().Get("Saver pack")!, "test");
        Game.Minimised.Send(true);
        Assert.Equal("Limited Offer Available Saver pack is available in the store for a limited time.", Assert.Single(After(61)));
        int heard = 0;
        for (int hour = 0; hour < 200; hour++) heard += After(60).Count;
        Assert.Equal(3, heard);
        Game.Minimised.Send(false);
        SaleManager.Instance.ActivateSale(Content.Only<SaleDatabase>().Get("Saver pack")!, "test");
        After(23.5 * 60);
        Game.Minimised.Send(true); // half an hour is left
        Assert.Empty(After(61));
    }

    [Theory, InlineData(false, "Quest Progress Waiting", 180), InlineData(true, "", 45)]
    public void Who_has_earned_the_days_reward_hears_of_it_else_of_his_quests(bool isEarned, string title, int minutes)
    {
        var quests = new DailyQuestManager();
        Game.Add(new Thing("Quests", quests));
        Game.Run(.1);
        if (isEarned) quests.DebugCompleteAll();
        Game.Minimised.Send(true);
        Assert.Empty(After(minutes - 1));
        Assert.StartsWith(title, Assert.Single(After(2)));
        Assert.Empty(After(180));
    }

    [Fact]
    public void A_text_that_is_drawn_borrows_what_it_lacks()
    {
        LocalNotificationMessage own = new("Title", "Text");
        LocalNotificationMessage Draw(params LocalNotificationMessage[] pool) =>
            new LocalNotificationSettings { messagePools = [new(LocalNotificationCategory.ActiveJob, pool)] }.GetRandomMessage(LocalNotificationCategory.ActiveJob, own, Game.Random);
        Assert.Equal(own, Draw());
        Assert.Equal(own, Draw(new LocalNotificationMessage(" ")));
        Assert.Equal(new("New", "Text"), Draw(new LocalNotificationMessage("New")));
        Assert.Equal(new("Title", "New"), Draw(new("", "New"), new LocalNotificationMessage()));
    }
}
