namespace Roadmirth.TestDrive;

/// Somebody with two arrow keys and human reactions, who wants to stay in his lane.
public sealed class KeyDriver(Rig rig, Func<float, float> lane)
{
    const int reaction = 10; // steps: a fifth of a second
    readonly Queue<int> decided = new(Enumerable.Repeat(0, reaction));

    public int Presses { get; private set; }
    int held;

    /// What he sees is where the truck will be in a moment; what he does comes later.
    public void Step()
    {
        var body = rig.Truck.Body;
        float ahead = Math.Max(6, rig.Truck.Speed * 1.1f);
        var goal = new Vector3(lane(body.Position.Z + ahead), 0, body.Position.Z + ahead);
        var to = Vector3.Transform(goal - body.Position, Quaternion.Conjugate(body.Rotation));
        float off = to.X - body.AngularVelocity.Y * .5f * ahead * ahead / Math.Max(3, rig.Truck.Speed);
        decided.Enqueue(off > .35f ? 1 : off < -.35f ? -1 : 0);
        int key = decided.Dequeue();
        if (key != held && key != 0) Presses++;
        held = key;
        rig.Truck.Input.Steering = key;
    }
}
