namespace Roadmirth.Game.Vehicle;

/// A truck as it was left. Saved as it stands here; the place counts in the frame of its region.
public sealed class VehicleStateData
{
    public Vector3 position;
    public Quaternion rotation;
    /// Litres.
    public float fuel;
    public float engineDamage, bodyDirt, wetness, windshieldDirt, paintSmoothness, windshieldWipedDirt;
    public bool lowBeam, highBeam;

    /// A damaged record must not throw the truck out of the world.
    public bool IsPose => SavedPose.IsGood(position, rotation);
}

public sealed class TrailerStateData
{
    public Vector3 position;
    public Quaternion rotation;
    public float trailerDamage;
    /// In whose frame the place counts. Empty in old saves: in that of the truck's region.
    public string region = "";
    public bool isFront;
    /// Old saves don't tell.
    public bool? isCoupled;

    public bool IsPose => SavedPose.IsGood(position, rotation);
}

static class SavedPose
{
    const float far = 20_000; // no region lies there

    public static bool IsGood(Vector3 position, Quaternion rotation) =>
        position.Length() < far && rotation.Length() is > .5f and < 2; // what isn't a number is neither
}
