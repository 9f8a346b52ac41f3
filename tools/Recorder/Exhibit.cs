using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Props;

namespace Roadmirth.Recorder;

/// Films a showcase from where its own camera stands. Who is there on foot can look around, so many degrees a second, or go along his pavement.
sealed class Exhibit(string name, int width, int height, float? hour, PicturePreset preset, float turning, float walks)
{
    public void Record(string file, double seconds, int rate, double after)
    {
        using var window = new Window("Roadmirth", width, height, isSeen: false);
        using var game = new GameHost();
        using var view = new View(window.Gl, isCard: preset != PicturePreset.Low);
        using var shot = new Shot(window.Gl, width, height);
        game.Log.Written = Console.Error.WriteLine;
        game.Preferences.SetInt(GraphicsPresets.MeasuredKey, (int)preset);
        TimeManager.StartsAt = hour;
        game.Add(SkyController.Standing(TimeManager.SavedHour));
        Showcases.All[name](game);
        foreach (var canvas in game.Stage.Canvases.ToArray()) canvas.Enabled = false;
        for (int i = 0; i < 40; i++) Show(); // levels of detail settle
        var stroll = walks > 0 && game.Find<Walker>() is { } pedestrian ? new Stroll(pedestrian, game.Find<PedestrianManager>()!.Thing) : null;
        for (int i = 0; i < after * rate; i++)
        {
            stroll?.Go(walks, 1f / rate);
            Film.Advance(game, rate);
        }
        using var film = Film.Write(file, width, height, rate);
        using var notes = new Notes(file, game, view, rate);
        for (int i = 0; i < seconds * rate; i++)
        {
            if (turning != 0 && game.Find<Walker>() is { Eyes.Thing: var eyes } walker) walker.LookAt(eyes.WorldPosition + Vector3.Transform(eyes.Forward, Turns.Of(0, turning / rate)));
            stroll?.Go(walks, 1f / rate);
            Show();
            notes.Take();
            using var picture = shot.Read();
            film.StandardInput.BaseStream.Write(picture.GetPixelSpan());
        }
        film.StandardInput.Close();
        film.WaitForExit();

        void Show()
        {
            Film.Advance(game, rate);
            view.Draw(game.Stage, width, height, shot.Target);
        }
    }
}
