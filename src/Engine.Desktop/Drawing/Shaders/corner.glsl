#include woven.glsl

// A corner of the land or of what stands on it, and what all of them go through.
struct Corner {
    vec3 on;        // where it is in the scenery's own space, which never moves
    vec3 at;        // and from the frame's origin
    vec3 n;         // where it looks
    vec3 to;        // from the eye
    float away;     // from there: metres
    float facing;   // the sun: 1 right at it
    float fog;      // share of the view that haze takes
    vec3 paint;     // its own colour, as light
    float lamp;     // how much street lamps give it
    float foot;     // of grass: metres down to the ground, whose shadow it takes
    int kind;       // what it is made of: see woven.glsl
    float red;      // of rock: 1 if it is red sandstone
    float glare;    // how much a low sun would burn it out
};

Corner cornerAt(vec3 on, vec3 at, vec3 n, vec3 paint, float lamp) {
    float away = distance(at, Eye.xyz);
    return Corner(on, at, n, (at - Eye.xyz) / away, away, dot(n, ToSun.xyz), haze(at), paint, lamp, 0.0, 0, 0.0, 0.0);
}

// From all sides: sky and ground, street lamps, in a hall its own lamps. Pools: how bright it is right below a street lamp.
vec3 lightAround(Corner c, vec3 sky, float pools) {
#ifdef HALL
    vec3 h = inHall(c.at);
    if (isIndoors(h)) return indoors(h, turnedToHall(c.n), sky) * (c.lamp * 1.5);
#endif
    vec3 amber = vec3(1.0, 0.56 + 0.06 * c.lamp, 0.24 + 0.05 * c.lamp);         // where it thins out; beside it no moon is blue
    return sky * tint(vec3(1.10, 0.92, 0.66), c.lamp * ToSun.w) + amber * (c.lamp * c.lamp * pools * Glow.w);
}

// 1 among a town's lamps, and between them.
float town() { return min(2.5 * aColour.a, 1.0); }

// A low sun lays its gold on the ground. Meadow: 1 there, 0 on roads, which take less of it.
vec3 onGround(Corner c, float meadow) {
#ifdef FINE
    return tint(vec3(1.46, 1.16, 0.86), late() * meadow) * (1.0 + mix(0.6, 1.8, meadow) * late() * (1.0 - c.facing));
#else
    return vec3(1.0);
#endif
}

// 1 right before the sun.
float against(Corner c) {
    float ahead = max(dot(c.to, ToSun.xyz), 0.0);
    return ahead * ahead;
}

// Blades and leaves glow before the sun, and a little before the moon.
float glowing(Corner c) {
    float ahead = against(c), glow = 0.8 - 0.4 * ToSun.w;
#ifdef FINE
    glow += (0.6 * ahead * ahead - 0.4) * late();           // but no meadow is washed out, except where it ends in a low sun
#endif
    return 1.0 + glow * ahead * ahead;
}

// In a morning's fog red is the first to pale, to clay: with the air's own blue it would be pink. Before a rainy sky it glows.
vec3 paled(Corner c, vec3 paint) {
    float red = clamp((paint.r - 1.5 * max(paint.g, paint.b)) / (paint.r + 0.001) * 2.5, 0.0, 1.0);
    return mix(paint, grey(paint) * vec3(1.42, 0.92, 0.66), min(1.4 * c.fog, 0.8) * mix(0.35, 1.0, foggy()) * red * (1.0 - ToSun.w) * (1.0 - overcast()));
}

// Colour of the air before it.
vec3 airBefore(Corner c) {
    vec3 air = hazeColour(c.to);
#ifdef FINE
    // by day it is bluer than above the land, and violet while the sun stands low
    vec3 blue = mix(vec3(0.74, 0.91, 1.28), vec3(0.78, 0.98, 1.18), clamp(ToSun.y * 4.0 - 1.0, 0.0, 1.0));
    float misty = clamp(Earth.w * 300.0 - 0.2, max(Horizon.w, 0.6 * foggy()), 1.0);
    air *= mix(blue, vec3(1.0), max(ToSun.w, misty));
#endif
    return air;
}

// Where it looks for shadows. Where the sun only grazes rock, a coarse map would cover it with scales of its own shadow.
vec3 shadowedAt(Corner c) {
    float reach = mix(mix(mix(Reach.x, Reach.y, givenWay(c.away, Reach.x)), Reach.z, givenWay(c.away, Reach.y)), Reach.w, givenWay(c.away, Reach.z));
    return c.at + c.n * max(0.06, Texel.z * reach * (1.0 - c.facing)) - vec3(0.0, c.foot, 0.0);
}
