/*
 * Hangs lights on a region's object: street lamps, work lamps, a lighthouse lamp and a flicker for
 * loose neon. AddTo gathers them under one child thing, and PutOut later finds that child by the
 * same name to remove a felled post's lamp. The lights start disabled, and the component added
 * beside each one decides when it shines.
 */
using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// What a region's lamps need besides the light that is baked into its land.
public static class RegionLamps
{
    const float reach = 27, strength = 2.2f, fades = 2.6f;
    const float siteReach = 30, siteStrength = .9f, pool = 20, mast = 6.6f;
    const string lamps = "Lamps";
    static readonly Vector3 warm = new(1, .66f, .34f), cool = new(.86f, .93f, 1);

    /// For the region's object.
    public static void AddTo(Thing thing, Region region)
    {
        var all = new Thing(lamps);
        foreach (var lamp in region.Lamps) all.Add(Post(lamp));
        foreach (var lamp in region.WorkLamps) all.Add(Site(lamp));
        if (region.Record.Landmarks.FirstOrDefault(static mark => mark.Id == "Lighthouse") is { } tower) all.Add(LighthouseLamp.On(tower));
        thing.Add(all);
        if (thing.Child(Region.LooseNeon)?.Get<ModelView>() is { } neon) all.Add(new Thing("Loose wire", new FlickerEmission { targetRenderer = neon, maxOnTime = 1.6f }));
    }

    /// Its post was felled.
    public static void PutOut(Scenery region, Vector3 top)
    {
        // A lamp is known by its place alone, so whatever lies nearer to the top than this goes
        // out with the post, halo and light alike.
        const float arm = 2.5f; // metres
        region.Halos.RemoveAll(halo => Vector3.Distance(halo.Position, top) < arm);
        // Copied to an array first, so that destroying a lamp cannot disturb the loop.
        foreach (var lamp in region.Thing.Child(lamps)?.Children.ToArray() ?? []) if (Vector3.Distance(lamp.Position, top) < arm) lamp.Destroy();
    }

    static Thing Post(Vector3 at)
    {
        // Strength must be set here although the beam is off: the activator reads it as full
        // brightness before setting it to 0.
        var light = new Beam { IsPassed = true, Enabled = false, Strength = strength, Reach = reach, Angle = 180, Colour = warm };
        return new("Lamp", light, new StreetLightActivator { streetLight = light, fadeSpeed = fades }) { Position = at };
    }

    /// On a mast beside people at work.
    static Thing Site(Vector3 at)
    {
        // The decal hangs one mast's height below the lamp, which puts it on the ground.
        var (light, ground) = (new Beam { Enabled = false, Strength = siteStrength, Reach = siteReach, Angle = 180, Colour = cool }, new Decal(pool, pool) { IsLight = true, Enabled = false });
        return new("Work lamp", light, new FakeLightDecal { realLight = light, fakeDecalRenderer = ground, fakeColor = cool, fakeIntensity = .5f, showFakeWhileRealLightIsOn = true }, new Thing("Pool of light", ground) { Position = new(0, -mast, 0) }) { Position = at };
    }
}
