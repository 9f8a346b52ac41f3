using System.Collections.Concurrent;

namespace Roadmirth.Game.Jobs;

/// The picture of a job on its card: the trailer as it will stand there.
static class JobPictures
{
    static readonly ConcurrentDictionary<string, Picture> known = [];

    public static Picture? Of(string trailerSkinId, string cargoDetailID, string trailerID) =>
        NameOf(trailerSkinId, cargoDetailID, trailerID) is { } name ? known.GetOrAdd(name, static name => new Picture(PathOf(name))) : null;

    /// The first that there is: of the load on this trailer, of the paint, of the trailer, of the load.
    public static string? NameOf(string trailerSkinId, string cargoDetailID, string trailerID)
    {
        string? loaded = CargoDetailDatabase.Instance?.GetTrailerPreviewIcon(cargoDetailID, trailerID);
        return new[]
        {
            loaded == null ? null : Painted(loaded, trailerSkinId), loaded, TrailerSkinDatabase.Instance?.GetPreviewIcon(trailerSkinId),
            TrailerDatabase.Instance?.GetByID(trailerID)?.trailerIcon, CargoDetailDatabase.Instance?.GetIcon(cargoDetailID),
        }.FirstOrDefault(static name => !string.IsNullOrEmpty(name) && File.Exists(PathOf(name)));
    }

    /// The same load on a trailer in its owner's colours, where these stand beside it.
    public static string Painted(string loaded, string trailerSkinId) => $"{loaded}-{trailerSkinId}";

    static string PathOf(string name) => Content.File($"pictures/jobs/{name}.png");
}
