namespace Roadmirth.Engine;

/// One foot's part in a gait. Phase is the moment of the stride, 0 to 1, at which it lands; angles are in degrees.
public readonly record struct Footfall(string Limb, float Phase, float Lift, float HeelUp, float ToesDown, float ToesUp = 0, float Foot = 0);

/// Makes walking by rule: a standing foot moves back exactly as fast as the body moves forward, so it never slides.
/// Speed in metres a second; Stride: seconds from step to step of the same foot; Duty: share of the stride that a foot stands.
public sealed record Gait(float Speed, float Stride, float Duty, Footfall[] Steps)
{
    /// On the spot, in degrees a second to the right.
    public float Turning { get; init; }

    /// Body adds bob, sway and swing for a phase from 0 to 1.
    public AnimationClip Bake(BodyRig rig, Action<float, Action<string, float>> body) => AnimationClip.Bake(Stride, true, rig.ChannelCount, (t, pose) =>
    {
        body(t / Stride, (channel, value) => { foreach (int c in rig.Channels[channel]) pose[c] += value; });
        foreach (var step in Steps) Move(rig.Limbs.First(limb => limb.Name == step.Limb), step, t / Stride, pose);
    }, 90); // dense, so that a foot lands between two rows without a visible slip

    void Move(Limb limb, Footfall step, float phase, float[] pose)
    {
        int channel = limb.Channel;
        float p = phase - step.Phase, stand = Duty * Stride, time, y = 0, heel = 0, toes = 0;
        p -= MathF.Floor(p);
        if (p < Duty)
        {
            time = (p / Duty - .5f) * stand;
            float push = Math.Clamp((p / Duty - .7f) / .3f, 0, 1); // the heel leaves first
            heel = step.HeelUp * .45f * push * push;
            Land(p < .29f * Duty ? Math.Clamp(1 - p / (.16f * Duty) * .55f, 0, 1) : 0);
        }
        else
        {
            float u = (p - Duty) / (1 - Duty), m = -(1 - Duty) / Duty, u2 = u * u, u3 = u2 * u;
            float way = (u3 - 2 * u2 + u) * m + 3 * u2 - 2 * u3 + (u3 - u2) * m; // leaves and lands with the speed of the ground
            time = (.5f - way) * stand;
            float arc = MathF.Sin(MathF.PI * u);
            y = step.Lift * MathF.Pow(arc, 1.3f + .7f * u) * (1.25f - .5f * u); // up at once, or it would scrape along the ground
            heel = step.HeelUp * (.45f * (1 - u) * (1 - u) + .8f * arc * (1 - u));
            toes = step.ToesDown * arc * (1 - u) * 1.6f;
            Land(Math.Clamp((u - .5f) * 2, 0, 1));
        }
        pose[channel + 1] += y;
        pose[channel + 2] -= Speed * time;
        pose[channel + 3] += heel;
        pose[channel + 6] += toes;
        if (Turning != 0) Turn(limb, -Turning * time, pose);

        // people land on the heel: the toes come down after it
        void Land(float up)
        {
            up = Ease.Smooth(up);
            y += step.Foot * MathF.Sin(step.ToesUp * up * Deg);
            heel -= step.ToesUp * up;
            toes -= step.ToesUp * up;
        }
    }

    /// The foot goes round the middle of the body.
    static void Turn(Limb limb, float degrees, float[] pose)
    {
        var (sin, cos) = MathF.SinCos(degrees * Deg);
        var (rest, side) = (limb.RestToe, limb.Side);
        pose[limb.Channel] += (rest.X * cos + rest.Z * sin - rest.X) * side;
        pose[limb.Channel + 2] += rest.Z * cos - rest.X * sin - rest.Z;
        pose[limb.Channel + 4] += degrees * side;
    }
}
