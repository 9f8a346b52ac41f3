using Roadmirth.Models;

namespace Roadmirth.Tests.Models;

/// Builds everything there is at every level of detail and looks for what a player would see or a computer would feel.
public class ModelTests
{
    public static TheoryData<string> Names => [.. Fleet.Names, .. Works.Names];

    [Theory, MemberData(nameof(Names))]
    public void Every_model_is_sound(string name)
    {
        var model = Fleet.Knows(name) ? Fleet.Get(name) : Works.Get(name);
        Assert.Equal(model.Joints.Length, model.Joints.DistinctBy(joint => joint.Name).Count());
        int[] budgets = Fleet.Knows(name) ? [42_000, 6_000, 1_700, 850] : [42_000, 6_000, 1_700];
        Assert.Equal(budgets.Length, model.Levels.Length);
        string[] atHome = [.. Riders.Drivers.Skip(1), .. Riders.Companions.Skip(1)]; // one drives, and one comes along
        foreach (var (level, budget) in model.Levels.Zip(budgets))
        {
            Assert.InRange(level.Pieces.Where(piece => !atHome.Contains(model.Joints[piece.Joint].Name)).Sum(piece => piece.Mesh.Triangles), 3, budget);
            foreach (var piece in level.Pieces)
            {
                Assert.InRange(piece.Joint, 0, model.Joints.Length - 1);
                Assert.True(piece.Mesh.Load().Vertices.All(v => float.IsFinite(v.Position.LengthSquared()) && v.Normal.LengthSquared() > .9f), $"{piece.Slot}");
            }
        }
        if (Fleet.Knows(name)) Assert.True(model.Min.Y > -.1f && model.Max.X - model.Min.X < 3.3f, $"{model.Min} to {model.Max}");
    }

    [Fact]
    public void Who_comes_towards_one_has_a_windscreen_from_afar()
    {
        foreach (var name in Fleet.Tractors.Keys.Concat(Fleet.Traffic.Keys))
            Assert.All(Fleet.Get(name).Levels, level => Assert.True(level.Pieces.Any(piece => piece.Slot == Slot.Glass), name));
    }

    [Fact]
    public void Tractors_and_trailers_meet_and_can_be_fitted_out()
    {
        foreach (var name in Fleet.Tractors.Keys)
        {
            var tractor = Fleet.Get(name);
            Assert.Equal(1.2f, tractor.Socket("fifth wheel")!.Value.At.Y, .01);
            Assert.All(["bull bar", "light bar", "flag left", "mirror left", "exhaust", "beacon", "horns", "roof marker", "flag right"], socket => Assert.Contains(tractor.Sockets, s => s.Name.StartsWith(socket)));
            Assert.All(["door left", "steering", "steer 1 left", "wheel 2 right"], joint => Assert.True(tractor.Joint(joint) > 0, $"{name}: {joint}"));
        }
        foreach (var name in Fleet.Trailers.Keys)
        {
            var kingpin = Fleet.Get(name).Socket("kingpin")!.Value.At;
            Assert.True(Vector3.Distance(kingpin, new(0, 1.2f, 0)) < .01f, name);
        }
    }

    [Fact]
    public void Wheels_throw_dirt_at_what_is_behind_them()
    {
        foreach (var name in Fleet.Tractors.Keys.Concat(Fleet.Trailers.Keys))
        {
            var soiled = Fleet.Get(name).Levels[0].Pieces.Where(piece => piece.Joint == 0).SelectMany(piece => piece.Mesh.Load().Vertices).Where(v => v.Light < 0).ToList();
            Assert.True(soiled.Count > 0 && soiled.TrueForAll(v => v.Position.Y < 2), name);
        }
    }

    [Fact]
    public void Vehicles_share_their_wheels()
    {
        var (juniper, heron) = (Fleet.Get("juniper"), Fleet.Get("heron"));
        Assert.Contains(juniper.Levels[0].Pieces, a => heron.Levels[0].Pieces.Any(b => b.Mesh == a.Mesh));
    }

    [Fact]
    public void Every_tractor_has_a_cab_to_sit_in()
    {
        Assert.Equal(Fleet.Tractors.Keys.Order(), Cabins.Names.Order());
        foreach (var name in Cabins.Names)
        {
            var cabin = Cabins.Get(name);
            Assert.InRange(cabin.Levels[0].Pieces.Sum(piece => piece.Mesh.Triangles), 8_000, 24_000);
            Assert.All(["steering", "gear lever", "stalk left", "needle speed", "telltale brake", "Left window"], joint => Assert.True(cabin.Joint(joint) > 0, $"{name}: {joint}"));
            var eye = cabin.Socket("eye")!.Value.At;
            Assert.All(["driver", "screen", "dial rpm", "gear", "gear knob", "windscreen", "pane left"], socket => Assert.NotNull(cabin.Socket(socket)));
            // the dials are in front of the eye, and the windscreen's lower edge below it
            Assert.True(cabin.Socket("dial speed")!.Value.At.Z > eye.Z + .7f && cabin.Socket("windscreen")!.Value.At.Y < eye.Y - .2f, name);
            // daylight comes in, but not everywhere
            var light = cabin.Levels[0].Pieces.SelectMany(piece => piece.Mesh.Load().Vertices).Select(v => v.Light).ToList();
            Assert.True(light.Max() > .5f && light.Min() < .15f, name);
        }
    }
}
