using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Tired eyes close over the road, and open again.
public sealed class EyelidTests : GameTest
{
    readonly EffectManager lids;

    public EyelidTests()
    {
        lids = new();
        Game.Add(new Thing("Lids", lids));
    }

    bool StopsClicks => Canvas.At(new(640, 360)) != null;
    Canvas Canvas => lids.Thing.Get<CanvasView>()!.Canvas;

    [Fact]
    public void A_blink_dims_holds_and_clears_and_the_truck_drives_on()
    {
        lids.FadeScreenEffect(1, .8f, "zzz...");
        Game.Run(.5);
        Assert.InRange(lids.Alpha, .3f, .5f);
        Assert.False(StopsClicks);
        Game.Run(1);
        Assert.Equal((.8f, true, true), (lids.Alpha, StopsClicks, Canvas.DrivingGoesOn));
        Game.Run(2);
        Assert.Equal((0f, false, false), (lids.Alpha, StopsClicks, lids.IsShowing));
    }

    [Fact]
    public void Who_sleeps_does_not_drive_and_the_next_fade_goes_on_from_there()
    {
        lids.FadeScreenInstant(5, "Resting...");
        Game.Run(3);
        Assert.Equal((1f, false), (lids.Alpha, Canvas.DrivingGoesOn));
        lids.FadeScreenEffect(1, .8f, "zzz...");
        Game.Run(.25);
        Assert.InRange(lids.Alpha, .9f, 1);
        Assert.True(Canvas.DrivingGoesOn);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_pauses_with_closed_eyes_sees_and_reaches_the_menu(bool isAsleep)
    {
        var menu = Game.Add(new Thing("Menu", new CanvasView { Order = Order.Menu })).Get<CanvasView>()!.Canvas;
        if (isAsleep) lids.FadeScreenInstant(5, "Resting..."); else lids.FadeScreenEffect(1, .8f, "zzz...");
        Game.Run(1.5);
        bool isPressed = false;
        GameplayModalPauseManager.Instance.RunWithPause(menu, new PopupPage(new Button("Resume", () => isPressed = true)), "pause");
        Game.Run(2);
        Game.Input.PointerDown(new(640, 360));
        Game.Input.PointerUp(new(640, 360));
        Assert.Equal((true, isAsleep), (isPressed, Canvas.Top!.Visible));
    }

    sealed class PopupPage : Screen
    {
        public PopupPage(Button resume) => Content = new Layer(resume.Size(300, 80).Pin());
    }

    [Fact]
    public void It_holds_while_the_world_stands_still()
    {
        lids.FadeOut();
        Game.Run(.5);
        Game.Clock.Scale = 0;
        float alpha = lids.Alpha;
        Game.Run(5);
        Assert.Equal(alpha, lids.Alpha);
        Game.Clock.Scale = 1;
        Game.Run(1);
        Assert.Equal(1, lids.Alpha);
        lids.FadeIn();
        Game.Run(1.5);
        Assert.False(lids.IsShowing);
    }
}
