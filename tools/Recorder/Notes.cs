using Roadmirth.Engine.Desktop;

namespace Roadmirth.Recorder;

/// What is known about each picture of a film, in files beside it: from where it was taken, how far away everything is, and what moves by itself.
/// So nobody needs to guess what is new in a picture.
sealed class Notes(string film, GameHost game, View view, int rate) : IDisposable
{
    readonly StreamWriter views = new(film + ".views"), moving = new(film + ".movers");
    readonly System.Diagnostics.Process distances = Film.WriteDistances(film + ".distances", Motion.Width, Motion.Height, rate);
    readonly Movers movers = new(game);

    /// Ask after every picture.
    public void Take()
    {
        views.WriteLine(Viewpoint.Of(game).Line());
        moving.WriteLine(Movers.Line(movers.Look()));
        ushort[] steps = [.. view.Distances(game.Stage.Eye!, Motion.Width, Motion.Height).Select(Distance.Step)];
        distances.StandardInput.BaseStream.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(steps.AsSpan()));
    }

    public void Dispose()
    {
        views.Dispose();
        moving.Dispose();
        distances.StandardInput.Close();
        distances.WaitForExit();
        distances.Dispose();
    }

    /// The pictures of a film with their notes.
    public static IEnumerable<FilmPicture> Read(string film) =>
        Film.Pictures(film, Motion.Width, Motion.Height).Zip(Film.Distances(film + ".distances", Motion.Width, Motion.Height), File.ReadLines(film + ".views"))
            .Select(static one => new FilmPicture(one.First, one.Second, Viewpoint.Read(one.Third)));

    public static Vector4[][] Moving(string film) => [.. File.ReadLines(film + ".movers").Select(Movers.Boxes)];
}

/// Distances in steps that are as fine as they are near: so two bytes are enough. 0 is the cab.
static class Distance
{
    const float first = -5, doublings = 20;
    static readonly float[] metres = [0, .. Enumerable.Range(0, ushort.MaxValue).Select(static step => MathF.Pow(2, first + doublings * step / ushort.MaxValue))];

    public static ushort Step(float away) => away <= 0 ? (ushort)0 : (ushort)(1 + Math.Clamp((MathF.Log2(away) - first) / doublings, 0, 1) * (ushort.MaxValue - 1));
    public static float Metres(ushort step) => metres[step];
}
