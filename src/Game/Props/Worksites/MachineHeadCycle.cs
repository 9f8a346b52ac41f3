using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// What a forestry machine's head does with its load. The machine brings it to the load and to where it works.
public abstract class MachineHeadCycle : Component
{
    public virtual bool Ready => false;
    /// It waits to be brought to the next load.
    public virtual bool WorkDone => false;

    /// Once, with the part that the head hangs from. No when it can't work.
    public virtual bool Init(Bone? headFrame, bool drivenByMachine) => false;
    /// Where it has to hang to take the next load, or to lay it down, and how it is turned then: at the machine. Nothing when that never changes.
    public virtual (Vector3 Pin, float Turn)? Next(bool isTaking) => null;
    /// Takes the next load.
    public virtual void Grip() { }
    public virtual void StartWork() { }
    public virtual void Step(float dt) { }

    /// A machine takes care of it.
    protected bool IsDriven => Thing.Up<ProcessorMachineCycle>() is { } machine && machine.Drives(this);
}
