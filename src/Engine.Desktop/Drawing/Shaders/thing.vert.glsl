// What stands on the land: walls, rocks, plants. Weak computers show few of the differences.
#ifdef WOVEN
#include fabric.vert.glsl
#endif

// How much of its light the moon gives.
float moonlit(Corner c) { return moonshine() * (1.0 - c.lamp); }
#ifdef FINE
#include stone.glsl
#endif

// Windows do by night; some things by day, too, and neon in its own colours. C#: MeshBuilder.Always.
const float always = 0.9, neon = 0.935;
float shine() { return max(aNormal.w, 0.0); }
vec3 shining(Corner c) {
    return c.paint * shine() * (shine() < always ? vec3(0.88, 0.50, 0.19) * Middle.w : vec3(shine() < neon ? 1.4 / Sun.w : NearLight.w));
}

// Paint: as stored.
Corner thing(int kind, vec3 on, vec3 at, vec3 n, vec3 paint, float lamp) {
    if (shine() > 0.0 && shine() < always) paint = mix(vec3(0.33, 0.42, 0.50), paint, clamp(Middle.w - 0.1, 0.0, 1.0));     // a window shows the sky, or its lamp
    Corner c = cornerAt(on, at, n, paint * paint, lamp);
    c.kind = kind;
#ifdef WOVEN
    vFabric = fabric(kind, aPosition, aNormal.xyz);
    vFabric.w *= 1.0 - c.fog;
#endif
#ifdef FINE
    c.glare = (isStone(kind) ? 0.9 : 1.1) * late() * smoothstep(0.10, 0.45, grey(c.paint)) * smoothstep(0.0, 0.6, c.facing);
    if (isStone(kind)) hew(c);
#endif
    if (isRough(kind)) c.facing = 0.74 * c.facing + 0.26;
    if (isBlade(kind)) c.facing = max(c.facing, -0.45 * c.facing);       // they let light through
    return c;
}

vec3 thingByNight(Corner c) {
    vec3 seen = byMoon(c.paint, High.w * (1.0 - c.lamp));
#ifdef FINE
    if (isStone(c.kind)) seen = stoneByNight(c, seen);
    if (isFoliage(c.kind)) seen *= 1.0 - moonlit(c) * mix(0.2, 0.62, lilac(c.paint));      // crowns are darker than the meadow, and lavender no lamp
    if (isTuft(c.kind)) seen *= tint(vec3(1.50, 0.94, 0.60), moonlit(c) * clamp((c.paint.r - 1.3 * c.paint.g) * 16.0, 0.0, 1.0));      // dry ones are as warm as the sand below them
#endif
    return seen;
}

// Yellow fields and trees lie quiet in the moonlight.
float quiet(Corner c, float share) { return 1.0 - share * moonlit(c) * clamp(2.2 * (c.paint.r - c.paint.b), 0.0, 1.0); }

vec3 thingInShade(Corner c, vec3 seen) {
    vec3 sky = skylight(c.n);
#ifdef FINE
    sky += fromGround(c.n, dot(c.n, ToSun.xyz)) + Sky.rgb * (0.9 * ToSun.w * max(-c.n.y, 0.0));        // crowns are blue from below, not black
    if (isStone(c.kind)) seen = stoneInShade(c, seen);
#endif
    return seen * lightAround(c, sky, 1.0) * (1.0 - 0.4 * c.glare) + shining(c);
}

vec3 thingInSun(Corner c) {
    vec3 sun = Sun.rgb * (frontal(c.facing) * glowing(c) * (1.0 - 0.6 * c.glare));
#ifdef FINE
    if (isStone(c.kind)) sun *= stoneInSun(c);
#endif
    return sun;
}

vec3 thingByLamps(Corner c) {
#ifdef FINE
    if (isStone(c.kind)) return c.paint * stoneByLamps(c);
#endif
    return c.paint;
}
