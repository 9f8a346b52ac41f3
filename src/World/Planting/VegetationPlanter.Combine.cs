/*
 * Gathers the single plants below a source object, sorts them by square and then by kind, and
 * makes one MergedPlants for each kind in a square, all below one root under the planter.
 * MergedPlants copies the corners when it is made, so later changes to a plant don't show until
 * the command runs again. While it hides its plants, their IsMerged is set, which makes
 * SingleThing.Build skip them; destroying it clears that again.
 */
namespace Roadmirth.World;

/// Merges many plants into a few meshes, square by square, to see what that costs. Regions keep single plants, which cost less
/// here: merged ones are never stored, and the plants below them stay solid.
public sealed partial class VegetationPlanter
{
    [Setting(Group = "Mesh combine")] public string combineSourceParent { get; set; } = "";
    [Setting] public string combinedRootName { get; set; } = "Combined Vegetation";
    [Setting] public float combineChunkSize { get; set; } = 35;
    [Setting] public bool combineIncludeInactive { get; set; }
    [Setting] public bool disableSourceAfterCombine { get; set; } = true;
    [Setting] public bool clearPreviousCombinedBeforeCombine { get; set; } = true;

    [Command(Label = "Combine Vegetation In Chunks")]
    public void CombineVegetationInChunks()
    {
        if (Other(combineSourceParent) is not { } source) { Refuse("Combine Source Parent is not assigned."); return; }
        if (combineChunkSize <= 0) { Refuse("Combine Chunk Size must be greater than 0."); return; }
        // The combined root is a child of this planter, so source and result would lie below the
        // same object.
        if (disableSourceAfterCombine && source == Thing) { Refuse("Combine Source Parent cannot be this VegetationPlanter transform when Disable Source After Combine is enabled. Use a separate child/source parent."); return; }
        // Comes before the new meshes are made: old ones release their plants as they go, which
        // would otherwise undo the new hiding.
        if (clearPreviousCombinedBeforeCombine) ClearCombinedVegetation();
        var found = source.All<SingleThing>(combineIncludeInactive).FindAll(static plant => plant.CanMerge);
        if (found.Count == 0) { Game.Log.Warn("[VegetationPlanter] No mesh components were found under the combine source parent."); return; }
        var root = Child(combinedRootName) ?? Thing.Add(new Thing(combinedRootName));
        int chunks = 0, meshes = 0;
        // Squares are counted in world space. Floor keeps them equal across zero: at size 35, X =
        // -10 falls into square -1 and X = 10 into square 0, where cutting off decimals would put
        // both into 0.
        foreach (var chunk in found.GroupBy(plant => (X: MathF.Floor(plant.Thing.WorldPosition.X / combineChunkSize), Z: MathF.Floor(plant.Thing.WorldPosition.Z / combineChunkSize))))
        {
            var at = root.Add(new Thing($"Vegetation_Chunk_{chunks++}"));
            // Set before the plants are merged, since MergedPlants stores corners relative to this
            // position.
            at.WorldPosition = new((chunk.Key.X + .5f) * combineChunkSize, 0, (chunk.Key.Z + .5f) * combineChunkSize);
            foreach (var kind in chunk.GroupBy(static plant => plant.Template))
            {
                at.Add(new Thing($"Combined_{kind.Key}", new MergedPlants(at, [.. kind], disableSourceAfterCombine)));
                meshes++;
            }
        }
        Say($"Combined {found.Count} meshes into {meshes} in {chunks} chunks.");
    }

    [Command(Label = "Clear Combined Vegetation")]
    public void ClearCombinedVegetation() => Child(combinedRootName)?.DestroyNow();
}

/// Several plants of a kind as one mesh, in the space of its square. As long as it stands, it may hide them.
sealed class MergedPlants : Component
{
    const float seen = 420;
    readonly Vertex[] vertices;
    readonly uint[] indices;
    readonly Group<SingleThing> hidden = new();

    public MergedPlants(Thing square, SingleThing[] plants, bool hides)
    {
        var (corners, triangles) = (new List<Vertex>(), new List<uint>());
        foreach (var plant in plants)
        {
            // Assigns and tests at once: only plants hidden here are remembered, to be released in
            // OnDestroyed.
            if (plant.IsMerged = hides) hidden.Add(plant);
            var (own, order) = plant.Shape.Levels[0].Load();
            // Each plant's indices count from 0, so they are shifted by the corners already there:
            // after a plant of 100 corners, the next one's index 0 becomes 100.
            uint first = (uint)corners.Count;
            foreach (var corner in own)
            {
                // Normals are kept in world space, positions in that of the square, so Build
                // converts positions alone. The square may be moved afterwards, but not turned.
                var normal = Vector3.Normalize(Vector3.TransformNormal(corner.Normal, plant.Thing.World));
                corners.Add(new(square.ToLocal(plant.Thing.ToWorld(corner.Position)), normal, 0, corner.Colour, 0));
            }
            foreach (uint index in order) triangles.Add(first + index);
        }
        (vertices, indices) = ([.. corners], [.. triangles]);
    }

    protected override void OnDestroyed()
    {
        foreach (var plant in hidden) plant.IsMerged = false;
    }

    /// <summary>
    /// The light of the lamps was left at 0 in the stored corners and is looked up here, for where
    /// each corner stands in the world.
    /// </summary>
    public void Build(Pieces pieces) => pieces.Add(Engine.Ground.Solid,
        [new Mesh([.. vertices.Select(corner => new Vertex(Thing.ToWorld(corner.Position), corner.Normal, 0, corner.Colour, pieces.Lamps.At(Thing.ToWorld(corner.Position))))], indices)], [seen], shadow: true);
}
