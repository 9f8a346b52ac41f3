#if DEVELOPER
using Roadmirth.Game.Tools;
#endif

namespace Roadmirth.Launcher;

/// What a development build has that a player's doesn't: an unlocked panel for testers, and a save of its own that it may spoil.
static class Edition
{
#if DEVELOPER
    public const string Name = "Roadmirth Developer";
    public static string[] Switches => ["developer", "locked"];
    public static void Mark(Switches wishes) => DeveloperBuild.Now = wishes.Has("locked") ? Build.LockedDevelopment : Build.Development;
#else
    public const string Name = "Roadmirth";
    public static string[] Switches => [];
    public static void Mark(Switches wishes) => _ = wishes;
#endif
}
