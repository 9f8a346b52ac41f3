namespace Roadmirth.Tests;

public sealed class DataTests : GameTest
{
    [Fact]
    public void Preferences_live_on_once_they_were_flushed()
    {
        Game.Preferences.SetInt("cloud", 1);
        Game.Preferences.SetText("music", "Länder/Blues");
        Game.Preferences.Flush();
        Game.Preferences.SetInt("cloud", 2);
        using var next = new GameHost { Folder = Game.Folder };
        Assert.Equal((1, "Länder/Blues", 7), (next.Preferences.GetInt("cloud"), next.Preferences.GetText("music"), next.Preferences.GetInt("music", 7)));
        using var other = new GameHost();
        Assert.False(other.Preferences.Has("cloud"));
    }

    [Fact]
    public void A_canvas_follows_the_language()
    {
        var canvas = Game.Add(new CanvasView()).Canvas;
        Assert.False(canvas.RightToLeft);
        Assert.True(Game.Texts.Speak("Arabic"));
        Assert.True(canvas.RightToLeft);
        Assert.False(Game.Texts.Speak("Klingon"));
        Assert.Equal("Arabic", Game.Texts.Language.Key);
        Assert.True(Game.Texts.Speak("German"));
        Assert.Equal("1,5", 1.5f.ToString(canvas.Culture));
        Assert.Equal("no.such.text", canvas.Translate("no.such.text"));
    }

    [Fact]
    public void Assets_come_by_id_later_and_below_their_parent()
    {
        var yard = Game.Add(new Thing("Yard") { Position = new(100, 0, 0) });
        Game.Assets.Register("truck", progress => { progress(.5f); return "Truck"; }, name => new Thing(name));
        Game.Assets.Register("wreck", () => throw new InvalidOperationException("no wheels"));
        Asset truck = Game.Assets.Load("truck", yard, new(0, 0, 5)), wreck = Game.Assets.Load("wreck"), ghost = Game.Assets.Load("../truck");
        Assert.Equal((false, .5f, null), (truck.IsDone, truck.Progress, truck.Object));
        Game.Run(.1);
        Assert.Equal(new(100, 0, 5), truck.Object!.WorldPosition);
        Assert.Equal("wreck: no wheels", wreck.Error);
        Assert.Contains("../truck", ghost.Error);
        truck.Release();
        Assert.Null(truck.Object);
        var late = Game.Assets.Load("truck", yard);
        late.Release();
        Game.Run(.1);
        Assert.Empty(yard.Children);
    }
}
