using Roadmirth.Models;

namespace Roadmirth.Game.Props;

/// Poses a machine's model from a few numbers that others set, or that somebody tries out on its page. Its rest pose is that
/// of the model, upright and unposed, however the machine stands.
public abstract class MachineRig(ModelView view) : Component
{
    protected ModelView View { get; } = view;
    public Skeleton Skeleton { get; private set; } = new(view.Model);
    protected bool ready { get; private set; }

    /// All that a pose follows from.
    protected abstract Vector4 Angles { get; }
    Vector4 applied;

    /// Finds the parts; no without all of them.
    protected abstract bool Setup();
    protected abstract void Pose();
    /// What turns by itself. True when anything did.
    protected virtual bool Roll() => false;

    protected override void OnEnabled()
    {
        ready = Setup();
        PoseAnew();
    }

    [Command(Label = "Record Rest Pose (only on the unposed, upright model)")]
    public void RecordRestPose()
    {
        Skeleton = new(View.Model);
        ready = Setup();
        PoseAnew();
    }

    /// Also when the numbers stay as they are: a part was changed by hand.
    public void PoseAnew() => applied = new(float.NaN);

    /// A load, a log: parts that come and go.
    public void Show(string part, bool isShown)
    {
        if (Skeleton.Find(part) is not { } found || found.IsHidden != isShown) return;
        found.IsHidden = !isShown;
        PoseAnew();
    }

    /// How much there is of a load, from 0 to 1.
    public void Resize(string part, float share)
    {
        if (Skeleton.Find(part) is not { } found || found.Size == share) return;
        found.Size = share;
        PoseAnew();
    }

    protected override void OnLateUpdate() => Settle();

    /// At once, for whoever needs to know where a part is.
    public void Settle()
    {
        if (!ready && !(ready = Setup())) return;
        bool isNew = Angles != applied;
        if (isNew)
        {
            applied = Angles;
            Pose();
        }
        if (Roll() || isNew) Skeleton.Show(View);
    }
}
