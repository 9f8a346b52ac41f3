namespace Roadmirth.Game.Jobs;

/// The words of the job screens.
static class J
{
    static Words Of(string name) => Words.Of("jobs." + name);

    /// "Apples (18.2t)", with the cargo in the player's language.
    public static Words Load(string cargo, float tons, string format = "0.#") =>
        ((Words)$"{{0}} ({tons.ToString(format, GameHost.Current.Texts.Culture)}t)").With(Words.Fixed(cargo));

    public static readonly Words
        Title = Of("title"), ActiveJob = Of("active"), QuickJobs = Of("quick"), Start = Of("start"), Resume = Of("resume"), LentTruck = Of("lent"), OneLentTruck = Of("lent.one"), NoJobs = Of("none"),
        YourTruck = Of("truck"), NoTruck = Of("failed"), Running = Of("running"), RunningWhy = Of("running.why"), Ok = Words.Of("ok"),
        Recommended = Of("sort.recommended"), HighestPay = Of("sort.pay"), Shortest = Of("sort.distance"), Lightest = Of("sort.weight"), BestPay = Of("sort.rate"),
        NoActive = Of("active.none"), NoActiveWhy = Of("active.none.why"),
        Abandon = Of("abandon"), AbandonAsks = Of("abandon.asks"), AbandonWhy = Of("abandon.why"), Keep = Of("abandon.keep"),
        Undrivable = Of("undrivable"), UndrivableWhy = Of("undrivable.why"), Cancel = Of("cancel"), Try = Of("try"),
        KeyStart = Of("keys.start"), KeyChoose = Of("keys.choose"), KeyPages = Of("keys.pages"), KeyBack = Words.Of("keys.back"),
        Arrived = Of("arrived"), Park = Of("park"), UpTo = Of("park.bonus"), Skip = Of("skip"), SkipShort = Of("skip.short"),
        BackIn = Of("bay.in"), Straighten = Of("bay.straight"), Turn = Of("bay.turn"), Hold = Of("bay.hold"),
        Delivered = Of("delivered"), Pay = Of("reward.pay"), Parked = Of("reward.parked"), Damage = Of("reward.damage"), Total = Of("reward.total"), ToNextLevel = Of("reward.next"), Continue = Words.Of("continue");
}
