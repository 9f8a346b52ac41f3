namespace Roadmirth.Game.Monetization;

// Saves hold these numbers, and the fields of what is saved.

public enum QuestType { DistanceDriven, JobsCompleted, JobNoDamage, JobNightOnly, JobSpecificTruck, FuelEfficientJob }
public enum QuestDifficulty { Easy, Medium, Hard }
/// Which list a screen shows.
public enum QuestCategory { Normal, Daily }
public enum QuestRewardType { Money, FuelDiscount, RepairDiscount, XPBoost, RewardMultiplier, UnlockContract }

/// One quest of a player. What is done stays as it is.
public sealed class QuestProgress
{
    public QuestType questType;
    /// The title is the key of a text, so that a saved one speaks the language of today.
    public string questId = "", questTitle = "", questDescription = "";
    public int targetValue, rewardAmount, currentValue;
    /// As its vehicle is called: "tern".
    public string requiredTruckId = "";
    public bool isCompleted;
}

/// What the day brings to who has done enough.
public sealed class DailyRewardData
{
    public QuestRewardType rewardType;
    public int amount;
    public float rewardMultiplier;
    public int durationJobs;
    public string unlockId = "";
}
