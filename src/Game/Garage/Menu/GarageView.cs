using System.Collections.Concurrent;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// What is seen of the land through a garage's door. Building a region takes seconds, and the player looks out at once: so
/// tools/GarageViews stores it ahead.
public static class GarageView
{
    static readonly ConcurrentDictionary<string, Func<Scenery>?> read = [];

    public static string FileOf(GarageDefinitionSO garage) => Content.File($"views/{garage.garageId}.view");

    /// On any thread, before it is needed.
    public static void Prepare(GarageDefinitionSO garage) => read.GetOrAdd(garage.garageId, _ => Read(FileOf(garage)));

    /// For an object of your own; null when there is none.
    public static Scenery? Of(GarageDefinitionSO garage)
    {
        Prepare(garage);
        var land = read[garage.garageId]?.Invoke();
        if (land == null) GameHost.Current.Log.Warn($"Nothing is seen through the door of {garage.garageId}");
        return land;
    }

    static Func<Scenery>? Read(string file)
    {
        try { return SceneryFile.Read(file); }
        catch (Exception mistake) when (mistake is IOException or InvalidDataException) { return null; }
    }
}
