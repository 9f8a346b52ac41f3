namespace Roadmirth.World;

/// Where a region's main loop shows it at its best: nobody plants a tree before what one looks at there.
sealed class FineViews(Layout region)
{
    readonly (Vector3 Eye, Vector3 Ahead)[] all = [.. region.Record.MainLoop.Scenes.Select(scene => DriversEye.Along(region, scene.From + (scene.To - scene.From) * scene.Picture))];

    /// Whether one looks over this place on the road.
    public bool IsInMiddle(Vector3 at)
    {
        const float middle = 28, wide = 8; // metres
        return Array.Exists(all, view => Vector3.Distance(view.Eye + middle * view.Ahead, at) < wide);
    }

    /// By a tower, or by the sunset.
    public bool IsHiddenBy(Vector3 tree, Vector3 sunset)
    {
        const float behind = 20, close = 32, far = 900; // metres: a camera hangs behind the truck
        return Array.Exists(all, view => view.Eye - behind * view.Ahead is var eye && (Vector3.Distance(eye, tree) < close && Vector3.Dot(tree - eye, view.Ahead) > 0
            || IsBetween(eye, eye + far * sunset, view.Ahead) || Array.Exists(region.Record.Landmarks, mark => IsBetween(eye, new((float)mark.X, 0, (float)mark.Z), view.Ahead))));

        bool IsBetween(Vector3 eye, Vector3 there, Vector3 ahead)
        {
            const float beside = 8, seen = .8f; // metres, and the cosine of half a picture's width
            var way = (there - eye) with { Y = 0 };
            return way.Length() < far + 1 && Vector3.Dot(Vector3.Normalize(way), ahead) > seen && PlaneMaths.DistanceToSegmentXZSquared(tree, eye, there) < beside * beside;
        }
    }
}
