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
        Assert.True(ui.ShowAlert("low", autoCloseTime: 1, replaceCurrent: true));
        Game.Run(1.1);
        Assert.False(low.IsOpen);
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

        heard.Clear();
        ui.ShowDialogPopup("", "Only words", autoCloseTime: 3);
        Game.Run(2);
        ui.ShowDialogPopup("", "Only words", autoCloseTime: 3);
        Game.Run(2);
        Assert.Empty(heard);
        Assert.False(ui.DynamicPopup.ConfirmButton.Visible || ui.DynamicPopup.CancelButton.Visible);
        Game.Run(1.1);
        Assert.Equal(["closed"], heard);
    }

    [Fact]
    public void A_second_money_notice_starts_from_rest()
    {
        var notice = new CurrencyNotifyPopup();
        ui.Hud.Open(new Holder(notice));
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

    sealed class Holder : Screen { public Holder(Node part) { Modal = false; Content = new Layer(part.Pin(end: 24, top: 84)); } }
}
