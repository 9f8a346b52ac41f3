/*
 * Stores which dog and which cat ride along, under one key for each kind. GetEquippedId checks the
 * stored id at each reading, while Equip and Unequip write with Put and then call Tell, which
 * saves before it sends, so that listeners such as CompanionSeat read the new state.
 */
namespace Roadmirth.Game.Companions;

/// Who rides along: one dog and one cat.
public static partial class CompanionManager
{
    public static string EquipKey(CompanionDefinition.Kind kind) => kind == CompanionDefinition.Kind.Dog ? prefix + "equipped_dog" : prefix + "equipped_cat";

    /// Empty for nobody, and for one that he no longer has.
    public static string GetEquippedId(CompanionDefinition.Kind kind)
    {
        MoveOldKey();
        string id = SaveSystem.GetString(EquipKey(kind));
        // An id that fails here stays in the store and counts again once its pet qualifies.
        return Get(id) is { Available: true } pet && pet.kind == kind && IsUnlocked(id) ? id : "";
    }

    public static CompanionDefinition? GetEquipped(CompanionDefinition.Kind kind) => Get(GetEquippedId(kind));
    public static bool IsEquipped(string id) => Get(id) is { } pet && GetEquippedId(pet.kind) == id;
    public static string EquippedList => string.Join(", ", kinds.Select(GetEquippedId).Where(id => id != ""));

    public static bool Equip(string id)
    {
        if (Get(id) is not { Available: true } pet || !IsUnlocked(id)) return false;
        MoveOldKey();
        Put(pet.kind, id);
        Tell(id);
        return true;
    }

    public static void Unequip(string id)
    {
        // IsEquipped has already moved the old key by now, so it can't refill the place emptied
        // below.
        if (Get(id) is not { } pet || !IsEquipped(id)) return;
        Put(pet.kind, "");
        Tell("");
    }

    public static void Unequip()
    {
        foreach (var kind in kinds) Put(kind, "");
        // Left in place, the old key would put its pet back at the next reading, as both places
        // are now empty.
        SaveSystem.DeleteKey(oldEquipped);
        Tell("");
    }

    static void Put(CompanionDefinition.Kind kind, string id) => SaveSystem.SetString(EquipKey(kind), id);

    static void Tell(string id)
    {
        Save();
        OnEquippedChanged.Send(id);
    }

    /// Once only one pet could ride.
    static void MoveOldKey()
    {
        if (SaveSystem.GetString(oldEquipped) is not { Length: > 0 } id) return;
        // A pet already chosen for that kind wins over the old one. The old key goes in either
        // case, so this happens once.
        if (Get(id) is { } pet && SaveSystem.GetString(EquipKey(pet.kind)) == "") Put(pet.kind, id);
        SaveSystem.DeleteKey(oldEquipped);
    }
}
