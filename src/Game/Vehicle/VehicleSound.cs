namespace Roadmirth.Game.Vehicle;

public enum VehicleSoundType { TrailerAttach }

/// The truck's single sounds. Silent until there are some; Played tells what would be heard.
public sealed class VehicleSound : Component
{
    public Signal<(VehicleSoundType Sound, float Pitch)> Played { get; } = new();
    public void PlayOneShot(VehicleSoundType sound, float pitch) => Played.Send((sound, pitch));
}
