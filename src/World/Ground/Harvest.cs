namespace Roadmirth.World;

/// Harvest has begun: on the side of many fields of grain that lies at the road only stubble is left. The standing rest ends along its rows.
readonly record struct Harvest(Vector2 Across, float From)
{
    const float begun = .62f, least = .34f, most = .66f; // share of the fields, and of one's width

    public static Harvest? Of(Layout region, Field field)
    {
        float Dice(int of) => Noise.Dice((int)field.Area[0].X, (int)field.Area[0].Z, of);
        if (field.Crop is not ("wheat" or "barley") || Dice(57) > begun) return null;
        var along = Crops.Along(field);
        var middle = new Vector3((float)field.Area.Average(corner => corner.X), 0, (float)field.Area.Average(corner => corner.Z));
        var across = new Vector2(along.Y, -along.X);
        if (Vector2.Dot(across, (region.RoadBy(middle, static road => !road.IsYard).At.Position - middle).Plan()) < 0) across = -across;
        float low = float.MaxValue, high = float.MinValue;
        foreach (var corner in field.Area)
            if (Vector2.Dot(across, new((float)corner.X, (float)corner.Z)) is var at) (low, high) = (Math.Min(low, at), Math.Max(high, at));
        return new(across, float.Lerp(high, low, float.Lerp(least, most, Dice(58))));
    }

    public bool Took(double x, double z) => Across.X * x + Across.Y * z > From;
}
