namespace Roadmirth.Models.Creatures;

/// How an animal gives way when what it sits on speeds up, brakes or turns.
struct Balance
{
    const float soft = .4f, most = 6, perPush = 1.7f, leap = 3; // seconds; degrees; degrees for each metre a second more in each second; metres

    Vector3 before, speed, push;

    /// How far it leans now, in degrees: forwards, and to the left.
    public Vector2 Lean(in Matrix4x4 world, float seconds)
    {
        var at = world.Translation;
        if (Vector3.Distance(at, before) > leap) (speed, push) = (default, default); // it was carried elsewhere
        else speed = Approach.Softly(speed, (at - before) / seconds, ref push, soft, seconds);
        before = at;
        var felt = Vector3.TransformNormal(push, Matrix4x4.Transpose(world)) / new Vector3(world.M21, world.M22, world.M23).Length();
        return new(Math.Clamp(-felt.Z * perPush, -most, most), Math.Clamp(felt.X * perPush, -most, most));
    }
}
