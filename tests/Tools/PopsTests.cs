/*
 * Draws a short film in memory and checks that Pops.Find, fed through Motion.Of, names the picture
 * in which something changes at once and stays quiet about mere movement. Film sets up the boards
 * of each picture and See casts a ray for each pixel; Seen works out the box that excuses the
 * lorry. See and Seen share View, so boxes and pixels agree.
 */
using Roadmirth.Recorder;

namespace Roadmirth.Tests;

public sealed class PopsTests
{
    /// <summary>
    /// Pictures 0 to 5 show the state before the change, 6 to 12 the one after.
    /// </summary>
    const int pictures = 13, changes = 6;
    const float high = 4, pace = .5f, edge = .03f; // metres; a picture; of it
    static readonly Quaternion down = Turns.Of(12, 0);

    public enum Change { None, Appears, Vanishes, Darkens }

    /// A road that rushes by below an eye that follows a truck, past a wall that hides what is behind it. A lorry rolls on for a moment.
    [Theory]
    [InlineData(Change.None, new int[0])]
    [InlineData(Change.Appears, new[] { changes })]
    [InlineData(Change.Vanishes, new[] { changes })]
    [InlineData(Change.Darkens, new[] { changes })]
    public void What_changes_at_once_is_found_and_what_passes_by_is_not(Change change, int[] expected)
    {
        var found = Pops.Find(Motion.Of(Film(change)), [.. Enumerable.Range(0, pictures).Select(i => (Vector4[])[Seen(i, Lorry(i))])]);
        Assert.Equal(expected, found.Select(one => one.Picture));
        // Board and dark patch both lie left of the road, so the find must too. Without a change
        // the list is empty and this passes.
        Assert.All(found, one => Assert.InRange(Motion.Middle(one.Worst).X, .2f, .45f));
    }

    /// <summary>
    /// Without its boxes the lorry's own jump has to be found.
    /// </summary>
    [Fact]
    public void A_lorry_that_nobody_noted_is_listed() => Assert.NotEmpty(Pops.Find(Motion.Of(Film(Change.None)), []));

    /// Upright, and turned to the eye.
    readonly record struct Board(float Left, float Right, float Low, float High, float Ahead, int Shade);

    /// <summary>
    /// The lorry jumps from 34 to 27 m at the very picture of the change, so only its box keeps it
    /// from being found.
    /// </summary>
    static Board Lorry(int picture) => new(5, 9, .3f, 3.5f, picture < changes ? 34 : 27, 200);
    static float Eye(int picture) => picture * pace;

    static IEnumerable<FilmPicture> Film(Change change) => Enumerable.Range(0, pictures).Select(i =>
    {
        bool isChanged = i >= changes;
        // The first board keeps 12 m ahead of the eye, like a truck that is followed. The wall
        // stands still and hides part of the lorry: in picture 0, from about x = 3 * 34 / 14 = 7.3
        // on, low down.
        List<Board> boards = [new(-1.2f, 1.2f, .5f, 4, Eye(i) + 12, 60), new(3, 4, 0, 3, 14, 220), Lorry(i)];
        if (change == Change.Appears && isChanged || change == Change.Vanishes && !isChanged) boards.Add(new(-6.5f, -5, 0, 1.5f, 22, 20));
        return See(i, boards, isDark: change == Change.Darkens && isChanged);
    });

    static Viewpoint View(int picture) => new(new(0, high, Eye(picture)), down, 1, new(0, 0, Eye(picture) + 12), Quaternion.Identity, Vector3.UnitY);

    static FilmPicture See(int picture, List<Board> boards, bool isDark)
    {
        var view = View(picture);
        var (shades, away) = (new byte[Motion.Width * Motion.Height], new float[Motion.Width * Motion.Height]);
        for (int i = 0; i < shades.Length; i++)
        {
            // Starts as sky, very far away; ground and boards then replace it where they are
            // nearer. Distances count in lengths of this ray, so they compare directly.
            var way = Vector3.Transform(view.At(i % Motion.Width, i / Motion.Width, 1), down);
            (away[i], shades[i]) = (9000, 240);
            // The eye is 4 m up, so a ray that falls .2 per length meets the ground after 20. Rays
            // flatter than .01 stay sky. The pattern runs from 80 to 160, so the patch at 40
            // stands out everywhere.
            if (way.Y < -.01f && view.Eye - way * (high / way.Y) is var at)
                (away[i], shades[i]) = (high / -way.Y, (byte)(isDark && at.X is > -7 and < -5 && at.Z is > 16 and < 21 ? 40 : 120 + 20 * MathF.Sin(at.X * 1.3f) + 20 * MathF.Sin(at.Z * .9f)));
            foreach (var board in boards)
            {
                float far = (board.Ahead - view.Eye.Z) / way.Z;
                // Skips boards behind the eye, those hidden by something nearer, and rays that
                // miss the rectangle.
                if (far <= 0 || far >= away[i] || view.Eye + way * far is var on && (on.X < board.Left || on.X > board.Right || on.Y < board.Low || on.Y > board.High)) continue;
                (away[i], shades[i]) = (far, (byte)board.Shade);
            }
        }
        return new(shades, away, view);
    }

    /// <summary>
    /// Projects the four corners, undoing the turn that See applies to its rays, and returns left,
    /// top, right and bottom as shares of the picture, widened by the margin. The lorry stays at
    /// least 27 - 6 = 21 m ahead, so the empty box does not arise for it.
    /// </summary>
    static Vector4 Seen(int picture, Board board)
    {
        var view = View(picture);
        if (board.Ahead - view.Eye.Z < 1) return default;
        var corners = new[] { (board.Left, board.Low), (board.Left, board.High), (board.Right, board.Low), (board.Right, board.High) }
            .Select(corner => view.Pixel(Vector3.Transform(new Vector3(corner.Item1, corner.Item2, board.Ahead) - view.Eye, Quaternion.Conjugate(down)))).ToArray();
        return new((float)corners.Min(one => one.X) / Motion.Width - edge, (float)corners.Min(one => one.Y) / Motion.Height - edge, (float)corners.Max(one => one.X) / Motion.Width + edge, (float)corners.Max(one => one.Y) / Motion.Height + edge);
    }
}
