/*
 * Keeps two things for each truck in the save: the region with its side, and a state record with
 * pose and condition. Region and state are written by separate calls, but LeftAt needs both to
 * turn a stored pose into a place in the country. The truck being driven is read live instead, and
 * the save answers only when there is none. Every change is written to disk at once.
 */
using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Where each truck was left: its region, the side from which that was entered, and its pose.
public static class TruckLocationSave
{
    /// <summary>
    /// The id follows the first two and precedes the third: truck "t1" uses "LastSaveRegionIDt1",
    /// "LastSaveRegionIsFrontt1" and "t1_statedata". Changing one of them loses what was saved
    /// under it.
    /// </summary>
    public const string RegionKeyPrefix = "LastSaveRegionID", SideKeyPrefix = "LastSaveRegionIsFront", VehicleStateKeySuffix = "_statedata";

    public static void SaveTruckRegion(string truckId, string regionId, bool isFront)
    {
        // Half a location is of no use, so nothing is written and the earlier one stays.
        if (string.IsNullOrEmpty(truckId) || string.IsNullOrEmpty(regionId)) return;
        SaveSystem.SetString(RegionKeyPrefix + truckId, regionId);
        SaveSystem.SetBool(SideKeyPrefix + truckId, isFront);
        SaveSystem.SaveToDisk();
    }

    /// <summary>
    /// On failure the region is empty and the side is front; front also stands in when only the
    /// side is missing.
    /// </summary>
    public static bool TryGetTruckRegion(string truckId, out string regionId, out bool isFront)
    {
        (regionId, isFront) = ("", true);
        if (string.IsNullOrEmpty(truckId)) return false;
        regionId = SaveSystem.GetString(RegionKeyPrefix + truckId);
        if (regionId == "") return false;
        isFront = SaveSystem.GetBool(SideKeyPrefix + truckId, true);
        return true;
    }

    /// Where the player's own truck stands on the plan of the whole country.
    public static Vector2? OnPlan() => InCountry()?.At.Plan();

    /// The same with its height, and where it looks.
    public static (Vector3 At, Vector2 Ahead)? InCountry()
    {
        // The root's own position is taken out, so the result doesn't depend on where the world
        // has been shifted to. With no active truck in the garage the id is empty, and LeftAt
        // gives null.
        if (WorldFrame.root is { } root && VehicleManager.Instance?.ActiveVehicle?.vehicle is { } driven) return (root.ToLocal(driven.WorldPosition), driven.Forward.Plan());
        return LeftAt(Garage.GarageDatabase.Instance?.GetData().activeTruckId ?? "");
    }

    /// <summary>
    /// Null unless region, its database entry and a stored pose are all found. The stored position
    /// includes the offset of the region's parent for that side, so this is subtracted; the
    /// direction is the stored rotation applied to the Z axis.
    /// </summary>
    public static (Vector3 At, Vector2 Ahead)? LeftAt(string truck) =>
        TryGetTruckRegion(truck, out string region, out bool isFront) && WorldDatabase.Instance?.Find(region) is { } its
            && SaveSystem.GetRecord<VehicleStateData>(truck + VehicleStateKeySuffix) is { IsPose: true } state
                ? (state.position - its.ParentPosition(isFront), Vector3.Transform(Vector3.UnitZ, state.rotation).Plan()) : null;

    /// How broken it was left, from 0 to 1.
    public static float DamageOf(string truck) => SaveSystem.GetRecord<VehicleStateData>(truck + VehicleStateKeySuffix)?.engineDamage ?? 0;

    /// A truck that nobody has driven yet.
    public static void SaveInitialVehicleState(string truckId, Vector3 position, Quaternion rotation) =>
        Save(truckId, new VehicleStateData { position = position, rotation = rotation, fuel = 50, paintSmoothness = .8f });

    /// The truck keeps its condition and stands elsewhere.
    public static void SaveExistingVehicleStateAtPosition(string truckId, Vector3 position, Quaternion rotation)
    {
        if (string.IsNullOrEmpty(truckId)) return;
        // With no record there is no condition to keep, so the truck gets the starting values, 50
        // fuel among them.
        if (SaveSystem.GetRecord<VehicleStateData>(truckId + VehicleStateKeySuffix) is not { } state) { SaveInitialVehicleState(truckId, position, rotation); return; }
        (state.position, state.rotation) = (position, rotation);
        Save(truckId, state);
    }

    static void Save(string truckId, VehicleStateData state)
    {
        if (string.IsNullOrEmpty(truckId)) return;
        SaveSystem.SetRecord(truckId + VehicleStateKeySuffix, state);
        SaveSystem.SaveToDisk();
    }

    /// <summary>
    /// Afterwards LeftAt gives null and DamageOf 0 for this truck.
    /// </summary>
    public static void ClearTruckLocation(string truckId)
    {
        if (string.IsNullOrEmpty(truckId)) return;
        SaveSystem.DeleteKey(RegionKeyPrefix + truckId);
        SaveSystem.DeleteKey(SideKeyPrefix + truckId);
        SaveSystem.DeleteKey(truckId + VehicleStateKeySuffix);
        SaveSystem.SaveToDisk();
    }
}
