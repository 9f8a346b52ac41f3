/*
 * Places the things and animals of a region that a driver on foot can touch, gathered under one
 * parent. AddTo looks each kind up in a table: what is listed there becomes a model with a sound
 * and a swinging part, anything else an animal. Both carry an ObjectInteractor on the interactable
 * layer, and its onInteract signal is the only link to the answer: Swings moves the part and plays
 * a clip, Greets lifts the animal's head and plays its sound.
 */
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// What in a region answers a driver's hand: each with a sound and a movement of its own.
static class RegionTouch
{
    /// Degrees that its moving part swings, how often, in how many seconds.
    sealed record Kind(string Icon, string[] Sounds, float Swing, int Times, float Seconds, float Far, Vector3 Size);

    /// <summary>
    /// The key also makes the model's name and the word keys, "touch bell" and "touch.bell", so a
    /// new entry needs all of them. A kind that is missing here is built as an animal.
    /// </summary>
    static readonly Dictionary<string, Kind> kinds = new()
    {
        ["bell"] = new("bell", ["quay-bell"], 24, 3, 3.6f, 160, new(1.3f, 2.8f, .5f)),
        ["radio"] = new("music", ["radio-1", "radio-2", "radio-3"], 3, 14, 9, 45, new(.7f, 1.2f, .6f)),
        ["pump"] = new("drop", ["hand-pump"], 42, 2, 2.2f, 35, new(.8f, 1.3f, 1)),
    };

    public static void AddTo(Thing region, Region built)
    {
        var all = new Thing("To touch");
        foreach (var one in built.Touchables)
        {
            var thing = kinds.TryGetValue(one.Kind, out var kind) ? NewThing(one.Kind, kind) : NewAnimal(one.Kind);
            (thing.Position, thing.Angles) = (one.At, new(0, one.Heading, 0));
            all.Add(thing);
        }
        region.Add(all);
    }

    static Thing NewThing(string name, Kind kind)
    {
        var touched = new ObjectInteractor { Name = Words.Of("touch." + name), Does = Words.Of($"touch.{name}.does"), interactIcon = kind.Icon };
        // Raised by half its height, the box stands on the ground, and it is moved forward by a
        // quarter of its depth: for the bell the middle is (0, 1.4, .125).
        var thing = ObjectInteractor.Around(touched, kind.Size, new(0, kind.Size.Y / 2, kind.Size.Z / 4));
        var (view, sound) = (new ModelView(Works.Get("touch " + name)) { Reach = 90 }, new SoundSource { Spatial = 1, Near = 4, Far = kind.Far });
        foreach (var part in (ReadOnlySpan<Component>)[view, sound]) thing.Add(part);
        thing.Add(new Swings { view = view, touched = touched, Degrees = kind.Swing, Times = kind.Times, Lasts = kind.Seconds, sound = sound, clips = [.. kind.Sounds.Select(clip => SoundClip.Get($"sounds/{clip}"))] });
        return thing;
    }

    static Thing NewAnimal(string kind)
    {
        var touched = new ObjectInteractor { Name = Words.Of("touch." + kind), Does = Words.Of("touch.animal.does"), interactIcon = "paw" };
        var room = kind is "cow" or "horse" ? new Vector3(.9f, 1.7f, 2.4f) : new(.6f, 1, 1.2f);
        var animal = AnimalManager.New(kind, AnimalType.Cow, kind switch { "cow" => ["cow-1"], "sheep" => ["sheep-1"], "goat" => ["goat"], _ => [] }, 1);
        // Around isn't used here because the animal is a Thing already, so layer, box and
        // interactor are put on by hand. Without the layer FppInteractor's rays would pass it by.
        animal.Layer = Layers.Interactable;
        animal.Add(new Box(room.X, room.Y, room.Z) { Centre = new(0, room.Y / 2, 0), Ignores = ObjectInteractor.Rolling });
        animal.Add(touched);
        animal.Add(new Greets { touched = touched });
        return animal;
    }

    /// A thing: its part swings until it has calmed down.
    sealed class Swings : Component
    {
        Tween moving;
        /// <summary>
        /// Counts touches and picks the clip by remainder: the radio plays 0, 1, 2, then 0 again,
        /// while a kind with one clip repeats it.
        /// </summary>
        int next;

        public required ModelView view { get => field; init; }
        public required ObjectInteractor touched { get => field; init; }
        public required SoundSource sound { get => field; init; }
        public required SoundClip?[] clips { get; init; }
        public float Degrees { get; init; }
        public int Times { get; init; }
        public float Lasts { get; init; }

        protected override void OnCreated() => touched.onInteract.Listen(this, Answer);

        void Answer()
        {
            // A second touch starts the swing afresh; two tweens at once would both set the same
            // part.
            moving.Stop();
            (sound.Clip, next) = (clips[next % clips.Length], next + 1);
            sound.Play();
            // A sine that fades out in a straight line and ends at zero. For the bell, a twelfth
            // of the way in, at .3 seconds, the sine is 1 and the swing 24 * 11/12 = 22 degrees,
            // passed on in radians.
            moving = Animate(Lasts, share => view.Pose("Moves", MathF.Sin(share * Times * MathF.Tau) * (1 - share) * Degrees * MathF.PI / 180), Ease.Linear);
        }
    }

    /// An animal: it lifts its head and says something.
    sealed class Greets : Component
    {
        public required ObjectInteractor touched { get => field; init; }

        protected override void OnCreated() => touched.onInteract.Listen(this, () =>
        {
            Thing.Get<Animator>()?.CrossFade("LookAround", .4f, .1f);
            Thing.Get<SfxEvents>()?.PlayClip();
        });

        protected override void OnStart() => Thing.Get<AnimalController>()?.Initialize(4, 9);
    }
}
