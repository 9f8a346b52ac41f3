// How a corner of a rock takes light. Red: 1 if the rock is red; moonlit: how much of its light the moon gives.
#ifdef PROP
const float ledges = 0.3, flanks = 0.6, lift = 0.5, rosy = 0.60;         // a boulder on a meadow is no lamp
const vec3 blue = vec3(0.92, 0.94, 1.02);
#else
const float ledges = 0.4, flanks = 2.6, lift = 1.7, rosy = 0.26;
const vec3 blue = vec3(0.86, 0.90, 1.06);
#endif

// By moonlight moss and iron can't be told apart.
vec3 paled(vec3 paint, float red, float moonlit) {
    return mix(paint, vec3(0.90, 0.97, 1.08) * mix(0.10, dot(paint, vec3(0.30, 0.55, 0.15)), 0.35), 0.9 * moonlit * (1.0 - red));
}

// Red walls that look away from the sun: the sunlit sand below and the wall across lay embers on their feet, flanks and overhangs; above they are violet.
vec3 inRedShade(vec3 seen, vec3 n, float high) {
    float flank = dot(n.xz, vec2(ToSun.z, -ToSun.x)), ember = clamp(0.64 - 0.9 * n.y + 0.6 * abs(flank) - 0.008 * max(high, 0.0), 0.0, 1.0);
    vec3 tint = mix(vec3(1.10, 0.80, 1.36), vec3(1.95, 0.88, 0.66), ember);
    return mix(seen, dot(seen, vec3(0.30, 0.59, 0.11)) * tint, 0.55) * (0.60 + 0.50 * ember + 0.5 * max(n.y, 0.0));
}

// Below a closed sky light comes from where the moon looks in. Red rock takes little of it, or it would be chalk.
float rifted(float red) { return (1.0 - 0.9 * red) * smoothstep(0.62, 0.72, Weather.x); }

// On a dark cliff one sees its ledges, and one flank of what stands out; beds that break everywhere would be black and white.
float byNight(vec3 n, float red) {
    float flank = dot(n.xz, vec2(ToSun.z, -ToSun.x)), beds = clamp(1.3 * flank, -0.25, 0.9) + 0.10, sides = clamp(flanks * flank, -0.36, 1.2) - 0.2, closed = rifted(red);
#ifdef PROP
    red = 0.0;
#endif
    float rift = max(dot(n.xz, normalize(Moon.xz + 0.0001)), 0.0) * closed;
    return 1.0 + High.w * ToSun.w * (ledges * max(n.y, 0.0) + mix(sides, beds, red) + 3.0 * rift * rift + 0.6 * closed);
}

vec3 stoneByMoon(vec3 seen, vec3 paint, vec3 at, float red, float moonlit) {
#ifndef PROP
    seen *= 1.0 - 0.55 * moonlit * red * smoothstep(0.62, 0.72, Weather.x);
#endif
    seen *= 1.0 + moonlit * mix(lift, mix(-0.42, 0.5, red), smoothstep(0.02, 0.34, paint.g));      // pale rock would look as if lamps stood before it, and a dark cliff like a hole
    // of red walls the dark beds turn blue, and the pale ones keep their rose; their rims stand in the moonlight, their feet in dusk
    seen = mix(seen, dot(seen, vec3(0.30, 0.59, 0.11)) * mix(vec3(0.90, 1.02, 1.50), vec3(1.85, 1.52, 1.48), smoothstep(0.07, rosy, paint.g)), 0.75 * moonlit * red);
#ifdef PROP
    seen *= 1.0 - 0.42 * moonlit * red;                     // nor does a boulder shine on dusky sand
#else
    seen *= mix(vec3(1.0), vec3(0.92, 1.02, 0.94) * mix(0.68, 2.00, smoothstep(-2.0, 55.0, at.y - Eye.y)), moonlit * red);
#endif
    return seen * mix(vec3(1.0), vec3(0.92, 0.88, 0.78) * mix(0.50, 1.0, smoothstep(18.0, 70.0, distance(at, Eye.xyz))), moonlit * (1.0 - red));      // granite stays grey, and right beside the road it is no lamp
}

// The moon lies on ledges, not on walls.
float takenByNight(vec3 n, float red) {
    return 1.0 - mix(0.7, 0.85, red) * High.w * ToSun.w * smoothstep(0.6, 0.1, n.y);
}

// Pale rock glows where it looks at a low sun, and is blue in the shade.
vec3 glowing(float facing, float red) { return mix(vec3(1.0), vec3(1.10, 0.88, 0.80) * mix(0.45, 1.35, smoothstep(0.35, 0.85, facing)), late() * (1.0 - red)); }
vec3 shady(float red) { return mix(vec3(1.0), blue, late() * (1.0 - red)); }

// Head lamps lie warm on its foot.
vec3 stoneByLamps(vec3 at, float red, float moonlit) {
    return mix(vec3(1.0), mix(vec3(0.30, 0.34, 0.42), mix(vec3(1.45, 1.15, 0.62), vec3(1.05, 1.15, 1.05), red), smoothstep(8.0, 0.0, at.y - Eye.y)), moonlit);
}
