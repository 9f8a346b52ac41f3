/*
 * Puts a truck wash around a standing truck and checks its price, what it does to dirt and
 * wetness, the hints for a truck that stands wrong, and the saves made meanwhile. Build places the
 * wash by the truck's own position, so Drive has to come first; a press of F then pays and starts
 * it, and the tests follow its state from there. One test needs no wash and only looks at how dirt
 * changes the truck's materials.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Tests;

/// Water for money, and only for who stands still.
public sealed class WashTests : DriveTest
{
    int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;

    /// Metres that the truck stands past its middle, and to the right of it.
    TruckWash Build(float ahead = 0, float right = 0)
    {
        var wash = new TruckWash { title = "Wash", machine = "Machine" };
        var machine = new Thing("Machine", new ModelView(Works.Get("truck wash")));
        var bay = new Thing("Bay", wash, new Box(6, 5, 18) { IsTrigger = true });
        // The wash is moved and not the truck, hence the minus signs: ahead = 9 puts it 9 m behind
        // the truck.
        Game.Add(new Thing("Region", machine, new Thing("Marks", bay)) { Position = Truck.Thing.ToWorld(new(-right, 0, -ahead)), Rotation = Truck.Thing.WorldRotation });
        Game.Run(1);
        return wash;
    }

    [Fact]
    public void It_washes_whoever_pays_and_stays()
    {
        Drive();
        var wash = Build();
        Handle.vgd!.SetDirt(.8f);
        int money = Money;
        Press(Scan.F);
        // The whole price goes at the press, not at the end of the wash.
        Assert.Equal((true, money - wash.washPrice), (wash.IsWashing, Money));
        RunUntil(() => !wash.IsWashing);
        Assert.Equal(0, Handle.vgd.currentBodyDirt, .01);
        Assert.Equal(.8, Handle.vgd.currentWetness, .1);
        RunUntil(() => wash.state == TruckWash.State.Idle);
        Assert.Equal(TruckWash.State.Idle, wash.state);
    }

    /// Its bumper turned to white paint, and its grille to mud.
    [Fact]
    public void A_muddy_truck_keeps_its_chrome_and_its_dark_grille()
    {
        Drive();
        Handle.vgd!.SetDirt(1);
        var looks = Handle.ve!.exterior!;
        // At full dirt the paint turns dull and takes all of it, while chrome keeps a gloss of at
        // least .85 and the dark parts show no more than .3 of the dirt.
        Assert.InRange(looks[Slot.Chrome].Gloss, .85f, .97f);
        Assert.InRange(looks[Slot.Paint].Gloss, 0, .4f);
        Assert.InRange(looks[Slot.Dark].Dirt, .1f, .3f);
        Assert.Equal(1, looks[Slot.Paint].Dirt);
    }

    /// <summary>
    /// The last case is off both ways, and the side is what he reads about.
    /// </summary>
    [Theory]
    [InlineData(9, 0, "hint.almost")]
    [InlineData(-9, 0, "jobs.bay.deep")]
    [InlineData(0, 1.2f, "jobs.bay.right")]
    [InlineData(2, -1.2f, "jobs.bay.left")]
    public void Who_halts_beside_the_right_place_reads_where_that_is(float ahead, float right, string way)
    {
        Drive();
        Build(ahead, right);
        Assert.Equal(way, Assert.IsType<Offer>(GameUiManager.Instance!.GetPopup(TruckWash.PopupKey)).Message.Words.Text);
    }

    [Fact]
    public void Who_drives_off_or_gets_out_keeps_what_is_left()
    {
        Drive();
        var wash = Build();
        Handle.vgd!.SetDirt(.8f);
        Press(Scan.F);
        RunUntil(() => wash.Progress > .5f);
        Press(Scan.Enter);
        Game.Run(.5);
        Assert.Equal(TruckWash.State.Returning, wash.state);
        // Dirt goes down along with the progress, so a wash left just past half has brought .8 to
        // somewhere around .4.
        Assert.InRange(Handle.vgd.currentBodyDirt, .2f, .6f);
    }

    [Fact]
    public void Killed_in_it_he_has_a_clean_truck_for_his_money()
    {
        var disk = Remember();
        Drive();
        var wash = Build();
        Handle.vgd!.SetDirt(.8f);
        SaveSystem.SaveToDisk();
        // These are taken before the loop because Handle and Money speak of whichever game is open
        // then; first leaves out the saves from before he paid.
        var (money, first, key) = (Money, disk.Past.Count, Handle.vehicleID + TruckLocationSave.VehicleStateKeySuffix);
        Press(Scan.F);
        RunUntil(() => wash.Progress > .5f);
        SaveSystem.SaveToDisk();
        foreach (var moment in disk.Past[first..])
        {
            Game.Dispose();
            Game = new() { Folder = moment };
            FoundationObjects.AddTo(Game);
            // Each save must hold one of two states: the money untouched and the dirt at .8, or
            // the price paid and the dirt at 0. Payment and clean truck therefore have to reach
            // the disk together.
            Assert.Equal(Money == money ? .8f : 0, SaveSystem.GetRecord<VehicleStateData>(key)!.bodyDirt, .01f);
        }
        // Money is now that of the last save, which must have paid; the loop alone would also pass
        // if none of the saves had.
        Assert.Equal(money - wash.washPrice, Money);
    }
}
