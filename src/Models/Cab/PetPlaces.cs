namespace Roadmirth.Models;

/// Where pets ride in a cab, drawn around Cabin.Eye: a dog on the passenger's seat, a cat behind the navigator's screen. She
/// walks to two more places on the dashboard; the one beyond the trinket lies in the sun.
static class PetPlaces
{
    const float edge = .945f, deepest = .99f, ears = .30f; // of the dashboard's padding, ahead; how high a cat's ears are there

    public static void AddTo(Forge f, Func<float, float, float> front)
    {
        f.Socket("dog", new(.56f, 1.652f, -.135f), Vector3.Normalize(new(-.45f, 0, 1)));
        f.Socket("cat", On(.04f), -Vector3.UnitX);
        f.Socket("cat near", On(.25f), new Vector3(-1, 0, -.25f));
        f.Socket("cat sun", On(.86f), -Vector3.UnitX);
        f.Socket("cat way", new(.46f, Clutter.Top - .008f, edge - .012f), Vector3.UnitX); // past whatever stands there

        // glass leans over her: she keeps to the padded edge
        Vector3 On(float x) => new(x, Clutter.Top - .006f, Math.Clamp(front(x, Clutter.Top + ears) - .03f, edge, deepest));
    }
}
