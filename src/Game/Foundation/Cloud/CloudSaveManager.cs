using System.Text;

namespace Roadmirth.Game.Foundation;

/// Keeps a copy of the whole save in a folder that the player's computers share, and brings it back when he asks for it. This
/// part copies.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed partial class CloudSaveManager : Component
{
    public const string AutoCloudSyncAllowedKey = "CloudSave_AutoSyncAllowed";
    const string disabled = "cloud_save_disabled", invalid = "cloud_envelope_invalid", notBuilt = "failed_to_build_local_envelope";

    ICloudSaveProvider? cloudProvider;
    double lastUploadTime = -9999;

    public static CloudSaveManager? Instance => GameHost.Single<CloudSaveManager>();

    public string cloudSaveFileName { get; init; } = "Roadmirth_MainSave_v1";
    public float minimumUploadIntervalSeconds { get; init; } = 60;
    public bool debugLogs { get; init; } = true;
    public bool isUploading { get; private set; }
    public bool isSafeSaveRunning { get; private set; }
    /// How the last copy went, also one that nobody asked for; null before the first.
    public (bool Success, string Message)? Last { get; private set; }
    /// What the last refusal was about: what lies in the folder, and what is played here.
    public (CloudSaveEnvelope Cloud, CloudSaveEnvelope Local)? Conflict { get; private set; }
    public Signal Ended { get; } = new();

    public ICloudSaveProvider Provider { get => cloudProvider ??= GooglePlayGamesManager.EnsureInstance(); init => cloudProvider = value; }

    static bool IsCloudSaveEnabled => GlobalSettings.Instance.cloudSaveEnabled;
    bool IsThrottled => Clock.RealNow - lastUploadTime < minimumUploadIntervalSeconds;
    bool IsAutoCloudSyncAllowed => Game.Preferences.GetInt(AutoCloudSyncAllowedKey) == 1;
    /// He could make a copy, and never made or loaded one on this computer.
    public bool LacksCopy => IsCloudSaveEnabled && !IsAutoCloudSyncAllowed;

    public void SignIn(Action<bool, string>? callback)
    {
        if (IsCloudSaveEnabled) Provider.SignIn(callback);
        else callback?.Invoke(false, disabled);
    }

    void EnsureSignedIn(bool mayAsk, Action<bool, string> next)
    {
        if (Provider.IsSignedIn) next(true, "already_signed_in");
        else if (mayAsk) Provider.SignIn(next);
        else next(false, GooglePlayGamesManager.NotSignedIn);
    }

    /// Each visit to the garage leaves a copy, once he has made or loaded one himself. It never asks him anything.
    public void OnMenuLoaded()
    {
        if (IsCloudSaveEnabled && IsAutoCloudSyncAllowed) SaveCloudSaveWithCloudCheck("menu_loaded", force: false, null);
    }

    CloudSaveEnvelope? BuildLocalEnvelope()
    {
        if (!SaveSystem.IsInitialized) { Game.Log.Warn("[CloudSaveManager] SaveSystem is not initialized. Cannot build cloud save."); return null; }
        SaveSystem.SaveToDisk(); // everybody puts in what he holds
        if (SaveSystem.ExportSaveFileBytesExcludingKeys([Jobs.ActiveJobPersistence.KEY]) is { Length: > 0 } bytes) return CloudSaveEnvelope.Build(bytes);
        Log("No local SaveSystem bytes available yet. Cloud envelope skipped.");
        return null;
    }

    // ---- Copying ----

    /// Over whatever lies there.
    public void UploadNow(string reason, Action<bool, string>? callback)
    {
        if (!IsCloudSaveEnabled) End(false, disabled, callback);
        else if (isUploading) callback?.Invoke(false, "upload_already_running");
        else if (reason != "manual" && IsThrottled) callback?.Invoke(false, "upload_interval_throttled");
        else if (BuildLocalEnvelope() is not { } envelope) End(false, notBuilt, callback);
        else UploadEnvelope(envelope, reason, mayAsk: true, (success, message) => End(success, message, callback));
    }

    void UploadEnvelope(CloudSaveEnvelope? envelope, string reason, bool mayAsk, Action<bool, string> callback)
    {
        if (envelope == null) { callback(false, "missing_cloud_envelope"); return; }
        if (isUploading) { callback(false, "upload_already_running"); return; }
        EnsureSignedIn(mayAsk, (isSignedIn, why) =>
        {
            if (!isSignedIn) { callback(false, why); return; }
            isUploading = true;
            Provider.SaveBytes(cloudSaveFileName, Encoding.UTF8.GetBytes(envelope.ToJson(false)), $"Level {envelope.playerLevel}, ${envelope.playerMoney}, score {envelope.progressScore}", envelope.playtimeSeconds, (success, message) =>
            {
                isUploading = false;
                if (success)
                {
                    lastUploadTime = Clock.RealNow;
                    Remember(envelope);
                }
                Log($"Upload result={success}, reason={reason}, message={message}");
                callback(success, message);
            });
        });
    }

    public void SaveCloudSaveFromUserRequest(Action<bool, string>? callback) => SaveCloudSaveWithCloudCheck("manual_save_button", force: true, callback);

    /// Looks first at what lies there: the play of another computer isn't lost unasked.
    void SaveCloudSaveWithCloudCheck(string reason, bool force, Action<bool, string>? callback)
    {
        if (!IsCloudSaveEnabled) { End(false, disabled, callback); return; }
        if (isSafeSaveRunning) { callback?.Invoke(false, "cloud_save_check_already_running"); return; }
        if (!force && IsThrottled) { callback?.Invoke(false, "upload_interval_throttled"); return; }
        if (BuildLocalEnvelope() is not { } local) { End(false, notBuilt, callback); return; }
        isSafeSaveRunning = true;
        EnsureSignedIn(mayAsk: force, (isSignedIn, why) =>
        {
            if (!isSignedIn) { EndSafe(false, why); return; }
            Provider.LoadBytes(cloudSaveFileName, (success, bytes, message) =>
            {
                if (!success) { EndSafe(false, "cloud_check_failed_" + message); return; }
                bool isEmpty = bytes is not { Length: > 0 };
                var cloud = isEmpty ? null : CloudSaveEnvelope.FromJson(Encoding.UTF8.GetString(bytes!));
                if (!isEmpty && cloud is not { IsUsable: true }) { EndSafe(false, invalid); return; }
                if (cloud != null && IsWorthKeeping(cloud, local))
                {
                    Conflict = (cloud, local);
                    Log($"Cloud save is stronger. Upload blocked. LocalScore={local.progressScore}, CloudScore={cloud.progressScore}");
                    EndSafe(false, "cloud_has_more_progress");
                    return;
                }
                UploadEnvelope(local, reason, mayAsk: force, (isSaved, answer) =>
                {
                    if (isSaved) EnableAutoCloudSync(reason);
                    EndSafe(isSaved, isSaved && isEmpty ? "cloud_created" : answer);
                });
            });
        });

        void EndSafe(bool success, string message)
        {
            isSafeSaveRunning = false;
            End(success, message, callback);
        }
    }

    void End(bool success, string message, Action<bool, string>? callback)
    {
        Last = (success, message);
        callback?.Invoke(success, message);
        Ended.Send();
    }

    void EnableAutoCloudSync(string reason)
    {
        if (IsAutoCloudSyncAllowed) return;
        Game.Preferences.SetInt(AutoCloudSyncAllowedKey, 1);
        Game.Preferences.Flush();
        Log($"Auto cloud sync allowed after user cloud action: {reason}");
    }

    void Log(string message) { if (debugLogs) Game.Log.Info($"[CloudSaveManager] {message}"); }
}
