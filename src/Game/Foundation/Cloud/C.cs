namespace Roadmirth.Game.Foundation;

/// The words around copies of the save.
static class C
{
    static Words Of(string name) => Words.Of("cloud." + name);

    public static readonly Words
        Title = Of("title"), Why = Of("why"), NoFolder = Of("folder.none"), Load = Of("load"), Save = Of("save"), Replace = Of("replace"), Cancel = Of("cancel"),
        Here = Of("here"), There = Of("there"), Trucks = Of("trucks"), LastWell = Of("last.well"), LastBad = Of("last.bad");
}
