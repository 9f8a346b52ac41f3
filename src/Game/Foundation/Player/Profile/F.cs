namespace Roadmirth.Game.Foundation;

/// The words around who the player is.
static class F
{
    static Words Of(string name) => Words.Of("profile." + name);

    public static readonly Words
        Edit = Of("edit"), Who = Of("who"), Hint = Of("hint"), Short = Of("short"), Save = Of("save"), More = Of("more"),
        Distance = Of("distance"), Jobs = Of("jobs"), OnJobs = Of("time"), Trucks = Of("trucks"), Garages = Of("garages"), Earned = Of("earned"), Spent = Of("spent");
}
