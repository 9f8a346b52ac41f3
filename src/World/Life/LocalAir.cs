namespace Roadmirth.World;

/// What a region does to the air over it, wherever the world has moved: mist lies on its widest water, or on its lowest road,
/// its ground throws back light of its own colour, and dust parts one wall of a canyon from the next.
sealed class LocalAir(float mistLevel, GroundLook ground) : Component
{
    const float changes = .4f;
    readonly float dust = ground.IsDesert ? .00042f : 0; // share of the view, per metre
    readonly Vector3 soil = Thrown((Light(ground.Dry) + Light(ground.Deep)) / 2);

    protected override void OnUpdate()
    {
        var air = Game.Stage.Air;
        air.MistLevel = Thing.WorldPosition.Y + mistLevel;
        float share = Math.Min(1, Clock.Delta * changes);
        (air.Soil, air.Dust) = (Vector3.Lerp(air.Soil, soil, share), float.Lerp(air.Dust, dust, share));
    }

    static Vector3 Light(string colour) => Hex(colour) * Hex(colour);

    /// As bright as white light, with half the colour.
    static Vector3 Thrown(Vector3 light) => Vector3.Lerp(Vector3.One, light / Vector3.Dot(light, new(.3f, .59f, .11f)), .5f);
}
