using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// The driving scene's registry of screens.
public sealed class InterfaceTests : GameTest
{
    sealed class Panel : Screen { public Panel(bool modal = true) => Modal = modal; }

    readonly Panel map = new(), shop = new(), low = new(false), high = new(false);
    readonly GameUiManager ui;

    public InterfaceTests() => ui = Game.Add(new GameUiManager
    {
        Panels = { new("map", map), new("map", shop), new("shop", shop), new("none", null) },
        Alerts = { new("low", low), new("high", high) },
    });

    GameplayModalPauseManager Pause => GameplayModalPauseManager.Instance;

    [Fact]
    public void A_modal_panel_gives_back_its_reason_by_whatever_way_it_closes()
    {
        Action[] ways =
        [
            () => ui.CloseModalUI("map", "another"), () => ui.CloseUI("map"), map.Close, () => Game.Input.Press(Scan.Escape),
            () => ui.OpenExclusiveUI("shop"), () => ui.ToggleUI("map"),
        ];
        foreach (var way in ways)
        {
            ui.OpenModalUI("map", "MapPanel");
            ui.OpenModalUI("map", "MapPanel");
            Assert.Equal(["MapPanel"], Pause.Reasons);
            way();
            Assert.False(ui.IsUIOpen("map"));
            Assert.Empty(Pause.Reasons);
            ui.CloseUI("shop");
            Game.Run(.3);
        }
        ui.OpenModalUI("nothing", "reason");
        Assert.False(Pause.IsPaused);
        Assert.Equal("UI panel 'nothing' not found.", Assert.Single(Game.Log.Warnings));
    }

    [Fact]
    public void The_more_important_alert_wins_and_outlives_the_other_s_time()
    {
        Assert.True(ui.ShowAlert("low", autoCloseTime: 1, priority: AlertPriority.High));
        Assert.False(ui.ShowAlert("high"));
        Assert.False(ui.ShowAlert("low", priority: AlertPriority.High));
        Assert.True(ui.ShowAlert("high", priority: AlertPriority.Critical));
        Game.Run(2);
        Assert.Equal((false, true), (low.IsOpen, high.IsOpen));
        // the answer to a key of his own comes first, and then goes
        Assert.True(ui.ShowAlert("low", autoCloseTime: 1, replaceCurrent: true));
        Assert.Equal((low, true), (ui.DriverScreen.Sign.Top, high.IsOpen));
        Game.Run(1.1);
        Assert.Equal((false, high), (low.IsOpen, ui.DriverScreen.Sign.Top));
        ui.CloseActiveAlert();
        Assert.False(ui.ShowAlert("low", cooldown: 10));
        Game.Run(9);
        Assert.True(ui.ShowAlert("low", cooldown: 10));
    }

    [Fact]
    public void A_modal_dialog_holds_one_reason_and_answers_before_it_closes()
    {
        var heard = new List<string>();
        ui.DynamicPopup.OnClosed.Listen(Game, () => heard.Add("closed"));
        ui.ShowModalDialogPopup("Old", "", null, null, 0, "old");
        ui.ShowModalDialogPopup("Leave?", "The job is lost.", () => heard.Add("yes"), () => heard.Add("no"), 0, "new");
        Assert.Equal(["new"], Pause.Reasons);
        Game.Run(.3);
        Game.Input.Press(Scan.Escape);
        Assert.Equal(["no", "closed"], heard);
        Assert.False(Pause.IsPaused);
        Game.Run(.3);
    }

    [Fact]
    public void News_wait_until_they_can_be_read()
    {
        string? Says() => (ui.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text;
        ui.ShowAlert("high", autoCloseTime: 2);
        ui.ShowSimpleDialogPopup("First", 2);
        ui.ShowDialogPopup("Stale", "No longer true when its turn comes", autoCloseTime: 2, holds: static () => false);
        ui.ShowDialogPopup("Second", "With more to read", autoCloseTime: 2);
        ui.ShowSimpleDialogPopup("You can't do that", 1, isAnswer: true);
        Assert.Equal("You can't do that", Says());
        Game.Run(1.5);
        Assert.Same(high, ui.DriverScreen.Sign.Top);
        Game.Run(1);
        Assert.Equal("First", Says());
        ui.OpenUI("map"); // a question has the screen for itself
        Game.Run(5);
        ui.CloseUI("map");
        Game.Run(1);
        Assert.Equal("First", Says());
        Game.Run(1.5);
        Assert.Equal("Second", Says());
        Game.Run(2);
        Assert.Equal("Second", Says()); // reading it takes longer than it was to stay
        Game.Run(1);
        Assert.Null(Says());
    }

    /// "It is evening" came after each other notice for a quarter of an hour.
    [Fact]
    public void News_that_are_pushed_aside_come_back_once_and_for_the_rest_of_their_time()
    {
        ui.ShowSimpleDialogPopup("It is evening", 7);
        foreach (var (seconds, comesBack) in new[] { (.8, true), (.5, false) })
        {
            Game.Run(seconds);
            Assert.NotNull(ui.DriverScreen.Sign.Top);
            ui.ShowAlert("high", autoCloseTime: 1);
            Game.Run(1.2);
            Assert.Equal(comesBack, ui.DriverScreen.Sign.Top != null);
        }
        ui.ShowSimpleDialogPopup("Read", 7);
        Game.Run(4);
        ui.ShowAlert("high", autoCloseTime: 1);
        Game.Run(1.2);
        Assert.Null(ui.DriverScreen.Sign.Top);
    }

    [Fact]
    public void The_next_question_waits_for_the_first()
    {
        ui.OpenModalUI("map", "one");
        ui.OpenModalUI("shop", "two");
        Game.Run(.3);
        Assert.Equal((true, false), (map.IsOpen, shop.IsOpen));
        map.Close();
        Game.Run(.3);
        Assert.Equal(["two"], Pause.Reasons);
        Assert.True(shop.IsOpen);
    }

    /// Two keys, and who they belong to.
    [Fact]
    public void One_F_and_one_R_answer_what_asks_first()
    {
        var heard = new List<string>();
        Button Says(string word) => new(word, () => heard.Add(word));
        var tow = new AlertScreen("truck", "Tow", answers: [Says("tow"), Says("stay")]);
        var bay = new Offer("parking", "Bay", second: Says("skip"));
        var bell = new Offer("info", "Bell", answer: Says("ring")) { IsInReach = true };
        var pump = new Offer("fuel", "Pump", answer: Says("fill"));
        ui.DriverScreen.Sign.Show(tow, (int)Voice.Critical);
        Press();
        ui.DriverScreen.Here.Show(bay);
        Press();
        ui.DriverScreen.Here.Show(bell, 1);
        ui.DriverScreen.Here.Show(pump);
        Press();
        bell.Close();
        Press();
        Assert.Equal(["tow", "stay", "tow", "skip", "ring", "stay", "fill", "stay"], heard);

        ui.OpenUI("map");
        Game.Run(.3);
        Press();
        Assert.Equal(8, heard.Count);

        void Press()
        {
            Game.Run(.1);
            foreach (var key in (ReadOnlySpan<Scan>)[Scan.F, Scan.R])
            {
                Game.Input.Press(key);
                Game.Input.Release(key);
            }
        }
    }

    [Fact]
    public void A_second_money_notice_starts_from_rest()
    {
        var notice = ui.DriverScreen.Purse.Notice;
        notice.Init("+ $5", Look.Cream);
        notice.Visible = true;
        Game.Run(1);
        notice.Init("- $7", Look.Cream);
        Game.Run(1);
        Assert.True(notice.Visible);
        Assert.InRange(notice.Alpha, .9f, 1);
        Game.Run(.6);
        Assert.Equal((false, Vector2.Zero), (notice.Visible, notice.Shift));
    }
}
