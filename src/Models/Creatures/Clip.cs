namespace Roadmirth.Models.Creatures;

/// A motion, baked to rows of pose numbers. Sampling blends two rows.
public sealed record Clip(float Seconds, bool IsLoop, float[][] Rows)
{
    /// Moment runs from 0 to 1.
    public float[] At(float moment)
    {
        float t = (IsLoop ? moment - MathF.Floor(moment) : Math.Clamp(moment, 0, 1)) * (Rows.Length - 1);
        int i = Math.Min((int)t, Rows.Length - 2);
        return [.. Rows[i].Zip(Rows[i + 1], (a, b) => float.Lerp(a, b, t - i))];
    }

    public static Clip Bake(float seconds, bool isLoop, int channels, Action<float, float[]> pose, int rate = 30)
    {
        var rows = new float[Math.Max(2, (int)MathF.Round(seconds * rate) + 1)][];
        for (int i = 0; i < rows.Length; i++) pose(seconds * i / (rows.Length - 1), rows[i] = new float[channels]);
        return new(seconds, isLoop, rows);
    }
}
