using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// Closes a finished job: counts up what it brought, one line after the other, and celebrates every level. The player has
/// it all already; whoever turns the game off here loses nothing.
public sealed class JobCompleteUI : Component
{
    const string pauseReason = "JobCompleteUI";
    const float quiet = .4f;

    readonly CanvasView view = new() { Order = Order.Dialog };
    RewardPage? page;
    readonly RewardedOffer doubleReward = new("JobCompleteDoubleReward", nameof(JobCompleteUI), "double reward");
    Routine sequence;
    bool modalPauseActive;

    public LevelUpPopup? levelUpPopup { get => field.IfAlive; init; }
    public FuelManager? fuelManager { get => field.IfAlive; init; }
    /// Seconds.
    public float fadeDuration { get; init; } = .4f;
    public float sliderFillDuration { get; init; } = 1;
    public float countUpDuration { get; init; } = .8f;
    /// Of the pay, all together.
    public float doubleRewardMultiplier { get; init; } = 1.5f;

    public bool IsShown => page is { IsOpen: true };
    public Canvas Canvas => view.Canvas;

    static CultureInfo Culture => GameHost.Current.Texts.Culture;

    protected override void OnCreated() => Thing.Add(view);
    protected override void OnDisabled() => CloseInvalidRewardScreen();

    public void Show(int moneyEarned, int xpEarned, JobRuntimeData? data) =>
        Show(new JobCompletionRewardData { baseMoney = moneyEarned, finalMoney = moneyEarned, xp = xpEarned }, data);

    /// Experience that nobody has given yet is given now.
    public void Show(JobCompletionRewardData reward, JobRuntimeData? data)
    {
        sequence.Stop();
        page?.Close();
        page = null;
        if (data == null || PlayerLevelManager.Instance == null)
        {
            Game.Log.Error(data == null ? "[JobCompleteUI] JobData is null, cannot show Job Data" : "[JobCompleteUI] PlayerLevelManager is missing. Cannot apply XP reward.");
            CloseInvalidRewardScreen();
            return;
        }
        if (!reward.xpAlreadyGranted) reward.GrantExperience();
        if (!modalPauseActive) GameplayModalPauseManager.Instance.PushPause(pauseReason);
        modalPauseActive = true;
        BackgroundMusicManager.Instance?.PlayContext(BackgroundMusicContext.WinScreen, restartIfSame: false);
        page = view.Canvas.Open(new RewardPage(data, reward, JobTrip.Detour(data.totalDistanceKm), JobTrip.Minutes, JobTrip.Tolls, fuelManager?.GetJobFuelUsed() ?? 0, fadeDuration, Hide));
        Stop();
        ShowTruck(page);
        sequence = Tell(page, reward, QuestNews.Take());
    }

    /// Who is paid on the way into the yard finds his rig standing there afterwards. Who has just got out sits in it again.
    static void Stop()
    {
        if (VehicleManager.Instance?.ActiveVehicle is not { vc: { } truck } driver) return;
        if (driver.IsOnFoot) driver.SpawnFppPlayer();
        truck.Cruise?.IsActive = false;
        truck.LaunchRig(0);
    }

    /// Instead of instruments.
    void ShowTruck(RewardPage page)
    {
        var eye = RewardEye.Open(Game);
        GameUiManager.Instance?.SetGameplayControlsPaused(true);
        page.OnceClosed(() =>
        {
            eye.IfAlive?.Destroy();
            GameUiManager.Instance?.SetGameplayControlsPaused(false);
        });
    }

    async Routine Tell(RewardPage page, JobCompletionRewardData reward, IReadOnlyList<QuestProgress> quests)
    {
        var (levelNow, xpNow, requiredNow) = Now();
        int level = reward.xpAlreadyGranted ? Math.Max(1, reward.previousLevel) : levelNow, inLevel = reward.xpAlreadyGranted ? Math.Max(0, reward.previousXP) : xpNow;
        int required = reward is { xpAlreadyGranted: true, previousXPToNextLevel: > 0 } ? reward.previousXPToNextLevel : requiredNow;
        page.ShowLevel(level, Math.Max(0, required - inLevel), (float)inLevel / required);
        await RealSeconds(fadeDuration);

        await Count(page.MoneyText, reward.baseMoney, Gain);
        await Count(page.XpText, reward.xp, xp => string.Create(Culture, $"+ {xp} XP"));
        if (reward.parkingBonus != 0) await Count(page.ParkingBonusText, reward.parkingBonus, Gain);
        if (reward.penaltyAmount != 0) await Count(page.PenaltyText, reward.penaltyAmount, money => string.Create(Culture, $"- ${money:N0}"));
        await Count(page.TotalText, reward.finalMoney, Gain);
        GameSfxManager.Instance?.PlaySFX(SFXType.MoneyAdd, quiet);
        page.TellQuests(quests);
        int earned = reward.finalMoney + quests.Sum(static quest => quest.rewardAmount) + reward.levelUps.Sum(static level => level.TotalMoneyReward);
        if (Wish.After(earned) is { } wish) page.TellWish(wish, wish.What == Wish.Kind.Quest ? 1 : earned, countUpDuration);

        if (reward.xpAlreadyGranted) await Replay(page, reward, level, inLevel);
        (levelNow, xpNow, requiredNow) = Now();
        page.ShowLevel(levelNow, Math.Max(0, requiredNow - xpNow), (float)xpNow / requiredNow);
        PlayerDataManager.Instance?.SaveDataImmediate();
        await ShowInterstitial();
        page.OfferContinue(reward.baseMoney > 0 && RewardedOffer.IsNeeded ? BonusButton(page, reward) : null);
    }

    /// For who wants them after every delivery: otherwise remote values keep them away.
    async Routine ShowInterstitial()
    {
        bool isClosed = false;
        if (AdMobManager.Instance?.ShowJobCompleteInterstitial(() => isClosed = true) == true) await Until(() => isClosed);
    }

    // ---- Part of the pay once more, for an ad ----

    Button BonusButton(RewardPage page, JobCompletionRewardData reward)
    {
        int bonus = (int)Math.Round((Math.Max(doubleRewardMultiplier, 1) - 1) * (double)reward.baseMoney);
        Button button = null!;
        bool isClaimed = false;
        return button = RewardedOffer.Button(J.Bonus.With(MoneyFormatter.Format(bonus)), () => doubleReward.Show(ApplyDoubleBaseReward), () => !isClaimed && !doubleReward.IsInProgress);

        void ApplyDoubleBaseReward()
        {
            if (isClaimed || bonus < 1) return;
            isClaimed = true;
            PlayerEconomyManager.Instance?.AddMoney(bonus, notify: true, playSound: false);
            PlayerDataManager.Instance?.OnRewardedAdWatched();
            PlayerDataManager.Instance?.SaveDataImmediate();
            if (!page.IsOpen) return; // it came late, and he has gone on
            Count(page.MoneyText, reward.baseMoney, reward.baseMoney += bonus);
            Count(page.TotalText, reward.finalMoney, reward.finalMoney += bonus);
            GameSfxManager.Instance?.PlaySFX(SFXType.MoneyAdd, quiet);
            page.ShowBonusPaid(button);
        }
    }

    void Count(Text text, int from, int to) => text.Animate(countUpDuration, t => text.Words = Gain(Texts.Counted(from, to, t)));

    static (int Level, int Xp, int Required) Now() =>
        PlayerLevelManager.Instance is { } levels ? (levels.GetPlayerLevel(), levels.GetPlayerXP(), Math.Max(1, levels.GetXPToNextLevel())) : (1, 0, 1);

    static string Gain(int money) => string.Create(Culture, $"+ ${money:N0}");

    /// Real time: the game stands still.
    Routine Count(Text text, int to, Func<int, string> say)
    {
        text.Animate(countUpDuration, t => text.Words = say(Texts.Counted(0, to, t)));
        return Pause(countUpDuration);
    }

    async Routine Pause(float seconds) => await RealSeconds(seconds);

    /// Fills the bar level by level, with a card for each that was reached.
    async Routine Replay(RewardPage page, JobCompletionRewardData reward, int level, int inLevel)
    {
        int card = 0;
        for (int left = Math.Max(0, reward.xp); left > 0;)
        {
            int need = PlayerLevelManager.GetXPToNextLevelForLevel(level);
            if (need <= 0) { Game.Log.Warn("[JobCompleteUI] XP required is zero or negative. Stopping granted XP animation."); return; }
            int add = Math.Clamp(need - inLevel, 0, left);
            bool isUp = inLevel + add >= need;
            if (add > 0)
            {
                page.FillTo((float)(inLevel + add) / need, sliderFillDuration);
                await RealSeconds(sliderFillDuration);
            }
            (left, inLevel) = (left - add, inLevel + add);
            if (!isUp) continue;
            (level, inLevel) = (level + 1, 0);
            page.ShowLevel(level, PlayerLevelManager.GetXPToNextLevelForLevel(level), 1);
            if (card < reward.levelUps.Count) await ShowLevelUpResults([reward.levelUps[card++]]);
            page.FillTo(0, 0);
        }
    }

    /// Each waits until the player has closed it.
    public async Routine ShowLevelUpResults(IReadOnlyList<LevelUpResult> levelUps)
    {
        foreach (var result in levelUps)
        {
            levelUpPopup?.Open(result);
            while (levelUpPopup is { IsOpen: true }) await NextFrame;
        }
    }

    /// The player goes on: after a lent truck back to the menu, with his own along the road.
    public void Hide()
    {
        sequence.Stop();
        Release();
        BackgroundMusicManager.Instance?.Stop(4);
        if (GamePlayManager.Instance?.OnJobRewardScreenNext() == false) return;
        page?.Close();
        page = null;
    }

    public void CloseInvalidRewardScreen()
    {
        sequence.Stop();
        page?.Close();
        page = null;
        Release();
    }

    void Release()
    {
        if (modalPauseActive) GameplayModalPauseManager.Instance.PopPause(pauseReason);
        modalPauseActive = false;
    }
}
