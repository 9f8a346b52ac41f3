namespace Roadmirth.Engine;

/// A few lines on the player's desktop, for when he doesn't see the game. A click on it brings the game back first.
public sealed record DesktopNote(string Title, string Text, Action Clicked);
