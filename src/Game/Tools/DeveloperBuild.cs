namespace Roadmirth.Game.Tools;

/// Which build this is. A player's game says nothing else than Release; only the launcher of a development build does.
public enum Build
{
    /// Opens the developer's panel to nobody but devices that the game's operators have listed.
    Release,
    /// Opens it to everybody.
    Development,
    /// Locks it like a release, to try the lock: the list comes from a file on this computer.
    LockedDevelopment,
}

public static class DeveloperBuild
{
    sealed class State { public Build Build; }

    public static Build Now { get => GameHost.State<State>().Build; set => GameHost.State<State>().Build = value; }

    /// The file that stands in for the operators can be written by any player.
    public static bool TrustsRemoteValues => Now == Build.LockedDevelopment || OutsideServices.Current.IsTrusted;
}
