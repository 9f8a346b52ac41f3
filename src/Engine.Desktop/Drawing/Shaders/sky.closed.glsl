#ifdef FINE
// Where a closed sky ends above the land the day comes in, gold below and blue above; by night the moon's light.
vec3 rift(vec3 d, vec3 low) {
    vec3 gold = mix(vec3(1.55, 1.12, 0.62), vec3(1.60, 0.66, 0.28), evening()), blue = mix(vec3(0.34, 0.62, 1.02), vec3(0.22, 0.36, 0.56), smoothstep(0.80, 1.0, Weather.x));
    float near = sunward(d);
    vec3 day = mix(gold * (0.60 + 0.5 * near), blue, smoothstep(0.02, 0.24 + 0.10 * near, d.y));
    return mix(day, mix(low * 1.35 + vec3(0.02, 0.05, 0.07), Middle.rgb * vec3(0.52, 0.60, 0.78), smoothstep(0.02, 0.34, d.y)), ToSun.w);
}

// Broad shafts of light fall from its rim to the land, behind the heaps; all of them come from the sun, around which they would be thin and hard.
float shafts(vec3 d) {
    vec2 foot = d.xz - SunAt.xz * (d.y / max(SunAt.y, 0.45));
    return smoothstep(0.42, 0.66, textureLod(Grain, normalize(foot + 0.0001) * 0.35 + Clouds.w, 3.0).r) * smoothstep(0.15, 0.65, length(foot)) * smoothstep(0.34, 0.08, d.y) * (1.0 - ToSun.w);
}
#else
// Between its clouds one sees the day: gold above the land, and blue.
vec3 between(vec3 d) { return mix(mix(vec3(1.45, 1.08, 0.66), vec3(1.50, 0.66, 0.30), evening()), vec3(0.34, 0.62, 1.02), min(d.y * 4.5, 1.0)); }

// A closed sky. Gives the share of what lies behind it that it covers.
float closedSky(vec3 d, vec3 low, float drift, out vec3 cloud) {
    float n = 0.09 + 0.80 * texture(Grain, d.xz / (d.y + 0.12) * 0.085 + vec2(drift, 0.13)).r, thick = n - 0.25 - 0.45 * (1.0 - Weather.x);
    float lit = 1.0 - smoothstep(0.02, 0.26, thick);        // the thicker, the darker from below
    cloud = mix(Middle.rgb * mix(vec3(0.56, 0.64, 0.80), vec3(0.80), ToSun.w), (low * 0.58 + SunAloft.rgb * 0.20 + Middle.rgb * 0.30) * 1.55, lit) * Clouds.rgb * (0.90 + 0.3 * d.y);
    return smoothstep(0.0, 0.08, thick) * 0.94 * smoothstep(0.015, 0.16, d.y);
}
#endif
