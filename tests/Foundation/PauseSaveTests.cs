/*
 * Registers savers with PauseSave and minimises the game, calls SaveNow or asks to quit, then
 * looks at who saved and how often the disk was written. Savers made here note their name in a
 * shared list, set a value and ask for a write of their own.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

public sealed class PauseSaveTests : GameTest
{
    readonly List<string> order = [];

    public PauseSaveTests()
    {
        Restart(new MemoryFolder());
        Game.Add(new PauseSave());
    }

    Action Saver(string name) => () =>
    {
        order.Add(name);
        SaveSystem.SetString(name, "saved");
        SaveSystem.SaveToDisk();
    };

    [Fact]
    public void Everybody_saves_in_order_and_the_disk_is_written_once()
    {
        Action late = Saver("late");
        PauseSave.Register(late, 0);
        PauseSave.Register(Saver("first"), 10);
        PauseSave.Register(Saver("second"), 10);
        PauseSave.Register(Saver("early"), 0, "Early");
        // Registering the same action again moves it from 0 to 20 and does not run it twice. Lower
        // numbers go first, and equal ones in the order they came.
        PauseSave.Register(late, 20);
        Game.Minimised.Send(true);
        Assert.Equal(["early", "first", "second", "late"], order);
        Assert.Equal((1, 4, 1), (PauseSave.LastDiskWrites, PauseSave.LastContributors, PauseSave.PauseSaveCount));
        Game.Minimised.Send(false);
        Assert.Equal(1, PauseSave.PauseSaveCount);
    }

    [Fact]
    public void One_that_fails_keeps_nobody_from_being_saved()
    {
        Action broken = () => throw new InvalidOperationException("no truck");
        PauseSave.Register(broken, 0, "Truck");
        PauseSave.Register(Saver("player"), 20);
        PauseSave.SaveNow();
        Assert.Contains("no truck", TakeError());
        Assert.Equal((1, 1), (PauseSave.LastDiskWrites, PauseSave.LastContributors));
        PauseSave.Unregister(broken);
        // Only a preference has changed and the broken saver is gone, so the save file is not
        // written, yet preferences.json is.
        Game.Preferences.SetInt("cloud", 1);
        PauseSave.SaveNow();
        Assert.True(Game.Folder.Has("preferences.json"));
        Assert.Equal((0, 2), (PauseSave.LastDiskWrites, PauseSave.PauseSaveCount));
    }

    [Fact]
    public void Who_reads_that_everything_is_saved_may_pull_the_plug()
    {
        PauseSave.Register(Saver("truck"), 0);
        var question = new PopupBase();
        Game.Add(new Thing("Quit", question));
        // The save is on disk as soon as the question shows, before any answer.
        question.AskToQuit();
        Assert.Equal((true, 1), (question.IsOpen, PauseSave.LastDiskWrites));
    }
}
