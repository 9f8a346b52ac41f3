/*
 * Lays out the popup with the driver's papers and the bar of the check's progress. The lines and
 * the title are polled from the managers and the controller, so nothing has to be pushed when a
 * job or truck changes. A click goes to CheckpostController, which runs the check and calls
 * ShowProgress, UpdateProgress and HideAll in that order.
 */
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Props;

/// A driver's papers, held out of the window: who he is, what he drives, what he brings where. Below them one sees how far
/// the check has come.
public sealed class CheckpostUI
{
    static readonly Color ink = Look.Asphalt1, faded = new(0x8A7F6C);
    static readonly Skin paper = new(new Paint { Top = new(0xFFF9EC), Bottom = new(0xF3E7CF), Radius = 16, Ink = ink, Shadow = new(6, 20, .28f) });

    public Node progressPanel { get; }
    public Bar progressSlider { get; } = new(new(0x3F8F5A), 6) { Track = new(0x1C1B1F, .12f) };
    public Offer Popup { get; }

    public CheckpostUI()
    {
        progressPanel = new Column(progressSlider).Pad(0, 4, 0, 0);
        var show = new Button(P.Show, OnVerifyButtonClicked).Go();
        HideAll();
        var card = new Column(9, Line(P.Driver, static () => PlayerDataManager.Instance?.PlayerData.playerName), Line(P.Truck, static () => Truck),
            Line(P.Load, static () => Job is { } job ? J.Load(job.cargoDisplayName, job.cargoWeightTons) : null),
            Line(P.Goal, static () => Job is { } job ? Words.Fixed(job.destinationLocationName) : null), progressPanel, new Row(show.Height(44).Grow()).Pad(0, 5, 0, 0));
        Popup = new Offer("profile", P.Papers, P.PapersWhy, show, above: card.Pad(20, 16).Looks(paper));
        // While the check runs, the button and the question give way to the bar; both return when
        // isVerifying falls.
        Popup.Poll(static () => CheckpostController.Instance is { isVerifying: true }, static (popup, isVerifying) =>
        {
            popup.Answer!.Visible = popup.Message.Visible = !isVerifying;
            popup.Title.Words = isVerifying ? P.Checking : P.Papers;
        });
    }

    /// <summary>
    /// Null unless a job is active and has its data; then the lines for load and goal disappear.
    /// </summary>
    static JobRuntimeData? Job => JobRuntimeHandler.Instance is { HasActiveJob: true, ActiveJobData: { } job } ? job : null;
    static string? Truck => VehicleManager.Instance?.ActiveVehicle?.vc?.Thing.Name;

    /// Without a value the whole line is missing.
    static Node Line(Words name, Func<Words?> value)
    {
        var says = new Text("", Font.Strong).In(ink).Fits();
        // Null and empty text both hide the row, so a truck without a name leaves no bare label.
        return new Row(12, new Text(name, Font.Small).In(faded).Whole().Width(104), says.Grow())
            .Poll(value, (line, now) => (says.Words, line.Visible) = (now ?? "", now is { Text: not "" }));
    }

    public void OnVerifyButtonClicked() => CheckpostController.Instance?.OnVerifyClicked();

    public void ShowProgress() => (progressSlider.Value, progressPanel.Visible) = (0, true);
    /// <summary>
    /// The controller adds the frame's time before it divides, so the last value may pass the end:
    /// 4.01 s of 4 give 1.0025, shown as 1.
    /// </summary>
    public void UpdateProgress(float normalizedValue) => progressSlider.Value = Math.Clamp(normalizedValue, 0, 1);
    /// <summary>
    /// Hides just the bar; the controller closes the popup itself, unless another lane still asks.
    /// </summary>
    public void HideAll() => progressPanel.Visible = false;
}
