// Rock: cliffs, and boulders that lie around. Red: of sandstone, the others are grey.
#ifdef PROP
const float ledges = 0.3, flanks = 0.6, lift = 0.5, embers = 0.5, rosy = 0.60;       // a boulder on a meadow is no lamp
const vec3 blue = vec3(0.92, 0.94, 1.02);
#else
const float ledges = 1.1, flanks = 2.6, lift = 1.7, embers = 1.0, rosy = 0.26;
const vec3 blue = vec3(0.86, 0.90, 1.06);
#endif

// How much a corner shows the moon one of its sides.
float flank(Corner c) { return dot(c.n.xz, vec2(ToSun.z, -ToSun.x)); }

// By moonlight moss and iron can't be told apart.
void hew(inout Corner c) {
    c.red = sandstone(c.paint);
    c.paint = mix(c.paint, vec3(0.90, 0.97, 1.08) * mix(0.10, dot(c.paint, vec3(0.30, 0.55, 0.15)), 0.35), 0.9 * moonlit(c) * (1.0 - c.red));
    vFabric.z += 0.4 * c.red;
    vFabric.w *= 1.0 - 0.3 * moonlit(c);
    // in clear air table mountains are bodies: dusk would shine through them, and one would be blue beside a red one
    c.fog *= 1.0 - c.red * mix(0.45 * smoothstep(1100.0, 350.0, c.away), 0.5, moonlit(c)) * (1.0 - max(foggy(), Horizon.w));
}

vec3 stoneByNight(Corner c, vec3 seen) {
    float redlit = moonlit(c) * c.red, greylit = moonlit(c) * (1.0 - c.red), high = c.at.y - Eye.y;
    seen *= 1.0 + moonlit(c) * mix(lift, mix(-0.42, 0.5, c.red), smoothstep(0.02, 0.34, c.paint.g));      // pale rock would look as if lamps stood before it, and a dark cliff like a hole
    // of red walls the dark beds turn blue, and the pale ones keep their rose
    seen = mix(seen, grey(seen) * mix(vec3(0.90, 1.02, 1.50), vec3(1.85, 1.52, 1.48), smoothstep(0.07, rosy, c.paint.g)), 0.75 * redlit);
#ifdef PROP
    seen *= 1.0 - 0.62 * redlit;                            // nor does a boulder shine on dusky sand
#else
    seen *= tint(vec3(0.92, 1.02, 0.94) * mix(0.42, 1.90, smoothstep(0.0, 80.0, high)), redlit) * (1.0 - 0.55 * redlit * overcast());        // their rims stand in the moonlight, their feet in dusk
#endif
    return seen * tint(vec3(1.02, 0.94, 0.66) * mix(0.80, 1.0, smoothstep(18.0, 70.0, c.away)), greylit);      // granite stays grey, and right beside the road it is no lamp
}

// Red walls that look away from the sun: the sunlit sand below and the wall across lay embers on their feet, flanks and overhangs; above they are violet.
vec3 inRedShade(Corner c, vec3 seen) {
    float ember = clamp(0.64 - 0.9 * c.n.y + 0.6 * abs(flank(c)) - 0.008 * max(c.at.y - Eye.y, 0.0), 0.0, 1.0);
    return mix(seen, grey(seen) * mix(vec3(1.10, 0.82, 1.32), vec3(1.82, 0.90, 0.70), ember), 0.58) * (0.70 + 0.48 * ember + 0.5 * max(c.n.y, 0.0));
}

// On a dark cliff one sees its ledges, and the flanks of what stands out, one side more than the other; beds that break everywhere would be black and white.
// Below a closed sky light comes from where the moon looks in. Red rock takes little of it, or it would be chalk.
float outlined(Corner c) {
    float side = max(flank(c), -0.6 * flank(c)), beds = clamp(1.3 * side, -0.25, 0.9) + 0.10, sides = clamp(flanks * side, -0.25, 1.2) - 0.15;
#ifndef PROP
    sides = mix(sides, beds, c.red);
#endif
    float rifted = overcast() * (1.0 - 0.9 * c.red), rift = max(dot(c.n.xz, normalize(Moon.xz + 0.0001)), 0.0) * rifted;
    return 1.0 + moonshine() * (ledges * max(c.n.y, 0.0) + sides + 3.0 * rift * rift + 0.6 * rifted);
}

// Sand lies on red rock: by day its tops are as bright and warm as the ground around.
float dusty(Corner c) { return c.red * (1.0 - ToSun.w) * smoothstep(0.6, 0.95, c.n.y); }

// Grey rock is blue there before a low sun, and below a closed sky as bright as its ledges: it would be a black wall.
vec3 stoneInShade(Corner c, vec3 seen) {
    float glowing = embers * c.red * (1.0 - ToSun.w) * smoothstep(0.8, 0.6, Weather.x) * smoothstep(0.50, -0.60, c.facing);
    return mix(seen, inRedShade(c, seen), glowing) * outlined(c) * tint(blue, late() * (1.0 - c.red)) * tint(vec3(1.45, 1.12, 0.84), dusty(c))
        * (1.0 + 0.40 * overcast() * (1.0 - ToSun.w) * (1.0 - c.red));
}

// Pale rock glows where it looks at a low sun. The moon lies on ledges, not on walls.
vec3 stoneInSun(Corner c) {
    vec3 glow = vec3(1.10, 0.88, 0.80) * mix(0.45, 1.35, smoothstep(0.35, 0.85, c.facing));
    return tint(glow, late() * (1.0 - c.red)) * (1.0 + dusty(c) * (1.0 - c.facing)) * (1.0 - mix(0.7, 0.85, c.red) * moonshine() * smoothstep(0.6, 0.1, c.n.y));
}

// Head lamps lie warm on its foot.
vec3 stoneByLamps(Corner c) {
    vec3 warm = mix(vec3(1.45, 1.15, 0.62), vec3(1.05, 1.15, 1.05), c.red);
    return tint(mix(vec3(0.30, 0.34, 0.42), warm, smoothstep(8.0, 0.0, c.at.y - Eye.y)), moonlit(c));
}
