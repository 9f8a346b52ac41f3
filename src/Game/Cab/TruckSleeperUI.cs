using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Cab;

/// What a sleeper sees and hears: his eyelids, and the alarm clock. What he may do stands where all offers do.
public sealed class TruckSleeperUI : Component
{
    public const string SleepOffer = "SleepOffer", BunkOffer = "BunkOffer";

    readonly CanvasView view = new() { Order = Order.Eyelids - 1 };
    readonly Lids lids = new();
    readonly SoundSource audioSource = new() { Loops = true, IgnoresPause = true };
    Routine ringing, blinking;
    bool hasSleep, hasSeat;

    /// From 0, open, to 1.
    public float eyes => lids.Shut;

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(audioSource);
    }

    protected override void OnDisabled()
    {
        SetSleepButton(false);
        SetSeatButton(false);
        SetEyes(0);
        StopAlarm();
    }

    // ---- What he may do ----

    public void SetSleepButton(bool show) => Offer(SleepOffer, ref hasSleep, show);
    public void SetSeatButton(bool show) => Offer(BunkOffer, ref hasSeat, show);

    static void Offer(string key, ref bool isShown, bool show)
    {
        if (isShown == show || GameUiManager.Instance is not { } ui) return;
        isShown = show;
        if (show) ui.ShowPopup(key);
        else ui.ClosePopup(key);
    }

    // ---- Eyelids ----

    public void SetEyes(float closed)
    {
        blinking.Stop();
        Put(closed);
    }

    void Put(float closed)
    {
        lids.Shut = Math.Clamp(closed, 0, 1);
        if (lids.Shut > 0 && !lids.IsOpen) view.Canvas.Open(lids);
        else if (lids.Shut <= 0 && lids.IsOpen) lids.Close();
    }

    /// In real time: a paused game doesn't keep them shut.
    public Routine Eyes(float from, float to, float seconds)
    {
        blinking.Stop();
        return blinking = Blink(from, to, seconds);
    }

    async Routine Blink(float from, float to, float seconds)
    {
        for (float t = 0; t < 1;)
        {
            t = Math.Min(1, t + Clock.RealDelta / Math.Max(seconds, .01f));
            Put(float.Lerp(from, to, Ease.Smooth(t)));
            await NextFrame;
        }
    }

    /// They meet in the middle before all is dark.
    sealed class Lids : Screen
    {
        const float edge = 67; // of shade beyond a lid
        static readonly Color black = new(0x000000), clear = new(0x000000, 0);
        readonly Lid top = new(isTop: true), bottom = new(isTop: false);
        readonly NightClock clock = new();

        public Lids()
        {
            (Modal, DrivingGoesOn, TakesInput) = (false, true, false);
            Behind = new Layer(top, bottom);
            Content = new Layer(clock.Pin(start: 38, top: 24));
        }

        public override void Arrive() { }
        public override bool Press(Key key) => false;

        public float Shut
        {
            get;
            set
            {
                field = value;
                (top.Share, bottom.Share) = (Ease.Smooth(Math.Min(1, value / .9f)) * .5f, Ease.Smooth(Math.Min(1, value / .9f)) * .5f);
                (top.Dark, clock.Alpha) = (Math.Clamp((value - .7f) / .3f, 0, 1), Math.Clamp((value - .7f) / .3f, 0, 1));
            }
        }

        sealed class Lid(bool isTop) : Drawn
        {
            public float Share { get; set => Change(ref field, value, Spoils.Picture); }
            public float Dark { get; set => Change(ref field, value, Spoils.Picture); }

            protected override void Draw(Pen pen)
            {
                var (width, high) = (Place.Width, Place.Height * Share);
                if (Share <= 0) return;
                if (isTop)
                {
                    pen.Box(new(0, 0, width, high), new() { Fill = black });
                    pen.Box(new(0, high, width, edge), new() { Top = black, Bottom = clear });
                    if (Dark > 0) pen.Box(new(0, 0, width, Place.Height), new() { Fill = new(0x000000, Dark) });
                }
                else
                {
                    pen.Box(new(0, Place.Height - high, width, high), new() { Fill = black });
                    pen.Box(new(0, Place.Height - high - edge, width, edge), new() { Top = clear, Bottom = black });
                }
            }
        }
    }

    // ---- The alarm clock ----

    public void PlayAlarm(SoundClip? clip, float volume, float seconds)
    {
        if (clip == null) return;
        (audioSource.Clip, audioSource.Volume) = (clip, Math.Clamp((GameSettingsService.Load()?.sfxVolume ?? 1) * volume, 0, 1));
        audioSource.Play();
        ringing.Stop();
        ringing = Ring(Math.Max(seconds, .5f));
    }

    async Routine Ring(float seconds)
    {
        await RealSeconds(seconds);
        audioSource.Stop();
    }

    public void StopAlarm()
    {
        ringing.Stop();
        audioSource.Stop();
    }
}
