using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Tests;

/// The lines between truck and trailer.
public sealed class TrailerCableTests : GameTest
{
    const float wire = .04f;

    public static TheoryData<string, string> Pairs
    {
        get
        {
            var pairs = new TheoryData<string, string>();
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
        Assert.True(rig.Cables.CablesShown);
        foreach (int side in new[] { 1, -1 })
            foreach (float pitch in new[] { -4f, 4 })
                for (int degrees = 0; degrees <= 170; degrees++)
                {
                    float yaw = side * (85 - Math.Abs(degrees - 85));
                    rig.Turn(yaw, pitch * Math.Abs(yaw) / 85);
                    Game.Run(.04);
                    var (depth, where) = Deepest(rig);
                    Assert.True(depth < .03f, $"{yaw}° {pitch}°: {depth:0.00} m deep, {where}");
                    for (int line = 0; line < 3; line++) Assert.True(rig.Cables.Stretch(line) < rig.Cables.maxStretch * 1.1f, $"{yaw}°: {rig.Cables.Stretch(line)}");
                }
        Assert.False(rig.Cables.Broken);
    }
}
