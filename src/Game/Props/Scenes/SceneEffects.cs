/*
 * Maps effect names to functions that build the components for them. A lookup in All builds
 * nothing; each call of the function gives a new array with new Particles and Beam objects, so two
 * things with the same effect share no component. Puffs, Column and Water hold the settings that
 * several entries have in common and take the rest as arguments.
 */
namespace Roadmirth.Game.Props;

/// What rises, burns, sprays and shines in staged scenes.
static class SceneEffects
{
    /// <summary>
    /// The far value equals the sight distance at which RegionScenes enables its scenes, but the
    /// constants are separate: changing one leaves the other as it was.
    /// </summary>
    const float near = 90, far = 420; // metres
    /// <summary>
    /// The fire and ember colours are for sparks and go up to 3; flame is for beams and stays
    /// within 1, as a Beam carries its brightness apart, in Strength.
    /// </summary>
    static readonly Vector3 grey = new(.78f, .78f, .76f), flame = new(1, .5f, .16f), fire = new(3, 1.3f, .3f), ember = new(3, .7f, .1f);

    public static readonly IReadOnlyDictionary<string, Func<Component[]>> All = new Dictionary<string, Func<Component[]>>
    {
        ["steam"] = static () => [Puffs(new(.92f, .94f, .96f), 8, .30f, .26f, growth: .34f)],
        ["smoke"] = static () => [Puffs(new(.22f, .21f, .2f), 20, .6f, .34f)],
        ["plume"] = static () => [Column(new(.13f, .12f, .12f), .5f)],
        ["signal smoke"] = static () => [Column(new(.88f, .46f, .34f), .2f)],
        ["dust"] = static () => [new Particles { Rate = 2, Life = (1.2f, 2), Size = (.1f, .25f), Growth = .25f, Speed = (.1f, .4f), Opening = 80, Colour = new(.72f, .62f, .46f), Density = .16f, Reach = near }],
        ["downwash"] = static () => [new Particles { Rate = 26, Life = (1.2f, 2.2f), Size = (.3f, .6f), Growth = .8f, Speed = (2, 4), Opening = 86, Radius = 2, Colour = new(.76f, .68f, .54f), Density = .14f, Rise = -.6f, Reach = far }],
        ["fire"] = static () => [Puffs(grey, 6, .2f), new Beam { Colour = flame, Strength = .8f, Reach = 14, Angle = 180 }],
        ["blaze"] = static () => [new Particles { Shape = ParticleShape.Spark, Rate = 70, Life = (.6f, 1.3f), Size = (.2f, .5f), Speed = (1.6f, 3.6f), Opening = 16, Radius = .9f, Colour = fire, OtherColour = ember, Density = .9f, Reach = far }, new Beam { Colour = flame, Strength = 1.2f, Reach = 30, Angle = 180 }],
        ["flame"] = static () => [new Particles { Shape = ParticleShape.Spark, Rate = 40, Life = (.3f, .6f), Size = (.12f, .25f), Speed = (2, 3.2f), Opening = 6, Radius = .1f, Colour = new(3, 1.5f, .4f), OtherColour = new(3, .8f, .1f), Density = .9f, Reach = 300 }, new Beam { Colour = flame, Strength = 1, Reach = 12, Angle = 180 }],
        ["campfire"] = static () => [new Particles { Shape = ParticleShape.Spark, Rate = 26, Life = (.4f, .8f), Size = (.05f, .12f), Speed = (.6f, 1.3f), Opening = 14, Radius = .16f, Colour = fire, OtherColour = ember, Density = .9f, Reach = 200 }],
        ["geyser"] = static () => [Water(15.5f, 4, 3.3f)],
        ["hose"] = static () => [Water(8, 2, 1.8f)],
        ["confetti"] = static () => [new Particles { Shape = ParticleShape.Spark, Rate = 12, Life = (2, 3), Size = .03f, Speed = (.6f, 1.6f), Opening = 60, Colour = new(1, .5f, .6f), OtherColour = new(.5f, .8f, 1), Density = .9f, Rise = -1.2f, Reach = near }],
        ["lamp"] = static () => [new Beam { Strength = .7f, Reach = 18, Angle = 180 }],
    };

    /// <summary>
    /// The given size is the upper bound and half of it the lower: steam's .30 gives .15 to .30,
    /// and the .26 after it is density. Entries that leave out density and growth, such as fire,
    /// get .2 and .45.
    /// </summary>
    static Particles Puffs(Vector3 colour, float rate, float size, float density = .2f, float growth = .45f) => new()
    {
        Rate = rate, Life = (2.5f, 4), Size = (size * .5f, size), Growth = growth, Speed = (.5f, 1.1f), Opening = 16, Colour = colour, Density = density, Rise = .35f, Drag = .5f, Reach = 260,
    };

    /// Seen from afar.
    static Particles Column(Vector3 colour, float density) => new()
    {
        Rate = 13, Life = (5, 7), Size = (.5f, .9f), Growth = .55f, Speed = (2, 3), Opening = 9, Colour = colour, Density = density, Rise = .3f, Drag = .35f, Reach = far,
    };

    /// <summary>
    /// Speed and life are upper bounds, too: the geyser's 15.5 and 3.3 give 13.64 to 15.5 and about
    /// 2.8 to 3.3. Set them together, as the entries do: the slower hose has the shorter life.
    /// </summary>
    static Particles Water(float speed, float opening, float life) => new()
    {
        Rate = 50, Life = (life * .85f, life), Size = (.2f, .38f), Growth = .32f, Speed = (speed * .88f, speed), Opening = opening, Colour = new(.86f, .93f, .97f), Density = .34f, Rise = -9, Drag = .08f, Reach = far,
    };
}
