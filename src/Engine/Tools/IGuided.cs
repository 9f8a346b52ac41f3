namespace Roadmirth.Engine;

/// Draws lines and words into the world while a designer has it, or something below it, in hand.
public interface IGuided { void DrawGuides(GuidePen pen); }
