/*
 * Puts forestry machines together from a worksite's plan. Grapple and Processor each make a view,
 * a rig on it and a head cycle that shares the rig's skeleton, and Driven adds the machine that
 * moves the arm between two poses. A processor whose plan has no Pick gets ArmAtRest instead,
 * which poses the arm once. Logs are objects of their own, gathered under one that belongs to the
 * machine.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Forestry machines with their heads, and the logs that these handle.
static class Foresters
{
    public static Thing Grapple(WorksiteRecord.Forester plan)
    {
        var view = Worksites.Look("grapple");
        var rig = new ExcavatorRig(view);
        var (logs, thud) = (new Thing("Logs"), new SoundSource { Clip = SoundClip.Get("sounds/log-drop"), Spatial = 1, Near = 12, Far = 260 });
        // The head calls newLog once for each log when it is set up. The plan needs both From and
        // To here, as the head works out its places from them.
        var head = new GrappleHeadCycle(rig.Skeleton) { newLog = () => logs.Add(Log(view.Model, "U9_Grapple_Log")), from = plan.From!, to = plan.To!, dropSound = thud };
        return Driven(plan, view, rig, head, logs, thud);
    }

    public static Thing Processor(WorksiteRecord.Forester plan)
    {
        var view = Worksites.Look("processor");
        var rig = new ExcavatorRig(view);
        var saw = new SoundSource { Clip = SoundClip.Get("sounds/chain-saw"), Spatial = 1, Near = 14, Far = 420 };
        var dust = new Particles { IsPlaying = false, Life = (.5f, 1.1f), Size = (.06f, .2f), Growth = .3f, Speed = (1, 3), Opening = 45, Radius = .15f, Colour = new(.90f, .78f, .55f), Density = .6f, Rise = -4, Drag = 1.2f };
        var logs = new Thing("Logs");
        var head = new ProcessorHeadCycle(rig.Skeleton)
        {
            newPiece = i => logs.Add(Log(view.Model, $"U9_ProcStem_{i}")), sawSound = saw, sawDust = dust, dropSound = SoundClip.Get("sounds/log-drop"),
        };
        // Saw and dust share one object tied to the head's bone, so both follow the cut wherever
        // the arm goes.
        var cut = new Thing("Cut", saw, dust, new OnBone(rig.Skeleton["Head"], new(0, -Forester.StemDeep, Forester.CutAt))) { Angles = new(90, 0, 0) };
        // Without a place to pick from there is nothing to swing to, so the arm stays in its
        // process pose.
        if (plan.Pick != null) return Driven(plan, view, rig, head, logs, cut);

        var (sounds, heard) = Worksites.Sounds("forester", null, null);
        var pose = plan.Process;
        return Worksites.Standing(new Thing("Processor", [view, new StandsOnGround(), rig, new ArmAtRest { rig = rig, pose = new(pose.X, pose.Y, pose.Z), headTurn = plan.ProcessTurn, sounds = sounds }, head, logs, cut, .. heard]), plan.At);
    }

    static Thing Driven(WorksiteRecord.Forester plan, ModelView view, ExcavatorRig rig, MachineHeadCycle head, params Living[] parts)
    {
        static ProcessorMachineCycle.ArmPose Pose(Vector3 pose) => new(pose.X, pose.Y, pose.Z);
        var (sounds, heard) = Worksites.Sounds("forester", "hydraulics", null);
        // A plan without Pick uses the process pose for both ends, so the arm has no second place
        // to go to.
        var machine = new ProcessorMachineCycle
        {
            rig = rig, cycle = head, sounds = sounds, process = Pose(plan.Process), pick = Pose(plan.Pick ?? plan.Process), lift = plan.Lift,
            processHeadRotation = plan.ProcessTurn, pickHeadRotation = plan.PickTurn, attention = new() { sleepDistance = 400 },
        };
        return Worksites.Standing(new Thing("Forester", [view, new StandsOnGround(), rig, machine, head, .. parts, .. heard]), plan.At);
    }

    /// <summary>
    /// Casts one part of the machine's model as a view of its own, so that a log can lie or fall
    /// apart from the skeleton.
    /// </summary>
    static Thing Log(Model machine, string part) => new(part, new ModelView(Casting.Part(machine, part)) { Reach = 420 });
}

/// Holds a forestry machine's arm still, its head where it works by itself.
[Order(-50)]
sealed class ArmAtRest : Component
{
    public required ExcavatorRig rig { get => field; init; }
    public required ProcessorMachineCycle.ArmPose pose { get; init; }
    public float headTurn { get; init; }
    public MachineSounds sounds { get; init; } = new();

    /// <summary>
    /// The bucket's angle is left as it is, since the head is hung by headTurn. Settle comes before
    /// Hang, so that the head is hung on an arm already in its pose.
    /// </summary>
    protected override void OnStart()
    {
        (rig.swingAngle, rig.boomAngle, rig.stickAngle) = (pose.swing, pose.boom, pose.stick);
        rig.Settle();
        ProcessorMachineCycle.Hang(rig, headTurn);
        sounds.Begin();
    }
}
