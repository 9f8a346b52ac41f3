namespace Roadmirth.World;

/// A corner of a traffic island.
[Template("A corner", Below = typeof(PavementGenerator), IsPoint = true)]
public sealed class PavementPoints : Component, IGuided
{
    [Setting(0)] public float cornerRadius { get; set; }

    void IGuided.DrawGuides(GuidePen pen) => pen.Ball(Thing.WorldPosition, .25f, Look.Road);
}
