namespace Roadmirth.Game.Cab;

/// Where his eyes are while he isn't in his seat. All places are told on the truck, so that he goes where it goes.
public sealed partial class TruckSleeper
{
    const float shortest = .1f, usual = 1.5f;

    public float walkBob { get; init; } = .02f;
    // in degrees, from how he lies
    public float bunkLookLeft { get; init; } = 25;
    public float bunkLookRight { get; init; } = 60;
    public float bunkLookUp { get; init; } = 20;
    public float bunkLookDown { get; init; } = 20;
    public float bunkLookSmooth { get; init; } = 12;

    Vector2 look, lookTarget;
    (Vector3 At, Quaternion Turn)? lies;
    (Vector2 At, bool Moved) touch;

    /// To the right, and down.
    public Vector2 BunkLookAngles => look;

    (Vector3 At, Quaternion Turn) Eyes
    {
        get => (cabCamera.Thing.Position, cabCamera.Thing.Rotation);
        set => (cabCamera.Thing.Position, cabCamera.Thing.Rotation) = value;
    }

    async Routine Walk((Vector3 At, Quaternion Turn)[] poses, bool isBack)
    {
        int steps = poses.Length - 1;
        for (int step = 0; step < steps; step++)
        {
            int listed = Math.Min(isBack ? steps - 1 - step : step, stepSeconds.Count - 1);
            float lasts = Math.Max(shortest, listed < 0 ? usual : stepSeconds[listed]);
            Vector3 before = poses[Math.Max(0, step - 1)].At, from = poses[step].At, to = poses[step + 1].At, after = poses[Math.Min(step + 2, steps)].At;
            for (float t = 0; t < 1;)
            {
                t = Math.Min(1, t + Clock.Delta / lasts);
                float e = Ease.Smooth(t);
                var at = .5f * (2 * from + (to - before) * e + (2 * before - 5 * from + 4 * to - after) * (e * e) + (3 * from - before - 3 * to + after) * (e * e * e));
                if (step > 0 && step < steps - 1) at.Y -= Math.Abs(MathF.Sin(MathF.Tau * e)) * walkBob;
                Eyes = (at, Quaternion.Slerp(poses[step].Turn, poses[step + 1].Turn, e));
                await NextFrame;
            }
        }
    }

    /// He lies on his back and turns his head.
    protected override void OnLateUpdate()
    {
        if (Now != State.Awake) { lies = null; return; }
        if (lies is not { } rest)
        {
            lies = rest = Eyes;
            look = lookTarget = default;
        }
        lookTarget += LookInput.Read(Game) * (cabCamera.invertInput ? -1 : 1) + LookInput.Glance(Game);
        lookTarget = Vector2.Clamp(lookTarget, new(-bunkLookLeft, -bunkLookUp), new(bunkLookRight, bunkLookDown));
        look += (lookTarget - look) * Approach.Share(bunkLookSmooth, Clock.RealDelta);
        Eyes = (rest.At, rest.Turn * Turns.Of(0, look.X) * Turns.Of(look.Y, 0));
    }

    /// On the cupboard, without turning the view.
    bool WasClicked()
    {
        const float still = 8; // pixels
        if (Game.Input.Fingers is not [{ BeganOnScreen: false } finger]) return false;
        if (finger.Phase == Phase.Began) touch = (finger.At, false);
        touch.Moved |= Vector2.Distance(finger.At, touch.At) > still;
        if (finger.Phase != Phase.Ended || touch.Moved || cab.Room.Model.Socket("cupboard") is not { } front) return false;
        var window = Game.Stage.Window;
        float tall = MathF.Tan(cabCamera.Camera.FieldOfView * MathF.PI / 360), half = window.Height / 2f;
        var way = Vector3.Transform(new((finger.At.X - window.Width / 2f) / half * tall, (half - finger.At.Y) / half * tall, 1), Eyes.Turn);
        var eye = Eyes.At;
        float far = (front.At.X - eye.X) / way.X;
        var hit = eye + way * far - front.At;
        return far > 0 && Math.Abs(hit.Y) < front.Span.Y * .6f && Math.Abs(hit.Z) < front.Span.X * .75f;
    }
}
