/*
 * Checks two small helpers: Observable, which tells listeners about changes, and JsonHelper, which
 * wraps rows in an Items object.
 */
namespace Roadmirth.Tests;

public sealed class SmallPartsTests : GameTest
{
    [Fact]
    public void An_observable_speaks_of_changes_only()
    {
        var heard = new List<int>();
        // The first listener throws, and the second must still hear the value.
        var hour = new Observable<int>(5, _ => throw new InvalidOperationException("no lamp"));
        hour.AddListener(heard.Add);
        hour.Value = 5;
        hour.Value = 6;
        // Invoke repeats the 6 without a change; the equal 5 before it and the 7 after Dispose are
        // not heard.
        hour.Invoke();
        hour.Dispose();
        hour.Value = 7;
        Assert.Equal([6, 6], heard);
        Assert.Contains("no lamp", TakeError());
    }

    public sealed class Quest { public int done; }

    [Fact]
    public void Rows_of_records_are_wrapped()
    {
        Assert.Equal("""{"Items":[{"done":3}]}""", JsonHelper.ToJson([new Quest { done = 3 }]));
        Assert.Equal(3, Assert.Single(JsonHelper.FromJson<Quest>("""{"Items":[{"done":3}]}""")).done);
        // No rows, a missing Items and broken text come back as an empty row, so callers can loop
        // without a null check.
        Assert.Empty(JsonHelper.FromJson<Quest>(JsonHelper.ToJson<Quest>([])));
        Assert.Empty(JsonHelper.FromJson<Quest>("{}"));
        Assert.Empty(JsonHelper.FromJson<Quest>("oops"));
    }
}
