namespace Roadmirth.Game.Shell;

/// Lets a button or a badge shine, below its words.
public static class ButtonShine
{
    public const float SweepTime = .8f, Cycle = 3;

    extension<T>(T button) where T : Node
    {
        /// Every few seconds, for what always deserves a look.
        public T Shines(float duration = SweepTime, float cycle = Cycle) => Add(button, new()
        {
            duration = duration, loopDelay = Math.Max(0, cycle - duration), randomExtraDelay = 0, startDelay = .3f,
        });

        /// When it is shown.
        public T ShinesOnce() => Add(button, new() { loop = false, startDelay = .6f });

        /// While one of these signals is active.
        public T ShinesFor(params IReadOnlyList<string> signalKeys) => Add(button, new UIShineSignalReceiver(signalKeys));
    }

    static T Add<T>(T button, UIShineAnimator shine) where T : Node
    {
        button.Clip().Add(shine);
        shine.ChildOrder = 0;
        return button;
    }
}
