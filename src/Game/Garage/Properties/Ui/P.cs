/*
 * Holds the texts that the property screens share, and turns a maintenance state into its word and
 * colour.
 */
namespace Roadmirth.Game.Garage;

/// The words of the property screens.
static class P
{
    static Words Of(string name) => Words.Of("property." + name);

    public static readonly Words
        Title = Of("title"), Owned = Words.Fixed("Owned"), DailyIncome = Of("income"), From = Of("from"), Collect = Of("collect"), Repair = Of("repair"), KeyCollect = Of("keys.collect"), KeyRepair = Of("keys.repair"), Pay = Of("repair.pay"),
        Greeting = Of("greeting"), GreetingWhy = Of("greeting.why"), ForSale = Of("sale"), Yours = Of("yours"), See = Of("see"), InTill = Of("till"),
        RepairWhy = Of("repair.why");

    /// <summary>
    /// Indexed by the number of the state, so the order here must follow MaintenanceState, and a
    /// new state needs its entry at the same place.
    /// </summary>
    static readonly (Words Says, Color Ink)[] states =
    [
        (Words.Fixed("Excellent"), new(0x7FD08A)), (Words.Fixed("Good"), new(0xA9E0A0)), (Words.Fixed("Poor"), new(0xFFD34A)), (Words.Fixed("Critical"), new(0xFF6F5B)), (Words.Fixed("Closed"), new(0xD9483B)),
    ];

    /// <summary>
    /// A number outside the enum, as a save could hold, gives Unknown instead of an index out of
    /// range.
    /// </summary>
    public static (Words Says, Color Ink) State(MaintenanceState state) => Enum.IsDefined(state) ? states[(int)state] : (Words.Fixed("Unknown"), Look.Cream3);
}
