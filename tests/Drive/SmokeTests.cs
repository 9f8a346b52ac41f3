/*
 * Counts and measures the live particles that rise from a truck's two sets of pipes, one smoking
 * under the stock engine and the other under a bigger one. Roll comes first in each test: it puts
 * the truck on the road, gives it a speed and picks the engine. The tests then change damage or
 * throttle, let the game run and compare counts, bursts or densities with what they read before.
 */
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// What comes out of a truck's pipes.
public sealed class SmokeTests : DriveTest
{
    TruckExhaustSmoke Smoke => Truck.Thing.Get<TruckExhaustSmoke>()!;
    int Heavy => Smoke.stacks.Pipes.Sum(pipe => pipe.Live.Length);
    int Stock => Smoke.defaultStacks.Pipes.Sum(pipe => pipe.Live.Length);

    void Roll(int engine, float speed = 10)
    {
        Drive();
        BeginAt(speed);
        Smoke.ApplyEngine(engine);
    }

    [Fact]
    public void A_stock_engine_breathes_and_a_broken_bigger_one_smokes_as_hard_as_it_works()
    {
        Roll(engine: 0);
        Game.Run(2);
        Assert.True(Stock > 0 && Heavy == 0);
        Smoke.ApplyEngine(2);
        Truck.Damage.Amount = .9f;
        Game.Run(2);
        int idle = Heavy;
        Press(Scan.W, 3);
        Assert.True(Smoke.Smoke > .5f && Heavy > idle * 2, $"{idle}, then {Heavy}");
        Assert.Equal(0, Stock);
        // The stopped engine adds nothing more, so the count must reach zero once the last puffs
        // have lived out their time.
        Truck.Powertrain!.Engine.Stop();
        Game.Run(.1);
        Assert.True(Heavy > 0, "what is out fades by itself");
        Game.Run(5);
        Assert.Equal(0, Heavy);
    }

    /// At any frame rate: he presses W, and a dark puff goes up before the engine has done anything.
    [Theory, InlineData(30), InlineData(60), InlineData(144)]
    public void Stepping_on_the_gas_sends_up_one_dark_puff(int rate)
    {
        Roll(engine: 2);
        Game.Run(3);
        Assert.True(Smoke.Burst == 0);
        Assert.True(Step() > .3f);
        Game.Run(1);
        Assert.True(Step() < .3f, "not again at once");

        float Step()
        {
            float most = 0;
            Game.Input.Press(Scan.W);
            // Steps frame by frame for .6 s and keeps the peak, as a burst may rise and fall
            // between two reads: 18 frames at 30 a second, 87 at 144.
            for (int i = 0; i < rate * .6f; i++)
            {
                Game.Frame(1d / rate);
                most = Math.Max(most, Smoke.Burst);
            }
            Game.Input.Release(Scan.W);
            return most;
        }
    }

    [Fact]
    public void A_dark_puff_doesnt_darken_those_before_it()
    {
        Roll(engine: 2);
        Game.Run(2);
        var pipe = Smoke.stacks.Pipes.First();
        float before = pipe.Live[0].Density;
        // Changes what the pipe gives to new puffs; the oldest one must keep the density it was
        // born with.
        pipe.Density = .9f;
        Game.Frame(.02);
        Assert.Equal(before, pipe.Live[0].Density);
    }

    /// From rest at full throttle, as the camera behind him looks at the road ahead: how much of it comes through the thickest smoke.
    [Theory, InlineData(0, .6f, 1), InlineData(.25f, .6f, 1), InlineData(.9f, 0, .5f)]
    public void Who_cares_for_his_truck_sees_through_its_smoke(float damage, float least, float most)
    {
        Roll(engine: 2, speed: 0);
        Truck.Damage.Amount = damage;
        Game.Run(1);
        Game.Input.Press(Scan.W);
        float clear = 1;
        for (int i = 0; i < 80; i++)
        {
            Game.Run(.1);
            Particle[] all = [.. Smoke.stacks.Pipes.SelectMany(static pipe => pipe.Live.ToArray())];
            var eye = Truck.Thing.ToWorld(new(0, 5, -12));
            // Aims one line of sight at each particle and keeps the worst result of the whole 8 s.
            foreach (var one in all) clear = Math.Min(clear, Through(all, eye, Vector3.Normalize(one.Position - eye)));
        }
        Assert.InRange(clear, least, most);

        static float Through(Particle[] all, Vector3 eye, Vector3 way)
        {
            float left = 1;
            // With a way of length 1 the cross product is the particle's distance from the line of
            // sight. Density .5 at half its life takes .5 * 1 * .5 = .25, so three quarters of the
            // light is left.
            foreach (var one in all)
                if (Vector3.Cross(one.Position - eye, way).Length() < one.Size && one.Age / one.Life is var part) left *= 1 - one.Density * Math.Min(1, part * 8) * (1 - part); // as it is drawn
            return left;
        }
    }
}
