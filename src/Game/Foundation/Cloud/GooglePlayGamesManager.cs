using System.Threading;

namespace Roadmirth.Game.Foundation;

/// Saved games in a folder that the player has chosen on this computer. To choose it is to sign in.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class GooglePlayGamesManager : Component, ICloudSaveProvider
{
    public const string FolderKey = "CloudSave_Folder", NoAnswer = "folder_silent", NotSignedIn = "not_signed_in";
    const float slow = 4; // seconds
    const string notAllowed = "cloud_save_disabled_or_unsupported_platform";

    public static GooglePlayGamesManager? Instance => GameHost.Single<GooglePlayGamesManager>();
    public static GooglePlayGamesManager EnsureInstance() => Instance ?? GameHost.Current.Add(new GooglePlayGamesManager());

    public bool debugLogs { get; init; } = true;
    /// Seconds until a folder that doesn't answer counts as lost.
    public float Patience { get; init; } = 20;
    [Setting] public CloudTrouble Trouble { get; set; }

    /// Asks the player for a folder; null if he wants none. A screen that can ask sets it.
    public Action<Action<string?>>? AsksForFolder { get; set; }

    /// Empty: none was chosen.
    public string Folder
    {
        get => Trouble == CloudTrouble.NoFolder ? "" : Game.Preferences.GetText(FolderKey);
        set
        {
            Game.Preferences.SetText(FolderKey, value);
            Game.Preferences.Flush();
        }
    }

    public bool IsSignedIn => Folder != "";
    static bool IsCloudSaveAllowed => GlobalSettings.Instance.cloudSaveEnabled;

    public void SignIn(Action<bool, string>? callback)
    {
        if (!IsCloudSaveAllowed) callback?.Invoke(false, notAllowed);
        else if (IsSignedIn) callback?.Invoke(true, SavedGamesFolder.Success);
        else if (AsksForFolder is not { } asks) callback?.Invoke(false, NotSignedIn);
        else asks(chosen =>
        {
            if (chosen is { Length: > 0 }) Folder = chosen;
            Log($"Sign-in result: {(chosen == null ? "Canceled" : "Success")}.");
            callback?.Invoke(IsSignedIn, IsSignedIn ? SavedGamesFolder.Success : "Canceled");
        });
    }

    public void SignOut() => Folder = "";

    string? Refusal(string? fileName) => string.IsNullOrWhiteSpace(fileName) ? "missing_file_name" : !IsCloudSaveAllowed ? notAllowed : !IsSignedIn ? NotSignedIn : null;

    public void LoadBytes(string fileName, Action<bool, byte[]?, string>? callback)
    {
        if (Refusal(fileName) is { } why) { Refuse(why); callback?.Invoke(false, null, why); return; }
        Run("read", folder => folder.Load(fileName), callback);
    }

    public void SaveBytes(string fileName, byte[]? data, string? description, double playedTimeSeconds, Action<bool, string>? callback)
    {
        var why = Refusal(fileName);
        if (why != null) Refuse(why);
        else if (data is not { Length: > 0 }) why = "empty_save_data";
        if (why != null) callback?.Invoke(false, why);
        else Run("write", folder => folder.Save(fileName, data!), (success, _, status) => callback?.Invoke(success, status));
    }

    async Routine Run(string what, Func<SavedGamesFolder, (bool, byte[]?, string)> work, Action<bool, byte[]?, string>? callback)
    {
        var folder = new SavedGamesFolder(Folder, Trouble);
        (bool Success, byte[]? Data, string Status) answer = (false, null, "");
        bool isDone = false;
        double end = Clock.RealNow + Patience;
        if (Trouble == CloudTrouble.Slow) await RealSeconds(slow);
        if (Trouble != CloudTrouble.Silent) Game.Assets.Background(() =>
        {
            try { answer = work(folder); }
            catch (Exception mistake) { answer = (false, null, mistake.Message); }
            finally { Volatile.Write(ref isDone, true); }
        });
        await Until(() => Volatile.Read(ref isDone) || Clock.RealNow > end);
        if (!Volatile.Read(ref isDone))
        {
            folder.Abandon();
            answer = (false, null, NoAnswer);
        }
        Log($"Saved Games {what} {(answer.Success ? "succeeded" : $"failed. Status={answer.Status}")}.");
        callback?.Invoke(answer.Success, answer.Data, answer.Status);
    }

    void Refuse(string why) { if (debugLogs) Game.Log.Warn($"[GooglePlayGamesManager] Saved Games operation rejected: {why}."); }
    void Log(string text) { if (debugLogs) Game.Log.Info($"[GooglePlayGamesManager] {text}"); }
}
