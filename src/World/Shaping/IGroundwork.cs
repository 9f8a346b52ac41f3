namespace Roadmirth.World;

/// Land that designers changed: the ground takes its height there, and plants give way.
public interface IGroundwork
{
    (double MinX, double MinZ, double MaxX, double MaxZ) Bounds { get; }
    /// Of the ground, where a hill of this height was.
    float Height(double x, double z, float hill);
    /// Metres from where nothing grows by itself; 0 within.
    double Away(double x, double z);
    /// How far behind a cliff's foot: there the ground's large triangles, which one sees from afar, must stay low.
    float IntoCut(double x, double z) => 0;
    /// The outline and height of what is paved.
    (Area Area, float Level)? Paved { get; }
}

/// Asks for it. It may look only at settings and points: the ground isn't there yet.
public interface IMakesRoom { IGroundwork? Groundwork { get; } }

/// A designer sets its points with clicks on the ground.
public interface IPlacesPoints
{
    bool ScenePlacementEnabled { get; }
    string[] PointPlacementMask { get; }
    float PointPlacementYOffset { get; }
    /// Where a click meets nothing, the point lies as high as its owner.
    bool FallsBackToPlane { get; }
}
