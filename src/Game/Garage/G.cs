namespace Roadmirth.Game.Garage;

/// The words of the garage's screens.
static class G
{
    static Words Of(string name) => Words.Of("garage." + name);

    public static readonly Words
        Trucks = Of("trucks"), Garages = Of("garages"), Buy = Of("buyIt"), Inside = Of("inside"), Outside = Of("outside"),
        Owned = Words.Fixed("Owned"), DrivingNow = Of("driving"), Full = Of("full"),
        Broken = Of("broken"), Power = Of("stat.power"), Torque = Of("stat.torque"), TopSpeed = Of("stat.speed"), CanPull = Of("stat.pulls"),
        Horses = Words.Fixed("{0} HP ({1:0} kW)"), Newtons = Words.Fixed("{0} Nm @ {1} RPM"),
        BuyTruck = Of("buy"), UseTruck = Of("use"), DriveNow = Of("driveNow"), Stay = Of("stay"),
        Travel = Of("travel"), TravelNeedsTruck = Of("travel.truck"), ForSaleShort = Of("sale"), BoughtThere = Of("there"), DriveThere = Of("drive"), NextDrive = Of("goal"), AfterJob = Of("goal.job"), KeyTravel = Of("keys.travel"),
        KeyTruck = Of("keys.truck"), KeyChoose = Words.Of("jobs.keys.choose"),
        FirstTruck = Of("first"), FirstTruckWhy = Of("first.why"), FirstEarned = Of("first.earned"), CanAfford = Of("first.now"),
        NoBrowser = Words.Of("page.none"), NoMoney = Of("noMoney"), NoMoneyWhy = Of("noMoney.why"), ToJobs = Words.Of("menu.jobs"),
        NoGarage = Of("noGarage"), Place = Of("place"), NoSpace = Of("noSpace"), ForSale = Of("forSale"), AllOwned = Of("forSale.none");
}
