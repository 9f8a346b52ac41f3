using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// An engine of four recordings, mixed by how fast it turns and how hard it works. Our trucks compute theirs; this one is for
/// recordings, and to compare.
public sealed class TruckEngineAudio : Component
{
    const float whileShifting = .6f;

    public required VehicleController vc { get; init; }
    public SoundSource? lowRPM { get => field.IfAlive; init; }
    public SoundSource? midRPM { get => field.IfAlive; init; }
    public SoundSource? highRPM { get => field.IfAlive; init; }
    public SoundSource? loadLayer { get => field.IfAlive; init; }

    protected override void OnUpdate()
    {
        if (vc.Powertrain is { Engine.IsRunning: true } drive) Mix(drive.Engine.RpmFraction, drive.Engine.Load, drive.Transmission.IsShifting);
    }

    public void Mix(float rpm, float load, bool isShifting)
    {
        float middle = Math.Clamp(1 - 2 * Math.Abs(rpm - .5f), 0, 1), share = isShifting ? whileShifting : 1, pitch = .7f + .7f * Math.Clamp(rpm, 0, 1);
        Set(lowRPM, Math.Clamp(1 - 2 * rpm, 0, 1) * share, pitch);
        Set(midRPM, middle * share, pitch);
        Set(highRPM, Math.Clamp(2 * (rpm - .5f), 0, 1) * share, pitch);
        if (loadLayer is { } works) works.Volume = (.2f + .8f * Math.Clamp(load, 0, 1)) * middle;
    }

    static void Set(SoundSource? layer, float volume, float pitch)
    {
        if (layer is { } source) (source.Volume, source.Pitch) = (volume, pitch);
    }
}
