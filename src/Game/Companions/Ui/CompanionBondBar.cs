namespace Roadmirth.Game.Companions;

/// A pet's bond from 0 to 100 %. When it rises while somebody looks, it fills with a spark at its end and says by how much.
public sealed class CompanionBondBar : Layer
{
    const float fills = .7f, floats = 1.1f, thick = 14, spark = 56; // seconds; units
    static readonly Color hot = new(0xFFEB8C), gold = new(0xFFBE2E);
    static readonly Font words = new(17, 22, 700, 0, true), more = new(26, 30, 800, 0, true);

    readonly Bar fill = new(Look.Road, thick);
    readonly Text label = new Text("", words).Fits(), gain = new Text("", more).In(gold).Whole();
    readonly Art glow = new(CompanionArt.Glow, hot);
    int target = -1;

    public CompanionBondBar()
    {
        Add(new Column(8, label, fill));
        Add(glow.Size(spark, spark).Pin(start: 0, bottom: (thick - spark) / 2).Untouchable());
        Add(gain.Pin(start: 0, bottom: thick + 4).Untouchable());
        (glow.Alpha, gain.Alpha) = (0, 0);
    }

    /// The first time, and when it falls, it is there at once.
    public void Set(int bond, bool animate)
    {
        if (bond == target) return;
        bool rises = target >= 0 && bond > target && animate && Canvas != null;
        (float from, int rise) = (fill.Value * 100, bond - target);
        target = bond;
        Settle();
        if (!rises) return;
        fill.Animate(fills, t =>
        {
            Show(from + (bond - from) * CompanionUiAnim.EaseOut(t));
            glow.Alpha = t >= 1 ? 0 : .95f * MathF.Sin(Math.Min(1.25f * t, 1) * MathF.PI);
            glow.Shift = new((Mirrored ? -1 : 1) * (fill.Value * fill.Place.Width - spark / 2), 0);
        }, ease: Ease.Linear);
        glow.Scale = bond >= CompanionManager.WholeBond ? 1.5f : 1;
        gain.Words = $"+{rise}%";
        gain.Animate(floats, q =>
        {
            gain.Alpha = q >= 1 ? 0 : 1 - Math.Clamp((q - .6f) / .4f, 0, 1);
            gain.Scale = .6f + .4f * CompanionUiAnim.BackOut(Math.Min(1, 4 * q), 2.5f);
            gain.Shift = new((Mirrored ? -1 : 1) * (Math.Clamp(bond / 100f, .08f, .92f) * fill.Place.Width - gain.Place.Width / 2), -18 * CompanionUiAnim.EaseOut(q));
        }, ease: Ease.Linear);
    }

    /// Whoever looks again after having left while it rose sees where it is now.
    protected override void OnAttached()
    {
        base.OnAttached();
        if (target >= 0) Settle();
    }

    void Settle()
    {
        fill.Still();
        gain.Still();
        (glow.Alpha, gain.Alpha) = (0, 0);
        Show(target);
    }

    void Show(float value)
    {
        fill.Value = value / 100;
        label.Words = CompanionText.Bond.With((int)MathF.Round(value));
    }
}
