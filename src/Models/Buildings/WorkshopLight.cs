namespace Roadmirth.Models;

/// The light of the workshop's lamps, found once for each corner of its walls and floor.
sealed class WorkshopLight
{
    const float bounced = .34f;
    readonly (Vector2 Min, Vector2 Max)[] standing;
    readonly Vector3[] lamps = [.. Workshop.Lamps];
    readonly float full;

    /// What stands on the floor, as seen from above: it darkens what is near.
    public WorkshopLight(IEnumerable<(Vector2 Min, Vector2 Max)> standing)
    {
        this.standing = [.. standing];
        full = Direct(Vector3.Zero, Vector3.UnitY);
    }

    /// From 0 to 1; two thirds are what stands in the middle of the room.
    public float At(Vector3 at, Vector3 normal)
    {
        float light = bounced + (1 - bounced) * Math.Min(1.25f, Direct(at, normal) / full) + BesideSofa(at, normal);
        return light * Corners(at, normal) * .667f;
    }

    float Direct(Vector3 at, Vector3 normal)
    {
        float sum = 0;
        foreach (var lamp in lamps)
        {
            var way = lamp - at;
            float square = way.LengthSquared();
            if (way.Y <= 0) continue;
            way /= MathF.Sqrt(square);
            sum += Math.Max(0, Vector3.Dot(way, normal)) * way.Y / (square + 2);
        }
        return sum;
    }

    /// A small pool of light, without which that corner would be the darkest.
    static float BesideSofa(Vector3 at, Vector3 normal)
    {
        var way = Workshop.FloorLamp - at;
        float square = way.LengthSquared();
        return .85f * Math.Max(0, Vector3.Dot(way, normal) / MathF.Sqrt(square) + .25f) / (1 + square * .8f);
    }

    /// Where walls, floor and furniture meet it is darker.
    float Corners(Vector3 at, Vector3 normal)
    {
        float open = 1;
        void Near(float distance, float strength = .42f, float reach = .8f) => open *= 1 - strength * MathF.Exp(-Math.Max(0, distance) / reach);
        if (MathF.Abs(normal.X) < .5f) Near(Workshop.Width / 2 - MathF.Abs(at.X));
        if (MathF.Abs(normal.Z) < .5f) Near(at.Z < 0 || MathF.Abs(at.X) > Workshop.DoorWidth / 2 ? Workshop.Depth / 2 - MathF.Abs(at.Z) : 9);
        if (MathF.Abs(normal.Y) < .5f) { Near(at.Y); Near(Workshop.Height - at.Y, .5f, 1.2f); }
        if (at.Y > 2.2f) return open;
        foreach (var (min, max) in standing)
        {
            var way = Vector2.Max(Vector2.Max(min - new Vector2(at.X, at.Z), new Vector2(at.X, at.Z) - max), Vector2.Zero);
            Near(way.Length() + Math.Max(0, at.Y - 1) * .5f, .5f, .45f);
        }
        return open;
    }
}
