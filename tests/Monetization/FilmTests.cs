using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

public sealed class FilmTests : GameTest
{
    public static TheoryData<string> Names => [.. Film.All.Select(static film => film.Id)];

    /// It has its land and its words, and moves to its end; of the player's own world it touches nothing.
    [Theory, MemberData(nameof(Names))]
    public void A_film_runs_to_its_end(string id)
    {
        var film = Film.All.First(film => film.Id == id);
        var air = Game.Stage.Air.Sun;
        using (var set = new FilmSet(Game, film, FilmSet.Prepare(film)))
        {
            set.Begin();
            var (eye, seen) = (Game.Stage.Film!.Eye!, new HashSet<(Vector3, Vector3)>());
            for (float time = 0; time < film.Seconds; time += .5f)
            {
                set.Advance(.5f);
                seen.Add((Game.Stage.Film.Models[0].Thing.WorldPosition, eye.Thing.WorldPosition));
                Assert.True(eye.Thing.WorldPosition.Length() > 1);
            }
            Assert.True(seen.Count > film.Seconds);
            Assert.InRange(film.Seconds, 15, 16);
            var (name, says) = film.Tells();
            Assert.All(new[] { name, says }, words => Assert.NotEqual("", Game.Texts.Get(words.Text)));
        }
        Assert.Equal((null, null, air), (Game.Stage.Film, Game.Stage.FilmOrder, Game.Stage.Air.Sun));
        Assert.Same(Game, GameHost.Current);
    }
}
