using System.Threading.Tasks;

namespace Roadmirth.Engine;

/// The computer that the game runs on, as far as somebody has to know it. Without a window it stays unknown.
public sealed class Machine
{
    /// The same in every game on this computer, and nothing that tells which computer it is. Empty: unknown.
    public Func<string> Id { get; set; } = static () => "";
    /// Puts a text on the clipboard; false when there is none.
    public Func<string, bool> Copy { get; set; } = static _ => false;
    /// Shows a page in the player's browser; false when there is none. Whoever calls it knows the address and has checked it.
    public Func<string, Task<bool>> Browse { get; set; } = static _ => Task.FromResult(false);
    /// Puts a note on the desktop, and takes all of them away again. Where there is none, nothing happens.
    public Action<DesktopNote> Notify { get; set; } = static _ => { };
    public Action ClearNotes { get; set; } = static () => { };
}
