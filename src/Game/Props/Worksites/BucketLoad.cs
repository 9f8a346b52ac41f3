namespace Roadmirth.Game.Props;

/// What one sees of a bucket's load: inside it, pouring out, and the dust where it lands.
public sealed class BucketLoad
{
    const string part = "Load";
    const int puffs = 14;
    bool dustDone;

    public required MachineRig rig { get => field; init; }
    public Particles? gravelFall { get => field.IfAlive; init; }
    public Particles? dumpDust { get => field.IfAlive; init; }
    public Particles? digDust { get => field.IfAlive; init; }
    public SoundSource? pourSound { get => field.IfAlive; init; }
    public SoundSource? digSound { get => field.IfAlive; init; }
    /// What stands around: the nearest one becomes less or more.
    public Group<Heap> heaps { get; init; } = new();
    /// Particles a second while it pours.
    public float gravelRate { get; init; } = 80;

    public bool IsFull => rig.Skeleton.Find(part) is { IsHidden: false };

    public void SetLoad(bool on) => rig.Show(part, on);

    public void Emit(bool on) => gravelFall?.Rate = on ? gravelRate : 0;

    public void Begin()
    {
        dustDone = false;
        Emit(false);
    }

    /// E: how far the step is, eased. Whoever doesn't see it needs no dust.
    public void Scoop(float e, float from)
    {
        if (e <= from) return;
        Fill(true);
        rig.Resize(part, .4f + .6f * (e - from) / (1 - from));
    }

    void Fill(bool on)
    {
        const float reach = 8; // metres
        if (IsFull == on) return;
        SetLoad(on);
        var bucket = rig.Thing.ToWorld(rig.Skeleton["Bucket"].World);
        float Away(Heap heap) => Vector3.Distance(heap.Thing.WorldPosition, bucket);
        if (heaps.MinBy(Away) is { } nearest && Away(nearest) < reach) nearest.Change(isMore: !on);
    }

    public void Dig(float e, bool near)
    {
        bool bites = e > .15f;
        if (bites && !dustDone) digSound?.Play();
        Puff(digDust, bites, near);
    }

    public void Dump(float e, bool near, bool blocked)
    {
        const float begins = .25f, empty = .7f;
        if (e > begins && IsFull && pourSound is { IsPlaying: false } pours) pours.Play();
        if (e > empty) Fill(false);
        else if (e > begins) rig.Resize(part, 1 - .6f * (e - begins) / (empty - begins));
        Emit(near && !blocked && e is > begins and < .9f);
        if (gravelFall is { Rate: > 0 } falls) Land(falls);
        Puff(dumpDust, e > .4f, near);
    }

    /// Stones end where they lie down: in a tipper's bed, and not on the ground below it.
    static void Land(Particles falls)
    {
        const float deep = 12, sinks = .35f, gravity = 9.8f; // metres
        if (!falls.Game.Physics.Ray(falls.Thing.WorldPosition, -Vector3.UnitY, deep, out var below)) return;
        float seconds = MathF.Sqrt(2 * (below.Distance + sinks) / gravity);
        falls.Life = (.9f * seconds, seconds);
    }

    void Puff(Particles? dust, bool isTime, bool near)
    {
        if (!isTime || dustDone) return;
        dustDone = true;
        if (near) dust?.Burst(puffs);
    }
}
