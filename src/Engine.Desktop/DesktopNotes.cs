using System.Collections.Concurrent;
using System.Threading.Tasks;
using Tmds.DBus.Protocol;

namespace Roadmirth.Engine.Desktop;

/// Speaks to the notification service of Linux desktops. Everything happens beside the game: nobody ever waits for it, and
/// where there is no service, nothing is shown.
sealed class DesktopNotes : IDisposable
{
    const string name = "org.freedesktop.Notifications", path = "/org/freedesktop/Notifications";

    readonly ConcurrentDictionary<uint, DesktopNote> shown = new();
    readonly ConcurrentQueue<uint> clicked = new();
    Task<Desktop>? desktop;

    /// A click on the note itself.
    static readonly string[] actions = ["default", "Roadmirth"];

    sealed record Desktop(DBusConnection Connection, bool ReadsMarkup);

    public async Task Show(DesktopNote note)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            var (connection, readsMarkup) = await (desktop ??= Connect());
            shown[await connection.CallMethodAsync(Message(), static (message, _) => message.GetBodyReader().ReadUInt32())] = note;

            MessageBuffer Message()
            {
                using var writer = connection.GetMessageWriter();
                writer.WriteMethodCallHeader(name, path, name, "Notify", "susssasa{sv}i");
                writer.WriteString("Roadmirth");
                writer.WriteUInt32(0);
                writer.WriteString("");
                writer.WriteString(note.Title);
                writer.WriteString(readsMarkup ? note.Text.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;") : note.Text);
                writer.WriteArray(actions);
                writer.WriteDictionary(new Dictionary<string, VariantValue>());
                writer.WriteInt32(-1);
                return writer.CreateMessage();
            }
        }
        catch (Exception mistake) when (mistake is DBusExceptionBase or InvalidOperationException or IOException) { } // a desktop without notes is no fault
    }

    async Task<Desktop> Connect()
    {
        var connection = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("no session bus"));
        await connection.ConnectAsync();
        var abilities = await connection.CallMethodAsync(Call(connection, "GetCapabilities"), static (message, _) => message.GetBodyReader().ReadArrayOfString());
        await connection.WatchSignalAsync<uint>(name, path, name, "ActionInvoked", static (message, _) => message.GetBodyReader().ReadUInt32(), Hear, ObserverFlags.None);
        return new(connection, abilities.Contains("body-markup"));
    }

    void Hear(Notification<uint> click) { if (click.HasValue) clicked.Enqueue(click.Value); }

    static MessageBuffer Call(DBusConnection connection, string member, uint? id = null)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(name, path, name, member, id == null ? null : "u");
        if (id is { } own) writer.WriteUInt32(own);
        return writer.CreateMessage();
    }

    /// What the last click asks for, on the game's own thread.
    public Action? TakeClicked() => clicked.TryDequeue(out uint id) && shown.TryGetValue(id, out var note) ? note.Clicked : null;

    public void Clear()
    {
        foreach (uint id in shown.Keys)
            if (shown.TryRemove(id, out _) && desktop is { IsCompletedSuccessfully: true, Result.Connection: var connection }) connection.TrySendMessage(Call(connection, "CloseNotification", id));
    }

    public void Dispose()
    {
        if (desktop is { IsCompletedSuccessfully: true }) desktop.Result.Connection.Dispose();
    }
}
