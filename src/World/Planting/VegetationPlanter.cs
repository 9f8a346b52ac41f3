namespace Roadmirth.World;

/// Strews plants over the ground around itself, evenly or in patches, when a designer says so. The same seed strews them the same
/// way. What it planted stays, one by one.
[Template("Strews plants over the ground")]
public sealed partial class VegetationPlanter : Component, IGuided
{
    [Setting(Group = "Templates", Of = typeof(SingleThings))] public string[] templates { get; set; } = [];
    [Setting(Group = "Area")] public Vector2 areaSize { get; set; } = new(30, 30);
    [Setting] public float raycastHeight { get; set; } = 50;
    [Setting] public float maxGroundSearchDistance { get; set; } = 120;
    [Setting(Of = typeof(Masks))] public string[] groundLayerMask { get; set; } = Masks.Every;
    [Setting(Group = "Spawn rules")] public int maxSpawnCount { get; set; } = 100;
    [Setting(0, 1)] public float spawnChance { get; set; } = 1;
    [Setting] public int maxAttempts { get; set; } = 1000;
    [Setting] public float minDistanceBetweenInstances { get; set; } = 1.5f;
    [Setting] public float maxSlopeAngle { get; set; } = 35;
    [Setting] public Vector2 randomScaleRange { get; set; } = new(.8f, 1.2f);
    [Setting] public bool randomYRotation { get; set; } = true;
    [Setting] public bool alignToGroundNormal { get; set; }
    [Setting] public float surfaceOffset { get; set; }
    [Setting(Group = "Patch generation")] public bool usePatchGeneration { get; set; }
    [Setting] public int patchCount { get; set; } = 8;
    [Setting] public Vector2 patchRadiusRange { get; set; } = new(4, 10);
    [Setting] public Vector2 objectsPerPatchRange { get; set; } = new(4, 12);
    [Setting] public float minDistanceBetweenPatches { get; set; } = 10;
    [Setting] public int maxPatchPlacementAttempts { get; set; } = 200;
    [Setting] public int maxSpawnAttemptsPerPatch { get; set; } = 250;
    [Setting] public float patchCenterBias { get; set; } = 1.7f;
    [Setting(Group = "Height filter")] public bool useHeightFilter { get; set; }
    [Setting] public Vector2 heightRange { get; set; } = new(0, 100);
    [Setting(Group = "Avoidance", Of = typeof(Masks))] public string[] avoidLayerMask { get; set; } = [];
    [Setting] public float avoidRadius { get; set; } = .5f;
    [Setting(Group = "Generation")] public bool clearBeforeGenerate { get; set; } = true;
    [Setting] public bool useSeed { get; set; } = true;
    [Setting] public int seed { get; set; } = 12345;
    [Setting] public string generatedRootName { get; set; } = "Generated Vegetation";
    [Setting] public string transferParent { get; set; } = "";

    readonly record struct PatchCenter(Vector3 LocalPoint, float Radius);

    /// Where the last ones were planted.
    public List<Vector3> spawnedPositions { get; } = [];

    ILand? Land => Thing.Up<OnLand>()?.Land;
    Chance Chance => Game.Random;

    void Say(string text) => Game.Log.Info($"[VegetationPlanter] {text}");
    void Refuse(string text) => Game.Log.Error($"[VegetationPlanter] {text}");

    [Command(Label = "Generate Vegetation")]
    public void Generate()
    {
        if (!CanGenerate()) return;
        if (clearBeforeGenerate) Clear();
        var root = GetOrCreate(generatedRootName);
        spawnedPositions.Clear();
        ulong before = Chance.State;
        if (useSeed) Chance.State = (uint)seed;
        int attempts = 0, made;
        if (usePatchGeneration)
        {
            var centres = BuildPatchCenters(out int placing);
            made = GeneratePatchVegetation(root, centres, ref attempts);
            Say($"Spawned {made}/{maxSpawnCount} vegetation objects in {centres.Count}/{patchCount} patches after {attempts} spawn attempts and {placing} patch placement attempts.");
        }
        else
        {
            made = GenerateScatterVegetation(root, ref attempts);
            Say($"Spawned {made}/{maxSpawnCount} vegetation objects after {attempts} attempts.");
        }
        if (useSeed) Chance.State = before;
    }

    [Command(Label = "Clear Vegetation")]
    public void Clear() => Child(generatedRootName)?.DestroyNow();

    [Command(Label = "Regenerate Vegetation")]
    public void Regenerate()
    {
        if (!CanGenerate()) return;
        Clear();
        RandomizeSeed();
        Generate();
    }

    [Command(Label = "Randomize Seed")]
    public void RandomizeSeed() => seed = Chance.Index(int.MaxValue) + (Chance.Index(2) == 0 ? int.MinValue : 0);

    [Command(Label = "Transfer Generated Vegetation To Parent")]
    public void TransferGeneratedVegetationToParent()
    {
        if (Child(generatedRootName) is not { } root) { Game.Log.Warn("[VegetationPlanter] No generated vegetation root found."); return; }
        if (Other(transferParent) is not { } parent || root.Holds(parent)) { Refuse("Transfer Parent is not assigned."); return; }
        Thing[] all = [.. root.Children];
        foreach (var plant in all) parent.Add(plant, keepWorldPlace: true);
        root.DestroyNow();
        Say($"Transferred {all.Length} generated vegetation objects to '{parent.Name}'.");
    }

    bool CanGenerate()
    {
        string? why = templates.Length == 0 ? "No templates are assigned." : maxSpawnCount <= 0 ? "Max spawn count must be greater than 0." : areaSize.X <= 0 || areaSize.Y <= 0 ? "Area size must be greater than 0." : null;
        if (why != null) { Refuse(why); return false; }
        maxAttempts = Math.Max(maxAttempts, maxSpawnCount);
        randomScaleRange = Rising(randomScaleRange, float.MinValue);
        if (!usePatchGeneration) return true;
        patchCount = Math.Max(1, patchCount);
        (patchRadiusRange, objectsPerPatchRange) = (Rising(patchRadiusRange, .1f), Rising(objectsPerPatchRange, 1));
        (maxPatchPlacementAttempts, maxSpawnAttemptsPerPatch) = (Math.Max(maxPatchPlacementAttempts, patchCount), Math.Max(maxSpawnAttemptsPerPatch, (int)objectsPerPatchRange.Y));
        (minDistanceBetweenPatches, patchCenterBias) = (Math.Max(0, minDistanceBetweenPatches), Math.Max(.1f, patchCenterBias));
        return true;

        static Vector2 Rising(Vector2 range, float least) => new(Math.Max(least, range.X), Math.Max(range.Y, Math.Max(least, range.X)));
    }

    // ---- What lies below it, and elsewhere ----

    Thing? Child(string name)
    {
        foreach (var child in Thing.Children) if (child.Name == name) return child;
        return null;
    }

    Thing GetOrCreate(string name) => Child(name) ?? Thing.Add(Templates.New(nameof(Folder), name));
    Thing? Other(string name) => name == "" ? null : (Thing.Up<OnLand>()?.Thing ?? Thing.Root).Named(name);

    void IGuided.DrawGuides(GuidePen pen)
    {
        var green = new Color(0x33CC33, .8f);
        Vector3[] corners = [new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1)];
        for (int i = 0; i < 4; i++) pen.Line(Corner(corners[i]), Corner(corners[(i + 1) % 4]), green);

        Vector3 Corner(Vector3 at) => Thing.WorldPosition + Vector3.Transform(at * new Vector3(areaSize.X / 2, 0, areaSize.Y / 2), Thing.WorldRotation);
    }
}
