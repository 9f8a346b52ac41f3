using System.Collections.Concurrent;

namespace Roadmirth.Models.Creatures;

/// People and animals for places one drives past: some hold still in the middle of a motion, some walk.
public static class Figures
{
    /// How one kind is built, moved and coloured. Size: how far it is seen, against a person.
    sealed record Kind(BodyRig Rig, Func<BodyRig, int, BodyBuilder> Build, string Motions, float Size, Func<Random, Vector3[]>? Dress = null)
    {
        readonly Lazy<Dictionary<string, AnimationClip>> clips = new(() => ClipText.Read(Rig, File.ReadAllText(Content.File($"creatures/{Motions}.clips"))));
        readonly Lazy<BodyBuilder>[] bodies = [.. Enumerable.Range(0, 3).Select(level => new Lazy<BodyBuilder>(() => Build(Rig, level)))];

        public AnimationClip this[string motion] => clips.Value[motion];
        public float[] Until => [24 * Size, 65 * Size, 170 * Size];

        /// A model's own light is the share of the sky that it sees; a thing of the scenery only has one if it shines.
        public Mesh Cast(int level, float[] pose, int dress, bool isModel)
        {
            var mesh = new MeshBuilder();
            var bones = new Matrix4x4[Rig.Bones.Count];
            new Solver(Rig).Solve(pose, bones);
            var colours = Dress?.Invoke(new(dress)) ?? [Vector3.One];
            var corners = bodies[level].Value.Corners;
            for (int i = 0; i < corners.Count; i += 3)
            {
                Vector3 a = At(corners[i]), b = At(corners[i + 1]), c = At(corners[i + 2]);
                mesh.Shine = isModel ? 1 : corners[i].Light < 1 ? corners[i].Light : 0; // a phone does, an eye doesn't
                mesh.Face(Vector3.Cross(b - a, c - a), corners[i].Colour * colours[corners[i].Slot], a, b, c);
            }
            return mesh.ToMesh();

            Vector3 At(Corner corner) => Vector3.Lerp(Vector3.Transform(corner.At, bones[corner.Skin.A]), Vector3.Transform(corner.At, bones[corner.Skin.B]), corner.Skin.Weight);
        }
    }

    static readonly Dictionary<string, Lazy<Kind>> kinds = new()
    {
        ["cow"] = new(() => new(Cow.MakeRig(), Cow.Build, "cow", 1.5f)),
        ["horse"] = new(() => new(Horse.MakeRig(), Horse.Build, "cow", 1.5f, Horse.Dress)),
        ["sheep"] = new(() => new(Sheep.MakeRig(), Sheep.Build, "sheep", 1.2f)),
        ["hen"] = new(() => new(Hen.MakeRig(), Hen.Build, "hen", .6f)),
        ["slim"] = Someone(Person.Slim), ["medium"] = Someone(Person.Medium), ["stout"] = Someone(Person.Stout),
    };

    /// Shapes that people come in.
    public static readonly string[] People = ["slim", "medium", "stout"];

    static readonly ConcurrentDictionary<(string, string, float, int), Lazy<Prop>> still = new();
    static readonly ConcurrentDictionary<(string, int), Lazy<Model>> walking = new();

    static Lazy<Kind> Someone(Person.Shape shape) => new(() => new(Person.MakeRig(shape), (rig, level) => Person.Build(shape, rig, level), "person", 1, Person.Dress));

    /// Moment: from 0 to 1 within the motion. Dress chooses clothes or coat.
    public static Prop Still(string kind, string motion, float moment, int dress = 0) => still.GetOrAdd((kind, motion, moment, dress), _ => new(() =>
    {
        var who = kinds[kind].Value;
        var pose = who[motion].At(moment);
        return new($"{kind}: {motion}", [.. Enumerable.Range(0, 3).Select(level => who.Cast(level, pose, dress, false))], who.Until, Shadow: true, Thin: true);
    })).Value;

    /// How far one comes in a whole stride, and in how many pictures it is cut.
    public const float Pace = Person.Speed * Person.Stride;
    public const int Moments = 14;

    /// Somebody on foot as a flip-book: each joint is a moment of the stride; show one at a time.
    public static Model Walking(string kind, int dress) => walking.GetOrAdd((kind, dress), _ => new(() =>
    {
        var who = kinds[kind].Value;
        var walk = Person.Walk(who.Rig);
        var poses = Enumerable.Range(0, Moments).Select(i => walk.At(i / (float)Moments)).ToArray();
        return new()
        {
            Name = $"{kind} on foot",
            Joints = [.. poses.Select((_, i) => new Joint($"{i}", Vector3.Zero, Vector3.UnitY, StartsHidden: i > 0))],
            Levels = [.. who.Until.Select((until, level) => new Level(until, [.. poses.Select((pose, i) => new Piece(i, Slot.Trim, who.Cast(level, pose, dress, true)))]))],
            Finishes = new Dictionary<Slot, Finish> { [Slot.Trim] = new(Vector3.One, .05f) },
            Min = new(-.5f, 0, -.6f), Max = new(.5f, 1.9f, .6f),
        };
    })).Value;

    internal static Vector3 Hex(uint rgb) => new Vector3(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255) / 255;
}
