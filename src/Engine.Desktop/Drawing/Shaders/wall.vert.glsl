// Houses, walls, cliffs, and all else that is built into the land.
#include thing.vert.glsl

#ifdef LEAFY
#include bark.glsl
out vec4 vLeaf;                         // where it is, of needles in their picture; how much it looks at the eye, or 2 for those
out vec2 vSide;                         // where it looks
#endif

// Weak computers only tell boughs of needles, which let light through, from all else.
int madeOf() {
#if defined(FINE) || defined(LEAFY)
    return int(0.5 - min(aNormal.w, 0.0) * 127.0);
#else
    return 0;
#endif
}

Corner corner() {
    int kind = madeOf();
    vec3 at = moved(aPosition), n = turned(aNormal.xyz);
#ifdef LEAFY
    thicken(kind, at, n);
#endif
    Corner c = thing(kind, aPosition, at, n, aColour.rgb, aColour.a);
#ifdef LEAFY
    float whole = 0.4 * smoothstep(120.0, 300.0, c.away);      // from afar single leaves at its rim would twinkle
    vLeaf = isFir(c.kind) ? vec4(inLeaves(c.kind), 0.0, 2.0) : vec4(aPosition, c.kind == 0 ? whole - dot(c.to, c.n) : 1.0);
    vSide = abs(aNormal.xz);
#endif
    return c;
}

// Walls lie in the dark, and their windows shine.
vec3 byNight(Corner c) {
#ifdef OWN
    return c.paint;                                         // but no moon shines on those of a hall
#endif
    vec3 seen = thingByNight(c);
#ifdef FINE
    if (isSmooth(c.kind) || c.kind >= Tiles && c.kind < Tuft) seen *= 1.0 - 0.70 * moonlit(c) * smoothstep(0.03, 0.36, grey(c.paint));
    if (c.kind >= Tuft) seen *= quiet(c, 0.45);
    if (c.kind == Crop) seen *= tint(mix(vec3(1.1, 1.4, 1.85), vec3(0.62, 0.72, 0.60), lush(c.paint)), moonlit(c));         // ears are silver, maize is dark between its leaves
    return seen;
#else
    return seen * (1.0 - 0.4 * High.w * (1.0 - c.lamp));
#endif
}

vec3 inShade(Corner c, vec3 seen) {
#ifdef OWN
    if (shine() > 0.0) return mix(Horizon.rgb, Middle.rgb, 0.55) * 0.9;        // a hall's milky windows show how bright the day is
#endif
    return thingInShade(c, seen);
}

// A low sun is as gold on ledges and fields as on meadows.
vec3 inSun(Corner c) {
    vec3 sun = thingInSun(c);
#ifdef FINE
    if (c.kind == Turf) sun *= tint(vec3(1.66, 1.22, 0.68) * (2.8 - 1.8 * c.facing), late());
    if (c.kind == Crop) sun *= tint(vec3(1.50, 1.06, 0.66) * (2.2 - 1.2 * c.facing), late());
#endif
    return sun;
}

void gleam(Corner c, vec3 seen, inout vec3 shade, inout vec3 sun) { }
vec3 inAir(Corner c) { return airBefore(c) * c.fog; }
vec4 byLamps(Corner c) { return vec4(thingByLamps(c), 1.0); }
