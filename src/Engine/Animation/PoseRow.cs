namespace Roadmirth.Engine;

/// Rows of pose numbers, several numbers at a time: every living body blends a few of them in each frame.
static class PoseRow
{
    /// Into may be one of the two.
    public static void Blend(ReadOnlySpan<float> from, ReadOnlySpan<float> to, float share, Span<float> into)
    {
        var shares = new Vector<float>(share);
        int i = 0;
        for (; i <= into.Length - Vector<float>.Count; i += Vector<float>.Count)
            Vector.Lerp(new Vector<float>(from[i..]), new Vector<float>(to[i..]), shares).CopyTo(into[i..]);
        for (; i < into.Length; i++) into[i] = float.Lerp(from[i], to[i], share);
    }
}
