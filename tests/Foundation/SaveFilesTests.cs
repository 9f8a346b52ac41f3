/*
 * Damages, removes or swaps the two files of the save, starts the game again and checks which
 * values, files and notices come out. A save leaves the previous one as the backup, so after two
 * saves the backup is one behind. Loading tries the main file, then the backup, and where both are
 * damaged takes the whole records out of each. Damaged files are kept under a name ending in
 * corrupt. Most tests restart with Restart, while those about power cuts and fuzzing drop the old
 * game undisposed, so that it cannot save on its way out.
 */
namespace Roadmirth.Tests;

/// What becomes of the save when its files are damaged, missing or from elsewhere.
public sealed class SaveFilesTests : GameTest
{
    const string main = "Profile.bin", backup = "Profile.bin.bak";
    readonly BreakingFolder disk = new();
    Dictionary<string, byte[]> Files => disk.Files;

    public SaveFilesTests() => Restart(disk);

    void Save(int money)
    {
        SaveSystem.SetInt("money", money);
        SaveSystem.SaveToDisk();
    }

    void AssertFiles(params ReadOnlySpan<(string Name, byte[] Bytes)> expected)
    {
        foreach (var (name, bytes) in expected) Assert.Equal(bytes, Files[name]);
    }

    /// <summary>
    /// Takes the notice off the queue, so a second call gives null unless something new was told.
    /// </summary>
    string? Notice() => Notices.TryTake(out var text) ? text.Text : null;

    [Fact]
    public void The_backup_takes_over_and_is_never_overwritten_by_the_damaged_file()
    {
        Save(1);
        Save(2);
        // The backup holds money 1 and the damaged main file held 2, so one save is lost. The
        // damaged bytes must go to the corrupt file and not over the good backup.
        byte[] good = Files[backup], bad = Files[main] = [1, 2, 3];
        Restart(disk);
        Assert.Equal((1, "save.restored"), (SaveSystem.GetInt("money"), Notice()));
        AssertFiles(("Profile.bin.corrupt", bad), (backup, good));
        // The first restart has already repaired the main file, so now there is nothing to tell.
        Restart(disk);
        Assert.Equal((1, null), (SaveSystem.GetInt("money"), Notice()));
    }

    [Fact]
    public void A_missing_main_file_is_no_loss()
    {
        Save(1);
        Save(2);
        Files.Remove(main);
        Restart(disk);
        Assert.Equal((1, "save.restored", true), (SaveSystem.GetInt("money"), Notice(), SaveSystem.HasSaveFile()));
    }

    [Fact]
    public void A_changed_letter_is_noticed_and_costs_no_more_than_that_when_there_is_no_better_file()
    {
        SaveSystem.SetString("name", "Rosalind");
        Save(7);
        byte[] good = Files[main], changed = (byte[])good.Clone();
        // This byte belongs to the record of the name, which was set before the money. With a good
        // backup nothing is lost. With the same damage in both files the money still reads 7 and
        // only the name is gone.
        changed[changed.AsSpan().IndexOf("money"u8) - 18]++;
        (Files[main], Files[backup]) = (changed, good);
        Restart(disk);
        Assert.Equal(("Rosalind", "save.restored"), (SaveSystem.GetString("name"), Notice()));
        (Files[main], Files[backup]) = ((byte[])changed.Clone(), changed);
        Restart(disk);
        Assert.Equal((7, "save.damaged"), (SaveSystem.GetInt("money"), Notice()));
        Assert.NotEqual("Rosalind", SaveSystem.GetString("name"));
        AssertFiles(("Profile.bin.corrupt", changed), ("Profile.bin.bak.corrupt", changed));
    }

    [Fact]
    public void Of_two_damaged_files_each_gives_what_it_has_whole()
    {
        SaveSystem.SetString("profile", "{\"money\":102500}");
        SaveSystem.SetString("name", "Rosa");
        SaveSystem.SaveToDisk();
        SaveSystem.SetString("name", "Rosalind");
        SaveSystem.SaveToDisk();
        // The 7 letters of the key and 6 more bytes are skipped to land in the value. The main
        // file now has only the name whole and the backup only the profile, so each has to give
        // one. The name is Rosalind, from the newer file.
        Files[main][Files[main].AsSpan().IndexOf("profile"u8) + 7 + 6] ^= 0x40; // first letter of its record
        Files[backup][Files[backup].AsSpan().LastIndexOf("name"u8) + 4 + 6] ^= 1;
        Restart(disk);
        Assert.Equal(("{\"money\":102500}", "Rosalind", "save.damaged"), (SaveSystem.GetString("profile"), SaveSystem.GetString("name"), Notice()));
    }

    [Fact]
    public void Two_unreadable_files_are_kept_and_the_game_begins_anew()
    {
        (Files[main], Files[backup]) = ([1], [2]);
        Restart(disk);
        Assert.Contains("unreadable", TakeError());
        Assert.Equal("save.lost", Notice());
        // Two saves replace both files, and still the corrupt copies hold what was there before.
        Save(1);
        Save(2);
        AssertFiles(("Profile.bin.corrupt", [1]), ("Profile.bin.bak.corrupt", [2]));
    }

    /// Whichever step is the last one before the power goes: the old money with the old truck, or both new.
    [Fact]
    public void A_power_cut_at_any_moment_leaves_the_old_save_or_the_new_one()
    {
        // The disk allows 0, 1 or 2 steps in turn, and the loop goes on until five saves have got
        // through. Each round starts from what the round before left on the disk.
        for (int steps = 0, seen = 0; seen < 5; steps++)
        {
            int money = SaveSystem.GetInt("money");
            disk.Left = steps % 3;
            using (SaveSystem.Batch())
            {
                SaveSystem.SetString("truck", $"truck {money + 1}");
                Save(money + 1);
            }
            // Asked before the next line, which makes the store dirty again.
            bool finished = !SaveSystem.IsDirty;
            SaveSystem.SetInt("unsaved", 1);
            Game = new() { Folder = disk }; // nobody says goodbye
            // The disk works again before loading, as loading may have to repair files.
            disk.Left = int.MaxValue;
            SaveSystem.Initialize(main);
            Assert.Equal(money + (finished ? 1 : 0), SaveSystem.GetInt("money"));
            // Until a first save gets through the money is 0 and there is no truck, so the text is
            // empty. After that the numbers of both must agree.
            Assert.Equal(money + (finished ? 1 : 0) is var now and > 0 ? $"truck {now}" : "", SaveSystem.GetString("truck"));
            if (finished) seen++;
        }
    }

    [Fact]
    public void Fuzzed_files_beside_a_good_backup_lose_nothing()
    {
        // Record 59 has 59 * 7 = 413 letters, and as 59 % 26 = 7 each of them is an h. The fixed
        // seed below makes a failure come back in the next run.
        for (int i = 0; i < 60; i++) SaveSystem.SetString($"record {i}", new string((char)('a' + i % 26), i * 7));
        Save(1);
        var good = Files[main];
        var chance = new Chance(42);
        for (int round = 0; round < 150; round++)
        {
            var bad = Fuzz(good, chance, round % 3);
            // A repeated stretch of length 0 changes nothing, and neither do two flips of the same
            // bit. Such a file is not damaged and would leave no corrupt copy.
            if (bad.AsSpan().SequenceEqual(good)) continue;
            Files.Clear();
            (Files[main], Files[backup]) = (bad, good);
            Game = new() { Folder = disk };
            SaveSystem.Initialize(main);
            Assert.Equal((1, new string('h', 59 * 7)), (SaveSystem.GetInt("money"), SaveSystem.GetString("record 59")));
            AssertFiles(("Profile.bin.corrupt", bad), (main, good));

            (Files[main], Files[backup]) = (bad, Fuzz(good, chance, round % 3));
            Game = new() { Folder = disk };
            // With both files damaged nothing is promised about the values. Loading and saving
            // just must not throw, and the errors logged on the way are cleared.
            SaveSystem.Initialize(main);
            Save(2);
            Game.Log.Errors.Clear();
        }
    }

    /// <summary>
    /// Cuts the file short, repeats a stretch of it, or flips one to eight single bits. Of ten
    /// bytes with at 4 and length 3, the second way gives the first seven and then the last six,
    /// thirteen in all.
    /// </summary>
    static byte[] Fuzz(byte[] good, Chance chance, int how)
    {
        int at = chance.Index(good.Length), length = chance.Index(good.Length - at);
        if (how == 0) return good[..at];
        if (how == 1) return [.. good[..(at + length)], .. good[at..]];
        var flipped = (byte[])good.Clone();
        for (int i = chance.Index(8); i >= 0; i--) flipped[chance.Index(good.Length)] ^= (byte)(1 << chance.Index(8));
        return flipped;
    }

    [Fact]
    public void A_graph_nested_ten_thousand_deep_is_just_unreadable()
    {
        var deep = new MemoryStream();
        using var writer = new BinaryWriter(deep);
        writer.Write([0, 1, 0, 0, 0, 255, 255, 255, 255, 1, 0, 0, 0, 0, 0, 0, 0]);
        // A reader that calls itself for each row would run out of stack here, and .NET ends the
        // whole process then, with nothing to catch. So the depth has to be refused in an ordinary
        // way, before a file is touched.
        for (int id = 1; id <= 10_000; id++) { writer.Write((byte)16); writer.Write(id); writer.Write(1); } // a row that holds a row
        writer.Write([10, 11]);
        Assert.False(SaveSystem.ImportSaveFileBytes(deep.ToArray(), true));
        Assert.Empty(Files);
    }

    [Fact]
    public void A_save_of_the_platforms_own_serializer_is_read()
    {
        Files[main] = Convert.FromBase64String(older);
        Restart(disk);
        // The job is there with an empty text, so it gives that and not the default.
        Assert.Equal((5, 1.5f, 5, "Bärchen", ""), (SaveSystem.GetInt("OnboardingStatus"), SaveSystem.GetFloat("SavedVehicleFuel"),
            SaveSystem.GetInt("FreeSpins"), SaveSystem.GetString("companion_name"), SaveSystem.GetString("active_job", "missing")));
        Assert.Null(Notice());
    }

    [Fact]
    public void The_cloud_gets_everything_but_the_job_and_gives_it_back()
    {
        SaveSystem.SetString("active_job", "{}");
        Save(5);
        var bytes = SaveSystem.ExportSaveFileBytesExcludingKeys(["active_job"]);
        Save(9);
        var latest = Files[main];
        // Bytes that cannot be read are refused before anything changes, so the money is still 9.
        Assert.False(SaveSystem.ImportSaveFileBytes([], true));
        Assert.False(SaveSystem.ImportSaveFileBytes([1, 2], true));
        Assert.Equal(9, SaveSystem.GetInt("money"));
        bool heard = false;
        SaveSystem.Replaced.Listen(Game, () => heard = true);
        Assert.True(SaveSystem.ImportSaveFileBytes(bytes, true));
        // An import replaces the store and does not merge into it, so the job left out of the
        // export is gone afterwards. The save it replaced is kept twice, as the backup and under a
        // name of its own.
        Assert.Equal((5, false, true), (SaveSystem.GetInt("money"), SaveSystem.HasKey("active_job"), heard));
        AssertFiles((main, bytes!), (backup, latest), ("Profile_backup_before_cloud_restore.bin", latest));
    }

    /// <summary>
    /// A whole save file as Base64, put in place of the main file. The line breaks do no harm, as
    /// FromBase64String skips white space.
    /// </summary>
    const string older = """
        AAEAAAD/////AQAAAAAAAAAMAgAAAEBSb2FkbWlydGgsIFZlcnNpb249MS4wLjAuMCwgQ3VsdHVyZT1uZXV0cmFsLCBQdWJsaWNLZXlUb2tlbj1udWxsBQEAAAAJRGF0YVN0YXRlAQAA
        AAVpdGVtcwNvU3lzdGVtLkNvbGxlY3Rpb25zLkdlbmVyaWMuTGlzdGAxW1tTYXZlRGF0YSwgUm9hZG1pcnRoLCBWZXJzaW9uPTEuMC4wLjAsIEN1bHR1cmU9bmV1dHJhbCwgUHVibGlj
        S2V5VG9rZW49bnVsbF1dAgAAAAkDAAAABAMAAABvU3lzdGVtLkNvbGxlY3Rpb25zLkdlbmVyaWMuTGlzdGAxW1tTYXZlRGF0YSwgUm9hZG1pcnRoLCBWZXJzaW9uPTEuMC4wLjAsIEN1
        bHR1cmU9bmV1dHJhbCwgUHVibGljS2V5VG9rZW49bnVsbF1dAwAAAAZfaXRlbXMFX3NpemUIX3ZlcnNpb24EAAAKU2F2ZURhdGFbXQIAAAAICAkEAAAABQAAAAUAAAAHBAAAAAABAAAA
        CAAAAAQIU2F2ZURhdGECAAAACQUAAAAJBgAAAAkHAAAACQgAAAAJCQAAAA0DBQUAAAAIU2F2ZURhdGECAAAAFDxLZXk+a19fQmFja2luZ0ZpZWxkFjxWYWx1ZT5rX19CYWNraW5nRmll
        bGQBAQIAAAAGCgAAABBPbmJvYXJkaW5nU3RhdHVzBgsAAAABbgEGAAAABQAAAAYMAAAAEFNhdmVkVmVoaWNsZUZ1ZWwGDQAAAANqd24BBwAAAAUAAAAGDgAAAAlGcmVlU3BpbnMGDwAA
        AAFuAQgAAAAFAAAABhAAAAAOY29tcGFuaW9uX25hbWUGEQAAAAgZwr8pODM+NQEJAAAABQAAAAYSAAAACmFjdGl2ZV9qb2IGEwAAAAAL
        """;
}
