namespace Roadmirth.World;

/// Where a region's main loop shows it at its best: nobody plants a tree before what one looks at there.
sealed class FineViews(Layout region)
{
    readonly (Vector3 Eye, Vector3 Ahead)[] all = [.. region.Record.MainLoop.Scenes.Select(scene => DriversEye.Along(region, scene.From + (scene.To - scene.From) * scene.Picture))];

    readonly Area[] seas = [.. region.Record.Terrain.Water.Where(static water => water.Kind == WaterKind.Sea).Select(static water => new Area(water.Area!))];

    /// Whether one looks over this place on the road.
    public bool IsInMiddle(Vector3 at)
    {
        const float middle = 28, wide = 8; // metres
        return Array.Exists(all, view => Vector3.Distance(view.Eye + middle * view.Ahead, at) < wide);
    }

    /// Whether it would rise right behind the truck, seen from outside, and hide where one is driving: trees belong at a picture's sides.
    public bool AreBlockedBy(Vector3 tree)
    {
        const float behind = 14, left = 7.5f, near = 20, far = 95; // metres: where the camera hangs, seen from the driver, and how far from it trees are tall
        const float road = .08f, trailer = .70f; // how far to the right for each metre ahead: past the road's end, up to the trailer's doors
        return Array.Exists(all, view =>
        {
            Vector3 aside = new(view.Ahead.Z, 0, -view.Ahead.X), way = tree - view.Eye + behind * view.Ahead + left * aside;
            return Vector3.Dot(way, view.Ahead) is > near and < far and var along && Vector3.Dot(way, aside) / along is > road and < trailer;
        });
    }

    /// Whether it stands before the sea, a tower or the sunset, or the picture's rim would cut off its crown.
    public bool AreSpoiltBy(Vector3 tree, Vector3 sunset)
    {
        const float behind = 20, far = 900, shore = 130; // metres: a camera hangs behind the truck
        return AreBlockedBy(tree) || Array.Exists(seas, sea => sea.FromOutline(tree.X, tree.Z) < shore) || Array.Exists(all, view => view.Eye - behind * view.Ahead is var eye && (IsAtRim(eye, view.Ahead)
            || IsBetween(eye, eye + far * sunset, view.Ahead) || Array.Exists(region.Record.Landmarks, mark => IsBetween(eye, new((float)mark.X, 0, (float)mark.Z), view.Ahead))));

        bool IsAtRim(Vector3 eye, Vector3 ahead)
        {
            const float close = 32, near = 80, inside = .5f, outside = 1.3f; // metres, and how far aside for each metre ahead
            var way = tree - eye;
            float along = Vector3.Dot(way, ahead), aside = Math.Abs(way.X * ahead.Z - way.Z * ahead.X);
            return along > 0 && along < near && (way.Length() < close || aside > inside * along && aside < outside * along);
        }

        bool IsBetween(Vector3 eye, Vector3 there, Vector3 ahead)
        {
            const float beside = 8, seen = .8f; // metres, and the cosine of half a picture's width
            var way = (there - eye) with { Y = 0 };
            return way.Length() < far + 1 && Vector3.Dot(Vector3.Normalize(way), ahead) > seen && PlaneMaths.DistanceToSegmentXZSquared(tree, eye, there) < beside * beside;
        }
    }
}
