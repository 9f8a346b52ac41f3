namespace Roadmirth.Costs;

/// Objects, routines, tweens and events.
static class RuntimeCosts
{
    public static void Print()
    {
        Measure.Print("a game for a test: begin, one object, one frame, end", 200, () =>
        {
            using var small = new GameHost();
            small.Add(new Worker());
            small.Frame(1 / 60d);
        });

        using var game = new GameHost();
        Fill(game.Add, objects: 3000, updates: 600);
        game.Run(seconds: 5);
        Measure.Print("a frame: 3,000 objects, 600 updates", 5000, () => game.Frame(1 / 60d));
        Measure.PrintCold("the same frame", () => game.Frame(1 / 60d));

        var worker = game.Add(new Worker());
        void Frame() => game.Frame(1 / 60d);
        Measure.Print("routine: start, one wait, end", 200_000, () => worker.Once(), Frame, every: 1000);
        Measure.Print("routine: start and stop, with a finally", 20_000, () => worker.Careful().Stop(), Frame, every: 1000);
        Measure.Print("tween: start, one step, end", 200_000, () => worker.Thing.Move(Vector3.One, 0), Frame, every: 1000);

        var signal = new Signal<int>();
        for (int i = 0; i < 10; i++) signal.Listen(worker, worker.Hear);
        Measure.Print("event with 10 listeners", 1_000_000, () => signal.Send(1));
        Measure.Print("static Instance", 10_000_000, () => Worker.Instance!.Hear(1));

        for (int i = 0; i < 500; i++) worker.Forever();
        for (int i = 0; i < 200; i++) worker.Thing.Move(Vector3.One, 1).ForthAndBack();
        Measure.Print("the same frame with 500 routines and 200 tweens", 5000, () => game.Frame(1 / 60d));
        Measure.PrintCold("the same frame with 500 routines and 200 tweens", () => game.Frame(1 / 60d));

        GameHost? big = null;
        Measure.PrintOnce("loading 20,000 objects", () =>
        {
            big = new GameHost();
            big.Scenes.Register("Region", scene => Fill(scene.Add, 20_000, 4000));
            return () =>
            {
                big.Scenes.Load("Region");
                big.Frame(1 / 60d);
            };
        });
        Measure.PrintOnce("ending them", () => big!.Dispose, times: 1);
    }

    /// Objects as in a region: trees of five, a few of them busy.
    static void Fill(Func<Thing, Thing> add, int objects, int updates)
    {
        int busy = 0;
        for (int i = 0; i < objects; i += 5)
        {
            var tree = new Thing("House");
            for (int child = 0; child < 4; child++)
                tree.Add(new Thing("Wall", new Idle(), busy++ < updates ? new Busy() : new Idle()));
            add(tree);
        }
    }

    sealed class Idle : Component;

    sealed class Busy : Component
    {
        float time;
        protected override void OnUpdate() => time += Clock.Delta;
    }

    [Single(Second.Replaces)]
    sealed class Worker : Component
    {
        public static Worker? Instance => GameHost.Single<Worker>();
        int heard;

        public void Hear(int news) => heard += news;
        public async Routine Once() => await NextFrame;
        public async Routine Careful() { try { await NextFrame; } finally { heard++; } }
        public async Routine Forever() { while (true) await NextFrame; }
    }
}
