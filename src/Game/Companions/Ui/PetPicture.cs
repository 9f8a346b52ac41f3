using System.Collections.Concurrent;

namespace Roadmirth.Game.Companions;

/// A pet's picture: whole, or its face in a circle.
static class PetPicture
{
    static readonly ConcurrentDictionary<string, Picture?> known = [];

    /// Before somebody opens their screen: to unpack all of them takes longer than a picture may.
    public static void Prepare(GameHost game)
    {
        string[] names = [.. CompanionManager.All.Select(static pet => pet.cardPicture)];
        game.Assets.Background(() => { foreach (string name in names) Of(name); });
    }

    static Picture? Of(string name) => known.GetOrAdd(name, static name => Picture.Unpacked(Content.File($"pictures/pets/{name}.webp")));

    public static Node Whole(CompanionDefinition? pet) => New(Of(pet?.cardPicture ?? "") ?? Of(pet?.portrait ?? ""));

    public static Node Face(CompanionDefinition? pet, float size)
    {
        var face = New(Of(pet?.portrait ?? "")).Size(size, size);
        return new Layer(face).Size(size, size).Looks(Look.Field.Round(size / 2)).Clip();
    }

    /// Without a picture a paw stands in for it.
    static Node New(Picture? picture) => picture != null ? new Photo(picture) : new Art(CompanionArt.Paw, Look.Cream3).Size(64, 64).Pin();
}
