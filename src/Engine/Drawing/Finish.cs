namespace Roadmirth.Engine;

/// What a part of a model is made of. The game overrides the finish of each slot, model by model.
public enum Slot
{
    Paint, Paint2, Paint3, Chrome, Rim, Steel, Dark, Rubber, Trim, Load, Glass,
    Head, Fog, Tail, Brake, Reverse, Left, Right, Marker, Beacon, Work, SideMarker,
}

/// How a slot looks now. Gloss: 0 dull, 0.6 paint, from 0.85 metal. Colours are as seen, not linear.
public record struct Finish(Vector3 Colour, float Gloss, float Glow = 0, float Dirt = 0, float Wet = 0, float Alpha = 1);
