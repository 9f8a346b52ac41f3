using System.Globalization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// A job of a board: with a star when it is special, the time that is left to take it, and a warning when the player's truck
/// is too weak for it.
public sealed class JobItemUI : JobCard
{
    static readonly Font figures = new(13, 18, 600, 0, true);
    readonly Text countdownText = new Text("", figures).Whole();
    bool expired;

    public JobInstance job { get; }
    public Node countdownRoot { get; }
    public Node towWarningRoot { get; }
    /// To take it.
    public string? Left { get; private set; }
    public Signal OnExpired { get; } = new();

    public JobItemUI(JobInstance job) : base(job, job.trailerID, JobRewardCalculator.CalculateForWorldJob(job).xp)
    {
        this.job = job;
        var tows = JobTruckCompatibilityUtility.CheckActivePlayerTruck(job.cargoWeightTons);
        Note.Add(towWarningRoot = new Chip(J.Needs(job.cargoWeightTons) ?? J.Weights(tows), Look.ChipBad, "weight"));
        towWarningRoot.Visible = tows is { hasKnownLimit: true, isCompatible: false };
        Picture.Add(countdownRoot = new Row(5, new Sign("clock", 14), countdownText).Pad(7, 2).Looks(Look.Ghost.Round(8)).Pin(bottom: -6));
        countdownRoot.Visible = job.showCountdown;
        if (job.isSpecialJob) Picture.Add(new Layer(new Sign("star", 18).In(Look.Asphalt1).Pin()).Size(28, 28).Looks(Look.Level.Round(8)).Pin(start: -5, top: -7));
    }

    protected override void OnAttached()
    {
        if (!job.showCountdown) return;
        CentralTimerBroadcaster.Instance?.OnTick.Listen(this, UpdateCountdown);
        UpdateCountdown(QuickJobCooldownManager.GetUnixTime());
    }

    /// Tells once that nobody can take it any more.
    public void UpdateCountdown(long now)
    {
        if (expired) return;
        long left = job.expiryUnix - now;
        expired = left <= 0;
        Left = expired ? null : Shown(left);
        countdownText.Words = Left ?? J.Expired;
        if (expired) OnExpired.Send();
    }

    internal static string Shown(long seconds)
    {
        string minutes = string.Create(CultureInfo.InvariantCulture, $"{seconds / 60 % 60:D2}:{seconds % 60:D2}");
        return seconds < 3600 ? minutes : string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:D2}:{minutes}");
    }
}
