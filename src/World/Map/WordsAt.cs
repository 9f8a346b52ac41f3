namespace Roadmirth.World;

/// Where words stand beside a picture.
public enum WordsAt { None, Left, Right }
