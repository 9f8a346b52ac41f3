namespace Roadmirth.Models;

/// Poses an excavator or a forestry carrier from four angles. All else follows from them.
public sealed class DiggerRig
{
    static readonly (string, string)[] pairs =
    [
        ("BoomRamBarrel_L", "BoomRamRod_L"), ("BoomRamBarrel_R", "BoomRamRod_R"), ("BoomRamRod_L", "BoomRamBarrel_L"),
        ("BoomRamRod_R", "BoomRamBarrel_R"), ("StickRamBarrel", "StickRamRod"), ("StickRamRod", "StickRamBarrel"),
        ("BucketRamBarrel", "BucketRamRod"), ("BucketRamRod", "BucketRamBarrel"), ("HLink", "BucketRamRod"),
    ];

    /// Without these it can't move.
    public static readonly string[] Parts =
        ["Undercarriage", "House", "Boom", "Stick", "Bucket", "GuideLink", .. pairs.Select(pair => pair.Item1)];

    readonly Bone house, boom, stick, bucket, guide, link, rod;
    readonly Vector3 side;
    readonly float guideLength, linkLength, boomSign, stickSign;
    readonly bool first; // which of the two meeting points
    readonly Aimed[] aimed;

    public DiggerRig(Skeleton s)
    {
        (house, boom, stick, bucket) = (s["House"], s["Boom"], s["Stick"], s["Bucket"]);
        (guide, link, rod) = (s["GuideLink"], s["HLink"], s["BucketRamRod"]);
        var across = Vector3.Normalize(s["BoomRamBarrel_L"].World - s["BoomRamBarrel_R"].World);
        var ahead = Vector3.Normalize((stick.World - house.World) with { Y = 0 });
        side = Vector3.Dot(across, Vector3.Cross(Vector3.UnitY, ahead)) < 0 ? -across : across; // to the machine's right
        guideLength = Hinge.Level(rod.World - guide.World, side).Length();
        linkLength = Hinge.Level(rod.World - link.World, side).Length();
        var (a, b, _) = Hinge.Meet(guide.World, guideLength, link.World, linkLength, side);
        first = (a - rod.World).Length() < (b - rod.World).Length();
        boomSign = Hinge.Turned(stick.World, boom.World, side, 1).Y >= stick.World.Y ? 1 : -1;
        stickSign = Vector3.Dot(Hinge.Turned(bucket.World, stick.World, side, 1) - bucket.World, ahead) >= 0 ? 1 : -1;
        aimed = [.. pairs.Select(pair => new Aimed(s[pair.Item1], s[pair.Item2]))];
    }

    /// Room left before the two links would come apart: below 0 they cannot meet.
    public float Gap { get; private set; }

    public void Pose(float swing, float boomUp, float stickOut, float curl)
    {
        house.Turn = boom.Turn = stick.Turn = bucket.Turn = guide.Turn = Quaternion.Identity;
        house.About(Vector3.UnitY, swing);
        var axis = house.Out(side);
        boom.About(axis, boomSign * boomUp);
        stick.About(axis, stickSign * stickOut);
        bucket.About(axis, -stickSign * curl);
        var g = guide.World;
        var (a, b, gap) = Hinge.Meet(g, guideLength, link.World, linkLength, axis);
        Gap = gap;
        guide.About(axis, Hinge.Between(Hinge.Level(rod.World - g, axis), Hinge.Level((first ? a : b) - g, axis), axis));
        foreach (var part in aimed) part.Aim(axis);
    }
}
