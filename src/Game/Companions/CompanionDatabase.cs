/*
 * Holds the pets read from the content file, finds them by id and lists mistakes in their data.
 * CompanionManager.Get looks them up through Get. Faults yields a message for each mistake,
 * checking the pets against figures, sound and picture files, texts and the regions' spots.
 */
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// All pets, in the order of the pets screen.
[Content("companions.json", IsOne = true)]
public sealed record CompanionDatabase(CompanionDefinition[] pets) : IChecked
{
    /// The first one of that name.
    public CompanionDefinition? Get(string id)
    {
        // An empty id stands for nobody, as GetEquippedId returns it, and so finds no pet.
        if (id != "") foreach (var pet in pets) if (pet.id == id) return pet;
        return null;
    }

    public IEnumerable<string> Faults()
    {
        // Get returns the first match, so a second pet with the same id could never be reached.
        foreach (var twice in pets.GroupBy(pet => pet.id).Where(group => group.Count() > 1)) yield return $"two pets '{twice.Key}'";
        foreach (var pet in pets)
        {
            // WorldPrefab falls back on the seat's body, so Distinct keeps one fault from being
            // told twice. A pet without a body is no fault; it just isn't available.
            foreach (string body in new[] { pet.seatPrefab, pet.WorldPrefab }.Where(body => body != "").Distinct())
                if (!Figures.Knows(body)) yield return $"{pet.id}: no body '{body}'";
                else foreach (string state in CompanionStates.Needed.Where(state => !Figures.Knows(body, state))) yield return $"{pet.id}: '{body}' knows no {state}";
            foreach (string sound in pet.barks.Append(pet.petSound).Where(sound => sound != "" && !File.Exists(Content.File($"sounds/{sound}.ogg")))) yield return $"{pet.id}: no sound '{sound}'";
            if (pet.Available && pet.barks.Length == 0) yield return $"'{pet.id}' has no voice";
            // Unlike a sound, a picture may not be left empty, not even for a hidden pet.
            foreach (string picture in new[] { pet.portrait, pet.cardPicture }.Where(picture => !File.Exists(Content.File($"pictures/pets/{picture}.webp")))) yield return $"{pet.id}: no picture '{picture}'";
            if (!Localisation.Languages[0].Texts.ContainsKey(pet.breed)) yield return $"{pet.id}: no words for '{pet.breed}'";
        }
        foreach (var region in RegionRecord.All)
            foreach (var spot in region.PetSpots)
                foreach (string id in spot.PetIds.Where(id => Get(id) == null)) yield return $"{spot.Id}: no pet '{id}'";
    }
}
