using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The garage and its screens as players meet them on their way.
static class GarageShowcases
{
    /// A game in the garage: with so much money, and these trucks. Without any, as a new player has it.
    static void Open(GameHost game, int money, params ReadOnlySpan<string> trucks)
    {
        FoundationObjects.AddTo(game);
        if (trucks.Length > 0) GivenTruck.Save(trucks[0]);
        var database = new GarageDatabase();
        game.Add(new Thing("Database", database));
        game.Frame(0);
        PlayerEconomyManager.Instance!.AddMoney(money - PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
        MenuScene.Build(game.Scenes.Active);
        game.Run(.3);
    }

    static void Press(GameHost game, params ReadOnlySpan<Scan> keys)
    {
        foreach (var key in keys)
        {
            game.Input.Press(key);
            game.Run(.3);
            game.Input.Release(key);
        }
    }

    [Showcase("garage-first")]
    static void First(GameHost game) => Open(game, 13_450);

    [Showcase("dealer")]
    static Dictionary<string, Action<GameHost>> Dealer => new()
    {
        ["heron"] = game => Choose(game, 252_000, 3),
        ["garages"] = game => { Choose(game, 252_000, 3); Press(game, Scan.Enter); },
        ["bought"] = game => { Choose(game, 252_000, 3); Press(game, Scan.Enter, Scan.Enter); },
        ["too dear"] = game => { Choose(game, 9_000, 4); Press(game, Scan.Enter); },
    };

    static void Choose(GameHost game, int money, int down)
    {
        Open(game, money, "vehicle_truck02");
        GarageUIHandler.Instance!.OpenUI(DealerScreen.Key);
        game.Run(.3);
        for (int i = 0; i < down; i++) Press(game, Scan.Down);
    }
}
