namespace Roadmirth.World;

/// A look that several cliffs share. A generator takes it over when its designer says so.
[Template("A look that several cliffs share")]
public sealed class RoadsideCliffProfile : Component, IEdited
{
    [Setting(0, Group = "Shape")] public float roadClearance { get; set; } = .2f;
    [Setting(0)] public float screeWidth { get; set; } = 1.25f;
    [Setting(.1)] public float cliffHeight { get; set; } = 5;
    [Setting(.05)] public float cliffDepth { get; set; } = 1.75f;
    [Setting(1, 16)] public int verticalSegments { get; set; } = 5;
    [Setting(.25)] public float meshSegmentLength { get; set; } = 2;
    [Setting(0)] public float surfaceNoise { get; set; } = .35f;
    [Setting(Group = "Top Blend")] public bool generateTopBlendSection { get; set; } = true;
    [Setting(0)] public float topBlendWidth { get; set; } = 3;
    [Setting(1, 12)] public int topBlendRows { get; set; } = 4;
    [Setting(0)] public float topBlendInwardBend { get; set; } = .5f;
    [Setting] public float topBlendEndHeightOffset { get; set; } = -.2f;
    [Setting(0)] public float topBlendHeightNoise { get; set; } = .45f;
    [Setting(.01)] public float topBlendNoiseScale { get; set; } = .18f;
    [Setting(0, 8)] public int topBlendSmoothingIterations { get; set; } = 2;
    [Setting(0, 1)] public float topBlendSmoothingStrength { get; set; } = .55f;
    [Setting(Group = "Scree")] public bool generateScreeStrip { get; set; } = true;
    [Setting(0)] public float screeHeightOffset { get; set; } = .015f;
    [Setting(Group = "Modules")] public bool spawnCliffModules { get; set; } = true;
    [Setting] public string cliffModuleSet { get; set; } = "";
    [Setting(.25)] public float moduleSpacing { get; set; } = 3;
    [Setting(1, 5)] public int moduleRows { get; set; } = 2;
    [Setting(0, 1)] public float minModuleHeight { get; set; } = .08f;
    [Setting(0, 1)] public float maxModuleHeight { get; set; } = .95f;
    [Setting(0)] public float moduleFaceOffset { get; set; } = .15f;
    [Setting(Group = "Details")] public bool spawnDetails { get; set; } = true;
    [Setting] public string scatterProfile { get; set; } = "";
    [Setting(Group = "Materials", Of = typeof(Material))] public string cliffMaterial { get; set; } = "";
    [Setting(Of = typeof(Material))] public string screeMaterial { get; set; } = "";
    [Setting(.01)] public float cliffLengthMetersPerTile { get; set; } = 4;
    [Setting(.01)] public float cliffHeightMetersPerTile { get; set; } = 4;
    [Setting(.01)] public float screeLengthMetersPerTile { get; set; } = 3;
    [Setting(.01)] public float screeWidthMetersPerTile { get; set; } = 1;

    void IEdited.OnEdited() => Settings.Limit(this);
}
