// The ground. Its map paints it, pixel by pixel; mountains beyond the map bring their own colour.
#ifdef FINE
out vec3 vToEye;                        // from the ground, in the scenery's own space
#endif
#ifdef ROCK
#include mountain.vert.glsl
#endif

Corner corner() {
    Corner c = cornerAt(aPosition, moved(aPosition), turned(aNormal.xyz), aColour.rgb * aColour.rgb, aColour.a);
#ifdef ROCK
    rise(c);
#endif
    c.facing = 0.74 * c.facing + 0.26;                      // grass and grains stand up into a low sun
#ifdef FINE
    if (!isInHall(c.at)) c.lamp *= mix(1.0, 1.15 * smoothstep(0.20, 0.65, c.lamp), ToSun.w);
    vToEye = mat3(iX.xyz, iY.xyz, iZ.xyz) * (Eye.xyz - c.at);
#endif
    return c;
}

// The map is seen by moonlight, even under street lights.
vec3 byNight(Corner c) { return vec3(1.0 + 0.4 * High.w * c.lamp); }

vec3 inShade(Corner c, vec3 seen) { return seen * lightAround(c, skylight(c.n), 1.0); }

vec3 inSun(Corner c) { return Sun.rgb * onGround(c, 1.0) * (frontal(c.facing) * glowing(c)); }

void gleam(Corner c, vec3 seen, inout vec3 shade, inout vec3 sun) { }

vec3 inAir(Corner c) {
#ifdef ROCK
    return airBefore(c) * (c.fog * beforeMountain(c));
#else
    return airBefore(c) * c.fog;
#endif
}

// In towns head lamps add little, or they would fill the dark between street lamps.
vec4 byLamps(Corner c) { return vec4(vec3(1.0), isFine ? 1.0 - 0.7 * town() : 1.0); }
