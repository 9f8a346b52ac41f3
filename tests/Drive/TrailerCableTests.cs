/*
 * Folds, couples and pulls away trailers of a CableShowcases.Fold rig and checks the three lines
 * between truck and trailer. Line numbers 0 to 2 are also the values of CableKind, which is how In
 * finds the socket that belongs to a line. A line's points are in the truck's space and the
 * sockets in the trailer's, so both go through world space before they are compared. Lines need
 * game time to move, so each change is followed by a run before anything is read.
 */
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// The lines between truck and trailer.
public sealed class TrailerCableTests : GameTest
{
    public static TheoryData<string, string> Pairs
    {
        get
        {
            var pairs = new TheoryData<string, string>();
            // Pairs every tractor with every trailer. Spaces in a trailer's key become hyphens,
            // and the test hands that spelling to Fold.
            foreach (var truck in Fleet.Tractors.Keys) foreach (var trailer in Fleet.Trailers.Keys) pairs.Add(truck, trailer.Replace(' ', '-'));
            return pairs;
        }
    }

    /// The deepest that any line lies in truck or trailer.
    static (float Depth, string Where) Deepest(CableShowcases.Fold rig)
    {
        var (depth, where) = (0f, "");
        var sockets = rig.Trailer.Get<TrailerCableSockets>()!;
        for (int line = 0; line < 3; line++)
        {
            var points = rig.Cables.Points(line);
            // Leaves out the first and the last stretch, which end at the plugs. Of 10 points it
            // checks the stretches from 1-2 to 7-8, each at four places, so that a box between two
            // points is noticed too.
            for (int i = 1; i < points.Length - 2; i++)
                for (float t = 0; t < 1; t += .25f)
                {
                    var at = Vector3.Lerp(points[i], points[i + 1], t);
                    foreach (var box in rig.Cables.keepOut) Look(at, box, "truck", line, i);
                    foreach (var box in sockets.keepOut) Look(rig.Trailer.ToLocal(rig.Truck.ToWorld(at)), box, "trailer", line, i);
                }
        }
        return (depth, where);

        void Look(Vector3 at, CableKeepOutBox box, string whose, int line, int i)
        {
            // How far the point lies within the box along each axis. The smallest is the way out:
            // .1 for a point at .9 in a box 2 m wide around 0. Outside at least one is negative,
            // and since depth begins at 0 such a point is passed over.
            var inside = box.size / 2 - Vector3.Abs(at - box.center);
            float least = Math.Min(inside.X, Math.Min(inside.Y, inside.Z));
            if (least > depth) (depth, where) = (least, $"line {line} at {i} in the {whose}'s {box}");
        }
    }

    [Theory, MemberData(nameof(Pairs))]
    public void Lines_reach_a_folded_trailer_and_run_through_nothing(string truck, string trailer)
    {
        var rig = new CableShowcases.Fold(Game, truck, trailer);
        Game.Run(.5);
        Assert.True(rig.Cables.CablesShown, $"No LineSockets in the model of {trailer}, or no PlugPanel in that of {truck}");
        foreach (int side in new[] { 1, -1 })
            foreach (float pitch in new[] { -4f, 4 })
                for (int degrees = 0; degrees <= 170; degrees++)
                {
                    // Folds and opens again in one sweep: 0 degrees at the start, 85 in the
                    // middle, 0 at 170. The pitch grows along with it and is full at 85.
                    float yaw = side * (85 - Math.Abs(degrees - 85));
                    rig.Turn(yaw, pitch * Math.Abs(yaw) / 85);
                    // One degree in .04 s, so the lines have to follow a turn of 25 degrees a
                    // second.
                    Game.Run(.04);
                    var (depth, where) = Deepest(rig);
                    Assert.True(depth < .03f, $"{yaw}° {pitch}°: {depth:0.00} m deep, {where}");
                    for (int line = 0; line < 3; line++) Assert.True(rig.Cables.Stretch(line) < rig.Cables.maxStretch * 1.1f, $"{yaw}°: {rig.Cables.Stretch(line)}");
                }
        Assert.False(rig.Cables.Broken);
    }

    /// Coupled behind the loading screen, or before his eyes.
    [Fact]
    public void A_trailer_that_hangs_there_has_its_lines_and_one_that_he_couples_gets_them_one_by_one()
    {
        var rig = new CableShowcases.Fold(Game, "juniper", "box");
        var (cables, hitch) = (rig.Cables, rig.Truck.Get<Hitch>()!);
        // After a single frame the three are plugged in, as this trailer was there from the start.
        Game.Frame(.02);
        Assert.Equal((true, 3), (cables.CablesShown, In()));
        Assert.False(cables.View.IsShown(cables.View.Model.Joint(Chassis.StowedLines)));

        // Otherwise the hitch could couple again by itself, with the trailer still in its place;
        // from here the test says when.
        hitch.AttachOnEnter = false;
        hitch.Detach();
        Game.Run(.4);
        Assert.True(cables.CablesShown && In() == 0, "on their way back");
        hitch.Attach();
        Game.Run(.2);
        Assert.True(In() is 0 or 1, "they turn round where they are");
        Game.Run(1);
        Assert.Equal(3, In());

        hitch.Detach();
        Game.Run(1.2);
        Assert.False(cables.CablesShown);
        // What is stowed on the truck shows when the lines don't, so they are never seen twice.
        Assert.True(cables.View.IsShown(cables.View.Model.Joint(Chassis.StowedLines)));
        Game.Run(1); // until the trailer stands
        hitch.Attach();
        Game.Run(.75);
        // One is in after .75 s and all three after 1.1 s, so they start one after another.
        Assert.Equal(1, In());
        Game.Run(.35);
        Assert.Equal(3, In());

        var cover = Game.Add(new ScreenFadeController());
        hitch.Detach();
        Game.Run(.3);
        // With the screen fully covered, .05 s is enough either way, where it took about a second
        // in sight.
        cover.SetFadeImmediate(1);
        Game.Run(.05);
        Assert.False(cables.CablesShown, "behind a cover nothing is on its way");
        Game.Run(1);
        hitch.Attach();
        Game.Run(.05);
        Assert.Equal(3, In());

        int In()
        {
            int count = 0;
            // A line counts as plugged in when its last point is within 1 cm of its own socket.
            for (int line = 0; line < 3; line++)
                if (Vector3.Distance(rig.Truck.ToWorld(cables.Points(line)[^1]), rig.Trailer.ToWorld(rig.Trailer.Get<TrailerCableSockets>()!.Get((TrailerCables.CableKind)line)!.Value.At)) < .01f) count++;
            return count;
        }
    }

    [Fact]
    public void Lines_sleep_once_all_is_calm_and_wake_when_the_trailer_turns()
    {
        var rig = new CableShowcases.Fold(Game, "tern", "tanker");
        RunUntil(() => rig.Cables.Asleep);
        Assert.True(Game.Clock.Now < 8);
        rig.Turn(3);
        Game.Run(.05);
        Assert.False(rig.Cables.Asleep);
    }

    [Fact]
    public void Lines_snap_only_when_the_trailer_stays_too_far_away()
    {
        var rig = new CableShowcases.Fold(Game, "juniper", "box");
        var there = rig.Trailer.Get<TrailerCableSockets>()!; // a dolly's own, which nothing holds at the hitch
        // The lines now follow these sockets instead of the trailer's. The dolly starts where the
        // trailer stands, so nothing is pulled yet.
        var dolly = Game.Add(new Thing("Dolly", rig.Cables.fixedSockets = new TrailerCableSockets { emergency = there.emergency, service = there.service, electrical = there.electrical }));
        var home = dolly.Position = rig.Trailer.Position;
        int heard = 0;
        rig.Cables.CablesBroken.Listen(Game, () => heard++);
        Game.Run(.5);
        // Too far for .1 s is forgiven, for .25 s it is not. The return home in between keeps the
        // two from adding up.
        Away(.1);
        Assert.False(rig.Cables.Broken);
        dolly.Position = home;
        Game.Run(.3);
        Away(.25);
        Assert.Equal((true, 1), (rig.Cables.Broken, heard));
        Game.Run(.5);
        Assert.False(rig.Cables.CablesShown);

        void Away(double seconds)
        {
            // The length at which a closed line breaks, plus the leads at both ends. Measured from
            // home, so a second call doesn't go farther than the first.
            dolly.Position = home - new Vector3(0, 0, rig.Cables.closedLength * rig.Cables.breakStretch + 2 * rig.Cables.leadLength);
            Game.Run(seconds);
        }
    }
}
