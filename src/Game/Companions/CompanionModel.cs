using Roadmirth.Models.Creatures;

namespace Roadmirth.Game.Companions;

/// A pet's body with its motions and its voice.
public static class CompanionModel
{
    sealed class Asked { public readonly HashSet<string> Bodies = []; }

    /// Building a body the first time takes longer than a frame may.
    public static void Prepare(GameHost game, CompanionDefinition pet)
    {
        if (!IsReady(pet) && game.Of<Asked>().Bodies.Add(pet.WorldPrefab)) game.Assets.Background(() => Figures.Prepare([pet.WorldPrefab, pet.seatPrefab]));
    }

    public static bool IsReady(CompanionDefinition pet) => Figures.IsReady(pet.WorldPrefab) && Figures.IsReady(pet.seatPrefab);

    /// On a seat it has the size of life.
    public static Thing New(string name, CompanionDefinition pet, bool isSeat)
    {
        var (body, animator, life) = Figures.Pet(isSeat ? pet.seatPrefab : pet.WorldPrefab);
        var thing = new Thing(name, body, animator, life) { Scale = new(isSeat ? 1 : pet.worldScale > .01f ? pet.worldScale : 1.8f) };
        CompanionVoice.Add(thing, pet, isSeat);
        return thing;
    }
}
