namespace Roadmirth.Game.Foundation;

/// What every game begins with, in the order in which the parts rely on each other. They live until it ends.
public static class FoundationObjects
{
    public static void AddTo(GameHost game)
    {
        game.Add(new Thing("PauseSave", new PauseSave()));
        game.Add(new Thing("SaveSystem", new SaveSystemSetup()));
        game.Add(new Thing("PlayerData", new PlayerDataManager()));
        game.Add(new Thing("Wallet", new PlayerEconomyManager()));
        game.Add(new Thing("Levels", new PlayerLevelManager()));
        game.Add(new Thing("Chances of weather", new Environment.WeatherProfileDatabase()));
        game.Add(new Thing("Services", new FirebaseManager()));
        game.Add(new Thing("Analytics", new FirebaseAnalyticsManager()));
    }
}
