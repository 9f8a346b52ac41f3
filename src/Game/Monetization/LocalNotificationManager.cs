namespace Roadmirth.Game.Monetization;

/// Reminds players who are away. Nobody brings it into the game yet: nobody is reminded.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class LocalNotificationManager : Component
{
    public static LocalNotificationManager? Instance => GameHost.Single<LocalNotificationManager>();
    public void DebugScheduleAllNotifications() { }
}
