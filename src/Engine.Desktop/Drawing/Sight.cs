namespace Roadmirth.Engine.Desktop;

/// One view of the world in one frame, the player's, a shadow map's or a mirror's, and everything that it shows.
sealed class Sight
{
    /// Relative to the frame's origin, as all places here.
    public Vector3 Eye { get; set; }
    /// See Camera.
    public Vector3? Watched { get; set; }
    public Group<Thing>? Watches { get; set; }
    public bool IsStill { get; set; }
    /// Places all over those.
    public List<Vector3> Rig { get; } = [];
    /// How fast those drive, and how fast the eye moves: in a bend it swings far aside.
    public Vector3 Drives { get; set; }
    public Vector3 Moves { get; set; }
    public float Room { get; set; }
    public Matrix4x4 View { get; set { field = value; Frustum = new(value); Land = value; } }
    public Frustum Frustum { get; private set; }
    /// The part of the view in which there can be land; null when there is none.
    public Matrix4x4? Land { get; set; }
    /// Width and height of a picture each of whose pixels shows but one point of what it covers; 0 for any other.
    public Vector2 Points { get; set; }
    /// Shares a bit with the things that it shows.
    public uint Sees { get; set; } = 1;
    public bool IsShadow { get; set; }
    /// A shadow map's: it shows these models alone, or all others.
    public (Group<Thing>? Things, bool AreAlone) Apart { get; set; }
    /// A shadow map's: the finer ones.
    public NearerMaps Nearer { get; set; }
    /// Of far land: only what stands there for good, in its coarsest form.
    public bool IsFar { get; set; }
    /// A view that is drawn over several pictures: which of its parts this is, and of how many.
    public (int Number, int Of) Part { get; set; } = (0, 1);
    /// The driver's own view, and the sun's view of his cab.
    public bool ShowsInside { get; set; }
    /// For the cab's parts, which begin nearer to the eye.
    public Matrix4x4 CabView { get; set; }
    /// The player's own view: its levels of detail give way to each other softly. Number of the frame and its length, or 0.
    public (long Number, float Seconds) Frame { get; set; }
    /// Shadows as weak computers see them: a house throws that of its second level, as it does from a few steps away.
    public bool IsCoarse { get; set; }
    /// Of a shadow map: which level of detail of what stands around throws its shadow.
    public int Standing { get; set; } = 1;
    /// So far away what is lower than a man throws that of its finer level: a bush in its coarsest form hides nearly all of its shadow.
    public float BushesUntil { get; set; }
    /// Makes everything count as that much farther away, for its levels of detail.
    public float Farther { get; set; } = 1;
    /// So far away things lower than a man throw shadows.
    public float LowUntil { get; set; } = float.MaxValue;
    /// The same for thin things: poles, fences.
    public float ThinUntil { get; set; } = float.MaxValue;
    /// The same for posts that stand alone.
    public float PostsUntil { get; set; } = float.MaxValue;
    /// What the driver sees of his truck mirrors the last picture.
    public bool IsPolished { get; set; }
    /// Neither sun nor moon shines through the cab's windows.
    public bool IsSunless { get; set; }
    /// Beyond this nothing is shaded.
    public float ShadowsUntil { get; set; }
    /// Beyond this, haze hides all but land and sea.
    public float SeenUntil { get; set; } = float.MaxValue;
    /// Beyond this nobody looks for those, either.
    public float LandUntil { get; set; } = float.MaxValue;
    /// Things end here, and nothing smaller than this share of its distance is shown.
    public float Until { get; set; } = 1200;

    /// What houses hide from it.
    public WallMap Walls { get; } = new();

    /// Whether houses hide a box in the world, and whatever is about to come out from behind them.
    public bool Hides((Vector3 Min, Vector3 Max) box, Vector3 origin, float spread = 0)
    {
        const float soon = 1;
        var more = new Vector3(spread + soon);
        return Walls.Hides(box.Min - origin - more, box.Max - origin + more, View);
    }

    /// The way from a place to where a pixel begins, less than one across and up.
    public Vector3 ToPixel(Vector3 at)
    {
        var seen = Vector4.Transform(at, View);
        if (Points.X == 0 || seen.W <= 0) return default;
        return Aside(new(View.M11, View.M21, View.M31), seen.X, seen.W, Points.X) + Aside(new(View.M12, View.M22, View.M32), seen.Y, seen.W, Points.Y);
    }

    /// Up or down from a place to where a row of pixels begins. View: from the space that the place is in.
    public Vector3 ToRow(Vector3 at, in Matrix4x4 view)
    {
        var seen = Vector4.Transform(at, view);
        return Points.Y == 0 || seen.W <= 0 ? default : Aside(new(view.M12, view.M22, view.M32), seen.Y, seen.W, Points.Y);
    }

    static Vector3 Aside(Vector3 axis, float place, float away, float pixels)
    {
        float pixel = (place / away + 1) * pixels / 2;
        return axis * ((MathF.Round(pixel) - pixel) * 2 / pixels * away / axis.LengthSquared());
    }

    public List<ChunkCall> Chunks { get; private set; } = [];
    List<ChunkCall> sorted = [];
    /// One list for each scenery, in the stage's order.
    public List<PropCalls> Props { get; } = [];
    public Buckets<Part> Parts { get; } = new();
    public Buckets<Part> Inside { get; } = new();
    /// What only the player sees.
    public Buckets<Part> Signs { get; } = new();
    /// Where each body's values begin.
    public Buckets<int> Bodies { get; } = new();
    /// With the cab's parts.
    public Buckets<int> InsideBodies { get; } = new();
    public Layer<Speck> Specks { get; } = new();
    public Layer<WaterDrop> Drops { get; } = new();
    public Layer<Lying> Decals { get; } = new();
    public Layer<Lying> InsideDecals { get; } = new();
    public Layer<Hanging> Wires { get; } = new();
    public Layer<Hanging> Rails { get; } = new();
    public List<PlateLayer> Plates { get; } = [];
    /// What is written on signs.
    public List<PlateLayer> Words { get; } = [];
    public List<PlateLayer> InsidePlates { get; } = [];
    /// Those of them that the driver reads.
    public List<PlateLayer> Readings { get; } = [];
    /// On the cab's windows.
    public List<PlateLayer> Films { get; } = [];

    public PlateLayer PlatesOn(uint sheet) => Of(Plates, sheet);
    public PlateLayer InsidePlatesOn(uint sheet) => Of(InsidePlates, sheet);
    public PlateLayer ReadingsOn(uint sheet) => Of(Readings, sheet);
    public PlateLayer FilmsOn(uint sheet) => Of(Films, sheet);

    /// Seen: how much of them is there. Lamp: what street lamps give them.
    public void Write(in Plate words, Sheets sheets, in Matrix4x4 place, float seen, float lamp = 0)
    {
        Vector3 from = Vector3.Transform(words.UpperLeft, place), to = Vector3.Transform(words.LowerRight, place);
        if (!Frustum.Sees(Vector3.Min(from, to), Vector3.Max(from, to))) return;
        var (texture, rect) = sheets.Get(words.Picture, isRead: true);
        Of(Words, texture).Add(new()
        {
            X = new(from, rect.X), Y = new(Vector3.Transform(words.UpperRight, place), rect.Y), Z = new(to, rect.Z), Tint = new(Vector3.Transform(words.LowerLeft, place), rect.W),
            Look = new(words.Shines, words.Shines >= 1 ? 1 : -lamp, 0, seen - 1),
        });
    }

    static PlateLayer Of(List<PlateLayer> layers, uint sheet)
    {
        foreach (var layer in layers) if (layer.Sheet == sheet) return layer;
        layers.Add(new(sheet));
        return layers[^1];
    }

    /// Puts all instances where the card will read them.
    public void Put(Store store)
    {
        store.Add(Parts);
        store.Add(Inside);
        store.Add(Signs);
        store.Add(Bodies);
        store.Add(InsideBodies);
        foreach (var props in Props)
        {
            store.Add(props.Standing);
            store.Add(props.Small);
        }
        Specks.Put(store);
        Wires.Put(store);
        Rails.Put(store);
        Decals.Put(store);
        InsideDecals.Put(store);
        Drops.Put(store);
        foreach (var plates in Plates) plates.Put(store);
        foreach (var words in Words) words.Put(store);
        foreach (var plates in InsidePlates) plates.Put(store);
        foreach (var plates in Readings) plates.Put(store);
        foreach (var films in Films) films.Put(store);
    }

    /// Near ones come first: whatever they hide costs nothing.
    public void SortChunks()
    {
        sorted.Clear();
        for (int ring = 0; ring < ChunkCall.Rings; ring++)
            foreach (var chunk in Chunks) if (chunk.Ring == ring) sorted.Add(chunk);
        (Chunks, sorted) = (sorted, Chunks);
    }

    public void Clear()
    {
        Rig.Clear();
        Walls.Clear();
        Chunks.Clear();
        Parts.Clear();
        Inside.Clear();
        Signs.Clear();
        Bodies.Clear();
        InsideBodies.Clear();
        Specks.Clear();
        Wires.Clear();
        Rails.Clear();
        Decals.Clear();
        InsideDecals.Clear();
        Drops.Clear();
        foreach (var plates in Plates) plates.Clear();
        foreach (var words in Words) words.Clear();
        foreach (var plates in InsidePlates) plates.Clear();
        foreach (var plates in Readings) plates.Clear();
        foreach (var films in Films) films.Clear();
        foreach (var props in Props)
        {
            props.Standing.Clear();
            props.Small.Clear();
        }
    }
}

/// A piece of scenery to be drawn, from its First index on. Missing: see Placed. Away: metres.
readonly record struct ChunkCall(int Scenery, Ground Ground, Mesh Mesh, Look Look, float Missing, float Away, int First, int Corners)
{
    public const int Rings = 8;
    /// Each ring around the eye is twice as wide as the one before. What lies on the land keeps its order: where two roads meet, one must always win.
    public int Ring => Ground is Ground.Soil or Ground.Solid ? Math.Min(BitOperations.Log2((uint)Away / 8 + 1), Rings - 1) : 0;
}

/// What stands around in one scenery, grass and flowers apart.
sealed class PropCalls
{
    public Buckets<Placed> Standing { get; } = new();
    public Buckets<Placed> Small { get; } = new(isCovering: true);
}

/// Instances that are drawn with one call, without a mesh.
class Layer<T> where T : unmanaged
{
    readonly List<T> items = [];
    public int Count => items.Count;
    /// Where they lie in the card's buffer.
    public int At { get; private set; }
    public void Add(in T item) => items.Add(item);
    public void Clear() => items.Clear();
    public void Put(Store store) => At = store.Add<T>(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items));
}

/// The plates whose pictures lie on one sheet.
sealed class PlateLayer(uint sheet) : Layer<Part>
{
    public uint Sheet => sheet;
}
