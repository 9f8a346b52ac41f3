/*
 * Tints the four edges of the picture red and lets them fade over the seconds given to Show,
 * without taking keys from the drive. Two static builders beside it make the alert that offers a
 * repair for a watched ad, and its button.
 */
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// After a blow the picture's rim is red for a moment. The road stays free.
public sealed class HardHit : Screen
{
    static readonly Color ink = new(0xD9402E, .85f), gone = new(0xD9402E, 0);

    public HardHit()
    {
        Modal = false;
        Alpha = 0;
        Behind = new Rim();
    }

    public override bool Press(Key key) => false;
    public override void Arrive() => TakesInput = false;

    /// <summary>
    /// The square keeps the red strong at first: halfway Alpha is still .75, at the end 0. Still()
    /// ends a running fade, so another blow starts afresh.
    /// </summary>
    public void Show(float seconds) => this.Still().Animate(seconds, t => Alpha = 1 - t * t, ease: Ease.Linear);

    public static Button RepairButton() => RewardedOffer.Button(D.RepairGo, static () => VehicleDamageManager.Instance?.TryWatchAdAndRepairVehicle());
    public static AlertScreen Alert() =>
        RewardedOffer.Promising(new("wrench", Words.Of("hit.title"), Words.Of("hit.free"), AlertPriority.High, RepairButton()) { Stays = VehicleDamageManager.freeRepairPopupAutoCloseTime });

    sealed class Rim : Drawn
    {
        protected override void Draw(Pen pen)
        {
            var (width, height) = (Place.Width, Place.Height);
            // Taken from the height for the sides too, so that the rim is equally deep all round.
            float deep = height * .2f;
            pen.Box(new(0, 0, width, deep), new() { Top = ink, Bottom = gone });
            pen.Box(new(0, height - deep, width, deep), new() { Top = gone, Bottom = ink });
            pen.Across(new(0, 0, deep, height), 0, ink, gone);
            pen.Across(new(width - deep, 0, deep, height), 0, gone, ink);
        }
    }
}
