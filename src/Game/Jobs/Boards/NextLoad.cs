using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// Whoever stands with his own truck and has no job reads which load he could take next: in a yard, above all where he has just
/// delivered, and wherever he stops on the road, but not in a queue. One key opens the boards, where that load is chosen already.
public sealed class NextLoad : Component
{
    const string key = "NextLoad";
    const float stands = 1, rests = 1, halts = 2.5f; // m/s; seconds, and on the road

    readonly Offer offer = new("cargo", J.Board, J.BoardOffers, new Button(J.Jobs, static () => GameUiManager.Instance?.OpenTownJobs()));
    float since;

    public required VehicleHandler truck { get; init; }

    public UIPanelReference Popup => new(key, offer);

    /// His own truck waits for work.
    public static bool MayChoose => JobRuntimeHandler.Instance is { HasActiveJob: false } && JobPanelUI.CanShowWorldJobs();

    /// The one that the town's board recommends.
    public static (JobInstance Job, float Away)? Find()
    {
        if (JobsManager.Instance is not { } reader || GameSessionManager.Instance?.WorldJobsManager is not { } boards) return null;
        var ways = new YardWays();
        string town = ways.Town;
        reader.SetRegionBoardData(town);
        var jobs = ways.NearFirst(boards.GetJobsByFilter(boards.GetJobsForRegion(town), JobSortMode.Recommended));
        return jobs.Find(JobPanelUI.CanStartJobWithActiveTruck) is { } job ? (job, ways.To(job.originLocationID, job.jobDifficulty) ?? 0) : null;
    }

    protected override void OnUpdate()
    {
        bool isWanted = MayChoose && truck is { IsOnFoot: false, vgd: not { IsInWash: true } }
            && truck is { vc: { Speed: < stands, Input.ReadsPlayer: true, RollGuard.Waits: WaitFor.None, Input.Throttle: < .1f, Flip.IsFlipped: false }, recoveryManager.Alert.IsOpen: false }
            && GameUiManager.Instance is { IsAsking: false, DriverScreen: { Panel.Top: null, Here.Top: var here, Sign.Top: not Asking { Answer: not null } } } && (here == null || here == offer);
        bool isParked = truck.IsHandbrakeApplied() || RoadNavigator.Instance is { IsInYard: true };
        since = isWanted ? since + Clock.Delta : 0;
        if (!isWanted) offer.Close();
        else if (!offer.IsOpen && since > (isParked ? rests : halts) && JobMapRoads.Whole.IsCompleted) Show();
    }

    void Show()
    {
        since = float.NegativeInfinity; // where nothing waits he isn't told again before he has moved
        if (Find() is not var (job, away)) return;
        offer.Title.Words = J.Next.With(MoneyFormatter.Format(job.payout));
        offer.Message.Words = away > 0 ? J.ToTrailer.With(WorldScale.Distance(away)) : Words.Fixed(job.cargoDisplayName);
        GameUiManager.Instance!.ShowPopup(key);
    }
}
