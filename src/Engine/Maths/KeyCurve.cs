namespace Roadmirth.Engine;

/// A point of a curve, with its slope just before and after it. An infinite slope makes a step.
public readonly record struct CurveKey(float At, float Value, float In = 0, float Out = 0);

/// A value that changes smoothly from key to key, and stays as it is before the first and after the last.
/// Without slopes, each key is a flat place: `new KeyCurve(new(0, 0), new(1, 1))` starts and ends softly.
public sealed class KeyCurve(params CurveKey[] keys)
{
    readonly CurveKey[] keys = [.. keys.OrderBy(key => key.At)];

    public IReadOnlyList<CurveKey> Keys => keys;

    /// Straight from point to point.
    public static KeyCurve Straight(params (float At, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < keys.Length; i++)
            keys[i] = new(points[i].At, points[i].Value, i > 0 ? Slope(i - 1) : 0, i < keys.Length - 1 ? Slope(i) : 0);
        return new(keys);
        float Slope(int i) => (points[i + 1].Value - points[i].Value) / Math.Max(1e-6f, points[i + 1].At - points[i].At);
    }

    public float this[float at]
    {
        get
        {
            if (keys.Length == 0) return 0;
            if (at <= keys[0].At) return keys[0].Value;
            if (at >= keys[^1].At) return keys[^1].Value;
            int next = 1;
            while (keys[next].At <= at) next++;
            var (from, to) = (keys[next - 1], keys[next]);
            if (!float.IsFinite(from.Out) || !float.IsFinite(to.In)) return from.Value;
            float wide = to.At - from.At, t = (at - from.At) / wide, back = t - 1;
            return (1 + 2 * t) * back * back * from.Value + t * back * back * wide * from.Out
                + t * t * (3 - 2 * t) * to.Value + t * t * back * wide * to.In;
        }
    }
}
