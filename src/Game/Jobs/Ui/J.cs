using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The words of the job screens.
static class J
{
    static Words Of(string name) => Words.Of("jobs." + name);
    static readonly Words needs = Of("needs");

    /// "Apples (18.2t)", with the cargo in the player's language.
    public static Words Load(string cargo, float tons, string format = "0.#") =>
        ((Words)$"{{0}} ({tons.ToString(format, GameHost.Current.Texts.Culture)}{UnitFormatter.TonSign})").With(Words.Fixed(cargo));

    public static readonly Words
        Title = Of("title"), ActiveJob = Of("active"), QuickJobs = Of("quick"), Start = Of("start"), Starts = Of("starts"), StartsTomorrow = Of("starts.tomorrow"), Tomorrow = Of("tomorrow"), Evening = Of("evening"), Later = Of("later"), Resume = Of("resume"), LentTruck = Of("lent"), OneLentTruck = Of("lent.one"), NoJobs = Of("none"),
        YourTruck = Of("truck"), YourLentTruck = Of("truck.lent"), NoTruck = Of("failed"), Running = Of("running"), RunningWhy = Of("running.why"), Ok = Words.Of("ok"),
        Recommended = Of("sort.recommended"), HighestPay = Of("sort.pay"), Shortest = Of("sort.distance"), Lightest = Of("sort.weight"), BestPay = Of("sort.rate"),
        Career = Of("career"), Board = Of("board"), OwnJobs = Of("own"), OneOwnJob = Of("own.one"), OwnTruckPays = Of("own.pays"), OwnTruckNeeded = Of("own.special"), PullsUpTo = Of("pulls"), ToTrailer = Of("away"), OverLimit = Of("heavy"), Expired = Of("expired"), Special = Of("special"), Ends = Of("ends"),
        TruckNeeded = Of("truck.needed"), TruckNeededWhy = Of("truck.needed.why"), BoardEmpty = Of("board.empty"), TownEmptyWhy = Of("town.empty.why"),
        BoardOffers = Of("board.offers"), Read = Of("board.read"), Next = Of("next"), Jobs = Words.Of("menu.jobs"), KeyTown = Of("keys.town"), Delivery = Of("delivery"), DropFirst = Of("drop"), DropFirstWhy = Of("drop.why"), Ended = Of("ended"),
        NoActive = Of("active.none"), NoActiveWhy = Of("active.none.why"),
        Abandon = Of("abandon"), AbandonAsks = Of("abandon.asks"), AbandonWhy = Of("abandon.why"), AbandonLent = Of("abandon.why.lent"), Keep = Of("abandon.keep"),
        Undrivable = Of("undrivable"), UndrivableWhy = Of("undrivable.why"), Cancel = Of("cancel"), Try = Of("try"),
        KeyStart = Of("keys.start"), KeyChoose = Of("keys.choose"), KeyPages = Of("keys.pages"), KeyBack = Words.Of("keys.back"),
        Arrived = Of("arrived"), Park = Of("park"), UpTo = Of("park.bonus"), Skip = Of("skip"), SkipShort = Of("skip.short"),
        BackIn = Of("bay.in"), PastIt = Of("bay.past"), Straighten = Of("bay.straight"), Turn = Of("bay.turn"), Hold = Of("bay.hold"), Steers = Of("bay.led"), Own = Of("bay.own"), Line = Of("bay.line"), ToHalt = Of("bay.halt"), Stop = Of("bay.stop"),
        NotYet = Words.Of("hint.almost"), TooDeep = Of("bay.deep"), TooLeft = Of("bay.left"), TooRight = Of("bay.right"), Again = Of("bay.again"),
        Delivered = Of("delivered"), Detour = Of("reward.detour"), Pay = Of("reward.pay"), Parked = Of("reward.parked"), ParkedByHand = Of("reward.own"), ParkedAtOnce = Of("reward.own.once"), Damage = Of("reward.damage"), Unharmed = Of("reward.unharmed"), Total = Of("reward.total"), ToNextLevel = Of("reward.next"), Bonus = Of("reward.bonus"), BonusPaid = Of("reward.bonus.paid"), Continue = Words.Of("continue");

    /// In the order of JobSortMode.
    public static Words[] SortModes => [Recommended, HighestPay, Shortest, Lightest, BestPay.With(UnitFormatter.DistanceSign)];

    /// The load's, and the most that the truck can tow.
    public static string Weights(TruckTowCompatibilityResult tows) => string.Create(GameHost.Current.Texts.Culture, $"{tows.cargoWeightTons:0.#}t / {tows.maxTowWeightTons:0.#}t");

    /// The cheapest truck that pulls so much; nothing when none does.
    public static Words? Needs(float tons) => Garage.TruckCatalogue.All.Where(truck => truck.maxTowWeightTons >= tons).MinBy(static truck => truck.price) is { } truck ? needs.With(truck.ShownName) : null;

    /// How far it is, or still is once he is on the way.
    public static string Distance(JobRuntimeData job) =>
        job.distanceLeftKm is { } left ? UnitFormatter.FormatDistanceFromKm(left, "0.0") : UnitFormatter.FormatDistanceFromKm(job.totalDistanceKm, "0");

    /// What a driver reads of the job that he has.
    public static Words Named(JobTerms job) => IsNamedByLoad(job) ? Delivery.With(Words.Fixed(job.cargoDisplayName)) : Words.Fixed(job.jobTitle);
    /// The same for his desktop.
    public static string Named(JobTerms job, Localisation texts) => IsNamedByLoad(job) ? string.Format(texts.Culture, texts.Get("jobs.delivery"), texts.Get(job.cargoDisplayName)) : texts.Get(job.jobTitle);
    static bool IsNamedByLoad(JobTerms job) => job.jobTitle == $"{job.cargoDisplayName} Delivery";
}
