using Roadmirth.Models.Creatures;

namespace Roadmirth.Tests;

/// People and animals whose bones move.
public sealed class CreatureTests : GameTest
{
    (BodyView Body, Animator Animator) Add(string kind)
    {
        var (body, animator) = Figures.Alive(kind, dress: 3);
        Game.Add(new Thing(kind, body, animator));
        Game.Frame(.01);
        return (body, animator);
    }

    internal static List<Vector3> Corners(BodyView body)
    {
        var (mesh, holds) = body.Levels[0];
        return [.. mesh.Load().Vertices.Select((corner, i) => Vector3.Lerp(
            Vector3.Transform(corner.Position, body.Bones[holds[i].Bone]), Vector3.Transform(corner.Position, body.Bones[holds[i].Other]), holds[i].Share / 255f))];
    }

    [Theory, InlineData("slim"), InlineData("medium"), InlineData("stout"), InlineData("cow"), InlineData("horse"), InlineData("sheep"), InlineData("hen"), InlineData("shepherd"), InlineData("husky"), InlineData("house cat")]
    public void Every_motion_keeps_the_body_whole_and_on_the_ground(string kind)
    {
        var (body, animator) = Add(kind);
        var rest = body.Levels[0].Mesh;
        foreach (string state in animator.Repertoire.States)
        {
            animator.CrossFade(state, .2f);
            for (int i = 0; i < 8; i++)
            {
                body.Shown = 0; // somebody looks
                Game.Run(.1 + animator.Repertoire.Length(state) / 8);
                foreach (var corner in Corners(body)) Assert.True(corner.Y > -.12f && corner.Length() < rest.Max.Length() * 1.5f, $"{state}: {corner}");
            }
        }
    }

    [Theory, InlineData("cow"), InlineData("horse"), InlineData("sheep"), InlineData("goat"), InlineData("shepherd"), InlineData("husky")]
    public void From_afar_an_animal_is_as_long_as_from_close_by(string kind)
    {
        const float misses = .15f;
        float Long(SoftMesh body) => body.Mesh.Max.Z - body.Mesh.Min.Z;
        var levels = Add(kind).Body.Levels;
        Assert.All(levels, level => Assert.InRange(Long(level) / Long(levels[0]), 1 - misses, 1 + misses));
    }

    [Fact]
    public void Paws_reach_what_they_scratch_and_wash_and_a_sleeping_dogs_chin_lies_on_them()
    {
        foreach (var (kind, state, isPaw, isGoal, near) in new (string, string, Func<Vector3, bool>, Func<Vector3, bool>, float)[]
        {
            ("shepherd", "Sitting_Groom", static at => at is { X: < 0, Y: < .06f, Z: < -.15f }, static at => at is { X: < 0, Y: > .75f }, .15f), // an ear
            ("house cat", "Sitting_Groom", static at => at is { X: > 0, Y: < .03f, Z: > .05f }, static at => at.Z > .20f, .012f), // her mouth
            ("husky", "Sleep_loop", static at => at is { Y: < .06f, Z: > .15f }, static at => at.Z > .42f, .045f), // his muzzle
        })
        {
            var (body, animator) = Add(kind);
            var rest = body.Levels[0].Mesh.Load().Vertices;
            float nearest = float.MaxValue;
            animator.Play(state);
            for (int i = 0; i < 30; i++)
            {
                body.Shown = 0;
                Game.Run(.1);
                var now = Corners(body);
                var goals = now.Where((_, k) => isGoal(rest[k].Position)).ToList();
                nearest = Math.Min(nearest, now.Where((_, k) => isPaw(rest[k].Position)).Min(paw => goals.Min(goal => Vector3.Distance(paw, goal))));
            }
            Assert.True(nearest < near, $"{kind}, {state}: {nearest:0.000} m away");
        }
    }

    [Fact]
    public void A_walking_foot_stands_still_on_the_ground_and_who_is_not_seen_costs_no_bones()
    {
        var (body, animator) = Add("medium");
        animator.Set("IsWalking", true);
        body.Shown = 0;
        int still = 0;
        var before = Corners(body);
        for (int i = -100; i < 100; i++)
        {
            body.Thing.Position += new Vector3(0, 0, Figures.WalkingSpeed * .01f);
            Game.Frame(.01);
            if (i < 0) { before = Corners(body); continue; }
            var now = Corners(body);
            int lowest = Enumerable.Range(0, now.Count).MinBy(k => now[k].Y);
            if (Math.Abs(now[lowest].Z - before[lowest].Z + Figures.WalkingSpeed * .01f) < .004f) still++;
            before = now;
        }
        Assert.InRange(still, 85, 100);

        body.Shown = -1;
        Game.Run(.3);
        Assert.Equal(before, Corners(body));
    }
}
