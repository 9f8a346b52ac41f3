using System.Globalization;

namespace Roadmirth.Tests;

public sealed class RecordJsonTests
{
    public enum Weather { Sunny, Rainy = 3 }

    public sealed class Stop
    {
        public string place = "somewhere";
        public Vector3 position;
    }

    public sealed class Trip
    {
        public string? driver;
        public Weather weather;
        public float fuel = 80;
        public double started;
        public long ticks;
        public bool done;
        public Stop next = new();
        public List<Stop> stops = [];
        public int Count => stops.Count;
        private int secret = 5;
        public int Secret() => secret;
    }

    [Fact]
    public void Writes_public_fields_in_their_order()
    {
        var trip = new Trip { weather = Weather.Rainy, fuel = 3, started = .1, ticks = long.MaxValue, stops = { new() { place = "Jörg's \"Hof\"", position = new(1, .5f, 1e-9f) } } };
        const string expected = """
            {"driver":"","weather":3,"fuel":3.0,"started":0.1,"ticks":9223372036854775807,"done":false,
            "next":{"place":"somewhere","position":{"x":0.0,"y":0.0,"z":0.0}},
            "stops":[{"place":"Jörg's \"Hof\"","position":{"x":1.0,"y":0.5,"z":1E-09}}]}
            """;
        Assert.Equal(expected.ReplaceLineEndings(""), RecordJson.Write(trip));
    }

    [Theory]
    [InlineData("{}", "somewhere 80 0")]
    [InlineData("""{"next":null,"stops":null,"fuel":12.5,"horn":{"loud":[1,2]}}""", "somewhere 12.5 0")]
    [InlineData("""{"next":{"place":"Rhein"},"stops":[{}],"fuel":1e999}""", "Rhein 0 1")]
    public void Missing_keys_keep_their_defaults_and_unknown_ones_are_passed_over(string text, string expected)
    {
        Assert.True(RecordJson.TryRead<Trip>(text, out var trip, out _));
        Assert.Equal(expected, string.Create(CultureInfo.InvariantCulture, $"{trip.next.place} {trip.fuel} {trip.Count}"));
    }

    [Theory, InlineData(""), InlineData("null"), InlineData("[1]"), InlineData("""{"fuel":"much"}"""), InlineData("""{"fuel":1""")]
    public void Unreadable_text_is_refused_with_a_reason(string text)
    {
        Assert.False(RecordJson.TryRead<Trip>(text, out _, out var reason));
        Assert.NotEmpty(reason);
    }

    [Fact]
    public void Numbers_read_back_exactly_and_are_always_numbers()
    {
        var chance = new Chance(7);
        for (int i = 0; i < 10_000; i++)
        {
            float fuel = BitConverter.UInt32BitsToSingle((uint)chance.Index(int.MaxValue));
            double started = BitConverter.UInt64BitsToDouble((ulong)chance.Index(int.MaxValue) << 33 | (uint)chance.Index(int.MaxValue));
            Assert.True(RecordJson.TryRead<Trip>(RecordJson.Write(new Trip { fuel = fuel, started = started }), out var back, out _));
            Assert.Equal(float.IsFinite(fuel) ? fuel : 0, back.fuel);
            Assert.Equal(double.IsFinite(started) ? started : 0, back.started);
        }
    }
}
