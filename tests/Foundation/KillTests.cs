/*
 * Proves that a balance reported as saved survives a killed process, both in the game's own folder
 * and in the shared copy. SaveUntilKilled starts a child process that runs Earn or Copy, reads the
 * balances it prints and kills it after a random delay. The test then opens what is left on the
 * disk and compares it with the last printed balance. Earn and Copy loop without end and print
 * only after a save is complete, so a printed line is a promise that the test can hold them to.
 */
using System.Diagnostics;
using System.Globalization;

namespace Roadmirth.Tests;

/// Earns money and saves it in a process of its own, which is killed in the middle, again and again.
public sealed class KillTests
{
    /// More of them by hand: ROADMIRTH_KILLS=1000 ./test --filter KillTests
    static readonly int rounds = int.Parse(System.Environment.GetEnvironmentVariable("ROADMIRTH_KILLS") ?? "4", CultureInfo.InvariantCulture);

    [Fact]
    public void Whatever_was_saved_outlives_a_kill_at_any_moment()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            // Seeded from the clock, so that each run of the tests kills at other moments.
            var chance = new Chance((ulong)Stopwatch.GetTimestamp());
            for (int round = 0; round < rounds; round++)
            {
                int saved = SaveUntilKilled("earn", folder.FullName, chance.Index(60));
                using var game = new GameHost { Folder = new DiskFolder(folder.FullName) };
                FoundationObjects.AddTo(game);
                Assert.True(Notices.IsEmpty);
                int money = PlayerEconomyManager.Instance!.PlayerCurrentMoney;
                // The kill may fall between a save and its printed line, so the disk may be one
                // ahead of the report, but never behind it.
                Assert.InRange(money, saved, saved + 1);
                // A new game starts with 2500, and money and jobs grow by one together. A
                // difference would mean that half a batch reached the disk.
                Assert.Equal(money, SaveSystem.GetInt("jobs") + 2500);
            }
        }
        finally { folder.Delete(recursive: true); }
    }

    [Fact]
    public void So_does_the_copy_in_a_shared_folder()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            var chance = new Chance((ulong)Stopwatch.GetTimestamp());
            for (int round = 0; round < rounds; round++)
            {
                int saved = SaveUntilKilled("copy", folder.FullName, chance.Index(60));
                var copy = CloudSaveEnvelope.Usable(File.ReadAllBytes(Path.Combine(folder.FullName, "shared", "Roadmirth_MainSave_v1.save")));
                Assert.InRange(copy!.playerMoney, saved, saved + 1);
            }
        }
        finally { folder.Delete(recursive: true); }
    }

    /// The last balance that it called saved.
    static int SaveUntilKilled(string how, string folder, int milliseconds)
    {
        using var process = Program.Start(how, folder);
        // Waits for the first balance before the delay starts, so the time spent on starting up
        // does not count and there is something to compare.
        var last = process.StandardOutput.ReadLine();
        // The process does not end by itself, so this is only the delay. Lines printed before the
        // kill are still in the pipe and are read afterwards, or the last balance would be too
        // old.
        process.WaitForExit(milliseconds);
        process.Kill();
        while (process.StandardOutput.ReadLine() is { } line) last = line;
        return int.Parse(last ?? throw new InvalidOperationException("It never saved"), CultureInfo.InvariantCulture);
    }

    /// What the process does that copies.
    internal static void Copy(string path)
    {
        var shared = Directory.CreateDirectory(Path.Combine(path, "shared"));
        using var folder = new DiskFolder(Path.Combine(path, "own"));
        using var game = new GameHost { Folder = folder };
        FoundationObjects.AddTo(game);
        var cloud = game.Add(new CloudSaveManager());
        GooglePlayGamesManager.EnsureInstance().Folder = shared.FullName;
        while (true)
        {
            PlayerEconomyManager.Instance!.AddMoney(1, notify: true, playSound: true);
            bool isDone = false;
            // The upload needs frames to finish, so the loop below runs the game until it reports
            // success, and only then is the balance printed.
            cloud.UploadNow("manual", (success, _) => isDone = success);
            while (!isDone) game.Frame(1 / 60d);
            Console.WriteLine(PlayerEconomyManager.Instance!.PlayerCurrentMoney.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// What the one does that earns.
    internal static void Earn(string path)
    {
        using var folder = new DiskFolder(path);
        // The folder was held by the process killed in the round before, so this also checks that
        // a kill releases it.
        if (!folder.Claim()) throw new InvalidOperationException("A killed game still holds its folder");
        using var game = new GameHost { Folder = folder };
        FoundationObjects.AddTo(game);
        game.Frame(1 / 60d);
        while (true)
        {
            // The batch joins the money and the job count into one save. The balance is printed
            // after it has closed, as nothing is promised before that.
            using (SaveSystem.Batch())
            {
                PlayerEconomyManager.Instance!.AddMoney(1, notify: true, playSound: true);
                SaveSystem.SetInt("jobs", SaveSystem.GetInt("jobs") + 1);
                SaveSystem.SaveToDisk();
            }
            Console.WriteLine(PlayerEconomyManager.Instance!.PlayerCurrentMoney.ToString(CultureInfo.InvariantCulture));
        }
    }
}
