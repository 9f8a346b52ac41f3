using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class SignTests
{
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void No_sign_stands_before_a_board_that_one_wants_to_read(string id)
    {
        const float reads = 40, beside = 2.5f, alike = .99f; // metres; how far both look the same way
        var layout = new Layout(RegionRecord.Get(id)!);
        var pieces = new Pieces(new(layout.Reach), new([]));
        new SignPosts(pieces, layout, Mouth.All(layout)).Build();
        var hidden = from board in pieces.Breakables where board.Prop.Name.Contains("board ") || board.Prop.Name.Contains("service ") || board.Prop.Name.Contains("ahead ")
                     from sign in pieces.Breakables where !sign.Prop.Name.Contains("bend ") && sign != board
                     let ahead = Bearing.Forward(board.Heading * MathF.PI / 180) let way = (sign.At - board.At).Plan()
                     where Vector2.Dot(ahead, Bearing.Forward(sign.Heading * MathF.PI / 180)) > alike && MathF.Abs(Vector2.Dot(ahead, way)) < reads && MathF.Abs(Vector2.Dot(Bearing.Right(board.Heading * MathF.PI / 180), way)) < beside
                     select $"{board.Prop.Name} and {sign.Prop.Name} at {board.At:0}";
        Assert.Contains(pieces.Breakables, static sign => sign.Prop.Name.Contains("board "));
        Assert.Empty(hidden);
    }
}
