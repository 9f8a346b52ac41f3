/*
 * Sets values in the store, writes them to a memory disk and reads them back, often after a
 * restart. SaveToDisk writes only when something has changed, and inside a batch it waits for the
 * outermost one to end. SaveSystemSetup adds what needs a running game: it ends forgotten batches
 * and tries failed writes again. Closing the game writes whatever is still unsaved, so a restart
 * alone does not prove that an earlier write succeeded.
 */
using System.Globalization;

namespace Roadmirth.Tests;

/// The store's values, batches and writes.
public sealed class SaveSystemTests : GameTest
{
    readonly MemoryFolder disk = new();

    public SaveSystemTests() => Restart(disk);

    [Fact]
    public void Values_come_back_after_a_restart_in_any_language()
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            // Swedish writes a decimal comma and a minus sign that is not the ASCII one. The
            // values are written under it and read under the former culture, so the stored form
            // must depend on neither.
            CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("sv-SE");
            SaveSystem.SetInt("int", -12345);
            SaveSystem.SetFloat("float", 1.5f);
            SaveSystem.SetVector3("pose", new(-1234.5678f, 0, 1e-9f));
            SaveSystem.SetColor("paint", new(0xE8A13C, .5f));
            // The last character is half of a surrogate pair, which UTF-8 cannot hold. It may come
            // back as something else, so only the text before it is compared.
            SaveSystem.SetString("name", "Jörg 🚚 \uD800");
            SaveSystem.SetBool("on", true);
            SaveSystem.SaveToDisk();
        }
        finally { CultureInfo.CurrentCulture = before; }
        Restart(disk);
        Assert.Equal((-12345, 1.5f, new(-1234.5678f, 0, 1e-9f), new(0xE8A13C, .5f), true),
            (SaveSystem.GetInt("int"), SaveSystem.GetFloat("float"), SaveSystem.GetVector3("pose"), SaveSystem.GetColor("paint"), SaveSystem.GetBool("on")));
        Assert.StartsWith("Jörg 🚚 ", SaveSystem.GetString("name"));
        Assert.DoesNotContain("Jörg", System.Text.Encoding.UTF8.GetString(disk.Files["Profile.bin"]));
    }

    [Fact]
    public void What_cannot_be_read_has_a_value_all_the_same()
    {
        SaveSystem.SetString("text", "true");
        SaveSystem.SetString("mixed", "1|x|3");
        SaveSystem.SetString("comma", "1,5");
        SaveSystem.SetString("minus", "\u22121,5|2");
        SaveSystem.SetString("", "nothing");
        // The default is for a missing key only. A text that is no number gives 0, not 7.
        Assert.Equal((0, 7), (SaveSystem.GetInt("text", 7), SaveSystem.GetInt("missing", 7)));
        Assert.Equal((false, 1.5f, "", false), (SaveSystem.GetBool("text"), SaveSystem.GetFloat("comma"), SaveSystem.GetString(""), SaveSystem.HasKey("")));
        // A part that cannot be read becomes 0. Three parts are no Vector2 at all, so there the
        // default is given whole.
        Assert.Equal(new(1, 0, 3), SaveSystem.GetVector3("mixed"));
        Assert.Equal(new(8, 9), SaveSystem.GetVector2("mixed", new(8, 9)));
        Assert.Equal(new(-1.5f, 2), SaveSystem.GetVector2("minus"));
        Assert.Equal(new Color(0xFFFFFF), SaveSystem.GetColor("missing"));
    }

    [Fact]
    public void Only_changes_are_written_and_a_batch_writes_once()
    {
        SaveSystem.SaveToDisk();
        Assert.Empty(disk.Files);
        SaveSystem.SetInt("money", 5);
        SaveSystem.SaveToDisk();
        // The same value again is no change, so the second call writes nothing.
        SaveSystem.SetInt("money", 5);
        SaveSystem.SaveToDisk();
        Assert.Equal((1, false), (SaveSystem.DiskWriteCount, SaveSystem.IsDirty));
        using (SaveSystem.Batch())
        {
            using (SaveSystem.Batch())
            {
                SaveSystem.SetInt("money", 6);
                SaveSystem.SaveToDisk();
            }
            // The end of the inner batch has not written yet, and deleting a key that is not there
            // changes nothing. Only the end of the outer batch makes the second write.
            SaveSystem.DeleteKey("missing");
            SaveSystem.SaveToDisk();
            Assert.Equal(1, SaveSystem.DiskWriteCount);
        }
        // No batch is open any more, so this does nothing.
        SaveSystem.EndBatch();
        Assert.Equal(2, SaveSystem.DiskWriteCount);
    }

    [Fact]
    public void A_forgotten_batch_ends_with_its_frame()
    {
        Game.Add(new SaveSystemSetup());
        // Never ended here. Without the setup above, the write would wait for an end that doesn't
        // come.
        SaveSystem.BeginBatch();
        SaveSystem.SetInt("money", 5);
        SaveSystem.SaveToDisk();
        Game.Run(.1);
        Assert.Equal(1, SaveSystem.DiskWriteCount);
        SaveSystem.SetInt("money", 6);
        Restart(disk);
        Assert.Equal(6, SaveSystem.GetInt("money")); // written when the game ended
    }

    [Fact]
    public void A_failed_write_is_told_each_time_it_begins_and_tried_again()
    {
        var full = new BreakingFolder { Fails = true };
        Restart(full);
        SaveSystem.SetInt("money", 5);
        SaveSystem.SaveToDisk();
        // The second failure in a row is silent, or he would read the same notice at each try.
        // Once a write has succeeded, the next failure is told anew.
        SaveSystem.SaveToDisk();
        Assert.True(SaveSystem.IsDirty);
        Assert.True(Notices.TryTake(out var text));
        Assert.Equal(Words.Of("save.failed"), text);
        Assert.True(Notices.IsEmpty);
        Game.Add(new SaveSystemSetup());
        // The disk still fails during these 11 seconds. In the next 11 it works, and the change is
        // written without anyone calling SaveToDisk.
        Game.Run(11);
        full.Fails = false;
        Game.Run(11);
        Assert.False(SaveSystem.IsDirty);
        full.Fails = true;
        SaveSystem.SetInt("money", 6);
        SaveSystem.SaveToDisk();
        Assert.True(Notices.TryTake(out _));
        full.Fails = false;
        Restart(full);
        Assert.Equal(6, SaveSystem.GetInt("money"));
    }

    sealed class Trip { public string place = "nowhere"; }

    [Fact]
    public void An_unreadable_record_is_kept_beside_and_begins_anew()
    {
        SaveSystem.SetRecord("trip", new Trip { place = "Rhein" });
        Assert.Equal("Rhein", SaveSystem.GetRecord<Trip>("trip")!.place);
        // Cut off in the middle, as a damaged record would be. Reading it gives null, tells him
        // once and puts the text under trip_unreadable, so a new record cannot overwrite it.
        SaveSystem.SetString("trip", """{"place":"Rh""");
        Assert.Null(SaveSystem.GetRecord<Trip>("trip"));
        Assert.True(Notices.TryTake(out _));
        SaveSystem.SaveToDisk();
        Restart(disk);
        Assert.Null(SaveSystem.GetRecord<Trip>("trip"));
        Assert.False(Notices.TryTake(out _)); // he has heard of it
        Assert.Equal("""{"place":"Rh""", SaveSystem.GetString("trip_unreadable"));
    }
}
