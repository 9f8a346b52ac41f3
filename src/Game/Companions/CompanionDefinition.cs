using System.Text.Json.Serialization;
using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// One pet of the game: who it is, how it looks, and its voice. Its id names it in saves.
public sealed record CompanionDefinition(string id, string defaultName, string breed, CompanionDefinition.Kind kind)
{
    /// One of each rides along.
    public enum Kind { Dog = 0, Cat = 1 }

    /// Never available, and left off the pets screen.
    public bool hidden { get; init; }
    /// Until the operators name another one.
    public int minLevel { get; init; } = 1;
    /// The body that rides in the cab, and that is met in the world when that has none of its own.
    public string seatPrefab { get; init; } = "";
    public string worldPrefab { get; init; } = "";
    /// Small, for cards on the road; large, for the pets screen.
    public string portrait { get; init; } = "";
    public string cardPicture { get; init; } = "";
    /// Against life.
    public float worldScale { get; init; } = 1.8f;

    /// Played in turn. Without them it has no voice at all.
    public string[] barks { get; init; } = [];
    /// Seconds into the motion at which one begins: they follow the jaw. None: those of the voice.
    public float[] barkTimes { get; init; } = [];
    public string petSound { get; init; } = "";
    public float voicePitch { get; init; } = 1;
    public float petSoundPitch { get; init; } = 1;
    public float barkVolumeOutside { get; init; } = 1;
    public float barkVolumeSeat { get; init; } = .45f;
    /// Metres at which the last of it is heard outside.
    public float barkHearDistance { get; init; } = 100;

    [JsonIgnore] public string WorldPrefab => worldPrefab != "" ? worldPrefab : seatPrefab;
    /// Only then can it be met, won and taken along.
    public bool Available => seatPrefab != "" && !hidden;
    [JsonIgnore] public Words Breed => Words.Of(breed);
    /// The only region where it is met, if there is just one.
    [JsonIgnore] public string? Home => RegionRecord.All.Where(region => region.PetSpots.Any(spot => spot.PetIds.Contains(id))).ToArray() is [var home] ? home.Name : null;
}
