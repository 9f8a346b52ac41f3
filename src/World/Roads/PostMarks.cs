namespace Roadmirth.World;

/// How tolls and checks part their lanes: long green beds run out from their islands, with an arrow in each lane between them.
sealed class PostMarks(Layout region, Mouth[] mouths, GroundCover cover)
{
    const double arrows = 18, early = 50; // metres before the middle: in each lane, and where trucks are led to the right
    const double nose = 9, noseOfCars = 18, longest = 64, tip = 14; // where beds begin and end; a check has no island for cars
    const double booth = 1.95, lane = 1.5; // from a lane's middle to what lies beside it, between booths and where it is alone
    const double blunt = 1.6, fromMouth = 4;
    const double tree = 6, treeRoom = .7;
    const double dash = 2.4, merged = .6; // painted on from a bed's tip, up to where both lanes are one

    static bool IsParted(Control post) => post.Kind is ControlKind.Toll or ControlKind.Checkpost;

    public void Build(Pieces pieces)
    {
        foreach (var post in region.Record.Controls.Where(IsParted))
        {
            var (mesh, road, curve) = (pieces.Mesh(), region.RoadRecords[post.Road], region.Roads[post.Road]);
            var bed = new LaneBed(pieces, region, cover, mesh);
            double middle = Middle(post);
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            {
                double Truck(double before) => Course(true, before);
                double Car(double before) => Course(false, before);
                double Course(bool isTruck, double before) => LaneCourse.Offset(road, isTruck, (float)(middle - way * before));
                Vector3 At(double before, double aside, double up) => curve.At(middle - way * before).Beside(way * aside, up);
                double end = End(post, way);
                foreach (var (before, aside) in (ReadOnlySpan<(double, double)>)[(arrows, Truck(arrows)), (arrows, Car(arrows)), (early, Truck(early))]) Arrow(mesh, (t, o) => At(before - t, aside + o, Strokes.Lift));
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) // also behind the islands of those who come
                {
                    double Half(double t) => (Truck(t) - Car(t)) / 2;
                    bed.Lay(At, nose, end, t => side * (Truck(t) + Car(t)) / 2, t => Blunt(t - nose) * (Half(t) - booth + (booth - lane) * Smooth(noseOfCars, early, t)));
                    for (double t = nose; t < end && Half(t) > merged; t += dash)
                        if (Half(t) < lane) Dash(mesh, t, (q, aside) => At(q, side * (Truck(q) + Car(q)) / 2 + aside, Strokes.Lift));
                }
                double from = FromMiddle(post);
                bed.Lay(At, from, end, static _ => 0, t => Blunt(t - from) * Math.Min(Car(t) - lane, Car(noseOfCars) - booth) * Smooth(end, end - tip, t));
                if (post.Kind == ControlKind.Toll)
                    for (double t = noseOfCars + tree / 2; t < end && Car(t) - lane > treeRoom; t += tree) Plant(pieces, At(t, 0, 0), (int)t);
            }
            pieces.Add(Engine.Ground.Marks, mesh, 320);
        }
    }

    /// Whether a bed parts those who come from those who go, in place of yellow lines.
    public bool IsPlanted(Road road, double s) => Array.Exists(region.Record.Controls, post => IsParted(post) && post.Road == road.Id && s - Middle(post) is var past && Math.Abs(past) > FromMiddle(post) && Math.Abs(past) < End(post, -Math.Sign(past)));

    /// Whether beds part the lanes of cars from those of trucks.
    public bool HasBeds(Road road, double s) => Array.Exists(region.Record.Controls, post => IsParted(post) && post.Road == road.Id && Math.Abs(s - Middle(post)) < longest);

    static double Blunt(double past) => Math.Sqrt(Math.Clamp(past / blunt, 0, 1));

    double Middle(Control post) => region.Roads[post.Road].Nearest(post.X, post.Z).S;

    static double FromMiddle(Control post) => post.Kind == ControlKind.Toll ? noseOfCars : 0;

    /// Who turns into a side road or a yard needs the whole road.
    double End(Control post, int way)
    {
        double end = longest, middle = Middle(post);
        foreach (var mouth in mouths)
            if (mouth.MiddleOn(region.RoadRecords[post.Road]) is { } at && (middle - at) * way > 0) end = Math.Min(end, Math.Abs(at - middle) - mouth.Opening - fromMouth);
        return end;
    }

    void Plant(Pieces pieces, Vector3 at, int number)
    {
        if (region.Record.Ground.IsDesert) pieces.PutLoose(Plants.YoungCactus, at, number * 40, .8f, trunk: .3f);
        else pieces.PutLoose(LaneBed.Cypress, at, number * 40, .34f + .04f * (number % 3), trunk: .2f);
    }

    /// Part of a broad line between lanes that join.
    static void Dash(MeshBuilder mesh, double t, Func<double, double, Vector3> at)
    {
        const double half = .12, length = 1.5;
        mesh.Face(Vector3.UnitY, Strokes.White, at(t, -half), at(t, half), at(t + length, half), at(t + length, -half));
    }

    /// Who drives this way sees it from below, as on paper.
    static void Arrow(MeshBuilder mesh, Func<double, double, Vector3> at)
    {
        mesh.Face(Vector3.UnitY, Strokes.White, at(-2, -.12), at(-2, .12), at(.4, .12), at(.4, -.12));
        mesh.Face(Vector3.UnitY, Strokes.White, at(.4, -.5), at(.4, .5), at(2.2, 0));
    }
}
