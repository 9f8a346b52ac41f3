using Roadmirth.Models;

namespace Roadmirth.Tests.Models;

/// Moves every machine through its whole range: links must not come apart, rods must stay in their barrels.
public class RigTests
{
    /// A ram's two halves as they were drawn: pins at both ends, and how far metal reaches from each.
    sealed class Ram(Model model, Skeleton skeleton, string barrel, string rod)
    {
        readonly Bone from = skeleton[barrel], to = skeleton[rod];
        readonly float tube = Reach(model, barrel, rod), bar = Reach(model, rod, barrel);
        float least = 99, most, askew;

        static float Reach(Model model, string part, string other)
        {
            int joint = model.Joint(part);
            var along = Vector3.Normalize(model.Joints[model.Joint(other)].Pivot - model.Joints[joint].Pivot);
            return model.Levels[0].Pieces.Where(piece => piece.Joint == joint).SelectMany(piece => piece.Mesh.Load().Vertices).Max(v => Vector3.Dot(v.Position, along));
        }

        public void Look()
        {
            var span = to.World - from.World;
            (least, most) = (Math.Min(least, span.Length()), Math.Max(most, span.Length()));
            var drawn = Vector3.Normalize(to.RestAt - from.RestAt);
            askew = Math.Max(askew, Vector3.Distance(from.Out(drawn), Vector3.Normalize(span)) + Vector3.Distance(to.Out(drawn), Vector3.Normalize(span)));
        }

        public void Judge()
        {
            Assert.True(tube + bar - most > .05f, $"{barrel}: the rod comes out");
            Assert.True(least > bar && least > tube, $"{barrel}: too short for its rod");
            Assert.True(askew < .003f, $"{barrel}: bent by {askew}");
        }
    }

    [Fact]
    public void Excavator_stays_in_one_piece_over_its_whole_range()
    {
        var model = Works.Get("excavator");
        var s = new Skeleton(model);
        var rig = new DiggerRig(s);
        Ram[] rams = [.. new[] { "BoomRam*_L", "BoomRam*_R", "StickRam*", "BucketRam*" }
            .Select(name => new Ram(model, s, name.Replace("*", "Barrel"), name.Replace("*", "Rod")))];
        float link = Vector3.Distance(s["BucketRamRod"].World, s["HLink"].World);
        for (float swing = -180; swing <= 180; swing += 120)
            for (float boom = -35; boom <= 40; boom += 15)
                for (float stick = -45; stick <= 60; stick += 15)
                    for (float curl = -55; curl <= 30; curl += 5)
                    {
                        rig.Pose(swing, boom, stick, curl);
                        Assert.True(rig.Gap > 0, $"{boom} {stick} {curl}");
                        Assert.Equal(link, Vector3.Distance(s["BucketRamRod"].World, s["HLink"].World), .001);
                        foreach (var ram in rams) ram.Look();
                    }
        foreach (var ram in rams) ram.Judge();
    }

    [Fact]
    public void Loader_stays_in_one_piece_over_its_whole_range()
    {
        var model = Works.Get("wheel loader");
        var s = new Skeleton(model);
        var rig = new LoaderRig(s);
        Ram[] rams = [.. new[] { "LiftRam*_L", "LiftRam*_R", "TiltRam*_L", "TiltRam*_R" }
            .Select(name => new Ram(model, s, name.Replace("*", "Barrel"), name.Replace("*", "Rod")))];
        for (float arms = -5; arms <= 50; arms += 2.5f)
            for (float curl = -100; curl <= 50; curl += 5)
            {
                rig.Pose(arms, curl, bend: arms - 20);
                Assert.True(rig.Gap > 0, $"{arms} {curl}");
                foreach (var ram in rams) ram.Look();
            }
        foreach (var ram in rams) ram.Judge();
    }
}
