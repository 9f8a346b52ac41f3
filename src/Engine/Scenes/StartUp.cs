using System.Reflection;

namespace Roadmirth.Engine;

public enum Launch { Earliest, BeforeFirstScene, AfterFirstScene }

/// Marks a static method that runs once when the whole game starts: `[StartUp(Launch.BeforeFirstScene)] static void
/// Create(GameHost game)`. So each part brings its own beginning. Tests of single parts start nothing.
[AttributeUsage(AttributeTargets.Method)]
public sealed class StartUpAttribute(Launch when) : Attribute
{
    public Launch When => when;
}

/// All of them, by moment, then by the names of their types.
static class StartUps
{
    static readonly ILookup<Launch, Action<GameHost>> known =
        (from type in OwnCode.Types
         orderby type.FullName
         from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
         let mark = method.GetCustomAttribute<StartUpAttribute>()
         where mark != null
         select (mark.When, Act: method.CreateDelegate<Action<GameHost>>())).ToLookup(one => one.When, one => one.Act);

    public static void Run(GameHost game, Launch moment)
    {
        foreach (var act in known[moment])
            try { act(game); }
            catch (Exception mistake) { game.Log.Error(null, $"{act.Method.DeclaringType!.Name}.{act.Method.Name}", mistake); }
    }
}
