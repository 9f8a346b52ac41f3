using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The panes in both doors, their cranks and the motor, and how much of the world they let in. Both move together; a button
/// says where to and then asks for it.
public sealed class WindowController : Component
{
    const float there = .0025f, opens = .9f, closes = .7f;

    public required TruckSound soundManager { get; init; }
    /// The cab is only there while somebody looks from inside.
    public required CabinView cabin { get; init; }

    /// Decibels that the cab takes from everything outside.
    public float closedInteriorAttenuation { get; init; } = -12;
    public float openInteriorAttenuation { get; init; }
    public bool updateInteriorAttenuation { get; init; } = true;
    /// Seconds from closed to open.
    public float fullTravelTime { get; init; } = 1.2f;
    public float handleSpinDegreesPerSecond { get; init; } = 720;

    readonly SoundSource windowSound = new() { Clip = SoundClip.Get("sounds/window"), Loops = true, Volume = .4f, Group = SoundGroup.Vehicle };
    Tween moving;

    /// Where they are asked to go: up is closed.
    public bool isUp { get; private set; } = true;
    public bool interiorAudioActive { get; private set; }
    /// 0 closed, 1 open.
    public float Opening { get; private set; }
    public bool IsMoving => moving.IsRunning;

    public Signal OnWindowMoveStarted { get; } = new();
    public Signal OnWindowMoveCompleted { get; } = new();
    public Signal OnWindowUp { get; } = new();
    public Signal OnWindowDown { get; } = new();

    protected override void OnCreated() => Thing.Add(new Thing("Windows", windowSound));
    protected override void OnStart() => Attenuate();
    protected override void OnDisabled() => StopWindow();

    public void MoveWindowUp() => isUp = true;
    public void MoveWindowDown() => isUp = false;

    /// Towards where they were asked to go.
    public void ToggleWindow()
    {
        moving.Stop();
        float from = Opening, to = isUp ? 0 : 1, way = Math.Abs(to - from);
        if (way < there) { windowSound.Stop(); return; }
        windowSound.Pitch = isUp ? closes : opens;
        if (!windowSound.IsPlaying) windowSound.Play();
        OnWindowMoveStarted.Send();
        bool goesUp = isUp;
        moving = Animate(Math.Max(.01f, fullTravelTime * way), share => Put(from + (to - from) * share), Ease.Linear).Then(() => Arrive(goesUp));
    }

    void Arrive(bool isNowUp)
    {
        isUp = isNowUp;
        windowSound.Stop();
        OnWindowMoveCompleted.Send();
        (isNowUp ? OnWindowUp : OnWindowDown).Send();
    }

    public void StopWindow()
    {
        moving.Stop();
        windowSound.Stop();
    }

    void Put(float opening)
    {
        Opening = opening;
        cabin.LowerWindows(opening, opening * fullTravelTime * handleSpinDegreesPerSecond);
        Attenuate();
    }

    /// Somebody listens from inside, or nobody does.
    public void SetInteriorAudioActive(bool active)
    {
        interiorAudioActive = active;
        Attenuate();
    }

    void Attenuate()
    {
        if (updateInteriorAttenuation) soundManager.InteriorAttenuation = Wave.Between(closedInteriorAttenuation, openInteriorAttenuation, Opening);
    }
}
