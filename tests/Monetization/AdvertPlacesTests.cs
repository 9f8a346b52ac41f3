using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Xunit.Abstractions;
using Node = Roadmirth.Ui.Node;

namespace Roadmirth.Tests;

/// Every button that offers a film, pressed with everything that may go wrong: none stays dead, none pays twice, and
/// everybody gets back to his game.
public sealed class AdvertPlacesTests(ITestOutputHelper output) : DriveTest
{
    /// Need opens it as if it had never been pressed; then Paid is 0.
    sealed record Place(string Name, Action Need, Func<Node?> Button, Func<double> Paid);

    int rewards;

    static AdMobManager Ads => AdMobManager.Instance!;
    static LocalAds Local => LocalAds.Instance!;
    static GameUiManager Ui => GameUiManager.Instance!;
    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    static bool IsFree => !Ads.IsFullScreenAdShowing && Local.Canvas.Top is not { IsOpen: true } && !GameplayModalPauseManager.Instance.Reasons.Contains("Advert");

    static IEnumerable<Node> Below(Node? node) => node == null ? [] : node.Children.SelectMany(Below).Prepend(node);
    IEnumerable<T> Seen<T>() where T : Node => Game.Stage.Canvases.SelectMany(static view => Below(view.Canvas.Top)).OfType<T>();

    /// False: it is pale. Otherwise it runs until he has his game back, and a late reward has come.
    bool Try(Place place, AdFault fault)
    {
        RunUntil(() => RewardedOffer.IsReady);
        place.Need();
        Local.SetFault(fault);
        Ads.LoadRewarded();
        Game.Run(.6);
        rewards = 0;
        if (place.Button() is not { Reachable: true, Clicked: { } click }) return false;
        click();
        Game.Run(1, 10);
        for (int i = 0; i < 60 && !IsFree; i++) Game.Run(1, 10);
        Game.Run(3, 20);
        return true;
    }

    void TryAll(params ReadOnlySpan<Place> places)
    {
        Ads.OnRewardEarned.Listen(Ads, _ => rewards++);
        Local.SetLimit(false);
        var wrong = new List<string>();
        foreach (var place in places)
            foreach (var fault in Enum.GetValues<AdFault>())
            {
                bool isPressed = Try(place, fault);
                var (paid, isFree, due) = (place.Paid(), IsFree, fault is AdFault.None or AdFault.RewardAfterClose or AdFault.NeverCloses ? 1 : 0);
                bool isRight = isFree && paid == due && rewards == due;
                Local.SetFault(AdFault.None);
                bool isAlive = Try(place, AdFault.None) && place.Paid() == 1 && rewards == 1;
                string line = $"| {place.Name} | {fault} | {(isPressed ? "pressed" : "pale")} | paid {paid} | {(isFree ? "free" : "TRAPPED")} | {(isAlive ? "pays next time" : "DEAD")} |";
                output.WriteLine(line);
                if (!isRight || !isAlive) wrong.Add(line);
            }
        Assert.Empty(wrong);
    }

    static Place Alert(string name, string key, Action need, Func<bool> isPaid, bool isSecond = false) => new(name, () =>
    {
        need();
        Ui.ShowAlert(key, replaceCurrent: true);
    }, () => Ui.Alerts.First(alert => alert.Key == key).Panel is Asking asks ? isSecond ? asks.Second : asks.Answer : null, () => isPaid() ? 1 : 0);

    [Theory, InlineData(true), InlineData(false)]
    public void Whose_foot_stays_on_the_pedal_during_a_film_drives_on_after_it(bool stays)
    {
        Drive();
        RunUntil(() => RewardedOffer.IsReady);
        Game.Input.Press(Scan.W);
        Game.Run(.5);
        Assert.True(new RewardedOffer("Any", "Test", "any").Show(static () => { }));
        Game.Run(1);
        Assert.False(Game.Input[Controls.Accelerate].IsHeld);
        if (!stays) Game.Input.Release(Scan.W);
        Game.Run(16);
        Assert.False(Ads.IsFullScreenAdShowing);
        Assert.Equal(stays, Game.Input[Controls.Accelerate].IsHeld);
    }

    [Fact]
    public void On_the_road()
    {
        Drive();
        GlobalSettings.Instance.adsBelowMoney = int.MaxValue;
        Game.Run(7);
        var (fuel, driver) = (Game.Find<FuelManager>()!, PlayerStatusManager.Instance!);
        bool IsFull() => fuel.GetFuel() > 100;
        bool IsWhole() => Truck.Damage.Amount == 0;
        void Break() => VehicleDamageManager.Instance!.AddDamage(.3f);
        var wash = new TruckWash { title = "Wash", machine = "Machine" };
        Game.Add(new Thing("Region", new Thing("Machine", new ModelView(Works.Get("truck wash"))), new Thing("Marks", new Thing("Bay", wash, new Box(6, 5, 18) { IsTrigger = true })))
            { Position = Truck.Thing.WorldPosition, Rotation = Truck.Thing.WorldRotation });
        var panel = (TruckWashPanel)Ui.Panels.First(static panel => panel.Key == TruckWashPanel.Key).Panel!;
        TryAll(
            Alert("low tank", FuelManager.freeFuelPopupKey, () => fuel.SetFuelAmount(50, true), IsFull),
            Alert("empty tank", FuelManager.fillFuelPopupKey, () => fuel.SetFuelAmount(0, true), IsFull, isSecond: true),
            Alert("hard hit", VehicleDamageManager.freeRepairAlertKey, Break, IsWhole),
            Alert("stalled engine", VehicleEngine.freeRepairAlertKey, Break, IsWhole),
            Alert("tired driver", PlayerStatusManager.skipRestAlertKey, () => driver.SetFatigue(78), () => driver.CurrentFatigue < 1),
            new("wash", () =>
            {
                for (int i = 0; i < 90 && wash.state != TruckWash.State.Idle; i++) Game.Run(1);
                panel.Show(wash);
            }, () => panel.Second, () => wash.IsWashing ? 1 : 0));
    }

    [Theory]
    [InlineData(5000, false, false), InlineData(500, false, true), InlineData(0, true, true)]
    public void Only_who_is_short_of_money_is_offered_a_film(int money, bool isRepairOffered, bool isFuelOffered)
    {
        Drive();
        PlayerEconomyManager.Instance!.AddMoney(money - Money, notify: false, playSound: false);
        RunUntil(() => RewardedOffer.IsReady);
        VehicleDamageManager.Instance!.AddDamage(.3f);
        Ui.ShowAlert(VehicleDamageManager.freeRepairAlertKey, replaceCurrent: true);
        Game.Run(1);
        Assert.Equal(isRepairOffered, ((Asking)Ui.Alerts.First(static alert => alert.Key == VehicleDamageManager.freeRepairAlertKey).Panel!).Answer!.Reachable);
        var fuel = Game.Find<FuelManager>()!;
        fuel.SetFuelAmount(0, true);
        Game.Run(1);
        Assert.Equal((true, isFuelOffered), (fuel.Alerts.Empty.Answer!.Reachable, fuel.Alerts.Empty.Second!.Reachable));
    }

    /// Each screen as its showcase opens it.
    [Theory]
    [InlineData("free-rewards"), InlineData("checkout"), InlineData("pets-unlock"), InlineData("reward-bonus")]
    public void In_the_garage_and_after_a_delivery(string showcase)
    {
        Showcases.All[showcase](Game);
        if (AdMobManager.Instance == null) FilmShowcases.AtHand(Game);
        int before = 0;
        const string cat = "cat_house";
        TryAll(showcase switch
        {
            "free-rewards" => new Place("free money", () =>
            {
                SaveSystem.SetInt("free_reward_ad_claim_count", 0);
                before = Money;
            }, () => Seen<FreeRewardItemUI>().First().ClaimButton, () => (Money - before) / 300d),
            "checkout" => new("discount", () => Game.Find<CartManager>()!.ClearDiscount(), () => Seen<CheckoutDiscountPanel>().First().discountButton, () => Game.Find<CartManager>()!.DiscountAdsWatched),
            "pets-unlock" => new("pet", () =>
            {
                CompanionManager.ResetAll();
                before = CompanionManager.GetBond(cat);
            }, () => Below(Seen<PetUnlockPopup>().First()).OfType<Button>().First(), () => (double)(CompanionManager.GetBond(cat) - before) / CompanionManager.AdBond),
            _ => new("bonus", () =>
            {
                Game.Find<JobCompleteUI>()!.Show(new JobCompletionRewardData { baseMoney = 1000, finalMoney = 1000, xp = 1 }, new JobRuntimeData());
                Game.Run(6);
                before = Money;
            }, () => Seen<Button>().Last(), () => (Money - before) / 500d),
        });
    }

    [Fact]
    public void A_paid_order_is_reported_with_what_each_advert_took_off()
    {
        var services = new LocalServices(Game);
        OutsideServices.Current = services;
        Showcases.All["checkout"](Game);
        var cart = Game.Find<CartManager>()!;
        cart.ClearDiscount();
        for (int i = 0; i < 2; i++) cart.AddDiscountAd();
        string expected = $"original_price={cart.GetTotalPrice()} paid_price={cart.GetPayablePrice()} discount_percent={CartManager.DiscountPercentPerAd} discount_ads_watched=2";
        Assert.True(cart.Checkout());
        Assert.Contains(services.Reports, report => report.EndsWith(expected));
    }

    [Fact]
    public void Whoever_has_delivered_may_go_on_whatever_becomes_of_the_ad()
    {
        Showcases.All["reward-bonus"](Game);
        Game.Folder.Replace("remote.json", """{"ad_unlock_level_end": 1}"""u8.ToArray());
        OutsideServices.Current.Activate();
        int shown = 0;
        Ads.OnInterstitialShown.Listen(Ads, _ => shown++);
        foreach (var fault in Enum.GetValues<AdFault>())
        {
            Local.SetFault(fault);
            Ads.LoadInterstitial();
            Game.Find<JobCompleteUI>()!.Show(new JobCompletionRewardData { baseMoney = 1000, finalMoney = 1000, xp = 1 }, new JobRuntimeData());
            double waited = RunUntil(() => IsFree && Seen<Button>().Any(static button => button.Reachable));
            output.WriteLine($"| delivery | {fault} | goes on after {waited:0} s |");
            Assert.True(waited < 40, $"{fault}: {waited}");
            Local.SetFault(AdFault.None);
            RunUntil(static () => Ads.IsInterstitialReady());
        }
        Assert.Equal(4, shown);
    }
}

/// The same at a border, where the picture is black meanwhile.
public sealed class AdvertBorderTests(ITestOutputHelper output) : WorldTest
{
    [Fact]
    public void Whoever_crosses_a_border_drives_on_whatever_becomes_of_the_ad()
    {
        Drive();
        Game.Run(7);
        Game.Folder.Replace("remote.json", """{"ad_unlock_level_ingame": 1}"""u8.ToArray());
        OutsideServices.Current.Activate();
        int shown = 0;
        AdMobManager.Instance!.OnInterstitialShown.Listen(Game, _ => shown++);
        foreach (var fault in Enum.GetValues<AdFault>())
        {
            RunUntil(static () => AdMobManager.Instance!.IsInterstitialReady());
            LocalAds.Instance!.SetFault(fault);
            AdMobManager.Instance!.LoadInterstitial();
            var post = Game.Find<WorldSpawner>()!.instance!.Named((int)fault % 2 == 0 ? "R1_East" : "R2_West")!;
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition, post.WorldRotation);
            RunUntil(static () => WorldStreamManager.Instance!.IsCrossing);
            double waited = RunUntil(static () => !WorldStreamManager.Instance!.IsCrossing);
            output.WriteLine($"| border | {fault} | drives on after {waited:0} s |");
            Assert.True(waited < 40 && !GameplayModalPauseManager.Instance.IsPaused, $"{fault}: {waited}");
            LocalAds.Instance.SetFault(AdFault.None);
            Game.Run(1);
        }
        Assert.Equal(4, shown);
    }
}
