namespace Roadmirth.Game.Environment;

/// How much of a night it is for lamps that glow by themselves: from 0 by day to 1, softly at dusk and dawn.
public static class FakeLightGroup
{
    const float DuskStart = 18.5f, DuskEnd = 19.5f, DawnStart = 5.5f, DawnEnd = 6.5f;

    public static float Night => TimeManager.Instance is { } clock ? At((float)clock.CurrentTime.TimeOfDay.TotalHours) : 0;

    internal static float At(float hour) => hour switch
    {
        >= DawnEnd and <= DuskStart => 0,
        > DuskStart and < DuskEnd => Ease.Smooth(hour - DuskStart),
        > DawnStart and < DawnEnd => 1 - Ease.Smooth(hour - DawnStart),
        _ => 1,
    };
}
