namespace Roadmirth.Engine;

/// A joint of a skeleton. At rest no joint is turned: its axes are the model's axes, so "pitch 10" means "10 degrees down" in
/// every joint of every creature. Channel is the first of its three angles in a pose; −1 means that a limb moves it. Follow
/// tells how much of the parent's turn it takes over: a head keeps level. Size: the number that says how large it is, −1 for always;
/// Folds: how much smaller.
public sealed record RigBone(string Name, int Parent, Vector3 Rest, float Follow, int Channel, int Size = -1, bool Folds = false)
{
    /// −1 left, 1 right: yaw and roll count outwards.
    public int Side => Math.Sign(Rest.X);
}

/// A leg: two bones that bend, a foot and its toes. A pose says where the toes are, the rest is solved. Pole is where the
/// knee points while the leg points ahead; Bends is 1 for a knee, −1 for an elbow.
public sealed record Limb(string Name, int Channel, int Upper, Vector3 RestToe, Vector3 ToeToAnkle, Vector3 Ahead, Vector3 Pole, float Bends,
    float UpperLength, float LowerLength, Matrix4x4 UpperRest, Matrix4x4 LowerRest)
{
    public int Side => Math.Sign(RestToe.X);
    public int Lower => Upper + 1;
    public int Foot => Upper + 2;
    public int Toes => Upper + 3;
}

/// Bones, limbs and the names of the numbers that make a pose. All zeros is the standing animal.
public sealed class BodyRig
{
    // the first channels are the same for every creature
    public const int MoveX = 0, MoveY = 1, MoveZ = 2, Blink = 3, Breath = 4, Extra = 5, LookYaw = 6, LookPitch = 7, LookRoll = 8, Squint = 9;
    static readonly string[] common = ["body.x", "body.y", "body.z", "blink", "breath", "extra", "look.yaw", "look.pitch", "look.roll", "squint"],
        angles = ["pitch", "yaw", "roll"], limbParts = ["x", "y", "z", "heel", "turn", "knee", "toes"];

    public static int LimbParts => limbParts.Length;

    readonly List<RigBone> bones = [];
    readonly List<Limb> limbs = [];
    readonly Dictionary<string, int[]> channels = [];

    public BodyRig()
    {
        for (int i = 0; i < common.Length; i++) channels[common[i]] = [i];
        channels["tongue"] = channels["extra"];
    }

    public IReadOnlyList<RigBone> Bones => bones;
    public IReadOnlyList<Limb> Limbs => limbs;
    /// One name may move several numbers: "ears.pitch".
    public IReadOnlyDictionary<string, int[]> Channels => channels;
    public int ChannelCount { get; private set; } = common.Length;

    public int Find(string name)
    {
        for (int i = 0; i < bones.Count; i++) if (bones[i].Name == name) return i;
        return -1;
    }

    public int this[string name] => Find(name) is >= 0 and var found ? found : throw new KeyNotFoundException($"no bone '{name}'");

    public int Add(string name, string? parent, Vector3 rest, float follow = 1, bool turns = true)
    {
        bones.Add(new(name, parent == null ? -1 : this[parent], rest, follow, turns ? ChannelCount : -1));
        if (turns) Claim(name, angles);
        return bones.Count - 1;
    }

    /// Something in a hand, which is only there when a pose wants it: "cup 1".
    public void AddThing(string name, string parent, Vector3 rest) => AddSized(name, parent, rest, folds: false);

    /// Cloth that a pose puts away: "tails 1".
    public void AddFold(string name, string parent, Vector3 rest) => AddSized(name, parent, rest, folds: true);

    void AddSized(string name, string parent, Vector3 rest, bool folds)
    {
        channels[name] = [ChannelCount];
        bones.Add(new(name, this[parent], rest, 1, -1, ChannelCount++, folds));
    }

    /// The line of lashes that shows once an eye is closed.
    public void AddLid(string name, string parent, Vector3 rest) => bones.Add(new(name, this[parent], rest, 1, -1, Blink));

    /// Joints from hip to toes. The bones are called name+"1" to name+"4".
    public void AddLimb(string name, string parent, Vector3 hip, Vector3 knee, Vector3 ankle, Vector3 toe, Vector3 pole)
    {
        // half ahead, half down: the opposite way is the one no leg ever takes, and only there could a knee flip over
        var rest = Vector3.Normalize(ankle - hip);
        var ahead = Vector3.Normalize(rest + Vector3.UnitZ);
        var across = Solver.Across(ankle - hip, knee - hip);
        int upper = Add(name + "1", parent, hip, 1, false);
        Add(name + "2", name + "1", knee, 1, false);
        Add(name + "3", name + "2", ankle, 1, false);
        Add(name + "4", name + "3", toe, 1, false);
        limbs.Add(new(name, ChannelCount, upper, toe, ankle - toe, ahead, Vector3.Transform(pole, Solver.Arc(rest, ahead)), Math.Sign(pole.Z),
            (knee - hip).Length(), (ankle - knee).Length(), Matrix4x4.Transpose(Solver.Axes(knee - hip, across)), Matrix4x4.Transpose(Solver.Axes(ankle - knee, across))));
        Claim(name, limbParts);
    }

    void Claim(string name, string[] parts)
    {
        foreach (string part in parts) channels[$"{name}.{part}"] = [ChannelCount++];
    }

    /// One word for several: Group("ears", "earL", "earR") makes "ears.pitch".
    public void Group(string name, params string[] members)
    {
        foreach (string part in angles.Concat(limbParts))
        {
            int[] all = [.. members.Where(member => channels.ContainsKey($"{member}.{part}")).SelectMany(member => channels[$"{member}.{part}"])];
            if (all.Length > 0) channels[$"{name}.{part}"] = all;
        }
    }
}
