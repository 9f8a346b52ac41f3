namespace Roadmirth.Game.Props;

/// An animal that stays on its spot: it eats, looks around, lies down, as it likes.
public sealed partial class AnimalController : Component
{
    const float fades = .5f, speaks = .12f; // seconds; share of the times when it raises its head

    static readonly string[] animations = ["Eat", "Idle", "LookAround", "Sit"];

    Routine loop;

    /// Seconds from one thing that it does to the next; none before it is told to live.
    public (float Least, float Most) Interval { get; set; }
    public AnimalType animalType { get; init; }
    public Func<Vector3, float>? LampLight { get; init; }
    Animator? anim { get => field.IfAlive; set; }
    SfxEvents? voice { get => field.IfAlive; set; }

    protected override void OnCreated()
    {
        (anim, voice) = (Thing.Get<Animator>(), Thing.Get<SfxEvents>());
        bool isLarge = animalType is AnimalType.Cow or AnimalType.Horse;
        (home, facing, dodge) = (Thing.Position, Thing.Rotation, new(Game, isLarge ? 1.1f : .5f));
        if (isLarge) Thing.Add(new Thing("Solid", new Box(.7f, 1.8f, 1.9f) { Centre = new(0, .9f, 0), Ignores = ObjectInteractor.Rolling }) { Layer = World.Layers.Npc }); // nobody walks through it
        Thing.Get<BodyView>()?.LampLight = LampLight?.Invoke(Thing.Position + Vector3.UnitY) ?? 0;
        anim?.Play(Game.Random.Pick(animations), Game.Random.Share());
    }

    public void Initialize(float min, float max)
    {
        Interval = (min, max);
        Begin();
    }

    /// Also after it was hidden for a while.
    protected override void OnEnabled() => Begin();

    void Begin()
    {
        loop.Stop();
        if (Interval.Most > 0) loop = AnimalBehaviorRoutine();
    }

    async Routine AnimalBehaviorRoutine()
    {
        while (true)
        {
            await Seconds(Game.Random.Between(Interval.Least, Interval.Most));
            string next = Game.Random.Pick(animations);
            anim?.CrossFade(next, fades);
            if (next == "LookAround" && Game.Random.Share() < speaks) voice?.PlayClip();
        }
    }
}
