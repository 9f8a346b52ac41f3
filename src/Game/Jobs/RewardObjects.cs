using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// How a job ends on the screen: the choice on arrival, then what it brought.
static class RewardObjects
{
    /// An advert brings less than good parking: who skips it misses nothing.
    const float withAdvert = 1.1f;

    public static void AddTo(DriveParts parts)
    {
        var levelUp = new LevelUpPopup();
        var reward = new JobCompleteUI { levelUpPopup = levelUp, fuelManager = parts.Fuel, doubleRewardMultiplier = withAdvert };
        parts.Scene.Add(new Thing("Reward", levelUp, reward, new Monetization.QuestManager()));
        (parts.Ui.ParkingUI, parts.Ui.JobCompleteUI) = (new ParkingUI(parts.Ui.DriverScreen.Here), reward);
    }
}
