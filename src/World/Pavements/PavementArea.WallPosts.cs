/*
 * Sets square posts on the wall's centre line, into the same draft as the wall. AppendWallPosts
 * walks the segments once and treats each stretch between removed segments as a run, carrying the
 * spacing on around corners. Put refuses places that already have a post and hands the others to
 * AppendWallBox.
 */
namespace Roadmirth.World;

/// The wall's posts: evenly along each run, or at its ends alone.
public sealed partial class PavementArea
{
    void AppendWallPosts(Draft draft, MeasuredOutline centre, bool[] removed)
    {
        // Measured from the wall's foot: 1.2 + .2 = 1.4 with the defaults, or 2.22 with coping and
        // rails.
        float high = wallHeight + CopingHeight + (generateWallFenceRails ? wallFenceHeight : 0) + wallPostExtraHeight;
        if (!generateWallPosts || high <= 0) return;
        var placed = new List<Vector3>();
        bool isOpen = false;
        // Both count from the start of the current run: where the next post is due, and how much
        // has been walked.
        float next = 0, run = 0;
        int n = centre.Points.Count;
        for (int i = 0; i < n; i++)
        {
            int j = (i + 1) % n;
            float length = centre.Length(i);
            if (IsSegmentRemoved(removed, i)) { isOpen = false; continue; }
            if (length <= MinimumPointDistance) continue;
            var way = PlaneMaths.XZDirection(centre.Points[j] - centre.Points[i], length);
            bool endsHere = IsSegmentRemoved(removed, j);
            // An unbroken wall has no ends and so gets no posts in this mode.
            if (generateWallPostsAtEndsOnly)
            {
                if (IsSegmentRemoved(removed, (i + n - 1) % n)) Put(centre.Points[i], way);
                if (endsHere) Put(centre.Points[j], way);
                continue;
            }
            if (!isOpen) (next, run) = (0, 0);
            // With a spacing of 3 and segments of 4 and 5, posts stand at 0 and 3, then at 6 and
            // 9, which is 2 and 5 into the second segment. The spacing must be above zero, or the
            // loop would not end.
            for (; next <= run + length + MinimumPointDistance; next += wallPostSpacing)
                if (next - run >= -MinimumPointDistance) Put(centre.At(i, (next - run) / length), way);
            // A run ends with a post even off the spacing; if one is already there, Put drops it.
            if (endsHere) Put(centre.Points[j], way);
            isOpen = !endsHere;
            run += length;
        }

        void Put(Vector3 at, Vector3 way)
        {
            // Closer than .35 * .32 = .112 counts as the same place, as where a closed wall comes
            // back to its first post.
            float apart = Math.Max(.35f * wallPostSize, MinimumPointDistance);
            if (placed.Exists(other => PlaneMaths.XZDistance(other, at) < apart)) return;
            placed.Add(at);
            AppendWallBox(draft, at + Vector3.UnitY * wallBaseHeightOffset, way, high);
        }
    }

    /// Without a floor.
    void AppendWallBox(Draft draft, Vector3 foot, Vector3 ahead, float high)
    {
        float wide = wallPostSize / wallThicknessMetersPerTile, tall = high / wallHeightMetersPerTile;
        // f and r are half a post long, along the wall and at a right angle to it. The direction
        // must be level and of length one, or the post would not be square.
        Vector3 f = ahead * (wallPostSize / 2), r = new Vector3(ahead.Z, 0, -ahead.X) * (wallPostSize / 2), top = foot + Vector3.UnitY * high;
        Side(-f - r, f - r, -r);
        Side(f + r, -f + r, r);
        Side(-f + r, -f - r, -f);
        Side(f - r, f + r, f);
        draft.AppendOrientedQuad(top - f - r, top - f + r, top + f - r, top + f + r, Vector3.UnitY, Vector2.Zero, new(wide, 0), new(0, wide), new(wide, wide));

        void Side(Vector3 a, Vector3 b, Vector3 towards) =>
            draft.AppendOrientedQuad(foot + a, foot + b, top + a, top + b, Vector3.Normalize(towards), Vector2.Zero, new(wide, 0), new(0, tall), new(wide, tall));
    }
}
