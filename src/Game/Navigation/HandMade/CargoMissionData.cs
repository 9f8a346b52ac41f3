namespace Roadmirth.Game.Navigation;

/// A delivery that was thought out by hand. Its icon is one of the game's set.
public sealed record MissionData(int missionsID, int areaID, int startPlaceID, int destinationPlaceID, int trailerID, string title, string description, int weight,
    string trailerIcon, int missionReward, int missionXP, int missionLenghtInKM);

/// All of them, for screens that offer such missions.
[Content("jobs/missions.json", IsOne = true)]
public sealed record CargoMissionData(MissionData[] missionData);
