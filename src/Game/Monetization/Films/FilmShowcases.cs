namespace Roadmirth.Game.Monetization;

static class FilmShowcases
{
    /// Each film, half way.
    [Showcase("advert")]
    static Dictionary<string, Action<GameHost>> Films => Film.All.ToDictionary(static film => film.Id, static film => (Action<GameHost>)(game =>
    {
        var set = new FilmSet(game, film, FilmSet.Prepare(film));
        set.Begin();
        game.Add(new Runner { Set = set });
        game.Run(film.Seconds / 2);
    }));

    /// For who offers one, however rich he is. On a picture none would be loaded in time.
    public static void AtHand(GameHost game)
    {
        GlobalSettings.Instance.adsBelowMoney = int.MaxValue;
        game.Add(new AdMobManager());
        game.Run(7); // they come a while after the start
        LocalAds.Instance!.IsPosing = true;
    }

    sealed class Runner : Component
    {
        public required FilmSet Set { get; init; }
        protected override void OnUpdate() => Set.Advance(Clock.RealDelta);
    }
}
