/*
 * Feeds made-up seconds to `Patience`, so that hours pass without waiting.
 */
using Roadmirth.Engine.Desktop;

namespace Roadmirth.Tests;

public class PatienceTests
{
    [Fact]
    public void A_missing_loudspeaker_is_asked_for_ever_more_rarely_and_a_new_one_at_once()
    {
        var patience = new Patience();
        int Tries(int from, int to, string outlets) => Enumerable.Range(from, to - from).Count(second => patience.IsTimeToTry(TimeSpan.FromSeconds(second), outlets));
        Assert.Equal(0, Tries(0, 3600, ""));
        // In an hour of asking once a second, 5 to 14 tries are allowed: neither giving up nor
        // trying all the time.
        Assert.InRange(Tries(3600, 7200, "card that fails"), 5, 14);
        Assert.True(patience.IsTimeToTry(TimeSpan.FromSeconds(7200), "card that fails, headphones"));
        Assert.False(patience.IsTimeToTry(TimeSpan.FromSeconds(7201), "card that fails, headphones"));
    }
}
