using System.Collections.Concurrent;

namespace Roadmirth.Game.Jobs;

/// The picture of a job on its card: the trailer as it will stand there.
static class JobPictures
{
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    /// The first that there is: of the load on this trailer, of the paint, of the trailer, of the load.
    public static Picture? Of(string trailerSkinId, string cargoDetailID, string trailerID) =>
        Named(CargoDetailDatabase.Instance?.GetTrailerPreviewIcon(cargoDetailID, trailerID)) ?? Named(TrailerSkinDatabase.Instance?.GetPreviewIcon(trailerSkinId))
        ?? Named(TrailerDatabase.Instance?.GetByID(trailerID)?.trailerIcon) ?? Named(CargoDetailDatabase.Instance?.GetIcon(cargoDetailID));

    static Picture? Named(string? name) => string.IsNullOrEmpty(name) ? null
        : known.GetOrAdd(name, static name => Content.File($"pictures/jobs/{name}.png") is var file && File.Exists(file) ? new Picture(file) : null);
}
