using System.Collections.Concurrent;

namespace Roadmirth.Game.Companions;

/// A pet's picture: whole, or its face in a circle.
static class PetPicture
{
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    static Picture? Of(string name) => known.GetOrAdd(name, static name => Content.File($"pictures/pets/{name}.webp") is var file && name != "" && File.Exists(file) ? new(file) : null);

    public static Node Whole(CompanionDefinition? pet) => New(Of(pet?.cardPicture ?? "") ?? Of(pet?.portrait ?? ""));

    public static Node Face(CompanionDefinition? pet, float size)
    {
        var face = New(Of(pet?.portrait ?? "")).Size(size, size);
        return new Layer(face).Size(size, size).Looks(Look.Field.Round(size / 2)).Clip();
    }

    /// Without a picture a paw stands in for it.
    static Node New(Picture? picture) => picture != null ? new Photo(picture) : new Art(CompanionArt.Paw, Look.Cream3).Size(64, 64).Pin();
}
