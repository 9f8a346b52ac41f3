namespace Roadmirth.Tests;

public sealed class AnimationTests : GameTest
{
    /// One number that runs from one value to another.
    static AnimationClip Line(float seconds, float from, float to, bool isLoop = false) => new(seconds, isLoop, [[from, 0], [to, 0]]);

    static readonly Repertoire gate = new Repertoire(new Dictionary<string, AnimationClip>
    {
        ["Open"] = Line(1, 90, 90), ["Closing"] = Line(2, 90, 0), ["Wave"] = Line(1, 0, 10, isLoop: true), ["Fast"] = Line(.5f, 0, 20, isLoop: true),
        ["Lamp"] = new(1, true, [[7, 1], [7, 1]]),
    }).Switch("IsClosed", on: "Closing", off: "Open", fade: .5f).Trigger("Hello", "Wave", fade: 0).Mix("Swing", "Speed", (0, "Wave"), (2, "Fast")).Overlay("Light", "Lamp", 1);

    float boom, lamp;

    Animator Build()
    {
        var animator = Game.Add(new Animator(gate, pose => (boom, lamp) = (pose[0], pose[1])));
        Game.Frame(.01);
        return animator;
    }

    [Fact]
    public void It_begins_with_the_first_state_and_a_fade_never_jumps()
    {
        var animator = Build();
        Assert.Equal((90, "Open"), (boom, animator.Current.State));
        animator.Play("Closing", .5f);
        Game.Frame(.01);
        Assert.Equal(44.55, boom, .01);

        animator.CrossFade("Open", .5f);
        float before = boom, step = 0;
        for (int i = 0; i < 40; i++)
        {
            if (i == 15) animator.CrossFade("Closing", .3f, .9f); // in the middle of the other fade
            Game.Frame(.01);
            (step, before) = (Math.Max(step, Math.Abs(boom - before)), boom);
            if (i == 10) Assert.Equal(("Closing", "Open"), (animator.Current.State, animator.Next?.State));
        }
        Assert.InRange(step, .1, 6);
        Game.Run(.2);
        Assert.Equal(("Closing", 2, null), (animator.Current.State, animator.Current.Length, animator.Next));
        Assert.Equal(0, boom, .001);
        Assert.False(animator.Play("Dance") || animator.CrossFade("Dance", 1));
    }

    /// Feet that move by a little more or less than the ground slide.
    [Fact]
    public void A_motion_runs_as_evenly_after_hours_as_at_first()
    {
        var animator = Build();
        animator.Play("Wave", 8000);
        Game.Frame(1 / 60d);
        float before = boom;
        for (int i = 0; i < 30; i++) Game.Frame(1 / 60d);
        Assert.Equal(5, boom - before, .002f);
    }

    [Fact]
    public void Who_comes_into_sight_and_changes_his_mind_does_not_leap()
    {
        bool isSeen = true;
        float farthest = 0;
        var animator = Game.Add(new Animator(gate, pose => farthest = Math.Max(farthest, Math.Abs(pose[0]))) { IsSeen = () => isSeen });
        animator.Play("Closing");
        Game.Frame(.01);
        isSeen = false;
        Game.Run(1.9);
        isSeen = true;
        Game.Frame(.01);
        animator.CrossFade("Open", .5f);
        Game.Run(.5);
        Assert.InRange(farthest, 80, 91);
    }

    [Fact]
    public void Parameters_lead_to_states_and_unknown_ones_do_nothing()
    {
        var animator = Build();
        animator.Set("IsClosed", true);
        animator.Set("IsClosed", true);
        Game.Run(2.1);
        Assert.Equal(0, boom, .001);
        animator.Fire("Hello");
        Assert.Equal("Wave", animator.Current.State);
        animator.Set("Hello", true);
        animator.Set("Mood", 3f);
        Assert.False(animator.Is("Hello"));
        animator.Play("Swing");
        animator.Set("Speed", 1f);
        Assert.Equal(.75f, animator.Current.Length);
        Game.Run(.375, framesPerSecond: 80);
        Assert.Equal(7.5, boom, .01);
        Assert.Equal((true, false, false), (gate.Has("IsClosed", ParameterKind.Bool), gate.Has("IsClosed", ParameterKind.Trigger), gate.Has("Mood", ParameterKind.Float)));
    }

    [Fact]
    public void A_second_layer_covers_its_own_numbers_by_its_weight()
    {
        var animator = Build();
        animator.Layer("Light")!.Weight = .5f;
        Game.Frame(.01);
        Assert.Equal((90, .5f), (boom, lamp));
    }

    [Fact]
    public void Marks_call_methods_once_a_round_and_only_in_their_own_state()
    {
        var animator = Build();
        int calls = 0;
        animator.At("Wave", 0).Listen(animator, () => calls++);
        animator.At("Wave", .5f).Listen(animator, () => calls += 100);
        animator.At("Closing", 1).Listen(animator, () => calls += 10000);
        Game.Run(2);
        Assert.Equal(0, calls);
        animator.Play("Wave");
        Game.Run(2.6);
        Assert.Equal(303, calls);
        animator.Play("Closing");
        Game.Run(7);
        Assert.Equal(10303, calls);
        animator.Enabled = false;
        animator.Play("Wave");
        Game.Run(1);
        Assert.Equal(10303, calls);
    }

    sealed class Order(List<string> pages) : Component
    {
        protected override void OnStart() => Animate(9, _ => pages.Add("tween"));
        protected override void OnUpdate() => pages.Add("update");
        protected override void OnAnimate() => pages.Add("hands");
        protected override void OnLateUpdate() => pages.Add("late");
    }

    [Fact]
    public void Hands_follow_the_bones_after_all_tweens_and_before_late_updates()
    {
        List<string> pages = [];
        Game.Add(new Order(pages));
        Game.Add(new Animator(gate, _ => pages.Add("bones")));
        Game.Frame(.01);
        pages.Clear();
        Game.Frame(.01);
        Assert.Equal(["update", "tween", "bones", "hands", "late"], pages);
    }

    [Fact]
    public void Playing_makes_no_garbage()
    {
        var animator = Build();
        animator.Play("Swing");
        animator.Layer("Light")!.Weight = 1;
        Game.Run(1);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
        {
            if (i % 20 == 0) animator.CrossFade(i % 40 == 0 ? "Wave" : "Swing", .1f);
            Game.Frame(.01);
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200);
    }
}
