namespace Roadmirth.Game.Jobs;

/// What was broken on the way, and what it costs.
public readonly record struct JobDamagePenaltyData(float truckDamageDelta, float trailerDamageDelta, int totalPenalty);

/// What a delivery brought. Money and experience are the player's already; the screen shows how they came together.
public sealed class JobCompletionRewardData
{
    public const float ParkingBonusPercent = .15f;
    public const int MinParkingBonus = 300, MaxParkingBonus = 1500;

    public int baseMoney, parkingBonus, penaltyAmount;
    public float truckDamageDelta, trailerDamageDelta;
    public int finalMoney, xp;
    public bool skippedParking;
    /// He has steered his load into its bay himself; the same, without driving on again.
    public bool parkedByHand, parkedAtOnce;
    /// The player has the experience; the screen only replays it from what was before.
    public bool xpAlreadyGranted;
    public int previousXP, previousLevel, previousXPToNextLevel;
    public List<LevelUpResult> levelUps = [];

    public static JobCompletionRewardData Of(in JobRewardContext brings, bool skipParking, in JobDamagePenaltyData damage)
    {
        int bonus = skipParking ? 0 : ParkingBonus(brings.money);
        return new()
        {
            baseMoney = brings.money, parkingBonus = bonus, penaltyAmount = damage.totalPenalty, truckDamageDelta = damage.truckDamageDelta,
            trailerDamageDelta = damage.trailerDamageDelta, finalMoney = Math.Max(0, brings.money + bonus - damage.totalPenalty), xp = brings.xp, skippedParking = skipParking,
        };
    }

    /// Gives the experience and keeps what was before, so that it can be shown afterwards.
    public void GrantExperience()
    {
        if (xp <= 0) return;
        if (PlayerLevelManager.Instance is not { } levels) { GameHost.Current.Log.Warn("[JobRuntimeHandler] PlayerLevelManager missing. Cannot apply XP reward."); return; }
        (previousXP, previousLevel, previousXPToNextLevel) = (levels.GetPlayerXP(), levels.GetPlayerLevel(), levels.GetXPToNextLevel());
        levels.AddXP(xp, levelUps);
        xpAlreadyGranted = true;
    }

    public static int ParkingBonus(int baseMoney) => (int)MathF.Round(Math.Clamp(baseMoney * ParkingBonusPercent, MinParkingBonus, MaxParkingBonus));
}
