using System.Threading.Tasks;

namespace Roadmirth.Lives;

/// What players can afford, and when: tables to read, and at their end whatever isn't as it should be.
sealed class Report(int lives)
{
    const double longest = 80; // hours
    static readonly string[] upkeep = ["fuel", "repairs", "tolls", "washes", "tows"];
    /// At which hour an average player should own each truck, in the dealer's order.
    static readonly double[] due = [2 / 3d, 2.5, 6, 15, 40];
    const double tolerance = .25;

    readonly List<string> faults = [];

    public int Print()
    {
        Trucks();
        Rates();
        Debts();
        Properties();
        Pets();
        Console.WriteLine(faults.Count == 0 ? "\nAll is as it should be." : "\n!! " + string.Join("\n!! ", faults));
        return faults.Count;
    }

    Life[] Live(Player player, double hours = longest, Action<Life>? begin = null)
    {
        var all = new Life[lives];
        Parallel.For(0, lives, new() { MaxDegreeOfParallelism = 4 }, i =>
        {
            using var life = all[i] = new(player, i + 1);
            begin?.Invoke(life);
            life.Live(hours);
        });
        return all;
    }

    void Expect(string what, double value, double least, double most)
    {
        if (!(value >= least && value <= most)) faults.Add($"{what}: {value:0.##}, not {least:0.##} to {most:0.##}");
    }

    // ---- When he buys what ----

    void Trucks()
    {
        Console.WriteLine($"{"hours until he owns the",-34}{string.Concat(TruckCatalogue.All.Select(static truck => $"{truck.displayName,9}"))}{"upkeep",9}{"level",7}");
        var average = Line(Player.Average);
        var hours = HoursOf(average);
        for (int i = 0; i < due.Length; i++) Expect($"hours until the {TruckCatalogue.All[i].displayName}", hours[i], due[i] * (1 - tolerance), due[i] * (1 + tolerance));
        foreach (var player in new[] { Player.Careful, Player.Reckless, Player.Average with { Name = "half an hour a day", Evening = .5 }, Player.Average with { Name = "three hours a day", Evening = 3 },
            Player.Average with { Name = "no quests", DoesQuests = false }, Player.Average with { Name = "no fuel stations, no warehouses", BuysProperties = false }, Player.Average with { Name = "takes what is recommended", Choice = Choice.Recommended },
            Player.Average with { Name = "always the best paid", Choice = Choice.BestPaid }, Player.Average with { Name = "always the shortest", Choice = Choice.Shortest }, Player.Average with { Name = "presents", TakesPresents = true } }) Line(player);
        var films = HoursOf(Line(Player.Average with { Name = "every advert", WatchesFilms = true }));
        for (int i = 0; i < due.Length; i++) Expect($"share of the hours until the {TruckCatalogue.All[i].displayName} for who watches every advert", films[i] / hours[i], 2 / 3d, 1);
        Story(average);
        News(average);
    }

    Life[] Line(Player player)
    {
        var all = Live(player);
        Console.WriteLine($"{player.Name,-34}{string.Concat(HoursOf(all).Select(static hours => $"{hours,9:0.0}"))}{Upkeep(all),9:0.0%}{all.Average(static life => life.Bought[^1].Level),7:0}");
        return all;
    }

    static double[] HoursOf(Life[] all) => [.. TruckCatalogue.All.Select(truck => all.SelectMany(static life => life.Bought).Where(one => one.What == truck.displayName).Select(static one => one.Hours).DefaultIfEmpty(double.NaN).Average())];
    static double Upkeep(Life[] all) => all.Sum(static life => upkeep.Sum(what => life.Paid.GetValueOrDefault(what))) / all.Sum(static life => life.OwnPay);

    void Story(Life[] all)
    {
        Console.WriteLine("\nan average player          hour  after  delivery  level   from    to");
        double last = 0;
        foreach (var thing in all.SelectMany(static life => life.Bought).GroupBy(static one => one.What).OrderBy(static one => one.Average(static x => x.Hours)))
        {
            double hour = thing.Average(static one => one.Hours);
            Console.WriteLine($"{thing.Key,-25}{hour,6:0.0}{hour - last,7:0.0}{thing.Average(static one => one.Deliveries),10:0}{thing.Average(static one => one.Level),7:0}{thing.Min(static one => one.Hours),7:0.0}{thing.Max(static one => one.Hours),6:0.0}");
            last = hour;
        }
        Console.WriteLine($"earned: {Sums(all, static life => life.Earned)}\npaid: {Sums(all, static life => life.Paid)}");
        Console.WriteLine("\nwhat one of them wants next");
        foreach (double hour in (ReadOnlySpan<double>)[0, .5, 1, 1.5, 3, 6, 10, 15, 20, 30, 40])
            if (all[0].Moments.Find(one => one.Hours >= hour) is { } now) Console.WriteLine($"{now.Hours,6:0.0} h  level {now.Level,2}  ${now.Money,-8:#,0}{now.Wish} for ${now.Price:#,0}: {now.Away:0} deliveries");
        Expect("deliveries until the next thing to buy", all.Max(static life => life.Moments.Max(static one => one.Away)), 0, 45);
    }

    /// How long he waited for each thing that he hadn't had before.
    static IEnumerable<(double From, double To, string What)> Waits(Life life)
    {
        double last = 0;
        foreach (var (hour, what) in life.News.Concat(life.Bought.Select(static one => (one.Hours, one.What))).Where(static one => one.Hours <= due[^1]).Append((due[^1], "")).Order())
        {
            yield return (last, hour, what);
            last = hour;
        }
    }

    void News(Life[] all)
    {
        const double evening = 1.5;
        Console.WriteLine("\nwhen one of them met nothing new for an evening");
        foreach (var (from, to, what) in Waits(all[0])) if (to - from > evening) Console.WriteLine($"{from,6:0.0} to {to,4:0.0} h  {what}");
        Expect("hours without anything new", all.Average(static life => Waits(life).Max(static wait => wait.To - wait.From)), 0, 3.5);
    }

    string Sums(Life[] all, Func<Life, Dictionary<string, double>> of) => string.Join(", ",
        from sum in all.SelectMany(of) group sum.Value by sum.Key into one orderby one.Sum() descending select $"{one.Key} {one.Sum() / lives / 1000:0.0}k");

    // ---- What a truck earns, and costs ----

    void Rates()
    {
        const double longEnough = 14; // hours, for sixty deliveries
        Console.WriteLine("\nat level 26        $ a minute  fuel and repairs: careful  average  reckless");
        double last = 0, lent = 0;
        foreach (var (name, vehicle) in TruckCatalogue.All.Select(static truck => (truck.displayName, truck.vehicle)).Prepend(("lent", "")))
        {
            Life[][] all = [.. new[] { Player.Careful, Player.Average, Player.Reckless }.Select(player => Live(player with { Only = vehicle, Level = 26 }, longEnough))];
            double[] shares = [.. all.Select(Share)];
            double rate = all[1].Average(static life => (life.Earned["deliveries"] - upkeep.Sum(what => life.Paid.GetValueOrDefault(what))) / life.Hours / 60);
            Console.WriteLine($"{name,-19}{rate,10:0}{shares[0],27:0.0%}{shares[1],9:0.0%}{shares[2],10:0.0%}");
            if (vehicle == "") lent = rate;
            else Expect($"dollars a minute with the {name}", rate, Math.Max(last, lent * 4 / 3), double.MaxValue);
            last = vehicle == "" ? 0 : rate;
        }
        double careful = Share(Live(Player.Careful, longEnough));
        Console.WriteLine($"a careful driver's first evenings, all own trucks: {careful:0.0%}");
        Expect("percent of a careful driver's pay for fuel and repairs", careful * 100, 5, 10);
    }

    static double Share(Life[] all) => all.Sum(static life => life.Paid.GetValueOrDefault("fuel") + life.Paid.GetValueOrDefault("repairs")) / all.Sum(static life => Math.Max(1, life.OwnPay));

    /// Lent trucks alone must earn him out of whatever he owes.
    void Debts()
    {
        const int owes = 8_000; // a wreck and a dear tank
        Console.WriteLine($"\nwho owes ${owes} and drives lent trucks is out of debt after");
        foreach (var player in new[] { Player.Careful, Player.Average, Player.Reckless, Player.Forgetful })
        {
            var all = Live(player with { Only = "" }, 4, static life => life.Owe(owes));
            Console.WriteLine($"{player.Name,-15}{all.Average(static life => life.LongestDebt + 1),4:0.0} deliveries, at most {all.Max(static life => life.LongestDebt + 1)}");
            Expect($"deliveries out of debt, {player.Name}", all.Max(static life => life.LongestDebt + 1), 1, 12);
        }
    }

    // ---- Others ----

    void Properties()
    {
        Console.WriteLine("\nproperties pay for themselves after so many days");
        foreach (var (name, days) in Payback.All())
        {
            Console.WriteLine($"{name,-25}{days,5:0.0}");
            Expect($"days until {name} is paid back", days, 10, 20);
        }
    }

    void Pets()
    {
        var all = Enumerable.Range(1, lives * 10).Select(static seed => Meetings.Of(Player.Average, seed)).ToArray();
        double near = all.Average(static one => one.Near is > 0 and <= 6 ? 1 : 0), won = all.Average(static one => one.Won is > 0 and <= 25 ? 1 : 0);
        Console.WriteLine($"\na pet within 80 m in the first six drives: {near:0%}; one won after 25: {won:0%}");
        Expect("percent who come near a pet in six drives", near * 100, 90, 100);
        Expect("percent who have won a pet after 25 drives", won * 100, 50, 100);
    }
}
