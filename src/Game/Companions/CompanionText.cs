/*
 * Gathers the texts about pets in static fields, so that cards, pop-ups, banners and voice of the
 * interface name a field and not a key. Entries with gaps are completed where they are shown, as
 * in Bond.With(percent), and InGold marks a value inside such a sentence.
 */
namespace Roadmirth.Game.Companions;

/// The words of everything about pets, by their keys in content/texts.
public static class CompanionText
{
    /// <summary>
    /// Goes as it is into the colour tag that InGold writes, so it keeps the # in front. A null
    /// given to InGold leaves the tags with nothing between them.
    /// </summary>
    public const string Gold = "#E5A900";

    /// Stands out in a sentence.
    public static string InGold(object? value) => $"<color={Gold}><b>{value}</b></color>";

    /// <summary>
    /// Puts the prefix before the key: Of("ad.next") asks for "pets.ad.next". Texts whose keys
    /// don't start with "pets." have to be asked for through Words.Of with the whole key.
    /// </summary>
    static Words Of(string name) => Words.Of("pets." + name);

    public static readonly Words
        Pets = Words.Of("ID_PETS"), Hint = Words.Of("ID_PETS_HINT"), ReachLevel = Words.Of("ID_PET_REACH_LEVEL"), ReachLevelWhy = Words.Of("ID_PET_REACH_LEVEL_MSG"), ComingSoon = Words.Of("ID_PET_COMING_SOON"),
        StaysHome = Words.Of("ID_PET_STAYS_HOME"), RidesOnDash = Words.Of("ID_PET_RIDES_DASH"), RidesOnSeat = Words.Of("ID_PET_RIDES_SEAT"),
        RenameTitle = Words.Of("ID_PET_RENAME_TITLE"), NameLimit = Words.Of("ID_PET_NAME_LIMIT"), NameInvalid = Words.Of("ID_PET_NAME_INVALID"), IsYoursName = Words.Of("ID_PET_IS_YOURS_NAME"), Save = Words.Of("ID_SAVE"),
        UnlockHow = Words.Of("ID_PET_UNLOCK_HOW"), NoMoreAds = Words.Of("ID_PET_NO_MORE_ADS"), NoAd = Words.Of("ID_PET_NO_AD"), NoMoney = Words.Of("ID_PET_NOT_ENOUGH_MONEY"), NotPossible = Words.Of("ID_PET_NOT_POSSIBLE"),
        NameLater = Words.Of("ID_PET_HUD_NAME_HINT"), WantsToRide = Words.Of("ID_PET_HUD_RIDE"),
        Riding = Of("riding"), Yours = Of("yours"), Soon = Of("soon"), Rides = Of("rides"), Waits = Of("waits"),
        KeyRename = Of("keys.rename"), Unlock = Of("unlock"), UnlockName = Of("unlock.name"), UnlockAll = Of("unlock.all"), Equip = Of("equip"), Unequip = Of("unequip"), Level = Of("level"), Later = Of("later"), Take = Of("take"),
        Unlocked = Of("unlocked"), SaveAndTake = Of("saveAndTake"), IsYours = Of("isYours"), Bond = Of("bond"), BondOnCard = Of("bond.card"), BondWhole = Of("bond.whole"),
        WatchAd = Of("ad"), NextAd = Of("ad.next"), OneAd = Of("ad.one"), MoreAds = Of("ad.more"), Pay = Of("pay"), PayWhy = Of("pay.why"), WhenWhole = Of("whole"), Or = Of("or"),
        Near = Of("near"), NearWhy = Of("near.why"), WaitsHere = Words.Of("place.Pet"), GetOut = Of("getOut"), Right = Of("right"), Left = Of("left"), Halt = Of("halt"), Follow = Of("follow"), Passed = Of("passed"), Again = Of("again"), Banner = Of("banner"), BannerWhy = Of("banner.why"), Pet = Words.Of("touch.animal.does");
}
