using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class StatueTests
{
    [Theory]
    [InlineData("pickup"), InlineData("saloon")]
    public void Parked_vehicles_keep_their_paint_where_wheels_throw_dirt(string name)
    {
        var (corners, _) = Statues.Get(name, 0xFFFFFF).Levels[0].Load();
        Assert.DoesNotContain(corners, static corner => corner.Colour == Vector3.Zero);
    }
}
