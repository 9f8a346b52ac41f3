namespace Roadmirth.Models;

/// Poses a forestry carrier: its arm, the hanging head and what the head does.
public sealed class ForestRig
{
    const float RollerRadius = .265f;
    readonly DiggerRig arm;
    readonly Bone bracket, head;
    readonly Bone? saw;
    readonly Bone[] stem;
    readonly (Bone Roller, float Way)[] rollers;
    readonly List<Tong> tongs = [];

    /// One half of the grapple: the blade with its ram, and where their pins rest.
    sealed record Tong(Bone Blade, Bone Barrel, Bone Rod, float Way)
    {
        public readonly Vector3 Hinge = Blade.At, Foot = Barrel.At, Pin = Rod.At;
    }

    public ForestRig(Skeleton s)
    {
        arm = new(s);
        (bracket, head, saw) = (s["Bucket"], s["Head"], s.Find("U9_ProcHead_SawBar"));
        stem = [.. s.Bones.Where(bone => bone.Name.StartsWith("U9_ProcStem_"))];
        rollers = saw == null ? [] : [(s["U9_ProcHead_RollerL"], 1), (s["U9_ProcHead_RollerR"], -1)];
        if (s.Find("U9_Grapple_TongL") == null) return;
        foreach (var (side, way) in new[] { ("L", -1f), ("R", 1f) })
            tongs.Add(new(s["U9_Grapple_Tong" + side], s["U9_Grapple_Cyl" + side], s["U9_Grapple_Rod" + side], way));
    }

    /// Turn: the head's against the machine, in degrees. Open: the tongs, 0 to 1. Lean: sway of the hanging head.
    public void Pose(float swing, float boom, float stick, float turn = 0, float open = 0, float lean = 0)
    {
        arm.Pose(swing, boom, stick, 0);
        head.At = bracket.World;
        head.Turn = Quaternion.CreateFromYawPitchRoll(turn * Deg, lean * Deg, 0);
        float angle = open * open * (3 - 2 * open) * 30;
        foreach (var tong in tongs)
        {
            // the tong turns; the ram keeps its foot and follows the pin on the tong
            tong.Blade.Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, tong.Way * angle * Deg);
            var pin = tong.Hinge + Vector3.Transform(tong.Pin - tong.Hinge, tong.Blade.Turn);
            var turned = Hinge.Between(tong.Pin - tong.Foot, pin - tong.Foot, Vector3.UnitZ);
            tong.Rod.At = pin;
            tong.Barrel.Turn = tong.Rod.Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turned * Deg);
        }
    }

    /// The processor: metres fed, and its saw in degrees. Pieces already cut off are hidden by the caller.
    public void Work(float fed, float sawing)
    {
        foreach (var piece in stem) piece.At = piece.RestAt - head.RestAt + new Vector3(0, 0, fed);
        if (saw != null) saw.Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, sawing * Deg);
        foreach (var (roller, way) in rollers) roller.Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, way * fed / RollerRadius);
    }
}
