using System.Text;

namespace Roadmirth.Game.Foundation;

/// Saved games on an iPhone. The bridge to the phone is missing in this build, so it refuses; what it would do with an answer
/// is here.
public class AppleGameKitSaveProvider : Component, ICloudSaveProvider
{
    protected sealed record Reply(bool success, string message, IReadOnlyList<string> saves);

    public bool IsSignedIn => false;

    /// The one way to the phone.
    protected virtual Reply Run(string operation, string fileName, byte[]? data) => new(false, "icloud_device_required", []);

    public void SignIn(Action<bool, string>? callback)
    {
        var reply = Run("signIn", "", null);
        callback?.Invoke(reply.success, reply.message);
    }

    public void SaveBytes(string fileName, byte[]? data, string? description, double playedTimeSeconds, Action<bool, string>? callback)
    {
        if (data is not { Length: > 0 }) { callback?.Invoke(false, "empty_save_data"); return; }
        var reply = Run("save", fileName, data);
        callback?.Invoke(reply.success, reply.message);
    }

    public void LoadBytes(string fileName, Action<bool, byte[]?, string>? callback)
    {
        var (success, data, message) = Load(fileName);
        callback?.Invoke(success, data, message);
    }

    /// Of several versions the strongest counts, and the phone is told.
    (bool, byte[]?, string) Load(string fileName)
    {
        var reply = Run("load", fileName, null);
        if (!reply.success) return (false, null, reply.message);
        if (reply.saves.Count == 0) return (true, [], "cloud_save_not_found");
        var versions = reply.saves.Select(Open).ToList();
        if (versions.Contains(null)) return (false, null, "cloud_envelope_invalid");
        var best = versions.Aggregate((best, next) => next!.Value.Envelope.IsStrongerThan(best!.Value.Envelope) ? next : best)!.Value;
        if (versions.Count == 1) return (true, best.Bytes, "cloud_loaded");
        var settled = Run("resolve", fileName, best.Bytes);
        return (settled.success, settled.success ? best.Bytes : null, settled.message);
    }

    static (byte[] Bytes, CloudSaveEnvelope Envelope)? Open(string save)
    {
        var bytes = new byte[save.Length];
        return Convert.TryFromBase64String(save, bytes, out int length) && CloudSaveEnvelope.FromJson(Encoding.UTF8.GetString(bytes, 0, length)) is { schemaVersion: 1, IsUsable: true } envelope
            ? (bytes[..length], envelope) : null;
    }
}
