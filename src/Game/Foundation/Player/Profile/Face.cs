using System.Collections.Concurrent;

namespace Roadmirth.Game.Foundation;

/// Somebody's face in a square with round corners. A name that no picture has is an icon's.
public sealed class Face : Layer
{
    static readonly ConcurrentDictionary<string, Picture?> known = [];
    readonly float size;

    public Face(string name, float size)
    {
        this.size = size;
        this.Size(size, size).Looks(Look.Field.Round(MathF.Round(size * .22f))).Clip();
        Name = name;
    }

    public string Name
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Clear();
            Add(known.GetOrAdd(value, static face => FileOf(face) is var file && File.Exists(file) ? new(file) : null) is { } picture
                ? new Photo(picture).Size(size, size) : new Sign(value, size * .5f).In(Look.Cream2));
        }
    } = "";

    public static string FileOf(string face) => Content.File($"pictures/faces/{face}.png");
}
