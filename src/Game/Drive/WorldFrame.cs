namespace Roadmirth.Game.Drive;

/// Which region and side the world root refers to. The root moves when a border is crossed; places that are saved are told
/// in the frame that a fresh start in that region gives.
public static class WorldFrame
{
    sealed class State
    {
        public Thing? Root { get => field.IfAlive; set; }
        public string? RegionId;
        public bool IsFront, IsShifting;
    }

    static State Now => GameHost.State<State>();

    public static Thing? root => Now.Root;
    public static string? regionId => Now.RegionId;
    public static bool isFront => Now.IsFront;
    /// Places mean nothing at this moment: nobody may save any.
    public static bool shifting => Now.IsShifting;

    public static void Reset(Thing? worldRoot) => (Now.Root, Now.RegionId, Now.IsFront, Now.IsShifting) = (worldRoot, null, false, false);
    public static void SetFrame(string region, bool front) => (Now.RegionId, Now.IsFront, Now.IsShifting) = (region, front, false);
    public static void BeginShift() => Now.IsShifting = true;

    /// How far the root is from where a fresh start would have put it.
    public static bool TryGetShift(out Vector3 shift)
    {
        shift = default;
        if (Now.IsShifting || Now.Root is not { } root || string.IsNullOrEmpty(Now.RegionId)) return false;
        if (WorldDatabase.Instance?.Find(Now.RegionId) is not { } region) return false;
        shift = root.WorldPosition - region.ParentPosition(Now.IsFront);
        return true;
    }

    public static Vector3 ToFixedFrame(Vector3 worldPosition) => TryGetShift(out var shift) ? worldPosition - shift : worldPosition;
    /// Saved in another region, perhaps.
    public static Vector3 FromFixedFrame(Vector3 saved, string region, bool front) =>
        FromFixedFrame(saved + ParentOf(Now.RegionId, Now.IsFront) - ParentOf(region is "" ? Now.RegionId : region, region is "" ? Now.IsFront : front));

    static Vector3 ParentOf(string? region, bool front) => (string.IsNullOrEmpty(region) ? null : WorldDatabase.Instance?.Find(region))?.ParentPosition(front) ?? default;

    public static Vector3 FromFixedFrame(Vector3 saved) => TryGetShift(out var shift) ? saved + shift : saved;
}
