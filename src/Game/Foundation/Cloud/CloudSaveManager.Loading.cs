using System.Text;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Brings a copy back.
public sealed partial class CloudSaveManager
{
    public Signal<CloudSaveEnvelope> OnCloudSaveRestored { get; } = new();
    public bool reloadFirstSceneAfterCloudRestore { get; init; } = true;

    public void LoadCloudSaveFromUserRequest(Action<bool, string>? callback) => LoadCloudSaveFromUserRequest(false, callback);
    public void ForceLoadCloudSaveFromUserRequest(Action<bool, string>? callback) => LoadCloudSaveFromUserRequest(true, callback);

    public void LoadCloudSaveFromUserRequest(bool forceCloudRestore, Action<bool, string>? callback)
    {
        if (!IsCloudSaveEnabled) { callback?.Invoke(false, disabled); return; }
        EnsureSignedIn(mayAsk: true, (isSignedIn, why) =>
        {
            if (!isSignedIn) { callback?.Invoke(false, why); return; }
            Provider.LoadBytes(cloudSaveFileName, (success, bytes, message) => Take(success ? bytes : null, success ? "cloud_save_not_found" : message, forceCloudRestore, callback));
        });
    }

    void Take(byte[]? bytes, string whyNone, bool force, Action<bool, string>? callback)
    {
        if (bytes is not { Length: > 0 })
        {
            Log($"No usable cloud save found: {whyNone}");
            callback?.Invoke(false, whyNone);
            return;
        }
        var cloud = CloudSaveEnvelope.FromJson(Encoding.UTF8.GetString(bytes));
        var local = BuildLocalEnvelope();
        if (cloud is not { IsUsable: true }) { callback?.Invoke(false, invalid); return; }
        if (!force && local != null && !HasNothingNew(local))
        {
            Conflict = (cloud, local);
            Log("Something was earned here since the last copy. Cloud restore skipped.");
            EnableAutoCloudSync("manual_cloud_load_local_kept");
            callback?.Invoke(true, "local_kept");
        }
        else if (!force && local != null && IsOurs(cloud))
        {
            Log("Local save is already up to date. Cloud restore skipped.");
            EnableAutoCloudSync("manual_cloud_load_local_kept");
            callback?.Invoke(true, "local_up_to_date");
        }
        else if (RestoreCloudEnvelope(cloud))
        {
            EnableAutoCloudSync("manual_cloud_restore");
            callback?.Invoke(true, "cloud_restored");
            if (reloadFirstSceneAfterCloudRestore) ReloadFirstScene();
        }
        else callback?.Invoke(false, "cloud_restore_failed");
    }

    /// Whoever keeps something of the old game goes before it is replaced: nobody writes old state over the new one.
    bool RestoreCloudEnvelope(CloudSaveEnvelope envelope)
    {
        if (envelope.GetSaveSystemBytes() is not { Length: > 0 } bytes) return false;
        var picture = GameSettingsService.Load();
        if (!SaveSystem.ImportSaveFileBytes(bytes, backupExisting: true)) return false;
        using (SaveSystem.Batch())
        {
            SplashScene.ForgetGame(Game);
            SaveSystem.ReloadFromDisk(); // without what they left behind
            SaveSystem.SetString(Jobs.ActiveJobPersistence.KEY, "");
            GameSettingsService.Keep(GameSettingsService.Load().WithPictureOf(picture));
            SaveSystem.SaveToDisk();
        }
        Remember(envelope);
        OnCloudSaveRestored.Send(envelope);
        Log($"Restored cloud save. Level={envelope.playerLevel}, Score={envelope.progressScore}");
        return true;
    }

    async Routine ReloadFirstScene()
    {
        await NextFrame;
        Log("Reloading first scene after cloud restore.");
        Game.Scenes.Load(Game.Scenes.Names[0]);
    }

    // ---- For testers ----

    [Command("cloud.save", "Copies the save into the cloud folder")] public void DebugUploadNow() => SaveCloudSaveFromUserRequest((success, message) => Game.Log.Info($"Manual save result={success}, message={message}"));
    [Command("cloud.load", "Loads the copy from the cloud folder")] public void DebugLoadFromCloud() => LoadCloudSaveFromUserRequest((success, message) => Game.Log.Info($"Manual download result={success}, message={message}"));
    [Command("cloud.replace", "Copies over whatever lies in the cloud folder")] public void DebugForceOverwriteCloud() => UploadNow("manual", (success, message) => Game.Log.Info($"Force overwrite result={success}, message={message}"));
    [Command("cloud.signin", "Asks for the cloud folder")] public void DebugSignIn() => SignIn((success, message) => Game.Log.Info($"Manual sign-in result={success}, message={message}"));

    [Command("cloud.local", "Says what a copy would hold")]
    public void DebugLogLocalSummary() => Game.Log.Info(BuildLocalEnvelope() is { } local
        ? $"Local summary: level={local.playerLevel}, money={local.playerMoney}, xp={local.playerXP}, trucks={local.ownedTruckCount}, garages={local.ownedGarageCount}, properties={local.ownedPropertyCount}, activeJob={local.hasActiveJob}, score={local.progressScore}"
        : "No local envelope.");
}
