using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class SignTests
{
    static Pieces Signs(Layout layout)
    {
        var pieces = new Pieces(new(layout.Reach), new([]));
        new SignPosts(pieces, layout, Mouth.All(layout)).Build();
        return pieces;
    }

    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void No_sign_stands_before_a_board_that_one_wants_to_read(string id)
    {
        const float reads = 40, beside = 2.5f, alike = .99f; // metres; how far both look the same way
        var pieces = Signs(new(RegionRecord.Get(id)!));
        var hidden = from board in pieces.Breakables where board.Prop.Name.Contains("board ") || board.Prop.Name.Contains("service ") || board.Prop.Name.Contains("ahead ")
                     from sign in pieces.Breakables where !sign.Prop.Name.Contains("bend ") && sign != board
                     let ahead = Bearing.Forward(board.Heading * MathF.PI / 180) let way = (sign.At - board.At).Plan()
                     where Vector2.Dot(ahead, Bearing.Forward(sign.Heading * MathF.PI / 180)) > alike && MathF.Abs(Vector2.Dot(ahead, way)) < reads && MathF.Abs(Vector2.Dot(Bearing.Right(board.Heading * MathF.PI / 180), way)) < beside
                     select $"{board.Prop.Name} and {sign.Prop.Name} at {board.At:0}";
        Assert.Contains(pieces.Breakables, static sign => sign.Prop.Name.Contains("board "));
        Assert.Empty(hidden);
    }

    /// Some stand a little late, where there was no room before.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void What_a_limit_allows_holds_on_his_map_until_the_next_one(string id)
    {
        const float late = 60, step = 8; // metres
        var (region, roads) = (RegionRecord.Get(id)!, RoadNetwork.Whole);
        var signs = new List<(LanePlace Lane, int Limit)>();
        foreach (var sign in Signs(new(region)).Breakables)
        {
            if (sign.Prop.Name.Split(' ') is not [.., "limit", var limit, _]) continue;
            Assert.True(roads.Nearest((sign.At + region.Placement.WorldPosition.At).Plan(), Bearing.Forward(sign.Heading * MathF.PI / 180), out var lane, sign.At.Y, 20));
            signs.Add((lane, int.Parse(limit, System.Globalization.CultureInfo.InvariantCulture)));
        }
        Assert.NotEmpty(signs);
        foreach (var (lane, limit) in signs)
        {
            var (here, wrong, road) = (lane, 0f, roads[lane.Link].Road);
            for (bool isFirst = true; roads.GoOn(ref here, step) && roads[here.Link].Road == road && roads[here.Link].Kind != LinkKind.Scenery; isFirst = false)
            {
                if (signs.Exists(next => next.Lane.Link == here.Link && here.Along - next.Lane.Along is >= 0 and < step)) break;
                wrong = roads.LimitAt(here) == limit ? 0 : wrong + step;
                Assert.False(isFirst && wrong > 0 || wrong > late, $"{road}: {limit} at {roads.PointAt(lane.Link, lane.Along)}, {roads.LimitAt(here)} on the map at {roads.PointAt(here.Link, here.Along)}");
            }
        }
    }
}
