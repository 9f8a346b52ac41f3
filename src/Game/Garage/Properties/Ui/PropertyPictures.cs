using System.Collections.Concurrent;

namespace Roadmirth.Game.Garage;

/// Halls and properties as cards show them: photographed where they stand, by tools/JobContent.
static class PropertyPictures
{
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    public static Picture? Of(string id) => known.GetOrAdd(id, static id => Content.File($"pictures/places/{id}.webp") is var file && File.Exists(file) ? new Picture(file) : null);
}
