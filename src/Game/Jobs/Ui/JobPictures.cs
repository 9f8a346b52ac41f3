using System.Collections.Concurrent;

namespace Roadmirth.Game.Jobs;

/// The picture of a job on its card: the trailer as it will stand there.
static class JobPictures
{
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    /// The first that there is: of the load on this trailer, of the paint, of the trailer, of the load.
    public static Picture? Of(string trailerSkinId, string cargoDetailID, string trailerID) =>
        (CargoDetailDatabase.Instance?.GetTrailerPreviewIcon(cargoDetailID, trailerID) is { } loaded ? Named(Painted(loaded, trailerSkinId)) ?? Named(loaded) : null) ?? Named(TrailerSkinDatabase.Instance?.GetPreviewIcon(trailerSkinId))
        ?? Named(TrailerDatabase.Instance?.GetByID(trailerID)?.trailerIcon) ?? Named(CargoDetailDatabase.Instance?.GetIcon(cargoDetailID));

    /// The same load on a trailer in its owner's colours, where these stand beside it.
    public static string Painted(string loaded, string trailerSkinId) => $"{loaded}-{trailerSkinId}";

    static Picture? Named(string? name) => string.IsNullOrEmpty(name) ? null
        : known.GetOrAdd(name, static name => Content.File($"pictures/jobs/{name}.png") is var file && File.Exists(file) ? new Picture(file) : null);
}
