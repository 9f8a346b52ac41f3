namespace Roadmirth.Game.Foundation;

/// What the player reads of a reason that the copying gave.
public static class CloudMessages
{
    const string checkFailed = "cloud_check_failed_";

    static readonly Dictionary<string, Words> known = new()
    {
        ["cloud_envelope_invalid"] = Words.Of("ID_CLOUD_SAVE_INVALID_DATA"),
        ["cloud_has_more_progress"] = Words.Of("ID_CLOUD_SAVE_CLOUD_HAS_MORE_PROGRESS"),
        ["local_kept"] = Words.Of("ID_CLOUD_SAVE_LOCAL_HAS_MORE_PROGRESS"),
        ["local_up_to_date"] = Words.Of("ID_CLOUD_SAVE_LOCAL_UP_TO_DATE"),
        ["cloud_save_disabled"] = Words.Of("ID_CLOUD_SAVE_DISABLED"),
        ["failed_to_build_local_envelope"] = Words.Of("ID_CLOUD_SAVE_LOCAL_NOT_READY"),
        ["cloud_save_not_found"] = Words.Fixed("No cloud backup was found for this account."),
        ["cloud_operation_in_progress"] = Words.Fixed("Another cloud request is still running. Please wait."),
        ["icloud_device_required"] = Words.Fixed("iCloud backup is available on an iPhone or iPad."),
        ["icloud_unavailable"] = Words.Fixed("Enable iCloud Drive for this game in iPhone Settings, then try again."),
        ["icloud_service_error"] = Words.Fixed("iCloud could not complete the backup request. Check your connection and iCloud storage."),
        ["icloud_account_changed"] = Words.Fixed("Your Apple account changed. Check your account and try again."),
        ["icloud_conflict_changed"] = Words.Fixed("Your cloud backup changed. Please try again."),
        ["icloud_timeout"] = Words.Fixed("iCloud did not respond in time. Check your connection and retry; the backup may still finish."),
        ["game_center_sign_in_required"] = Words.Fixed("Sign in to Game Center in iPhone Settings, then try again."),
        ["game_center_ui_busy"] = Words.Fixed("Close the other dialog, then try signing in again."),
        [SavedGamesFolder.Gone] = Words.Of("cloud.gone"),
        [SavedGamesFolder.Denied] = Words.Of("cloud.denied"),
        [SavedGamesFolder.Full] = Words.Of("cloud.full"),
        [GooglePlayGamesManager.NoAnswer] = Words.Of("cloud.silent"),
    };

    public static Words GetUserMessage(bool success, string? message, Words successFallback, Words failedFallback)
    {
        if (message?.StartsWith(checkFailed, StringComparison.Ordinal) == true) message = message[checkFailed.Length..];
        return message != null && known.TryGetValue(message, out var words) ? words : success ? successFallback : failedFallback;
    }
}
