/*
 * Reckons pay in two steps that callers join themselves. CalculateQuickJob and CalculateWorldJob
 * multiply the billable distance by the rate and all factors. The matching limit method then
 * flattens large sums and cuts them at a randomly drawn cap. The cap is returned with the pay, so
 * both belong to the same draw and must be kept together.
 */
namespace Roadmirth.Game.Jobs;

/// What is paid, and the most that could have been.
public readonly record struct JobPayoutLimitResult(int payout, int payoutCap);

/// What a job pays: the way times a rate, more for what is heavy, dear or difficult. Large sums grow more slowly.
public static class JobPayoutCalculator
{
    public const float WorldJobMinBillableDistanceKm = 50, QuickJobMinBillableDistanceKm = 40, WorldJobModeMultiplier = 1.2f, QuickJobModeMultiplier = .7f,
        WorldSpecialMultiplier = 1.3f, QuickSpecialMultiplier = 1.2f, MinWeightFactor = 1.25f, MaxWeightFactor = 1.8f, PayoutOverflowRate = .4f;
    public const int PayoutCapStep = 50,
        QuickJobSoftCap = 8000, QuickJobMinPayoutCap = 14000, QuickJobMaxPayoutCap = 16000,
        WorldJobSoftCap = 16000, WorldJobMinPayoutCap = 19000, WorldJobMaxPayoutCap = 21000,
        SpecialWorldJobSoftCap = 20000, SpecialWorldJobMinPayoutCap = 29000, SpecialWorldJobMaxPayoutCap = 31000;

    public static int CalculateQuickJob(float distanceKm, float difficulty, CargoType cargo, float cargoWeightTons, float multiplier, bool isSpecial) =>
        CalculateGrossPay(distanceKm, QuickJobMinBillableDistanceKm, GetRemoteBaseRatePerKm(), difficulty, multiplier, CalculateWeightFactor(cargo, cargoWeightTons),
            isSpecial ? QuickSpecialMultiplier : 1, QuickJobModeMultiplier);

    /// The rate is always the remote one.
    public static int CalculateWorldJob(float distanceKm, float difficulty, CargoType cargo, float cargoWeightTons, float multiplier, bool isSpecial) =>
        CalculateGrossPay(distanceKm, WorldJobMinBillableDistanceKm, GetRemoteBaseRatePerKm(), difficulty, multiplier, CalculateWeightFactor(cargo, cargoWeightTons),
            isSpecial ? WorldSpecialMultiplier : 1, WorldJobModeMultiplier);

    public static int CalculateGrossPay(float distanceKm, float minBillableDistanceKm, float baseRatePerKm, float difficultyMultiplier, float cargoValueMultiplier,
        float weightFactor, float specialMultiplier, float modeMultiplier)
    {
        // Short ways are billed at the minimum: 25 km counts as 40 for a quick job. A factor below
        // 0 is taken as 0 and makes the whole pay 0.
        float pay = Math.Max(Math.Max(distanceKm, 0), Math.Max(minBillableDistanceKm, 0));
        foreach (float factor in (ReadOnlySpan<float>)[baseRatePerKm, difficultyMultiplier, cargoValueMultiplier, weightFactor, specialMultiplier, modeMultiplier])
            pay *= Math.Max(factor, 0);
        return (int)MathF.Round(pay);
    }

    public static float CalculateWeightFactor(CargoType cargo, float cargoWeightTons)
    {
        // Without a usual weight for this cargo the load is measured against itself, which gives
        // the lowest factor.
        float usual = CargoWeightDatabase.Instance?.Get(cargo) is { baseWeightTons: > 0 } config ? config.baseWeightTons : Math.Max(cargoWeightTons, 1);
        // The root dampens the effect of weight. Where 10 t is usual, 22.5 t gives 1.5; anything
        // up to about 15.6 t stays at 1.25, and from 32.4 t on it is 1.8.
        return Math.Clamp(MathF.Sqrt(Math.Max(cargoWeightTons, .01f) / usual), MinWeightFactor, MaxWeightFactor);
    }

    public static JobPayoutLimitResult ApplyQuickJobPayoutLimit(int rawPayout) =>
        ApplyPayoutLimit(rawPayout, QuickJobSoftCap, QuickJobMinPayoutCap, QuickJobMaxPayoutCap);

    public static JobPayoutLimitResult ApplyWorldJobPayoutLimit(int rawPayout, bool isSpecial) => isSpecial
        ? ApplyPayoutLimit(rawPayout, SpecialWorldJobSoftCap, SpecialWorldJobMinPayoutCap, SpecialWorldJobMaxPayoutCap)
        : ApplyPayoutLimit(rawPayout, WorldJobSoftCap, WorldJobMinPayoutCap, WorldJobMaxPayoutCap);

    public static JobPayoutLimitResult ApplyPayoutLimit(int rawPayout, int softCap, int minPayoutCap, int maxPayoutCap)
    {
        // The cap is drawn even when the pay stays far below it, because the result reports it.
        int cap = GetRandomizedCap(minPayoutCap, maxPayoutCap), pay = Math.Max(rawPayout, 0);
        // Only the part above the soft cap is reduced. A quick job worth 20000 pays 8000 + 12000 *
        // .4 = 12800. From 23000 on the sum reaches 14000, the lowest cap, and may be cut.
        if (pay > softCap) pay = softCap + (int)MathF.Round((pay - softCap) * PayoutOverflowRate);
        return new(Math.Min(pay, cap), cap);
    }

    public static int GetRandomizedCap(int minPayoutCap, int maxPayoutCap)
    {
        // Rounds the lower limit up and the upper one down, so that each multiple of 50 drawn lies
        // within both. From 14000 to 16000 these are steps 280 to 320, 41 possible caps. At least
        // one multiple must lie between the limits.
        int low = (minPayoutCap + PayoutCapStep - 1) / PayoutCapStep, high = maxPayoutCap / PayoutCapStep;
        return (low + GameHost.Current.Random.Index(high - low + 1)) * PayoutCapStep;
    }

    public static float GetRemoteBaseRatePerKm() => FireRemoteConfig.REMOTE_BASE_RATE_PER_KM;
}
