/*
 * Gathers the texts for borders, recovery, repair, hits and failed saving under short names, so
 * that screens refer to a field and the key strings stay in one place.
 */
namespace Roadmirth.Game.Drive;

/// The words of help on the road, and of borders.
static class D
{
    /// <summary>
    /// The fields are filled once, when the class is initialised. A mistyped key still compiles, so
    /// check it against the texts when renaming. NotSaved serves both the small note and the alert
    /// in DriveScreens, and a change shows in both.
    /// </summary>
    public static readonly Words
        Patience = Words.Of("border.wait"), Welcome = Words.Of("border.welcome"),
        HelpAsks = Words.Of("recovery.alert"), HelpWhy = Words.Of("recovery.alert.why"), HelpRoad = Words.Of("recovery.alert.road"), HelpFree = Words.Of("recovery.alert.free"), Help = Words.Of("recovery.open"), UnderWater = Words.Of("recovery.water"), Wreck = Words.Of("recovery.wreck"),
        Recovery = Words.Of("recovery.title"), RecoveryWhy = Words.Of("recovery.why"), RecoveryRoad = Words.Of("recovery.road"), RecoveryForced = Words.Of("recovery.forced"), RecoveryForcedRoad = Words.Of("recovery.forced.road"), RecoveryTrailer = Words.Of("recovery.trailer"),
        Recover = Words.Of("recovery.go"), Stay = Words.Of("recovery.stay"),
        Workshop = Words.Of("repair.offer"), WorkshopWhy = Words.Of("repair.offer.why"), Repair = Words.Of("repair.title"), RepairFee = Words.Of("repair.fee"), RepairCompany = Words.Of("repair.company"), RepairGo = Words.Of("repair.go"), RepairNone = Words.Of("repair.none"), Close = Words.Of("close"),
        RepairCosts = Words.Of("hit.costs"), LoadHit = Words.Of("hit.load"), VehicleHit = Words.Of("hit.vehicle"), NotSaved = Words.Of("note.unsaved"), NotSavedWhy = Words.Of("note.unsaved.why");
}
