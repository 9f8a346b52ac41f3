namespace Roadmirth.Models;

/// Where pets ride in a cab, drawn around Cabin.Eye: a dog on the passenger's seat, a cat behind the navigator's screen. She
/// walks to two more places on the dashboard; the one beyond the trinket lies in the sun.
public static class PetPlaces
{
    /// A cat of life size would not fit under the windscreen, a dog not onto the seat.
    public const float DogSize = .84f, CatSize = .78f;
    const float edge = .930f, deepest = .985f, ears = .30f; // of the dashboard's padding, ahead; how high a cat's ears are there

    /// Where a cab's dashboard ends, towards its driver.
    public static Plane EdgeIn(string truck) => new(-Vector3.UnitZ, edge + Cabins.EyeOf(truck).Z - Cabin.Eye.Z);

    internal static void AddTo(Forge f, float home, Func<float, float, float> front)
    {
        f.Socket("dog", new(.55f, 1.656f, -.094f), Vector3.Normalize(new(-.45f, 0, 1)));
        f.Socket("cat", On(home), -Vector3.UnitX);
        f.Socket("cat near", On(.20f), new Vector3(-1, 0, -.25f));
        f.Socket("cat sun", On(.86f), -Vector3.UnitX);
        f.Socket("cat way", new(.46f, Clutter.Top - .008f, edge - .012f), Vector3.UnitX); // past whatever stands there

        // glass leans over her: she keeps to the padded edge
        Vector3 On(float x) => new(x, Clutter.Top - .006f, Math.Clamp(front(x, Clutter.Top + ears) - .045f, edge, deepest));
    }
}
