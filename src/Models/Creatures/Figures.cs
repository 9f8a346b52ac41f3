using System.Collections.Concurrent;

namespace Roadmirth.Models.Creatures;

/// People and animals for places one drives past: some hold still in the middle of a motion, some live.
public static class Figures
{
    /// How one kind is built, moved (by which files of content/creatures) and coloured. Size: how far it is seen, against a person. Pace: of four legs that walk. Fur: it stands off.
    sealed record Kind(BodyRig Rig, Func<BodyRig, int, BodyBuilder> Build, string Motions, float Size, Func<int, Vector3[]>? Dress = null, Quadruped.Pace? Pace = null, bool HasFur = false, Person.Shape? Who = null)
    {
        readonly Lazy<Dictionary<string, AnimationClip>> clips = new(() => Read(Rig, Motions));
        readonly Lazy<BodyBuilder>[] bodies = [.. Enumerable.Range(0, BodyBuilder.Levels).Select(level => new Lazy<BodyBuilder>(() => Build(Rig, level)))];

        readonly Lazy<SoftMesh[]> soft = new(() => Who != null ? Person.Cast(Rig, Build) : [.. Enumerable.Range(0, BodyBuilder.Levels).Select(level => Build(Rig, level).Corners).Select(corners => HasFur ? Fur.Cast(corners) : SoftBody.Cast(corners))]);
        readonly Lazy<Repertoire> repertoire = new(() =>
        {
            var clips = new Dictionary<string, AnimationClip>(Read(Rig, Motions));
            if (Pace is { } pace) Quadruped.AddWalks(Rig, clips, pace);
            if (Who == null) return new(clips);
            clips["Walk"] = Walks.Of(Rig, Who);
            return new Repertoire(clips).Switch("IsWalking", on: "Walk", off: "Idle");
        });

        public AnimationClip this[string motion] => clips.Value[motion];
        public SoftMesh[] Soft => soft.Value;
        public bool IsReady => soft.IsValueCreated && repertoire.IsValueCreated;
        public Repertoire Repertoire => repertoire.Value;
        public float[] Until => [24 * Size, 65 * Size, 90 * Size, 170 * Size];
        public float[] SoftUntil => Who != null ? [Person.Close, .. Until] : Until;

        /// Whoever moves by the same files has the same bones, longer or shorter: all people share their motions, which take megabytes.
        static Dictionary<string, AnimationClip> Read(BodyRig rig, string files) => read.GetOrAdd(files, _ => new(() =>
            ClipText.Read(rig, string.Join('\n', files.Split(' ').Select(file => File.ReadAllText(Content.File($"creatures/{file}.clips"))))))).Value;
        static readonly ConcurrentDictionary<string, Lazy<Dictionary<string, AnimationClip>>> read = new();

        public Mesh Cast(int level, float[] pose, int dress)
        {
            var mesh = new MeshBuilder();
            var bones = new Matrix4x4[Rig.Bones.Count];
            new Solver(Rig).Solve(pose, bones);
            var colours = Dress?.Invoke(dress) ?? [Vector3.One];
            var corners = bodies[level].Value.Corners;
            for (int i = 0; i < corners.Count; i += 3)
            {
                Vector3 a = At(corners[i]), b = At(corners[i + 1]), c = At(corners[i + 2]);
                mesh.Shine = corners[i].Light is > 0 and < 1 and var shine ? shine : 0; // a phone does, an eye doesn't
                mesh.Face(Vector3.Cross(b - a, c - a), corners[i].Colour * colours[corners[i].Slot], a, b, c);
            }
            return mesh.ToMesh();

            Vector3 At(Corner corner) => Vector3.Lerp(Vector3.Transform(corner.At, bones[corner.Skin.A]), Vector3.Transform(corner.At, bones[corner.Skin.B]), corner.Skin.Weight);
        }
    }

    static readonly Quadruped.Pace dogs = new(.75f, .80f, .055f, .012f), cats = new(.47f, .62f, .030f, .005f, TailUp: 45), large = new(1.2f, 1.15f, .11f, .02f), sheep = new(.8f, .75f, .06f, .012f);

    static readonly Dictionary<string, Lazy<Kind>> kinds = new(Townsfolk.Shapes.Concat(Townsfolk.Children).Concat(Townsfolk.Hosts).Select(static one => KeyValuePair.Create(one.Key, Someone(one.Value))))
    {
        ["cow"] = new(() => new(Cow.MakeRig(), Cow.Build, "cow", 1.5f, Pace: large, HasFur: true)),
        ["horse"] = new(() => new(Horse.MakeRig(), Horse.Build, "horse", 1.5f, Horse.Dress, large, HasFur: true)),
        ["sheep"] = new(() => new(Sheep.MakeRig(), Sheep.Build, "sheep", 1.2f, Pace: sheep, HasFur: true)),
        ["goat"] = new(() => new(Sheep.MakeRig(), Goat.Build, "sheep", 1.2f, Goat.Dress, sheep, HasFur: true)),
        ["hen"] = new(() => new(Hen.MakeRig(), Hen.Build, "hen", .6f)),
        ["shepherd"] = new(() => new(Dog.ShepherdRig(), (rig, level) => Dog.Build(Dog.Shepherd, rig, level), "shepherd dog", 1, Pace: dogs, HasFur: true)),
        ["husky"] = new(() => new(Husky.MakeRig(), (rig, level) => Dog.Build(Husky.Breed, rig, level), "husky dog", 1, Pace: dogs, HasFur: true)),
        ["house cat"] = new(() => new(Cat.MakeRig(), (rig, level) => Cat.Build(Cat.House, rig, level), "cat", .7f, Pace: cats, HasFur: true)),
        ["tuxedo cat"] = new(() => new(Cat.MakeRig(), (rig, level) => Cat.Build(Cat.Tuxedo, rig, level), "cat", .7f, Pace: cats, HasFur: true)),
        ["slim worker"] = Someone(Person.AtWork(Person.Slim)), ["medium worker"] = Someone(Person.AtWork(Person.Medium)), ["stout worker"] = Someone(Person.AtWork(Person.Stout)),
    };

    /// Shapes that people come in.
    public static readonly string[] People = [.. Townsfolk.Shapes.Keys];
    /// So many people look different: each number stands for a shape, and is what he wears.
    public static int Looks => People.Length * Wardrobe.Tops;
    public static string KindOf(int look) => People[look % People.Length];
    /// The same person in clothes as people there wear them.
    public static int In(Fashion place, int look) => look % Looks + (int)place * Looks;
    public static bool HaveSameTop(int dress, int other) => (dress - other) % Wardrobe.Tops == 0;

    /// Nothing on it comes between him and what he leans against.
    public static bool HasFreeBack(string kind) => Townsfolk.Shapes.TryGetValue(kind, out var shape) && shape.Carries is "" or "satchel";

    public static readonly string[] Children = [.. Townsfolk.Children.Keys];

    /// Who plays and who serves: only they have a guitar and a tray.
    public static readonly string[] Hosts = [.. Townsfolk.Hosts.Keys];

    /// People with vest and helmet.
    public static readonly string[] Workers = ["slim worker", "medium worker", "stout worker"];

    /// The one that people take for a walk.
    public const string TownDog = "shepherd";

    /// Bodies that `Pet` knows.
    public static readonly string[] Pets = ["shepherd", "house cat", "tuxedo cat", "husky"];

    static readonly ConcurrentDictionary<(string, string, float, int), Lazy<Prop>> still = new();

    static Lazy<Kind> Someone(Person.Shape shape, Func<int, Vector3[]>? dress = null) =>
        new(() => new(Person.MakeRig(shape), (rig, level) => Person.Build(shape, rig, level), "person", 1, dress ?? (shape.Vest ? Wardrobe.WorkDress : shape.IsChild ? Wardrobe.ChildDress : shape.IsOld ? Wardrobe.ElderDress : Wardrobe.Dress), Who: shape));

    /// Moment: from 0 to 1 within the motion. Dress chooses clothes or coat.
    public static Prop Still(string kind, string motion, float moment, int dress = 0) => still.GetOrAdd((kind, motion, moment, dress), _ => new(() =>
    {
        var who = kinds[kind].Value;
        var pose = who[motion].At(moment);
        return new($"{kind}: {motion}", [.. Enumerable.Range(0, BodyBuilder.Levels).Select(level => who.Cast(level, pose, dress))], who.Until, Shadow: true, Thin: true);
    })).Value;

    /// Metres a second of the state "Walk" at speed 1.
    public const float WalkingSpeed = Walks.Speed;

    /// Whether somebody who walks has one foot beside the other: then he can stop.
    public static bool Passes(Animator legs) => (legs.Next ?? legs.Current) is { State: "Walk", Moment: var moment } && Math.Abs(moment * 2 - MathF.Round(moment * 2)) < .06f;

    /// Builds what all of these kinds share, on any thread: a living one is then there at once.
    public static void Prepare(IEnumerable<string> all)
    {
        foreach (string kind in all) _ = (kinds[kind].Value.Soft, kinds[kind].Value.Repertoire);
    }

    public static bool IsReady(string kind) => kinds[kind] is { IsValueCreated: true, Value: var who } && who.IsReady;

    /// Where the can in somebody's hand pours now, seen from his object.
    public static Vector3 Spout(string kind, BodyView body)
    {
        var rig = kinds[kind].Value.Rig;
        int can = rig["can"];
        return Vector3.Transform(rig.Bones[can].Rest + Held.Spout, body.Bones[can]);
    }

    public static bool Knows(string kind) => kinds.ContainsKey(kind);
    public static bool Knows(string kind, string motion) => kinds[kind].Value.Repertoire.Has(motion);

    /// Somebody whose bones move. Its animator knows the states of the kind's content file, and people "Walk".
    public static (BodyView Body, Animator Animator) Alive(string kind, int dress = 0) => Alive(kinds[kind].Value, dress);

    /// Somebody of a build and colours of his own.
    internal static (BodyView Body, Animator Animator) Alive(Person.Shape shape, Vector3[] colours) => Alive(Someone(shape, _ => colours).Value, 0);

    /// A pet: it also blinks, looks at things, and its ears and tail come a little late.
    public static (BodyView Body, Animator Animator, Life Life) Pet(string kind)
    {
        var who = kinds[kind].Value;
        var body = NewBody(who, 0);
        var life = new Life(who.Rig, body);
        return (body, Animate(who, body, life: life), life);
    }

    /// Somebody who notices who comes to him.
    public static (BodyView Body, Animator Animator, Greeting Greeting) Awake(string kind, int dress)
    {
        var who = kinds[kind].Value;
        var (body, greeting) = (NewBody(who, dress), new Greeting(who.Rig));
        return (body, Animate(who, body, dress, greeting: greeting), greeting);
    }

    static (BodyView Body, Animator Animator) Alive(Kind who, int dress)
    {
        var body = NewBody(who, dress);
        return (body, Animate(who, body, dress));
    }

    static BodyView NewBody(Kind who, int dress)
    {
        var body = new BodyView(who.Soft, who.SoftUntil, who.Rig.Bones.Count);
        if (who.Dress?.Invoke(dress) is { } colours) colours.CopyTo(body.Colours, 0);
        return body;
    }

    static Animator Animate(Kind who, BodyView body, int dress = 0, Life? life = null, Greeting? greeting = null)
    {
        var solver = new Solver(who.Rig);
        var feet = who.Who != null ? new Foothold(who.Rig) : null;
        var hillside = feet == null && life == null ? new Hillside(who.Rig) : null;
        float[] own = life == null ? [] : new float[who.Rig.ChannelCount];
        bool isPosed = false, isDue = dress % 2 == 0;
        return new(who.Repertoire, pose =>
        {
            if (body.IfAlive is not { } view) return;
            if (life.IfAlive is { } self && isPosed && view.Shown == 0)
            {
                pose.CopyTo(own);
                self.Apply(own, view.Bones);
                pose = own;
            }
            if (greeting.IfAlive is { } hello) pose = hello.Over(pose);
            if (feet != null) pose = feet.Over(pose, view);
            if (hillside != null) pose = hillside.Over(pose, view);
            isPosed = true;
            solver.Solve(pose, view.Bones);
            if (pose == own) life!.KeepInside(own, view.Bones, solver);
        })
        {
            // from afar nobody sees that he moves in each second picture only
            IsSeen = () => !isPosed || body.IfAlive is { Shown: >= 0 and var level } && (level < body.Levels.Length - 1 || (isDue = !isDue)),
        };
    }
}
