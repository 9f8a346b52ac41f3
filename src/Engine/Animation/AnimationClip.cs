namespace Roadmirth.Engine;

/// A motion, baked to rows of pose numbers. Sampling blends two rows.
public sealed record AnimationClip(float Seconds, bool IsLoop, float[][] Rows)
{
    /// Moment runs from 0 to 1; in a loop, whole numbers count the rounds.
    public void Sample(double moment, Span<float> pose)
    {
        float t = (float)(IsLoop ? moment - Math.Floor(moment) : Math.Clamp(moment, 0, 1)) * (Rows.Length - 1);
        int i = Math.Min((int)t, Rows.Length - 2);
        PoseRow.Blend(Rows[i], Rows[i + 1], t - i, pose);
    }

    public float[] At(float moment)
    {
        var pose = new float[Rows[0].Length];
        Sample(moment, pose);
        return pose;
    }

    public static AnimationClip Bake(float seconds, bool isLoop, int channels, Action<float, float[]> pose, int rate = 30)
    {
        var rows = new float[Math.Max(2, (int)MathF.Round(seconds * rate) + 1)][];
        for (int i = 0; i < rows.Length; i++) pose(seconds * i / (rows.Length - 1), rows[i] = new float[channels]);
        return new(seconds, isLoop, rows);
    }
}
