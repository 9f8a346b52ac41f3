namespace Roadmirth.Tests;

/// Everything at once, as a game uses it: three scenes, a wallet that outlives them, a clock that stands still, a parked truck.
public sealed class WholeGameTests : GameTest
{
    [Single(Second.RemovesItsObject, Stays = true)]
    sealed class Purse : Component
    {
        public static Purse? Instance => GameHost.Single<Purse>();
        public Live<int> Money { get; } = new(100);
    }

    /// Washes whoever parks in it, for money, and takes its time.
    sealed class CarWash : Component
    {
        readonly Visitors guests = new(collider => collider.Tag == player);
        public Thing? Brush { get => field.IfAlive; init; }
        public int Washed { get; private set; }

        protected override void OnEnter(Collider other) { if (guests.CameFirst(other)) Wash(); }
        protected override void OnExit(Collider other) { if (guests.LeftLast(other)) StopRoutines(); }

        async Routine Wash()
        {
            await Seconds(2);
            if (Brush != null) await Brush.MoveX(3, 1).ForthAndBack(2);
            if (Purse.Instance is not { } purse) return;
            purse.Money.Now -= 30;
            Washed++;
        }
    }

    static readonly Tag player = new("Player");

    static void Menu(Scene scene) => scene.Add(new Thing("Purse", new Purse()));

    static void Drive(Scene scene)
    {
        var brush = new Thing("Brush") { Position = new(-3, 2, 0) };
        scene.Add(new Thing("Ground", BodyTests.Ground()));
        scene.Add(new Thing("Wash", new Box(8, 5, 16) { IsTrigger = true }, new CarWash { Brush = brush }, brush));
        scene.Add(new Thing("Truck", new Body { Mass = 8000 }, new Box(2.5f, 2, 7) { Centre = new(0, 1, 0) }, new Thing("Bed", new Box(2, 1, 5))
        { Position = new(0, 1, -4), Tag = player }) { Position = new(0, .1f, 60), Tag = player });
    }

    [Fact]
    public void A_player_parks_pauses_pays_and_drives_on()
    {
        Game.Scenes.Register("Splash", scene => scene.Add(new Thing("Logo")));
        Game.Scenes.Register("Menu", Menu);
        Game.Scenes.Register("Game", Drive);
        Game.Scenes.Begin("Splash");
        Game.Run(.1);
        Game.Scenes.Load("Menu");
        Game.Run(.1);
        Game.Scenes.Load("Menu"); // a second purse removes itself
        Game.Run(.1);
        Assert.Single(Game.Scenes.Open[0].Roots, static thing => thing.Name == "Purse");
        Game.Scenes.Load("Game");
        Game.Run(.1);

        var (wash, truck) = (Game.Find<CarWash>()!, Game.Find<Body>()!.Thing);
        truck.Position = new(0, .1f, 0);
        Game.Run(1.5);
        Game.Clock.Scale = 0;
        Game.Run(60);
        Assert.Equal(100, Purse.Instance!.Money.Now);
        Game.Clock.Scale = 1;
        Game.Run(3); // by now the truck sleeps
        Assert.True(truck.Get<Body>()!.IsAsleep);
        Assert.Equal((1, 70), (wash.Washed, Purse.Instance.Money.Now));

        truck.Get<Body>()!.Velocity = new(0, 0, 12);
        Game.Run(3);
        truck.Position = new(0, .1f, 0);
        Game.Run(1);
        Purse.Instance.Thing.Destroy(); // nobody left to pay
        Game.Run(5);
        Assert.Null(Purse.Instance);
        Assert.Equal(1, wash.Washed);
    }
}
