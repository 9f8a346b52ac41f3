namespace Roadmirth.TestDrive;

/// Whose fingers lie on keys: who presses again insists on driving on, so none is pressed twice.
sealed class HeldKeys(GameHost game)
{
    readonly HashSet<Scan> held = [];

    public void Hold(Scan key, bool down)
    {
        if (down && held.Add(key)) game.Input.Press(key);
        else if (!down && held.Remove(key)) game.Input.Release(key);
    }
}
