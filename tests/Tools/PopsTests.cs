using Roadmirth.Recorder;

namespace Roadmirth.Tests;

public sealed class PopsTests
{
    const int pictures = 24, popped = 14;
    const float edge = .03f; // of the picture
    static readonly Vector2 bush = new(.2f, .6f);

    /// A road that comes nearer under a truck that stands still in the picture, and a lorry that rushes by.
    [Theory]
    [InlineData(false, true, new int[0])]
    [InlineData(true, true, new[] { popped })]
    [InlineData(true, false, new[] { popped })]
    public void What_pops_up_is_found_and_who_rushes_by_is_not(bool hasPop, bool hasLorry, int[] expected)
    {
        var film = Enumerable.Range(0, pictures).Select(i => Draw(i, hasPop && i >= popped, hasLorry)).ToArray();
        var found = Pops.Find(Motion.Of(film, []), [.. Enumerable.Range(0, pictures).Select(i => hasLorry ? (Vector4[])[Lorry(i) + new Vector4(-edge, -edge, edge, edge)] : [])]);
        Assert.Equal(expected, found.Select(one => one.Picture));
        Assert.All(found, one => Assert.InRange(Vector2.Distance(new(Motion.Middle(one.Worst).X, Motion.Middle(one.Worst).Y), bush), 0, .08f));
    }

    [Fact]
    public void Without_notes_a_lorry_that_rushes_by_is_listed() =>
        Assert.NotEmpty(Pops.Find(Motion.Of(Enumerable.Range(0, pictures).Select(i => Draw(i, false, true)), []), []));

    /// Seen from above, a road and the shade on it rush by faster than anything is looked for all around.
    [Theory]
    [InlineData(false, new int[0])]
    [InlineData(true, new[] { popped })]
    public void A_road_that_rushes_by_is_known_again(bool hasPop, int[] expected)
    {
        const int comes = 110; // pixels
        const float high = 4, sharpness = 1;
        byte[][] film = [.. Enumerable.Range(0, pictures).Select(Road)];
        var down = Turns.Of(90, 0);
        Viewpoint[] views = [.. film.Select((_, i) => new Viewpoint(new(0, high, i * comes * high / Motion.Height / sharpness), down, sharpness, new(Vector3.UnitY, 0)))];
        Assert.Equal(expected, Pops.Find(Motion.Of(film, views), []).Select(static one => one.Picture));
        Assert.NotEmpty(Pops.Find(Motion.Of(film, []), []));

        byte[] Road(int picture)
        {
            var shades = new byte[Motion.Width * Motion.Height];
            for (int y = 0; y < Motion.Height; y++)
                for (int x = 0; x < Motion.Width; x++)
                {
                    int along = y - picture * comes; // as it lies on the road
                    bool isShade = along < -5 * comes, isPop = hasPop && picture >= popped && Math.Abs(along + popped * comes - Motion.Height / 2) < 30 && x is > 200 and < 320;
                    shades[y * Motion.Width + x] = (byte)((isPop ? 30 : isShade ? 90 : 160) + Grain(x, along) / 20);
                }
            return shades;
        }
    }

    static Vector4 Lorry(int picture) => new Vector4(-2.2f, .75f, -.2f, .98f) + new Vector4(1, 0, 1, 0) * (.4f * Math.Max(0, picture - 8));

    static byte[] Draw(int picture, bool hasBush, bool hasLorry)
    {
        const int comes = 5, bushWide = 20; // pixels
        var (shades, lorry) = (new byte[Motion.Width * Motion.Height], Lorry(picture));
        for (int y = 0; y < Motion.Height; y++)
            for (int x = 0; x < Motion.Width; x++)
            {
                float across = x / (float)Motion.Width, down = y / (float)Motion.Height;
                bool isTruck = x is > 280 and < 370 && y is > 100 and < 230;
                bool isLorry = hasLorry && across > lorry.X && across < lorry.Z && down > lorry.Y && down < lorry.W;
                int land = y - picture * comes, top = (int)(bush.Y * Motion.Height) + (picture - popped) * comes;
                bool isBush = hasBush && Math.Abs(x - bush.X * Motion.Width) < bushWide && Math.Abs(y - top) < bushWide;
                shades[y * Motion.Width + x] = (byte)(isTruck ? Grain(x, y) + 60 : isLorry ? Grain(x * 3, y) + 130 : isBush ? 30 : Grain(x, land));
            }
        return shades;
    }

    static int Grain(int x, int y) => 90 + (int)(20 * MathF.Sin(x * .31f + MathF.Sin(y * .23f) * 2) + 14 * MathF.Sin(y * .37f));
}
