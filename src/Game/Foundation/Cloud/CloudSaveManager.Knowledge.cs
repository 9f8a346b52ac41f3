using System.Globalization;

namespace Roadmirth.Game.Foundation;

/// Which copy this computer made or loaded last, and how far its own game had come then. So two computers can take turns:
/// only where both went on by themselves does anybody have to choose.
public sealed partial class CloudSaveManager
{
    const string copyKey = "CloudSave_LastCopy", progressKey = "CloudSave_LastProgress";

    /// Whatever can be earned or bought. Money that was spent is no loss.
    static string ProgressOf(CloudSaveEnvelope game) =>
        string.Create(CultureInfo.InvariantCulture, $"{Player?.coinsEarned} {game.jobsCompleted} {game.playerLevel} {game.ownedTruckCount} {game.ownedGarageCount} {game.ownedPropertyCount}");
    static PlayerData? Player => PlayerDataManager.Instance?.PlayerData;

    void Remember(CloudSaveEnvelope copy)
    {
        Game.Preferences.SetText(copyKey, copy.savedAtUtcTicks.ToString(CultureInfo.InvariantCulture));
        Game.Preferences.SetText(progressKey, ProgressOf(copy));
        Game.Preferences.Flush();
    }

    long LastCopy => long.TryParse(Game.Preferences.GetText(copyKey), CultureInfo.InvariantCulture, out long ticks) ? ticks : 0;
    bool IsOurs(CloudSaveEnvelope cloud) => LastCopy != 0 && cloud.savedAtUtcTicks == LastCopy;

    /// Nothing was earned or bought here since the last copy, or ever, and no job is on its way.
    bool HasNothingNew(CloudSaveEnvelope local) => Jobs.JobRuntimeHandler.Instance is not { HasActiveJob: true }
        && (LastCopy != 0 ? Game.Preferences.GetText(progressKey) == ProgressOf(local) : local.jobsCompleted == 0);

    /// The copy last made or loaded here may always be replaced. One that another computer made since then may not, nor a stronger one.
    bool IsWorthKeeping(CloudSaveEnvelope cloud, CloudSaveEnvelope local) => !IsOurs(cloud) && (cloud.IsStrongerThan(local) || LastCopy != 0 && cloud.savedAtUtcTicks > LastCopy);
}
