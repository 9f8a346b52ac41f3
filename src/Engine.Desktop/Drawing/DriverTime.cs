using System.Diagnostics;

namespace Roadmirth.Engine.Desktop;

/// How long the graphics driver kept us, so that our own share of a picture can be told. Without a graphics card it
/// draws within these calls.
sealed class DriverTime
{
    long spent, since;
    public double Milliseconds => spent * 1000d / Stopwatch.Frequency;
    public void Clear() => spent = 0;
    public void Begin() => since = Stopwatch.GetTimestamp();
    public void End() => spent += Stopwatch.GetTimestamp() - since;
}
