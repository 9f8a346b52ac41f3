/*
 * Checks who gets at the developer's panel and log, depending on the kind of build and the device
 * ids in remote.json, and that what they offer can be used without failing. Begin sets up build,
 * machine and file before it goes to the menu. The tests then work the panel through
 * ToggleConsole, the tab sequence or typed commands, and read IsOpen, the clipboard list and the
 * game's log.
 */
using System.Text.Json;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Tools;

namespace Roadmirth.Tests;

/// Who may open the developer's panel, and what it does there.
public sealed class DebugConsoleTests : DriveTest
{
    const string ownId = "C0FFEE";
    readonly List<string> clipboard = [];
    static DebugConsole Console => DebugConsole.Instance!;
    static bool IsOpen => Console.consolePanel is { IsOpen: true };

    /// <summary>
    /// Build, id and file have to be in place before the menu comes up, as the rights depend on
    /// them. With remote null no file is written.
    /// </summary>
    void Begin(Build build, string? remote = null)
    {
        DeveloperBuild.Now = build;
        Game.Machine.Id = () => ownId;
        Game.Machine.Copy = text => { clipboard.Add(text); return true; };
        if (remote != null) Game.Folder.Write("remote.json", JsonSerializer.SerializeToUtf8Bytes(new { debug_console_enabled = true, debug_console_device_ids = remote }));
        Menu();
        Game.Run(.5);
    }

    /// Presses the settings' tabs in the order that opens the panel.
    void PressSequence(float pause = .3f)
    {
        // The order is read from the console itself, so a changed sequence needs no change here.
        foreach (int tab in Console.releaseUnlockSequence)
        {
            Console.settings.SettingsUI.TabPressed.Send(tab);
            Game.Run(pause);
        }
    }

    /// <summary>
    /// The list counts in a locked development build: ids are parted by commas or semicolons, and
    /// case and blanks do not matter, so "a1, c0ffee; b2" admits C0FFEE. A list without the own id,
    /// even one of separators alone, refuses the panel but lets the sequence copy something.
    /// </summary>
    [Theory]
    [InlineData(Build.Release, ownId, false, false)]          // anybody can write that file
    [InlineData(Build.Development, null, true, true)]
    [InlineData(Build.LockedDevelopment, null, false, false)]
    [InlineData(Build.LockedDevelopment, "a1, c0ffee; b2", true, false)]
    [InlineData(Build.LockedDevelopment, "a1", false, true)]
    [InlineData(Build.LockedDevelopment, " ,; ", false, true)]
    public void It_opens_to_developers_alone(Build build, string? listed, bool mayOpen, bool copies)
    {
        Begin(build, listed);
        Console.ToggleConsole(true);
        Assert.Equal(mayOpen, IsOpen);
        Console.ToggleConsole(false);

        // The same tabs must do nothing at 3.1 seconds apart and work at .3, so the time limit
        // lies in between.
        PressSequence(pause: 3.1f); // too slow
        Assert.Equal((false, 0), (IsOpen, clipboard.Count));
        PressSequence();
        // The sequence either opens the panel or copies one text, never both. A development build,
        // where ToggleConsole does open it, copies too.
        Assert.Equal((mayOpen && !copies, copies ? 1 : 0), (IsOpen, clipboard.Count));
        Assert.Equal(mayOpen, Game.Log.Lines != null); // nobody else's log is kept
    }

    [Fact]
    public void Who_is_no_longer_listed_loses_panel_and_log()
    {
        Begin(Build.LockedDevelopment, ownId);
        Console.ToggleConsole(true);
        Console.OpenDebugLog();
        Assert.True(IsOpen && LogConsole.Instance!.IsOpen);
        // The rights change while both windows are open; the event has to make the game look at
        // them again and close both.
        DeveloperBuild.Now = Build.Release;
        FirebaseManager.OnRemoteConfigUpdated.Send();
        Game.Run(.1);
        Assert.Equal((false, false), (IsOpen, LogConsole.Instance is { IsOpen: true }));
    }

    [Fact]
    public void A_job_is_completed_from_the_log_and_paid_once()
    {
        Begin(Build.Development);
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        // Too early on purpose: the command must refuse with a warning while the job still loads.
        Commands.Of(Game).Run("job.complete");
        Assert.Equal("Not now: the game is loading.", Game.Log.Warnings[^1]);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Console.ToggleConsole(true);
        Console.OpenDebugLog();
        int before = PlayerEconomyManager.Instance!.Money.Now;
        Commands.Of(Game).Run("job.complete");
        int paid = PlayerEconomyManager.Instance.Money.Now;
        Assert.True(paid > before);
        // Repeating the command must not pay again.
        for (int i = 0; i < 10; i++) Commands.Of(Game).Run("job.complete");
        Assert.Equal(paid, PlayerEconomyManager.Instance.Money.Now);
        Game.Run(1);
        Assert.Equal((false, false), (IsOpen, LogConsole.Instance!.IsOpen)); // the reward is seen whole
    }

    /// Whatever anybody adds to the panel or the log: a mistake in it fails this.
    [Theory, InlineData(false), InlineData(true)]
    public void Everything_that_is_offered_can_be_pressed_and_typed(bool onRoad)
    {
        Begin(Build.Development);
        if (onRoad)
        {
            Go();
            foreach (var (_, slider) in Handles.OnPanel.Where(static one => one.Handle.Setting != null)) // none jumps back from its end
            {
                var target = Commands.Of(Game).Target(slider.Owner);
                // Each slider is written to its upper end and must read back the same within .02.
                slider.Write(target, (float)slider.Setting!.Most);
                Assert.Equal(slider.Setting.Most, (float)slider.Read(target)!, .02);
            }
        }
        Console.ToggleConsole(true);
        Game.Run(.1);
        // The list is fixed before the first press, because pressing can load another scene or
        // close the panel. Hence also the wait and the reopening after each button.
        foreach (var button in Buttons(Console.consolePanel!.Grid).Where(button => button.Reachable).ToList())
        {
            button.Clicked!();
            RunUntil(() => LoadingManager.Instance is { IsLoading: false, LoaderUI.IsShown: false });
            LogConsole.Instance?.HideLogWindow();
            Console.ToggleConsole(true);
        }
        foreach (var (name, command) in Handles.Commands)
        {
            // Commands that the tests themselves declare are not the game's and are left out.
            if (command.Owner.Assembly == typeof(DebugConsoleTests).Assembly) continue;
            // Each parameter gets a value by its type: a number and a bool become "5 true".
            Commands.Of(Game).Run($"{name} {string.Join(' ', command.Parameters.Select(one => one.ParameterType == typeof(bool) ? "true" : "5"))}");
            Game.Run(.1);
        }
        // Keeps the loop above from passing because the commands were not found.
        Assert.True(Handles.Commands.Count >= 19);
    }

    /// <summary>
    /// Goes down the tree but not into a button, which is returned by itself.
    /// </summary>
    static IEnumerable<Button> Buttons(Node part) => part is Button button ? [button] : part.Children.SelectMany(Buttons);
}
