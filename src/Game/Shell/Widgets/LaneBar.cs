namespace Roadmirth.Game.Shell;

/// A dashed lane mark that becomes a solid yellow one as far as something has come.
public sealed class LaneBar : Drawn
{
    const float gap = 16, dash = 32;

    public float Value { get; set => Change(ref field, Math.Clamp(value, 0, 1), Spoils.Picture); }

    protected override void Draw(Pen pen)
    {
        float width = Place.Width, height = Place.Height, filled = width * Value;
        int count = Math.Max(1, (int)((width + gap) / (dash + gap)));
        float step = (width + gap) / count;
        for (int i = 0; i < count; i++)
            if (i * step + step - gap > filled) Put(pen, i * step, step - gap, new(0xFFF6E6, .45f), new(0xFFF6E6, .45f));
        if (filled >= height) Put(pen, 0, filled, Look.RoadDeep, Look.Road);
    }

    void Put(Pen pen, float start, float length, Color from, Color to)
    {
        if (Mirrored) (start, from, to) = (Place.Width - start - length, to, from);
        pen.Across(new(start, 0, length, Place.Height), Place.Height / 2, from, to);
    }
}
