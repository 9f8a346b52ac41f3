namespace Roadmirth.Game.Drive;

/// A lamp of the dashboard: bright while it is on. It can ask for attention by blinking.
public sealed class LampSign : Layer
{
    static readonly Skin lit = new(new Paint { Fill = new(0x7FD08A, .16f), Radius = 10, Ink = Look.Good }),
        warns = new(new Paint { Fill = new(0xFF6F5B, .18f), Radius = 10, Ink = Look.Bad }), off = new(new Paint { Radius = 10, Ink = Look.Cream });
    static readonly Color warning = new(0xFFD91A);
    const float dark = .26f, blinks = 3, lasts = 3;

    readonly Skin on;
    readonly Sign sign;
    bool isLit;

    public LampSign(string icon, Func<bool> isOn, Action? press = null, bool isWarning = false)
    {
        on = isWarning ? warns : lit;
        Add((sign = new(icon, 22)).Pin());
        Clicked = press;
        this.Size(34, 34).Poll(isOn, (lamp, now) => lamp.Show(now));
    }

    void Show(bool now)
    {
        (isLit, Skin, sign.Alpha) = (now, now ? on : off, now ? 1 : dark);
        if (now) return;
        this.Still();
        sign.Ink = null;
    }

    /// In a warning colour. Ends as soon as the lamp goes out.
    public void Blink()
    {
        if (isLit) this.Still().Animate(lasts, Glow, ease: Ease.Linear);
    }

    void Glow(float t)
    {
        float wave = MathF.Sin(t * lasts * blinks * MathF.PI);
        sign.Ink = t < 1 ? Color.Mix(on.Rest.Ink, warning, wave * wave * Math.Clamp((1 - t) * lasts * blinks * 2, 0, 1)) : null;
    }
}
