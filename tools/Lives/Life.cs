using Roadmirth.Game.Shell;

namespace Roadmirth.Lives;

/// One player's life, delivery by delivery, with the game's own offers, boards, pay, levels, dealers, properties and quests. Nobody
/// drives: minutes and litres are the measured ones. Here: his days and his purse.
sealed partial class Life : IDisposable
{
    /// The garage stands near it.
    const string home = "Area_Northfield_Market";
    const double garageMinutes = 6;

    readonly GameHost game;
    readonly Player player;
    readonly VehicleController truck, trailer;
    DateTime now = new(2026, 3, 2, 19, 0, 0, DateTimeKind.Utc);
    double today;

    public Dictionary<string, double> Earned { get; } = [];
    public Dictionary<string, double> Paid { get; } = [];
    public double Hours { get; private set; }
    public int Deliveries { get; private set; }
    public List<(double Hours, string What)> News { get; } = [];
    /// After how many deliveries he was still in debt.
    public int LongestDebt { get; private set; }

    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;
    public static int Money => Wallet.PlayerCurrentMoney;
    public static int Level => PlayerDataManager.Level;

    public Life(Player player, int seed)
    {
        (this.player, game) = (player, new((ulong)seed));
        game.Clock.Source = () => now;
        foreach (string id in Content.All<Simulation.TruckData>().Keys.Concat(Content.All<TrailerData>().Keys)) game.Assets.Register(id, () => new Thing(id));
        FoundationObjects.AddTo(game);
        game.Add(JobTablesObject.New());
        game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobSpawnPointDatabase(), new JobsManager()));
        game.Add(new Thing("Garage", new GarageDatabase()));
        game.Add(new Thing("Session", new GameSessionManager(), new WorldPriceManager(), new DailyQuestManager(), new QuestManager(), new VehicleDamageManager()));
        game.Add(new Thing("Properties", new PropertySystemBootstrap()));
        game.Add(new Thing("Dealer", new TruckGarageManager()));
        truck = game.Add(VehicleFactory.BuildTruck(Content.Get<Simulation.TruckData>("juniper")!, Layers.Player)).Get<VehicleController>()!;
        trailer = game.Add(VehicleFactory.BuildTrailer(Content.Get<TrailerData>("flatbed")!, Layers.Trailer)).Get<VehicleController>()!;
        game.Frame(.02);
        VehicleDamageManager.Instance!.Initialize(truck);
        VehicleDamageManager.Instance.InitializeTrailer(trailer);
        FollowJobs();
        Begin();
        if (player.Only == null) Dream();
    }

    public void Dispose() => game.Dispose();

    /// Until nothing is left to buy, or for so many hours.
    public Life Live(double hours)
    {
        while (Hours < hours && !(player.Only == null && HasEverything))
        {
            if (today >= player.Evening * 60) Sleep();
            Deliver();
            Notice();
        }
        return this;
    }

    int levelSeen = 1;

    /// Beside what he buys: levels that open something, and quests without a time limit.
    void Notice()
    {
        for (; levelSeen < Level; levelSeen++) if (LevelNews.Of(levelSeen + 1).Any()) News.Add((Hours, $"level {levelSeen + 1}"));
        foreach (var quest in QuestNews.Take()) if (quest.rewardAmount > 0) News.Add((Hours, quest.questId));
    }

    void Spend(double minutes)
    {
        now = now.AddMinutes(minutes);
        Hours += minutes / 60;
        today += minutes;
        hour = (hour + minutes * WorldScale.Factor / 60) % 24;
    }

    // ---- His days ----

    /// Until the next evening. He looks after what he owns, then drives.
    void Sleep()
    {
        const double jitter = 1.5;
        Keep();
        now = now.AddHours(24 - today / 60 + game.Random.Between(-1, 1) * jitter);
        today = 0;
        PlayerDataManager.Instance!.PlayerData.hoursSinceLastLogin = 22;
        Spend(garageMinutes);
        Keep();
        if (player.TakesPresents) TakePresents();
        Shop();
    }

    /// Collects, and repairs what is poor.
    void Keep()
    {
        var properties = PropertyManager.Instance;
        properties.UpdateAll(PropertyManager.GetRealSimulationTime());
        foreach (var one in properties.GetOwnedProperties())
        {
            Book("properties", () => properties.Collect(one));
            if (one.maintenanceState >= MaintenanceState.Poor) Book("properties", () => properties.Repair(one));
        }
        if (player.DoesQuests) Book("quests", DailyQuestManager.Instance!.ClaimDailyReward);
    }

    void TakePresents()
    {
        foreach (var item in StoreItems.All)
            if (item.IsMoneyPack || !item.hasPets && Level >= FireRemoteConfig.STARTER_OFFER_MIN_LEVEL) Book("presents", () => item.Take());
    }

    // ---- His purse ----

    int owes;

    /// Whatever it brings or costs.
    void Book(string what, Action act)
    {
        int before = Money;
        act();
        Add(Money >= before ? Earned : Paid, what, Math.Abs(Money - before));
    }

    static void Add(Dictionary<string, double> book, string what, double sum) => book[what] = book.GetValueOrDefault(what) + sum;

    void Pay(string what, int dollars) => Book(what, () => Wallet.SpendMoney(dollars, notify: false));

    /// He begins with nothing but debts.
    public void Owe(int dollars) => Wallet.SpendMoney(Money + dollars, notify: false);

    void CountDebt()
    {
        owes = Money < 0 ? owes + 1 : 0;
        LongestDebt = Math.Max(LongestDebt, owes);
    }
}
