namespace Roadmirth.Engine;

/// Shows a model at its object's place.
public sealed class ModelView : Component
{
    static readonly Slot[] slots = Enum.GetValues<Slot>();
    readonly Finish[] finishes = new Finish[slots.Length];
    Matrix4x4[] poses = [];

    public ModelView(Model model) => Model = model;

    public Model Model
    {
        get;
        set
        {
            field = value;
            poses = [.. value.Joints.Select(joint => joint.StartsHidden ? default : joint.Pose(0))];
            foreach (var slot in slots) finishes[(int)slot] = value.Finishes.TryGetValue(slot, out var finish) ? finish : new(Vector3.One, .05f);
        }
    }

    /// Takes another form of the same thing. Its joints stay as they are posed; all slots look as the new model has them, but for
    /// lamps, dirt and water.
    public void Change(Model model)
    {
        var (posed, before) = (poses, (Finish[])finishes.Clone());
        Model = model;
        if (posed.Length == poses.Length) poses = posed;
        for (int i = 0; i < finishes.Length; i++) (finishes[i].Glow, finishes[i].Dirt, finishes[i].Wet) = (before[i].Glow, before[i].Dirt, before[i].Wet);
    }

    /// How one slot looks on this object alone.
    public ref Finish this[Slot slot] => ref finishes[(int)slot];
    public ReadOnlySpan<Finish> Finishes => finishes;

    /// What this object alone is painted with.
    public Picture? Picture { get => field ?? Model.Picture; set; }

    /// Where each joint is, seen from the object. Write into it to move doors, wheels, booms. Hidden ones are all zeros.
    public Span<Matrix4x4> Poses => poses;

    /// Turns or slides a joint; nothing happens when the model has none of that name.
    public void Pose(string joint, float by)
    {
        int at = Model.Joint(joint);
        if (at >= 0) poses[at] = Model.Joints[at].Pose(by);
    }

    /// Hides what hangs on a joint, or shows it again, at rest. Joints that hang on it don't follow.
    public void Show(string joint, bool isShown)
    {
        int at = Model.Joint(joint);
        if (at >= 0 && IsShown(at) != isShown) poses[at] = isShown ? Model.Joints[at].Pose(0) : default;
    }

    public bool IsShown(int joint) => poses[joint].M44 != 0;

    /// In the world, upright, around the model at rest.
    public (Vector3 Min, Vector3 Max) Bounds
    {
        get
        {
            Vector3 middle = (Model.Min + Model.Max) / 2, half = Model.Max - middle;
            var at = Thing.World;
            var reach = Vector3.Abs(new(at.M11, at.M12, at.M13)) * half.X + Vector3.Abs(new(at.M21, at.M22, at.M23)) * half.Y + Vector3.Abs(new(at.M31, at.M32, at.M33)) * half.Z;
            middle = Vector3.Transform(middle, at);
            return (middle - reach, middle + reach);
        }
    }

    /// The cab from inside, in the driver's own view: drawn first, so that what it hides costs nothing, and lit through its
    /// windows. There a corner's light is the root of the share of its view that is sky.
    public bool IsInside { get; set; }
    /// What the driver sees of his truck through the windows: bonnet, mirror housings. Drawn with the cab, lit like the world.
    public bool IsOwn { get; set; }
    public bool CastsShadow { get; set; } = true;
    /// One looks past it: at most its roof makes way for the player's truck.
    public bool IsFrame { get; set; }
    /// A mast with little on it: one sees the player's truck behind it, so it makes way only right before the eye.
    public bool IsSlim { get; init; }
    /// It only says something to the player: no water and no mirror shows it.
    public bool IsSign { get; init; }
    /// A load: it stands on something else than the ground.
    public bool IsCarried { get; init; }
    /// What weak computers show in its place: their pixels are wider than its strokes.
    public Plate? Words { get; set; }
    /// Not drawn beyond this distance.
    public float Reach { get; set; } = 1200;
    /// Metres by which its parts reach beyond the model at rest.
    public float Spread { get; init; }
    /// Only cameras whose mask shares a bit draw it: the driver's own cab is not in the mirrors.
    public uint Views { get; set; } = 1;
    /// Some camera drew it in the last frame. Written by whoever draws.
    public bool IsSeen { get; set; }
    /// What it is a part of: a lorry makes way with its trailer.
    public Thing? Whole { get => field.IfAlive; init; }
    /// Seconds for which it has covered the player's truck. Written by whoever draws.
    public float InWay { get; set; }
    /// Share of it that makes way, so that the player sees his truck; of a frame, its roof's. Written by whoever draws.
    public float Hidden { get; set; }
    public float HiddenWhole => IsFrame ? 0 : Hidden;
    /// Share by which its shadow has shrunk. Where one sees that alone, it stays as it is.
    public float Sunk { get; set; }
    /// What this object alone shows besides, near by: meshes that change. None for most.
    public List<LiveMesh>? Live { get; private set; }
    Shown shown;
    public ref Shown Shown => ref shown;

    public LiveMesh Add(LiveMesh live)
    {
        (Live ??= []).Add(live);
        return live;
    }

    protected override void OnEnabled() => Game.Stage.Models.Add(this);
    protected override void OnDisabled() => Game.Stage.Models.Remove(this);
}
