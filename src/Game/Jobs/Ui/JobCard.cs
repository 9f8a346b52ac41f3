using System.Globalization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// One job as a row: picture, load and way, pay at the end.
public abstract class JobCard : Layer
{
    static readonly Skin look = new(Look.Card.Rest with { Fill = JobPoster.Card }) { Hover = Look.Card.Hover, Chosen = Look.Card.Chosen };

    protected Layer Picture { get; }
    /// What else there is to say stands beside the load.
    protected Layer Note { get; } = new();

    protected JobCard(JobTerms job, string trailerID, int xp)
    {
        Add(new JobLand(job.destinationLocationID).Pin(-7, 0, -18, 0));
        Add(new Row(14,
            Picture = new Layer(JobPictures.Of(job.trailerSkinId, job.cargoDetailID, trailerID) is { } picture ? new Photo(picture).Pin(-5, 18, -5, -3) : new Sign("trailer", 32).In(Look.Cream3).Pin()).Size(106, 66),
            new Column(4,
                new Row(12, new Text(J.Load(job.cargoDisplayName, job.cargoWeightTons), Font.Strong.Figures).Fits().Grow(), Note,
                    new Text(string.Create(CultureInfo.InvariantCulture, $"+{xp} XP"), Font.Small.Figures).Faint().Whole()
                        .Poll(() => Note.Children.Any(static part => part.Visible), static (text, isWarned) => text.Visible = !isWarned), // no room for both
                    new Text(MoneyFormatter.Format(job.payout), Font.Head.Figures).Whole()),
                new Row(8, new Way(job.originLocationName, job.destinationLocationName, gap: 4).Grow(),
                    new Text(UnitFormatter.FormatDistanceFromKm(job.totalDistanceKm, "0.0"), Font.Small.Figures).Faint().Whole())).Grow()));
        if (NightHours.EndsByNight(job)) Picture.Add(new Layer(new Sign("rest", 18).Pin()).Size(28, 28).Looks(Look.Ghost.Round(8)).Pin(end: -5, top: -7));
        this.Pad(7, 0, 18, 0).Height(80).Looks(look);
    }
}
