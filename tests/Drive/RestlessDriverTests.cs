/*
 * Plays random evenings at the wheel and checks that leaving the game loses nothing. A seed fixes
 * the whole run, so a failing one can be played again. Each evening Act does up to four random
 * things, Now takes a picture of the rig, the game is left in one of three ways, and a second
 * picture is compared with the first. GetBack brings the driver to the road and parks him before a
 * picture that is compared in full, because a rolling truck would differ by itself.
 */
using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// Somebody at the wheel who does anything, and leaves the game in the middle of it: for the garage, by closing its window, or as
/// the power fails. He always gets back to the road, and finds everything as he left it.
public sealed class RestlessDriverTests : WorldTest
{
    /// <summary>
    /// A key that serves several controls is in here once for each of them, and is picked that much
    /// more often.
    /// </summary>
    static readonly Scan[] keys = [.. Controls.All.SelectMany(static control => control.Keys).Select(static press => press.Key)];

    /// More of them by hand: ROADMIRTH_RESTLESS=100 ./test --filter RestlessDriver
    public static TheoryData<ulong> Drivers =>
        [.. Enumerable.Range(1, int.Parse(System.Environment.GetEnvironmentVariable("ROADMIRTH_RESTLESS") ?? "1", CultureInfo.InvariantCulture)).Select(seed => (ulong)seed)];

    sealed record Left(string Truck, string? Trailer, Vector3 At, float Litres, float Damage, int Money, string? Job);

    /// <summary>
    /// The place is taken relative to the world's root, so that it can be compared across two
    /// sessions. Trailer and Job are null when there is none.
    /// </summary>
    Left Now() => new(Handle.vehicleID, Truck.Hitch!.Trailer?.Thing.Name, WorldFrame.root!.ToLocal(Truck.Body.Position), Truck.Tank!.Amount, Truck.Damage.Amount,
        PlayerEconomyManager.Instance!.PlayerCurrentMoney, JobRuntimeHandler.Instance!.ActiveJobData?.jobID);

    [Theory, MemberData(nameof(Drivers))]
    public void Whatever_he_does_he_finds_everything_as_he_left_it(ulong seed)
    {
        const int evenings = 8;
        var chance = new Chance(seed);
        Drive();
        for (int evening = 0; evening < evenings; evening++)
        {
            string did = "";
            for (int i = 0; i < 4; i++)
            {
                // While something covers the road or carries the truck he does nothing, and the
                // round only lets time pass.
                if (IsFree) did += Act(chance) + ", ";
                Game.Run(chance.Between(0, 1.5f));
            }
            bool isCalm = chance.Index(2) == 0; // else he leaves in the middle of it
            if (isCalm) GetBack(did);
            var left = Now();
            // A 0 means the garage only while he is free; otherwise it falls to the next case and
            // closes the window. So the window comes up more often when he leaves in the middle of
            // something.
            switch (chance.Index(3))
            {
                case 0 when IsFree: did += "garage"; BackToMenu(); Go(); break;
                case 0 or 1: did += "window"; NextDay(); break;
                default:
                    did += "power cut";
                    // The files are taken over before the old game is disposed, and the new one
                    // starts from them.
                    SaveSystem.SaveToDisk();
                    var disk = Disk.With(((MemoryFolder)Game.Folder).Files);
                    Game.Dispose();
                    Game = new() { Folder = disk };
                    Drive();
                    break;
            }
            GetBack(did);
            var found = Now();
            // After a sudden leave only truck and job are held against the first picture; the rest
            // is copied from what was found and so equals itself.
            if (!isCalm) left = found with { Truck = left.Truck, Job = left.Job }; // a tow or a border may have been behind him or not
            // Place, litres and damage are first set equal, so that the record's own equality
            // covers truck, trailer, money and job exactly. Then the three are compared with some
            // leeway: 200.4 litres left and 199.8 found will pass.
            Assert.True(left with { At = found.At, Litres = found.Litres, Damage = found.Damage } == found && Vector3.Distance(left.At, found.At) < 2
                && Math.Abs(left.Litres - found.Litres) < 1 && Math.Abs(left.Damage - found.Damage) < .01f, $"{did}:\n{left}\n{found}");
            Assert.True(Game.Log.Errors.Count == 0, $"{did}: {string.Join('\n', Game.Log.Errors)}");
        }
    }

    /// Nothing covers the road or asks, and nobody carries his truck.
    bool IsFree => IsDriving && !Streams.IsCrossing && !GameplayModalPauseManager.Instance.IsPaused && !GameUiManager.Instance!.HasQuestion
        && ScreenFadeController.Instance is { Alpha: 0 } && VehicleRecoveryManager.Instance is { IsRecovering: false } && PlayerStatusManager.Instance is { IsResting: false };

    /// <summary>
    /// Cases whose condition fails fall on to the next that fits: a 5 with a job running tries the
    /// trailer, and a 5 or 6 on foot or already coupled ends with two random keys. The text
    /// returned names the deed in a failure message.
    /// </summary>
    string Act(Chance chance)
    {
        switch (chance.Index(9))
        {
            case 0: PlayerStatusManager.Instance!.RestNow(); return "sleeps";
            case 1: Press(Scan.Enter); return "gets out or in";
            case 2:
                VehicleRecoveryManager.Instance!.ShowHideRecoveryToGaragePanel(isForced: false);
                Press(Scan.Enter);
                return "is towed";
            case 3: return Stop<WorldLoaderCheckpoint>(chance);
            case 4: return Stop<ServiceGarage>(chance);
            case 5 when !JobRuntimeHandler.Instance!.HasActiveJob:
                JobRuntimeHandler.Instance.StartWorldJob(new()
                {
                    jobID = "restless", cargoDetailID = "planks", cargoType = CargoType.Planks, cargoWeightTons = 12, payout = 5000, totalDistanceKm = 100,
                    originLocationID = "Area_Northfield_Sawmill", destinationLocationID = "Area_Saltmere_Port",
                });
                return "takes a job";
            // The truck is set so that its hitch meets the trailer's origin: with the hitch at Z =
            // -3 it stands 3 ahead of it, facing the same way.
            case 5 or 6 when !Handle.IsOnFoot && !Truck.Hitch!.IsAttached && Game.Find<Trailer>() is { } trailer:
                (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (trailer.Thing.WorldPosition - trailer.Thing.Forward * Truck.Hitch.At.Z, trailer.Thing.WorldRotation);
                return $"backs under {trailer.Thing.Name}";
            default:
                Scan[] held = [chance.Pick(keys), chance.Pick(keys)];
                foreach (var key in held) Game.Input.Press(key);
                Game.Run(chance.Between(0, 1));
                foreach (var key in held) Game.Input.Release(key);
                return string.Join('+', held);
        }
    }

    string Stop<T>(Chance chance) where T : Component
    {
        var all = new List<T>();
        Game.All(all);
        var place = chance.Pick(all).Thing;
        VehicleRecoveryManager.Instance!.ResetPositionToPose(place.WorldPosition, place.WorldRotation);
        Game.Run(.5);
        Press(Scan.F);
        return $"stops at {place.Name}";
    }

    /// Back, or Enter where there is no way back, leads to the road from everywhere. Then he parks.
    void GetBack(string did)
    {
        const int tries = 30;
        // The road must be free at three checks in a row, a second apart, as a fade or a tow may
        // begin just after one of them. Anything in the way sets the count back to 0.
        for (int i = 0, calm = 0; calm < 3; i++)
        {
            Assert.True(i < tries, $"{did}: {string.Join(' ', GameplayModalPauseManager.Instance.Reasons)}");
            calm = IsFree ? calm + 1 : 0;
            if (GameplayModalPauseManager.Instance.IsPaused || GameUiManager.Instance!.HasQuestion) Press(VehicleRecoveryManager.Instance!.Panel.IsOpen ? Scan.Enter : Scan.Escape);
            Game.Run(1);
        }
        if (Handle.IsOnFoot) Handle.SpawnFppPlayer();
        Assert.Equal((1, true, false), (Game.Clock.Scale, GameUiManager.Instance!.GameControllerCanvas.Visible, Truck.Body.IsKinematic));
        // Engine off and brake on, then two seconds to settle, so that place and fuel hardly
        // change between the pictures.
        Truck.Powertrain!.Engine.Stop();
        Truck.Brakes.Handbrake = 1;
        Game.Run(2);
    }
}
