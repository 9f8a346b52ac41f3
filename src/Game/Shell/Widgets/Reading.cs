namespace Roadmirth.Game.Shell;

/// How long somebody reads who also has to look at the road.
public static class Reading
{
    const float looksUp = 1.5f, letters = 13; // seconds; a second

    public static float Seconds(params ReadOnlySpan<Text> texts)
    {
        int all = 0;
        foreach (var text in texts) if (text.Visible) all += text.Letters;
        return looksUp + all / letters;
    }
}
