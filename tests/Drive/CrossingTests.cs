using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Who obeys the lamps of a level crossing never meets a train, however slow he is.
public sealed class CrossingTests : GameTest
{
    const float rig = 25, train = 1.6f; // metres; half a train's width

    public static TheoryData<string, int> Calls()
    {
        var all = new TheoryData<string, int>();
        foreach (var record in RegionRecord.All)
            for (int i = 0; i < record.Rails.Crossings.Sum(static crossing => crossing.TrainTriggers?.Length ?? 0); i++) all.Add(record.Id, i);
        return all;
    }

    /// Whatever train he has called, wherever it begins: at every speed from a walking pace on, and from every moment when lamps
    /// are dark, there is time to bring the longest rig across.
    [Theory, MemberData(nameof(Calls))]
    public void Lamps_blink_long_enough_before_every_train(string region, int call)
    {
        var record = RegionRecord.Get(region)!;
        foreach (bool fromFar in (ReadOnlySpan<bool>)[false, true])
        {
            using var game = new GameHost();
            var land = game.Add(new Thing(region, Railway.Build(new(record))));
            RegionTrains.AddTo(land, record);
            var manager = game.Add(new Thing("Trains", new TrainManager())).Get<TrainManager>()!;
            var trigger = land.Child("Trains")!.All<TrainSpawnTrigger>().ElementAt(call);
            float start = fromFar ? trigger.earliestPosition : trigger.spawnPositionAlongRoute;
            TrainManager.CloseCrossings(trigger.linkedCrossings);
            game.Run(trigger.crossingPreCloseDelaySeconds, 50);
            Assert.True(manager.TrySpawnTrain(new() { trainProfile = trigger.trainProfiles[0], routeIndex = trigger.routeIndex, spawnPositionAlongRoute = start, linkedCrossings = trigger.linkedCrossings }, out _));
            var places = record.Rails.Crossings.Select(crossing => new Place(land, crossing, game, calledFrom: trigger.linkedCrossings.Any(one => one.Thing.Name == crossing.Id) ? Before(trigger, crossing) : null)).ToList();
            for (int i = 0; i < 170 * 10; i++)
            {
                foreach (var place in places) place.Look();
                game.Run(.1, 50);
            }
            Assert.Contains(places, place => place.Trains > 0);
        }
    }

    static float Before(TrainSpawnTrigger trigger, Crossing crossing) => Vector3.Distance(trigger.Thing.Position, new((float)crossing.X, (float)crossing.Y, (float)crossing.Z));

    /// CalledFrom: metres to who called the train. Anywhere else he may be on the rails already.
    sealed class Place(Thing land, Crossing crossing, GameHost game, float? calledFrom)
    {
        readonly Thing at = land.Named(crossing.Id)!;
        double dark = double.NegativeInfinity;
        bool wasHere;

        public int Trains { get; private set; }

        public void Look()
        {
            double now = game.Clock.Now;
            if (!at.Get<TrainCrossingController>()!.IsClosed) dark = now;
            bool isHere = RailVehicle.All(game).Any(one => one.Thing.ToLocal(at.WorldPosition) is var place && Math.Abs(place.X) < 4 && Math.Abs(place.Z) < 8);
            if (isHere && !wasHere)
            {
                Trains++;
                Assert.All([5f, 10, 20, 40, 60, 80], kmh => Assert.True(Needs(kmh / 3.6f) < now - dark, $"{crossing.Id}: a train comes {now - dark:0} s after the lamps, who drives at {kmh} km/h needs {Needs(kmh / 3.6f):0}"));
            }
            wasHere = isHere;
        }

        /// Seconds from the first blink until his trailer is off the rails, if he can't stop before the bars any more.
        float Needs(float speed)
        {
            float stops = speed * speed / 2 / 3.5f + (float)Crossing.Bars;
            return calledFrom > stops ? 5 : ((calledFrom ?? stops) + train + rig) / speed;
        }
    }
}
