/*
 * Builds a small centred panel, a dim greeting above the region's name, and plays its entrance
 * when it arrives.
 */
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Says where he is now, behind a border.
sealed class WelcomeSign : Asking
{
    public WelcomeSign(Words region) => Content = new Layer(new Column(
            new Text(D.Welcome, Font.Small).Dim().Whole(), new Text(region, Font.Title).Fits()).Aligned(Align.Center).Pin())
        .Size(468, 76).Looks(Look.Hud);

    public override void Arrive() => this.Appear(grow: 0, rise: -12);
}
