namespace Roadmirth.Game.Monetization;

/// The words of store, sales and offers.
static class O
{
    static Words Of(string name) => Words.Of("store." + name);

    public static readonly Words
        Title = Of("title"), Money = Of("money"), Bundles = Of("bundles"), Claim = Of("claim"), Tomorrow = Of("tomorrow"), Owned = Words.Fixed("Owned"), Free = Of("free"), Presents = Of("presents"),
        Extra = Of("extra"), Special = Of("special"), SpecialPercent = Of("special.percent"), Bonus = Of("bonus"), ForAWhile = Of("while"), LimitedOffer = Of("limited"),
        EndsIn = Of("ends"), PetsEndIn = Of("ends.pets"), Pets = Of("pets"), Worth = Of("worth"), Buy = Words.Of("garage.buyIt"), Purchased = Words.Fixed("PURCHASED!"),
        OneTime = Words.Of("ID_PETS_OFFER_ONE_TIME"), Added = Words.Of("ID_OFFER_ADDED"), KeepTruck = Words.Of("ID_OFFER_TRUCK_KEEP"), OwnTruck = Words.Of("ID_OFFER_TRUCK_OWNED"),
        Cash = Words.Of("ID_OFFER_IN_GAME_CASH"), StarterWhy = Words.Of("ID_OFFER_STARTER_SUB"), SaverWhy = Words.Of("ID_OFFER_SAVER_SUB"),
        Play = Words.Of("sibling.play"), SiblingWhy = Words.Of("sibling.why"),
        RateAsks = Words.Of("rate.asks"), RateWhy = Words.Of("rate.why"), RateLater = Words.Of("rate.later"), Rate = Words.Of("rate.rate");
}
